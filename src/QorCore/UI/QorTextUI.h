#pragma once

#include "Engine/Interface/CanvasText.h"
#include "LocalizedText.h"

namespace QorCore {

/// A text of the interface.
class QorTextUI : public LocalizedText<Engine::CanvasText> {
    DESCRIBED_CLASS(QorTextUI, Engine::CanvasText);
};

} // namespace QorCore
