#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;

/// The player's avatar and name. A tap opens the dialog that changes them.
class AvatarButton final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AvatarButton, QorCore::QorBehaviour);

public:
    void Init(std::function<void()> onClick);
    void Refresh();

private:
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<QorButton> _editButton;
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
