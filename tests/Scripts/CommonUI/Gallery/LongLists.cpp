/*
 * Fills a row list, a picker and a grid with numbers and drives them frame by frame. Open builds
 * all three from the described templates and scroll views, and OnFrame passes each frame on to
 * them. The entries show their number plus one, so index 0 reads "1".
 */
#include "LongLists.h"

#include "Engine/Data/Describe.h"

namespace Client {

using namespace Support;

DESCRIBE_CLASS(NumberEntry)
{
    describe.Field("label", &NumberEntry::_label).Field("height", &NumberEntry::_height);
}

void NumberEntry::UpdateConfiguration(const int& number)
{
    Number = number;
    _label->SetLiteralText(std::to_string(number + 1));
}

DESCRIBE_CLASS(NumberedCellEntry)
{
    describe.Field("label", &NumberedCellEntry::_label);
}

void NumberedCellEntry::SetConfiguration(const Support::Ref<NumberedCell>& config)
{
    _label->SetLiteralText(std::to_string(config->Number + 1));
}

DESCRIBE_CLASS(LongLists)
{
    describe.Field("rows", &LongLists::_rows)
        .Field("picker", &LongLists::_picker)
        .Field("cells", &LongLists::_cells)
        .Field("row", &LongLists::_row)
        .Field("face", &LongLists::_face)
        .Field("cell", &LongLists::_cell);
}

LongLists::List::Pairs LongLists::Numbers(int count)
{
    List::Pairs pairs;
    for (int i = 0; i < count; ++i)
        pairs.Add({i, i});
    return pairs;
}

void LongLists::Open()
{
    // The new list is built in full before the assignment destroys the old one, so on a second
    // Open both exist for a moment.
    Rows = std::make_unique<List>(Numbers(1000), *_row, *_rows);
    Picker = std::make_unique<List>(Numbers(30), *_face, *_picker);
    Grid::Pairs cells;
    for (int i = 0; i < 300; ++i)
        cells.Add({i, Support::New<NumberedCell>(i, *_cell)});
    // All 300 cells share one template.
    Cells = std::make_unique<Grid>(cells, *_cells, true, nullptr, GridPadding {10, 10, 30, 30}, GridSpacing {14, 40});
}

void LongLists::OnFrame()
{
    Rows->OnFrame();
    Picker->OnFrame();
    Cells->OnFrame();
}

} // namespace Client
