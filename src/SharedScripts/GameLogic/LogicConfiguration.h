#pragma once

#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

class AdConfiguration;
class AllianceConfiguration;
class BattleConfiguration;
class FacebookConfiguration;
class FusionConfiguration;
class InventoryConfiguration;
class LegalConfiguration;
class LevelConfiguration;
class NotificationConfiguration;
class ProfileConfiguration;
class ProgressionConfiguration;
class PvpConfiguration;
class QuestsConfiguration;
class RewardsConfiguration;
class SchedulesGlobalConfiguration;
class ShopConfiguration;
class TimedResourceConfiguration;
class TutorialsConfiguration;

/// The notification badges, which the configuration can switch off.
DEFINE_ENUM(HighlightType, NewTower, NewMonster, LevelUpAvailable, FuseAvailable, MonsterLootFull, NewOffer, NewQuest,
    NewHorde, UnreadAllianceMessages, NewShopItem, TokenCardPack, NewMail, MilestoneRewardAvailable);

using LevelTable = IndexedDictionary<LevelConfigId, Ref<LevelConfiguration>>;

/// The configuration of all rules, one record per feature. Client and server share it. Objects that outlive an update
/// of the configuration, such as battles, hold a reference to the one they started with.
class LogicConfiguration {
public:
    Ref<ProfileConfiguration> Profile;
    Ref<InventoryConfiguration> Inventory;
    Ref<ProgressionConfiguration> Progression;
    Ref<BattleConfiguration> Battle;
    Ref<TutorialsConfiguration> Tutorials;
    Ref<GameLogic::FusionConfiguration> FusionConfiguration;
    Ref<TimedResourceConfiguration> VideoAds;
    Ref<FacebookConfiguration> Facebook;
    Ref<GameLogic::AdConfiguration> AdConfiguration;
    /// Seconds.
    int MailExpirationTime = 0;
    Ref<LegalConfiguration> Legal;
    Ref<SchedulesGlobalConfiguration> SchedulesGlobalConfig;
    Ref<PvpConfiguration> Pvp;
    Ref<QuestsConfiguration> Quests;
    Ref<AllianceConfiguration> Alliances;
    Ref<ShopConfiguration> Shop;
    Ref<RewardsConfiguration> Rewards;
    Ref<NotificationConfiguration> Notifications;
    List<HighlightType> DisabledHighlights;

    /// Every damage type but None, ascending.
    static const List<DamageType>& AllDamageTypes();

    /// Computes everything that is derived from the records. It runs after every reading and after every update of a
    /// part, so it must start anew each time.
    void Init();
    void Validate() const;

    /// The level of any feature; an unknown id throws.
    const Ref<LevelConfiguration>& GetLevelConfiguration(const LevelConfigId& levelId) const;

    static JsonInfo GetJsonInfo();

private:
    LevelTable _allLevels;
};

} // namespace GameLogic
