#include "ActivityManager.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ActivityManager) { }

void ActivityManager::AddPendingHomeScreenDialog(std::function<void()>) { }

} // namespace Client
