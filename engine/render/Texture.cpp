#include "engine/render/Texture.h"

#include <algorithm>
#include <stdexcept>

#include "engine/render/Gl.h"

namespace engine {

Texture::Texture(int width, int height, OnCardOnly) : width_(width), height_(height) {
  if (width < 1 || height < 1) throw std::invalid_argument("a texture needs at least one pixel");
}

Texture::Texture(int width, int height, Format format, std::span<const uint8_t> bytes)
    : Texture(width, height, OnCardOnly()) {
  format_ = format;
  changedTo_ = height;
  bytes_.resize(RowSize(width) * height);
  if (!bytes.empty()) Write(0, 0, width, height, bytes);
}

Texture::~Texture() {
  if (id_) glDeleteTextures(1, &id_);
}

void Texture::Write(int x, int y, int width, int height, std::span<const uint8_t> bytes) {
  const bool inside = x >= 0 && y >= 0 && width >= 0 && height >= 0 && width <= width_ - x && height <= height_ - y;
  if (!inside || bytes.size() != RowSize(width) * height) throw std::invalid_argument("pixels do not fit the texture");
  for (int row = 0; row < height; ++row) {
    std::copy_n(bytes.data() + row * RowSize(width), RowSize(width),
                bytes_.data() + (y + row) * RowSize(width_) + RowSize(x));
  }
  changedFrom_ = std::min(changedFrom_, y);
  changedTo_ = std::max(changedTo_, y + height);
}

unsigned Texture::Bind(int unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  if (!id_) Create();
  glBindTexture(GL_TEXTURE_2D, id_);
  if (changedFrom_ < changedTo_) SendChangedRows();
  return id_;
}

void Texture::Create() const {
  glGenTextures(1, &id_);
  glBindTexture(GL_TEXTURE_2D, id_);
  const bool grey = format_ == Format::R8;
  glTexImage2D(GL_TEXTURE_2D, 0, grey ? GL_R8 : GL_RGBA8, width_, height_, 0, grey ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
               nullptr);
  const GLint enlarge = filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR;
  const GLint wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, enlarge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter == Filter::Mipmaps ? GL_LINEAR_MIPMAP_LINEAR : enlarge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

void Texture::SendChangedRows() const {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom_, width_, changedTo_ - changedFrom_,
                  format_ == Format::R8 ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                  bytes_.data() + changedFrom_ * RowSize(width_));
  if (filter == Filter::Mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
  changedFrom_ = height_;
  changedTo_ = 0;
}

}  // namespace engine
