#include "engine/input/Input.h"
#include "game/audio/AudioController.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/Offline.h"

namespace game::offline {

void HouseMapAStarPlayer::SetStartPosition(Vec3 position) {
  HOOK(&HouseMapAStarPlayer::SetStartPosition, this, position);
  HidePanel();
  Owner().SetPosition(position);
  startPosition = Owner().LocalPosition();
}

void HouseMapAStarPlayer::SetMove(bool back) {
  HOOK(&HouseMapAStarPlayer::SetMove, this, back);
  if (!StopsWork()) return;
  isBack = back;
  const Vec2 pointer = Input::PointerPosition();
  const Vec3 goal =
      back ? Owner().Parent()->ToWorld(startPosition) : UIWindows::ScreenToCanvasPoint({pointer.x, pointer.y, 0});
  Take(seeker->FindPath(Owner().Position(), goal));
}

void HouseMapAStarPlayer::WalkTo(Vec3 place) {
  HOOK(&HouseMapAStarPlayer::WalkTo, this, place);
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Hide);
  if (!StopsWork()) return;
  isBack = false;
  Take(seeker->FindPath(Owner().Position(), place));
}

// StopsWork ends a search, so that the hero can walk. It returns false while a container's list is open.
bool HouseMapAStarPlayer::StopsWork() {
  if (UIWindows::IsVisible(WindowID::RoleItemListPanel) || !seeker) return false;
  if (UIWindows::IsVisible(WindowID::RoleCollectBarPanel)) MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::Hide);
  return true;
}

void HouseMapAStarPlayer::Take(const PointPath& found) {
  if (found.error || found.nodes.empty()) return;
  path = found;
  currentWayPoint = 0;
  stopMove = false;
}

void HouseMapAStarPlayer::Back() {
  HOOK(&HouseMapAStarPlayer::Back, this);
  if (stopMove) SetMove(true);
}

void HouseMapAStarPlayer::HidePanel() {
  HOOK(&HouseMapAStarPlayer::HidePanel, this);
  path = {};
  currentWayPoint = 0;
  stopMove = true;
  isBack = false;
}

void HouseMapAStarPlayer::OnPathComplete(const PointPath& found) {
  HOOK(&HouseMapAStarPlayer::OnPathComplete, this, found);
  Log::Info("OnPathComplete error = {}", found.error);
  Take(found);
  for (size_t i = 0; i < found.nodes.size(); ++i) {
    const Vec3 point = found.nodes[i]->Position();
    Log::Info("path.vectorPath[{}]=({}, {}, {})", i, point.x, point.y, point.z);
  }
}

void HouseMapAStarPlayer::OnFrame() {
  if (stopMove || currentWayPoint >= int(path.nodes.size())) return;
  const Vec3 target = Owner().Parent()->ToLocal(path.nodes[currentWayPoint]->Position());
  const Vec3 here = MoveTowards(Owner().LocalPosition(), target, playerMoveSpeed * Clock::SmoothDelta());
  Owner().SetLocalPosition(here);
  Tread();
  if (here == target && ++currentWayPoint == int(path.nodes.size())) Arrive();
}

void HouseMapAStarPlayer::Tread() {
  constexpr float kSecondsAStep = 0.4f;
  sinceStep_ += Clock::Delta();
  if (sinceStep_ < kSecondsAStep) return;
  sinceStep_ = 0;
  rightFoot_ = !rightFoot_;
  AudioController::Instance().SoundPlay(rightFoot_ ? "Sound/step_wood_1" : "Sound/step_wood_2", 0.4f);
}

void HouseMapAStarPlayer::Arrive() {
  const bool leaves = isBack;
  HidePanel();
  if (leaves) UIWindows::CloseWindow(WindowID::HouseMapPanel);
}

TYPES(HouseMapAStarPlayer);

}  // namespace game::offline
