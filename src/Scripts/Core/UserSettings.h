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

    static Support::JsonInfo GetJsonInfo();
};

/// An alliance that the player may not join again yet.
class AllianceBanData {
public:
    int AllianceId = 0;
    /// The server's time.
    int64_t BanExpirationTime = 0;

    static Support::JsonInfo GetJsonInfo();
};

/// The stored settings. Zeros are left out, so a missing value is 0, not the default of a new player.
class SettingsObject {
public:
    /// A new player's.
    static SettingsObject Default();
    /// The defaults of a new player for an empty or unreadable text.
    static SettingsObject GetFromString(const std::string& text);

    // Volumes are from 0 to 1.
    float UiSfxVolume = 0;
    float BattleSfxVolume = 0;
    float MusicVolume = 0;
    bool PushNotificationsEnabled = false;
    /// The player has declined the platform's sign-in.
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

    static Support::JsonInfo GetJsonInfo();

private:
    std::optional<std::string> GameLanguageName() const { return Support::ToText(GameLanguage); }
    void SetGameLanguageName(const std::optional<std::string>& name);
    void ChooseAvailableLanguage();
};

/// The player's settings on this device, and what else has to survive a restart. They are read at their first use.
/// Changes stay in memory until they are saved, which happens at each pause.
class UserSettings {
public:
    static SettingsObject& Settings();
    // Created at their first use.
    static Client::PurchaseFlowData& PurchaseFlowData();
    static Support::List<AllianceBanData>& AllianceBans();
    /// Those that end just now stay.
    static void RemoveExpiredAllianceBans();

    /// Clears what belongs to an earlier player, and returns whether there was one. The rest belongs to the device.
    static bool PassOnTo(const Support::BsonObjectId& player);

    static void Save();
    /// Back to those of a new player.
    static void ResetSettings();
};

} // namespace Client
