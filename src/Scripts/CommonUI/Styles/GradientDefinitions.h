#pragma once

#include "Engine/Drawing/Material.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// Colours for effects that are drawn in shades of gray, from "UiStyles/GradientDefinitions".
class GradientDefinitions final : public Engine::DataAsset {
    DESCRIBED_CLASS(GradientDefinitions, Engine::DataAsset);

public:
    struct GradientDefinition {
        DESCRIBED_RECORD(GradientDefinition);

        // Four of each, from dark to bright; the positions go from 0 to 1.
        std::vector<Engine::Color> Colors;
        std::vector<float> Positions;

        void Apply(Engine::Material& material) const;
    };

    /// Null when there is none of that name.
    static const GradientDefinition* GetGradient(const std::string& gradientId);
    /// One for each name, for the whole run.
    static Engine::Material& GetTintedMaterial(const std::string& gradientId);
    /// Gives the material those colours, if there are any of that name.
    static void UpdateTintedMaterial(const std::string& gradientId, Engine::Material& material);
    /// For materials of one's own.
    static Engine::Shader* TintableShader() { return Instance()._tintableMaterial->GetShader(); }

private:
    static const GradientDefinitions& Instance();

    Engine::Handle<Engine::Material> _tintableMaterial;
    Support::IndexedDictionary<std::string, GradientDefinition> _definitions;
};

} // namespace Client
