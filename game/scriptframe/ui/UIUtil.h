// Finding objects and widgets below an object, and fitting a design's size to the screen.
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
  // The theme's parts put their children into nodes of their own, whose names end in "_n": a path may leave those out.
  static Object* FindTrans(Object* trans, std::string_view path);
  static Object* GetChild(Object* trans, int index) { return trans ? &trans->Child(index) : nullptr; }

  // On the object at the path, or else on the first one below it that has one.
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

  // 0 to match the width, 1 the height: whichever keeps the whole design on screen.
  static float MatchCanvasScaler(Vec2 resolution);
  // The viewport that shows the design in its own proportions, centred.
  static Rect MatchCameraRect(Vec2 resolution);
};

}  // namespace game::scriptframe
