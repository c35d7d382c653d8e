// SceneText shows words in the scene, on a sign or over a head, centred on their object. Tags work as in a Text.
#pragma once

#include "engine/render/SpriteRenderer.h"

namespace engine::ui {

class SceneText final : public Renderer {
 public:
  std::string text;
  float size = 0.5f;  // in metres
  bool bold = true;
  Facing facing = Facing::Camera;
  FIELDS(SceneText, text, size, bold, facing)

  void Submit(SceneList& list) override;

 private:
  // A PlacedGlyph is measured in font sizes from the middle of the text.
  struct PlacedGlyph {
    Rect place{};
    std::optional<Color> colour{};  // of its tag
    const Texture* picture = nullptr;
    Rect uv{};
  };

  void LayOut();

  std::pair<std::string, bool> laidOut_;  // text and weight
  std::vector<PlacedGlyph> glyphs_;
};

}  // namespace engine::ui
