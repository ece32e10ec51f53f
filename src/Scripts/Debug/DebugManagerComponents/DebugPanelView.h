/*
 * Splits a developers' panel into tabs, views that fill them and a layout that draws. A view gets
 * its layout at construction and reaches it through the protected wrappers, which pass their
 * arguments on unchanged.
 */
#pragma once

#include "Support/Enum.h"

#include <functional>
#include <string>

namespace Client {

/// The tabs of a panel for developers.
enum class DebugPanelTab {
    Tools,
    TimeSkips,
    Progress,
    TestDecks,
    Connections,
    TestBattles,
    Logs,
    Tests,
    Crash,
    Ads,
    Social,
    Shop,
    Horde,
    Support,
};

/// Draws the elements of a tab.
class IDebugManagerLayout {
public:
    virtual ~IDebugManagerLayout() = default;

    virtual void DrawSeparatorLine() = 0;
    virtual void BeginWrappedHorizontalLayout() = 0;
    virtual void EndWrappedHorizontalLayout() = 0;
    virtual void DrawWrappedLayoutButton(const std::string& text, const std::function<void()>& onClick) = 0;
    /// Returns the new state of the toggle.
    virtual bool DrawWrappedToggle(bool isToggled, const std::string& text, bool shortenLongText) = 0;
};

/// The content of a tab.
class DebugPanelView {
public:
    // Only a reference is kept, so the layout must outlive the view.
    explicit DebugPanelView(IDebugManagerLayout& layout) : _layout(layout) { }
    virtual ~DebugPanelView() = default;

    virtual void Draw() = 0;
    // Does nothing by default, so a view overrides it only if it has work besides drawing.
    virtual void OnUpdate() { }

protected:
    void DrawSeparatorLine() { _layout.DrawSeparatorLine(); }
    void BeginWrappedHorizontalLayout() { _layout.BeginWrappedHorizontalLayout(); }
    void EndWrappedHorizontalLayout() { _layout.EndWrappedHorizontalLayout(); }
    void DrawWrappedLayoutButton(const std::string& text, const std::function<void()>& onClick)
    {
        _layout.DrawWrappedLayoutButton(text, onClick);
    }
    // The view doesn't remember the state: the caller passes in the present one and has to keep
    // the result for the next call.
    bool DrawWrappedToggle(bool isToggled, const std::string& text, bool shortenLongText)
    {
        return _layout.DrawWrappedToggle(isToggled, text, shortenLongText);
    }

private:
    IDebugManagerLayout& _layout;
};

} // namespace Client
