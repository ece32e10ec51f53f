#pragma once

#include "ClipArea.h"
#include "Engine/Core/Asset.h"
#include "Texture.h"

#include <string_view>

namespace Engine {

/// The id of a shader value's name, constant during a run.
int PropertyId(std::string_view name);

/// A GPU program, written as a file in GLSL ES 3. "ShaderPrelude.h" says what it can use and must define.
class Shader final : public Asset {
    DESCRIBED_CLASS(Shader, Asset);

public:
    explicit Shader(const std::string& source);
    ~Shader() override;

    /// The shader of that name, from "shaders/<name>"; null when there is none.
    static Shader* Find(const std::string& name);

    /// Whether it places the vertices itself. Then it gets them in the object's space. Otherwise they are placed
    /// beforehand, and items that look alike share a draw call.
    bool PlacesVertices() const { return _placesVertices; }

    /// A uniform: its location, its type and its default from the file.
    struct Uniform {
        int Property;
        int Location;
        unsigned Type;
        int Count;
        Vector4 Default;
    };
    /// A number or vector that the vertices carry, so that items with different values share a draw call: its offset in
    /// the vertex data, and its size in numbers.
    struct Carried {
        int Property;
        size_t Place;
        size_t Count;
        Vector4 Default;
    };
    /// As many as fit, when the shader doesn't place the vertices.
    const std::vector<Carried>& CarriedValues() const { return _carried; }
    bool Carries(int property) const;

    /// Makes it the program in use, for that number of clip shapes, and returns its uniforms. Null when it has an
    /// error, which is logged once.
    const std::vector<Uniform>* Use(size_t clipShapes);

private:
    /// Removes the uniforms that the vertices carry from the source, and returns the declarations that replace them.
    std::string CarryValues(std::string& source);

    std::string _source;
    bool _placesVertices;
    std::vector<Carried> _carried;

    /// Compiled for one number of clip shapes, on first use.
    struct Program {
        unsigned Name = 0;
        std::vector<Uniform> Uniforms;
    };
    std::array<Program, ClipArea::MostShapes + 1> _programs;
    bool _hasMistake = false;
    int _context = 0;
};

} // namespace Engine
