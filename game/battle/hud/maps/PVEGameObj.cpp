#include "game/battle/hud/maps/PVEGameObj.h"

#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UISubManager.h"

namespace game {

PVEGameObj& PVEGameObj::Instance() {
  HOOK(&PVEGameObj::Instance);
  return PerWorld<PVEGameObj>();
}

void PVEGameObj::AddObj(IPVEMiniMapGameObj* marker) {
  HOOK(&PVEGameObj::AddObj, this, marker);
  gameObjects.emplace_back(marker);
  MsgCenter::SendMsgEasy(PVEMiniMapPanel::AddGrid, marker->obj());
}

void PVEGameObj::Remove(IPVEMiniMapGameObj* marker) {
  HOOK(&PVEGameObj::Remove, this, marker);
  std::erase_if(gameObjects, [marker](const Ref<IPVEMiniMapGameObj>& each) { return !each || each.Get() == marker; });
  if (marker && marker->image)
    MsgCenter::SendMsgEasy(PVEMiniMapPanel::CacheGrid,
                           std::exchange(marker->image, nullptr)->Owner().Get<UISubManager>());
}

void PVEMiniMap_GameObj::OnEnabled() {
  HOOK_OVER(&PVEMiniMap_GameObj::OnEnabled, Component::OnEnabled, this);
  PVEGameObj::Instance().AddObj(this);
}

void PVEMiniMap_GameObj::OnStarted() {
  HOOK_OVER(&PVEMiniMap_GameObj::OnStarted, Component::OnStarted, this);
  if (icon()) return;
  Log::Warning("精灵缺失");
  SetEnabled(false);
}

void PVEMiniMap_GameObj::OnDisabled() {
  HOOK_OVER(&PVEMiniMap_GameObj::OnDisabled, Component::OnDisabled, this);
  PVEGameObj::Instance().Remove(this);
}

ui::SpritePtr PVEMiniMap_GameObj::icon() const {
  HOOK(&PVEMiniMap_GameObj::icon, this);
  return ui::Sprite::Find(icon_Sprite);
}

Object* PVEMiniMap_GameObj::obj() const {
  HOOK(&PVEMiniMap_GameObj::obj, this);
  return &Owner();
}

Vec3 PVEMiniMap_GameObj::objPosition() const {
  HOOK(&PVEMiniMap_GameObj::objPosition, this);
  return Owner().Position();
}

TYPES(PVEGameObj, PVEMiniMap_GameObj);

}  // namespace game
