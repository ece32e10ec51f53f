/*
 * Downloads a list of assets and returns to the screen below, directly on success or through an
 * error dialog on failure. The activity owns the download, and its view polls the progress in each
 * frame.
 */
#include "Core/Start/DownloadingAssetsActivity.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Data/Describe.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(DownloadingAssetsActivity) { }

void DownloadingAssetsActivity::EnterActivity()
{
    std::vector<std::string> keys;
    for (const Engine::AssetReference& reference : _assetReferences)
        keys.push_back(reference.Key());
    _download = Engine::DownloadAssets(keys);
    // The callback uses this activity, so it is bound to the activity's lifetime.
    _download->OnCompleted(Engine::WhileAlive(this, [this] { OnDownloadFinished(); }));
}

void DownloadingAssetsActivity::OnDownloadFinished()
{
    if (_download->HasFailed())
        ShowDownloadErrorDialog();
    else
        ResumeParentActivity();
}

void DownloadingAssetsActivity::ShowDownloadErrorDialog()
{
    // The screen below decides what to do without the assets.
    const auto closeBoth = [manager = ActivityManager] {
        // The dialog lies on top, so it is closed first and this activity in the callback. The
        // manager is captured instead of this activity, which the second step closes.
        manager->ResumeParentActivity([manager] { manager->ResumeParentActivity(); });
    };
    ActivityManager->ShowSimpleDialog({"DownloadError", "download.error.title", "download.error.message",
        {{"common.ok", closeBoth}}, DialogType::DecisionNeeded});
}

/// Shows the progress, which never goes back.
class DownloadingAssetsViewController final : public ActivityView<DownloadingAssetsActivity> {
    DESCRIBED_CLASS(DownloadingAssetsViewController, ActivityView<DownloadingAssetsActivity>);

public:
    // The reset matters because OnFrame never shows less than the bar already does.
    void PrepareView() override { ShowProgress(0); }

protected:
    void OnFrame() override { ShowProgress(std::max(_progress->AnchorMax().X, Activity().DownloadProgress())); }

private:
    // The anchors span the parent from its left edge: 0.25 fills a quarter of the width at full
    // height.
    void ShowProgress(float progress) { _progress->SetAnchors({0, 0}, {progress, 1}); }

    Engine::Handle<Engine::Rectangle> _progress;
};

DESCRIBE_CLASS(DownloadingAssetsViewController)
{
    describe.Field("progress", &DownloadingAssetsViewController::_progress);
}

} // namespace Client
