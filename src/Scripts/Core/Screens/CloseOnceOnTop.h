#pragma once

namespace Client {

class AbstractDialog;
class ActivityManager;

bool IsOnTop(const AbstractDialog& dialog, const ActivityManager& screens);

/// Closes the dialog once it is on top of the stack again.
void CloseOnceOnTop(AbstractDialog& dialog, ActivityManager& screens);

} // namespace Client
