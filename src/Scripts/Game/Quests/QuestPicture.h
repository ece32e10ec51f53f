#pragma once

#include "Configuration/QuestClientData.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// A quest's land and sky, in the colours of the quest.
class QuestPicture final : public Engine::Component {
    DESCRIBED_CLASS(QuestPicture, Engine::Component);

public:
    void Show(const QuestClientData& quest) const;

private:
    Engine::Handle<Engine::Image> _sky;
    /// The pale colour above the land.
    Engine::Handle<Engine::Image> _horizon;
    Engine::Handle<Engine::Image> _land;
};

} // namespace Client
