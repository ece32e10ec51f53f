#pragma once

#include "Configuration/ClientData.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Vector2.h"
#include "GameLogic/Monsters/MonsterCategory.h"
#include "QorCore/Audio/SoundReferences.h"

namespace Client {

using GameLogic::MonsterCategory;

/// What a monster looks and sounds like.
class MonsterClientData : public ClientData {
    DESCRIBED_CLASS(MonsterClientData, ClientData);

public:
    /// Its figure on the battlefield.
    Engine::Handle<Engine::SceneObject> Template;
    /// Multiplies the monster's size.
    float Scale = 1;
    /// The height of its centre, before the scale.
    float HittableHeight = 0.5f;
    /// The height of the health bar.
    float HealthBarYPosition = 1.3f;
    bool HasShadow = true;
    Engine::Vector2 ShadowScale = {0.44f, 0.51f};
    QorCore::RequiredBattleSfxVariantReference DeathSoundReference;

    Engine::SceneObject& GetTemplate() const;
    /// For cards, or for the small signs of waves.
    Engine::Sprite* GetPreview(bool small) const;
    /// Whether a small picture shows more than the head.
    static bool IsMiniPreviewTall(GameLogic::MonsterCategory category);

private:
    void UseStandIns(const BattleClientConfiguration& configuration) override;

    Engine::Handle<Engine::Sprite> _previewDefault;
    Engine::Handle<Engine::Sprite> _previewSmall;
};

/// A monster that walks to the castle, as all do.
class PathingMonsterClientData final : public MonsterClientData {
    DESCRIBED_CLASS(PathingMonsterClientData, MonsterClientData);

public:
    // Whether the walking animation follows the monster's speed and size.
    bool AdjustWalkingAnimationToConfigSpeed = false;
    bool AdjustWalkingAnimationToConfigSize = false;
    float WalkingAnimationSpeedMultiplier = 1;
};

} // namespace Client
