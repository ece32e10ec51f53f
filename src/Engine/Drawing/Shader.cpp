/*
 * Builds shader sources and compiles them when they are first used. Unless the shader places its
 * vertices itself, the constructor turns simple uniforms into values that travel with the
 * vertices, as far as the vertex data has room. Use then keeps one program for each number of clip
 * shapes and compiles it on demand. Programs belong to a context, so a change of context starts
 * them afresh.
 */
#include "Shader.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "GpuContext.h"
#include "GpuProgram.h"
#include "Mesh.h"
#include "ShaderPrelude.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <map>
#include <mutex>
#include <sstream>

namespace Engine {

DESCRIBE_CLASS(Shader) { }

namespace {

/// The numbers of a vertex's data. They are free for uniforms unless the shader moves vertices.
constexpr const char* DataNames[] = {"Uv1.x", "Uv1.y", "Uv2.x", "Uv2.y", "Uv3.x", "Uv3.y", "Normal.x", "Normal.y",
    "Normal.z", "Tangent.x", "Tangent.y", "Tangent.z", "Tangent.w"};
// The names must match the floats of VertexData in number, because CarryValues hands them out one
// by one.
static_assert(sizeof(VertexData) == std::size(DataNames) * sizeof(float));

const std::map<std::string, size_t, std::less<>> NumbersOfTypes
    = {{"int", 1}, {"float", 1}, {"vec2", 2}, {"vec3", 3}, {"vec4", 4}};

} // namespace

int PropertyId(std::string_view name)
{
    // Ids count up from 0 in the order of the first requests and stay the same while the program
    // runs.
    static std::map<std::string, int, std::less<>> ids;
    static std::mutex lock;
    const std::lock_guard guard(lock);
    const auto found = ids.find(name);
    return found != ids.end() ? found->second : ids.emplace(name, int(ids.size())).first->second;
}

// The exact text "vec3 Place()" decides, so another spacing is not recognised.
Shader::Shader(const std::string& source) : _placesVertices(source.find("vec3 Place()") != std::string::npos)
{
    std::string own = source;
    const std::string carried = _placesVertices ? "" : CarryValues(own);
    _source = ShaderPrelude + carried + "#line 1\n" + own;
}

std::string Shader::CarryValues(std::string& source)
{
    std::map<std::string, Vector4> defaults = ReadDefaults(source);
    std::istringstream lines(std::exchange(source, ""));
    std::string values, place;
    size_t used = 0;
    // The loop's last part also runs after a continue, so lines that are skipped unchanged return
    // to the source.
    for (std::string line; std::getline(lines, line); source += line + "\n") {
        std::istringstream words(line);
        std::string kind, type, name;
        words >> kind >> type >> name;
        const auto numbers = NumbersOfTypes.find(type);
        const bool isArray = name.ends_with("];");
        if (kind != "uniform" || numbers == NumbersOfTypes.end() || !name.ends_with(';') || isArray)
            continue;
        name.pop_back();
        // Both stages may declare it.
        const bool isKnown = Carries(PropertyId(name));
        // A uniform that does not fit stays an ordinary one, while a smaller one after it may
        // still fit.
        if (!isKnown && used + numbers->second > std::size(DataNames))
            continue;
        // The emptied line keeps its line break, so that line numbers in compiler messages still
        // match the shader's file.
        line.clear();
        if (isKnown)
            continue;
        _carried.push_back({PropertyId(name), used, numbers->second, defaults[name]});
        // For "uniform vec2 Shift;" followed by "uniform float Glow;", Place gets "Shift =
        // vec2(Uv1.x, Uv1.y); Glow = float(Uv2.x); ".
        values += "flat SHARED " + type + " " + name + ";\n";
        place += name + " = " + type + "(";
        for (size_t i = 0; i < numbers->second; ++i)
            place += std::string(i ? ", " : "") + DataNames[used++];
        place += "); ";
    }
    return "\n" + values + "#ifdef VERTEX\nvec3 Place() { " + place + "return Position; }\n#endif\n";
}

bool Shader::Carries(int property) const
{
    return std::any_of(
        _carried.begin(), _carried.end(), [=](const Carried& value) { return value.Property == property; });
}

Shader::~Shader()
{
    if (!_context || _context != GpuContext::Current())
        return;
    // OpenGL ignores the name 0 of programs that were not compiled.
    for (const Program& program : _programs)
        glDeleteProgram(program.Name);
}

Shader* Shader::Find(const std::string& name)
{
    return World::Current().Resources().Load<Shader>("shaders/" + name);
}

const std::vector<Shader::Uniform>* Shader::Use(size_t clipShapes)
{
    if (_context != GpuContext::Current()) {
        _context = GpuContext::Current();
        _programs = {};
        _hasMistake = false;
    }
    Program& program = _programs[clipShapes];
    // One mistake stops compiling for all numbers of clip shapes until the context changes, which
    // avoids a new attempt at each use. Programs that were compiled before it still work.
    if (!program.Name && !_hasMistake) {
        program.Name = CompileProgram(_source, Path(), clipShapes);
        _hasMistake = !program.Name;
        if (program.Name)
            program.Uniforms = ReadUniforms(program.Name, _source);
    }
    // After a mistake this selects program 0, and the null result tells the caller that there is
    // nothing to draw with.
    glUseProgram(program.Name);
    return program.Name ? &program.Uniforms : nullptr;
}

} // namespace Engine
