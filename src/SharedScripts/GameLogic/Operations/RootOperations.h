/*
 * Declares operations as small data objects: each concrete class returns its own OperationType and
 * describes its members for JSON. The values are set by a constructor or directly, and the code
 * that applies them chooses by type. Classes with a constructor that takes values also declare a
 * default one, because C++ no longer supplies it and an object must be creatable before its
 * members are filled. The defaults are neutral values such as 0, false or an empty list.
 */
#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

class PendingOperation;

// Operations that belong to no feature, and those on cards.

/// A gift to the player, for tests and customer care.
class DonateOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::Donate; }

    // False, no slot and no bag by default, so a new donation asks for nothing until a member is
    // set.
    bool CompleteMainLevel = false;
    /// The slot whose current level is completed, or none.
    GameLogic::QuestSlotConfigId QuestSlotConfigId;
    // The type is written with its namespace because the member of the same name hides it inside
    // the class. Without a value there is no bag at all, which differs from a bag that is empty.
    std::optional<GameLogic::Bag> Bag;

    static JsonInfo GetJsonInfo();
};

/// Only the server applies it.
class CustomerCareOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::CustomerCare; }

    static JsonInfo GetJsonInfo();
};

// Carries just the id of a configuration, not its content. The id is 0 until it is set.
class ConfigUpdatedOperation final : public Operation {
public:
    ConfigUpdatedOperation() = default;
    explicit ConfigUpdatedOperation(int configId) : ConfigId(configId) { }

    OperationType GetOperationType() const override { return OperationType::ConfigUpdated; }

    int ConfigId = 0;

    static JsonInfo GetJsonInfo();
};

/// Applies changes that the server started, and tells it which ones.
class ApplyPendingOperationsOperation final : public Operation {
public:
    ApplyPendingOperationsOperation() = default;
    // Fills OperationIds from the given operations. Prefer it to setting Operations directly,
    // which would leave the ids empty and tell the server nothing.
    explicit ApplyPendingOperationsOperation(List<Ref<PendingOperation>> operations);

    OperationType GetOperationType() const override { return OperationType::ApplyPendingOperations; }

    // After the constructor with a list, entry i is the id of Operations[i]. Nothing keeps the two
    // lists in step later, so a change to one must be repeated in the other.
    List<std::string> OperationIds;
    /// Not sent: the server has them.
    List<Ref<PendingOperation>> Operations;

    std::string ToString() const override;

    static JsonInfo GetJsonInfo();
};

// Names the accepted version by number; there is no flag for a refusal.
class AcceptTermsOfServiceOperation final : public Operation {
public:
    AcceptTermsOfServiceOperation() = default;
    explicit AcceptTermsOfServiceOperation(int version) : Version(version) { }

    OperationType GetOperationType() const override { return OperationType::AcceptTermsOfService; }

    int Version = 0;

    static JsonInfo GetJsonInfo();
};

// Carries the answer together with the version it was given for. A refusal is sent as Agreed =
// false, which is also the default, so set both values explicitly.
class UpdateGdprConsentOperation final : public Operation {
public:
    UpdateGdprConsentOperation() = default;
    UpdateGdprConsentOperation(bool agreed, int version) : Agreed(agreed), Version(version) { }

    OperationType GetOperationType() const override { return OperationType::UpdateGdprConsent; }

    bool Agreed = false;
    int Version = 0;

    static JsonInfo GetJsonInfo();
};

/// Makes the random draws of the progress repeatable.
class StartAutomaticTestingOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::StartAutomaticTesting; }

    static JsonInfo GetJsonInfo();
};

class DeclineSaleOfPersonalInformationOperation final : public Operation {
public:
    DeclineSaleOfPersonalInformationOperation() = default;
    explicit DeclineSaleOfPersonalInformationOperation(bool decline) : DeclineSaleOfPersonalInformation(decline) { }

    OperationType GetOperationType() const override { return OperationType::DeclineSaleOfPersonalInformation; }

    // True means that the player declines the sale, so the flag must not be read as a consent.
    bool DeclineSaleOfPersonalInformation = false;

    static JsonInfo GetJsonInfo();
};

// Common data of the two deck operations. It does not override GetOperationType, so the derived
// classes supply the type, and the type alone tells a tower deck from a monster deck.
class UpdateDeckOperation : public Operation {
public:
    UpdateDeckOperation() = default;
    explicit UpdateDeckOperation(List<CardInstanceId> deck) : Deck(std::move(deck)) { }

    // Refers to single cards by their instance ids, in the order given.
    List<CardInstanceId> Deck;

    static JsonInfo GetJsonInfo();
};

// Inherits the constructors, so it can be built directly from a list of ids. It differs from the
// monster variant in its type, not in its data.
class UpdateTowerDeckOperation final : public UpdateDeckOperation {
public:
    using UpdateDeckOperation::UpdateDeckOperation;

    OperationType GetOperationType() const override { return OperationType::UpdateTowerDeck; }

    static JsonInfo GetJsonInfo();
};

class UpdateMonsterDeckOperation final : public UpdateDeckOperation {
public:
    using UpdateDeckOperation::UpdateDeckOperation;

    OperationType GetOperationType() const override { return OperationType::UpdateMonsterDeck; }

    static JsonInfo GetJsonInfo();
};

/// Makes a deck of exactly these towers and creates missing cards.
class ForceTowerDeckOperation final : public Operation {
public:
    ForceTowerDeckOperation() = default;
    explicit ForceTowerDeckOperation(List<CardDefinition> deck) : Deck(std::move(deck)) { }

    OperationType GetOperationType() const override { return OperationType::ForceTowerDeck; }

    // Definitions instead of instance ids, since a card that does not exist yet has no instance to
    // refer to.
    List<CardDefinition> Deck;

    static JsonInfo GetJsonInfo();
};

// Names one card and nothing else. The cost and the new level are not part of it, so whoever
// applies it must work them out.
class LevelUpCardOperation final : public Operation {
public:
    LevelUpCardOperation() = default;
    explicit LevelUpCardOperation(CardInstanceId cardId) : CardId(cardId) { }

    OperationType GetOperationType() const override { return OperationType::LevelUpCard; }

    CardInstanceId CardId;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
