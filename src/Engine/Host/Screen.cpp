#include "Screen.h"

namespace Engine {

void Screen::SetSize(Vector2 size)
{
    if (size == _size)
        return;
    _size = size;
    Changed.Fire();
}

void Screen::SetSafeArea(std::optional<Rect> area)
{
    if (area == _safeArea)
        return;
    _safeArea = area;
    Changed.Fire();
}

} // namespace Engine
