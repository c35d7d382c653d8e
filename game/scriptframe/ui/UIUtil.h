// UIUtil finds objects and widgets below an object, and fits a design's size to the screen.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Button;
class Image;
class InputField;
class ScrollView;
class Slider;
class Text;
}  // namespace engine::ui

namespace game::scriptframe {

struct UIUtil {
  // FindTrans may skip nodes whose names end in "_n": the theme's parts put their children into such nodes of their
  // own.
  static Object* FindTrans(Object* trans, std::string_view path);
  static Object* GetChild(Object* trans, int index) { return trans ? &trans->Child(index) : nullptr; }

  // FindComponent looks on the object at the path, and else takes the first component below it.
  template <class T>
  static T* FindComponent(Object* trans, std::string_view path = {}) {
    const Object* found = FindTrans(trans, path);
    return found ? found->GetBelow<T>(Inactive::Include) : nullptr;
  }
  static Component* FindComponent(Object* trans, std::string_view ctype, std::string_view path);

  static ui::Text* FindText(Object* trans, std::string_view path = {});
  static ui::Image* FindImage(Object* trans, std::string_view path = {});
  static ui::Button* FindButton(Object* trans, std::string_view path = {});
  static ui::InputField* FindInput(Object* trans, std::string_view path = {});
  static ui::Slider* FindSlider(Object* trans, std::string_view path = {});
  static ui::ScrollView* FindScrollRect(Object* trans, std::string_view path = {});

  // MatchCanvasScaler returns 0 to match the width, or 1 to match the height: the one that keeps the whole design on
  // screen.
  static float MatchCanvasScaler(Vec2 resolution);
  // MatchCameraRect returns the viewport that shows the design in its own proportions, centred.
  static Rect MatchCameraRect(Vec2 resolution);
};

}  // namespace game::scriptframe
