/*
 * Holds together the parts of a player's state: creates or reconnects them, applies operations to
 * them and routes balances, costs and rewards to the part that stores them. A new progress creates
 * its parts and then connects them in Init; a loaded one has them from the serializer and needs
 * Init before use. Bags go entry by entry through AddEntity, with removal as a negative amount, so
 * CanRemoveBag has to be asked beforehand. Features unlock by comparing configured level indexes
 * with the current main level. Changes are collected as pending events until the client polls
 * them.
 */
#include "GameLogic/GameProgress.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/CustomerCareLogic.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GdprConsentState.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/OperationDispatch.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Support/IntSharedUtils.h"

namespace GameLogic {

JsonInfo GameProgress::GetJsonInfo()
{
    using Self = GameProgress;
    // Pending events have no entry, so those not yet polled are lost when the progress is written
    // and read. A member marked IgnoreInHash can differ between client and server without failing
    // the hash comparison.
    return Describe<Self>("GameProgress")
        .Member("configId", &Self::ConfigId, IgnoreInHash)
        .Member("time", &Self::Time)
        .Member("startTime", &Self::StartTime)
        .Member("random", &Self::Random)
        .Member("trophies", &Self::Trophies, IgnoreInHash)
        .Member("profileState", &Self::ProfileState)
        .Member("pveEnergy", &Self::_pveEnergy)
        .Member("pvpEnergy", &Self::_pvpEnergy)
        .Member("questEnergy", &Self::_questEnergy)
        .Member("hordeEnergy", &Self::_hordeEnergy)
        .Member("videoAds", &Self::_videoAds)
        .Member("monsterLootChestState", &Self::MonsterLootChestState)
        .Member("inboxState", &Self::InboxState)
        .Member("inventoryState", &Self::InventoryState)
        .Member("battlingState", &Self::BattlingState)
        .Member("mainLevelsState", &Self::MainLevelsState)
        .Member("questsState", &Self::QuestsState)
        .Member("cardsState", &Self::CardsState)
        .Member("shopState", &Self::ShopState)
        .Member("acceptedTermsLastDate", &Self::AcceptedTermsLastDate)
        .Member("acceptedTermsLastVersion", &Self::AcceptedTermsLastVersion)
        .Member("noSaleOfPersonalInfo", &Self::NoSaleOfPersonalInfo, Optional)
        .Member("noSaleOfPersonalInfoTime", &Self::NoSaleOfPersonalInfoTime, Optional)
        .Member("gdprConsentState", &Self::GdprConsentState)
        .Member("nextUniqueId", &Self::_nextUniqueId)
        .Member("tutorialsState", &Self::TutorialsState);
}

// The header only declares the classes of the parts; they are complete here, where the parts are
// constructed and destroyed.
GameProgress::GameProgress() = default;
GameProgress::~GameProgress() = default;

GameProgress::GameProgress(Ref<LogicConfiguration> configuration, int64_t time, DeterministicRandom random)
    : Time(time), StartTime(time), Random(New<DeterministicRandom>(std::move(random)))
{
    Init(std::move(configuration), true);
}

void GameProgress::CreateParts()
{
    // The counter is set before any part is initialized, so the first id that a part takes is 1.
    _nextUniqueId = 1;
    ProfileState = New<GameLogic::ProfileState>();
    InboxState = New<GameLogic::InboxState>();
    GdprConsentState = New<GameLogic::GdprConsentState>();
    InventoryState = New<GameLogic::InventoryState>();
    BattlingState = New<GameLogic::BattlingState>();
    MainLevelsState = New<GameLogic::MainLevelsState>();
    QuestsState = New<GameLogic::QuestsState>();
    CardsState = New<GameLogic::CardsState>();
    TutorialsState = New<GameLogic::TutorialsState>();
    ShopState = New<GameLogic::ShopState>();
    MonsterLootChestState = New<GameLogic::MonsterLootChestState>();
}

/// The parts of a new progress take ids, record events and draw random numbers, so their order is the same on client
/// and server.
void GameProgress::Init(Ref<LogicConfiguration> configuration, bool firstTime)
{
    // Only a new progress gets fresh parts; doing this for a loaded one would discard the player's
    // state.
    if (firstTime)
        CreateParts();
    // Set before any part is initialized, because the parts reach the configuration through this
    // progress.
    _config = std::move(configuration);
    // These two have no entry in GetJsonInfo, so a loaded progress would otherwise lack them.
    // Whatever they hold is dropped at every new configuration.
    FusionState = New<GameLogic::FusionState>();
    CustomerCareLogic = New<GameLogic::CustomerCareLogic>();
    CustomerCareLogic->Init(*this);

    const ProgressionConfiguration& progression = *_config->Progression;
    const auto init = [&](TimedResourceState& resource, TimedResourceType type, const auto& settings) {
        resource.Init(type, *this, *settings, firstTime, firstTime, false);
    };
    init(_pveEnergy, TimedResourceType::PveEnergy, progression.PveEnergy);
    init(_pvpEnergy, TimedResourceType::PvpEnergy, progression.PvpEnergy);
    init(_questEnergy, TimedResourceType::QuestEnergy, progression.QuestEnergy);
    init(_hordeEnergy, TimedResourceType::HordeEnergy, progression.HordeEnergy);
    init(_videoAds, TimedResourceType::VideoAds, _config->VideoAds);

    InventoryState->Init(*this, firstTime);
    ProfileState->Init(*this, firstTime);
    InboxState->Init(*this, firstTime);
    GdprConsentState->Init(*this);
    BattlingState->Init(*this, firstTime);
    MainLevelsState->Init(*this, firstTime);
    QuestsState->Init(*this, firstTime);
    CardsState->Init(*this, firstTime);
    TutorialsState->Init(*this, firstTime);
    FusionState->Init(*this);
    ShopState->Init(*this, firstTime);
    MonsterLootChestState->Init(*this, Random, firstTime);
    // A new player's inbox catches up at once, but only after all parts are connected. A loaded
    // progress waits for CatchUp.
    if (firstTime)
        InboxState->CatchUp();
}

void GameProgress::CatchUp(int64_t serverTime)
{
    // Stored first, so that anything the inbox reads from this progress is already at the new
    // time.
    Time = serverTime;
    InboxState->CatchUp();
}

OperationResult GameProgress::Apply(Operation& operation)
{
    const OperationResult result = OperationDispatch::Apply(*this, operation);
    // Runs whatever the result was, so the tutorials also see refused operations; it is skipped
    // only when the dispatch throws.
    TutorialsState->PostApply(operation);
    return result;
}

// ---- What the player has -------------------------------------------------------------------------------------------

int GameProgress::GetBalance(CurrencyType currency) const
{
    return currency == CurrencyType::Trophies ? Trophies : InventoryState->GetBalance(currency);
}

int GameProgress::GetCardPackTokenBalance() const
{
    int balance = 0;
    for (const CurrencyType token : RewardPoolConfiguration::CardPackTokenCurrencyTypes())
        balance = IntSharedUtils::Add(balance, InventoryState->GetBalance(token));
    return balance;
}

int GameProgress::Gems() const
{
    return InventoryState->GetBalance(CurrencyType::Gems);
}

int GameProgress::Gold() const
{
    return InventoryState->GetBalance(CurrencyType::Gold);
}

int GameProgress::FuseCoins() const
{
    return InventoryState->GetBalance(CurrencyType::FuseCoin);
}

TimedResourceState* GameProgress::FindEnergy(EnergyType energy)
{
    // Video ads have no energy type and so can't be reached this way. The returned pointer leads
    // into this object and is valid only as long as it lives.
    switch (energy) {
    case EnergyType::PveEnergy:
        return &_pveEnergy;
    case EnergyType::PvpEnergy:
        return &_pvpEnergy;
    case EnergyType::QuestEnergy:
        return &_questEnergy;
    case EnergyType::HordeEnergy:
        return &_hordeEnergy;
    case EnergyType::None:
        break;
    }
    return nullptr;
}

const TimedResourceState* GameProgress::GetEnergy(EnergyType energy) const
{
    return const_cast<GameProgress*>(this)->FindEnergy(energy);
}

Ref<PvpTierConfiguration> GameProgress::PvpTier() const
{
    return _config->Pvp->GetTier(Trophies);
}

// ---- What the player may use ---------------------------------------------------------------------------------------

bool GameProgress::HasReachedLevel(int levelIndex) const
{
    // Reaching a level means that it is the current one; it needn't be completed. A feature with
    // LevelUnlocked 5 opens at index 5.
    return MainLevelsState->CurrentLevelIndex() >= levelIndex;
}

// Works for any configuration with Enabled and LevelUnlocked. The reference must not be null.
template <typename Feature> bool GameProgress::IsUnlocked(const Ref<Feature>& feature) const
{
    return feature->Enabled && HasReachedLevel(feature->LevelUnlocked);
}

bool GameProgress::HasAcceptedCurrentTerms() const
{
    const LegalConfiguration& legal = *_config->Legal;
    // With the popup switched off everyone counts as having accepted. Otherwise an accepted
    // version 3 is enough for a current version 2 or 3, but not for 4.
    return !legal.TermsOfServicePopupEnabled || AcceptedTermsLastVersion >= legal.TermsOfServiceCurrentVersion;
}

bool GameProgress::PvpEnabledAndUnlocked() const
{
    return IsUnlocked(_config->Pvp);
}

bool GameProgress::PvpUnlocked() const
{
    // Ignores Enabled, so this can be true while PvP is switched off.
    return HasReachedLevel(_config->Pvp->LevelUnlocked);
}

bool GameProgress::SpellsUnlocked() const
{
    return IsUnlocked(_config->Battle->Spells);
}

bool GameProgress::QuestsUnlocked() const
{
    return IsUnlocked(_config->Quests);
}

bool GameProgress::FusionUnlocked() const
{
    return IsUnlocked(_config->FusionConfiguration);
}

bool GameProgress::UpgradingUnlocked() const
{
    return IsUnlocked(_config->Progression->CardLevelUp);
}

bool GameProgress::AlliancesUnlocked() const
{
    return IsUnlocked(_config->Alliances);
}

bool GameProgress::DiscardHandUnlocked() const
{
    return _config->Battle->DiscardHandEnabled && HasReachedLevel(_config->Battle->DiscardHandLevelUnlocked);
}

bool GameProgress::JokersUnlocked() const
{
    return IsUnlocked(_config->Battle->Jokers);
}

bool GameProgress::JokerRetryUnlocked() const
{
    return JokersUnlocked() && _config->Battle->Jokers->RetryWithJokerBonusEnabled;
}

// ---- Changes -------------------------------------------------------------------------------------------------------

void GameProgress::AddBag(const Bag& bag)
{
    for (const BagEntry& entry : bag.Contents)
        AddEntity(entry.Id, entry.Amount);
}

void GameProgress::RemoveBag(const Bag& bag)
{
    // Entries are negated into AddEntity, which accepts only positive amounts of cards, so a bag
    // with cards can't be removed.
    for (const BagEntry& entry : bag.Contents)
        AddEntity(entry.Id, -entry.Amount);
}

OperationResult GameProgress::CanRemoveBag(const Bag& bag) const
{
    // Works on the unique contents, not the single entries: with 100 gold, two entries of 60 would
    // each pass alone although together they need 120. The first refusal is returned, and an empty
    // bag passes.
    for (const auto& [id, amount] : bag.GetUniqueContents()) {
        const OperationResult result = CanRemoveEntity(id, amount);
        if (result != OperationResult::Ok)
            return result;
    }
    return OperationResult::Ok;
}

OperationResult GameProgress::CanRemoveEntity(const EntityConfigId& id, int amount) const
{
    const auto need = [](bool isEnough, OperationResult refusal) { return isEnough ? OperationResult::Ok : refusal; };
    return id.Match(
        [&](CurrencyType currency) {
            const bool isEnough = GetBalance(currency) >= amount;
            switch (currency) {
            case CurrencyType::Gems:
                // A cost of zero passes even with a negative gem balance. At a balance of -5 and
                // an amount of 0, gems give Ok while gold is refused.
                return need(isEnough || amount <= 0, OperationResult::NotEnoughGems);
            case CurrencyType::Gold:
                return need(isEnough, OperationResult::NotEnoughGold);
            case CurrencyType::FuseCoin:
                return need(isEnough, OperationResult::NotEnoughFuseCoins);
            default:
                return need(isEnough, OperationResult::NotEnoughCurrency);
            }
        },
        [&](const ItemConfigId& item) {
            return need(InventoryState->GetItemAmount(item) >= amount, OperationResult::NotEnoughItems);
        },
        [](const CardConfigId&) { return OperationResult::NotSupported; },
        [&](EnergyType energy) {
            const TimedResourceState* const resource = GetEnergy(energy);
            GLH::AssertNotNull(resource);
            return need(resource->GetCurrentAmount() >= amount, OperationResult::NotEnoughEnergy);
        });
}

// Negative amounts take away, except for cards, which can only be added. The context reaches items
// only; the other kinds ignore it.
void GameProgress::AddEntity(const EntityConfigId& id, int amount, const std::string& context)
{
    id.Match([&](CurrencyType currency) { InventoryState->ChangeBalance(currency, amount); },
        [&](const ItemConfigId& item) { InventoryState->AddItem(item, amount, context); },
        [&](const CardConfigId& card) {
            GLH::Assert(amount > 0);
            for (int i = 0; i < amount; ++i)
                CardsState->AddCard(card, 1);
        },
        [&](EnergyType energy) { AddEnergy(energy, amount); });
}

void GameProgress::AddEnergy(EnergyType energy, int amount)
{
    TimedResourceState* const resource = FindEnergy(energy);
    if (!resource)
        throw GameLogicException("Trying to add unknown energy to the game progress.");
    if (amount != 0)
        resource->AddAmount(amount);
}

int GameProgress::RefillEnergy(EnergyType energy)
{
    const TimedResourceState* const resource = GetEnergy(energy);
    if (!resource)
        return 0;
    // With 14 of 20 this adds and returns 6; a full resource returns 0 and is left alone by
    // AddEnergy.
    const int missing = resource->MaxCapacity() - resource->GetCurrentAmount();
    AddEnergy(energy, missing);
    return missing;
}

void GameProgress::AddItem(const ItemConfigId& item, int amount)
{
    if (amount != 0)
        InventoryState->AddItem(item, amount);
}

void GameProgress::AddTrophies(int amount)
{
    // The amount may be negative, but the total must not fall below zero. From 30 trophies, -10
    // leaves 20 and records an event with -10 and 20.
    Trophies = IntSharedUtils::Add(Trophies, amount);
    GLH::Assert(Trophies >= 0);
    RecordChange(New<TrophiesChangedEvent>(amount, Trophies));
}

void GameProgress::CompleteMainLevel()
{
    MainLevelsState->CompleteCurrentLevel();
}

// ---- Events --------------------------------------------------------------------------------------------------------

List<Ref<GameProgressEvent>> GameProgress::PollPendingEvents()
{
    // Hands over the list and leaves an empty one, so each event is returned once.
    // FindProgressEvent and GetLastEntityCosts see only what hasn't been polled, so call them
    // first.
    return std::exchange(_pendingEvents, {});
}

Bag GameProgress::GetLastEntityCosts() const
{
    Bag costs;
    // Only losses count, and gains don't offset them: -30 and +10 gold give a cost of 30. Lost
    // trophies are recorded as another event class and don't appear.
    for (const Ref<GameProgressEvent>& event : _pendingEvents) {
        if (const auto currency = event.As<CurrencyBalanceChangedEvent>(); currency && currency->Delta < 0)
            costs.Add(currency->Currency, -currency->Delta);
        if (const auto item = event.As<ItemCountChangedEvent>(); item && item->Change < 0)
            costs.Add(item->ChangedItemState.Id, -item->Change);
    }
    return costs;
}

int GameProgress::GetConversionValue(int graphicsMemorySize) const
{
    constexpr int SecondsPerDay = 86400;
    // The lowest two bits hold the number of the start day modulo 4, and bit 2 tells whether the
    // graphics memory is at least 1024. A StartTime of 864000 is day 10, which gives 2; with a
    // memory size of 2048 the result is 4 | 2 = 6.
    const int startDay = int(StartTime / SecondsPerDay) & 3;
    return (graphicsMemorySize >= 1024 ? 4 : 0) | startDay;
}

} // namespace GameLogic
