// How players tame a monster: it gets used to whoever keeps still beside it while it eats.
#include "game/battle/monsters/Monster.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Heroes.h"

namespace game {
namespace {

constexpr FP kBeside = FP(5) / 2;  // metres; a skitter's own reach ends where the two figures touch
constexpr int kAllTrust = 100;     // percent
constexpr int kUsualTouch = 10;    // a hero's `tametPoint`, if animals are nothing special to them

bool IsEating(const Ref<MonsterEntity>& monster) {
  return monster && monster->monsState().nowState == MonsterAI::TakeFood;
}

}  // namespace

int Monster::FullHp() const {
  constexpr int kDevoted = 4;
  return entity.monsData().fix->HP * (entity.monsState().master ? kDevoted : 1);
}

void Monster::UpdateTame() {
  HOOK_AS("ViewMonster.UpdateTame", &Monster::UpdateTame, this);
  for (PlayerEntity* player : AllPlayers()) {
    if (player->isDead()) continue;
    if (player->isMain()) Invite(*player);
    IsWithin(player->position(), kBeside) ? AddTameToPlayer(*player) : RemoveTameFromPlayer(*player);
  }
}

void Monster::AddTameToPlayer(PlayerEntity& player) {
  HOOK_AS("ViewMonster.AddTameToPlayer", &Monster::AddTameToPlayer, this, player);
  auto& candidates = player.Get<PlayTameComponent>().tameMonsters;
  if (std::count(candidates.begin(), candidates.end(), &entity) == 0) candidates.push_back(&entity);
}

void Monster::RemoveTameFromPlayer(PlayerEntity& player) {
  HOOK_AS("ViewMonster.RemoveTameFromPlayer", &Monster::RemoveTameFromPlayer, this, player);
  if (std::erase(player.Get<PlayTameComponent>().tameMonsters, &entity) > 0) LoseTrustIn(player);
}

void Monster::ClearTame() {
  HOOK_AS("ViewMonster.ClearTame", &Monster::ClearTame, this);
  for (PlayerEntity* player : AllPlayers()) RemoveTameFromPlayer(*player);
}

// Invite tells the local player once that the monster can be tamed.
void Monster::Invite(const PlayerEntity& player) {
  constexpr FP kSeenFrom = 5;
  constexpr TxT kComeClose{19164};
  const PlayTameComponent& tame = player.Get<PlayTameComponent>();
  const bool hasOther = tame.currentAlreadyTamedMonster || tame.currentTameMonster;
  if (hasOther || !IsWithin(player.position(), kSeenFrom) || std::exchange(hasInvited_, true)) return;
  TellNote(player, [it = Ref<MonsterEntity>(&entity)] { return IsEating(it) ? TxTExtensions::txt(kComeClose) : ""; });
}

PlayerEntity* Monster::TrustedPlayer() {
  for (PlayerEntity* player : AllPlayers())
    if (GainTrustIn(*player)) return player;
  return nullptr;
}

// GainTrustIn counts a tick of the time that the player keeps still beside the monster. It is true once that is enough.
bool Monster::GainTrustIn(PlayerEntity& player) {
  PlayTameComponent& tame = player.Get<PlayTameComponent>();
  const bool isNear = std::ranges::count(tame.tameMonsters, Ref<MonsterEntity>(&entity)) > 0;
  const bool hasOther = tame.currentTameMonster != &entity && IsEating(tame.currentTameMonster);
  if (!isNear || hasOther || tame.currentAlreadyTamedMonster) return false;
  // A player who has left by an exit still stands there idle.
  if (player.isDead() || !BelongTo(player.state(), PlayerBehaviorState::Idle)) {
    LoseTrustIn(player);
    return false;
  }
  if (tame.currentTameMonster != &entity) BeginToTrust(player);
  tame.currentTameTime += kTick;
  return tame.currentTameTime >= tame.tameMonsterFullTime;
}

void Monster::BeginToTrust(PlayerEntity& player) {
  constexpr TxT kKeepStill{19162};
  const auto* hero = StaticData::Current().StaticFix<RoleFix>(player.role().RoleId);
  PlayTameComponent& tame = player.Get<PlayTameComponent>();
  tame.currentTameMonster = &entity;
  tame.currentTameTime = 0;
  tame.tameSpeed = FP(entity.monsData().tameSpeed * (hero ? hero->tametPoint : kUsualTouch)) / kUsualTouch;
  tame.tameMonsterFullTime = FP(kAllTrust) / std::max(tame.tameSpeed, FP(1));
  TellNote(player, [it = Ref<MonsterEntity>(&entity), own = Ref<PlayerEntity>(&player)] {
    const bool goesOn = it && own && own->Get<PlayTameComponent>().currentTameMonster == it;
    return goesOn ? TxTExtensions::txt(kKeepStill) : "";
  });
  if (!IsAtWork(player)) TellProgress(player, tame.tameMonsterFullTime);
}

void Monster::LoseTrustIn(PlayerEntity& player) {
  PlayTameComponent& tame = player.Get<PlayTameComponent>();
  if (tame.currentTameMonster != &entity) return;
  tame.currentTameMonster = nullptr;
  HideProgressWithoutWork(player);
}

// Follow makes the player the monster's master. It bites harder from then on, or nobody would notice its help.
void Monster::Follow(PlayerEntity& player) {
  constexpr TxT kFollows{19163};
  constexpr int kBite = 2;
  ClearTame();
  MonsStateComponent& mind = entity.monsState();
  MonsDataComponent& data = entity.monsData();
  PlayTameComponent& tame = player.Get<PlayTameComponent>();
  mind.master = &player;
  mind.keepTameTime = tame.tameLiveTime = data.tameTime;
  mind.nextState = MonsterAI::Tame;
  tame.currentAlreadyTamedMonster = &entity;
  data.HP = FullHp();
  View().SetHpRate(1);
  data.attack = data.fix->Attack * kBite;
  TellOfPlace(player, [it = Ref<MonsterEntity>(&entity), time = data.tameTime] {
    return it && it->monsState().master ? TxTExtensions::txt_f(kFollows, time) : "";
  });
}

void Monster::GoFree() {
  constexpr TxT kAlone{19165};
  MonsStateComponent& mind = entity.monsState();
  MonsDataComponent& data = entity.monsData();
  mind.enemyPlayer = nullptr;  // one of them may tame it next
  mind.enemyMonster = nullptr;
  const Ref<PlayerEntity> master = std::exchange(mind.master, nullptr);
  if (!master) return;
  master->Get<PlayTameComponent>().currentAlreadyTamedMonster = nullptr;
  data.HP = std::min(data.HP, FullHp());
  View().SetHpRate(float(data.HP) / float(FullHp()));
  data.attack = data.fix->Attack;
  if (!master->isDead()) TellOfPlace(*master, [] { return TxTExtensions::txt(kAlone); });
}

// FollowFar brings the monster to a master whom it could not reach in time, because a portal leads there. It feels at
// home there, or it would stand still once it is free: no way leads back.
void Monster::FollowFar() {
  constexpr FP kLost = 12;
  const PlayerEntity& master = *entity.monsState().master;
  if (IsWithin(master.position(), kLost)) return;
  const FPVec3 behind = master.position() - master.facing();
  quadTrans.position = entity.monsState().born_Pos = CanMove(behind) ? behind : master.position();
  pathList.clear();
  aimGrid = nullptr;
}

}  // namespace game
