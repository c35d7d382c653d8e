// The tooltip: a card, sized to its text, that stands at a widget or follows the mouse. Features use HoverCtrl.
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

  // Inside the parent: at the offset from its origin if locked, else at that offset from the mouse.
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

  Ref<Object> imageText;  // the body, which moves
  Ref<ui::Image> image_;
  Ref<ui::Text> text_;
  ui::SpritePtr nullSprite;
  std::optional<Vec2> fromMouse_;  // pixels, while it follows
};

struct HoverCtrl {
  static HoverView* HV();  // readies the window if need be
  static void RegistView(HoverView* view);

  // For objects on the layers "UI" and "Event". Any of the actions may be empty.
  static void AttachActions(Object* object, const Action<>& enter, const Action<>& exit, const Action<>& down);

  // Without a parent the tooltip belongs to the scene.
  static void Show(const std::string& text, ui::SpritePtr sprite, Vec2 offset, ui::Rectangle* parent, bool lockPoint);
  static void Hide();
};

}  // namespace game
