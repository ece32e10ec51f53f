/*
 * Declares a dialog with two independent halves, avatar and name, which share the profile, the
 * configuration and one callback for the caller. The avatar half goes from a click in the grid to
 * a selection and then a confirmation. The name half waits for an answer from the server, so it
 * also keeps the last response and a flag for the pending check.
 */
#pragma once

#include "AvatarEntry.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Networking/Messages/AccountMessages.h"

namespace GameLogic {

class ProfileState;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class AllianceManager;
class ConfigurationManager;
class GameProgressManager;
class QorInputField;
class ServerConnector;

/// Changes the player's avatar and name. The server checks each name, and after the free ones a rename costs gems.
class EditProfileDialog final : public AbstractDialog {
    DESCRIBED_CLASS(EditProfileDialog, AbstractDialog);

public:
    // The callback is fired after a saved avatar and after a saved name, so it may run more than
    // once while the dialog is open.
    void ConfigureDialog(std::function<void()> onProfileEdited) { _onProfileEdited = std::move(onProfileEdited); }

    std::string TrackingId() const override { return "EditProfile"; }
    bool HasKeyboardInput() const override { return true; }
    void PrepareDialog() override;
    // With no check awaited, EndCheck turns a late answer away.
    void LeaveDialog() override { _isCheckAwaited = false; }

protected:
    void OnFrame() override;

private:
    const GameLogic::ProfileState& ProfileState() const;

    // The avatar.

    void PrepareAvatars();
    void OnAvatarClicked(const GameLogic::AvatarConfigId& avatar);
    void Highlight(const GameLogic::AvatarConfigId& avatar, bool isHighlighted) const;
    void RefreshAvatar() const;
    void OnClickConfirmAvatar() const;

    // The name.

    GameLogic::PlayerName CleanedProfileNameInput() const;
    // False during a check, and when the cleaned input equals the current name.
    bool CanConfirmName() const;
    void RefreshRenameCost() const;
    void OnClickConfirmName();
    /// False when no check was awaited.
    bool EndCheck();
    void OnNameValidationFinished(const Networking::CheckPlayerNameResponse& response);
    void HandleNameValidationError(const std::string& error) const;
    void ApplyNameChange(const GameLogic::PlayerName& name) const;

    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<QorInputField> _nameInput;
    Engine::Handle<GenericButton> _confirmAvatarButton;
    Engine::Handle<GenericButton> _confirmNameButton;
    Engine::Handle<Engine::ScrollView> _scrollView;
    Engine::Handle<Engine::SceneObject> _avatarTemplate;
    Engine::Handle<Engine::SceneObject> _loadingIndicator;
    Engine::Handle<QorCore::QorTextUI> _freeRenames;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;

    using AvatarGrid = PooledGridScroll<GameLogic::AvatarConfigId, AvatarGridItemConfiguration, AvatarEntry>;
    // Null until PrepareAvatars builds it, which OnFrame checks for.
    std::unique_ptr<AvatarGrid> _avatarGrid;
    std::function<void()> _onProfileEdited;
    // Chosen in the grid, but not part of the profile until confirmed.
    GameLogic::AvatarConfigId _selectedAvatar;
    /// The answer to the last name that was checked.
    std::optional<Networking::CheckPlayerNameResponse> _lastResponse;
    // True from an accepted press of the name button until EndCheck or LeaveDialog.
    bool _isCheckAwaited = false;
};

} // namespace Client
