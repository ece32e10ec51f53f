#pragma once

#include "CommonUI/QorButton.h"
#include "GameLogic/Cards/CardInstance.h"

namespace Client {

using namespace GameLogic;

/// The face of a card.
class Card : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Card, QorCore::QorBehaviour);

public:
    /// Without a click action the card is deaf.
    void Init(const CardDefinition& cardDefinition, std::function<void()> onClick = nullptr,
        std::function<void()> onLongClick = nullptr, bool isGreatPick = false, bool hideRarity = false);
    void Init(const CardInstance& cardInstance, std::function<void()> onClick = nullptr,
        std::function<void()> onLongClick = nullptr, bool isGreatPick = false, bool hideRarity = false);

    const CardDefinition& Definition() const { return _cardDefinition; }
    const CardInstanceId& InstanceId() const { return _cardInstanceId; }

private:
    CardDefinition _cardDefinition;
    CardInstanceId _cardInstanceId;
};

} // namespace Client
