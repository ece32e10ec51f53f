#include "Shader.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "GpuContext.h"
#include "GpuProgram.h"
#include "ShaderPrelude.h"

#include <GLES3/gl3.h>
#include <map>

namespace Engine {

DESCRIBE_CLASS(Shader) { }

namespace {

/// What a shader without a Place of its own does.
constexpr auto PlainPlace = "\n#ifdef VERTEX\nvec3 Place() { return Position; }\n#endif\n";

} // namespace

int PropertyId(std::string_view name)
{
    static std::map<std::string, int, std::less<>> ids;
    const auto found = ids.find(name);
    return found != ids.end() ? found->second : ids.emplace(name, int(ids.size())).first->second;
}

Shader::Shader(const std::string& source) : _placesVertices(source.find("vec3 Place()") != std::string::npos)
{
    _source = ShaderPrelude + std::string(_placesVertices ? "" : PlainPlace) + "#line 1\n" + source;
}

Shader::~Shader()
{
    if (_program && _context == GpuContext::Current())
        glDeleteProgram(_program);
}

Shader* Shader::Find(const std::string& name)
{
    return World::Current().Resources().Load<Shader>("shaders/" + name);
}

bool Shader::Use()
{
    if (_context != GpuContext::Current()) {
        _context = GpuContext::Current();
        _program = CompileProgram(_source, Path());
        _uniforms = _program ? ReadUniforms(_program, _source) : std::vector<Uniform>();
    }
    glUseProgram(_program);
    return _program != 0;
}

} // namespace Engine
