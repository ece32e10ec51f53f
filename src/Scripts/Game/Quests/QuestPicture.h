#pragma once

#include "Configuration/QuestClientData.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// The land of a quest under its sky.
class QuestPicture final : public Engine::Component {
    DESCRIBED_CLASS(QuestPicture, Engine::Component);

public:
    void Show(const QuestClientData& quest) const;

private:
    Engine::Handle<Engine::Image> _sky;
    /// Pale, where the sky meets the land.
    Engine::Handle<Engine::Image> _horizon;
    Engine::Handle<Engine::Image> _land;
};

} // namespace Client
