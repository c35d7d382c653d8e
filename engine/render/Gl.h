// Gl.h has OpenGL ES 3 and owners for its objects. Include it in source files only; all of it needs a current context.
#pragma once
#include <epoxy/gl.h>

#include <string_view>

namespace engine::gl {

// A Program is a linked pair of shaders. The version line and the precisions are put in front of both; errors throw.
class Program {
 public:
  Program(std::string_view vertexShader, std::string_view fragmentShader);
  Program(const Program&) = delete;
  ~Program() { glDeleteProgram(id_); }

  void Use() const { glUseProgram(id_); }
  GLint Uniform(const char* name) const { return glGetUniformLocation(id_, name); }

 private:
  GLuint id_ = 0;
};

class Buffer {
 public:
  Buffer() { glGenBuffers(1, &id_); }
  Buffer(const Buffer&) = delete;
  ~Buffer() { glDeleteBuffers(1, &id_); }

  void Bind(GLenum target) const { glBindBuffer(target, id_); }
  void BindAsUniforms() const { glBindBufferBase(GL_UNIFORM_BUFFER, 0, id_); }

  // Fill binds the buffer and replaces its content by that of a vector or span.
  template <class List>
  void Fill(GLenum target, const List& list, GLenum usage = GL_STREAM_DRAW) const {
    Bind(target);
    glBufferData(target, static_cast<GLsizeiptr>(list.size() * sizeof(list[0])), list.data(), usage);
  }

 private:
  GLuint id_ = 0;
};

class VertexArray {
 public:
  VertexArray() { glGenVertexArrays(1, &id_); }
  VertexArray(const VertexArray&) = delete;
  ~VertexArray() { glDeleteVertexArrays(1, &id_); }

  void Bind() const { glBindVertexArray(id_); }

 private:
  GLuint id_ = 0;
};

// Attribute feeds a shader input from the bound array buffer. Bytes arrive as 0 to 1, signed ones as -1 to 1.
void Attribute(GLuint location, int count, GLenum type, size_t stride, size_t offset);
// Repoint only moves an input that is fed already.
void Repoint(GLuint location, int count, GLenum type, size_t stride, size_t offset);

}  // namespace engine::gl
