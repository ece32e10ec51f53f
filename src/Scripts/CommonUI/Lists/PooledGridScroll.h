#pragma once

#include "CommonUI/Lists/CellPool.h"
#include "Engine/Widgets/ScrollView.h"
#include "Support/IndexedDictionary.h"
#include "Support/Ref.h"

namespace Client {

/// An entry of a pooled grid: the size of its cell in units of the canvas, and its template.
class IGridScrollEntryConfig {
public:
    virtual ~IGridScrollEntryConfig() = default;
    virtual int Width() const = 0;
    virtual int Height() const = 0;
    virtual const Engine::SceneObject& Template() const = 0;
};

/// Shows one entry of a pooled grid. It is the component of the templates.
template <typename TConfig> class IGridScrollEntry : public IPooledCell {
public:
    virtual void SetConfiguration(const Support::Ref<TConfig>& config) = 0;
};

/// Free room around the cells of a grid.
struct GridPadding {
    int Left = 0, Right = 0, Top = 0, Bottom = 0;
};
/// Free room between the cells.
struct GridSpacing {
    int X = 0, Y = 0;
};

/// The part of a pooled grid that is independent of its entries' type.
class GridScrollBase {
public:
    GridScrollBase(const GridScrollBase&) = delete;
    GridScrollBase& operator=(const GridScrollBase&) = delete;
    virtual ~GridScrollBase() = default;

    /// Shows the entries that are in sight, in rows as wide as the view. The owner calls it in each frame while the
    /// grid is visible.
    void OnFrame();
    /// From 0, the lower or left end, to 1.
    void SetNormalizedPosition(float position);
    /// Scrolls an entry as near to the middle as the ends allow.
    void ScrollToIndex(int index);

protected:
    /// The place of an entry, from the upper left corner of the content, and its cell.
    struct Place {
        int X = 0;
        int Y = 0;
        int Width = 0;
        int Height = 0;
        PooledCell Cell;

        bool IsVisible() const { return bool(Cell); }
        void PutCell() const;
    };

    GridScrollBase(Engine::ScrollView& scroller, bool isVertical, std::function<void(int)> onCreateEntry,
        const GridPadding& padding, const GridSpacing& spacing);
    void HideAll();
    void Calculate();

    virtual int Count() const = 0;
    virtual Place& PlaceOf(int index) = 0;
    virtual const IGridScrollEntryConfig& ConfigOf(int index) const = 0;
    virtual void Configure(int index, const PooledCell& cell) const = 0;

private:
    void ShowEntry(int index);
    void HideEntry(int index);
    CellPool& GetPoolForTemplate(const Engine::SceneObject& cellTemplate);

    Engine::Handle<Engine::ScrollView> _scroller;
    Engine::Handle<Engine::Rectangle> _content;
    bool _isVertical;
    std::function<void(int)> _onCreateEntry;
    GridPadding _padding;
    GridSpacing _spacing;
    /// The one that the cells are laid out for.
    float _viewWidth = 0;
    /// By the ids of the templates.
    std::unordered_map<int, CellPool> _pools;
};

/// A grid of any number of entries, of which only the visible ones have objects. The cells fill rows from left to
/// right; each entry says how large it is and which template shows it.
template <typename TId, typename TConfig, typename TComponent> class PooledGridScroll final : public GridScrollBase {
public:
    using Pairs = Support::List<std::pair<TId, Support::Ref<TConfig>>>;

    struct GridScrollEntry : Place {
        TId Name;
        Support::Ref<TConfig> Configuration;

        /// Null while the entry is out of sight.
        TComponent* Component() const { return static_cast<TComponent*>(Place::Cell.Component()); }
    };

    /// The templates lie outside of the content, whose children are destroyed.
    PooledGridScroll(const Pairs& configurations, Engine::ScrollView& scroller, bool isVertical,
        std::function<void(int)> onCreateEntry, const GridPadding& padding, const GridSpacing& spacing)
        : GridScrollBase(scroller, isVertical, std::move(onCreateEntry), padding, spacing)
    {
        UpdateConfigurations(configurations);
    }

    const Support::List<GridScrollEntry>& Entries() const { return _entries; }
    /// Null for an unknown one.
    const GridScrollEntry* GetEntry(const TId& name) const
    {
        const int* const index = _entriesByName.TryGetValue(name);
        return index ? &_entries[*index] : nullptr;
    }
    /// The entries that replace the former ones.
    TComponent& ScrollTo(const TId& name)
    {
        const int index = _entriesByName[name];
        ScrollToIndex(index);
        return *_entries[index].Component();
    }

    void UpdateConfigurations(const Pairs& configurations)
    {
        HideAll();
        _entries.Clear();
        _entriesByName.Clear();
        for (const auto& [name, configuration] : configurations) {
            _entriesByName.Set(name, _entries.Count());
            _entries.Add({{}, name, configuration});
        }
        Calculate();
        OnFrame();
    }
    /// Refreshes the visible cells after their configurations have changed.
    void RefreshConfigs()
    {
        for (const GridScrollEntry& entry : _entries) {
            if (entry.IsVisible())
                entry.Component()->SetConfiguration(entry.Configuration);
        }
    }

private:
    int Count() const override { return _entries.Count(); }
    Place& PlaceOf(int index) override { return _entries[index]; }
    const IGridScrollEntryConfig& ConfigOf(int index) const override { return *_entries[index].Configuration; }
    void Configure(int index, const PooledCell& cell) const override
    {
        cell.Rectangle().Object().SetName(Support::ToText(_entries[index].Name));
        static_cast<IGridScrollEntry<TConfig>&>(*cell.Component()).SetConfiguration(_entries[index].Configuration);
    }

    Support::List<GridScrollEntry> _entries;
    Support::IndexedDictionary<TId, int> _entriesByName;
};

} // namespace Client
