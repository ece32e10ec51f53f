/*
 * Brings buttons and tabs into the states of a pressed, a refused and a chosen widget once, when
 * the component starts, so that they can be seen without a finger.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Engine/Data/Describe.h"

namespace Client {

/// Keeps widgets in states that follow from touches.
class KitStates final : public Engine::Component {
    DESCRIBED_CLASS(KitStates, Engine::Component);

protected:
    void OnStart() override
    {
        for (const auto& button : _pressed)
            button->Button().ShowButtonFeedback(true);
        _refused->SetIsInteractable(false);
        using enum TabType;
        // The tabs have to be set up before one can be chosen. CollectionSpells is in the first
        // list but not in the second.
        _tabs->SetupTabs({CollectionTowers, CollectionMonsters, CollectionSpells},
            Tabs::TabTypes {CollectionTowers, CollectionMonsters});
        _tabs->SwitchTab(CollectionTowers);
    }

private:
    std::vector<Engine::Handle<GenericButton>> _pressed;
    Engine::Handle<GenericButton> _refused;
    Engine::Handle<Tabs> _tabs;
};

DESCRIBE_CLASS(KitStates)
{
    describe.Field("pressed", &KitStates::_pressed)
        .Field("refused", &KitStates::_refused)
        .Field("tabs", &KitStates::_tabs);
}

} // namespace Client
