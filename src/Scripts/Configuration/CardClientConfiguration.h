#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"

namespace Client {

using namespace GameLogic;

/// What the cards of one damage type look like.
class CardClientData {
    DESCRIBED_RECORD(CardClientData);

    Engine::Handle<Engine::Sprite> Tower;
    /// Behind the large picture in the card's information.
    Engine::Handle<Engine::Sprite> PreviewBackground;
    // The frames of small cards and of those in rows.
    Engine::Handle<Engine::Sprite> SmallBase;
    Engine::Handle<Engine::Sprite> MiniBase;

    Engine::Color Main;
    Engine::Color Secondary;
    Engine::Color Highlight;
    Engine::Color Bright;
    Engine::Color SuperBright;
    Engine::Color GradientBottom;

    Engine::Sprite* GetTowerIcon(DamageType damageType) const;
    static Engine::Sprite* GetDamageTypeIcon(DamageType damageType);
};

/// What cards look like, from "Configuration/CardConfiguration".
class CardClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(CardClientConfiguration, Engine::DataAsset);

public:
    Engine::Handle<Engine::Sprite> CardFrameSmallSpell;
    IndexedDictionary<DamageType, Client::CardClientData> CardClientData;
};

} // namespace Client
