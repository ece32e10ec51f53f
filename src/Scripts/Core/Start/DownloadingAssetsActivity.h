/*
 * Declares the activity that downloads a given set of assets. ConfigureActivity must be called
 * before the activity is entered, because EnterActivity reads the references to start the
 * download.
 */
#pragma once

#include "Core/Screens/Activity.h"

namespace Client {

/// Downloads assets that the game needs next, then closes itself.
class DownloadingAssetsActivity final : public Activity {
    DESCRIBED_CLASS(DownloadingAssetsActivity, Activity);

public:
    void ConfigureActivity(QorCore::QorAssetCatalog::References assetReferences)
    {
        _assetReferences = std::move(assetReferences);
    }

    std::string ActivityName() const override { return "DownloadingAssets"; }
    bool BackActionPutsAppToBackground() const override { return true; }

    /// From 0 to 1.
    float DownloadProgress() const { return _download ? _download->Progress() : 0; }

protected:
    void EnterActivity() override;

private:
    void OnDownloadFinished();
    void ShowDownloadErrorDialog();

    QorCore::QorAssetCatalog::References _assetReferences;
    // Empty until EnterActivity, during which time DownloadProgress answers 0. It is kept
    // afterwards, since OnDownloadFinished asks it about failure.
    Support::Ref<Engine::AsyncOperation> _download;
};

} // namespace Client
