#pragma once

#include "Shader.h"

#include <map>

namespace Engine {

/// Compiles both stages of a program from one source, which the shared prelude precedes, for what so many shapes clip.
/// A mistake is logged and gives 0.
unsigned CompileProgram(const std::string& source, const std::string& name, size_t clipShapes);

/// What the lines "#pragma default <name> <numbers>" say.
std::map<std::string, Vector4> ReadDefaults(const std::string& source);

/// The values of the program that is linked, with the first values from its source.
std::vector<Shader::Uniform> ReadUniforms(unsigned program, const std::string& source);

/// Gives the program in use its value, of which it takes as much as its type has.
void SetUniform(const Shader::Uniform& uniform, const std::array<Vector4, 4>& value);

} // namespace Engine
