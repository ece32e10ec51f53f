#pragma once

#include "ClipArea.h"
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
    /// A number or vector that the vertices carry, so that things with values of their own share a draw call: where it
    /// begins in the data of a vertex, and how many numbers it has.
    struct Carried {
        int Property;
        size_t Place;
        size_t Count;
        Vector4 Default;
    };
    /// All that there is room for, when the shader leaves the vertices where they are.
    const std::vector<Carried>& CarriedValues() const { return _carried; }
    bool Carries(int property) const;

    /// Makes it the program that draws what so many shapes clip, and gives its values. Null when it has a mistake,
    /// which is logged once.
    const std::vector<Uniform>* Use(size_t clipShapes);

private:
    /// Takes what the vertices carry out of the file, and gives the lines that take its place.
    std::string CarryValues(std::string& source);

    std::string _source;
    bool _placesVertices;
    std::vector<Carried> _carried;

    /// One for each number of shapes, made when it is needed.
    struct Program {
        unsigned Name = 0;
        std::vector<Uniform> Uniforms;
    };
    std::array<Program, ClipArea::MostShapes + 1> _programs;
    bool _hasMistake = false;
    int _context = 0;
};

} // namespace Engine
