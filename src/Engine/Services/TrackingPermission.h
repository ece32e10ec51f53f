#pragma once

#include "Answer.h"

namespace Engine {

/// Whether the player allows tracking across apps, on platforms that ask.
class TrackingPermission {
public:
    /// The platform's codes; others are possible.
    enum Status { NotDetermined, Restricted, Denied, Authorized, NotAvailable };

    virtual ~TrackingPermission() = default;

    virtual int Current() { return NotAvailable; }
    /// Shows the platform's dialog.
    virtual Support::Ref<AsyncResult<int>> Request() { return Answer(int(NotAvailable)); }
};

} // namespace Engine
