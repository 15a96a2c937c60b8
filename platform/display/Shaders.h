#pragma once

#include <string>

namespace platform {

/// OpenGL's name for a program of two shaders. Throws std::runtime_error if one can't be compiled.
unsigned linkProgram(const std::string& vertexShader, const std::string& fragmentShader);

} // namespace platform
