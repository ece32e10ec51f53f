/*
 * Runs an endless task from the moment the component is enabled, which blends the image's colour
 * through a list and starts over at its end.
 */
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using QorCore::Task;

/// Fades a picture from colour to colour without end.
class ColorAnimator final : public Engine::Component {
    DESCRIBED_CLASS(ColorAnimator, Engine::Component);

protected:
    void OnEnable() override
    {
        // An empty list must not start the task, which indexes the list and divides by its size.
        if (!_colors.empty())
            QorCore::StartTask(*this, TweenColorsList());
    }

private:
    Engine::Routine TweenColorsList()
    {
        // The index wraps at the end: three colours fade 0 to 1, 1 to 2, then 2 to 0. A single
        // colour fades to itself.
        for (size_t i = 0;; i = (i + 1) % _colors.size()) {
            const Engine::Color from = _colors[i], to = _colors[(i + 1) % _colors.size()];
            co_yield Task::SoftTween(_durationBetweenColors,
                [=, this](float phase) { _image->SetColor(Engine::Color::Lerp(from, to, phase)); });
        }
    }

    Engine::Handle<Engine::Image> _image;
    /// Seconds.
    float _durationBetweenColors = 2;
    std::vector<Engine::Color> _colors;
};

DESCRIBE_CLASS(ColorAnimator)
{
    describe.Field("image", &ColorAnimator::_image)
        .Field("seconds", &ColorAnimator::_durationBetweenColors)
        .Field("colors", &ColorAnimator::_colors);
}

} // namespace Client
