#include "game/tutorial/story/StoryFight.h"

#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kBlowReach = 2.6f, kBlowAngle = 75, kBiteReach = 1.8f, kSecondsBetweenBites = 1.6f;
constexpr float kElbowRoom = 2.2f;  // the distance that the monsters keep from each other
constexpr float kLongestFight = 25;
constexpr Vec3 kFromWhere[] = {{-9, 0, 1.5f}, {-10, 0, -1}, {-11, 0, 2}, {-12, 0, 0}};
constexpr Vec3 kFromWhereTheBigOne{-9, 0, 0};

Object* HeroOfStory() {
  return World::Current().FindByName("MainRole");
}

Ref<StoryMonster> Send(const char* kind, Vec3 place) {
  Object* monster = Resources::LoadGO(kind, "Charactor/");
  if (!monster) return nullptr;
  monster->SetPosition(place);
  return monster->Get<StoryMonster>();
}

}  // namespace

void StoryMonster::HitAllBefore(const Object& hero, int strength) {
  for (StoryMonster* monster : World::Current().FindAllByType<StoryMonster>()) {
    const Vec3 way = (monster->Owner().Position() - hero.Position()).Flat();
    if (way.Length() <= kBlowReach && Angle(hero.Forward(), way) <= kBlowAngle) monster->Suffer(strength);
  }
}

void StoryMonster::Play(const char* state, bool on) {
  if (auto* anim = Owner().Get<Animator>()) anim->SetInt(state, on ? 1 : 0);
}

void StoryMonster::Suffer(int strength) {
  if (!IsAlive()) return;
  blows -= strength;
  AudioController::Instance().SoundPlay(blows > 0 ? "Sound/hit_bat" : "Sound/skitter_die");
  Play(IsAlive() ? "Hit" : "Die", true);
  if (!IsAlive()) Destroy(&Owner(), 2.5f);
}

// Monsters push each other away, the more the nearer they are. So they spread out around the hero.
Vec3 StoryMonster::AwayFromOthers() const {
  Vec3 away;
  for (const StoryMonster* other : World::Current().FindAllByType<StoryMonster>()) {
    const Vec3 apart = (Owner().Position() - other->Owner().Position()).Flat();
    if (other->IsAlive() && apart.Length() < kElbowRoom)
      away += apart.Normalized() * (1.5f * (1 - apart.Length() / kElbowRoom));
  }
  return away;
}

void StoryMonster::OnFrame() {
  const Object* hero = HeroOfStory();
  if (!IsAlive() || !hero) return;
  const Vec3 way = (hero->Position() - Owner().Position()).Flat();
  const bool near = way.Length() <= kBiteReach;
  if (way != Vec3{}) Owner().SetRotation(Quat::LookRotation(way));
  Play("Move", !near);
  Play("Attack", near);
  const Vec3 step = (near ? Vec3{} : way.Normalized()) + AwayFromOthers();
  Owner().SetPosition(Owner().Position() + step * (speed * Clock::Delta()));
  if (!near || Clock::PreciseTime() < bitesAt_) return;
  bitesAt_ = Clock::PreciseTime() + kSecondsBetweenBites;
  AudioController::Instance().SoundPlay("Sound/skitter_attack", 0.7f);
}

void StoryFight::Begin() {
  HOOK(&StoryFight::Begin, this);
  Run(Fight());
}

Routine StoryFight::Fight() {
  const Object* hero = HeroOfStory();
  const Vec3 middle = hero ? hero->Position() : Owner().Position();
  std::vector<Ref<StoryMonster>> pack;
  for (const Vec3 from : kFromWhere) pack.push_back(Send("StorySkitter", middle + from));
  const double end = Clock::PreciseTime() + kLongestFight;
  AWAIT(Until([pack, end] {
    const auto fights = [](const Ref<StoryMonster>& monster) { return monster && monster->IsAlive(); };
    return Clock::PreciseTime() >= end || std::ranges::none_of(pack, fights);
  }));
  if (hero = HeroOfStory(); hero) Send("StoryBrute", hero->Position() + kFromWhereTheBigOne);
  MsgCenter::SendMsgEasy(QuestEvent::QuestDo);
}

TYPES(StoryMonster, StoryFight);

}  // namespace game
