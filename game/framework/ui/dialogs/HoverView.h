// HoverView is the tooltip: a card, sized to its text, that stands at a widget or follows the mouse. Other code uses
// HoverCtrl.
#pragma once

#include <string>

#include "game/framework/ui/UIPanel.h"

namespace engine::ui {
class Image;
class Rectangle;
class Text;
}  // namespace engine::ui

namespace game {

class HoverView : public UIPanel {
 public:
  FIELDS(HoverView)

  // ShowViewOnUI shows the card inside `parent`: at `offset` from the parent's origin if `lockPoint`, otherwise at
  // `offset` from the mouse.
  void ShowViewOnUI(const std::string& text, ui::SpritePtr sprite, Vec2 offset, ui::Rectangle* parent, bool lockPoint);
  void ShowViewOnWorld(const std::string& text, ui::SpritePtr sprite, Vec2 offset);
  void HideView();

  PanelTables Tables() override;
  void Initial() override;
  void Delete() override;
  void OnCreated() override;
  void OnFrame() override;

 private:
  void Present(const std::string& text, ui::SpritePtr sprite, Object& parent, std::optional<Vec2> fromMouse);
  void UpdateImageText(const std::string& text, ui::SpritePtr sprite);

  Ref<Object> imageText;  // the card, which moves
  Ref<ui::Image> image_;
  Ref<ui::Text> text_;
  ui::SpritePtr nullSprite;
  std::optional<Vec2> fromMouse_;  // pixels; empty unless the card follows the mouse
};

struct HoverCtrl {
  static HoverView* HV();  // loads the window if necessary
  static void RegistView(HoverView* view);

  // AttachActions is for objects on the layers "UI" and "Event". Any of the actions may be empty.
  static void AttachActions(Object* object, const Action<>& enter, const Action<>& exit, const Action<>& down);

  // Without a `parent` the tooltip belongs to the scene.
  static void Show(const std::string& text, ui::SpritePtr sprite, Vec2 offset, ui::Rectangle* parent, bool lockPoint);
  static void Hide();
};

}  // namespace game
