// A Texture is an 8-bit picture. It keeps its bytes and sends them to the graphics card when it is drawn with, so it
// can be made and changed where nothing is ever drawn. The first row, a file's top one, is at v = 0.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture {
 public:
  enum class Format { R8 = 1, Rgba8 = 4 };  // the value is the size of a pixel
  enum class Filter { Nearest, Linear, Mipmaps };

  // Without bytes the texture is all zero. Bytes of the wrong length throw, here and in Write.
  Texture(int width, int height, Format format = Format::Rgba8, std::span<const uint8_t> bytes = {});
  // A texture that is OnCardOnly is drawn into: it has bytes on the graphics card only.
  struct OnCardOnly {};
  Texture(int width, int height, OnCardOnly);
  // Resources loads textures from PNG files. Bytes that are no PNG throw.
  static constexpr std::string_view kExtension = ".png";
  explicit Texture(std::string_view png);
  Texture(const Texture&) = delete;
  ~Texture();

  int Width() const { return width_; }
  int Height() const { return height_; }
  Format PixelFormat() const { return format_; }
  std::span<const uint8_t> Bytes() const { return bytes_; }

  std::string ToPng() const;

  // Write replaces a rectangle by tightly packed rows.
  void Write(int x, int y, int width, int height, std::span<const uint8_t> bytes);

  // Bind needs a context. It returns OpenGL's name for the texture.
  unsigned Bind(int unit = 0) const;

  // `filter` and `repeats` are read when the texture is first bound.
  Filter filter = Filter::Linear;
  bool repeats = false;

 private:
  void Create() const;
  void SendChangedRows() const;
  size_t RowSize(int width) const { return static_cast<size_t>(width) * static_cast<size_t>(format_); }

  int width_ = 0;
  int height_ = 0;
  Format format_ = Format::Rgba8;
  std::vector<uint8_t> bytes_;
  mutable unsigned id_ = 0;
  mutable int changedFrom_ = 0;
  mutable int changedTo_ = 0;
};

}  // namespace engine
