#pragma once

#include "GameWrapper.h"

namespace Client {

/// Stands for a screen in a test.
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

/// Stands for a dialog in a test.
class DialogWrapper : public NestedWrapper {
public:
    using Where = std::source_location;
    using NestedWrapper::NestedWrapper;

    bool HasContext() const override { return true; }
    /// The name of the dialog.
    virtual std::string Dialog() const = 0;

    void WaitUntilActive(Where where = Where::current());
    /// Those of which the test knows how; the others refuse.
    virtual void Close(Where where = Where::current());
};

} // namespace Client
