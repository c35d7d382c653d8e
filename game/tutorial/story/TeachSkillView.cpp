/*
 * Runs the prologue's buttons, task text, item marker and time bar. Messages from the story show
 * and hide the parts by their scale; clicks, held pointers and keys go to PickUiCtrl, which turns
 * them into messages for the hero or back to this window. IsOffered ties the two together, as a
 * key works only while its button is shown. OnCreated subscribes, Initial hides the parts and
 * makes the two helpers, and after that OnFrame reads the keys while OnLate moves the marker and
 * fills the bar.
 */
#include "game/tutorial/story/TeachSkillView.h"

#include "engine/animation/Tweens.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/WidgetTweens.h"
#include "engine/ui/events/EventSystem.h"
#include "game/audio/AudioController.h"
#include "game/base/avatar/TeachSceneMgr.h"
#include "game/core/GlobalConfig.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/KeyCap.h"
#include "game/input/KeyInput.h"
#include "game/input/scene/SceneInput.h"
#include "game/scene/GameScene.h"
#include "game/tutorial/story/StoryMessages.h"
#include "game/tutorial/story/StoryTriggers.h"

namespace game {
namespace {

// These parts are hidden until the story shows them.
constexpr const char* kParts[] = {"AtkFist",   "AtkHard",           "Sneak",        "GhostRun", "Pick", "MainControl",
                                  "UseItem_1", "Tip_WeaponCompose", "WeaponButton", "MenuTwo"};
// These are indices into kParts, so both lists must keep the same order: kMenu is 5, and kParts[5]
// is MainControl.
enum StoryPart { kFist, kHard, kSneak, kRun, kPick, kMenu, kNode, kTip, kWeapon, kMenuTwo };

constexpr std::pair<const char*, KeyBtn> kKeys[] = {{"AtkFist", KeyBtn::Touch},   {"Pick", KeyBtn::Touch},
                                                    {"UseItem_1", KeyBtn::Touch}, {"ItemMenu", KeyBtn::Bag},
                                                    {"Sneak", KeyBtn::Squat},     {"GhostRun", KeyBtn::Sprint}};

constexpr std::pair<int, const char*> kMaterialLabels[] = {
    {1001, "itemA_Info"}, {1002, "itemB_Info"}, {1003, "itemC_Info"}};
constexpr int kNeeded = 2;

constexpr TxT kSkipStory{25050}, kBagIsEmpty{1996}, kOnlyParts{25047}, kHoldIt_f1{25048}, kInBrackets_f1{25064};
constexpr TxT kSneakCaption{25012}, kRunCaption{25013};
// MoveSkipButton negates these, so the button's anchored y goes between -32 and -132.
constexpr int kInTheCorner = 32, kUnderTheBand = 132;

// The tasks that need no walking, with their icons.
constexpr std::pair<TxT, const char*> kOnTheSpot[] = {{TxT{25035}, "bag"}, {TxT{25039}, "hatchet"}};

const CharactorView* Hero() {
  const Object* hero = World::Current().FindByName("MainRole");
  return hero ? hero->Get<CharactorView>() : nullptr;
}

// The road leads to the left, but the hero may have walked past an item or a box. So the icon points to the nearest of
// them.
const char* WayOn() {
  const CharactorView* hero = Hero();
  if (!hero) return "arrow-left";
  std::vector<Vec3> ways;
  // Each way is measured from the hero. Positive x is to the right and positive z up the screen,
  // because StoryCamera doesn't turn the camera sideways.
  const auto add = [&](const Component* thing) {
    ways.push_back(thing->Owner().Position() - hero->Owner().Position());
  };
  std::ranges::for_each(World::Current().FindAllByType<TeachGrassTriggerView>(), add);
  std::ranges::for_each(World::Current().FindAllByType<SourceEnemyView>(), add);
  const auto nearest = std::ranges::min_element(ways, {}, &Vec3::Length);
  if (nearest == ways.end()) return "arrow-left";
  // The longer axis decides, and a tie goes to the horizontal one. A way of (3, 0, -5) gives
  // arrow-down, and (4, 0, 4) gives arrow-right.
  if (std::abs(nearest->z) > std::abs(nearest->x)) return nearest->z > 0 ? "arrow-up" : "arrow-down";
  return nearest->x > 0 ? "arrow-right" : "arrow-left";
}

// Tasks done on the spot have a fixed icon. For the others the arrow is worked out anew at each
// call, so it is only as fresh as the last WriteTask.
const char* IconOfTask(TxT text) {
  const auto task = std::ranges::find(kOnTheSpot, text, &std::pair<TxT, const char*>::first);
  return task == std::end(kOnTheSpot) ? WayOn() : task->second;
}

void LeaveStory() {
  if (GameScene* scene = GameScene::scene()) scene->ToScene(GameSceneID::MainMotel_Empty);
}

// PickUiCtrl is no message receiver itself, so it sends through MsgCenter. Not all of these
// messages are for the hero: OpenMenu, ShowTimeBar and the Hide messages come back to
// TeachSkillView.
template <class... Values>
void TellHero(MsgId id, const Values&... values) {
  MsgCenter::SendMsgEasy(id, values...);
}

}  // namespace

void PickUiCtrl::Pick() {
  HOOK(&PickUiCtrl::Pick, this);
  TellHero(TeachSceneSkillUI::HidePickUI);
  TellHero(CharacterEvent::ChangeState, RoleState::InterActive, true);
}

void PickUiCtrl::OpenItems() {
  HOOK(&PickUiCtrl::OpenItems, this);
  TellHero(StorySkillUI::OpenMenu);
}

// Hiding the slot makes HoldsSomething false. While the bar runs its 1.5 seconds, OpenMenu then
// neither opens the slot nor says that the bag is empty.
void PickUiCtrl::UseItem() {
  HOOK(&PickUiCtrl::UseItem, this);
  TellHero(StorySkillUI::HideItemNode);
  TellHero(TeachSceneSkillUI::ShowTimeBar, 1.5f);
  TellHero(CharacterEvent::ChangeState, RoleState::UseItem, true);
}

// The second value of these messages sets the gait without counting a step of the story.
void PickUiCtrl::Sneak(bool pressed) {
  HOOK(&PickUiCtrl::Sneak, this, pressed);
  // Sneaking has a state for standing as well as one for walking, so both change together.
  // GhostRun changes only the walking one.
  TellHero(CharacterEvent::ChangeIdleState, pressed ? RoleIdleState::Snake : RoleIdleState::Normal, true);
  TellHero(CharacterEvent::ChangeMoveState, pressed ? RoleMoveState::Sneak : RoleMoveState::Normal, true);
}

void PickUiCtrl::GhostRun(bool pressed) {
  HOOK(&PickUiCtrl::GhostRun, this, pressed);
  TellHero(CharacterEvent::ChangeMoveState, pressed ? RoleMoveState::Ghost : RoleMoveState::Normal, true);
}

void PickUiCtrl::Attack(RoleAttackType kind) {
  HOOK(&PickUiCtrl::Attack, this, kind);
  TellHero(CharacterEvent::ChangeAtkType, kind);
}

void PickUiCtrl::MakeWeapon() {
  HOOK(&PickUiCtrl::MakeWeapon, this);
  TellHero(StorySkillUI::HideMenuTwo);
  TellHero(TeachSceneSkillUI::ShowTimeBar, 4.0f);
  TellHero(CharacterEvent::ChangeState, RoleState::MakeItem, true);
}

void ItemTargetCtrl::ItemTargetUpdate(const Object& target) {
  HOOK(&ItemTargetCtrl::ItemTargetUpdate, this, target);
  if (!gameObject) return;
  player2DPosition = UIWindows::WorldToCanvasPoint(target.Position());
  gameObject->SetPosition(player2DPosition);
}

// The click handlers read pickUICtrl when they are called, not when the table is built, so it is
// enough that Initial has made it before the first click.
PanelTables TeachSkillView::Tables() {
  return {.children = {{"UseItem_1", _itemNodeObj},
                       {"TimeBar", _timeBarObj},
                       {"ItemInfo", _targetObj},
                       {"process", m_bar},
                       {"jindu", showText}},
          .captions = {{"txt_Drink", TxT{25010}},
                       {"txt_Bag", TxT{25011}},
                       {"txt_Sneak", kSneakCaption},
                       {"txt_GhostRun", kRunCaption},
                       {"txt_AtkHard", TxT{25014}},
                       {"txt_AtkFist", TxT{25015}},
                       {"txt_Pick", TxT{25016}},
                       {"txt_Make", TxT{25017}},
                       {"txt_Compose", TxT{25018}},
                       {"txt_Skip", TxT{25032}}},
          .clicks = {{"Pick", [this] { pickUICtrl->Pick(); }},
                     {"ItemMenu", [this] { pickUICtrl->OpenItems(); }},
                     {"UseItem_1", [this] { pickUICtrl->UseItem(); }},
                     {"AtkFist", [this] { pickUICtrl->Attack(RoleAttackType::Light); }},
                     {"AtkHard", [this] { pickUICtrl->Attack(RoleAttackType::Strong); }},
                     {"weaponMakebtn", [this] { pickUICtrl->MakeWeapon(); }},
                     {"SettingBtn", Act<&SceneInput::SwitchMenu>()},  // not every phone has a menu key
                     {"SkipBtn", [] { kit::AskForGood(kSkipStory, LeaveStory); }}}};
}

// Part and Shown are template parameters because On takes its handler at compile time, and these
// messages bring no value to tell the parts apart. ListenFor with kPick ties ShowPickUI to the
// Switch for kPick and true, and HidePickUI to the one for kPick and false.
template <int Part, bool Shown>
void TeachSkillView::Switch() {
  Object* part = kit::Node(this)[kParts[Part]].Get();
  if (part) Tween::KillAll(*part);  // RepeatTask's tween would end on the scale that it began with
  ShowByScale(part, Shown);
}

template <int Part>
void TeachSkillView::ListenFor(MsgId show, MsgId hide) {
  On<&TeachSkillView::Switch<Part, true>>(show);
  On<&TeachSkillView::Switch<Part, false>>(hide);
}

void TeachSkillView::OnCreated() {
  using Skill = StorySkillUI;
  ListenFor<kFist>(Skill::ShowAtkUI, Skill::HideAtkUI);
  ListenFor<kHard>(Skill::ShowAtkHardUI, Skill::HideAtkHardUI);
  ListenFor<kSneak>(Skill::ShwoSneakUI, Skill::HideSneakUI);
  ListenFor<kRun>(Skill::ShowGhostRunUI, Skill::HideGhostRunUI);
  ListenFor<kPick>(TeachSceneSkillUI::ShowPickUI, TeachSceneSkillUI::HidePickUI);
  ListenFor<kMenu>(Skill::ShowItemMenu, Skill::HideItemMenu);
  ListenFor<kNode>(Skill::ShowItemNode, Skill::HideItemNode);
  ListenFor<kTip>(Skill::ShowComposeTip, Skill::HideComposeTip);
  ListenFor<kWeapon>(Skill::ShowWeaponInfoUI, Skill::HideWeaponInfoUI);
  ListenFor<kMenuTwo>(Skill::ShowMenuTwo, Skill::HideMenuTwo);
  On<&TeachSkillView::ShowTask>(StoryTask::Show);
  On<&TeachSkillView::HideTask>(StoryTask::Hide);
  On<&TeachSkillView::RepeatTask>(StoryTask::Repeat);
  On<&TeachSkillView::ShowMarker>(TeachSceneSkillUI::ShowItemInfoUI);
  On<&TeachSkillView::HideMarker>(TeachSceneSkillUI::HideItemInfoUI);
  On<&TeachSkillView::OpenMenu>(Skill::OpenMenu);
  On<&TeachSkillView::CloseMenu>(Skill::CloseMenu);
  On<&TeachSkillView::ShowTimeBar>(TeachSceneSkillUI::ShowTimeBar);
  On<&TeachSkillView::HideTimeBar>(TeachSceneSkillUI::HideTimeBar);
  On<&TeachSkillView::ShowMaterial>(TeachSceneSkillUI::UpdateComposeInfo);
  On<&TeachSkillView::MoveSkipButton<kUnderTheBand>>(UIBlackScreen::Show);
  On<&TeachSkillView::MoveSkipButton<kInTheCorner>>(UIBlackScreen::Hide);
  // A changed key alters the text of the task, and the hero's walking alters its arrow, so
  // WriteTask is called again for both.
  KeyInput::AttachResetAction(Act<&TeachSkillView::WriteTask>(this));
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&TeachSkillView::WriteTask>(this));
}

// The same method and object as in OnCreated are named here, so that both callbacks are removed.
// Left in place, they would call WriteTask on a window that is gone.
void TeachSkillView::OnDestroyed() {
  HOOK_OVER(&TeachSkillView::OnDestroyed, UIPanel::OnDestroyed, this);
  UIPanel::OnDestroyed();
  KeyInput::RemoveResetAction(Act<&TeachSkillView::WriteTask>(this));
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&TeachSkillView::WriteTask>(this));
}

// The skip button moves down while the black bands are on the screen, because they would cover it.
template <int Top>
void TeachSkillView::MoveSkipButton() {
  constexpr float kSeconds = 0.5f;
  auto& corner = kit::Node(this)["Corner_n"].As<ui::Rectangle>();
  tween::MoveAnchored(corner, {corner.AnchoredPosition().x, -Top}, kSeconds);
}

void TeachSkillView::OnStarted() {
  if (isSimple) Initial();
}

// No message opens this window. It is shown from the start, with all its parts hidden.
void TeachSkillView::Initial() {
  HOOK_OVER(&TeachSkillView::Initial, UIPanel::Initial, this);
  InitialBases();
  for (const char* part : kParts) ShowByScale(kit::Node(this)[part].Get(), false);
  for (const Ref<Object>& part : {_timeBarObj, _targetObj}) ShowByScale(part.Get(), false);
  // The item's slot has two switches. Its scale tells whether the hero has the item, and its
  // active flag whether the menu is open. IsOffered needs both, while HoldsSomething looks at the
  // scale alone.
  _itemNodeObj->SetActive(false);
  HideTask();
  for (const auto& [button, key] : kKeys) ShowKeyCap(kit::Node(this)[button]["Key_n"], key);
  itemTargetCtrl = std::make_shared<ItemTargetCtrl>();
  itemTargetCtrl->gameObject = _targetObj;
  pickUICtrl = std::make_shared<PickUiCtrl>();
  pickUICtrl->view = this;
  AddPointerDownLisenter("AtkFist", [this](const ui::Event&) { strikes_ = true; });
  AddPointerUpLisenter("AtkFist", [this](const ui::Event&) { strikes_ = false; });
  AddPointerDownLisenter("Sneak", [this](const ui::Event&) { pickUICtrl->Sneak(true); });
  AddPointerUpLisenter("Sneak", [this](const ui::Event&) { pickUICtrl->Sneak(false); });
  AddPointerDownLisenter("GhostRun", [this](const ui::Event&) { pickUICtrl->GhostRun(true); });
  AddPointerUpLisenter("GhostRun", [this](const ui::Event&) { pickUICtrl->GhostRun(false); });
}

// A button may have its full scale and yet lie in a part that is scaled away, so each parent below
// this window is checked too. An unknown name gives false.
bool TeachSkillView::IsOffered(const char* button) const {
  const kit::Node node = kit::Node(this)[button];
  if (!node || !node.Get()->IsActive()) return false;
  for (const Object* part = node.Get(); part && part != &Owner(); part = part->Parent())
    if (!IsShownByScale(*part)) return false;
  return true;
}

// The keys do the same as in matches, as far as the story allows it.
void TeachSkillView::OnFrame() {
  // The deed is called only when the key's state changes: once with true on pressing, once with
  // false on letting go. While the button isn't offered, held keeps its last value, so a key let
  // go in the meantime is reported when the button is back.
  const auto hold = [this](const char* button, KeyBtn key, bool& held, void (PickUiCtrl::*deed)(bool)) {
    if (!IsOffered(button)) return;
    const bool isHeld = KeyInput::GetButton(key);
    if (std::exchange(held, isHeld) != isHeld) ((*pickUICtrl).*deed)(isHeld);
  };
  hold("Sneak", KeyBtn::Squat, sneaks_, &PickUiCtrl::Sneak);
  hold("GhostRun", KeyBtn::Sprint, runs_, &PickUiCtrl::GhostRun);
  StrikeWhileHeld();
  if (KeyInput::GetButtonDown(KeyBtn::Bag) && IsOffered("ItemMenu")) pickUICtrl->OpenItems();
  ShowTouchKeyOnItsButton();
  if (!KeyInput::GetButtonDown(KeyBtn::Touch)) return;
  // The first button that is offered takes the press. strikesByKey_ is set only if that is
  // AtkFist, so a key held down after picking something up doesn't go on to strike.
  if (IsOffered("Pick")) return pickUICtrl->Pick();
  if (IsOffered("UseItem_1")) return pickUICtrl->UseItem();
  strikesByKey_ = IsOffered("AtkFist");
  if (strikesByKey_) return pickUICtrl->Attack(RoleAttackType::Light);
  // With nothing to use, this key does nothing, whereas the bag key still asks OpenMenu for its
  // message.
  if (IsOffered("ItemMenu") && HoldsSomething()) pickUICtrl->OpenItems();
}

// StrikeWhileHeld strikes on while the button or its key is held, or what strikes in matches. The hero strikes no
// faster for it.
void TeachSkillView::StrikeWhileHeld() {
  // When the button goes away both flags are cleared, so striking has to begin with a new press
  // once it is back. A held mouse button over the UI rules out KeyBtn::Flip, so that a click on
  // some button isn't a blow as well.
  const bool isOffered = IsOffered("AtkFist");
  strikes_ &= isOffered;
  strikesByKey_ &= isOffered && KeyInput::GetButton(KeyBtn::Touch);
  const bool isClickOnUi = Input::IsHeld(Key::Mouse0) && PerWorld<ui::EventSystem>().IsPointerOverUi();
  const bool isBlow = isOffered && !isClickOnUi && KeyInput::GetButton(KeyBtn::Flip);
  if (strikes_ || strikesByKey_ || isBlow) pickUICtrl->Attack(RoleAttackType::Light);
}

// The key for KeyBtn::Touch serves all three buttons, and belongs to the first that is offered.
void TeachSkillView::ShowTouchKeyOnItsButton() {
  // On a phone, or without a key for it, isFree starts as false and none of the buttons shows the
  // key. Otherwise it turns false at the first offered button: with UseItem_1 and AtkFist both
  // offered, only UseItem_1 shows it. The order must match the one in OnFrame.
  bool isFree = !GlobalConfig::IsOnPhone() && KeyInput::AnsweringKey(KeyBtn::Touch) != Key::None;
  for (const char* button : {"Pick", "UseItem_1", "AtkFist"}) {
    const bool isOffered = IsOffered(button);
    kit::Node(this)[button]["Key_n"].Show(isFree && isOffered);
    isFree &= !isOffered;
  }
}

// The story shows the item's slot when the hero has got the item.
bool TeachSkillView::HoldsSomething() const {
  return IsShownByScale(*_itemNodeObj);
}

void TeachSkillView::OnLate() {
  if (itemInfoTarget && itemTargetCtrl) itemTargetCtrl->ItemTargetUpdate(*itemInfoTarget);
  if (!updateTimeBar) return;
  // Each frame adds its share of targetTime: 0.03 seconds of 1.5 add 0.02, or 2 percent. The first
  // sum of 1 or more ends the count, shows 100% and hides the bar; before that the percentage is
  // rounded down.
  const float fill = m_bar->Fill() + Clock::Delta() / targetTime;
  updateTimeBar = fill < 1;
  showNum = updateTimeBar ? int(fill * 100) : 100;
  m_bar->SetFill(fill);
  showText->SetText(fmt::format("{}%", showNum));
  if (!updateTimeBar) ShowByScale(_timeBarObj.Get(), false);
}

void TeachSkillView::ShowTask(int text) {
  task_ = TxT(text);
  AudioController::Instance().SoundPlay("Sound/notice");
  kit::Node(this)["Task"].Show();
  WriteTask();
}

// A text may name the keys for walking, sneaking or running. On a phone it names the button to hold instead.
void TeachSkillView::WriteTask() {
  const auto inBrackets = [](const std::string& words) { return TxTExtensions::txt_f(kInBrackets_f1, words); };
  // Names the keys for one way of moving. If sneaking is on C and walking on W, A, S and D, Squat
  // gives "C + W A S D" in brackets, and without a held key only the four are listed. On a phone
  // plain walking gives an empty string, as there is no button to hold.
  const auto keys = [&](std::optional<KeyBtn> held) -> std::string {
    if (GlobalConfig::IsOnPhone()) {
      if (!held) return "";
      const TxT button = held == KeyBtn::Squat ? kSneakCaption : kRunCaption;
      return inBrackets(TxTExtensions::txt_f(kHoldIt_f1, TxTExtensions::txt(button)));
    }
    std::vector<std::string> ways;
    for (const KeyBtn way : {KeyBtn::Up, KeyBtn::Left, KeyBtn::Down, KeyBtn::Right})
      ways.push_back(KeyInput::Caption(way));
    return inBrackets(fmt::format("{}{}", held ? KeyInput::Caption(*held) + " + " : "", fmt::join(ways, " ")));
  };
  // The timer and the key callback may come before the first task is set.
  if (task_ == TxT{}) return;
  const kit::Node task = kit::Node(this)["Task"];
  task.Text(task_, keys({}), keys(KeyBtn::Squat), keys(KeyBtn::Sprint));
  task["Icon_n"].Icon(IconOfTask(task_));
}

void TeachSkillView::HideTask() {
  kit::Node(this)["Task"].Hide();
}

// Parts that aren't offered are left alone, so a hidden button isn't animated. Any gait but Sneak
// points to the GhostRun button.
void TeachSkillView::RepeatTask(RoleMoveState gait) {
  AudioController::Instance().SoundPlay("Sound/notice");
  for (const char* part : {"Task", gait == RoleMoveState::Sneak ? "Sneak" : "GhostRun"})
    if (IsOffered(part)) tween::PunchScale(*kit::Node(this)[part].Get(), Vec3::One() * 0.25f, 1, 4);
}

// With the item at hand its slot becomes active. Otherwise a message explains the lack: kOnlyParts
// if the hero has no weapon but at least one material, for instance counts of 1, 0 and 0, and
// kBagIsEmpty in the other cases, also when no hero is found.
void TeachSkillView::OpenMenu() {
  HOOK(&TeachSkillView::OpenMenu, this);
  if (HoldsSomething()) return _itemNodeObj->SetActive(true);
  if (updateTimeBar) return;  // the item is being used
  const CharactorView* hero = Hero();
  const bool hasParts = hero && hero->weaponType == WeaponType::Empty && hero->itemA + hero->itemB + hero->itemC > 0;
  kit::Tell(hasParts ? kOnlyParts : kBagIsEmpty);
}

void TeachSkillView::CloseMenu() {
  HOOK(&TeachSkillView::CloseMenu, this);
  _itemNodeObj->SetActive(false);
}

// The least time of 0.01 seconds keeps OnLate from dividing by zero. A call while the bar is
// running starts it again from zero.
void TeachSkillView::ShowTimeBar(float seconds) {
  HOOK(&TeachSkillView::ShowTimeBar, this, seconds);
  targetTime = std::max(seconds, 0.01f);
  m_bar->SetFill(0);
  showNum = 0;
  updateTimeBar = true;
  ShowByScale(_timeBarObj.Get(), true);
}

void TeachSkillView::HideTimeBar() {
  HOOK(&TeachSkillView::HideTimeBar, this);
  ShowByScale(_timeBarObj.Get(), false);
}

// The marker gets its place in OnLate, which follows the target frame by frame until HideMarker
// clears it.
void TeachSkillView::ShowMarker(const ItemInfoBase& item) {
  itemInfoTarget = item.targetPos;
  ShowByScale(_targetObj.Get(), true);
}

void TeachSkillView::HideMarker() {
  itemInfoTarget = nullptr;
  ShowByScale(_targetObj.Get(), false);
}

// An id that has no label or no item row changes nothing. For 1002 and a count of 1, itemB_Info
// shows the item's name and 1/2, with the 1 in the colour that NeedColorTag chooses.
void TeachSkillView::ShowMaterial(int id, int count) {
  const Item_Fix* item = StaticData::Current().FindItem(ItemType::Material_Battle, id);
  for (const auto& [material, label] : kMaterialLabels)
    if (material == id && item)
      kit::Node(this)[label].Text(
          fmt::format("{} {}{}</color>/{}", item->itemName, items::NeedColorTag(count, kNeeded), count, kNeeded));
}

// Scripts know the prologue's messages as members of TeachSceneSkillUI, which has the others of its range.
#define STORY_MESSAGE(Name) static constexpr MsgId Name = StorySkillUI::Name;
// A name has to stand both in this struct and in the list below, or Expose doesn't get it.
struct StoryMessageNames {
  STORY_MESSAGE(ShowAtkUI)
  STORY_MESSAGE(HideAtkUI)
  STORY_MESSAGE(ShowAtkHardUI)
  STORY_MESSAGE(HideAtkHardUI)
  STORY_MESSAGE(ShwoSneakUI)
  STORY_MESSAGE(HideSneakUI)
  STORY_MESSAGE(ShowGhostRunUI)
  STORY_MESSAGE(HideGhostRunUI)
  STORY_MESSAGE(ShowItemMenu)
  STORY_MESSAGE(HideItemMenu)
  STORY_MESSAGE(OpenMenu)
  STORY_MESSAGE(CloseMenu)
  STORY_MESSAGE(ShowItemNode)
  STORY_MESSAGE(HideItemNode)
  STORY_MESSAGE(ShowComposeTip)
  STORY_MESSAGE(HideComposeTip)
  STORY_MESSAGE(ShowWeaponInfoUI)
  STORY_MESSAGE(HideWeaponInfoUI)
  STORY_MESSAGE(ShowMenuTwo)
  STORY_MESSAGE(HideMenuTwo)
};
#undef STORY_MESSAGE
using N = StoryMessageNames;
// The constant is there for its initializer, which registers the names during static
// initialization, without a call from elsewhere.
const bool kStoryMessagesExposed =
    script::Expose<&N::ShowAtkUI, &N::HideAtkUI, &N::ShowAtkHardUI, &N::HideAtkHardUI, &N::ShwoSneakUI, &N::HideSneakUI,
                   &N::ShowGhostRunUI, &N::HideGhostRunUI, &N::ShowItemMenu, &N::HideItemMenu, &N::OpenMenu,
                   &N::CloseMenu, &N::ShowItemNode, &N::HideItemNode, &N::ShowComposeTip, &N::HideComposeTip,
                   &N::ShowWeaponInfoUI, &N::HideWeaponInfoUI, &N::ShowMenuTwo, &N::HideMenuTwo>("TeachSceneSkillUI");

TYPES(TeachSkillView, PickUiCtrl, ItemTargetCtrl);

}  // namespace game
