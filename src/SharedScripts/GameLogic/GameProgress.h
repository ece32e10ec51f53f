#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Items/TimedResourceState.h"
#include "GameLogic/OperationResult.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/DeterministicRandom.h"
#include "Support/List.h"
#include "Support/Part.h"

namespace GameLogic {

class Bag;
class BattlingState;
class CardsState;
class CustomerCareLogic;
class FusionState;
class GdprConsentState;
class InboxState;
class InventoryState;
class LogicConfiguration;
class MainLevelsState;
class MonsterLootChestState;
class Operation;
class ProfileState;
class PvpTierConfiguration;
class QuestsState;
class ShopState;
class TutorialsState;

/// The player's whole state. Client and server change it by applying the same operations, and compare its hash after
/// each. It can't be copied or moved, since its parts point back to it; writing and reading makes a copy. A progress
/// that threw in the middle of an operation must not be used further.
///
/// Screens read it through a const GameProgress&, which reaches everything and can change nothing but a battle's data.
/// References that they keep are Ref<const ...>.
class GameProgress {
public:
    /// For the serializer. The owner calls Init before anything else.
    GameProgress();
    /// The state of a new player.
    GameProgress(Ref<LogicConfiguration> configuration, int64_t time, DeterministicRandom random);
    GameProgress(const GameProgress&) = delete;
    GameProgress& operator=(const GameProgress&) = delete;
    ~GameProgress();

    /// Connects the parts with this progress and a configuration. Called again for every new configuration.
    void Init(Ref<LogicConfiguration> configuration, bool firstTime);

    /// Moves the progress to the server's time, in whole seconds.
    void CatchUp(int64_t serverTime);

    /// Applies an operation. Call the matching check first.
    OperationResult Apply(Operation& operation);

    const Ref<LogicConfiguration>& GetConfig() const { return _config; }

    // The parts.

    Part<GameLogic::ProfileState> ProfileState;
    Part<GameLogic::MonsterLootChestState> MonsterLootChestState;
    Part<GameLogic::InboxState> InboxState;
    Part<GameLogic::InventoryState> InventoryState;
    Part<GameLogic::BattlingState> BattlingState;
    Part<GameLogic::MainLevelsState> MainLevelsState;
    Part<GameLogic::QuestsState> QuestsState;
    Part<GameLogic::CardsState> CardsState;
    Part<GameLogic::FusionState> FusionState;
    Part<GameLogic::ShopState> ShopState;
    Part<GameLogic::GdprConsentState> GdprConsentState;
    Part<GameLogic::TutorialsState> TutorialsState;
    Part<GameLogic::CustomerCareLogic> CustomerCareLogic;

    // Plain members.

    int ConfigId = 0;
    /// Whole seconds of server time.
    int64_t Time = 0;
    int64_t StartTime = 0;
    /// Shared with the loot chest, which keeps its generator when this one is replaced.
    Part<DeterministicRandom> Random;
    int Trophies = 0;
    int64_t AcceptedTermsLastDate = 0;
    int AcceptedTermsLastVersion = 0;
    bool NoSaleOfPersonalInfo = false;
    int64_t NoSaleOfPersonalInfoTime = 0;

    // What the player has.

    int64_t PlayTime() const { return Time - StartTime; }
    int GetBalance(CurrencyType currency) const;
    int GetCardPackTokenBalance() const;
    int Gems() const;
    int Gold() const;
    int FuseCoins() const;
    const TimedResourceState& PveEnergy() const { return _pveEnergy; }
    const TimedResourceState& PvpEnergy() const { return _pvpEnergy; }
    const TimedResourceState& QuestEnergy() const { return _questEnergy; }
    const TimedResourceState& HordeEnergy() const { return _hordeEnergy; }
    const TimedResourceState& VideoAds() const { return _videoAds; }
    /// The resource behind an energy, or null for None.
    const TimedResourceState* GetEnergy(EnergyType energy) const;
    /// The tier of the current trophies.
    Ref<PvpTierConfiguration> PvpTier() const;

    // Unlocked features.

    bool HasAcceptedCurrentTerms() const;
    bool PvpEnabledAndUnlocked() const;
    bool PvpUnlocked() const;
    bool SpellsUnlocked() const;
    bool QuestsUnlocked() const;
    bool FusionUnlocked() const;
    bool UpgradingUnlocked() const;
    bool AlliancesUnlocked() const;
    bool DiscardHandUnlocked() const;
    bool JokersUnlocked() const;
    bool JokerRetryUnlocked() const;

    // Changes, called by the parts and the operations.

    void AddBag(const Bag& bag);
    /// Does not check the balance; call CanRemoveBag first.
    void RemoveBag(const Bag& bag);
    OperationResult CanRemoveBag(const Bag& bag) const;
    void AddEntity(const EntityConfigId& id, int amount, const std::string& context = "");
    void AddEnergy(EnergyType energy, int amount);
    /// Returns the amount that was missing.
    int RefillEnergy(EnergyType energy);
    void AddItem(const ItemConfigId& item, int amount);
    void AddTrophies(int amount);
    void CompleteMainLevel();
    int64_t GenerateUniqueId() { return _nextUniqueId++; }

    // Events: the changes since the client last polled them.

    void RecordChange(Ref<GameProgressEvent> event) { _pendingEvents.Add(std::move(event)); }
    bool HasPendingEvents() const { return !_pendingEvents.IsEmpty(); }
    List<Ref<GameProgressEvent>> PollPendingEvents();
    /// The first pending event of the type; none when it is of another class.
    template <typename T> Ref<T> FindProgressEvent(GameProgressEventType type) const
    {
        for (const auto& event : _pendingEvents) {
            if (event->Type() == type)
                return event.template As<T>();
        }
        return nullptr;
    }
    /// The costs according to the pending events.
    Bag GetLastEntityCosts() const;

    /// A few bits about the device and the first day, for the attribution service.
    int GetConversionValue(int graphicsMemorySize) const;

    static JsonInfo GetJsonInfo();

private:
    void CreateParts();
    TimedResourceState* FindEnergy(EnergyType energy);
    OperationResult CanRemoveEntity(const EntityConfigId& id, int amount) const;
    template <typename Feature> bool IsUnlocked(const Ref<Feature>& feature) const;
    bool HasReachedLevel(int levelIndex) const;

    Ref<LogicConfiguration> _config;
    TimedResourceState _pveEnergy;
    TimedResourceState _pvpEnergy;
    TimedResourceState _questEnergy;
    TimedResourceState _hordeEnergy;
    TimedResourceState _videoAds;
    int64_t _nextUniqueId = 0;
    List<Ref<GameProgressEvent>> _pendingEvents;
};

} // namespace GameLogic
