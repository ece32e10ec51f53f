#pragma once

#include "Engine/Core/AsyncOperation.h"
#include "Engine/Core/Component.h"
#include "Engine/Interface/Rectangle.h"
#include "QorCore/UI/QorTextUI.h"
#include "Support/Ref.h"

namespace Client {

/// The first scene. It shows a progress bar while it loads the main scene.
class Boot final : public Engine::Component {
    DESCRIBED_CLASS(Boot, Engine::Component);

public:
    /// All scenes of the game, this one first.
    static std::vector<std::string> Scenes() { return {"scenes/Boot", "scenes/Main", "scenes/Battle"}; }

protected:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Handle<Engine::Rectangle> _screenSafeArea;
    /// The fill of the progress bar. The x of its upper anchor is the progress.
    Engine::Handle<Engine::Rectangle> _progress;
    Engine::Handle<Engine::SceneObject> _loadingText;
    Engine::Handle<QorCore::QorTextUI> _copyrightText;
    Engine::Handle<QorCore::QorTextUI> _versionInfo;

    int _frameCounter = 0;
    Support::Ref<Engine::AsyncOperation> _loadOperation;
};

} // namespace Client
