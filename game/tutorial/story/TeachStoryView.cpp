#include "game/tutorial/story/TeachStoryView.h"

#include "engine/scene/World.h"
#include "game/base/avatar/RoleStates.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/framework/MsgCenter.h"
#include "game/tutorial/story/StoryMessages.h"
#include "game/tutorial/story/StoryTriggers.h"

namespace game {
namespace {

constexpr Vec3 kCloseBy{0, 3, -3};

// What the player is asked to do from that number on, or nothing while the story goes by itself.
struct Task {
  int number = 0, text = 0;
};
constexpr Task kTasks[] = {{10, 25033}, {13}, {20, 25034}, {24, 25035}, {27},        {32, 25036}, {36},
                           {40, 25037}, {44}, {49, 25038}, {52},        {54, 25039}, {57}};

template <class... Values>
void Tell(MsgId id, const Values&... values) {
  MsgCenter::SendMsgEasy(id, values...);
}

void Wait(float seconds) {
  Tell(TeachScnenEvent::WaitTimeDoQuest, seconds);
}

void Talk(int line) {
  Tell(UITalk::Show, line);
}

void Lock() {
  Tell(CharacterEvent::SheildCtrl);
}

void Free() {
  Tell(CharacterEvent::ReleaseCtrl);
}

void LookAt(const char* name, Vec3 from) {
  Tell(CameraEvent::FollowTarget, World::Current().FindByName(name), from);
}

void LookAtHero() {
  Tell(CameraEvent::FollowRole);
}

void Glide(float speed) {
  Tell(CameraEvent::SetSpeed, speed);
}

}  // namespace

void TeachStoryView::OnCreated() {
  On<&TeachStoryView::Begin>(QuestEvent::QuestStart);
  On<&TeachStoryView::Step>(QuestEvent::QuestDo);
  On<&TeachStoryView::StepBy>(QuestEvent::QuestDo);
}

void TeachStoryView::Begin() {
  HOOK(&TeachStoryView::Begin, this);
  questId = 0;
  Log::Info("Start");
  Tell(CharacterEvent::ChangeIdleState, RoleIdleState::BreathLess);
  Tell(CharacterEvent::ChangeMoveState, RoleMoveState::BreathLess);
  Lock();
  Tell(UIInputPanel::Hide);
  Talk(1001);
  Tell(UITalk::HideImage);
}

void TeachStoryView::StepBy(int steps) {
  HOOK(&TeachStoryView::StepBy, this, steps);
  if (questId == -1) return;
  questId += steps;
  Log::Info("{}", questId);
  Ask(questId);
  Play(questId);
}

void TeachStoryView::Ask(int number) {
  for (const Task& task : kTasks)
    if (task.number == number) task.text ? Tell(StoryTask::Show, task.text) : Tell(StoryTask::Hide);
}

void TeachStoryView::Play(int number) {
  using Skill = StorySkillUI;
  switch (number) {
    case 5:
      Wait(3);
      return Tell(TeachSceneUI::HideCarUI);
    case 6:
      Tell(UITalk::ChangeImage, std::string("Reusing_HeadIcon_Atlas"), std::string("BaseCon_Avatar1"));
      return Talk(1006);
    case 7:
      return Tell(TeachSceneUI::ShowStartBlackScreen);
    case 8:
      return Tell(TeachScnenEvent::CloseCarLight, 3.0f);
    case 9:
      return Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::BreathlessTrigger);
    case 10:
      Tell(UIInputPanel::Show);
      return Free();

    case 13:  // out of breath
      Tell(UIInputPanel::Hide);
      Lock();
      Tell(TeachScnenEvent::HideMoveTrigger, TriggerType::BreathlessTrigger);
      Wait(2);
      return Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::BreathlessCollider);
    case 17:  // the flask
      Tell(UIBlackScreen::Show);
      Wait(5);
      Glide(0.5f);
      return LookAt("Item_1_2001_", kCloseBy);
    case 19:
      Wait(5);
      return LookAtHero();
    case 20:
      Tell(UIBlackScreen::Hide);
      Tell(UIInputPanel::Show);
      Free();
      return Glide(3);
    case 24:
      Lock();
      Tell(UIInputPanel::Hide);
      Tell(Skill::ShowItemMenu);
      return Tell(Skill::ShowItemNode);
    case 27:
      Tell(CharacterEvent::ChangeIdleState, RoleIdleState::Normal);
      Tell(CharacterEvent::ChangeMoveState, RoleMoveState::Normal);
      Talk(1009);
      return Tell(Skill::HideItemMenu);

    case 30:  // the dog
      Wait(5);
      Glide(0.5f);
      return LookAt("Enemy_Dog", kCloseBy);
    case 31:
      Wait(5);
      return LookAtHero();
    case 32:
      Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::SneakTrigger);
      Free();
      Tell(UIInputPanel::Show);
      Tell(Skill::ShowItemMenu);
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::Sneak);
      Tell(Skill::ShwoSneakUI);
      return Glide(3);
    case 36:
      Lock();
      Tell(TeachScnenEvent::HideMoveTrigger, TriggerType::SneakTrigger);
      Wait(5);
      Tell(UIInputPanel::Hide);
      Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::SneakCollider);
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::None);
      Tell(Skill::HideSneakUI);
      return Tell(Skill::HideItemMenu);
    case 40:
      Tell(TeachScnenEvent::ActiveMoveTrigger, TriggerType::RunTrigger);
      Free();
      Tell(UIInputPanel::Show);
      Tell(Skill::ShwoSneakUI);
      Tell(Skill::ShowGhostRunUI);
      Tell(Skill::ShowItemMenu);
      return Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::Ghost);

    case 44:  // the box
      Tell(UIInputPanel::Hide);
      Lock();
      Talk(1010);
      Tell(TeachScnenEvent::ActiveMoveCollider, TriggerType::RunCollider);
      Tell(CharacterEvent::ChangeCanMoveState, RoleMoveState::None);
      Tell(Skill::HideSneakUI);
      Tell(Skill::HideItemMenu);
      return Tell(Skill::HideGhostRunUI);
    case 47:
      Wait(5);
      LookAt("SourceBox", {0, 4, -3});
      return Glide(0.5f);
    case 48:
      Wait(5);
      return LookAtHero();
    case 49:
      Tell(UIInputPanel::Show);
      Free();
      Tell(Skill::ShwoSneakUI);
      Tell(Skill::ShowGhostRunUI);
      Tell(Skill::ShowItemMenu);
      for (const int material : {1001, 1002, 1003}) Tell(TeachSceneSkillUI::UpdateComposeInfo, material, 0);
      Tell(Skill::ShowComposeTip);
      Tell(Skill::ShowAtkUI);
      return Glide(3);
    case 52:
      Lock();
      Tell(Skill::ShowMenuTwo);
      return Tell(Skill::HideComposeTip);

    case 54:  // the fight
      Free();
      return Tell(CharacterEvent::ChangeWeaponType, WeaponType::Axe);
    case 55:
      return Tell(TeachScnenEvent::CreateEnemy);
    case 57:
      Lock();
      Tell(UIInputPanel::Hide);
      Wait(3);
      Tell(Skill::HideSneakUI);
      Tell(Skill::HideItemMenu);
      Tell(Skill::HideGhostRunUI);
      return Tell(Skill::HideAtkUI);

    case 60:  // the motel
      Tell(TeachSceneUI::HideStartBlackScreen);
      return Wait(1);
    case 62:
      Tell(TeachScnenEvent::ShowDeadBody);
      Talk(1011);
      Tell(UITalk::HideImage);  // she only hears them
      Tell(CharacterEvent::HideRole);
      Tell(TeachScnenEvent::HideEnemy);
      return Tell(CameraEvent::FollowTarget, World::Current().FindByName("DeadRole"));
    case 64:
      Tell(TeachSceneUI::ShowStartBlackScreen);
      return Wait(8);
    case 66:
      Tell(TeachSceneUI::HideStartBlackScreen);
      return Wait(1);
    case 68:
      Talk(1012);
      return Tell(UITalk::HideImage);
    case 69:
      return Log::Info("AllDone");
  }
}

TYPES(TeachStoryView);

}  // namespace game
