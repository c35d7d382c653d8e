// HudPanel is the base of the windows of a battle.
#pragma once

#include "engine/scene/Pool.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class HudPanel : public UIPanel {
 public:
  bool isSimple = false;  // placed in a scene by hand, so it does not wait for the window manager
  FIELDS(HudPanel, isSimple)

  void OnStarted() override;
  std::string IntToString(int number) const;  // for scripts: with two digits at least

 protected:
  kit::Node Child(std::string_view path) const { return kit::Node(this)[path]; }
  void OpensAndClosesOn(MsgId show, MsgId hide);
  void Ignore() {}  // for On<>, to ignore a message's other payloads
};

// ShowWhichPanel says which side panel the message PvP_RoleLv2PanelControlPanel::ShowWhich opens.
enum class ShowWhichPanel { None, Weapon, CollectBag, RoleDataPanel, RoleListPillPanel };
ENUM(ShowWhichPanel, None, Weapon, CollectBag, RoleDataPanel, RoleListPillPanel)

// WidgetPool hands out copies of a child that come and go beside it: bars, numbers, notices.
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

// MinutesAndSeconds returns text such as "02:05".
std::string MinutesAndSeconds(int seconds);
// PlaceOver puts a widget over a point of the scene.
void PlaceOver(Object& widget, Vec3 world);
// ShareOf returns 0 if `whole` is 0.
inline float ShareOf(float part, float whole) {
  return whole > 0 ? part / whole : 0;
}

}  // namespace game
