/*
 * Tells the prologue as a table of numbered beats, each a list of deeds, which are mostly messages
 * to the hero, the camera, the windows and TeachSceneCtrl. questId counts the steps: QuestStart
 * plays beat 0, and QuestDo moves the count and plays the beat with the new number, if there is
 * one. Some deeds bring about the next QuestDo themselves, as Wait does by way of TeachSceneCtrl;
 * otherwise the story rests until something else sends it.
 */
#include "game/tutorial/story/TeachStoryView.h"

#include "engine/scene/World.h"
#include "game/base/avatar/RoleStates.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/framework/MsgCenter.h"
#include "game/tutorial/story/StoryMessages.h"
#include "game/tutorial/story/StoryTriggers.h"

namespace game {
namespace {

using Deed = std::function<void()>;
using Skill = StorySkillUI;

struct Beat {
  int number = 0;
  std::vector<Deed> deeds{};
};

// The same angle as StoryCamera's usual offset of 15 up and 15 back, at a fifth of the distance.
constexpr Vec3 kCloseBy{0, 3, -3};

// Nothing is sent until the deed is called. The values are captured as copies, since the table
// outlives the expressions that fill it.
template <class... Values>
Deed Tell(MsgId id, Values... values) {
  return [=] { MsgCenter::SendMsgEasy(id, values...); };
}

// Doesn't hold up the deeds after it. It starts a count in TeachSceneCtrl that ends with QuestDo:
// beat 5 sends HideCarUI at once, and the story steps on three seconds later.
Deed Wait(float seconds) {
  return Tell(TeachScnenEvent::WaitTimeDoQuest, seconds);
}

Deed Talk(int line) {
  return Tell(UITalk::Show, line);
}

// Task shows what the player should do from now on.
Deed Task(int text) {
  return Tell(StoryTask::Show, text);
}

// The object is looked up when the deed runs, because the table is filled at program start, before
// the scene's objects are there.
Deed LookAt(const char* name, Vec3 from) {
  return [=] { MsgCenter::SendMsgEasy(CameraEvent::FollowTarget, World::Current().FindByName(name), from); };
}

// The speed stays until the next Glide, so a beat that slows the camera to 0.5 needs a later one
// that sets 3 again.
Deed Glide(float speed) {
  return Tell(CameraEvent::SetSpeed, speed);
}

// These two work as a pair across beats: beat 13 sends kLock, and beat 20 sends kFree.
const Deed kLock = Tell(CharacterEvent::SheildCtrl), kFree = Tell(CharacterEvent::ReleaseCtrl);
const Deed kShowInput = Tell(UIInputPanel::Show), kHideInput = Tell(UIInputPanel::Hide);
const Deed kNoTask = Tell(StoryTask::Hide), kLookAtHero = Tell(CameraEvent::FollowRole);

// Numbers without a beat still count, though nothing is played for them, as between 0 and 5. Each
// number may stand only once, since Play takes the first match. A change in how many QuestDo
// messages a beat leads to shifts the numbers of all later beats. Beat 8 shows the course:
// CloseCarLight waits three seconds, puts the lights out and sends QuestDo, which leads to 9.
const Beat kBeats[] = {
    {0,
     {Tell(CharacterEvent::ChangeIdleState, RoleIdleState::BreathLess),
      Tell(CharacterEvent::ChangeMoveState, RoleMoveState::BreathLess), kLock, kHideInput, Talk(1001),
      Tell(UITalk::HideImage)}},
    {5, {Wait(3), Tell(TeachSceneUI::HideCarUI)}},
    {6, {Tell(UITalk::ChangeImage, std::string("Reusing_HeadIcon_Atlas"), std::string("BaseCon_Avatar1")), Talk(1006)}},
    {7, {Tell(TeachSceneUI::ShowStartBlackScreen)}},
    {8, {Tell(TeachScnenEvent::CloseCarLight, 3.0f)}},
    {9, {Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::BreathlessTrigger)}},
    {10, {Task(25033), kShowInput, kFree}},

    // The hero is out of breath.
    {13,
     {kNoTask, kHideInput, kLock, Tell(TeachScnenEvent::HideMoveTrigger, TriggerType::BreathlessTrigger), Wait(2),
      Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::BreathlessCollider)}},
    // The hero finds the flask.
    {17, {Tell(UIBlackScreen::Show), Wait(5), Glide(0.5f), LookAt("Item_1_2001_", kCloseBy)}},
    {19, {Wait(5), kLookAtHero}},
    {20, {Task(25034), Tell(UIBlackScreen::Hide), kShowInput, kFree, Glide(3)}},
    {24, {Task(25035), kLock, kHideInput, Tell(Skill::ShowItemMenu), Tell(Skill::ShowItemNode)}},
    {27,
     {kNoTask, Tell(CharacterEvent::ChangeIdleState, RoleIdleState::Normal),
      Tell(CharacterEvent::ChangeMoveState, RoleMoveState::Normal), Talk(1009), Tell(Skill::HideItemMenu)}},

    // The hero passes the dog.
    {30, {Wait(5), Glide(0.5f), LookAt("Enemy_Dog", kCloseBy)}},
    {31, {Wait(5), kLookAtHero}},
    {32,
     {Task(25036), Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::SneakTrigger), kFree, kShowInput,
      Tell(Skill::ShowItemMenu), Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::Sneak),
      Tell(Skill::ShwoSneakUI), Glide(3)}},
    {36,
     {kNoTask, kLock, Tell(TeachScnenEvent::HideMoveTrigger, TriggerType::SneakTrigger), Wait(5), kHideInput,
      Glide(0.5f), LookAt("Enemy_Dog", kCloseBy), Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::SneakCollider),
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::None), Tell(Skill::HideSneakUI),
      Tell(Skill::HideItemMenu)}},
    {40,
     {kLookAtHero, Glide(3), Task(25037), Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::RunTrigger), kFree,
      kShowInput, Tell(Skill::ShwoSneakUI), Tell(Skill::ShowGhostRunUI), Tell(Skill::ShowItemMenu),
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::Ghost)}},

    // The hero breaks the supply box.
    {44,
     {kNoTask, kHideInput, kLock, Talk(1010), Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::RunCollider),
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::None), Tell(Skill::HideSneakUI),
      Tell(Skill::HideItemMenu), Tell(Skill::HideGhostRunUI)}},
    {47, {Wait(5), LookAt("SourceBox", {0, 4, -3}), Glide(0.5f)}},
    {48, {Wait(5), kLookAtHero}},
    {49,
     {Task(25038), kShowInput, kFree, Tell(Skill::ShwoSneakUI), Tell(Skill::ShowGhostRunUI), Tell(Skill::ShowItemMenu),
      Tell(TeachSceneSkillUI::UpdateComposeInfo, 1001, 0), Tell(TeachSceneSkillUI::UpdateComposeInfo, 1002, 0),
      Tell(TeachSceneSkillUI::UpdateComposeInfo, 1003, 0), Tell(Skill::ShowComposeTip), Tell(Skill::ShowAtkUI),
      Glide(3)}},
    {52, {kNoTask, kLock, Tell(Skill::ShowMenuTwo), Tell(Skill::HideComposeTip)}},

    // The fight with the monsters.
    {54, {Task(25039), kFree, Tell(CharacterEvent::ChangeWeaponType, WeaponType::Axe)}},
    {55, {Tell(TeachScnenEvent::CreateEnemy)}},
    {57,
     {kNoTask, kLock, kHideInput, Wait(3), Tell(Skill::HideSneakUI), Tell(Skill::HideItemMenu),
      Tell(Skill::HideGhostRunUI), Tell(Skill::HideAtkUI)}},

    // The motel. The speakers are only heard, because the hero's eyes are closed. So the box shows no portrait.
    {60, {Tell(TeachSceneUI::HideStartBlackScreen), Wait(1)}},
    {62,
     {Tell(TeachScnenEvent::ShowDeadBody), Talk(1011), Tell(UITalk::HideImage), Tell(CharacterEvent::HideRole),
      Tell(TeachScnenEvent::HideEnemy),
      [] { MsgCenter::SendMsgEasy(CameraEvent::FollowTarget, World::Current().FindByName("DeadRole")); }}},
    {64, {Tell(TeachSceneUI::ShowStartBlackScreen), Wait(8)}},
    {66, {Tell(TeachSceneUI::HideStartBlackScreen), Wait(1)}},
    {68, {Talk(1012), Tell(UITalk::HideImage)}},
    {69, {[] { Log::Info("AllDone"); }}}};

}  // namespace

void TeachStoryView::OnCreated() {
  On<&TeachStoryView::Begin>(QuestEvent::QuestStart);
  // QuestDo may carry a number of steps or nothing, and each form has its handler.
  On<&TeachStoryView::Step>(QuestEvent::QuestDo);
  On<&TeachStoryView::StepBy>(QuestEvent::QuestDo);
}

void TeachStoryView::Begin() {
  HOOK(&TeachStoryView::Begin, this);
  questId = 0;
  Log::Info("Start");
  Play(questId);
}

// At -1 the story isn't under way, and steps are ignored until Begin sets 0. Only the beat at the
// new number is played: from 5, two steps lead to 7, and the deeds of 6 are left out.
void TeachStoryView::StepBy(int steps) {
  HOOK(&TeachStoryView::StepBy, this, steps);
  if (questId == -1) return;
  questId += steps;
  Log::Info("{}", questId);
  Play(questId);
}

// A deed may lead to another step while this loop runs. The loop isn't disturbed, as it keeps to
// the beat it has found and kBeats is constant.
void TeachStoryView::Play(int number) {
  const auto beat = std::ranges::find(kBeats, number, &Beat::number);
  if (beat == std::end(kBeats)) return;
  for (const Deed& deed : beat->deeds) deed();
}

TYPES(TeachStoryView);

}  // namespace game
