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
    static const Support::JsonInfo& GetJsonInfo()

// What events put in and the player takes out by looking at it.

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

// What the player can do.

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

// What there is until the player has seen it.

/// Things that come and go. Whoever removes one has seen it, and it is not highlighted again.
class UnseenHighlightTracker : public EntityHighlightTracker {
public:
    void Remove(const std::string& entity, int amount) override;

protected:
    /// Highlights those that are new, and forgets what is not there any more.
    void SetPresent(const Support::List<std::string>& entities);

    /// Badges that were stored without it have none.
    std::optional<Support::IndexedSet<std::string>> Seen;
};

class NewQuestEvaluation final : public UnseenHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewQuest);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;

    /// A quest that comes again is another one.
    static std::string GetQuestId(const GameLogic::QuestState& quest);
};

/// The products that quests bring into the shop.
class NewShopItemEvaluation final : public UnseenHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewShopItem);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
};

/// 1 while a horde can be fought that the player has not looked at. Hordes are known by their escape times.
class NewHordeEvaluation final : public SimpleHighlightTracker {
public:
    HIGHLIGHT_TRACKER(NewHorde);
    void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) override;
    void Clear(const Filter& filter) override;

private:
    /// That of the last one that was looked at; seconds of server time.
    int64_t _visitedEscapeTime = 0;
    int64_t _currentEscapeTime = 0;
};

/// What others have written in the chat since the player last read it.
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
