#pragma once

#include "CommonUI/Buttons/GenericButton.h"

namespace Client {

struct InformationBoxTextContent {
    QorCore::TextKey TextKey;
    Engine::TextAlign Alignment = Engine::TextAlign::Center;
};
struct InformationBoxTitle : InformationBoxTextContent { };
struct InformationBoxMessage : InformationBoxTextContent { };
/// Pressing it leaves the box open.
struct InformationBoxButton {
    Client::ButtonInfo ButtonInfo;
};
using InformationBoxContent = std::variant<InformationBoxTitle, InformationBoxMessage, InformationBoxButton>;

/// Explains an element in a box beside it, until the player touches elsewhere. A second tap on the element closes it, a
/// tap on another one opens that one's explanation. There is one for the whole game; its own rectangle is the area that
/// the visible panel may use.
class InformationBox final : public Engine::Component {
    DESCRIBED_CLASS(InformationBox, Engine::Component);

public:
    enum class VerticalPosition { Auto, Top, Bottom };
    enum class HorizontalPosition { AlignedCenter, AlignedRight, AlignedLeft };
    /// Auto goes by the length of the messages.
    enum class InformationBoxWidth { Default, Auto, Wide, ExtraWide };

    struct Payload {
        std::vector<InformationBoxContent> Content;
        Engine::Handle<const Engine::Rectangle> TargetTransform;
        InformationBox::VerticalPosition VerticalPosition = VerticalPosition::Auto;
        InformationBox::HorizontalPosition HorizontalPosition = HorizontalPosition::AlignedCenter;
        InformationBoxWidth Width = InformationBoxWidth::Auto;
    };

    bool IsOpen() const { return _contentContainer->Object().IsActiveSelf(); }
    /// Does nothing while the box is open.
    void Show(const Payload& payload);
    void Dismiss();

protected:
    void OnFrame() override;

private:
    void GiveWayToTouch();
    /// Where the player touches the screen.
    std::optional<Engine::Vector2> FindTouch() const;
    void Clear();
    Engine::SceneObject& CreateInformationBoxContent(const InformationBoxContent& content);
    static float GetInformationBoxWidth(const Payload& payload);
    void SetPosition(const Payload& payload);

    Engine::Handle<QorCore::QorTextUI> _titleTemplate;
    Engine::Handle<QorCore::QorTextUI> _messageTemplate;
    Engine::Handle<Engine::Rectangle> _contentContainer;
    /// Free room at both sides of the area.
    float _padding = 0;

    std::vector<Engine::Handle<Engine::SceneObject>> _contentInstances;
    /// In unscaled seconds.
    double _lastShowTime = 0;
    /// Also kept while the touch that closed the box lasts: its click on the same element must not open it again.
    Engine::Handle<const Engine::Rectangle> _target;
    /// The pointers that were down when the box opened, such as a resting palm.
    Support::List<int> _earlierTouches;
};

} // namespace Client
