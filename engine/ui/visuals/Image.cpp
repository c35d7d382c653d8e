/*
 * An image's picture is loaded when first asked for, then drawn sliced, or whole and cut to its
 * fill. GetSprite reloads when the path differs from the loaded one, and Keep enters large
 * pictures in the world's LargePictures. That list lets unseen ones go by clearing both picture
 * and loaded path, so the next GetSprite reads anew.
 */
#include "engine/ui/visuals/Image.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {
namespace {

constexpr float kFillEasing = 12;  // Per second: after 300 ms, 3% of the way is left.

Area Fitted(const Area& area, Vec2 aspect) {
  // The smaller scale wins: a square sprite in an area of 200 by 100 becomes 100 by 100, centred.
  const Vec2 half = aspect * (std::min(area.Size().x / aspect.x, area.Size().y / aspect.y) / 2);
  return {area.Center() - half, area.Center() + half};
}

// LargePictures has the images that hold large pictures. Now and then it lets go of those that were out of view all the
// time since it last looked, so a window that is soon opened again need not read its picture anew.
class LargePictures {
 public:
  LargePictures() { World::Current().At(Stage::Layout, Act<&LargePictures::OnFrame>(this)); }

  void Add(Image& image) {
    if (std::ranges::find(holders_, &image, &Ref<Image>::Get) == holders_.end()) holders_.push_back(&image);
  }

 private:
  static constexpr int64_t kInterval = 600;

  void OnFrame() {
    const int64_t now = Clock::FrameNumber();
    if (now % kInterval != 0) return;
    // At frame 1200 this asks for pictures unseen since frame 600. Images that are gone or hold
    // none leave the list; Keep enters them again.
    std::erase_if(holders_, [=](const Ref<Image>& image) { return !image || image->LetGoIfUnseen(now - kInterval); });
    Sprite::ForgetUnused();
  }

  std::vector<Ref<Image>> holders_;
};

}  // namespace

const SpritePtr& Image::GetSprite() {
  // The path is remembered whatever Load returns, so a picture that failed is not asked for at
  // each drawing.
  if (sprite != loadedPath_) {
    loadedPath_ = sprite;
    Keep(sprite.empty() ? nullptr : Sprite::Load(sprite));
  }
  return loaded_;
}

void Image::Keep(SpritePtr picture) {
  loaded_ = std::move(picture);
  // Counts as being seen, so a picture just loaded is not dropped before its first drawing.
  keptFrame_ = Clock::FrameNumber();
  if (loaded_ && loaded_->IsLarge()) PerWorld<LargePictures>().Add(*this);
}

bool Image::LetGoIfUnseen(int64_t sinceFrame) {
  // A picture without a path could not be read again, so the image keeps it and merely leaves the
  // list.
  if (!loaded_ || !loaded_->IsLarge() || loaded_->path.empty()) return true;
  if (std::max(drawnFrame_, keptFrame_) >= sinceFrame) return false;
  loaded_ = nullptr;
  loadedPath_.clear();
  return true;
}

void Image::SetSprite(SpritePtr picture) {
  if (GetSprite() == picture) return;
  // Both paths change together; otherwise GetSprite would load by path and replace the picture
  // given here.
  sprite = loadedPath_ = picture ? picture->path : "";
  Keep(std::move(picture));
  Box().MarkChanged();
}

void Image::SetNativeSize() {
  if (const SpritePtr& shown = ShownSprite()) Box().SetSize(shown->size);
}

float Image::Measure(Axis axis, float /*width*/) {
  return GetSprite() ? On(GetSprite()->size, axis) : 0;
}

void Image::Draw(Painter& painter, const Area& area) {
  const float share = ShownFill(StayedInView());
  if (ShownSprite()) return DrawSprite(painter, area, share);
  if (inked || !sprite.empty()) return;  // An icon that is missing, or not chosen yet, shows nothing.
  const Color tint = color * CrossFade();
  painter.Box(area, {.top = tint, .bottom = tint, .radius = radius}, CutFor(fillWay, share));
}

bool Image::StayedInView() {
  // Drawn in frame 99 and now in 100 gives true. The initial -2 makes the first drawing false,
  // even in frame 0.
  return std::exchange(drawnFrame_, Clock::FrameNumber()) + 1 >= Clock::FrameNumber();
}

float Image::ShownFill(bool stayedInView) {
  // The exponential makes the easing independent of the frame rate: at 60 frames a second a step
  // covers about 18% of the way. Out of view the step is 1, a jump.
  const float step = easesFill && stayedInView ? 1 - std::exp(-kFillEasing * Clock::UnscaledDelta()) : 1;
  shownFill_ = Lerp(shownFill_, Clamp01(fill), step);
  if (std::abs(shownFill_ - fill) < 1e-3f) shownFill_ = Clamp01(fill);
  return shownFill_;
}

void Image::DrawSprite(Painter& painter, const Area& area, float share) {
  if (area.IsEmpty() || !painter.MaySee(area)) return;
  const Sprite& shown = *ShownSprite();
  const Color own = inked ? painter.brush.InkFor(color) : color.WithAlpha(color.a * painter.brush.dim);
  const Color tint = own * CrossFade();
  if (border > 0) {
    const Vec2 borderShare{border / shown.size.x, border / shown.size.y};
    // A sliced sprite ends here: share, radius and keepsAspect have no effect on it.
    return painter.Sliced(area, painter.PartFor(shown, shown.size, inked), border, borderShare, tint);
  }
  const Area place = keepsAspect ? Fitted(area, shown.size) : area;
  painter.Textured(place, painter.PartFor(shown, place.Size(), inked), tint, radius, CutFor(fillWay, share));
}

TYPES(Image, FillWay, Align);

}  // namespace engine::ui
