#pragma once

#include "Configuration/ClientData.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"

namespace Client {

/// What a quest looks like in the list and on its own screen.
class QuestClientData final : public ClientData {
    DESCRIBED_CLASS(QuestClientData, ClientData);

public:
    /// Where its final boss stands in the picture.
    Engine::Vector2 PreviewPosition;
    Engine::Color ContentBackgroundColor;
    Engine::Color BackgroundColor;
    Engine::Color CheckerboardColor;
    Engine::Color TitleBannerColor;

    Engine::Sprite* SmallImage() const;
    Engine::Sprite* PanelGraphic() const;

private:
    void UseStandIns(const BattleClientConfiguration& configuration) override;

    Engine::Handle<Engine::Sprite> _smallImage;
    Engine::Handle<Engine::Sprite> _panelGraphic;
};

} // namespace Client
