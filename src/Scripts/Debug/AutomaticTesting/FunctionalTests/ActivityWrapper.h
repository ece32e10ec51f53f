#pragma once

#include "GameWrapper.h"

namespace Client {

/// A screen, for tests.
class ActivityWrapper : public NestedWrapper {
public:
    using Where = std::source_location;
    using NestedWrapper::NestedWrapper;

    bool HasContext() const override { return true; }
    /// The name of the screen.
    virtual std::string Activity() const = 0;

    void WaitUntilActive(Where where = Where::current());
    /// With the button in its header.
    void Close(Where where = Where::current());
};

/// A dialog, for tests.
class DialogWrapper : public NestedWrapper {
public:
    using Where = std::source_location;
    using NestedWrapper::NestedWrapper;

    bool HasContext() const override { return true; }
    /// The name of the dialog.
    virtual std::string Dialog() const = 0;

    void WaitUntilActive(Where where = Where::current());
    /// Throws unless the dialog's wrapper overrides it.
    virtual void Close(Where where = Where::current());
};

} // namespace Client
