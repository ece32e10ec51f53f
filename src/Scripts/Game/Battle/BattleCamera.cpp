/*
 * Sizes and places the orthographic camera so that the field fills the space that the interface
 * leaves between the castle's foot and the signs.
 */
#include "Game/Battle/BattleCamera.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Camera.h"
#include "Game/BattleField/BattleFieldView.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(BattleCamera)
{
    describe.Field("camera", &BattleCamera::_camera)
        .Field("field", &BattleCamera::_field)
        .Field("aspect", &BattleCamera::_targetAspectRatio)
        .Field("size", &BattleCamera::_targetOrthographicSize)
        .Field("portal", &BattleCamera::_portalHeight)
        .Field("castle", &BattleCamera::_castlePlace);
}

float BattleCamera::Show(float castleFoot, float signs)
{
    const float aspect = _camera->Aspect();
    const float height = _camera->TargetSize().Y;
    // A screen narrower than the target gets a larger size to keep the width: aspect 0.45 gives
    // 0.5625 / 0.45 * 28.444 = 35.555.
    const float sizeForWidth = aspect < _targetAspectRatio && aspect > 0
        ? _targetAspectRatio / aspect * _targetOrthographicSize
        : _targetOrthographicSize;
    const float fieldHeight = _field->RoadTop() + _portalHeight - _castlePlace;
    // The size is half the visible height. A field of 48 units between pixels 200 and 1800 of 2000
    // needs 24 * 2000 / 1600 = 30. The signs must be above the castle's foot.
    const float size = std::max(sizeForWidth, fieldHeight / 2 * height / (signs - castleFoot));
    const float unitsPerPixel = 2 * size / height;
    _camera->SetOrthographicSize(size);
    Engine::Vector3 place = _camera->Object().Position();
    // Puts the castle's place exactly at its foot: with size 30, pixel 200 is 6 units above the
    // lower edge, so the centre is at 0.62 - 6 + 30 = 24.62.
    place.Y = _castlePlace - castleFoot * unitsPerPixel + size;
    _camera->Object().SetPosition(place);
    // The field's edge is cleared again only when it has moved.
    if (const float top = place.Y + size; std::exchange(_top, top) != top)
        _field->ClearUpperEdge(top);
    return 1 / unitsPerPixel;
}

} // namespace Client
