#pragma once

#include "Engine/Text/WorldText.h"
#include "QorCore/UI/LocalizedText.h"

namespace QorCore {

/// A text in the world: the damage of a hit, the time above a monster.
class QorText : public LocalizedText<Engine::WorldText> {
    DESCRIBED_CLASS(QorText, Engine::WorldText);
};

} // namespace QorCore
