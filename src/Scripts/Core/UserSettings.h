#pragma once

#include "GameLogic/Ids.h"
#include "Support/BsonObjectId.h"
#include "Support/LanguageType.h"
#include "Support/List.h"

#include <optional>

namespace Client {

/// The purchase that is under way at the store.
class PurchaseFlowData {
public:
    std::optional<std::string> Id;
    GameLogic::ProductDefinitionId ProductId;

    void Start(std::string purchaseFlowId, GameLogic::ProductDefinitionId productId);
    void Clear() { *this = {}; }

    static const Support::JsonInfo& GetJsonInfo();
};

/// An alliance that the player may not join again yet.
class AllianceBanData {
public:
    int AllianceId = 0;
    /// The server's time.
    int64_t BanExpirationTime = 0;

    static const Support::JsonInfo& GetJsonInfo();
};

/// What the settings are stored as. Zeros are left out there, so what is missing is 0 and not what a new player begins
/// with.
class SettingsObject {
public:
    /// A new player's.
    static SettingsObject Default();
    /// An empty text gives those of a new player, and so does one that can't be read.
    static SettingsObject GetFromString(const std::string& text);

    // Volumes are from 0 to 1.
    float UiSfxVolume = 0;
    float BattleSfxVolume = 0;
    float MusicVolume = 0;
    bool PushNotificationsEnabled = false;
    /// He doesn't want to sign in on his platform.
    bool PlayAnonymous = false;
    /// The server's time, like those below.
    int64_t RegistrationTime = 0;
    bool RelocateHintShown = false;
    bool SeasonEffectRareEnemiesLimitReachedShown = false;
    bool ChatHintShown = false;
    Support::LanguageType GameLanguage = Support::LanguageType::Undefined;
    std::optional<std::string> InviteCode;
    int ConversionValue = 0;
    int64_t LastSafeQuitTime = 0;
    int64_t LastStarterOfferPopupTime = 0;
    std::optional<Client::PurchaseFlowData> PurchaseFlowData;
    bool KickedFromAllianceMessagePending = false;
    std::optional<Support::List<std::string>> KickedFromAllianceMessageArgs;
    std::optional<Support::List<AllianceBanData>> AllianceBans;
    /// Who played last.
    std::optional<std::string> PlayerId;

    static const Support::JsonInfo& GetJsonInfo();

private:
    std::optional<std::string> GameLanguageName() const { return Support::ToText(GameLanguage); }
    void SetGameLanguageName(const std::optional<std::string>& name);
    void ChooseAvailableLanguage();
};

/// What the player has set on this device, and what has to survive a restart. It is read when it is first asked for.
/// Changes stay in memory until they are saved, as they are at each pause.
class UserSettings {
public:
    static SettingsObject& Settings();
    // These come into being when they are asked for.
    static Client::PurchaseFlowData& PurchaseFlowData();
    static Support::List<AllianceBanData>& AllianceBans();
    /// Those that end just now stay.
    static void RemoveExpiredAllianceBans();

    /// Forgets what is about an earlier player, and tells whether there was one. All else belongs to the device.
    static bool PassOnTo(const Support::BsonObjectId& player);

    static void Save();
    /// Back to those of a new player.
    static void ResetSettings();
};

} // namespace Client
