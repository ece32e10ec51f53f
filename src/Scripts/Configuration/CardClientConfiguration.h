#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// What the cards of one damage type look like.
class CardClientData {
    DESCRIBED_RECORD(CardClientData);

    Engine::Handle<Engine::Sprite> Tower;
    /// Behind the large picture in the card's information.
    Engine::Handle<Engine::Sprite> PreviewBackground;
    // The frames of small cards and of those in rows.
    Engine::Handle<Engine::Sprite> SmallBase;
    Engine::Handle<Engine::Sprite> MiniBase;

    // The colours of its pictures, for elements that have to match them.
    Engine::Color Main;
    Engine::Color Secondary;
    Engine::Color Highlight;
    Engine::Color Bright;
    Engine::Color SuperBright;
    Engine::Color GradientBottom;

    Engine::Sprite* GetTowerIcon(GameLogic::DamageType damageType) const;
    static Engine::Sprite* GetDamageTypeIcon(GameLogic::DamageType damageType);
};

/// What cards look like, from "Configuration/CardConfiguration".
class CardClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(CardClientConfiguration, Engine::DataAsset);

public:
    Engine::Handle<Engine::Sprite> CardFrameSmallSpell;
    Support::IndexedDictionary<GameLogic::DamageType, Client::CardClientData> CardClientData;
};

} // namespace Client
