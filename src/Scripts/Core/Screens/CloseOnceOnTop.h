#pragma once

namespace Client {

class AbstractDialog;
class ActivityManager;

bool IsOnTop(const AbstractDialog& dialog, const ActivityManager& screens);

/// Closes the dialog as soon as nothing lies above it any more, such as what the player has touched or bought there.
void CloseOnceOnTop(AbstractDialog& dialog, ActivityManager& screens);

} // namespace Client
