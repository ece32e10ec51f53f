#pragma once

#include "Engine/Interface/LayoutGroup.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/Monsters/MonsterDefinition.h"

namespace Client {

/// The monsters of a battle as a row of small cards.
class MonstersInfoPanel final : public Engine::Component {
    DESCRIBED_CLASS(MonstersInfoPanel, Engine::Component);

public:
    using Monsters = Support::List<Support::Ref<GameLogic::MonsterDefinition>>;

    /// Cards overlap when they don't fit side by side. Monsters beyond the row's cards are not shown.
    void Initialize(const Monsters& monsters,
        const std::function<void(const GameLogic::MonsterDefinition&)>& onCardClick, bool isPve);

    /// Merges equal monsters, in the order in which they first appear.
    static Monsters NormalizeMonsters(const Monsters& monsters);

private:
    void CloseRanks(int count) const;

    Support::List<Engine::Handle<MiniCard>> _cards;
    Engine::Handle<Engine::HorizontalGroup> _row;
};

} // namespace Client
