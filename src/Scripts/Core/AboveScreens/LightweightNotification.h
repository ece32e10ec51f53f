#pragma once

#include "Engine/Interface/CanvasGroup.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

/// A short notice. AnimationViewController moves and fades it.
class LightweightNotification final : public Engine::Component {
    DESCRIBED_CLASS(LightweightNotification, Engine::Component);

public:
    void SetKey(const QorCore::TextKey& key) { _text->SetKey(key); }
    void SetAlpha(float alpha) { Object().Require<Engine::CanvasGroup>().SetAlpha(alpha); }

private:
    Engine::Handle<QorCore::QorTextUI> _text;
};

} // namespace Client
