#pragma once

#include "GameLogic/LogicConfiguration.h"
#include "Support/IndexedSet.h"

#include <functional>

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

class AllianceManager;

/// The highlights of one type. They are stored between runs.
class HighlightTracker {
public:
    using HighlightType = GameLogic::HighlightType;
    using GameProgress = GameLogic::GameProgress;
    using LogicConfiguration = GameLogic::LogicConfiguration;
    using Filter = std::function<bool(const std::string& entity)>;

    virtual ~HighlightTracker() = default;

    static Support::Ref<HighlightTracker> Create(GameLogic::HighlightType type);

    virtual GameLogic::HighlightType GetHighlightType() const = 0;
    /// Whether it changes with the time alone.
    virtual bool IsTimeEvaluated() const { return false; }

    virtual int TotalCount() const = 0;
    /// How many of the entity are highlighted.
    virtual int Contains(const std::string& entity) const = 0;
    virtual void Add(const std::string& entity, int amount) = 0;
    virtual void Remove(const std::string& entity, int amount) = 0;
    /// All that the filter accepts, or everything.
    virtual void Clear(const Filter& filter) = 0;

    /// Updates the highlights from the player's state.
    virtual void Evaluate(const GameLogic::LogicConfiguration&, const GameLogic::GameProgress&, AllianceManager&) { }

    /// Whether it has to be evaluated before it is used.
    bool IsDirty = true;
    /// Whether the result of the next evaluation counts as seen.
    bool IsSeen = false;
    /// Seconds of the progress.
    int64_t LastEvaluationTime = 0;

    static Support::JsonInfo GetJsonInfo();
};

/// Things that are highlighted or not.
class EntityHighlightTracker : public HighlightTracker {
public:
    int TotalCount() const override { return Entities.Count(); }
    int Contains(const std::string& entity) const override { return Entities.Contains(entity); }
    void Add(const std::string& entity, int amount) override;
    void Remove(const std::string& entity, int amount) override;
    void Clear(const Filter& filter) override;

    static Support::JsonInfo GetJsonInfo();

protected:
    Support::IndexedSet<std::string> Entities;
};

/// Things of which several are highlighted.
class ItemHighlightTracker : public HighlightTracker {
public:
    int TotalCount() const override;
    int Contains(const std::string& entity) const override;
    void Add(const std::string& entity, int amount) override;
    void Remove(const std::string& entity, int amount) override;
    void Clear(const Filter& filter) override;

    static Support::JsonInfo GetJsonInfo();

private:
    Support::IndexedDictionary<std::string, int> _items;
};

/// Things of which only the number matters.
class SimpleHighlightTracker : public HighlightTracker {
public:
    int TotalCount() const override { return Count; }
    int Contains(const std::string&) const override { return 0; }
    void Add(const std::string&, int amount) override { Count += amount; }
    void Remove(const std::string&, int amount) override { Count -= amount; }
    void Clear(const Filter&) override { Count = 0; }

    static Support::JsonInfo GetJsonInfo();

protected:
    int Count = 0;
};

} // namespace Client
