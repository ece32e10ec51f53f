/*
 * Builds a linked GLSL ES 3.00 program from one shader source and writes values to its uniforms.
 * CompileProgram compiles the same text twice, told apart by a define, and links both stages.
 * ReadUniforms then asks OpenGL which uniforms the linked program has and joins them with the
 * defaults that ReadDefaults finds in the source text. The type and location recorded there are
 * what SetUniform later relies on.
 */
#include "GpuProgram.h"

#include "Engine/Core/Log.h"
#include "Engine/Text/GlyphStore.h"
#include "ShaderPrelude.h"

#include <GLES3/gl3.h>
#include <cstring>
#include <sstream>

namespace Engine {

namespace {

void LogMistake(const std::string& name, const char* message)
{
    Log::Error("The shader \"" + name + "\" has a mistake: " + message);
}

unsigned CompileStage(unsigned stage, const std::string& source, const std::string& name)
{
    const char* start = source.c_str();
    const unsigned shader = glCreateShader(stage);
    // The null lengths tell OpenGL that the text ends at its zero byte.
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    // A stage with an error is returned all the same: linking then fails, and so CompileProgram
    // gives 0.
    if (!isCompiled) {
        char log[2048] = "";
        glGetShaderInfoLog(shader, sizeof(log), nullptr, log);
        LogMistake(name, log);
    }
    return shader;
}

} // namespace

unsigned CompileProgram(const std::string& source, const std::string& name, size_t clipShapes)
{
    std::ostringstream text;
    // The first line break ends the line "#define VERTEX" or "#define FRAGMENT" that is put in
    // front. The ".0" makes float literals of whole numbers, because GLSL ES doesn't convert
    // integers by itself.
    text << "\n#define DISTANCE_SIZE " << GlyphStore::PageSize << ".0\n#define DISTANCE_RANGE " << 2 * GlyphStore::Reach
         << ".0\n#define CLIP_SHAPES " << clipShapes << "\n"
         << SharedPrelude << source;
    // The version must be the first line of a shader, so the defines can only follow it.
    const std::string version = "#version 300 es\n#define ";
    const unsigned vertex = CompileStage(GL_VERTEX_SHADER, version + "VERTEX" + text.str(), name);
    const unsigned fragment = CompileStage(GL_FRAGMENT_SHADER, version + "FRAGMENT" + text.str(), name);
    const unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    // The stages stay attached, so OpenGL frees them together with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (isLinked)
        return program;
    char log[2048] = "";
    glGetProgramInfoLog(program, sizeof(log), nullptr, log);
    LogMistake(name, log);
    glDeleteProgram(program);
    return 0;
}

std::map<std::string, Vector4> ReadDefaults(const std::string& source)
{
    std::map<std::string, Vector4> defaults;
    std::istringstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string pragma, kind, name;
        words >> pragma >> kind >> name;
        Vector4 value;
        words >> value.X >> value.Y >> value.Z >> value.W;
        if (pragma == "#pragma" && kind == "default")
            defaults[name] = value;
    }
    return defaults;
}

std::vector<Shader::Uniform> ReadUniforms(unsigned program, const std::string& source)
{
    const std::map<std::string, Vector4> defaults = ReadDefaults(source);
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    std::vector<Shader::Uniform> uniforms;
    for (int i = 0; i < count; ++i) {
        char text[128];
        Shader::Uniform uniform {};
        glGetActiveUniform(program, unsigned(i), sizeof(text), nullptr, &uniform.Count, &uniform.Type, text);
        uniform.Location = glGetUniformLocation(program, text);
        // Arrays are called "name[0]".
        const std::string name(text, strcspn(text, "["));
        // Without its "[0]", an array has the same id as the plain name that materials use.
        uniform.Property = PropertyId(name);
        const auto found = defaults.find(name);
        if (found != defaults.end())
            uniform.Default = found->second;
        uniforms.push_back(uniform);
    }
    return uniforms;
}

void SetUniform(const Shader::Uniform& uniform, const std::array<Vector4, 4>& value)
{
    const Vector4& first = value[0];
    // Types that aren't listed, such as matrices and samplers, are left untouched.
    switch (uniform.Type) {
    case GL_INT:
    case GL_BOOL:
        glUniform1i(uniform.Location, int(first.X));
        break;
    case GL_FLOAT:
        glUniform1f(uniform.Location, first.X);
        break;
    case GL_FLOAT_VEC2:
        glUniform2f(uniform.Location, first.X, first.Y);
        break;
    case GL_FLOAT_VEC3:
        glUniform3f(uniform.Location, first.X, first.Y, first.Z);
        break;
    case GL_FLOAT_VEC4:
        // A value holds four vectors, so an array of six gets its first four, and a single vec4
        // gets one.
        glUniform4fv(uniform.Location, std::min(uniform.Count, 4), &first.X);
        break;
    default:
        break;
    }
}

} // namespace Engine
