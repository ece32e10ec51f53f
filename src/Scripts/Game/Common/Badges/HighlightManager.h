#pragma once

#include "Engine/Core/Event.h"
#include "Game/Common/Badges/HighlightTracker.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Preferences/CachedPref.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class QuestManager;
class ServerConnector;

/// Keeps what is new or possible behind each button, until the player has seen it. Changes only mark a type as dirty;
/// it is evaluated on the next query.
class HighlightManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HighlightManager, QorCore::QorBehaviour);

public:
    using HighlightType = GameLogic::HighlightType;
    using HighlightTypes = Support::List<GameLogic::HighlightType>;
    using Filter = HighlightTracker::Filter;

    void PostAwake() override;
    void Initialize() override;

    void Add(GameLogic::HighlightType type, const std::string& entity, int amount = 1);
    void Remove(GameLogic::HighlightType type, const std::string& entity, int amount = 1);
    /// All that the filter accepts, or everything.
    void Clear(GameLogic::HighlightType type, const Filter& filter = nullptr);

    /// How many of the entity are highlighted.
    int Contains(GameLogic::HighlightType type, const std::string& entity);
    int TotalCount(GameLogic::HighlightType type);

    /// Whether ReEvaluate has to be called in each frame that shows the type.
    bool IsTimeEvaluated(GameLogic::HighlightType type) { return GetHighlightTracker(type).IsTimeEvaluated(); }
    /// Evaluates those types that change with time, every few seconds.
    void ReEvaluate(const HighlightTypes& types);
    void MarkDirty(const HighlightTypes& types);

    /// Forgets everything.
    void Reset();

    /// The entity is empty when anything of the type may have changed.
    Engine::Event<GameLogic::HighlightType, const std::string&> OnHighlightUpdated;

private:
    using Trackers = Support::IndexedDictionary<GameLogic::HighlightType, Support::Ref<HighlightTracker>>;

    void ListenToProgress();
    void ListenToCards();
    void ListenToAlliance();

    void MarkAllDirty();
    /// Makes it when there is none.
    HighlightTracker& FindTracker(GameLogic::HighlightType type);
    /// Evaluates it first, if need be.
    HighlightTracker& GetHighlightTracker(GameLogic::HighlightType type);
    void Evaluate(HighlightTracker& tracker);

    void Load(const std::string& playerId);
    void Save();

    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<QuestManager> _questManager;
    Engine::Handle<ServerConnector> _serverConnector;

    QorCore::CachedPrefString _cachedPref {"HighlightManager"};
    /// Whose badges these are; empty before the first login.
    std::string _playerId;
    Trackers _highlightedEvents;
};

} // namespace Client
