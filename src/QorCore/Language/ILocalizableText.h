#pragma once

namespace QorCore {

/// Shows a text of the language tables and is refreshed when they change.
class ILocalizableText {
public:
    virtual ~ILocalizableText() = default;
    virtual void Refresh() = 0;
};

} // namespace QorCore
