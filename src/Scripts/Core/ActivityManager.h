#pragma once

#include "Activity.h"
#include "Support/List.h"

namespace GameLogic {

class HordeResultPendingOperation;
class PvpResult;

} // namespace GameLogic

namespace Engine {

class Rectangle;

} // namespace Engine

namespace Client {

/// Brings screens and dialogs in and takes them away. They lie on a stack, and changes of its top run one after
/// another.
class ActivityManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ActivityManager, QorCore::QorBehaviour);

public:
    /// The top of the stack, or null while it is empty.
    Activity* CurrentActivity() const { return _activityStack.empty() ? nullptr : _activityStack.back().Get(); }

    /// The new top, after each change.
    Support::Event<Activity&> ActivityChanged;
    /// The reconnect screen is about to open.
    Support::Event<> OnReconnect;

    /// Explains what stands in the rectangle, in a box beside it.
    void ShowInformationBox(
        const QorCore::TextKey& title, const QorCore::TextKey& message, const Engine::Rectangle& target);

    /// A dialog for the next time that the player is at home.
    void AddPendingHomeScreenDialog(std::function<void()> show);

    /// Closes the top.
    void ResumeParentActivity(std::function<void()> onConcluded = nullptr);

    // Dialogs.

    void ShowPvpResults(const Support::List<Support::Ref<GameLogic::PvpResult>>& unseenResults);
    void ShowHordeResults(const Support::Ref<GameLogic::HordeResultPendingOperation>& result);
    void ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments);
    void ShowSimpleAllianceMessageDialog(
        const std::string& trackingId, const QorCore::TextKey& message, std::function<void()> onConfirm);
    /// A small one without buttons.
    void ShowSimpleDialog(
        const std::string& trackingId, const QorCore::TextKey& title, const QorCore::TextKey& message);

private:
    std::vector<Engine::Handle<Activity>> _activityStack;
};

} // namespace Client
