#pragma once

namespace QorCore {

/// Shows a text of the language tables, and shows it anew when they have changed.
class ILocalizableText {
public:
    virtual ~ILocalizableText() = default;
    virtual void Refresh() = 0;
};

} // namespace QorCore
