/*
 * Draws a row of monsters with scenery passing by into a texture that an image of the interface
 * shows. Init can be called again: it fits the texture to the image, rebuilds the monsters and
 * restarts the scenery for the theme. Two endless tasks, one for each row, add decorations at
 * random intervals, while OnFrame moves them and removes those beyond _minX. Tasks and frames meet
 * in _activeDecorations, which lists the decorations that are still moving.
 */
#include "MonsterLootSimulationView.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Math/Random.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/UI/UiTools.h"

#include <algorithm>
#include <cmath>

namespace Client {

using Engine::Random;
using Engine::SceneObject;
using Engine::Vector3;

/// Seen only by this camera and those of other previews, which look at other places.
static constexpr int CameraLayer = 10;

DESCRIBE_CLASS(MonsterLootSimulationView)
{
    using View = MonsterLootSimulationView;
    describe.Field("camera", &View::_camera)
        .Field("sight", &View::_sight)
        .Field("image", &View::_image)
        .Field("ground", &View::_backgroundRenderer)
        .Field("monsters", &View::_monsterContainer)
        .Field("rarities", &View::_monsterRarities)
        .Field("levels", &View::_monsterLevels)
        .Field("lowerRow", &View::_lowerDecorationContainer)
        .Field("upperRow", &View::_upperDecorationContainer)
        .Field("path", &View::_pathRenderers)
        .Field("distance", &View::_distanceBetweenMonsters)
        .Field("upperFrom", &View::_minUpperDecorationsPos)
        .Field("upperTo", &View::_maxUpperDecorationsPos)
        .Field("lowerFrom", &View::_minLowerDecorationsPos)
        .Field("lowerTo", &View::_maxLowerDecorationsPos)
        .Field("shortestInterval", &View::_minDecorationInterval)
        .Field("longestInterval", &View::_maxDecorationInterval)
        .Field("speed", &View::_decorationSpeed)
        .Field("end", &View::_minX)
        .Inject("configurationManager", &View::_configurationManager);
}

static void PutOnLayer(SceneObject& branch)
{
    branch.Visit([](SceneObject& object) {
        object.SetLayer(CameraLayer);
        return true;
    });
}

void MonsterLootSimulationView::Init(const Monsters& monsters, GameLogic::LevelTheme theme)
{
    EnsureInjection();
    RefreshTexture();
    ShowMonsters(monsters);
    ShowTheme(ThemeData::LoadThemeData(theme));
    // Comes last, so that what the steps above put below the camera's object gets the layer too.
    // Decorations that appear later set it themselves in AddDecoration.
    PutOnLayer(_camera->Object());
}

/// Makes the texture as large as the image that shows it.
void MonsterLootSimulationView::RefreshTexture()
{
    // A side is rounded and kept between 1 and the largest texture size, so an image that has no
    // extent yet (0) still gets a texture of 1 pixel.
    const auto measure
        = [](float length) { return std::clamp(int(std::nearbyint(length)), 1, Engine::RenderTexture::LargestSize); };
    const Engine::Vector2 size = _image->GetRectangle().Size();
    const int width = measure(size.X), height = measure(size.Y);
    // Set before the early return, because the canvas can change its scale while the size in
    // pixels stays the same. A _sight of 5 at a scale of 0.5 gives 2.5.
    _camera->SetOrthographicSize(_sight * _image->GetCanvas()->Object().Scale().Y);
    if (_texture && _texture->Width() == width && _texture->Height() == height)
        return;
    Engine::DestroyNow(_texture.Get());
    _texture = Engine::World::Current().Resources().Own(std::make_unique<Engine::RenderTexture>(width, height));
    _camera->SetTargetTexture(_texture.Get());
    _image->SetTexture(_texture.Get());
}

void MonsterLootSimulationView::OnResized()
{
    // Until Init has run there is no texture to replace, and Init measures the image itself.
    if (_texture)
        RefreshTexture();
}

void MonsterLootSimulationView::OnDestroy()
{
    // The view has just a handle to the texture, which was given to the world's resources, so it
    // is destroyed explicitly.
    Engine::DestroyNow(_texture.Get());
}

// ---- The monsters --------------------------------------------------------------------------------------------------

void MonsterLootSimulationView::ShowMonsters(const Monsters& monsters)
{
    // The old figures have to go at once, or they would stand among the new ones that are added
    // below.
    QorCore::UiTools::DestroyAllChildrenImmediate(*_monsterContainer);
    for (int i = 0; i < monsters.Count(); ++i) {
        const MonsterClientData& look = _configurationManager->BattleConfig().GetMonsterData(
            monsters[i].Card->Definition.ConfigId.AsMonsterConfigId());
        SceneObject& figure = Copy(look.GetTemplate(), _monsterContainer.Get());
        figure.SetLocalScale({look.Scale, look.Scale, 0});
        // The first monster stands at the container's origin. With the default distance of (3, 0),
        // the third one is at x = 6.
        const Engine::Vector2 place = _distanceBetweenMonsters * float(i);
        figure.SetLocalPosition({place.X, place.Y, 0});
    }
    // Runs over the labels, not the monsters: with three labels and two monsters the third label
    // is hidden. The count is checked before monsters[i] is read.
    for (int i = 0; i < _monsterLevels.Count(); ++i) {
        _monsterLevels[i]->Object().SetActive(i < monsters.Count());
        if (i < monsters.Count())
            _monsterLevels[i]->SetFormattedKey("card_upgrade.level", {monsters[i].Card->Definition.Level});
    }
    // The same for the rarities. The lowest one has the value 0 and shows one star, hence the + 1.
    for (int i = 0; i < _monsterRarities.Count(); ++i) {
        _monsterRarities[i]->Object().SetActive(i < monsters.Count());
        if (i < monsters.Count())
            _monsterRarities[i]->SetSize(Engine::Axis::Horizontal,
                UiStyles::Instance().GetRarityStarWidth() * float(int(monsters[i].Rarity) + 1));
    }
}

// ---- The country ---------------------------------------------------------------------------------------------------

void MonsterLootSimulationView::ShowTheme(const ThemeData& theme)
{
    _backgroundRenderer->OwnMaterial()->SetMainTexture(theme.GroundTexture.Get());
    for (const auto& tile : _pathRenderers)
        tile->SetSprite(theme.GetTileSprite({{}, GenericTileType::PathHorizontal, ""}));

    // The list is emptied before its objects are destroyed, so it never refers to destroyed ones
    // and the new tasks start with an empty list.
    for (const auto& decoration : std::exchange(_activeDecorations, {}))
        Engine::DestroyNow(decoration ? &decoration->Object() : nullptr);
    // The tasks never end by themselves. Left running, the old ones would go on adding scenery of
    // the previous theme. On the first call there are none yet.
    for (const auto& task : {_upperDecorationTask, _lowerDecorationTask}) {
        if (task)
            task->Kill();
    }
    // The task reads the theme through a handle long after this method has returned, so the theme
    // must stay loaded while the task runs.
    _upperDecorationTask = QorCore::StartTask(*this,
        DecorateTask(this, &theme, {_upperDecorationContainer, _minUpperDecorationsPos, _maxUpperDecorationsPos}));
    _lowerDecorationTask = QorCore::StartTask(*this,
        DecorateTask(this, &theme, {_lowerDecorationContainer, _minLowerDecorationsPos, _maxLowerDecorationsPos}));
}

float MonsterLootSimulationView::RandomInterval() const
{
    return Random::Range(_minDecorationInterval, _maxDecorationInterval);
}

// A coroutine that takes its parameters by value, for they have to last beyond each co_yield.
Engine::Routine MonsterLootSimulationView::DecorateTask(
    Engine::Handle<MonsterLootSimulationView> view, Engine::Handle<const ThemeData> theme, Row row)
{
    // One random factor serves all axes, so places lie on the line between Min and Max. From (22,
    // 2, 0) to (22, 3, 0), a factor of 0.5 gives (22, 2.5, 0).
    const auto findPlace = [row] { return row.Min + (row.Max - row.Min) * Random::Value(); };
    // Fills the row at once, as if the scenery had been moving for a while. Each gap is the way
    // covered in one interval: at speed -2, intervals of 4, 8 and 5 seconds give x = -5, 3 and 19,
    // and 29 ends the loop. The speed must be negative, or x would never reach the end.
    for (float x = view->_minX; x < row.Max.X; x -= view->RandomInterval() * view->_decorationSpeed) {
        const Vector3 place = findPlace();
        view->AddDecoration(*theme, *row.Container, {x, place.Y, place.Z});
    }
    while (true) {
        co_yield QorCore::Task::WaitForSeconds(view->RandomInterval());
        view->AddDecoration(*theme, *row.Container, findPlace());
    }
}

void MonsterLootSimulationView::AddDecoration(const ThemeData& theme, SceneObject& container, Vector3 position)
{
    // The theme needs at least one decoration, since one is read in any case.
    const int index = Random::Index(theme.DecorationTiles.Count());
    const DecorationTileData& decoration = theme.DecorationTiles.Values()[index];
    SceneObject& object
        = SceneObject::Create("Decoration" + std::to_string(Engine::World::Current().Clock().Time()), &container);
    object.SetLayer(CameraLayer);
    // Scenery behind the monsters stands on the ground. In front of them only its top is visible, or it would cover
    // their levels.
    const Engine::Sprite& sprite = *decoration.Sprite;
    const bool isInFront = &container == _lowerDecorationContainer.Get();
    // The position is where the sprite's pivot goes. For a height of 2 and a pivot of 0.5, the
    // shift is +1 behind the monsters, which puts the bottom edge on the given y, and -1 in front,
    // which puts the top edge there.
    position.Y += sprite.Size().Y * (sprite.Pivot().Y - (isInFront ? 1.0f : 0.0f));
    object.SetLocalPosition(position);
    auto& renderer = object.Add<Engine::SpriteRenderer>();
    renderer.SetSprite(decoration.Sprite.Get());
    // Decorations marked as ground keep the renderer's default sorting layer.
    if (!decoration.Ground)
        renderer.SetSortingLayer("AboveGround0");
    _activeDecorations.Add(renderer);
}

void MonsterLootSimulationView::OnFrame()
{
    // Scaled by the frame's duration, so the pace doesn't depend on the frame rate: at speed -2, a
    // frame of 0.05 seconds moves the scenery by -0.1.
    const float step = _decorationSpeed * float(Engine::World::Current().Clock().DeltaTime());
    // The predicate also does the moving, so it has to run exactly once for each decoration.
    std::erase_if(_activeDecorations, [&](const Engine::Handle<Engine::SpriteRenderer>& decoration) {
        SceneObject& object = decoration->Object();
        const Vector3 place = object.LocalPosition() + Vector3(step, 0, 0);
        object.SetLocalPosition(place);
        if (place.X >= _minX)
            return false;
        // Returning true takes the decoration off the list in the same pass, so no later frame
        // touches the destroyed object.
        Engine::Destroy(&object);
        return true;
    });
}

} // namespace Client
