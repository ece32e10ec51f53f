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
    // For tasks: how dialogs and boxes appear. However the task ends, they stand at rest then. The delay is in unscaled
    // seconds.

    using AnimationData = AnimationStyles::AnimationData;
    static Engine::Routine ScaleRevealAnimationTask(
        Engine::Handle<Engine::SceneObject> element, AnimationData animation, float delay = 0);
    static Engine::Routine SlideUpRevealAnimationTask(
        Engine::Handle<Engine::Rectangle> rectangle, AnimationData animation, float delay = 0);

    /// Restarts it from the first frame of its default state.
    static void ResetAndEnable(Engine::Animator& animator, bool isEnabled);

    /// Hands the action a callback, and ends once somebody has called it.
    static Engine::Routine ExecuteAndWaitForRelease(
        Engine::RoutineFunction<void(std::function<void()> release)> execute);

    /// The root of the screen that something lies in: a child of the main canvas. Null when there is none.
    static Engine::SceneObject* FindActivityViewTransform(Engine::SceneObject* source);

    /// How far a list of equal rows is scrolled when one of them stands in its middle; 1 is the top.
    static float GetScrollItemNormalizedPosition(
        int index, float itemHeight, float scrollAreaHeight, float contentHeight);

    // What the system opens outside of the game. False without an address.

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
