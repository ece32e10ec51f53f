/*
 * Colours the graphic on its own object through a material that this component makes and destroys.
 * Setters, enabling and animation all lead to Refresh, which writes every setting to the material
 * again, so no order of calls has to be kept among the setters.
 */
#include "CommonUI/Pictures/RemappedGradient.h"

#include "CommonUI/Styles/GradientDefinitions.h"
#include "Engine/Data/Describe.h"

namespace Client {

using Engine::PropertyId;

DESCRIBE_CLASS(RemappedGradient)
{
    describe.Field("gradient", &RemappedGradient::_gradient)
        .Field("brightens", &RemappedGradient::_additive)
        .Field("spike", &RemappedGradient::_spike)
        .Field("fuzziness", &RemappedGradient::_fuzziness)
        .Field("mode", &RemappedGradient::_mode);
}

void RemappedGradient::Refresh()
{
    constexpr int LessWhereBright = 6, LessWhereCovered = 10;
    // Made here rather than in OnEnable, because a setter may call Refresh earlier.
    if (!_material)
        _material = Engine::Material::Create(GradientDefinitions::TintableShader());
    GradientDefinitions::UpdateTintedMaterial(_gradient, *_material);
    Engine::ShaderValues& values = _material->Values();
    values.SetInt(PropertyId("_BlendFactorDst"), _additive ? LessWhereBright : LessWhereCovered);
    values.SetFloat(PropertyId("_Mode"), _mode == RemappedGradientMode::RisingEdge ? 2.0f : 1.0f);
    values.SetFloat(PropertyId("_Spike"), _spike);
    values.SetFloat(PropertyId("_Fuzziness"), _fuzziness);
    Object().Require<Engine::Graphic>().SetMaterial(_material.Get());
}

void RemappedGradient::OnDestroy()
{
    // The graphic merely uses the material; this component created it and has to destroy it.
    Destroy(_material.Get());
}

} // namespace Client
