#include "engine/render/Gl.h"

#include <stdexcept>
#include <string>

namespace engine::gl {
namespace {

constexpr std::string_view kPreamble =
    "#version 300 es\n"
    "precision highp float;\n"
    "precision highp sampler2DShadow;\n"
    "#line 1\n";

void Attach(GLuint program, GLenum stage, std::string_view source) {
  const GLuint shader = glCreateShader(stage);
  const char* texts[] = {kPreamble.data(), source.data()};
  const GLint lengths[] = {static_cast<GLint>(kPreamble.size()), static_cast<GLint>(source.size())};
  glShaderSource(shader, 2, texts, lengths);
  glCompileShader(shader);

  GLint compiled = GL_FALSE;
  char complaint[2048] = "";
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  glGetShaderInfoLog(shader, sizeof complaint, nullptr, complaint);
  glAttachShader(program, shader);
  glDeleteShader(shader);  // the shader lives until the program is deleted
  if (!compiled) throw std::runtime_error(std::string("a shader does not compile: ") + complaint);
}

void Link(GLuint program) {
  glLinkProgram(program);
  GLint linked = GL_FALSE;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (linked) return;
  char complaint[2048] = "";
  glGetProgramInfoLog(program, sizeof complaint, nullptr, complaint);
  throw std::runtime_error(std::string("two shaders do not link: ") + complaint);
}

}  // namespace

Program::Program(std::string_view vertexShader, std::string_view fragmentShader) : id_(glCreateProgram()) {
  try {
    Attach(id_, GL_VERTEX_SHADER, vertexShader);
    Attach(id_, GL_FRAGMENT_SHADER, fragmentShader);
    Link(id_);
  } catch (...) {
    glDeleteProgram(id_);
    throw;
  }
}

void Attribute(GLuint location, int count, GLenum type, size_t stride, size_t offset) {
  glEnableVertexAttribArray(location);
  Repoint(location, count, type, stride, offset);
}

void Repoint(GLuint location, int count, GLenum type, size_t stride, size_t offset) {
  glVertexAttribPointer(location, count, type, type != GL_FLOAT, static_cast<GLsizei>(stride),
                        reinterpret_cast<const void*>(offset));
}

}  // namespace engine::gl
