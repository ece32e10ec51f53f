#pragma once

#include "CommonUI/Lists/CellPool.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Routine.h"
#include "Engine/Widgets/ScrollView.h"
#include "Support/ToText.h"

namespace Client {

/// The sizes of a pooled list's cell, in units of the canvas.
class IScrollListCell : public IPooledCell {
public:
    virtual int Spacing() const { return 0; }

    // Cells of a horizontal list grow when they come into focus.

    virtual int MinSize() const { return 0; }
    virtual int MaxSize() const { return 0; }
    /// Seconds; 0 for cells that don't grow.
    virtual float ScaleDuration() const { return 0; }
    /// From 0 at rest to 1 in focus.
    virtual void SetPhase(float) { }
};

/// Shows one entry of a pooled list. It is the component of the list's template.
template <typename TConfig> class IScrollListEntry : public IScrollListCell {
public:
    virtual void UpdateConfiguration(const TConfig& config) = 0;
    /// In a vertical list. One cell measures all entries, in each frame.
    virtual int Height(const TConfig&) { return 0; }
    /// In a horizontal list; 0 for a cell that grows.
    virtual int Width(const TConfig&) { return 0; }
};

/// The part of a pooled list that is independent of its entries' type.
class ScrollListBase {
public:
    ScrollListBase(const ScrollListBase&) = delete;
    ScrollListBase& operator=(const ScrollListBase&) = delete;
    virtual ~ScrollListBase() = default;

    /// Lays the list out. The owner calls it in each frame while the list is visible.
    void OnFrame();

    /// -1 before there is one.
    int FocusedIndex() const { return _focusedIndex; }
    Engine::Event<int> FocusChanged;

    void ScrollToIndexImmediate(int index);
    /// For a task: scrolls a vertical list smoothly, in so many seconds for each entry on the way.
    Engine::Routine ScrollToIndexRoutine(int targetIndex, float maxDuration, float durationPerIndexDistance);
    void ResetPosition() { SetNormalizedPosition(0); }
    /// From 0, the lower or left end, to 1.
    void SetNormalizedPosition(float position);
    /// Shifts a vertical list up, but not away from an end that is visible.
    void AdjustVerticalPosition(float offset);

protected:
    /// The place of an entry, and its cell.
    struct Place {
        /// From 0 at rest to 1 in focus.
        float Phase = 0;
        /// From the edge at which the list begins.
        float Position = 0;
        PooledCell Cell;

        bool IsVisible() const { return bool(Cell); }
    };

    ScrollListBase(const Engine::SceneObject& cellTemplate, Engine::ScrollView& scroller, bool isNonMaskable,
        std::function<void(int)> onCreateEntry);
    /// Creates as many cells as are visible at once.
    void FillPool();
    IScrollListCell& ReferenceComponent();
    void HideEntry(int index);

    virtual int Count() const = 0;
    virtual Place& PlaceOf(int index) = 0;
    virtual int HeightOf(int index, IScrollListCell& cell) const = 0;
    virtual int WidthOf(int index, IScrollListCell& cell) const = 0;
    virtual void Configure(int index, const PooledCell& cell) const = 0;

private:
    void UpdateVerticalScroll();
    void PlaceRow(int index);
    void UpdateHorizontalScroll();
    void Grow(float& phase, bool isFocused) const;
    float SizeOf(int index);
    void ShowEntry(int index);
    float EstimateVisibleCount() const;
    /// The scroll position at which the entry is in the middle.
    float GetNormalizedPosition(int index);
    const Engine::Rectangle& ScrollArea() const { return *Engine::Rectangle::Of(_scroller->Object()); }
    const Engine::Rectangle& ViewPort() const;

    Engine::Handle<const Engine::SceneObject> _template;
    Engine::Handle<Engine::ScrollView> _scroller;
    Engine::Handle<Engine::Rectangle> _contentArea;
    bool _isVertical;
    bool _startsFromBottom;
    std::function<void(int)> _onCreateEntry;

    CellPool _pool;
    /// Measures all entries.
    PooledCell _referenceComponent;
    int _focusedIndex = -1;
    /// For routines, which may outlive the list.
    std::shared_ptr<ScrollListBase*> _self = std::make_shared<ScrollListBase*>(this);
};

/// A list of any length, of which only the visible entries have objects. The template's component shows one entry at a
/// time; the list lays the cells out itself. A vertical list has rows of any height and begins at the top, or at the
/// bottom when the pivot of its content lies there. In a horizontal one the cell in the middle is in focus and grows.
///
///     _mails = std::make_unique<PooledScroll<std::string, Ref<const Mail>, MailEntry>>(mails, *_row, *_scroller);
template <typename TId, typename TConfig, typename TComponent> class PooledScroll final : public ScrollListBase {
public:
    using Pairs = Support::List<std::pair<TId, TConfig>>;

    struct ScrollListEntry : Place {
        TId Name;
        TConfig Configuration;

        /// Null while the entry is out of sight.
        TComponent* Component() const { return static_cast<TComponent*>(Place::Cell.Component()); }
    };

    /// The template lies outside of the content, whose children are destroyed.
    PooledScroll(const Pairs& configurations, const TComponent& cellTemplate, Engine::ScrollView& scroller,
        bool isNonMaskable = false, std::function<void(int)> onCreateEntry = nullptr)
        : ScrollListBase(cellTemplate.Object(), scroller, isNonMaskable, std::move(onCreateEntry))
    {
        for (const auto& [name, configuration] : configurations)
            AddEntry(name, configuration);
        FillPool();
    }

    const Support::List<ScrollListEntry>& Entries() const { return _entries; }
    const TConfig& FocusedConfig() const { return _entries[FocusedIndex()].Configuration; }
    TComponent* FocusedComponent() const { return _entries[FocusedIndex()].Component(); }
    int GetEntryHeight(const TConfig& config)
    {
        IScrollListCell& cell = ReferenceComponent();
        return static_cast<TComponent&>(cell).Height(config) + cell.Spacing();
    }

    ScrollListEntry& AddEntry(TId name, TConfig configuration)
    {
        _entries.Add({{}, std::move(name), std::move(configuration)});
        return _entries.Last();
    }
    /// Replaces the entries. The list stays where it is.
    void UpdateConfigurations(const Pairs& configurations)
    {
        for (int i = 0; i < configurations.Count(); ++i) {
            const auto& [name, configuration] = configurations[i];
            if (i >= _entries.Count()) {
                AddEntry(name, configuration);
                continue;
            }
            ScrollListEntry& entry = _entries[i];
            entry.Name = name;
            entry.Configuration = configuration;
            if (entry.IsVisible())
                Configure(i, entry.Cell);
        }
        for (int i = configurations.Count(); i < _entries.Count(); ++i)
            HideEntry(i);
        _entries.resize(configurations.size());
    }

private:
    using Cell = IScrollListEntry<TConfig>;

    int Count() const override { return _entries.Count(); }
    Place& PlaceOf(int index) override { return _entries[index]; }
    int HeightOf(int index, IScrollListCell& cell) const override
    {
        return static_cast<Cell&>(cell).Height(_entries[index].Configuration);
    }
    int WidthOf(int index, IScrollListCell& cell) const override
    {
        return static_cast<Cell&>(cell).Width(_entries[index].Configuration);
    }
    void Configure(int index, const PooledCell& cell) const override
    {
        cell.Rectangle().Object().SetName(Support::ToText(_entries[index].Name));
        static_cast<Cell&>(*cell.Component()).UpdateConfiguration(_entries[index].Configuration);
    }

    Support::List<ScrollListEntry> _entries;
};

} // namespace Client
