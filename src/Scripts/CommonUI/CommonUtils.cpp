/*
 * Gathers separate helpers for screens: reveal animations, a waiting routine, scroll positions,
 * web and mail addresses, dates and hashes. The one state kept between calls is the random
 * generator in GetRandomHash. The address helpers all end in OpenURL, which refuses an address
 * that is empty or still needs escaping, so free text has to be escaped before it gets there.
 */
#include "CommonUI/CommonUtils.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"
#include "Engine/Interface/Rectangle.h"
#include "GameLogic/LegalConfiguration.h"
#include "QorCore/Tasks/Task.h"
#include "Support/Digest.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <chrono>
#include <ctime>
#include <random>

namespace Client {

using Engine::Handle;
using Engine::Routine;
using Engine::SceneObject;
using QorCore::Task;
using Support::QorLog;

Routine CommonUtils::ScaleRevealAnimationTask(Handle<SceneObject> element, AnimationData animation, float delay)
{
    const auto scale = [element](float size) {
        if (element)
            element->SetLocalScale({size, size, 1});
    };
    // Without a delay the first size is set at once; otherwise the element keeps its size until
    // the tween begins.
    if (delay <= 0)
        scale(animation.CurvePhase(0));
    Task::Current().AddFinalizer([scale] { scale(1); });
    co_yield Task::WaitForSecondsUnscaled(delay);
    // Points into the routine's own copy of the parameter, which lives as long as the routine.
    const auto* const curve = &animation;
    co_yield Task::GenericTween(animation.Duration, [=](float phase) { scale(curve->CurvePhase(phase)); });
}

Routine CommonUtils::SlideUpRevealAnimationTask(
    Handle<Engine::Rectangle> rectangle, AnimationData animation, float delay)
{
    constexpr float Start = -2500;
    // Read before the rectangle moves, as it is the resting place that the finalizer sets.
    const float end = rectangle->AnchoredPosition().Y;
    const auto place = [rectangle](float y) {
        if (rectangle)
            rectangle->SetAnchoredPosition({0, y});
    };
    if (delay <= 0)
        place(Start);
    Task::Current().AddFinalizer([place, end] { place(end); });
    co_yield Task::WaitForSecondsUnscaled(delay);
    const auto* const curve = &animation;
    // With an end of 100, phase 0.5 gives -2500 + 0.5 * 2600 = -1200.
    co_yield Task::GenericTween(
        animation.Duration, [=](float phase) { place(Start + curve->CurvePhase(phase) * (end - Start)); });
}

void CommonUtils::ResetAndEnable(Engine::Animator& animator, bool isEnabled)
{
    animator.Object().SetActive(isEnabled);
    animator.SetEnabled(isEnabled);
    animator.Rebind();
    animator.Evaluate(0);
}

Routine CommonUtils::ExecuteAndWaitForRelease(Engine::RoutineFunction<void(std::function<void()> release)> execute)
{
    // Shared, because release may be called after this routine is gone. If execute calls it at
    // once, no frame is waited.
    const auto isReleased = std::make_shared<bool>(false);
    execute([isReleased] { *isReleased = true; });
    while (!*isReleased)
        co_yield Engine::NextFrame();
}

SceneObject* CommonUtils::FindActivityViewTransform(SceneObject* source)
{
    // Climbs to the object directly below the one tagged MainCanvas. The result is null when no
    // such parent is found.
    while (source && !(source->Parent() && source->Parent()->Tag() == "MainCanvas"))
        source = source->Parent();
    return source;
}

float CommonUtils::GetScrollItemNormalizedPosition(
    int index, float itemHeight, float scrollAreaHeight, float contentHeight)
{
    const float hidden = contentHeight - scrollAreaHeight;
    // Content that fits cannot scroll, and a difference of 0 must not reach the division.
    if (hidden <= 0)
        return 1;
    const float above = (float(index) + 0.5f) * itemHeight - (scrollAreaHeight - itemHeight) * 0.5f;
    // 1 is the top and 0 the bottom. The clamp catches items near the ends: with items of 100 in
    // an area of 500, index 0 gives 50 - 200 = -150 and so 1.
    return 1 - std::clamp(above / hidden, 0.0f, 1.0f);
}

static std::string Escape(const std::string& text, std::string_view allowed)
{
    std::string escaped;
    for (const char character : text) {
        const auto byte = uint8_t(character);
        // Works on bytes: a space becomes %20, and a letter of two bytes in UTF-8 becomes two such
        // groups. The limit of 0x80 comes first because the answer of isalnum for higher bytes
        // depends on the locale.
        if (byte < 0x80 && (std::isalnum(byte) || allowed.find(character) != std::string_view::npos))
            escaped += character;
        else
            escaped += "%" + Support::ToUpperAscii(Support::ToHex(std::span(&byte, 1)));
    }
    return escaped;
}

// The percent sign is allowed, so text that is escaped already passes: "a%20b" is accepted, "a b"
// is refused.
bool CommonUtils::OpenURL(const std::string& url)
{
    const std::string address = Support::Trim(url);
    if (address.empty()) {
        QorLog::Warn("Empty URL passed to OpenURL");
        return false;
    }
    // Some character of it would have to be escaped.
    if (address != Escape(address, "-._~:/?#[]@!$&'()*+,;=%")) {
        QorLog::Warn("Invalid URI passed to OpenUrl: " + url);
        return false;
    }
    Engine::World::Current().Part<Engine::Host>().OpenAddress(address);
    return true;
}

void CommonUtils::SendEmail(const std::string& mailAddress, const std::string& subject)
{
    // Escaping & and ? keeps a subject from starting another field of the address.
    OpenURL("mailto:" + Escape(mailAddress, "-_.@") + "?subject=" + Escape(subject, "-_."));
}

static bool OpenPage(const std::string& url, const GameLogic::LegalConfiguration& legal)
{
    // An empty URL stays empty so that OpenURL refuses it; with the postfix added it could pass.
    return CommonUtils::OpenURL(url.empty() ? url : url + legal.LegalUrlPostFixForCacheBusting);
}

bool CommonUtils::OpenTermsOfService(const GameLogic::LegalConfiguration& legal)
{
    return OpenPage(legal.Localized()->TermsOfServiceUrl, legal);
}

bool CommonUtils::OpenPrivacyPolicy(const GameLogic::LegalConfiguration& legal)
{
    return OpenPage(legal.Localized()->PrivacyPolicyUrl, legal);
}

bool CommonUtils::OpenSupport(const GameLogic::LegalConfiguration& legal)
{
    return OpenPage(legal.SupportPageUrl, legal);
}

bool CommonUtils::OpenDeleteAccountSupport(const GameLogic::LegalConfiguration& legal)
{
    return OpenPage(legal.DeleteAccountPageUrl, legal);
}

std::string CommonUtils::FormatDateTime(int64_t ticks)
{
    using namespace std::chrono;
    // Ticks count from the start of the year 1, and parts of a second are cut off. Ticks worth
    // 62135596800 seconds give Unix time 0, the start of 1970.
    const auto time = sys_days(year(1) / 1 / 1) + seconds(ticks / Engine::Clock::TicksPerSecond);
    const std::time_t unixTime = time.time_since_epoch().count();
    std::tm utc {};
    gmtime_r(&unixTime, &utc);
    char text[80];
    strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &utc);
    return text;
}

QorCore::TextKey CommonUtils::CopyrightText()
{
    const std::time_t now = std::time(nullptr);
    std::tm local {};
    localtime_r(&now, &local);
    return {"options.copyright", std::to_string(1900 + local.tm_year)};
}

std::string CommonUtils::GetRandomHash(const std::string& salt)
{
    // Seeded at the first call and then kept, so later calls continue the sequence instead of
    // starting it again.
    static std::mt19937 random {std::random_device()()};
    std::array<uint8_t, 16> bytes;
    for (uint8_t& byte : bytes)
        byte = uint8_t(random());
    return Support::MD5Core::GetHashString(salt + Support::ToHex(bytes));
}

} // namespace Client
