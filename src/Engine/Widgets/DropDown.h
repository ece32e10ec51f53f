#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// Shows one of several options; a click opens the list of all.
class DropDown final : public Component, public PointerClickHandler {
    DESCRIBED_CLASS(DropDown, Component);

public:
    const Support::List<std::string>& Options() const { return _options; }
    /// Keeps the index if there are enough options.
    void SetOptions(Support::List<std::string> options);

    int Index() const { return _index; }
    void SetIndex(int index);
    void SetIndexQuietly(int index);

    Event<int> Changed;

    void OnPointerClick(PointerEvent& event) override;

private:
    void OnRestored() override { SetIndexQuietly(_index); }
    void OnDisable() override { Close(); }

    void Open();
    void Close();

    Support::List<std::string> _options;
    int _index = 0;
    Handle<CanvasText> _label;
    /// Active while it is open.
    Handle<SceneObject> _list;
    /// An inactive text inside the list, which is copied for each option.
    Handle<CanvasText> _item;
    Support::List<Handle<SceneObject>> _items;
};

} // namespace Engine
