#pragma once

#include "CommonUI/Buttons/ClickGate.h"
#include "CommonUI/Buttons/QorButton.h"
#include "Core/AboveScreens/ForcedInputMask.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/Pointers.h"

namespace Client {

/// Finds the moment at which a player would touch an element: it doesn't move, nothing covers it, and clicks count.
class TouchMoment {
public:
    /// To be called once per frame. Null for a missing element, which may be replaced meanwhile.
    bool IsNow(const Engine::Rectangle* element)
    {
        _obstacle = FindObstacle(element);
        return _obstacle.empty();
    }

    /// Where to touch it.
    Engine::Vector2 Place() const { return _place; }
    /// Why the answer was no: "it isn't there".
    const std::string& Obstacle() const { return _obstacle; }

    static bool IsInFront(const Engine::Rectangle& element)
    {
        Engine::SceneObject* const touched = FindTouched(element.WorldArea().Center());
        return touched && IsPart(*touched, element.Object());
    }

private:
    std::string FindObstacle(const Engine::Rectangle* element)
    {
        constexpr int FramesToRest = 6;
        constexpr float PixelsOfRest = 1;
        if (!element)
            return "it isn't there";
        const Engine::Vector2 place = element->WorldArea().Center();
        _restingFrames = Engine::Vector2::Distance(place, _place) <= PixelsOfRest ? _restingFrames + 1 : 0;
        _place = place;
        if (_restingFrames < FramesToRest)
            return "it moves";
        if (!ClickGate::Instance().IsOpen())
            return "clicks don't count";
        Engine::SceneObject* const hit = FindTouched(_place);
        if (!hit)
            return "a finger touches nothing there";
        const auto* const button = hit->GetInParents<QorButton>();
        if (button && !button->IsInteractable())
            return "it is switched off";
        return IsPart(*hit, element->Object()) ? "" : PathOf(*hit) + " lies over " + PathOf(element->Object());
    }

    /// Null when there is nothing, when a lesson forbids it, or outside the screen, where lists keep unused entries.
    static Engine::SceneObject* FindTouched(Engine::Vector2 place)
    {
        const Engine::Rect screen {{}, Engine::World::Current().Part<Engine::Screen>().Size()};
        if (!screen.Contains(place))
            return nullptr;
        const auto hits = Engine::World::Current().Part<Engine::Pointers>().FindHits(place);
        const auto* const lesson = hits.IsEmpty() ? nullptr : hits[0]->Get<ForcedInputMask>();
        return lesson ? lesson->WhatMayBeTouched() : hits.IsEmpty() ? nullptr : hits[0];
    }

    /// Whether a finger on the first one touches the other one. A button's text is a part of the button.
    static bool IsPart(Engine::SceneObject& hit, Engine::SceneObject& element)
    {
        Engine::SceneObject* const clicked = Engine::FindHandler<Engine::PointerClickHandler>(&hit);
        return hit.IsChildOf(element)
            || (clicked && clicked == Engine::FindHandler<Engine::PointerClickHandler>(&element));
    }

    Engine::Vector2 _place;
    int _restingFrames = 0;
    std::string _obstacle;
};

} // namespace Client
