#pragma once

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Core/Routine.h"
#include "Engine/Interface/Rectangle.h"
#include "QorCore/Language/TextKey.h"

namespace Engine {

class Animator;

} // namespace Engine

namespace GameLogic {

class LegalConfiguration;

} // namespace GameLogic

namespace Client {

/// What screens and dialogs have in common.
class CommonUtils {
public:
    // For tasks: the reveal of dialogs and boxes, which are in their final place whenever the task ends. The delay is
    // in unscaled seconds.

    using AnimationData = AnimationStyles::AnimationData;
    static Engine::Routine ScaleRevealAnimationTask(
        Engine::Handle<Engine::SceneObject> element, AnimationData animation, float delay = 0);
    static Engine::Routine SlideUpRevealAnimationTask(
        Engine::Handle<Engine::Rectangle> rectangle, AnimationData animation, float delay = 0);

    /// Restarts it from the first frame of its default state.
    static void ResetAndEnable(Engine::Animator& animator, bool isEnabled);

    /// Runs the action and ends once the callback that it gets was called.
    static Engine::Routine ExecuteAndWaitForRelease(
        Engine::RoutineFunction<void(std::function<void()> release)> execute);

    /// The root of the screen that contains the object: a child of the main canvas, or null.
    static Engine::SceneObject* FindActivityViewTransform(Engine::SceneObject* source);

    /// The scroll position at which one of several equal rows is in the middle; 1 is the top.
    static float GetScrollItemNormalizedPosition(
        int index, float itemHeight, float scrollAreaHeight, float contentHeight);

    // Pages and mails that the system opens. False when the address is missing or invalid.

    static bool OpenURL(const std::string& url);
    static void SendEmail(const std::string& mailAddress, const std::string& subject);
    static bool OpenTermsOfService(const GameLogic::LegalConfiguration& legal);
    static bool OpenPrivacyPolicy(const GameLogic::LegalConfiguration& legal);
    static bool OpenSupport(const GameLogic::LegalConfiguration& legal);
    static bool OpenDeleteAccountSupport(const GameLogic::LegalConfiguration& legal);

    /// "2026-12-24 18:30:00", of ticks as the clock counts them.
    static std::string FormatDateTime(int64_t ticks);
    /// Names the current year.
    static QorCore::TextKey CopyrightText();

    /// A new identifier of 32 hexadecimal digits.
    static std::string GetRandomHash(const std::string& salt);
};

} // namespace Client
