/*
 * Looks up a sorting layer's index when it is first asked for and keeps it, and has groups join
 * the world's scene drawer while they are enabled.
 */
#include "Sorted.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "SceneDrawer.h"
#include "SortingLayers.h"

namespace Engine {

DESCRIBE_CLASS(Sorted)
{
    describe.Field("sortingLayer", &Sorted::_layerName).Field("order", &Sorted::_order);
}

DESCRIBE_CLASS(SortingGroup) { }

int Sorted::SortingLayer() const
{
    if (_layer < 0)
        _layer = SortingLayers::Find(_layerName);
    return _layer;
}

void Sorted::SetSortingLayer(std::string name)
{
    _layerName = std::move(name);
    // Forgets the former name's index, so that the next SortingLayer call looks up the new one.
    _layer = -1;
}

void SortingGroup::OnEnable()
{
    World::Current().Part<SceneDrawer>().Add(*this);
}

void SortingGroup::OnDisable()
{
    World::Current().Part<SceneDrawer>().Remove(*this);
}

} // namespace Engine
