#pragma once

#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

/// Keeps the player from touching anything while the server decides, or whenever a screen asks for it.
class UiWaitInputBlockerViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(UiWaitInputBlockerViewController, QorCore::QorBehaviour);

public:
    /// An empty text shows none.
    void SetBlockerManually(bool isBlocked, bool showDimmer, const QorCore::TextKey& text);
};

} // namespace Client
