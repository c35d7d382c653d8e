#include "game/battle/hud/markers/RoleObjTagIconPanelView.h"

#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyCap.h"

namespace game {

PanelTables RoleObjTagIconPanelView::Tables() {
  constexpr TxT kFollowMe{19117};
  return {.captions = {{"txt_Follow", kFollowMe}}, .clicks = {{"FollowBtn", [this] { AskToFollow(); }}}};
}

void RoleObjTagIconPanelView::OnCreated() {
  HOOK_OVER(&RoleObjTagIconPanelView::OnCreated, Component::OnCreated, this);
  using Message = PVP_RoleObjTagIconPanel;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&RoleObjTagIconPanelView::SetIcon>(Message::SetIcon);
  On<&RoleObjTagIconPanelView::SetHidePickTag>(Message::SetHidePickTag);
  On<&RoleObjTagIconPanelView::Ignore>(Message::SetHidePickTag);
  On<&RoleObjTagIconPanelView::SetPosition>(Message::SetPosition);
  On<&RoleObjTagIconPanelView::SetPlayerTransform>(Message::SetPlayerTransform);
  On<&RoleObjTagIconPanelView::SetEquipInfo>(Message::SetEquipInfo);
  On<&RoleObjTagIconPanelView::ChangeSp>(Message::ChangeSp);
  On<&RoleObjTagIconPanelView::ShowOrHideFollowBtn>(Message::ShowOrHideFollowBtn);
  On<&RoleObjTagIconPanelView::AskToFollow>(Companions::Invite);
}

void RoleObjTagIconPanelView::Initial() {
  HOOK_OVER(&RoleObjTagIconPanelView::Initial, HudPanel::Initial, this);
  InitialBases();
  objTag = Child("AllObjTag").Hide();
  pickTag = Child("PickObjTag");
  equibInfo = Child("EquipObj");
  unLockIcon = objTag.As<ui::Image>().GetSprite();
  lockIcon = Child("LockIcon").Hide().As<ui::Image>().GetSprite();
  Child("FollowBtn").Hide();
  SetHidePickTag(true);
  if (const auto place = HudActions::Current().Offered().place) SetPosition(*place, PVPKeyCode::Search);
}

void RoleObjTagIconPanelView::OnLate() {
  HOOK_OVER(&RoleObjTagIconPanelView::OnLate, Component::OnLate, this);
  if (!isHide) PlaceOver(*pickTag.Get(), point);
  if (isShowEquip) PlaceOver(*equibInfo.Get(), point);
  if (mainPayer) ShowTags();
}

void RoleObjTagIconPanelView::ShowTags() {
  if (Clock::FrameNumber() % framN == 0) showgoods = HudActions::Current().Things();
  const Vec3 hero = mainPayer->Position();
  std::erase_if(showgoods,
                [&](const auto& thing) { return !thing.what || (thing.place - hero).Flat().Length() >= showDis; });
  objTag.Repeat(showgoods, [this](kit::Node tag, const HudActions::Thing& thing) {
    tag.Icon(std::ranges::count(locked_, thing.what) ? lockIcon : unLockIcon);
    PlaceOver(*tag.Get(), thing.place + Vec3::Up() * offsetY);
  });
}

void RoleObjTagIconPanelView::SetIcon(Object* box, bool locked) {
  HOOK(&RoleObjTagIconPanelView::SetIcon, this, box, locked);
  std::erase_if(locked_, [box](const Ref<Entry>& each) { return !each || each.Get() == box; });
  if (locked) locked_.emplace_back(box);
}

bool RoleObjTagIconPanelView::CheckLockChange(bool locked, ui::Image* tag) {
  HOOK(&RoleObjTagIconPanelView::CheckLockChange, this, locked, tag);
  return HudActions::Current().IsStop() && tag->GetSprite() != (locked ? lockIcon : unLockIcon);
}

void RoleObjTagIconPanelView::SetHidePickTag(bool hidden) {
  HOOK(&RoleObjTagIconPanelView::SetHidePickTag, this, hidden);
  if (std::exchange(isHide, hidden) != hidden) ShowFollowKey();
  isShowEquip = isShowEquip && !hidden;
  pickTag.Show(!hidden);
  equibInfo.Show(isShowEquip);
}

void RoleObjTagIconPanelView::SetPosition(Vec3 place, PVPKeyCode key) {
  HOOK(&RoleObjTagIconPanelView::SetPosition, this, place, key);
  point = place + Vec3::Up() * offsetY;
  isShowEquip = false;
  SetHidePickTag(false);
}

void RoleObjTagIconPanelView::SetPlayerTransform(Object* player) {
  HOOK(&RoleObjTagIconPanelView::SetPlayerTransform, this, player);
  mainPayer = player;
  ShowByScale(&Owner(), true);
}

void RoleObjTagIconPanelView::SetEquipInfo(const EquipObjData& armour) {
  HOOK(&RoleObjTagIconPanelView::SetEquipInfo, this, armour);
  if (!DescribeArmour(equibInfo, armour)) return;
  SendMsgEasy(PvP_RoleSkillPanel::SearchOrPickShow, SeachOrPick::Pick);
  point = armour.Position + Vec3::Up() * offsetY;
  isShowEquip = true;
  SetHidePickTag(false);
}

void RoleObjTagIconPanelView::ChangeSp(const std::string& atlas, const std::string& sprite) {
  HOOK(&RoleObjTagIconPanelView::ChangeSp, this, atlas, sprite);
  unLockIcon = Sprite(atlas, sprite);
}

void RoleObjTagIconPanelView::ShowOrHideFollowBtn(bool offers, Component* npc) {
  HOOK(&RoleObjTagIconPanelView::ShowOrHideFollowBtn, this, offers, npc);
  std::erase_if(npcViewList, [npc](const Ref<Component>& each) { return !each || each.Get() == npc; });
  if (offers) npcViewList.emplace_back(npc);
  Child("FollowBtn").Show(!npcViewList.empty());
  ShowFollowKey();
}

// ShowFollowKey hides the key while there is a thing to take, because the same key takes that thing first.
void RoleObjTagIconPanelView::ShowFollowKey() {
  ShowKeyCap(Child("FollowKey"), KeyBtn::Touch);
  if (!isHide) Child("FollowKey").Hide();
}

void RoleObjTagIconPanelView::AskToFollow() {
  for (const Ref<Component>& npc : std::exchange(npcViewList, {}))
    if (npc) HudActions::Current().Follow(*npc);
  Child("FollowBtn").Hide();
}

TYPES(RoleObjTagIconPanelView, SeachOrPick);
LIVE_FIELDS(RoleObjTagIconPanelView, lockIcon, unLockIcon, showgoods, equibInfo, objTag, pickTag);

}  // namespace game
