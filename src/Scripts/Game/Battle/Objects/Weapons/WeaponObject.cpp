/*
 * Manages the visible figure of a weapon, from its pool and back. Initialize fetches a figure made
 * from the data's template, colours and scales it, and hands this object to a new WeaponHandler,
 * which then drives height, scale and stretching through the methods here. Those methods use
 * _weaponInstance unchecked, so they may run only between Initialize and Terminate.
 */
#include "Game/Battle/Objects/Weapons/WeaponObject.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/Objects/Weapons/WeaponHandler.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Pools/PoolManager.h"

namespace Client {

using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;
using QorCore::PoolManager;

DESCRIBE_CLASS(Weapon)
{
    describe.Field("animator", &Weapon::FigureAnimator)
        .Field("stretches", &Weapon::StretchableTransform)
        .Field("picture", &Weapon::_picture)
        .Field("steady", &Weapon::SteadyPart)
        .Field("colored", &Weapon::_colored)
        .Field("dust", &Weapon::_dust);
}
DESCRIBE_CLASS(WeaponObject) { }

void Weapon::Dress(Engine::Sprite* picture, GameLogic::DamageType damageType)
{
    // Changes the sprite only if the figure has a picture part and the data brings a sprite.
    if (_picture && picture)
        _picture->SetSprite(picture);
    const Engine::Color& color = UiStyles::Instance().GetDamageTypeColor(damageType);
    // Takes over the damage type's colour but keeps the alpha of each part, so translucent parts
    // stay so.
    for (const auto& part : _colored)
        part->SetColor(color.WithAlpha(part->GetColor().A));
    for (const auto& part : _dust)
        part->SetTint(UiStyles::Instance().GetDamageTypeGradient(damageType).TopLeft);
}

std::unique_ptr<WeaponHandler> WeaponObject::Initialize(const GameLogic::WeaponDefinition& weaponDefinition,
    const WeaponClientData& data, Support::Ref<BattleTime> battleTime, Vector2 position,
    const IViewObjectsFinder& viewObjectsFinder, std::function<void()> onTerminate)
{
    InterpolatedObject::Initialize(battleTime, position);
    _weaponDefinition = &weaponDefinition;
    _data = data;
    _onTerminate = std::move(onTerminate);

    const auto layer = data.StartingHeight > 0 ? BattleObjectHeightLayer::InAir : BattleObjectHeightLayer::OnGround;
    // The figure must exist before the calls below, which all but one work on it or its scale.
    _weaponInstance
        = PoolManager::GetFromPool(data.Template->Require<Weapon>(), ContainerOf(layer), Vector3(), Quaternion());
    _weaponInstance->Dress(data.Picture.Get(), weaponDefinition.DamageType());
    ShowShadow(data.HasShadow);
    SetHeight(data.StartingHeight);
    UpdateScale();
    BattleObject::Initialize(std::move(battleTime));
    // Comes last, because the handler's constructor already plays animations and reads positions.
    return WeaponHandler::Create({*this, viewObjectsFinder, weaponDefinition, data});
}

void WeaponObject::Terminate()
{
    BattleObject::Terminate();
    // The exchanges make a second call harmless to the pool and fire the callback once at most.
    // The pool gets the same template's component that Initialize used.
    if (const auto figure = std::exchange(_weaponInstance, nullptr))
        PoolManager::ReturnToPool(figure, _data->Template->Require<Weapon>());
    QorCore::Fire(std::exchange(_onTerminate, nullptr));
}

Engine::Handle<Engine::Animator> WeaponObject::GetAnimator() const
{
    return _weaponInstance ? _weaponInstance->FigureAnimator : nullptr;
}

void WeaponObject::SetHeight(float height)
{
    WeaponTransform().SetLocalPosition({0, height, 0});
}

void WeaponObject::UpdateScale(float scaleModifier)
{
    // With a size of 2 and a data scale of (0.5, 1), the figure gets (1, 2). The steady part gets
    // 1 / 2, which cancels the size but not the data's scale. A size of 0 skips that division.
    const float size = scaleModifier * _weaponDefinition->Size.Float();
    const auto scaled = [size](Vector2 scale) { return Vector3(size * scale.X, size * scale.Y, 1); };
    WeaponTransform().SetLocalScale(scaled(_data->Scale));
    if (const auto& steady = _weaponInstance->SteadyPart; steady && size > 0)
        steady->SetLocalScale(Vector3::One / size);
    Shadow()->Object().SetLocalScale(scaled(_data->ShadowScale));
}

void WeaponObject::SetStretchableWidth(float width)
{
    Engine::SceneObject& part = *_weaponInstance->StretchableTransform;
    // Keeps the length in X, as StretchStretchable keeps the width in Y, so either can be called
    // without undoing the other.
    part.SetLocalScale({part.LocalScale().X, width, 1});
}

void WeaponObject::StretchStretchable(Vector2 from, Vector2 to)
{
    Engine::SceneObject& part = *_weaponInstance->StretchableTransform;
    const Vector2 way = to - from;
    const float parentScale = part.Parent()->Scale().X;
    part.SetPosition(Vector3(from));
    part.SetRotation(Quaternion::AroundZ(std::atan2(way.Y, way.X) * 180 / std::numbers::pi_v<float>));
    // Divides by the parent's scale, which would otherwise stretch the part again. From (1, 0) to
    // (1, 6) under a scale of 2, the part turns by 90 degrees and gets 3, which is drawn 6 long. A
    // parent scale of 0 gives length 0.
    part.SetLocalScale({parentScale > 0 ? way.Length() / parentScale : 0, part.LocalScale().Y, 1});
}

} // namespace Client
