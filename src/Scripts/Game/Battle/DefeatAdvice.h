#pragma once

#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class GameProgressManager;
class HighlightManager;

/// Tells whoever has lost what would help him now. The badges at home lead there.
class DefeatAdvice final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(DefeatAdvice, QorCore::QorBehaviour);

protected:
    void OnEnable() override;

private:
    QorCore::TextKey FindAdvice() const;

    Engine::Handle<QorCore::QorTextUI> _text;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<HighlightManager> _highlightManager;
};

} // namespace Client
