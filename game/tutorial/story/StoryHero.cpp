#include "game/tutorial/story/StoryHero.h"

#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/tutorial/story/StoryFight.h"
#include "game/tutorial/story/StoryMessages.h"

namespace game {
namespace {

constexpr float kSecondsToDrink = 1.5f, kSecondsToMake = 4, kSecondsBetweenBlows = 0.55f;
constexpr float kReach = 3;  // within this distance, a blow turns the hero to the target
constexpr int kPipe = 1001, kStone = 1002, kCord = 1003;
constexpr int kEnough = 2;

}  // namespace

void StoryHero::OnCreated() {
  On<&StoryHero::Do>(CharacterEvent::ChangeState);
  On<&StoryHero::Strike>(CharacterEvent::ChangeAtkType);
}

void StoryHero::OnFrame() {
  if (std::exchange(gait_, View().roleMoveState) != View().roleMoveState) ShowGait();
  LetWalk();
  ShowRing();
}

// The ring marks whom the player steers. In the story's own shots it would only lie around.
void StoryHero::ShowRing() const {
  const CharactorCtrl* steering = View().charactorCtrl.get();
  Object* ring = Owner().FindChild("Ring");
  if (ring && steering) ring->SetActive(steering->currRoleCtrlState != RoleCtrlState::Sheild);
}

// A hero who walks where the story asks for sneaking or running gets on, too, but the player is reminded of the key.
void StoryHero::LetWalk() {
  const CharactorView& view = View();
  const RoleMoveState wanted = view.canMoveStateEnum;
  if (!view.charactorCtrl || wanted == RoleMoveState::None || wanted == view.roleMoveState) return;
  if (view.charactorCtrl->offset == Vec3{} || view.charactorCtrl->currRoleCtrlState == RoleCtrlState::Sheild) return;
  SendMsgEasy(CharacterEvent::ChangeCanMoveState, RoleMoveState::None);
  SendMsgEasy(StoryTask::Repeat, wanted);
}

// The animator reads the number "Gait" only when a trigger is set, so the trigger of the current state is set once
// more.
void StoryHero::ShowGait() {
  Animator* anim = View().currAnim.Get();
  if (!anim) return;
  anim->SetInt("Gait", int(gait_));
  anim->SetTrigger(View().currCharactorFsmMgr->currCharactorState->triggerStr);
}

void StoryHero::Do(RoleState deed, bool) {
  Animator* anim = View().currAnim.Get();
  const auto play = [anim](const char* trigger) {
    if (anim) anim->SetTrigger(trigger);
  };
  if (deed == RoleState::InterActive) {
    play("PickTrigger");
    PickUp();
  } else if (deed == RoleState::UseItem) {
    play("DrinkTrigger");
    AudioController::Instance().SoundPlay("Sound/drink");
    Run(CountAfter(kSecondsToDrink));
  } else if (deed == RoleState::MakeItem) {
    play("MakeTrigger");
    AudioController::Instance().SoundPlay("Sound/build");
    Run(CountAfter(kSecondsToMake));
  }
}

Routine StoryHero::CountAfter(float seconds) {
  AWAIT(Seconds(seconds));
  SendMsgEasy(QuestEvent::QuestDo);
}

void StoryHero::PickUp() {
  if (View().itemInfos.empty()) return;
  const ItemInfoBase item = View().itemInfos.front();
  SendMsgEasy(CharacterEvent::GetItemInfo, item);  // takes the item off the hero's list
  if (item.targetPos) Destroy(item.targetPos.Get());
  AudioController::Instance().SoundPlay("Sound/pick_up");
  Count(item.itemType, item.itemId);
}

void StoryHero::Count(ItemType type, int id) {
  if (type != ItemType::Material_Battle) return SendMsgEasy(QuestEvent::QuestDo);
  CharactorView& view = View();
  int* counter = id == kPipe ? &view.itemA : id == kStone ? &view.itemB : id == kCord ? &view.itemC : nullptr;
  if (!counter) return;
  SendMsgEasy(TeachSceneSkillUI::UpdateComposeInfo, id, ++*counter);
  if (counted_ || std::min({view.itemA, view.itemB, view.itemC}) < kEnough) return;
  counted_ = true;
  view.charactorCtrl->NumCheck();
}

// FaceTarget turns the hero to the nearest monster or box in reach, so that the player need not aim.
void StoryHero::FaceTarget() {
  std::vector<Vec3> ways;
  const auto add = [&](const Component& target) {
    ways.push_back((target.Owner().Position() - Owner().Position()).Flat());
  };
  for (const StoryMonster* monster : World::Current().FindAllByType<StoryMonster>())
    if (monster->IsAlive()) add(*monster);
  for (const Ref<SourceEnemyView>& box : TeachSceneMgr::GetInstance().boxes)
    if (box) add(*box);
  const auto nearest = std::ranges::min_element(ways, {}, &Vec3::Length);
  if (nearest == ways.end() || nearest->Length() > kReach || *nearest == Vec3{}) return;
  Owner().SetRotation(Quat::LookRotation(*nearest));
}

void StoryHero::Strike(RoleAttackType) {
  if (Clock::PreciseTime() < readyAt_) return;
  readyAt_ = Clock::PreciseTime() + kSecondsBetweenBlows;
  FaceTarget();
  if (View().currAnim) View().currAnim->SetTrigger("StrikeTrigger");
  View().charactorCtrl->AttackVote();
  StoryMonster::HitAllBefore(Owner(), View().weaponType == WeaponType::Empty ? 1 : 2);
}

TYPES(StoryHero);

}  // namespace game
