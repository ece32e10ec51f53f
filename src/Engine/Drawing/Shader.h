#pragma once

#include "Engine/Core/Asset.h"
#include "Texture.h"

#include <string_view>

namespace Engine {

/// The number that stands for a name of a shader's value. The same name has the same number everywhere in a run.
int PropertyId(std::string_view name);

/// A program of the graphics chip, written as a file in GLSL ES 3. "ShaderPrelude.h" tells what it finds and must
/// define.
class Shader final : public Asset {
    DESCRIBED_CLASS(Shader, Asset);

public:
    explicit Shader(const std::string& source);
    ~Shader() override;

    /// The shader of that name, from "shaders/<name>"; null when there is none.
    static Shader* Find(const std::string& name);

    /// Whether it places the vertices itself. Then it sees them in the space of what is drawn; otherwise they have been
    /// placed before and things that look alike are drawn together.
    bool PlacesVertices() const { return _placesVertices; }

    /// A value of the program: where it goes, its type and the first value from the file.
    struct Uniform {
        int Property;
        int Location;
        unsigned Type;
        int Count;
        Vector4 Default;
    };
    const std::vector<Uniform>& Uniforms() const { return _uniforms; }

    /// Makes it the program that draws. False when it has a mistake, which is logged once.
    bool Use();

private:
    std::string _source;
    bool _placesVertices;
    std::vector<Uniform> _uniforms;
    unsigned _program = 0;
    int _context = 0;
};

} // namespace Engine
