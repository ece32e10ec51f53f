#pragma once

#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Input.h"
#include "GameLogic/Battle/BattleData.h"

#include <functional>

namespace Client {

class ActivityManager;
class BattleController;

/// Plays battles on the game's own screen by touching it.
class PlayedBattle {
public:
    explicit PlayedBattle(Engine::HeadlessWorld& world) : _world(world) { }

    ActivityManager& Screens() const;
    BattleController& Controller() const;
    /// Whether one is under way and no dialog lies over it.
    bool IsOnTop() const;
    bool IsResultShown() const;
    /// Whether exactly this text is shown.
    bool Shows(const std::string& text) const;

    Engine::Vector2 PlaceOf(const std::string& actionId) const;
    Engine::Vector2 PlaceOfSlot(int index) const;

    // Each step of the finger takes a frame.

    void Press(Engine::Vector2 place);
    void Move(Engine::Vector2 place);
    void Release();
    void AwaitTouchable(const std::string& actionId);
    /// As soon as it can be touched.
    void Touch(const std::string& actionId);
    /// Drags a card of the hand somewhere, counted from 0, as soon as it lies there face up.
    void Drag(int card, const std::function<Engine::Vector2()>& target);

    void RunFrame();
    void RunUntil(const std::function<bool()>& condition);
    void RunFor(double seconds);
    /// Plays until the condition holds. With each full energy bar another card is dragged to another slot, or the hand
    /// is discarded.
    void FightUntil(const std::function<bool()>& condition);

    double SecondsPerFrame = 1.0 / 60;
    /// Replaces running a frame, for measurements and further checks.
    std::function<void()> OnFrame;

private:
    void Post(Engine::InputEvent::Kind what, Engine::Vector2 place);

    Engine::HeadlessWorld& _world;
    int _finger = 0;
    Engine::Vector2 _place;
    int _turns = 0;
};

/// Any battle without a server, so its result is never confirmed.
class OfflineBattle : public PlayedBattle {
public:
    explicit OfflineBattle(Engine::HeadlessWorld& world);

    const Support::Ref<GameLogic::LogicConfiguration>& Rules() const;
    /// Returns after its first frame.
    void Open(const Support::Ref<GameLogic::BattleData>& battle);
};

} // namespace Client
