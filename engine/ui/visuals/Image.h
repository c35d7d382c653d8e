// An Image shows a sprite, whole, sliced or partly filled. Without a sprite it is a box of its colour.
#pragma once
#include "engine/ui/Sprite.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {

// FillWay is the direction in which the filled part grows. The round ones start at the top.
enum class FillWay { Right, Left, Up, Down, Clockwise, Anticlockwise };
ENUM(FillWay, Right, Left, Up, Down, Clockwise, Anticlockwise)

class Image : public Visual {
 public:
  FillWay fillWay = FillWay::Right;
  bool easesFill = false;  // The picture follows `fill` in 300 ms.
  bool keepsAspect = true;
  bool inked = false;  // A one-colour icon, coloured as a text is.
  float border = 0;    // Above 0 the sprite is sliced: this much of each side keeps its size.
  float radius = 0;
  FIELDS(Image, sprite, fill, fillWay, easesFill, keepsAspect, inked, border, radius)

  const SpritePtr& GetSprite();
  void SetSprite(SpritePtr picture);

  // The override sprite is shown instead of the sprite while there is one.
  void SetOverrideSprite(SpritePtr picture) { override_ = std::move(picture); }

  float Fill() const { return fill; }
  void SetFill(float share) { fill = Clamp01(share); }

  // SetNativeSize gives the rectangle the sprite's own size.
  void SetNativeSize();

  // LetGoIfUnseen drops a large picture that was not drawn since that frame, and returns true if the image now holds
  // none. The image reads its picture again when it is next measured or drawn.
  bool LetGoIfUnseen(int64_t sinceFrame);

  float Measure(Axis axis, float width) override;
  void Draw(Painter& painter, const Area& area) override;

 protected:
  const SpritePtr& ShownSprite() { return override_ ? override_ : GetSprite(); }

  // Call StayedInView and ShownFill once per drawing. StayedInView tells whether the image was drawn in the frame
  // before: an image that comes into view starts without easing.
  bool StayedInView();
  float ShownFill(bool stayedInView);

  void DrawSprite(Painter& painter, const Area& area, float share);

 private:
  void Keep(SpritePtr picture);

  std::string sprite;  // The sprite's path.
  float fill = 1;

  SpritePtr loaded_;
  std::string loadedPath_;
  int64_t keptFrame_ = 0;
  SpritePtr override_;
  int64_t drawnFrame_ = -2;
  float shownFill_ = 0;
};

}  // namespace engine::ui
