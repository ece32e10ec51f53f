#pragma once

#include "Game/Common/Badges/HighlightTracker.h"

namespace GameLogic {

class QuestState;

} // namespace GameLogic

namespace Client {

// One tracker for each type of highlight.

#define HIGHLIGHT_TRACKER(Type)                                                                                        \
    GameLogic::HighlightType GetHighlightType() const override                                                         \
    {                                                                                                                  \
        return GameLogic::HighlightType::Type;                                                                         \
    }                                                                                                                  \
    static Support::JsonInfo GetJsonInfo()

// Filled by events, and emptied when the player has looked.

class NewTowerTracker final : public EntityHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewTower);
};

class NewMonsterTracker final : public EntityHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewMonster);
};

class NewOfferTracker final : public EntityHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewOffer);
};

// Actions that the player can take.

/// The cards that can rise by a level.
class LevelUpAvailableEvaluation final : public EntityHighlightTracker {
public:
    HIGHLIGHT_TRACKER(LevelUpAvailable);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

/// 1 when any two cards can be fused.
class FuseAvailableEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(FuseAvailable);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

class MonsterLootFullEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(MonsterLootFull);
    bool IsTimeEvaluated() const override { return true; }
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

/// The tokens that the player has, by the names of their currencies.
class CardPackTokenTracker final : public ItemHighlightTracker {
public:
    HIGHLIGHT_TRACKER(TokenCardPack);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

class NewMailEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewMail);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

class MilestoneRewardAvailableEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(MilestoneRewardAvailable);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

// News until the player has seen them.

/// Things that come and go. A removed one counts as seen and is not highlighted again.
class UnseenHighlightTracker : public EntityHighlightTracker {
public:
    void Remove(const std::string& entity, int amount) override;

protected:
    /// Highlights the new ones and forgets those that are gone.
    void SetPresent(const Support::List<std::string>& entities);

    /// Badges that were stored without it have none.
    std::optional<Support::IndexedSet<std::string>> Seen;
};

class NewQuestEvaluation final : public UnseenHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewQuest);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;

    /// A quest that comes again has another id.
    static std::string GetQuestId(const GameLogic::QuestState& quest);
};

/// The products that quests bring into the shop.
class NewShopItemEvaluation final : public UnseenHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewShopItem);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

/// 1 while there is a horde that the player has not looked at. A horde is identified by its escape time.
class NewHordeEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewHorde);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
    void Clear(const Filter& filter) override;

private:
    /// That of the last visited horde; seconds of server time.
    int64_t _visitedEscapeTime = 0;
    int64_t _currentEscapeTime = 0;
};

/// The messages of others since the player last read the chat.
class UnreadAllianceMessagesEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(UnreadAllianceMessages);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
    void Clear(const Filter& filter) override;

private:
    /// That of the last message that was read; seconds of server time.
    int64_t _lastMessagesTime = 0;
    /// That of the last message that was counted.
    int64_t _newestMessageTime = 0;
};

#undef HIGHLIGHT_TRACKER

} // namespace Client
