/*
 * Sets up the prologue and changes it when the story says so. TeachScene does its work in Inital,
 * on AllCheckIsDown or, with isSimple, at the start: it adds TeachSceneCtrl and TeachStoryView to
 * its own object, readies the windows, makes the hero and fills the box. TeachSceneCtrl keeps
 * references to the named objects that it puts away, so that later messages can switch them. Some
 * of its handlers answer with QuestDo, which moves the story on. StoryCamera passes camera
 * messages to the current scene's camera.
 */
#include "game/tutorial/story/TeachScene.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/base/avatar/TeachSceneMgr.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/camera/SceneCamera.h"
#include "game/tutorial/story/StoryFight.h"
#include "game/tutorial/story/StoryHero.h"
#include "game/tutorial/story/TeachStoryView.h"

namespace game {
namespace {

constexpr WindowID kStoryWindows[] = {WindowID::ProgressBar, WindowID::TeachUIBlackScreen, WindowID::TeachUICar,
                                      WindowID::Input,       WindowID::TeachSkill,         WindowID::BlackScreen,
                                      WindowID::Talk};
constexpr Vec3 kBesideTheVan{100.86f, 0, 13.91f};
constexpr std::pair<const char*, TriggerType> kGates[] = {{"BreathlessTrigger", TriggerType::BreathlessTrigger},
                                                          {"SneakTrigger", TriggerType::SneakTrigger},
                                                          {"GhostTrigger", TriggerType::RunTrigger}};

// A missing object is logged and comes back as null, so callers check the result and the rest of
// the scene still gets built.
Object* InStory(std::string_view name) {
  Object* object = World::Current().FindByName(name);
  if (!object) Log::Error("the story lacks its \"{}\"", name);
  return object;
}

// The reference is returned although the object is now inactive, so that it can be switched on
// later without another search by name.
Ref<Object> PutAwayInStory(std::string_view name) {
  Object* object = InStory(name);
  if (object) object->SetActive(false);
  return object;
}

// A list may hold null entries, because TeachSceneCtrl::Inital adds the result of each search
// whether or not it found something.
void SwitchAll(const std::vector<Ref<Object>>& objects, bool on) {
  for (const Ref<Object>& object : objects)
    if (object) object->SetActive(on);
}

}  // namespace

Doing PrologueScene::Now() const {
  HOOK_OVER(&PrologueScene::Now, GameScene::Now, this);
  return Doing::Prologue;
}

void TeachScene::OnCreated() {
  Application().CanvasCheck();
  On<&TeachScene::Inital>(TeachSceneCheck::AllCheckIsDown);
}

// With isSimple the order counts: Inital adds TeachStoryView, which begins on QuestStart, so the
// message has to come after it.
void TeachScene::OnStarted() {
  if (isSimple) Inital();
  SendMsgEasy(QuestEvent::QuestStart);
}

void TeachScene::Inital() {
  HOOK(&TeachScene::Inital, this);
  Owner().Add<TeachSceneCtrl>().Inital();
  Owner().Add<TeachStoryView>();
  UIWindows::ReadyWindows({std::begin(kStoryWindows), std::end(kStoryWindows)});
  // The eyelids go behind the other windows, so that lines are seen while the eyes are closed.
  if (auto* lids = dynamic_cast<UIPanel*>(UIWindows::Loaded(WindowID::TeachUIBlackScreen)))
    lids->Owner().SetSiblingIndex(0);
  // Players with a keyboard need no stick.
  if (auto* stick = dynamic_cast<UIPanel*>(UIWindows::Loaded(WindowID::Input)))
    kit::Node(stick)["StickBack_n"].Show(GlobalConfig::Current().platform != Platform::STANDALONE);
  MakeHero();
  for (const auto& [name, type] : kGates)
    if (Object* gate = InStory(name)) gate->Add<TeachMoveTriggerView>().Inital(type);
  if (Object* things = InStory("StaticScene"))
    if (Object* flask = things->FindChild("Item_1_2001_")) flask->Add<TeachGrassTriggerView>().Inital();
  FillBox();
}

// StoryCamera::FollowHero and TeachSkillView find the hero by the name MainRole, so it must change
// in all these places together. If the hero can't be loaded, the camera isn't aimed either.
void TeachScene::MakeHero() {
  Object* hero = Resources::LoadGO("StoryCharactor", "Charactor/");
  if (!hero) return;
  hero->name = "MainRole";
  hero->SetPosition(kBesideTheVan);
  hero->Add<CharactorView>().Initial(kBesideTheVan);
  hero->Add<StoryHero>();
  if (auto* eye = Owner().Get<StoryCamera>()) eye->BeginAt(*hero);
}

// Each thing under BoxDrop is set up, listed in the box and then switched off. If BoxDrop is
// missing, the loop runs over an empty list and the box has no drops.
void TeachScene::FillBox() {
  Object* object = InStory("SourceBox");
  if (!object) return;
  auto& box = object->Add<SourceEnemyView>();
  box.Inital();
  TeachSceneMgr::GetInstance().boxes.push_back(&box);
  Object* drops = InStory("BoxDrop");
  for (Object* drop : drops ? drops->Children() : std::vector<Object*>()) {
    drop->Add<TeachGrassTriggerView>().Inital();
    box.drops.push_back(drop);
    drop->SetActive(false);
  }
}

void TeachSceneCtrl::OnCreated() {
  using Self = TeachSceneCtrl;
  On<&Self::StartWaitTimeAndDoQuest>(TeachScnenEvent::WaitTimeDoQuest);
  On<&Self::StartCloseCarLight>(TeachScnenEvent::CloseCarLight);
  On<&Self::ShowWall>(TeachScnenEvent::ActiveMoveCollider);
  On<&Self::HideWall>(TeachScnenEvent::HideMoveCollider);
  On<&Self::ShowDeadBody>(TeachScnenEvent::ShowDeadBody);
  On<&Self::CreateEnemy>(TeachScnenEvent::CreateEnemy);
  On<&Self::HideEnemy>(TeachScnenEvent::HideEnemy);
}

void TeachSceneCtrl::OnStarted() {
  if (isSimple) Inital();
}

// Should run once, because a second run would add the same objects to deadZombie and npc again.
// The car lights are the only objects here that stay on, as the story puts them out later.
void TeachSceneCtrl::Inital() {
  HOOK(&TeachSceneCtrl::Inital, this);
  carLights = InStory("CarLightGroup");
  breathColl = PutAwayInStory("BreathlessColl");
  sneakColl = PutAwayInStory("SneakColl");
  runColl = PutAwayInStory("GhostColl");
  for (const char* name : {"Zombie_Dead_1", "Zombie_Dead_2", "Zombie_Dead_3", "Zombie_Dead_4", "Zombie_Boss_1"})
    deadZombie.push_back(PutAwayInStory(name));
  for (const char* name : {"Build_1002_", "Build_1003_", "Build_1004_", "Role_OldMan"})
    npc.push_back(PutAwayInStory(name));
  deadRole = PutAwayInStory("DeadRole");
}

void TeachSceneCtrl::StartWaitTimeAndDoQuest(float seconds) {
  HOOK(&TeachSceneCtrl::StartWaitTimeAndDoQuest, this, seconds);
  Run(CountAfter(seconds, nullptr));
}

void TeachSceneCtrl::StartCloseCarLight(float seconds) {
  HOOK(&TeachSceneCtrl::StartCloseCarLight, this, seconds);
  Run(CountAfter(seconds, carLights));
}

// Both timed messages end here. The parameters are taken by value because the routine goes on
// after its caller has returned. Without an object to switch off it is a mere pause before
// QuestDo.
Routine TeachSceneCtrl::CountAfter(float seconds, Ref<Object> switchedOff) {
  AWAIT(Seconds(seconds));
  if (switchedOff) switchedOff->SetActive(false);
  SendMsgEasy(QuestEvent::QuestDo);
}

// Only the three collider types have a wall. The trigger types in kGates give null, and ShowWall
// and HideWall then do nothing.
Object* TeachSceneCtrl::LessonWall(TriggerType type) const {
  switch (type) {
    case TriggerType::BreathlessCollider:
      return breathColl.Get();
    case TriggerType::SneakCollider:
      return sneakColl.Get();
    case TriggerType::RunCollider:
      return runColl.Get();
    default:
      return nullptr;
  }
}

void TeachSceneCtrl::ShowWall(TriggerType type) {
  if (Object* wall = LessonWall(type)) wall->SetActive(true);
}

void TeachSceneCtrl::HideWall(TriggerType type) {
  if (Object* wall = LessonWall(type)) wall->SetActive(false);
}

// Brings on what Inital put away, apart from the three walls. QuestDo comes last, when the objects
// are in place for the next step.
void TeachSceneCtrl::ShowDeadBody() {
  HOOK(&TeachSceneCtrl::ShowDeadBody, this);
  SwitchAll(deadZombie, true);
  SwitchAll(npc, true);
  if (deadRole) deadRole->SetActive(true);
  SwitchAll(normalEnemy, false);
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachSceneCtrl::CreateEnemy() {
  HOOK(&TeachSceneCtrl::CreateEnemy, this);
  TeachCreateMonster();
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachSceneCtrl::TeachCreateMonster() {
  HOOK(&TeachSceneCtrl::TeachCreateMonster, this);
  Owner().GetOrAdd<StoryFight>().Begin();
}

// The monsters are found by their type, so they need no entry in normalEnemy. They are switched
// off, not destroyed, and no QuestDo follows.
void TeachSceneCtrl::HideEnemy() {
  HOOK(&TeachSceneCtrl::HideEnemy, this);
  for (StoryMonster* monster : World::Current().FindAllByType<StoryMonster>()) monster->Owner().SetActive(false);
  SwitchAll(normalEnemy, false);
}

void StoryCamera::OnCreated() {
  On<&StoryCamera::FollowHero>(CameraEvent::FollowRole);
  // FollowTarget may carry a target alone or a target with an offset, and each form has its
  // handler.
  On<&StoryCamera::Follow>(CameraEvent::FollowTarget);
  On<&StoryCamera::FollowFrom>(CameraEvent::FollowTarget);
  On<&StoryCamera::SetSpeed>(CameraEvent::SetSpeed);
}

// The camera looks due north, 45 degrees down.
void StoryCamera::BeginAt(Object& hero) {
  const GameScene* scene = GameScene::scene();
  if (!scene || !scene->camera()) return;
  SceneCamera& eye = *scene->camera();
  if (const Camera* camera = Camera::Main()) eye.fov = camera->fieldOfView;
  eye.SetCameraRotation({45, 0, 0});
  eye.cameraSpeed = 3;
  // An offset of 15 up and 15 back makes an angle of 45 degrees, which agrees with the rotation
  // above and keeps the hero in the middle of the view. If one changes, the other must too.
  eye.SetFollowTarget(&hero, offset, true);
}

void StoryCamera::FollowHero() {
  Follow(World::Current().FindByName("MainRole"));
}

void StoryCamera::Follow(Object* target) {
  FollowFrom(target, offset);
}

// A null target, as from a search that found nothing, leaves the camera on what it followed
// before.
void StoryCamera::FollowFrom(Object* target, Vec3 from) {
  HOOK(&StoryCamera::FollowFrom, this, target, from);
  const GameScene* scene = GameScene::scene();
  if (target && scene && scene->camera()) scene->camera()->SetFollowTarget(target, from, false);
}

void StoryCamera::SetSpeed(float speed) {
  const GameScene* scene = GameScene::scene();
  if (scene && scene->camera()) scene->camera()->cameraSpeed = speed;
}

TYPES(PrologueScene, TeachScene, TeachSceneCtrl, StoryCamera);

}  // namespace game
