/*
 * Ties the parts of the game's configuration together. Reading it from JSON ends with Init, which
 * initializes the parts that need it and lets progression, quests and alliances share one table of
 * levels. GetLevelConfiguration then finds a level by its id, whichever part it belongs to.
 * Validate is a separate step that callers run themselves.
 */
#include "GameLogic/LogicConfiguration.h"

#include "GameLogic/AdConfiguration.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/FacebookConfiguration.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Items/TimedResourceConfiguration.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/NotificationConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/SchedulesGlobalConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

const List<DamageType>& LogicConfiguration::AllDamageTypes()
{
    // Built at the first call and kept for the life of the program. It follows the enum, so a new
    // damage type is included without a change here.
    static const List<DamageType> types = [] {
        List<DamageType> types;
        for (const EnumInfo::Member& type : EnumInfoOf(DamageType()).Members()) {
            if (DamageType(type.Value) != DamageType::None)
                types.Add(DamageType(type.Value));
        }
        return types;
    }();
    return types;
}

void LogicConfiguration::Init()
{
    // Levels from an earlier Init must not remain in the table.
    _allLevels.Clear();
    SchedulesGlobalConfig->Init();
    // Comes before the parts that fill the level table, since waves look up their monsters and
    // categories in the battle configuration.
    Battle->Init(*this);
    Progression->Init(*this, _allLevels);
    Quests->Init(*this, _allLevels);
    Inventory->Init();
    Pvp->Init(*this);
    Alliances->Init(*this, _allLevels);
}

void LogicConfiguration::Validate() const
{
    Battle->Validate(*this);
}

const Ref<LevelConfiguration>& LogicConfiguration::GetLevelConfiguration(const LevelConfigId& levelId) const
{
    // Finds levels only after Init. The reference points into the table, which another Init
    // clears, so copy the Ref to keep a level for longer.
    return GLH::Resolve(levelId, _allLevels);
}

JsonInfo LogicConfiguration::GetJsonInfo()
{
    using Self = LogicConfiguration;
    // AfterRead runs Init once the members are read, because the parts refer to each other and all
    // must be present.
    return Describe<Self>("LogicConfiguration")
        .Member("profile", &Self::Profile)
        .Member("inventory", &Self::Inventory)
        .Member("progression", &Self::Progression)
        .Member("battle", &Self::Battle)
        .Member("tutorials", &Self::Tutorials)
        .Member("fusionConfiguration", &Self::FusionConfiguration)
        .Member("videoAds", &Self::VideoAds)
        .Member("facebook", &Self::Facebook)
        .Member("adConfiguration", &Self::AdConfiguration)
        .Member("mailExpirationTime", &Self::MailExpirationTime)
        .Member("legal", &Self::Legal)
        .Member("schedulesGlobalConfig", &Self::SchedulesGlobalConfig)
        .Member("pvp", &Self::Pvp)
        .Member("quests", &Self::Quests)
        .Member("alliances", &Self::Alliances)
        .Member("shop", &Self::Shop)
        .Member("rewards", &Self::Rewards)
        .Member("notifications", &Self::Notifications)
        .Member("disabledHighlights", &Self::DisabledHighlights)
        .AfterRead<&Self::Init>();
}

} // namespace GameLogic
