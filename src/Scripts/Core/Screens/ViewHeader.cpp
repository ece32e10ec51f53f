/*
 * Fills a screen's header and switches its parts by mode. Init sets the mode first, then the
 * counters, title, banner and close button; UpdateMode and ConfigureResourcesContainer can later
 * change their part alone.
 */
#include "Core/Screens/ViewHeader.h"

#include "Core/Counters/ResourcesContainer.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ViewHeader)
{
    describe.Field("resources", &ViewHeader::_resourcesContainer)
        .Field("background", &ViewHeader::_solidBackground)
        .Field("banner", &ViewHeader::_banner)
        .Field("title", &ViewHeader::_title)
        .Field("close", &ViewHeader::_closeButton)
        .Field("tintableBanner", &ViewHeader::_tintableBannerGraphic);
}

void ViewHeader::Init(ActivityHeaderMode mode, const Resources& resources, const QorCore::TextKey& title,
    const std::function<void()>& onClose, const Engine::Color& bannerColor)
{
    UpdateMode(mode);
    ConfigureResourcesContainer(resources);
    _title->SetKey(title);
    // Exact white means no tint, so sprite and color stay as they are. Another color also needs
    // the tintable sprite.
    if (bannerColor != Engine::Color(1, 1, 1, 1)) {
        _banner->SetSprite(_tintableBannerGraphic.Get());
        _banner->SetColor(bannerColor);
    }
    if (onClose)
        _closeButton->SetOnClick(onClose);
    _closeButton->Object().SetActive(bool(onClose));
}

void ViewHeader::UpdateMode(ActivityHeaderMode mode)
{
    // Full shows counters, background and banner, Floating the counters alone, Hidden none of the
    // three. Title and close button don't depend on the mode.
    _resourcesContainer->SetActive(mode != ActivityHeaderMode::Hidden);
    _solidBackground->Object().SetActive(mode == ActivityHeaderMode::Full);
    _banner->Object().SetActive(mode == ActivityHeaderMode::Full);
}

void ViewHeader::ConfigureResourcesContainer(const Resources& resources)
{
    _resourcesContainer->Configure(resources);
}

Engine::SceneObject& ViewHeader::Counters() const
{
    return _resourcesContainer->Object();
}

} // namespace Client
