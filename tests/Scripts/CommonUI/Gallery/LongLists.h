/*
 * Declares a sample screen with two pooled lists and a pooled grid, together with the entries they
 * show. The lists hand plain numbers to NumberEntry, while the grid hands NumberedCell objects,
 * which also know their size and template, to NumberedCellEntry. The three containers are public
 * so that others can scroll and examine them.
 */
#pragma once

#include "CommonUI/Lists/PooledGridScroll.h"
#include "CommonUI/Lists/PooledScroll.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

/// A row or cell that shows its number, as high as the template says, in every third row twice as high.
class NumberEntry final : public Engine::Component, public IScrollListEntry<int> {
    DESCRIBED_CLASS(NumberEntry, Engine::Component);

public:
    void UpdateConfiguration(const int& number) override;
    // With a height of 120, numbers 0, 1 and 2 give 120, 120 and 240.
    int Height(const int& number) override { return number % 3 == 2 ? 2 * _height : _height; }
    int Spacing() const override { return 16; }
    int MinSize() const override { return _height; }
    // Multiplied before it is divided, so 180 gives 270 and an odd height is rounded down.
    int MaxSize() const override { return _height * 3 / 2; }
    float ScaleDuration() const override { return 0.15f; }
    void SetPhase(float phase) override { Phase = phase; }

    // Stays -1 until the first configuration arrives.
    int Number = -1;
    float Phase = 0;

private:
    Engine::Handle<QorCore::QorTextUI> _label;
    int _height = 0;
};

class NumberedCell final : public IGridScrollEntryConfig {
public:
    NumberedCell(int number, const Engine::SceneObject& cellTemplate) : Number(number), _template(cellTemplate) { }

    int Width() const override { return 130; }
    int Height() const override { return 170; }
    const Engine::SceneObject& Template() const override { return *_template; }

    int Number;

private:
    Engine::Handle<const Engine::SceneObject> _template;
};

class NumberedCellEntry final : public Engine::Component, public IGridScrollEntry<NumberedCell> {
    DESCRIBED_CLASS(NumberedCellEntry, Engine::Component);

public:
    void SetConfiguration(const Support::Ref<NumberedCell>& config) override;

private:
    Engine::Handle<QorCore::QorTextUI> _label;
};

/// A screen with a list, a picker and a grid, which it fills whenever it opens.
class LongLists final : public Engine::Component {
    DESCRIBED_CLASS(LongLists, Engine::Component);

public:
    using List = PooledScroll<int, int, NumberEntry>;
    using Grid = PooledGridScroll<int, NumberedCell, NumberedCellEntry>;

    void Open();

    // Empty until Open has run. Each further Open replaces all three, so references to a list or
    // its entries must not be kept across it.
    std::unique_ptr<List> Rows;
    std::unique_ptr<List> Picker;
    std::unique_ptr<Grid> Cells;

protected:
    void OnStart() override { Open(); }
    // Uses all three containers unchecked, so Open must have come first.
    void OnFrame() override;

private:
    static List::Pairs Numbers(int count);

    Engine::Handle<Engine::ScrollView> _rows;
    Engine::Handle<Engine::ScrollView> _picker;
    Engine::Handle<Engine::ScrollView> _cells;
    Engine::Handle<NumberEntry> _row;
    Engine::Handle<NumberEntry> _face;
    Engine::Handle<Engine::SceneObject> _cell;
};

} // namespace Client
