#include "game/base/heroes/NpcCtrl.h"

#include "game/base/heroes/NpcView.h"
#include "game/base/yard/Yard.h"

namespace game {
namespace {

constexpr int kStrollCells = 4;

}  // namespace

Vec3 TransformTool::GetWithoutYPos(Vec3 position) {
  HOOK(script::overload<Vec3(Vec3)>(&TransformTool::GetWithoutYPos), position);
  return position.Flat();
}

FPVec3 TransformTool::GetWithoutYPos(FPVec3 position) {
  HOOK(script::overload<FPVec3(FPVec3)>(&TransformTool::GetWithoutYPos), position);
  return {position.x, FP{}, position.z};
}

Vec3 TransformTool::SetDepthYPos(Vec3 position) {
  HOOK(&TransformTool::SetDepthYPos, position);
  return {position.x, -100, position.z};
}

Vec3 StrollFrom(Vec3 position) {
  const Yard* scene = Yard::Current();
  return scene ? scene->GetAStarRandomPos(position, kStrollCells, kStrollCells) : position;
}

Object& NpcMoveAI::MakeMarker(int number) {
  marker_ = &Object::Create(fmt::format("aim ==>{0}", number));
  return *marker_;
}

void NpcMoveAI::Follow(Object& marker, Vec3 goal, float newSpeed) {
  marker.SetPosition(goal);
  HeadFor(marker);
  speed = newSpeed;
}

void NpcMoveAI::Face(Vec3 point) {
  const Vec3 way = (point - Owner().Position()).Flat();
  if (way != Vec3{}) Owner().SetRotation(Quat::LookRotation(way));
}

void NpcMoveAI::OnDestroyed() {
  Destroy(marker_.Get());
}

NpcCtrl::NpcCtrl(NpcView* figure)
    : npcBase(figure),
      trans(&figure->Owner()),
      charactorCtrl(trans->Get<CharacterController>()),
      anim(trans->Get<Animator>()),
      move(&trans->Add<NpcMoveAI>()) {
  HOOK_NEW(figure);
  aimTrans = &move->MakeMarker(figure->currNpcId);
}

void NpcCtrl::SetAutoMove(bool automatic) {
  HOOK(&NpcCtrl::SetAutoMove, this, automatic);
  move->canMove = automatic;
}

void NpcCtrl::Move(Vec3 aimPosition, float moveSpeed) {
  HOOK(&NpcCtrl::Move, this, aimPosition, moveSpeed);
  const Int3 point = Int3::FromMetres(aimPosition);
  if (point == std::exchange(aimPoint, point)) return;
  if (aimTrans && move) move->Follow(*aimTrans, aimPosition, moveSpeed);
}

void NpcCtrl::Stop() {
  aimPoint = {};
  move->target = nullptr;
  move->Advance(0);  // drops the path now: the same target may be set again in this frame
}

void NpcCtrl::NpcLookAt(Vec3 lookPos) {
  HOOK(&NpcCtrl::NpcLookAt, this, lookPos);
  move->Face(lookPos);
}

Vec3 NpcCtrl::RandomTargetPos() const {
  HOOK(&NpcCtrl::RandomTargetPos, this);
  return StrollFrom(trans->Position());
}

bool NpcCtrl::CanMove(Vec3 aimPosition) const {
  HOOK(&NpcCtrl::CanMove, this, aimPosition);
  return true;
}

TYPES(NpcMoveAI, TransformTool);

}  // namespace game
