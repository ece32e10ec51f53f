#pragma once

#include "Shader.h"

#include <map>

namespace Engine {

/// Compiles both stages of a program from one source, preceded by the shared prelude, for that number of clip shapes.
/// An error is logged and gives 0.
unsigned CompileProgram(const std::string& source, const std::string& name, size_t clipShapes);

/// The default values that the lines "#pragma default <name> <numbers>" declare.
std::map<std::string, Vector4> ReadDefaults(const std::string& source);

/// The linked program's uniforms, with the defaults of its source.
std::vector<Shader::Uniform> ReadUniforms(unsigned program, const std::string& source);

/// Sets a uniform of the program in use, with as many numbers as its type has.
void SetUniform(const Shader::Uniform& uniform, const std::array<Vector4, 4>& value);

} // namespace Engine
