/*
 * Looks up objects and widgets by path for UI code and scripts, and fits a design's size to the
 * screen. Each typed finder resolves its path through FindTrans and then searches from the object
 * found. A null start or an unknown path gives null all the way up, so callers test only the last
 * result.
 */
#include "game/scriptframe/ui/UIUtil.h"

#include "engine/ui/Widgets.h"

namespace game::scriptframe {
namespace {

const bool kUIUtilExposed =
    script::Expose<&UIUtil::FindTrans, &UIUtil::GetChild,
                   static_cast<Component* (*)(Object*, std::string_view, std::string_view)>(&UIUtil::FindComponent),
                   &UIUtil::FindText, &UIUtil::FindImage, &UIUtil::FindButton, &UIUtil::FindInput, &UIUtil::FindSlider,
                   &UIUtil::FindScrollRect, &UIUtil::MatchCanvasScaler, &UIUtil::MatchCameraRect>();

}  // namespace

// The direct path wins. Otherwise the search goes down, depth first, only through children with an
// empty name or one ending in "_n": "Title" is found inside "body_n", but not inside "body".
Object* UIUtil::FindTrans(Object* trans, std::string_view path) {
  if (!trans) return nullptr;
  if (Object* found = trans->FindChild(path)) return found;
  for (Object* child : trans->Children()) {
    const bool isInBetween = child->name.empty() || child->name.ends_with("_n");  // a row, or a group for the layout
    Object* found = isInBetween ? FindTrans(child, path) : nullptr;
    if (found) return found;
  }
  return nullptr;
}

Component* UIUtil::FindComponent(Object* trans, std::string_view ctype, std::string_view path) {
  const Object* found = FindTrans(trans, path);
  if (!found) return nullptr;
  if (Component* own = found->Get(ctype)) return own;
  // One child's whole branch is searched before the next child, so a deep match in the first beats
  // a shallow one in the second.
  for (Object* child : found->Children())
    if (Component* below = FindComponent(child, ctype, {})) return below;
  return nullptr;
}

ui::Text* UIUtil::FindText(Object* trans, std::string_view path) {
  return FindComponent<ui::Text>(trans, path);
}

ui::Image* UIUtil::FindImage(Object* trans, std::string_view path) {
  return FindComponent<ui::Image>(trans, path);
}

ui::Button* UIUtil::FindButton(Object* trans, std::string_view path) {
  return FindComponent<ui::Button>(trans, path);
}

ui::InputField* UIUtil::FindInput(Object* trans, std::string_view path) {
  return FindComponent<ui::InputField>(trans, path);
}

ui::Slider* UIUtil::FindSlider(Object* trans, std::string_view path) {
  return FindComponent<ui::Slider>(trans, path);
}

ui::ScrollView* UIUtil::FindScrollRect(Object* trans, std::string_view path) {
  return FindComponent<ui::ScrollView>(trans, path);
}

float UIUtil::MatchCanvasScaler(Vec2 resolution) {
  const Vec2 screen = ui::ScreenSize();
  // A 1920x1080 design on a 2400x1080 screen compares 0.5625 with 0.45 and gives 1. On 1024x768 it
  // compares with 0.75 and gives 0.
  return resolution.y / resolution.x > screen.y / screen.x ? 1 : 0;
}

Rect UIUtil::MatchCameraRect(Vec2 resolution) {
  const Vec2 screen = ui::ScreenSize();
  // The width the design takes at full screen height, as a share of the screen's. 1920x1080 on
  // 2400x1080 gives 0.8, hence {0.1, 0, 0.8, 1}; on 1024x768 it gives 1.333, hence {0, 0.125, 1,
  // 0.75}.
  const float widthShare = resolution.x * screen.y / (screen.x * resolution.y);
  if (widthShare < 1) return {(1 - widthShare) / 2, 0, widthShare, 1};
  const float heightShare = 1 / widthShare;
  return {0, (1 - heightShare) / 2, 1, heightShare};
}

}  // namespace game::scriptframe
