/*
 * Moves the hero into and out of houses through their doors, and picks which doors of a group stay
 * in play. The trigger notes the door near the hero in Wishes().door; SetEnterRoom adds
 * door_currEnter, which the house's window reads, and SetExitRoom clears it again. Initial must
 * run before these, because they use player and the two positions it fills in.
 * PVESearchDoorRandomCtrller works apart from this: when it starts, it gathers the doors below it
 * and switches off those beyond a random choice.
 */
#include "game/audio/AudioController.h"
#include "game/offline/Offline.h"

namespace game::offline {

int HouseData::HouseID() const {
  HOOK_AS("HouseData.get_HouseID", &HouseData::HouseID, this);
  return _houseID;
}

int HouseData::MapID() const {
  HOOK_AS("HouseData.get_MapID", &HouseData::MapID, this);
  return _mapID;
}

int HouseData::DataID() const {
  HOOK_AS("HouseData.get_DataID", &HouseData::DataID, this);
  return _dataID;
}

void SearchDoorObj::Initial() {
  HOOK(&SearchDoorObj::Initial, this);
  player = LNPCGlobalInfo::Manager()._PlayerView();
  if (!enterPos) enterPos = &Owner();
  if (!exitPos) exitPos = &Owner();
}

void SearchDoorObj::OnTriggerEnter(Collider* other) {
  if (!IsHero(other)) return;
  player->Wishes().door = this;  // before the message, because the button's words depend on the house
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::ShowOrHideOpenDoorBtn, true);
}

void SearchDoorObj::OnTriggerExit(Collider* other) {
  if (!IsHero(other)) return;
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::ShowOrHideOpenDoorBtn, false);
  // Entering the house may carry the hero out of the trigger, and the door must then be kept. The
  // second test spares another door whose trigger the hero has touched meanwhile.
  if (!inTheRoomState && player->Wishes().door == this) player->Wishes().door = nullptr;
}

void SearchDoorObj::SetEnterRoom() {
  HOOK(&SearchDoorObj::SetEnterRoom, this);
  // The agent stays off during the visit. ForceSetUnitPos writes the position directly, and on
  // leaving the agent is switched on only after that move.
  player->m_Agent->SetEnabled(false);
  ForceSetUnitPos(enterPos->Position());
  inTheRoomState = true;
  player->Wishes().door_currEnter = this;
  AudioController::Instance().SoundPlay("Sound/door_open");
}

void SearchDoorObj::SetExitRoom() {
  HOOK(&SearchDoorObj::SetExitRoom, this);
  ForceSetUnitPos(exitPos->Position());
  player->m_Agent->SetEnabled(true);
  inTheRoomState = false;
  player->Wishes().door_currEnter = nullptr;
  AudioController::Instance().SoundPlay("Sound/door_close");

  // If the hero comes out beyond the trigger, OnTriggerExit will not come, so the door is cleared here.
  const auto* trigger = Owner().Get<Collider>();
  if (!trigger || !trigger->WorldBounds().Intersects(player->m_Cc->WorldBounds())) player->Wishes().door = nullptr;
}

void SearchDoorObj::ForceSetUnitPos(Vec3 position) {
  HOOK(&SearchDoorObj::ForceSetUnitPos, this, position);
  player->Owner().SetPosition(position);
}

void SearchDoorObj::SetUnitPos(Vec3 position) {
  HOOK(&SearchDoorObj::SetUnitPos, this, position);
  player->m_Agent->Warp(position);
}

void SearchDoorObj::SetOpenDoor() {
  HOOK(&SearchDoorObj::SetOpenDoor, this);
  player->Request(Behaviour::Search);
}

void PVESearchDoorRandomCtrller::OnStarted() {
  InitialGetAllDoorObj();
  SetShowItem();
}

void PVESearchDoorRandomCtrller::InitialGetAllDoorObj() {
  HOOK(&PVESearchDoorRandomCtrller::InitialGetAllDoorObj, this);
  allDoors.clear();
  for (const SearchDoorObj* door : Owner().GetAllBelow<SearchDoorObj>()) allDoors.push_back(&door->Owner());
}

void PVESearchDoorRandomCtrller::SetShowItem() {
  HOOK(&PVESearchDoorRandomCtrller::SetShowItem, this);
  const int count = int(allDoors.size());
  if (randomNum >= count) return;
  for (int kept = 0; kept < randomNum; ++kept) SwapArrayItem(allDoors, kept, Random::Range(0, count));
  // The swaps have put random doors into the first randomNum places, and the rest are shut: with 5
  // doors and a randomNum of 2, those at 2, 3 and 4 go. A negative randomNum shuts them all.
  for (int shut = std::max(randomNum, 0); shut < count; ++shut) allDoors[shut]->SetActive(false);
}

void PVESearchDoorRandomCtrller::SwapArrayItem(std::vector<Ref<Object>>& array, int first, int second) {
  HOOK(&PVESearchDoorRandomCtrller::SwapArrayItem, this, array, first, second);
  std::swap(array.at(first), array.at(second));
}

TYPES(HouseData, SearchDoorObj, PVESearchDoorRandomCtrller);

}  // namespace game::offline
