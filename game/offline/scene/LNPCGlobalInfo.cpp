// How LNPCGlobalInfo registers characters and units, and how characters strike each other.
#include "game/offline/Offline.h"
#include "game/offline/units/CharactorUnit.h"

namespace game::offline {
namespace {

// The bound is inclusive, because Target rejects only what is farther than this.
constexpr float kAutoAimRange = 8;

// The registry outlives the scenes, so each new entry removes those that have been destroyed.
template <class T>
void File(std::vector<Ref<T>>& list, Component* member) {
  std::erase(list, nullptr);
  AddOnce(list, dynamic_cast<T*>(member));
}

template <class T>
void Unfile(std::vector<Ref<T>>& list, Component* member) {
  // For a member that is no T the cast gives null, and the call then removes just the entries that
  // are already empty.
  std::erase(list, dynamic_cast<T*>(member));
}

}  // namespace

LNPCGlobalInfo& LNPCGlobalInfo::Manager() {
  HOOK(&LNPCGlobalInfo::Manager);
  return PerWorld<LNPCGlobalInfo>();
}

PlayerOffLineView* LNPCGlobalInfo::_PlayerView() const {
  HOOK_AS("LNPCGlobalInfo.get__PlayerView", &LNPCGlobalInfo::_PlayerView, this);
  return playerView.Get();
}

void LNPCGlobalInfo::RegisterView(OffLineCharactorView* view) {
  HOOK(&LNPCGlobalInfo::RegisterView, this, view);
  File(_ListView, view);
  auto* hero = dynamic_cast<PlayerOffLineView*>(view);
  if (!hero) return;
  // playerView must be set before the message goes out, because OffLineScene answers it with
  // InitScene_Finish, which asks _PlayerView for the camera's target.
  playerView = hero;
  MsgCenter::SendMsgEasy(OffLineSceneCheck::InfoReady, hero);
}

void LNPCGlobalInfo::RegisterUnit(UnitsBase* unit) {
  HOOK(&LNPCGlobalInfo::RegisterUnit, this, unit);
  // The fold calls File once for each of the seven lists, and the cast in File sorts the unit by
  // the interfaces it implements. A list added here must be added to UnRegisterUnit too.
  [unit](auto&... list) { (File(list, unit), ...); }(_ListUnit, _ListBattleAgent, _ListSensor, _ListNotice,
                                                     _ListBaseBehav, _ListPathFinding, _ListCollectableUnit);
  auto* proxy = dynamic_cast<PlayerUnit*>(unit);
  if (!proxy) return;
  playerView = proxy->Owner().Get<PlayerOffLineView>();
  MsgCenter::SendMsgEasy(OffLineSceneCheck::InfoReady, proxy);
}

void LNPCGlobalInfo::UnRegisterUnit(UnitsBase* unit) {
  HOOK(&LNPCGlobalInfo::UnRegisterUnit, this, unit);
  [unit](auto&... list) { (Unfile(list, unit), ...); }(_ListUnit, _ListBattleAgent, _ListSensor, _ListNotice,
                                                       _ListBaseBehav, _ListPathFinding, _ListCollectableUnit);
}

bool LNPCGlobalInfo::Reaches(const Object& from, const Object& to, float distance, float angle) {
  return GroundDistance(from.Position(), to.Position()) <= distance &&
         Angle(from.Forward(), to.Position() - from.Position()) <= angle;
}

// Calls hit for each victim that passes the tests. Walk goes through a copy of the list, so a blow
// may remove characters from the registry.
bool LNPCGlobalInfo::HitAll(OffLineCharactorView& sender, FunctionRef<void(OffLineCharactorView&)> hit) {
  bool hitAny = false;
  Walk(_ListView, [&](OffLineCharactorView& victim) {
    // CampValueCheck alone would not spare the sender, since with a canAtkValue of 0 it accepts a
    // difference of 0.
    if (&victim == &sender || victim.IsDead() || !CampValueCheck(&sender, &victim)) return;
    if (!Reaches(sender.Owner(), victim.Owner(), sender.Numbers().atkDis, sender.Numbers().atkAngle)) return;
    hitAny = true;
    hit(victim);
  });
  return hitAny;
}

bool LNPCGlobalInfo::Attack(OffLineCharactorView* sender) {
  HOOK(script::overload<bool(OffLineCharactorView*)>(&LNPCGlobalInfo::Attack), this, sender);
  return HitAll(*sender, [sender](OffLineCharactorView& victim) {
    victim.BeHurt(sender, sender->Numbers().dmg, HurtSendType::Hurt, false);
  });
}

bool LNPCGlobalInfo::SkillAttack(OffLineCharactorView* sender, WeaponSkillType skill) {
  HOOK(&LNPCGlobalInfo::SkillAttack, this, sender, skill);
  return HitAll(*sender, [sender, skill](OffLineCharactorView& victim) {
    // The draw is made anew for each victim, so one swing can stun one character and merely hurt
    // the next.
    const bool lucky = Random::Value() <= sender->Numbers().skillTrigger;
    const auto hit = [&](HurtSendType type) { victim.BeHurt(sender, sender->Numbers().skillDmg, type, false); };
    if (skill == WeaponSkillType::Bat) hit(lucky ? HurtSendType::Stun : HurtSendType::Hurt);
    if (skill == WeaponSkillType::Axe) hit(lucky ? HurtSendType::Down : HurtSendType::Hurt);
    if (skill == WeaponSkillType::Knife) hit(HurtSendType::Hurt);
    // A lucky knife strikes twice: with a skillDmg of 20 the victim gets two calls of BeHurt with
    // 20 each, not one with 40.
    if (skill == WeaponSkillType::Knife && lucky) hit(HurtSendType::Hurt);
  });
}

Object* LNPCGlobalInfo::Target(OffLineCharactorView* sender) {
  HOOK(&LNPCGlobalInfo::Target, this, sender);
  Object* nearest = nullptr;
  float least = kAutoAimRange;
  Walk(_ListView, [&](OffLineCharactorView& view) {
    const float distance = GroundDistance(sender->Position(), view.Position());
    // least shrinks with each find. With characters at 6, 7 and 4 it goes from 8 to 6, skips 7 and
    // ends at 4. Of two at the same distance the one registered later wins, and null remains if
    // nobody is in range.
    if (&view == sender || view.IsDead() || distance > least) return;
    least = distance;
    nearest = &view.Owner();
  });
  return nearest;
}

bool LNPCGlobalInfo::CampValueCheck(const OffLineCharactorView* sender, const OffLineCharactorView* receiver) {
  HOOK(&LNPCGlobalInfo::CampValueCheck, this, sender, receiver);
  const OffLineCharactorData& own = sender->m_Data.data;
  // Only the sender's threshold counts, so the check is not symmetric. With camp values 1 and 3, a
  // sender whose canAtkValue is 2 may strike, while the other with 5 may not strike back.
  return std::abs(own.campValue - receiver->m_Data.data.campValue) >= own.canAtkValue;
}

TYPES(LNPCGlobalInfo);

}  // namespace game::offline
