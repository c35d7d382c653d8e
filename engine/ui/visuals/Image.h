// Shows a sprite, whole, sliced or partly filled. Without a sprite it is a box of its colour.
#pragma once
#include "engine/ui/Sprite.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {

// Which way the filled part grows. The round ones start at the top.
enum class FillWay { Right, Left, Up, Down, Clockwise, Anticlockwise };
ENUM(FillWay, Right, Left, Up, Down, Clockwise, Anticlockwise)

class Image : public Visual {
 public:
  FillWay fillWay = FillWay::Right;
  bool easesFill = false;  // What is shown follows the fill in 300 ms.
  bool keepsAspect = true;
  bool inked = false;  // A one-colour icon, coloured as a text is.
  float border = 0;    // Above 0 the sprite is sliced: so much of each side keeps its size.
  float radius = 0;
  FIELDS(Image, sprite, fill, fillWay, easesFill, keepsAspect, inked, border, radius)

  const SpritePtr& GetSprite();
  void SetSprite(SpritePtr picture);

  // Shown instead of the sprite while there is one.
  void SetOverrideSprite(SpritePtr picture) { override_ = std::move(picture); }

  float Fill() const { return fill; }
  void SetFill(float share) { fill = Clamp01(share); }

  // Gives the rectangle the sprite's own size.
  void SetNativeSize();

  float Measure(Axis axis, float width) override;
  void Draw(Painter& painter, const Area& area) override;

 protected:
  const SpritePtr& ShownSprite() { return override_ ? override_ : GetSprite(); }

  // To be asked once per drawing. They go by whether it was drawn in the frame before: what comes into view starts at
  // rest.
  bool StayedInView();
  float ShownFill(bool stayedInView);

  void DrawSprite(Painter& painter, const Area& area, float share);

 private:
  std::string sprite;  // Its path.
  float fill = 1;

  SpritePtr loaded_;
  std::string loadedPath_;
  SpritePtr override_;
  int64_t drawnFrame_ = -2;
  float shownFill_ = 0;
};

}  // namespace engine::ui
