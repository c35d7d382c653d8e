#include "game/battle/vision/VeilPicture.h"

namespace game {
namespace {

constexpr int kMarginCells = 4;   // around the seen cells, for the blur, and for what is still fading
constexpr float kVeilSpeed = 10;  // how fast a pixel fades: the share in a second

// The 4 x 4 pixels of 2 x 2 cells, by which of the cells are seen: 1 and 2 are in the first row, 4 and 8 in the second.
constexpr std::string_view kCornerPatterns[] = {
    "................", "FH..H...........", "..HF...H........", "FFFFFFFF........",
    "........H...FH..", "FF..FF..FF..FF..", "..HF...HH...FH..", "FFFFFFFFFFFHFFH.",
    "...........H..HF", "FH..H......H..HF", "..FF..FF..FF..FF", "FFFFFFFFHFFF.HFF",
    "........FFFFFFFF", "FFH.FFFHFFFFFFFF", ".HFFHFFFFFFFFFFF", "FFFFFFFFFFFFFFFF"};
// clang-format on

}  // namespace

std::shared_ptr<const Texture> VeilPicture::Paint(std::span<const uint8_t> mask, Int2 centre, int radius) {
  if (!texture_) texture_ = std::make_shared<Texture>(2 * maskSize_.x, 2 * maskSize_.y, Texture::Format::R8);
  float share = float(Clock::RealTime() - std::exchange(paintedAt_, Clock::RealTime())) * kVeilSpeed;
  if (std::exchange(stale_, false)) {
    const int reach = radius + kMarginCells;
    const auto toPixel = [](int cell, int cells) { return std::clamp(cell, 0, cells) / 2 * 4; };
    const Int2 low{toPixel(centre.x - reach, maskSize_.x), toPixel(centre.y - reach, maskSize_.y)};
    // After a jump through a portal, nothing of the old picture may stay.
    if (std::abs(low.x - low_.x) + std::abs(low.y - low_.y) > 2 * kMarginCells) {
      std::ranges::fill(wanted_, 0);
      Approach(share = 1);
    }
    low_ = low;
    size_ = Int2{toPixel(centre.x + reach + 2, maskSize_.x), toPixel(centre.y + reach + 2, maskSize_.y)} - low;
    setHQXColor(mask);
    Blur({1, 0});
    Blur({0, 1});
  }
  Approach(share);
  return texture_;
}

void VeilPicture::setHQXColor(std::span<const uint8_t> mask) {
  wanted_.resize(size_t(size_.x * size_.y));
  for (int y = 0; y < size_.y; ++y) {
    for (int x = 0; x < size_.x; ++x) {
      const uint8_t* block = &mask[size_t((low_.x + x) / 4 * 2 + (low_.y + y) / 4 * 2 * maskSize_.x)];
      const int type =
          bool(block[0]) + 2 * bool(block[1]) + 4 * bool(block[maskSize_.x]) + 8 * bool(block[maskSize_.x + 1]);
      const char pixel = kCornerPatterns[type][size_t(x % 4 + y % 4 * 4)];
      wanted_[size_t(x + y * size_.x)] = pixel == 'F' ? 255 : pixel == 'H' ? 200 : 0;
    }
  }
}

void VeilPicture::Blur(Int2 axis) {
  constexpr int kWeights[] = {1, 4, 6, 4, 1};
  const std::vector<uint8_t> sharp = wanted_;
  for (int y = 0; y < size_.y; ++y) {
    for (int x = 0; x < size_.x; ++x) {
      int sum = 0;
      for (int tap = -2; tap <= 2; ++tap)
        sum += kWeights[tap + 2] * sharp[size_t(std::clamp(x + tap * axis.x, 0, size_.x - 1) +
                                                std::clamp(y + tap * axis.y, 0, size_.y - 1) * size_.x)];
      wanted_[size_t(x + y * size_.x)] = uint8_t(sum / 16);
    }
  }
}

void VeilPicture::Approach(float share) {
  shown_.resize(wanted_.size());
  const std::span<const uint8_t> before = texture_->Bytes();
  for (size_t i = 0; i < shown_.size(); ++i) {
    const int was = before[size_t(low_.x + int(i) % size_.x + (low_.y + int(i) / size_.x) * texture_->Width())];
    shown_[i] = uint8_t(RoundToInt(Lerp(float(was), float(wanted_[i]), share)));
  }
  texture_->Write(low_.x, low_.y, size_.x, size_.y, shown_);
}

}  // namespace game
