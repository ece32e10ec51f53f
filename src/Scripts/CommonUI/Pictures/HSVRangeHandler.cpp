#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// Shifts hue, saturation, brightness and alpha of a picture.
class HSVRangeHandler final : public Engine::Component {
    DESCRIBED_CLASS(HSVRangeHandler, Engine::Component);

protected:
    void OnEnable() override
    {
        if (!_material)
            _material = Engine::Material::Create(Engine::Shader::Find("HsvRange"));
        (_sourceGraphic ? *_sourceGraphic : Object().Require<Engine::Image>()).SetMaterial(_material.Get());
        Adjust();
    }
    void OnFrame() override { Adjust(); }
    void OnDestroy() override { Destroy(_material.Get()); }

private:
    void Adjust()
    {
        static const int property = Engine::PropertyId("_HSVAAdjust");
        _material->Values().SetVector(property, {_hue, _saturation, _value, _alpha});
    }

    /// The one on its own object when there is none.
    Engine::Handle<Engine::Image> _sourceGraphic;
    /// From 0 to 1, a full circle.
    float _hue = 0;
    // From -1 to 1.
    float _saturation = 0;
    float _value = 0;
    float _alpha = 1;
    Engine::Handle<Engine::Material> _material;
};

DESCRIBE_CLASS(HSVRangeHandler)
{
    describe.Field("image", &HSVRangeHandler::_sourceGraphic)
        .Field("hue", &HSVRangeHandler::_hue)
        .Field("saturation", &HSVRangeHandler::_saturation)
        .Field("value", &HSVRangeHandler::_value)
        .Field("alpha", &HSVRangeHandler::_alpha);
}

} // namespace Client
