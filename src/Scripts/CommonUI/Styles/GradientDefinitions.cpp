/*
 * Colours grayscale effects by writing named gradients into materials. GetTintedMaterial keeps one
 * shared material for each name and fills it through UpdateTintedMaterial when it creates it.
 * Callers with a material of their own use UpdateTintedMaterial directly.
 */
#include "CommonUI/Styles/GradientDefinitions.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

#include <map>

namespace Client {

using Engine::Material;
using Engine::PropertyId;
using GradientDefinition = GradientDefinitions::GradientDefinition;

DESCRIBE_RECORD(GradientDefinition)
{
    describe.Field("colors", &GradientDefinition::Colors).Field("positions", &GradientDefinition::Positions);
}

DESCRIBE_CLASS(GradientDefinitions)
{
    describe.Field("tintable", &GradientDefinitions::_tintableMaterial)
        .Field("gradients", &GradientDefinitions::_definitions);
}

const GradientDefinitions& GradientDefinitions::Instance()
{
    return *Engine::Handle(
        Engine::World::Current().Resources().LoadForGood<GradientDefinitions>("UiStyles/GradientDefinitions"));
}

void GradientDefinition::Apply(Material& material) const
{
    static const int Colors4[]
        = {PropertyId("_Color1"), PropertyId("_Color2"), PropertyId("_Color3"), PropertyId("_Color4")};
    static const int Points = PropertyId("_Points");
    // With at(), a definition of fewer than four colours or positions throws std::out_of_range;
    // entries after the fourth are ignored.
    for (size_t i = 0; i < std::size(Colors4); ++i)
        material.Values().SetColor(Colors4[i], Colors.at(i));
    material.Values().SetVector(Points, {Positions.at(0), Positions.at(1), Positions.at(2), Positions.at(3)});
}

const GradientDefinition* GradientDefinitions::GetGradient(const std::string& gradientId)
{
    return Instance()._definitions.TryGetValue(gradientId);
}

void GradientDefinitions::UpdateTintedMaterial(const std::string& gradientId, Material& material)
{
    // An unknown name leaves the material as it was.
    if (const GradientDefinition* const gradient = GetGradient(gradientId))
        gradient->Apply(material);
}

Material& GradientDefinitions::GetTintedMaterial(const std::string& gradientId)
{
    struct TintedMaterials {
        std::map<std::string, Engine::Handle<Material>> ById;
    };
    // A new name gets an empty handle in the map. The reference is needed so that the assignment
    // below fills that entry and later calls find it.
    Engine::Handle<Material>& material = Engine::World::Current().Part<TintedMaterials>().ById[gradientId];
    if (!material) {
        // Made from the shader alone, so nothing set on the tintable material itself is passed on.
        // An unknown name gets a material too, without a gradient.
        material = Material::Create(TintableShader());
        UpdateTintedMaterial(gradientId, *material);
    }
    return *material;
}

} // namespace Client
