#pragma once

#include "Engine/Interface/CanvasText.h"
#include "QorCore/UI/LocalizedText.h"

namespace QorCore {

/// A text of the interface.
class QorTextUI : public LocalizedText<Engine::CanvasText> {
    DESCRIBED_CLASS(QorTextUI, Engine::CanvasText);
};

} // namespace QorCore
