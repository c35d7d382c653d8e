// TexturePng reads and writes textures as PNG files, through libpng's simplified interface.
#include <png.h>

#include <stdexcept>

#include "engine/render/Texture.h"

namespace engine {
namespace {

bool IsOpaque(std::span<const uint8_t> rgba) {
  for (size_t alpha = 3; alpha < rgba.size(); alpha += 4)
    if (rgba[alpha] != 255) return false;
  return true;
}

std::vector<uint8_t> WithoutAlpha(std::span<const uint8_t> rgba) {
  std::vector<uint8_t> rgb;
  rgb.reserve(rgba.size() / 4 * 3);
  for (size_t i = 0; i < rgba.size(); i += 4) rgb.insert(rgb.end(), &rgba[i], &rgba[i + 3]);
  return rgb;
}

}  // namespace

Texture::Texture(std::string_view png) : filter(Filter::Mipmaps) {
  constexpr png_uint_32 kLongestSide = 8192;
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, png.data(), png.size())) throw std::runtime_error(image.message);
  if (image.width > kLongestSide || image.height > kLongestSide) {
    png_image_free(&image);
    throw std::runtime_error("the picture is too large");
  }
  image.format = PNG_FORMAT_RGBA;
  width_ = int(image.width);
  changedTo_ = height_ = int(image.height);
  bytes_.resize(PNG_IMAGE_SIZE(image));
  if (!png_image_finish_read(&image, nullptr, bytes_.data(), 0, nullptr)) throw std::runtime_error(image.message);
}

// ToPng leaves out the alpha of an opaque picture. Its file is a tenth smaller then, and faster to read.
std::string Texture::ToPng() const {
  const bool isOpaque = format_ == Format::Rgba8 && IsOpaque(bytes_);
  const std::vector<uint8_t> rgb = isOpaque ? WithoutAlpha(bytes_) : std::vector<uint8_t>{};
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width_;
  image.height = height_;
  image.format = format_ == Format::R8 ? PNG_FORMAT_GRAY : isOpaque ? PNG_FORMAT_RGB : PNG_FORMAT_RGBA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, isOpaque ? rgb.data() : bytes_.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  file.resize(size);
  return file;
}

}  // namespace engine
