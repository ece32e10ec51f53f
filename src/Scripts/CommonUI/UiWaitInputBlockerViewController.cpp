/*
 * Describes a component without fields, whose SetBlockerManually takes its arguments and does
 * nothing.
 */
#include "UiWaitInputBlockerViewController.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(UiWaitInputBlockerViewController) { }

void UiWaitInputBlockerViewController::SetBlockerManually(bool, bool, const QorCore::TextKey&) { }

} // namespace Client
