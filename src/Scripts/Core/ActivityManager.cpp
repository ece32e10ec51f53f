/*
 * Registers ActivityManager without fields or injections and defines several of its methods with
 * empty bodies. Calls to them return at once, show nothing and change nothing. Callbacks passed in
 * are dropped without being called, so no caller may depend on them to go on.
 */
#include "ActivityManager.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ActivityManager) { }

void ActivityManager::ShowInformationBox(const QorCore::TextKey&, const QorCore::TextKey&, const Engine::Rectangle&) { }

void ActivityManager::AddPendingHomeScreenDialog(std::function<void()>) { }

void ActivityManager::ResumeParentActivity(std::function<void()>) { }

void ActivityManager::ShowPvpResults(const Support::List<Support::Ref<GameLogic::PvpResult>>&) { }

void ActivityManager::ShowHordeResults(const Support::Ref<GameLogic::HordeResultPendingOperation>&) { }

void ActivityManager::ShowKickedFromAllianceDialog(const Support::List<std::string>&) { }

void ActivityManager::ShowSimpleAllianceMessageDialog(
    const std::string&, const QorCore::TextKey&, std::function<void()>)
{
}

void ActivityManager::ShowSimpleDialog(const std::string&, const QorCore::TextKey&, const QorCore::TextKey&) { }

} // namespace Client
