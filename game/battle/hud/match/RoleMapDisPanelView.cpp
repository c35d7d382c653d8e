#include "game/battle/hud/match/RoleMapDisPanelView.h"

#include "engine/ui/Rectangle.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/scene/GameScene.h"

namespace game {

void RoleMapDisPanelView::OnCreated() {
  HOOK_OVER(&RoleMapDisPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleMapDisPanel;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&RoleMapDisPanelView::SetMaxDis>(Message::SetMaxDis);
  On<&RoleMapDisPanelView::SetMiddle>(Message::SetRadioRealPosition);
  On<&RoleMapDisPanelView::UpRadioPointPosition>(Message::SetRadioPointPercent);
  On<&RoleMapDisPanelView::SetNextTime>(Message::SetNextTime);
  On<&RoleMapDisPanelView::SetWhichRole>(Message::SetWhichRole);
  On<&RoleMapDisPanelView::Follow>(Message::SetRoleTrans);
  On<&RoleMapDisPanelView::EnterRoom>(Message::SetRoleTrans);
  On<&RoleMapDisPanelView::LeaveRoom>(Message::SetRoleTrans);
}

void RoleMapDisPanelView::Initial() {
  HOOK_OVER(&RoleMapDisPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  isZ = IDExtensions::IsZPharosPVP(GameScene::CurrentGSID());
  PutOnBar("RadiationIcon", 0);
  PutOnBar("PlayerHeadIcon", 0);
}

void RoleMapDisPanelView::SetMaxDis(FP metres) {
  HOOK(&RoleMapDisPanelView::SetMaxDis, this, metres);
  maxDis = metres.ToFloat();
}

void RoleMapDisPanelView::SetMiddle(Vec3 middle) {
  radioRealPosition = middle;
  isInit = true;
}

void RoleMapDisPanelView::SetWhichRole(int heroId) {
  HOOK(&RoleMapDisPanelView::SetWhichRole, this, heroId);
  if (const auto* hero = StaticData::Current().StaticFix<RoleFix>(heroId)) Child("PlayerHeadIcon").Icon(*hero);
}

void RoleMapDisPanelView::PutOnBar(const char* icon, float share) {
  const float width = Child("DagerBar").As<ui::Rectangle>().Size().x;
  Child(icon).As<ui::Rectangle>().SetAnchoredPosition({width * (Clamp01(share) - 0.5f), 0});
}

void RoleMapDisPanelView::UpRadioPointPosition(FP share) {
  HOOK(&RoleMapDisPanelView::UpRadioPointPosition, this, share);
  if (share < 0 || share > 1 || !isInit) return;
  Child("DagerBar").Fill(share.ToFloat());
  PutOnBar("RadiationIcon", share.ToFloat());
}

void RoleMapDisPanelView::Follow(Object* hero) {
  roleTrans = hero;
}

void RoleMapDisPanelView::EnterRoom(FPVec3 door) {
  isInHome = true;
  ShowHeroAt(door.ToFloat());
}

void RoleMapDisPanelView::LeaveRoom() {
  isInHome = false;
}

void RoleMapDisPanelView::ShowHeroAt(Vec3 place) {
  if (!isInit || maxDis <= 0) return;
  PutOnBar("PlayerHeadIcon",
           isZ ? (place.z - radioRealPosition.z) / maxDis : 1 - Distance(place, radioRealPosition) / maxDis);
}

void RoleMapDisPanelView::OnLate() {
  HOOK_OVER(&RoleMapDisPanelView::OnLate, Component::OnLate, this);
  if (!IsVisible()) return;
  MapDisFixedUpdate();
  NextTimeFixedUpdate();
}

void RoleMapDisPanelView::MapDisFixedUpdate() {
  HOOK(&RoleMapDisPanelView::MapDisFixedUpdate, this);
  if (roleTrans && !isInHome) ShowHeroAt(roleTrans->Position());
}

void RoleMapDisPanelView::SetNextTime(FP seconds) {
  HOOK(&RoleMapDisPanelView::SetNextTime, this, seconds);
  isShowWarning = true;
  SendMsgEasy(PvP_RoleBatteryShowPanel::SetWarning, false);
  nextTime = seconds.ToFloat();
  NextTimeFixedUpdate();
}

void RoleMapDisPanelView::NextTimeFixedUpdate() {
  HOOK(&RoleMapDisPanelView::NextTimeFixedUpdate, this);
  constexpr float kWarnsAt = 6;
  if (const SafeZone* zone = BattleWorld::CurrentIfAny() ? CurrentZone() : nullptr)
    nextTime = (zone->pharosData.targetCdTime - zone->pharosData.currCd).ToFloat();
  Child("StopTimeText").Text(MinutesAndSeconds(std::max(int(nextTime), 0)));
  if (nextTime > 0 && nextTime <= kWarnsAt && std::exchange(isShowWarning, false))
    SendMsgEasy(PvP_RoleBatteryShowPanel::SetWarning, true);
}

TYPES(RoleMapDisPanelView);

}  // namespace game
