#pragma once

#include "GameLogic/Bag.h"

namespace Support {
class IRandom;
}

namespace GameLogic {

class GameProgress;

DEFINE_ENUM(
    PendingOperationType, IncomingMail, ShowPopup, RestoreEnergies, ApplyAsyncPvpResult, ApplyCost, HordeResult);

/// A change that the server started. The client applies it to its copy and reports that it did.
///
/// The server stores these for absent players, so their written form must never change.
class PendingOperation {
public:
    PendingOperation() = default;
    explicit PendingOperation(std::string id) : Id(std::move(id)) { }
    virtual ~PendingOperation() = default;
    virtual PendingOperationType GetOperationType() const = 0;
    /// Whether the player must see something.
    virtual bool TriggersUI() const = 0;
    virtual void Apply(GameProgress& progress) = 0;

    /// The server's id of this change.
    std::string Id;

    /// Refuses every draw; set by the progress.
    IRandom* UnsafeRandom = nullptr;
    static bool CanUseUnsafeRandom(PendingOperationType) { return false; }

    std::string ToString() const;

    static JsonInfo GetJsonInfo();
};

/// Shows a text of the game.
class ShowPopupPendingOperation final : public PendingOperation {
public:
    ShowPopupPendingOperation() = default;
    ShowPopupPendingOperation(std::string id, std::string key, std::optional<List<std::string>> params = {})
        : PendingOperation(std::move(id)), Key(std::move(key)), Params(std::move(params))
    {
    }

    PendingOperationType GetOperationType() const override { return PendingOperationType::ShowPopup; }
    bool TriggersUI() const override { return true; }
    void Apply(GameProgress&) override { }

    std::string Key;
    std::optional<List<std::string>> Params;

    static JsonInfo GetJsonInfo();
};

class RestoreEnergiesPendingOperation final : public PendingOperation {
public:
    using PendingOperation::PendingOperation;

    PendingOperationType GetOperationType() const override { return PendingOperationType::RestoreEnergies; }
    bool TriggersUI() const override { return false; }
    void Apply(GameProgress&) override { }

    static JsonInfo GetJsonInfo();
};

/// Removes a cost from the player.
class ApplyCostPendingOperation final : public PendingOperation {
public:
    ApplyCostPendingOperation() = default;
    ApplyCostPendingOperation(std::string id, Bag cost) : PendingOperation(std::move(id)), Cost(std::move(cost)) { }

    PendingOperationType GetOperationType() const override { return PendingOperationType::ApplyCost; }
    bool TriggersUI() const override { return false; }
    void Apply(GameProgress& progress) override;

    Bag Cost;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
