#pragma once

#include "Engine/Interface/Image.h"
#include "QorCore/Tasks/TaskTag.h"

namespace Client {

/// An arrow beside a value that went up or down.
class ValueChangeAnimation final : public Engine::Component {
    DESCRIBED_CLASS(ValueChangeAnimation, Engine::Component);

public:
    void AnimateValueChange(bool increase);

protected:
    void OnEnable() override;

private:
    Engine::Handle<Engine::Image> _arrow;
    const QorCore::TaskTag _arrowAnimationTag {"arrow_tag"};
};

} // namespace Client
