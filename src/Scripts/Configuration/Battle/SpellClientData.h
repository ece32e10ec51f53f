#pragma once

#include "Configuration/Battle/RangePreviewConfiguration.h"
#include "Configuration/ClientData.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"

namespace Client {

/// What a spell looks like.
class SpellClientData final : public ClientData {
    DESCRIBED_CLASS(SpellClientData, ClientData);

public:
    /// Its figure on the battlefield.
    Engine::Handle<Engine::SceneObject> Template;

    /// For its card.
    Engine::Sprite* GetPreview() const;
    /// The area that it will hit.
    RangePreviewConfiguration GetRangePreview() const;

private:
    void UseStandIns(const BattleClientConfiguration& configuration) override;

    Engine::Handle<Engine::Sprite> _preview;
    bool _useSquarePreview = false;
    /// The radius of the circle, or the side of the square.
    float _previewRange = 0;
};

} // namespace Client
