#pragma once

#include "Configuration/Battle/RangePreviewConfiguration.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "QorCore/Tasks/Task.h"
#include "Support/Ref.h"

namespace Client {

/// Shows on the battlefield how far something reaches.
class CardRangePreview final : public Engine::Component {
    DESCRIBED_CLASS(CardRangePreview, Engine::Component);

public:
    /// The shape grows for these seconds, and can fade by itself afterwards.
    void Preview(const RangePreviewConfiguration& rangePreview, float duration, bool hideAfterShowing);
    void RemovePreview();
    void SetCustomColor(const Engine::Color& color) { _showColor = color; }

private:
    QorCore::Routine ShowRange(float range, float duration, bool hideAfterShowing);
    QorCore::Routine HideRange();

    Engine::Handle<Engine::SpriteRenderer> _rangePreview;

    Support::Ref<QorCore::Task> _rangeAnimation;
    Engine::Color _showColor = Engine::Color::White.WithAlpha(0.75f);
};

} // namespace Client
