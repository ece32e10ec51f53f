#pragma once

#include "Answer.h"

namespace Engine {

/// Whether the player allows to be followed from program to program, on platforms that ask.
class TrackingPermission {
public:
    /// The platform's codes. It may answer with others.
    enum Status { NotDetermined, Restricted, Denied, Authorized, NotAvailable };

    virtual ~TrackingPermission() = default;

    virtual int Current() { return NotAvailable; }
    /// Shows the platform's question.
    virtual Support::Ref<AsyncResult<int>> Request() { return Answer(int(NotAvailable)); }
};

} // namespace Engine
