// What the windows of a battle have in common.
#pragma once

#include "engine/scene/Pool.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class HudPanel : public UIPanel {
 public:
  bool isSimple = false;  // placed in a scene by hand: it does not wait for the window manager
  FIELDS(HudPanel, isSimple)

  void OnStarted() override;
  std::string IntToString(int number) const;  // for scripts: with two digits at least

 protected:
  kit::Node Child(std::string_view path) const { return kit::Node(this)[path]; }
  void OpensAndClosesOn(MsgId show, MsgId hide);
  void Ignore() {}  // for On<>: the other payloads of that id pass by
};

// Copies of a child that come and go beside it: bars, numbers, notices.
class WidgetPool {
 public:
  WidgetPool() = default;
  explicit WidgetPool(kit::Node pattern) : copies_(pattern.Hide().Get()), parent_(pattern.Get()->Parent()) {}

  Object& Take() { return copies_.Take(parent_.Get()).object; }
  void Give(Object& widget);

 private:
  engine::ObjectPool copies_;
  Ref<Object> parent_;
};

// "12.5"
std::string Kilograms(float grams);
// "12.5 / 20.0 kg": the load in the colour of how it compares, and the limit marked if it is above the usual one.
std::string LoadText(float grams, float limit, float usualLimit);
// "02:05"
std::string MinutesAndSeconds(int seconds);
// Puts a widget over a point of the scene.
void PlaceOver(Object& widget, Vec3 world);
// 0 if the whole is 0.
inline float ShareOf(float part, float whole) {
  return whole > 0 ? part / whole : 0;
}

}  // namespace game
