/*
 * Builds the box's content from a payload, sizes and places the panel beside the target, and
 * closes it at a touch elsewhere. Show and OnFrame both go through GiveWayToTouch, so the box
 * closes in time whichever comes first. The remembered target links them: it outlives a closing by
 * touch, which makes Show refuse the same element, until OnFrame finds the box closed and no touch
 * left.
 */
#include "CommonUI/InformationBox/InformationBox.h"

#include "CommonUI/ActionIds.h"
#include "CommonUI/CommonUtils.h"
#include "CommonUI/Texts/Language.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Input.h"
#include "Engine/Interface/LayoutElement.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/Text.h"

namespace Client {

using Engine::Axis;
using Engine::Rectangle;
using Engine::SceneObject;
using Engine::Vector2;

DESCRIBE_CLASS(InformationBox)
{
    describe.Field("title", &InformationBox::_titleTemplate)
        .Field("message", &InformationBox::_messageTemplate)
        .Field("panel", &InformationBox::_contentContainer)
        .Field("padding", &InformationBox::_padding)
        .Requires<Rectangle>();
}

void InformationBox::Show(const Payload& payload)
{
    // A quick tap arrives before the box has checked for touches.
    if (IsOpen())
        GiveWayToTouch();
    // The box may still be open after the check above, when the touch was on the panel or came too
    // early. An equal target means that this very tap has just closed its box.
    if (IsOpen() || !payload.TargetTransform || payload.TargetTransform == _target)
        return;
    _target = payload.TargetTransform;
    // FindTouch skips these pointers, so a finger that was already down cannot close the new box.
    // The list stays as it is until the next Show.
    _earlierTouches.Clear();
    for (const auto& touch : Engine::World::Current().Part<Engine::Input>().Touches())
        _earlierTouches.Add(touch.Pointer);
    Clear();
    for (const InformationBoxContent& content : payload.Content)
        _contentInstances.emplace_back(CreateInformationBoxContent(content));
    _contentContainer->Object().SetActive(true);
    _lastShowTime = Engine::World::Current().Clock().UnscaledTime();

    // The order matters: the text wraps to the width, the rebuilt layout gives the height, and
    // SetPosition reads both.
    _contentContainer->SetSize(Axis::Horizontal, GetInformationBoxWidth(payload));
    Engine::Layout::RebuildNow(_contentContainer->Object());
    SetPosition(payload);
    QorCore::StartTask(*this,
        CommonUtils::ScaleRevealAnimationTask(
            _contentContainer->Object(), AnimationStyles::Instance().InfoBoxRevealAnimation));
}

void InformationBox::Dismiss()
{
    _target = nullptr;
    _contentContainer->Object().SetActive(false);
    Clear();
}

void InformationBox::Clear()
{
    // The member list is already empty while the objects are destroyed, so it never holds handles
    // to dead ones.
    for (const auto& instance : std::exchange(_contentInstances, {}))
        DestroyNow(instance.Get());
}

SceneObject& InformationBox::CreateInformationBoxContent(const InformationBoxContent& content)
{
    SceneObject& container = _contentContainer->Object();
    if (const auto* const button = std::get_if<InformationBoxButton>(&content)) {
        SceneObject& object = SceneObject::Create("GenericButton", &container);
        auto& element = object.Add<Engine::LayoutElement>();
        auto& generic = object.Add<GenericButton>();
        generic.Configure(button->ButtonInfo);
        generic.SetSize(GenericButtonSize::InformationBox);
        object.Add<DynamicActionId>().SetId("InformationBox.Answer");
        // Tells the layout the button's height, read once it is configured and sized.
        element.SetPreferredSize(Axis::Vertical, generic.Rectangle().Size().Y);
        return object;
    }
    const auto* const title = std::get_if<InformationBoxTitle>(&content);
    const InformationBoxTextContent& text
        = title ? static_cast<const InformationBoxTextContent&>(*title) : std::get<InformationBoxMessage>(content);
    QorCore::QorTextUI& label = Copy(title ? *_titleTemplate : *_messageTemplate, &container);
    label.SetKey(text.TextKey);
    label.SetAlign(text.Alignment);
    // Makes the copy visible even if its template is inactive.
    label.Object().SetActive(true);
    return label.Object();
}

float InformationBox::GetInformationBoxWidth(const Payload& payload)
{
    constexpr float DefaultWidth = 460, LongWidth = 580, ExtraLongWidth = 840;
    constexpr int LongestForDefault = 100, LongestForWide = 1500;
    switch (payload.Width) {
    case InformationBoxWidth::Default:
        return DefaultWidth;
    case InformationBoxWidth::Wide:
        return LongWidth;
    case InformationBoxWidth::ExtraWide:
        return ExtraLongWidth;
    case InformationBoxWidth::Auto:
        break;
    }
    // Titles and buttons do not count. Two messages of 60 and 50 give 110 and thus the width 580;
    // from 1501 on it is 840. A character outside the basic plane, such as most emoji, counts as
    // two.
    int length = 0;
    for (const InformationBoxContent& content : payload.Content) {
        if (const auto* const message = std::get_if<InformationBoxMessage>(&content))
            length += Support::Utf16Length(Language::GetText(message->TextKey));
    }
    if (length <= LongestForDefault)
        return DefaultWidth;
    return length <= LongestForWide ? LongWidth : ExtraLongWidth;
}

void InformationBox::SetPosition(const Payload& payload)
{
    constexpr float Distance = 20;
    const Engine::Rect target = payload.TargetTransform->WorldArea();
    // World sizes are divided by the scale, so that they fit the local units of the box's size.
    const Vector2 targetSize = target.Size / Object().Scale().X;
    const Engine::Vector3 middle = Object().ToLocal({target.Center().X, target.Center().Y, 0});
    const Vector2 box = _contentContainer->Size();

    // Unless told otherwise, the box goes below a target in the upper half and above one in the
    // lower half, where there is more room.
    const bool isBelow = payload.VerticalPosition == VerticalPosition::Auto
        ? middle.Y >= 0
        : payload.VerticalPosition == VerticalPosition::Bottom;
    // With a target 100 high at 300 and a box 200 high, the distance is 170. The box's middle lies
    // at 130 and its top at 230, 20 under the target's lower edge.
    const float beside = (targetSize.X + box.X) / 2, above = (targetSize.Y + box.Y) / 2 + Distance;
    Vector2 place {middle.X, middle.Y + (isBelow ? -above : above)};
    if (payload.HorizontalPosition == HorizontalPosition::AlignedRight)
        place.X += beside;
    else if (payload.HorizontalPosition == HorizontalPosition::AlignedLeft)
        place.X -= beside;

    // The box may be larger than its area.
    const Vector2 room = (Rectangle::Of(Object())->Size() - box) / 2 - Vector2 {_padding, 0};
    // A box larger than its area gives a negative limit. It becomes 0, which centres the box and
    // keeps the bounds in the order that std::clamp requires.
    const auto clamp
        = [](float value, float limit) { return std::clamp(value, -std::max(limit, 0.0f), std::max(limit, 0.0f)); };
    _contentContainer->SetAnchoredPosition({clamp(place.X, room.X), clamp(place.Y, room.Y)});
}

std::optional<Vector2> InformationBox::FindTouch() const
{
    const auto& input = Engine::World::Current().Part<Engine::Input>();
    for (const auto& touch : input.Touches()) {
        if (!_earlierTouches.Contains(touch.Pointer))
            return touch.Position;
    }
    return input.IsMouseHeld() ? std::optional(input.MousePosition()) : std::nullopt;
}

void InformationBox::GiveWayToTouch()
{
    constexpr double HideCooldown = 0.2;
    // A box stays for at least 0.2 seconds, whatever is touched.
    if (Engine::World::Current().Clock().UnscaledTime() - _lastShowTime <= HideCooldown)
        return;
    const std::optional<Vector2> touch = FindTouch();
    if (!touch || _contentContainer->Contains(*touch))
        return;
    // Dismiss forgets the target, so it is put back afterwards to keep the same tap from reopening
    // the box.
    const auto target = _target;
    Dismiss();
    _target = target;
}

void InformationBox::OnFrame()
{
    if (IsOpen())
        GiveWayToTouch();
    else if (!FindTouch())
        _target = nullptr;
}

} // namespace Client
