#pragma once

#include "Engine/Pointer/PointerHandlers.h"
#include "Engine/Widgets/Button.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

// Tools that do nothing yet.

class CharacterConfigTool final : public Engine::Component {
    DESCRIBED_CLASS(CharacterConfigTool, Engine::Component);
};

class ScreenCaptureTransparency final : public Engine::Component {
    DESCRIBED_CLASS(ScreenCaptureTransparency, Engine::Component);
};

class EditorScreenSizeMonitor final : public Engine::Component {
    DESCRIBED_CLASS(EditorScreenSizeMonitor, Engine::Component);
};

class SceneSwapTool { };

/// A switch with a name.
class CharacterConfigToolOption final : public Engine::Component {
    DESCRIBED_CLASS(CharacterConfigToolOption, Engine::Component);

public:
    void Init(const QorCore::TextKey& label, std::function<void(bool)> onToggle, bool isOn);
    bool IsOn() const { return _toggle->IsOn(); }

private:
    Engine::Handle<Engine::Toggle> _toggle;
    Engine::Handle<QorCore::QorTextUI> _label;
    std::function<void(bool)> _onToggle;
};

/// One of the characters to choose from, by a click.
class RacerConfiguratorWidget final : public Engine::Component, public Engine::PointerClickHandler {
    DESCRIBED_CLASS(RacerConfiguratorWidget, Engine::Component);

public:
    void Initialize(std::string characterId, std::function<void(const std::string&)> selectAction);

    void OnPointerClick(Engine::PointerEvent&) override { _selectAction(_characterId); }

private:
    std::string _characterId;
    std::function<void(const std::string&)> _selectAction;
};

/// Shows many copies of one animated object, to test the performance of the device.
class AnimationsStressTester final : public Engine::Component {
    DESCRIBED_CLASS(AnimationsStressTester, Engine::Component);

public:
    void Reset();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Handle<Engine::SceneObject> _template;
    /// From 0 to 300.
    int _amount = 0;
    std::vector<Engine::Handle<Engine::SceneObject>> _copies;
};

} // namespace Client
