/*
 * Works on RGBA pictures of four bytes a pixel, top row first. CutOut recovers colour and
 * transparency from two pictures of one subject; LayBehind then asks a Shade, made by SoftShadow
 * or CastShadow, how dark each pixel is and mixes that in beneath. ToSmallPng stands apart: it
 * refines a Palette, turns pixels into indices into it and has libpng encode them.
 */
#include "tools/take-pictures/Develop.h"

#include <png.h>

#include <stdexcept>

namespace pictures::develop {

using namespace engine;

namespace {

Vec3 ColourAt(const Texture& picture, int x, int y) {
  const uint8_t* bytes = &picture.Bytes()[size_t(4 * (y * picture.Width() + x))];
  return Vec3{float(bytes[0]), float(bytes[1]), float(bytes[2])} / 255;
}

uint8_t ToByte(float share) {
  return uint8_t(RoundToInt(255 * Clamp01(share)));
}

// A Palette remembers which of its colours is the nearest to another, because most pixels have one of a few colours.
class Palette {
 public:
  // It starts with the picture's most frequent colours, which are those of its plain faces.
  explicit Palette(const std::vector<Color>& pixels) {
    // An index is stored in one byte, so 256 colours are the limit.
    constexpr size_t kMost = 256;
    std::map<uint32_t, std::pair<int, Color>> shares;
    for (const Color& pixel : pixels) {
      auto& [share, colour] = shares[KeyOf(pixel)];
      ++share, colour = pixel;
    }
    std::vector<std::pair<int, Color>> frequent;
    for (const auto& [key, share] : shares) frequent.push_back(share);
    std::ranges::stable_sort(frequent, std::greater(), &std::pair<int, Color>::first);
    for (size_t i = 0; i < std::min(frequent.size(), kMost); ++i) colours_.push_back(frequent[i].second);
  }

  const std::vector<Color>& Colours() const { return colours_; }
  void Set(std::vector<Color> colours) {
    colours_ = std::move(colours);
    // The remembered indices were found among the old colours, so they go with them.
    nearest_.clear();
  }

  // The search runs once for each key. Colours that round to the same four bytes share a key, so
  // the first one asked for decides for the others until the next Set.
  size_t Nearest(Color colour) {
    const auto [found, isNew] = nearest_.emplace(KeyOf(colour), 0);
    if (isNew) {
      const auto distance = [colour](Color other) {
        const Color away = other - colour;
        return away.r * away.r + away.g * away.g + away.b * away.b + away.a * away.a;
      };
      found->second = size_t(std::ranges::min_element(colours_, {}, distance) - colours_.begin());
    }
    return found->second;
  }

 private:
  // Red takes the highest byte: opaque red is 0xFF0000FF. ToByte clamps parts that the spreading
  // in ToSmallPng has pushed outside 0 to 255.
  static uint32_t KeyOf(Color colour) {
    uint32_t key = 0;
    for (const float part : {colour.r, colour.g, colour.b, colour.a}) key = key << 8 | ToByte(part / 255);
    return key;
  }

  std::vector<Color> colours_;
  std::unordered_map<uint32_t, size_t> nearest_;
};

}  // namespace

std::unique_ptr<Texture> Halved(const Texture& picture) {
  const int width = picture.Width() / 2, height = picture.Height() / 2;
  const size_t row = size_t(picture.Width()) * 4;
  std::vector<uint8_t> bytes;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const uint8_t* from = &picture.Bytes()[size_t(2 * y) * row + size_t(8 * x)];
      // Adding 2 rounds to the nearest: 10, 11, 11 and 11 sum to 43 and give 11 instead of 10.
      for (size_t at = 0; at < 4; ++at)
        bytes.push_back(uint8_t((from[at] + from[at + 4] + from[at + row] + from[at + row + 4] + 2) / 4));
    }
  return std::make_unique<Texture>(width, height, Texture::Format::Rgba8, bytes);
}

std::unique_ptr<Texture> CutOut(const Texture& onWhite, const Texture& onBlack) {
  std::vector<uint8_t> bytes;
  for (int y = 0; y < onBlack.Height(); ++y)
    for (int x = 0; x < onBlack.Width(); ++x) {
      const Vec3 colour = ColourAt(onBlack, x, y);
      // Before black a pixel shows colour times cover, before white the same plus 1 - cover. Green
      // values of 0.7 on white and 0.2 on black thus give a cover of 0.5, and the subject's own
      // green is 0.2 / 0.5 = 0.4.
      const float cover = Clamp01(1 - (ColourAt(onWhite, x, y).y - colour.y));
      const Vec3 solid = cover > 0 ? colour / cover : Vec3{};
      for (const float share : {solid.x, solid.y, solid.z, cover}) bytes.push_back(ToByte(share));
    }
  return std::make_unique<Texture>(onBlack.Width(), onBlack.Height(), Texture::Format::Rgba8, bytes);
}

Shade SoftShadow(Vec2 middle, Vec2 radius) {
  return [=](int x, int y) {
    constexpr float kDarkest = 0.57f;
    const Vec2 away = (Vec2{float(x), float(y)} - middle) * Vec2{1 / radius.x, 1 / radius.y};
    // The shadow is wide and flat, so it keeps its darkness for longer from left to right.
    const float left = Clamp01(1 - std::hypot(away.x * away.x * away.x, away.y));
    // The curve is level at both ends, so the shadow fades out without a hard rim.
    return kDarkest * left * left * (3 - 2 * left);
  };
}

void LayBehind(Texture& cutOut, const Shade& shade) {
  constexpr Vec3 kColour{0.09f, 0.13f, 0.28f};
  std::vector<uint8_t> bytes(cutOut.Bytes().begin(), cutOut.Bytes().end());
  for (int y = 0; y < cutOut.Height(); ++y)
    for (int x = 0; x < cutOut.Width(); ++x) {
      uint8_t* pixel = &bytes[size_t(4 * (y * cutOut.Width() + x))];
      // The shade counts only as far as the subject lets it through: cover 0.5 and shade 0.4 give
      // behind = 0.2 and a new cover of 0.7.
      const float cover = float(pixel[3]) / 255, behind = (1 - cover) * shade(x, y);
      if (behind < 0.01f) continue;
      const Vec3 colour =
          (Vec3{float(pixel[0]), float(pixel[1]), float(pixel[2])} / 255 * cover + kColour * behind) / (cover + behind);
      pixel[0] = ToByte(colour.x), pixel[1] = ToByte(colour.y), pixel[2] = ToByte(colour.z);
      pixel[3] = ToByte(cover + behind);
    }
  cutOut.Write(0, 0, cutOut.Width(), cutOut.Height(), bytes);
}

Shade CastShadow(const Texture& onWhite, const Texture& onBlack, const Texture& onGround, const Texture& bareGround) {
  return [&](int x, int y) {
    constexpr float kAlmostNothing = 0.02f;
    const float black = ColourAt(onBlack, x, y).y;
    // White minus black is the share of ground that shows through; times the bare ground it is the
    // green to expect without a shadow. If that is 0.6 and the ground adds only 0.3, the shade is
    // 0.5. Where the subject hides the ground, the shade is 0.
    const float inTheSun = (ColourAt(onWhite, x, y).y - black) * ColourAt(bareGround, x, y).y;
    return inTheSun > kAlmostNothing ? Clamp01(1 - (ColourAt(onGround, x, y).y - black) / inTheSun) : 0;
  };
}

Rect Covered(const Texture& cutOut) {
  // Pixels of lower alpha, such as soft edges and pale shadows, do not widen the rectangle.
  constexpr uint8_t kSolid = 250;
  int left = cutOut.Width(), right = 0, top = cutOut.Height(), bottom = 0;
  for (int y = 0; y < cutOut.Height(); ++y)
    for (int x = 0; x < cutOut.Width(); ++x) {
      if (cutOut.Bytes()[size_t(4 * (y * cutOut.Width() + x) + 3)] < kSolid) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = std::max(bottom, y + 1);
    }
  const Vec2 pixel{1 / float(cutOut.Width()), 1 / float(cutOut.Height())};
  // Right and bottom lie one past the last solid pixel, and y is turned to count from below: solid
  // rows 20 to 69 of 100 give y = 0.3 and height 0.5.
  return {float(left) * pixel.x, float(cutOut.Height() - bottom) * pixel.y, float(right - left) * pixel.x,
          float(bottom - top) * pixel.y};
}

// The palette is worked out by k-means. The difference between a pixel and its palette colour is spread over the
// neighbouring pixels, so that no rings show around a lamp.
std::string ToSmallPng(const Texture& picture) {
  constexpr int kRounds = 6, kEvery = 11;
  const int width = picture.Width(), count = width * picture.Height();
  std::vector<Color> pixels;
  for (int i = 0; i < count; ++i) {
    const uint8_t* bytes = &picture.Bytes()[size_t(i) * 4];
    pixels.push_back({float(bytes[0]), float(bytes[1]), float(bytes[2]), float(bytes[3])});
  }
  Palette palette(pixels);
  for (int round = 0; round < kRounds; ++round) {
    std::vector<Color> sums(palette.Colours().size(), Color{0, 0, 0, 0});
    std::vector<int> shares(sums.size());
    for (size_t i = 0; i < pixels.size(); i += kEvery) {
      const size_t entry = palette.Nearest(pixels[i]);
      sums[entry] = sums[entry] + pixels[i];
      ++shares[entry];
    }
    std::vector<Color> better = palette.Colours();
    // An entry that no sampled pixel chose keeps its colour, which avoids a division by 0.
    for (size_t i = 0; i < sums.size(); ++i)
      if (shares[i] > 0) better[i] = sums[i] * (1 / float(shares[i]));
    palette.Set(better);
  }

  std::vector<uint8_t> indices, colours;
  // Pixels change in place here, so this must follow the rounds above. A rest of 16 gives 7 to the
  // next pixel and 3, 5 and 1 to the row below, so nothing is lost except past the last pixel.
  for (int i = 0; i < count; ++i) {
    const size_t entry = palette.Nearest(pixels[size_t(i)]);
    indices.push_back(uint8_t(entry));
    const Color rest = pixels[size_t(i)] - palette.Colours()[entry];
    const auto pass = [&](int ahead, float share) {
      if (i + ahead < count) pixels[size_t(i + ahead)] = pixels[size_t(i + ahead)] + rest * share;
    };
    pass(1, 7 / 16.f), pass(width - 1, 3 / 16.f), pass(width, 5 / 16.f), pass(width + 1, 1 / 16.f);
  }
  for (const Color& colour : palette.Colours())
    for (const float part : {colour.r, colour.g, colour.b, colour.a}) colours.push_back(ToByte(part / 255));

  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width);
  image.height = png_uint_32(picture.Height());
  image.format = PNG_FORMAT_RGBA_COLORMAP;
  image.colormap_entries = png_uint_32(palette.Colours().size());
  // This is an upper bound. The write puts the true length into size, and the string is cut to it.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, indices.data(), 0, colours.data()))
    throw std::runtime_error(image.message);
  file.resize(size);
  return file;
}

}  // namespace pictures::develop
