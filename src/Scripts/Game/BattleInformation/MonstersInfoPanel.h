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

    /// More than fit side by side close ranks. Those beyond the row's places are not shown.
    void Initialize(const Monsters& monsters,
        const std::function<void(const GameLogic::MonsterDefinition&)>& onCardClick, bool isPve);

    /// Counts equal monsters together. They stay in the order in which they first appear.
    static Monsters NormalizeMonsters(const Monsters& monsters);

private:
    void CloseRanks(int count) const;

    Support::List<Engine::Handle<MiniCard>> _cards;
    /// What they stand in.
    Engine::Handle<Engine::HorizontalGroup> _row;
};

} // namespace Client
