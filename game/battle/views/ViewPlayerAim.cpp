// How the local player's blows are aimed. Only the local client does it, and the direction travels in the command, so
// floats and the camera may be used here.
#include "game/battle/input/InputService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/views/ViewPlayer.h"
#include "game/core/GlobalConfig.h"
#include "game/input/camera/Pointing.h"

namespace game {
namespace {

constexpr FP kAutoAimReach = 4;

// FoesInSightOf returns where the foes stand whom the player can see.
std::vector<Vec3> FoesInSightOf(const PlayerEntity& own) {
  std::vector<Vec3> feet;
  const auto consider = [&](IView* foe) {
    if (foe && foe->Bar() && !foe->Bar()->LayerHide()) feet.push_back(foe->position());
  };
  for (PlayerEntity* other : AllPlayers())
    if (other != &own && !other->isDead()) consider(&other->view());
  for (MonsterEntity* monster : Contexts::sharedInstance().monster.GetEntities())
    if (monster->monsState().master != &own && monster->monsState().canBeAttack) consider(monster->view());
  return feet;
}

}  // namespace

void ViewPlayer::GetAtkPos() {
  HOOK(&ViewPlayer::GetAtkPos, this);
  FPVec2 aim = GlobalConfig::IsOnPhone() ? RoleInputButton::GetJoyStick(PVPKeyCode::JoyStick_Left) : input->joyMove;
  if (DoesMouseAim())
    aim = FPVec2::FromFloat(WayToPointer(position(), FoesInSightOf(*selfEntity)).Normalized());
  else if (const std::optional<FPVec3> foe = NearestFoe())
    aim = FPVec2::FromFloat(WayAsSeen(selfEntity->position().ToFloat(), foe->ToFloat()).Normalized());
  RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Right, aim);
}

void ViewPlayer::ShowThrow(bool shown) {
  if (skillShow) skillShow->SetLocalScale(shown ? Vec3::One() : Vec3{});
}

// NearestFoe prefers any player to any monster.
std::optional<FPVec3> ViewPlayer::NearestFoe() const {
  std::optional<FPVec3> disPos;
  FP disSave;
  const auto consider = [&](FPVec3 foe) {
    const FP distance = ToolsUtil::GetDistance(selfEntity->position(), foe);
    if (distance > kAutoAimReach || (disPos && distance >= disSave)) return;
    disPos = foe;
    disSave = distance;
  };
  for (PlayerEntity* other : AllPlayers())
    if (selfEntity != other && !other->isDead()) consider(lags->GetExtraCmd(*other).position);
  if (disPos) return disPos;
  for (MonsterEntity* monster : Contexts::sharedInstance().monster.GetEntities())
    if (monster->monsState().master != selfEntity && monster->monsState().canBeAttack) consider(PositionOf(*monster));
  return disPos;
}

Vec3 ViewPlayer::WayWithoutMouse() const {
  const std::optional<FPVec3> foe = NearestFoe();
  return (foe ? foe->ToFloat() - position() : Owner().Forward()).Flat().Normalized();
}

void ViewPlayer::MouseUpdate() {
  HOOK(&ViewPlayer::MouseUpdate, this);
  if (!skillShow || !input || !input->checkData.isThrowState) return;
  const Vec2 angle = WayToPointer(position(), FoesInSightOf(*selfEntity)).Normalized();
  const Vec3 turn = DoesMouseAim() ? cameraEuler * Vec3{angle.x, 0, angle.y} : WayWithoutMouse();
  skillShow->SetPosition(position());
  if (turn != Vec3{}) skillShow->SetRotation(Quat::LookRotation(turn));
  RoleInputButton::SetJoyStick(PVPKeyCode::Stone, FPVec2::FromFloat({turn.x, turn.z}));
}

}  // namespace game
