/*
 * Turns the children of a house map's button holder into containers that the hero's icon can walk
 * to and search. The holder collects them in OnCreated and makes itself their parent; later
 * InitWhichHouse wires their pictures, click handlers and HouseMapUnit. From then on trigger
 * contacts with the icon switch buttonState between Select and Collect, and that state decides
 * what a click does. Clicks ask the parent for the icon, so SetMapData and HouseMapData::SetPlayer
 * must have run before.
 */
#include "engine/input/Input.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/visuals/Plate.h"
#include "game/framework/ui/kit/Node.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr std::string_view kIconTag = "Player";

}  // namespace

// Draws the container's loot through unit->Init, so a second call would replace what is left in
// it. The state is set before the unit is tested, so a container without a unit still gets its
// picture.
void HouseMapWayButton::InitData() {
  HOOK(&HouseMapWayButton::InitData, this);
  selectImage = WireChild("SelectBtn");
  collectImage = WireChild("CollectBtn");
  unit = Owner().Get<HouseMapUnit>();
  SetButtonState(HouseWayPoinyButtonState::Select);
  if (!unit) return Log::Error("缺少HouseMapUnit");
  unit->SetButton(this);
  unit->Init();
}

Object* HouseMapWayButton::WireChild(const char* name) {
  Object* child = Owner().FindChild(name);
  if (!child) {
    Log::Error("缺少{}", name);
    return nullptr;
  }
  child->GetOrAdd<ui::Button>();
  // Both pictures share one handler; buttonState, not the picture, tells it what the click means.
  kit::Node(child).OnClick(Act<&HouseMapWayButton::OnClickCallBack>(this));
  return child;
}

void HouseMapWayButton::SetButtonState(HouseWayPoinyButtonState state) {
  HOOK(&HouseMapWayButton::SetButtonState, this, state);
  buttonState = state;
  // Any state but Collect drops a pending search, while Collect keeps the flag for OnFrame.
  opensOnArrival_ &= state == HouseWayPoinyButtonState::Collect;
  // Before InitData the pictures are null, so a call from ShowMap then just stores the state.
  if (state == HouseWayPoinyButtonState::None || !selectImage || !collectImage) return;
  selectImage->SetActive(state == HouseWayPoinyButtonState::Select);
  collectImage->SetActive(state == HouseWayPoinyButtonState::Collect);
}

void HouseMapWayButton::SetParent(HouseMapWayPointButtons* holder) {
  HOOK(&HouseMapWayButton::SetParent, this, holder);
  parent = holder;
}

void HouseMapWayButton::OnClickCallBack() {
  HOOK(&HouseMapWayButton::OnClickCallBack, this);
  if (!parent->GetPlayerIcon()->stopMove) return;
  if (buttonState == HouseWayPoinyButtonState::Collect && unit) unit->StartCollect();
  if (buttonState != HouseWayPoinyButtonState::Select) return;
  parent->GetPlayerIcon()->WalkTo(Owner().Position());
  // If the left mouse button went up in this frame, the click came from the mouse, and the player
  // must click again on arrival. Otherwise a key chose the container, and OnFrame starts the
  // search.
  opensOnArrival_ = !Input::WentUp(Key::Mouse0);
}

void HouseMapWayButton::OnFrame() {
  // The icon can touch the container while it is still walking, and HouseMapUnit::OnLate would end
  // a search begun then, so the flag waits until the icon stands.
  const bool isThere = buttonState == HouseWayPoinyButtonState::Collect && parent->GetPlayerIcon()->stopMove;
  if (isThere && std::exchange(opensOnArrival_, false) && unit) unit->StartCollect();
}

// An empty container loses its amber, which marks what may hold something.
void HouseMapWayButton::ShowAsEmpty() {
  for (const Ref<Object>& image : {selectImage, collectImage})
    if (image && image->Get<ui::Plate>()) kit::Node(image).Style("Button");
}

bool HouseMapWayButton::HoldsSomething() const {
  return Owner().IsActiveSelf() && unit && unit->HoldsSomething();
}

void HouseMapWayButton::InviteAgain() {
  // A searched container that still holds loot counts as unsearched again: true & !true gives
  // false. One that has not been searched stays so, whatever it holds.
  isSearched_ &= !HoldsSomething();
}

void HouseMapWayButton::OnTriggerEnter(Collider* other) {
  if (other->Owner().tag == kIconTag) SetButtonState(HouseWayPoinyButtonState::Collect);
}

void HouseMapWayButton::OnTriggerExit(Collider* other) {
  if (other->Owner().tag == kIconTag) SetButtonState(HouseWayPoinyButtonState::Select);
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Hide);
}

void HouseMapWayPointButtons::OnCreated() {
  for (const HouseMapWayPointButtonDataDic& house : houseDataList) houseDataDic.Set(house.id, house.data);
  wayButtons.clear();
  for (Object* child : Owner().Children()) {
    wayButtons.push_back(&child->GetOrAdd<HouseMapWayButton>());
    wayButtons.back()->SetParent(this);
  }
}

void HouseMapWayPointButtons::InitWhichHouse() {
  HOOK(&HouseMapWayPointButtons::InitWhichHouse, this);
  for (const Ref<HouseMapWayButton>& button : wayButtons) button->InitData();
}

void HouseMapWayPointButtons::ShowMap() {
  HOOK(&HouseMapWayPointButtons::ShowMap, this);
  // ButtonClick also erases destroyed buttons, which the loop below would otherwise dereference.
  ButtonClick();
  for (const Ref<HouseMapWayButton>& button : wayButtons) button->InviteAgain();
}

void HouseMapWayPointButtons::ButtonClick() {
  HOOK(&HouseMapWayPointButtons::ButtonClick, this);
  std::erase(wayButtons, nullptr);
  for (const Ref<HouseMapWayButton>& button : wayButtons) button->SetButtonState(HouseWayPoinyButtonState::Select);
}

HouseMapAStarPlayer* HouseMapWayPointButtons::GetPlayerIcon() {
  HOOK(&HouseMapWayPointButtons::GetPlayerIcon, this);
  return &*mapData->playerIcon;
}

void HouseMapWayPointButtons::SetMapData(HouseMapData* map) {
  HOOK(&HouseMapWayPointButtons::SetMapData, this, map);
  mapData = map;
}

HouseMapWayButton* HouseMapWayPointButtons::AddButton() {
  HOOK(&HouseMapWayPointButtons::AddButton, this);
  Object& object = *CopyTemplate("Scene/Road/HouseContainer", &Owner());
  object.name = fmt::format("Button {}", Owner().ChildCount());
  wayButtons.push_back(object.Get<HouseMapWayButton>());
  wayButtons.back()->SetParent(this);
  return wayButtons.back().Get();
}

void HouseMapWayPointButtons::RemoveButton() {
  HOOK(&HouseMapWayPointButtons::RemoveButton, this);
  std::erase(wayButtons, nullptr);
  if (wayButtons.empty()) return;
  DestroyNow(&wayButtons.back()->Owner());
  wayButtons.pop_back();
}

void HouseMapWayPointButtons::AddHouse() {
  HOOK(&HouseMapWayPointButtons::AddHouse, this);
  // Ids run on from startID: with 1001 and two houses in the list, the new one gets 1003.
  houseDataList.push_back({startID + int(houseDataList.size())});
}

void HouseMapWayPointButtons::RemoveHouse() {
  HOOK(&HouseMapWayPointButtons::RemoveHouse, this);
  if (!houseDataList.empty()) houseDataList.pop_back();
}

void HouseMapWayPointButtons::DeletAllData() {
  HOOK(&HouseMapWayPointButtons::DeletAllData, this);
  while (!wayButtons.empty()) RemoveButton();
  houseDataList.clear();
}

void HouseMapWayPointButtons::UpdateHouse() {
  HOOK(&HouseMapWayPointButtons::UpdateHouse, this);
}

TYPES(HouseMapWayButton, HouseMapWayPointButtons, HouseWayPoinyButtonState);

}  // namespace game::offline
