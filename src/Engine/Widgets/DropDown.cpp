/*
 * Keeps a chosen index within the options and builds the open list anew each time from copies of a
 * template text. Choosing an item closes the list before the index changes, so handlers of Changed
 * run with the list closed.
 */
#include "DropDown.h"

#include "Button.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(DropDown)
{
    describe.Field("options", &DropDown::_options)
        .Field("index", &DropDown::_index)
        .Field("label", &DropDown::_label)
        .Field("list", &DropDown::_list)
        .Field("item", &DropDown::_item)
        .Requires<Rectangle>();
}

void DropDown::SetOptions(Support::List<std::string> options)
{
    // Open items hold indices into the old options, so they must go first.
    Close();
    _options = std::move(options);
    SetIndexQuietly(_index);
}

void DropDown::SetIndex(int index)
{
    const int former = _index;
    SetIndexQuietly(index);
    if (_index != former)
        Changed.Fire(_index);
}

void DropDown::SetIndexQuietly(int index)
{
    // With three options, index 5 becomes 2; without options it is 0.
    _index = std::clamp(index, 0, std::max(0, _options.Count() - 1));
    if (_label)
        _label->SetText(_options.IsEmpty() ? "" : PlainText(_options[_index]));
}

void DropDown::OnPointerClick(PointerEvent&)
{
    if (_list && _list->IsActiveSelf())
        Close();
    else
        Open();
}

void DropDown::Open()
{
    if (!_list || !_item)
        return;
    for (int i = 0; i < _options.Count(); ++i) {
        CanvasText& item = Copy(*_item, _item->Object().Parent());
        item.SetText(PlainText(_options[i]));
        item.SetPointerTarget(true);
        item.Object().Add<PlainButton>().Clicked.Subscribe(WhileAlive(this, [this, i] {
            Close();
            SetIndex(i);
        }));
        item.Object().SetActive(true);
        _items.Add(item.Object());
    }
    _list->SetActive(true);
}

void DropDown::Close()
{
    // The member is emptied before the loop, so closing twice destroys nothing twice.
    for (const Handle<SceneObject>& item : std::exchange(_items, {}))
        Destroy(item.Get());
    if (_list)
        _list->SetActive(false);
}

} // namespace Engine
