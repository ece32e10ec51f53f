#pragma once

#include "HighlightManager.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

/// The red mark at a button: how many new things wait behind it, or whether one thing is new.
class HighlightIndicator final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(HighlightIndicator, QorCore::QorBehaviour);

public:
    using HighlightType = GameLogic::HighlightType;

    void Configure(const std::string& entity, std::vector<HighlightType> highlightTypes);
    void Disable();

private:
    Support::List<HighlightType> _highlightTypes;
    /// Empty when it counts.
    std::string _associatedEntity;
    Engine::Handle<Engine::SceneObject> _highlightObject;
    Engine::Handle<QorCore::QorTextUI> _countText;
    Engine::Handle<HighlightManager> _highlightManager;
};

} // namespace Client
