#include "game/battle/hud/HudPanel.h"

namespace game {

void HudPanel::OnStarted() {
  HOOK_OVER(&HudPanel::OnStarted, Component::OnStarted, this);
  if (isSimple) Initial();
}

std::string HudPanel::IntToString(int number) const {
  HOOK(&HudPanel::IntToString, this, number);
  return number > 9 ? std::to_string(number) : TxTExtensions::txt_f(TxT::RoleBattery_intToString, number);
}

void HudPanel::OpensAndClosesOn(MsgId show, MsgId hide) {
  On<&UIPanel::OpenWindow>(show);
  On<&UIPanel::CloseWindow>(hide);
}

void WidgetPool::Give(Object& widget) {
  widget.SetActive(false);
  copies_.GiveBack(&widget);
}

std::string MinutesAndSeconds(int seconds) {
  return TxTExtensions::txt_f(TxT::RoleBattery_ShowTime, Format("{0:00}", seconds / 60),
                              Format("{0:00}", seconds % 60));
}

void PlaceOver(Object& widget, Vec3 world) {
  widget.SetPosition(UIWindows::WorldToCanvasPoint(world));
}

TYPES(HudPanel);

}  // namespace game
