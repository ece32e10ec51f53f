#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Counters/ShownResources.h"

namespace Client {

class ResourcesContainer;

/// How much of its header a screen shows: the close button only, the counters too, or everything.
DEFINE_ENUM(ActivityHeaderMode, Hidden, Floating, Full);

/// The header of a screen: title, counters and close button. Each view has its own.
class ViewHeader final : public Engine::Component {
    DESCRIBED_CLASS(ViewHeader, Engine::Component);

public:
    using Resources = Support::List<GameLogic::EntityConfigId>;

    /// Without onClose there is no close button. White keeps the template's banner.
    void Init(ActivityHeaderMode mode, const Resources& resources, const QorCore::TextKey& title,
        const std::function<void()>& onClose, const Engine::Color& bannerColor);
    void UpdateMode(ActivityHeaderMode mode);
    void ConfigureResourcesContainer(const Resources& resources);
    Engine::SceneObject& Counters() const;

private:
    Engine::Handle<ResourcesContainer> _resourcesContainer;
    Engine::Handle<Engine::Image> _solidBackground;
    Engine::Handle<Engine::Image> _banner;
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<GenericButton> _closeButton;
    Engine::Handle<Engine::Sprite> _tintableBannerGraphic;
};

} // namespace Client
