#pragma once

#include "CommonUI/Subscriptions.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

/// The red mark at a button: how many new things are behind it, or whether one thing is new. The template sets the
/// types; entries of lists are configured by code.
class HighlightIndicator final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HighlightIndicator, QorCore::QorBehaviour);

public:
    using HighlightType = GameLogic::HighlightType;
    using HighlightTypes = HighlightManager::HighlightTypes;

    /// Without an entity it counts everything of the types. Types that the configuration disables are ignored.
    void Configure(const std::string& entity, const HighlightTypes& highlightTypes);
    void Disable();

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void HighlightUpdated(GameLogic::HighlightType type, const std::string& entity);
    void Refresh();

    HighlightTypes _highlightTypes;
    /// Empty when it counts.
    std::string _associatedEntity;
    Engine::Handle<Engine::SceneObject> _highlightObject;
    Engine::Handle<QorCore::QorTextUI> _countText;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<HighlightManager> _highlightManager;

    bool _isTimeEvaluated = false;
    Subscriptions _heard;
};

} // namespace Client
