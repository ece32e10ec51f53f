/*
 * Declares the panel that sums up one account, with one overload for local progress and one for an
 * account from the network.
 */
#pragma once

#include "Engine/Interface/Image.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/UI/QorTextUI.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Networking {

class AccountOverview;

} // namespace Networking

namespace Client {

class ConfigurationManager;

/// A summary of an account, to compare two.
class AccountInfo final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AccountInfo, QorCore::QorBehaviour);

public:
    // Converts the progress and passes it to the other overload.
    void SetInfo(const GameLogic::GameProgress& progress);
    void SetInfo(const Networking::AccountOverview& account);

private:
    Engine::Handle<Engine::Image> _profileImage;
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<QorCore::QorTextUI> _gems;
    Engine::Handle<QorCore::QorTextUI> _gold;
    Engine::Handle<QorCore::QorTextUI> _fuseCoins;
    Engine::Handle<QorCore::QorTextUI> _mainLevel;
    // Needed for the player's picture and name and for the number of main levels, which limits the
    // level shown.
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
