/*
 * Runs the first scene: OnWake loads the language, OnStart fills in the texts, and OnFrame starts
 * loading the main scene after a short delay and then moves the progress bar. The bar's own anchor
 * holds the progress shown so far.
 */
#include "Core/Start/Boot.h"

#include "CommonUI/CommonUtils.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "Core/BuildInfo.h"
#include "Core/UserSettings.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Language/Language.h"
#include "Support/Tracking/CrashReporting.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(Boot)
{
    describe.Field("safeArea", &Boot::_screenSafeArea)
        .Field("progress", &Boot::_progress)
        .Field("loadingText", &Boot::_loadingText)
        .Field("copyright", &Boot::_copyrightText)
        .Field("version", &Boot::_versionInfo);
}

void Boot::OnWake()
{
    QorCore::Language::Load(UserSettings::Settings().GameLanguage);
    CrashReporting::CrashReporterRuntimeConfiguration();
}

void Boot::OnStart()
{
    _loadingText->SetActive(false);
    _copyrightText->SetKey(CommonUtils::CopyrightText());
    _versionInfo->SetKey({"options.version", std::string(BuildInfo::FullVersion)});
    ScreenUtils::SetSafeAreaPaddingVertical(*_screenSafeArea, Engine::Rectangle::Of(Object()));
}

void Boot::OnFrame()
{
    const auto show = [this](float progress) {
        // Only the right end moves.
        _progress->SetAnchors(_progress->AnchorMin(), {progress, _progress->AnchorMax().Y});
    };
    // Once loading has begun, this branch handles the frame, so the load is requested once. The
    // maximum keeps the bar from moving back if the operation reports less than is shown.
    if (_loadOperation)
        return show(std::max(_progress->AnchorMax().X, _loadOperation->Progress()));
    show(0);
    // The first frames must be drawn before loading slows them down.
    constexpr int FirstLoadingFrame = 4;
    // The counter is raised before the test: frames 1 to 3 return here, and frame 4 starts the
    // load.
    if (++_frameCounter < FirstLoadingFrame)
        return;
    _loadOperation = Engine::World::Current().Scenes().Load("Main");
    _loadingText->SetActive(true);
}

} // namespace Client
