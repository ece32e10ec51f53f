/*
 * Keeps the overlay moving with a routine that begins when the component starts. In each round it
 * switches the layout of the main menu, shows a notice and sends two currencies flying from the
 * component's own rectangle.
 */
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Rectangle.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using QorCore::Task;

/// Repeats notices and flying rewards.
class OverlayMoments final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OverlayMoments, QorCore::QorBehaviour);

protected:
    void OnStart() override { QorCore::StartTask(*this, Play()); }

private:
    Engine::Routine Play()
    {
        constexpr MainMenuLayout Screens[] = {MainMenuLayout::Alliance, MainMenuLayout::Shop, MainMenuLayout::Home};
        // The loop has no end of its own. Rounds 0 to 3 show Alliance, Shop, Home and Alliance
        // again.
        for (int round = 0;; ++round) {
            // Waiting first keeps the overlay untouched while the component starts.
            co_yield Task::WaitForSeconds(1.5f);
            _activityManager->OverlayController().MainMenu().SetLayout(Screens[round % std::size(Screens)]);
            _activityManager->ShowLightweightNotification("common.coming_soon");
            // The object must have a rectangle, which is looked up anew in each round.
            const auto& source = *Engine::Rectangle::Of(Object());
            _activityManager->StartFlyingEntitiesAnimation(GameLogic::CurrencyType::Gems, 30, source);
            _activityManager->StartFlyingEntitiesAnimation(GameLogic::CurrencyType::Gold, 500, source);
        }
    }

    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(OverlayMoments)
{
    describe.Inject("activityManager", &OverlayMoments::_activityManager);
}

} // namespace Client
