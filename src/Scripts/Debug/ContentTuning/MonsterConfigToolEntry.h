/*
 * Declares a list entry that displays one monster and edits its client data in place. The list
 * passes a configuration to UpdateConfiguration, which builds the display, and calls
 * ReturnedToPool when the entry is no longer needed, which takes it down again. In between, widget
 * events arrive at the handlers, which change the data and refresh the display.
 */
#pragma once

#include "CommonUI/Lists/PooledScroll.h"
#include "CommonUI/Pictures/ObjectImage.h"
#include "Configuration/Battle/MonsterClientData.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/Slider.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class ConfigurationManager;

// What the list hands over for one monster: the id finds the client data and the name, the
// configuration gives the category.
struct MonsterConfigToolEntryConfig {
    GameLogic::MonsterConfigId MonsterConfigId;
    Support::Ref<const GameLogic::MonsterConfiguration> MonsterConfig;
};

/// A monster as in battles, with its shadow and health bar. Changes made here take effect at once and last until the
/// end of the run.
class MonsterConfigToolEntry final : public QorCore::QorBehaviour,
                                     public IScrollListEntry<MonsterConfigToolEntryConfig> {
    DESCRIBED_CLASS(MonsterConfigToolEntry, QorCore::QorBehaviour);

public:
    // The least and greatest sizes equal the width, so entries don't vary with their monster.
    int MinSize() const override { return 256; }
    int MaxSize() const override { return 256; }
    int Height(const MonsterConfigToolEntryConfig&) override { return 1024; }
    int Width(const MonsterConfigToolEntryConfig&) override { return 256; }

    void UpdateConfiguration(const MonsterConfigToolEntryConfig& config) override;
    void ReturnedToPool() override { Clear(); }

protected:
    // The handlers capture this, so no subscription may outlive the entry.
    void OnDestroy() override { StopListening(); }

private:
    void Clear();
    void Listen();
    void StopListening();
    // Copies the data into objects and widgets. It needs _clientData, _category and _shadow to be
    // set.
    void Refresh() const;
    Engine::SceneObject& AddThing(const Engine::SceneObject& thing, const char* sortingLayer) const;

    // The handlers are const because they change only the data behind the handle, not the entry's
    // own members.
    void OnScaleChanged(float value) const;
    void OnShadowScaleChanged() const;
    void OnHealthBarYPositionChanged(const std::string& text) const;

    Engine::Handle<ObjectImage> _image;
    Engine::Handle<Engine::SceneObject> _shadowTemplate;
    Engine::Handle<Engine::SceneObject> _healthBarTemplate;
    Engine::Handle<QorCore::QorTextUI> _nameText;
    Engine::Handle<QorCore::QorTextUI> _idText;
    Engine::Handle<Engine::InputField> _scaleInput;
    Engine::Handle<Engine::Slider> _scaleSlider;
    Engine::Handle<Engine::InputField> _shadowScaleXInput;
    Engine::Handle<Engine::InputField> _shadowScaleYInput;
    Engine::Handle<Engine::InputField> _healthBarInput;
    /// Visible only with a health bar.
    Engine::Handle<Engine::SceneObject> _healthBarGroup;
    Engine::Handle<ConfigurationManager> _configurationManager;

    // Refers to the configuration's own data rather than a copy, which is why edits reach beyond
    // this entry.
    Engine::Handle<MonsterClientData> _clientData;
    Support::Ref<const GameLogic::MonsterCategoryConfiguration> _category;
    // Not created for a monster without a template, so it is tested before use.
    Engine::Handle<Engine::SceneObject> _monster;
    Engine::Handle<Engine::SceneObject> _shadow;
    // Created only for categories other than regular.
    Engine::Handle<Engine::SceneObject> _healthBar;
    // One call per subscription, each of which ends it.
    std::vector<std::function<void()>> _stopListening;
};

} // namespace Client
