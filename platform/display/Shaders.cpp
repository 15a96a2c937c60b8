/*
 * Compiles a vertex and a fragment shader and links them into one OpenGL program, which the caller
 * then owns. A context has to be current.
 */
#include "platform/display/Shaders.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace platform {

namespace {
GLuint compiled(GLenum kind, const std::string& text) {
    const GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    std::string why(4096, ' ');
    glGetShaderInfoLog(shader, static_cast<GLsizei>(why.size()), nullptr, why.data());
    throw std::runtime_error("a shader can't be compiled: " + why);
}
} // namespace

unsigned linkProgram(const std::string& vertexShader, const std::string& fragmentShader) {
    const GLuint program = glCreateProgram();
    for (const GLuint shader :
         {compiled(GL_VERTEX_SHADER, vertexShader), compiled(GL_FRAGMENT_SHADER, fragmentShader)}) {
        glAttachShader(program, shader);
        // Only marks it: a shader lives on while it is attached to a program, and goes when that
        // program is deleted.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    return program;
}

} // namespace platform
