/*
 * Keeps the device's settings as one JSON text in the preference store and as one object in
 * memory. Settings reads and parses the text at its first call, and the other accessors go through
 * it to the same object. Callers change that object directly, and Save writes it back as a whole.
 * Text that is empty or can't be read gives the defaults instead of an error. PassOnTo separates
 * the data of one player from that of the next on the same device.
 */
#include "Core/UserSettings.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Networking/GameTime.h"
#include "QorCore/Language/Language.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::World;
using Support::JsonHandler;
using Support::JsonInfo;
using Support::LanguageType;
using Support::Optional;

JsonInfo PurchaseFlowData::GetJsonInfo()
{
    using T = PurchaseFlowData;
    return Support::Describe<T>("PurchaseFlowData")
        .Member("id", &T::Id, Optional)
        .Member("productId", &T::ProductId, Optional);
}

JsonInfo AllianceBanData::GetJsonInfo()
{
    using T = AllianceBanData;
    // Neither member is optional here, unlike those of the settings around it.
    return Support::Describe<T>("AllianceBanData")
        .Member("allianceId", &T::AllianceId)
        .Member("banExpirationTime", &T::BanExpirationTime);
}

JsonInfo SettingsObject::GetJsonInfo()
{
    using T = SettingsObject;
    // The language is stored by name through a pair of accessors, not as a number.
    // ChooseAvailableLanguage runs after the read, once the name has been turned into a language.
    return Support::Describe<T>("SettingsObject")
        .Member("uiSfxVolume", &T::UiSfxVolume, Optional)
        .Member("battleSfxVolume", &T::BattleSfxVolume, Optional)
        .Member("musicVolume", &T::MusicVolume, Optional)
        .Member("pushNotificationsEnabled", &T::PushNotificationsEnabled, Optional)
        .Member("playAnonymous", &T::PlayAnonymous, Optional)
        .Member("registrationTime", &T::RegistrationTime, Optional)
        .Member("relocateHintShown", &T::RelocateHintShown, Optional)
        .Member("seasonEffectRareEnemiesLimitReachedShown", &T::SeasonEffectRareEnemiesLimitReachedShown, Optional)
        .Member("chatHintShown", &T::ChatHintShown, Optional)
        .Accessor<&T::GameLanguageName, &T::SetGameLanguageName>("gameLanguage", Optional)
        .Member("inviteCode", &T::InviteCode, Optional)
        .Member("conversionValue", &T::ConversionValue, Optional)
        .Member("lastSafeQuitTime", &T::LastSafeQuitTime, Optional)
        .Member("lastStarterOfferPopupTime", &T::LastStarterOfferPopupTime, Optional)
        .Member("purchaseFlowData", &T::PurchaseFlowData, Optional)
        .Member("kickedFromAllianceMessagePending", &T::KickedFromAllianceMessagePending, Optional)
        .Member("kickedFromAllianceMessageArgs", &T::KickedFromAllianceMessageArgs, Optional)
        .Member("allianceBans", &T::AllianceBans, Optional)
        .Member("playerId", &T::PlayerId, Optional)
        .AfterRead<&T::ChooseAvailableLanguage>();
}

void PurchaseFlowData::Start(std::string purchaseFlowId, GameLogic::ProductDefinitionId productId)
{
    Id = std::move(purchaseFlowId);
    ProductId = std::move(productId);
}

SettingsObject SettingsObject::Default()
{
    SettingsObject settings;
    settings.UiSfxVolume = settings.BattleSfxVolume = settings.MusicVolume = 1;
    settings.PushNotificationsEnabled = true;
    // GameLanguage is still Undefined at this point, so this is where a new player's language is
    // chosen.
    settings.ChooseAvailableLanguage();
    return settings;
}

SettingsObject SettingsObject::GetFromString(const std::string& text)
{
    try {
        // An empty text skips the read and falls through to the defaults without a log entry. A
        // failed read is logged and ends at the same place, so the caller gets usable settings
        // either way.
        if (!text.empty())
            return JsonHandler::Read<SettingsObject>(Support::ParseJson(text));
    } catch (...) {
        Support::QorLog::Exception("The user settings can't be read and are reset", std::current_exception());
    }
    return Default();
}

/// The name may be that of another version's language.
void SettingsObject::SetGameLanguageName(const std::optional<std::string>& name)
{
    // A missing name and an unknown one both end as Undefined instead of failing the whole read.
    // ChooseAvailableLanguage can then replace it.
    GameLanguage = Support::ParseEnum<LanguageType>(name.value_or("")).value_or(LanguageType::Undefined);
}

void SettingsObject::ChooseAvailableLanguage()
{
    if (!QorCore::Language::IsLanguageAvailable(GameLanguage))
        GameLanguage = QorCore::Language::GetSystemLanguage();
}

// ---- The settings in use -------------------------------------------------------------------------------------------

static constexpr const char* UserSettingsPref = "user_settings_v2";

static std::optional<SettingsObject>& Loaded()
{
    // The settings belong to the current World, not to a static variable. The local struct gives
    // them a type of their own to be found by.
    struct LoadedSettings {
        std::optional<SettingsObject> Object;
    };
    return World::Current().Part<LoadedSettings>().Object;
}

static Engine::PreferenceStore& Preferences()
{
    return World::Current().Part<Engine::PreferenceStore>();
}

SettingsObject& UserSettings::Settings()
{
    // Later calls return the same object, so changes made through the reference are what Save
    // writes.
    if (!Loaded())
        Loaded() = SettingsObject::GetFromString(Preferences().GetString(UserSettingsPref));
    return *Loaded();
}

PurchaseFlowData& UserSettings::PurchaseFlowData()
{
    auto& data = Settings().PurchaseFlowData;
    // Even a caller that just looks creates an empty object, which the next Save then stores.
    // Don't keep the reference across ResetSettings, which destroys the object.
    return data ? *data : data.emplace();
}

Support::List<AllianceBanData>& UserSettings::AllianceBans()
{
    auto& bans = Settings().AllianceBans;
    return bans ? *bans : bans.emplace();
}

void UserSettings::RemoveExpiredAllianceBans()
{
    const int64_t now = Networking::GameTime::ServerTimeSeconds();
    // With now at 1000, a ban until 999 goes and one until 1000 stays. The shorter list is in
    // memory only until Save is called.
    std::erase_if(AllianceBans(), [now](const AllianceBanData& ban) { return ban.BanExpirationTime < now; });
}

bool UserSettings::PassOnTo(const Support::BsonObjectId& player)
{
    SettingsObject& settings = Settings();
    const std::string id = player.ToString();
    // A missing id counts as the same player, so settings that never had an owner keep their data.
    // With "a" stored, "a" returns false and "b" returns true.
    const bool isAnotherPlayer = settings.PlayerId.value_or(id) != id;
    settings.PlayerId = id;
    if (!isAnotherPlayer)
        return false;
    // Only these four values are dropped. Volumes, language, hints and the purchase under way are
    // left alone. This path saves at once, while the early return above leaves a newly set id in
    // memory.
    settings.LastStarterOfferPopupTime = 0;
    settings.KickedFromAllianceMessagePending = false;
    settings.KickedFromAllianceMessageArgs.reset();
    settings.AllianceBans.reset();
    Save();
    return true;
}

void UserSettings::Save()
{
    // Settings that were never loaded can't have changed, so the stored text is left as it is.
    if (!Loaded())
        return;
    Preferences().SetString(UserSettingsPref, Support::ToJsonText(JsonHandler::Write(*Loaded())));
    Preferences().Save();
}

void UserSettings::ResetSettings()
{
    // Nothing is written until Save. The player's id goes too, so the next PassOnTo finds no
    // earlier player.
    Loaded() = SettingsObject::Default();
}

} // namespace Client
