#include "engine/scene/World.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/views/Cues.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/KeyInput.h"
#include "game/offline/Offline.h"
#include "game/offline/hero/PlayerStates.h"
#include "game/offline/scene/SceneTriggers.h"

namespace game::offline {
namespace {

constexpr float kHurtJolt = 0.22f;
constexpr TxT kTheyStay{22012};

bool IsStopOver() {
  const OffLineScene* scene = OffLineScene::Current();
  return scene && scene->IsClosed();
}

}  // namespace

void PlayerOffLineView::OnCreated() {
  OffLineCharactorView::OnCreated();
  Init();
}

void PlayerOffLineView::Init() {
  HOOK(&PlayerOffLineView::Init, this);
  OffLineCharactorView::Init({}, std::make_shared<PlayerAnimState>(this),
                             std::make_shared<PlayerBehaviourFsmMgr>(this));
  inputCtrl = std::make_shared<PlayerOffLineKeyBoradCtrl>(this);
  methodCtrl = std::make_shared<PlayerOffLineMethodCtrl>(this);
  skillShow = Owner().FindChild("StoneSkill");
  if (skillShow) skillShow->SetLocalScale({});
  ChooseSounds(true);
}

void PlayerOffLineView::InitData(const DungeonHeroNet& roleNet) {
  HOOK(&PlayerOffLineView::InitData, this, roleNet);
  Numbers().InitData(roleNet);
  const auto* role = StaticData::Current().StaticFix<RoleFix>(roleNet.RoleId);
  ChooseSounds(role && role->IsWoman());
}

void PlayerOffLineView::ChooseSounds(bool female) {
  clips = game::Resources::Load<RoleAudioSources>(RoleAudioSources::kPath);
  if (!clips) return;
  sound->move_Run = clips->move_Run_Out;
  sound->move_GhostRun = clips->move_GhostRun_Out;
  sound->search = clips->search;
  sound->hurt = female ? clips->heart_female : clips->heart_male;
  sound->move_Jogging = female ? clips->heavybreath_female : clips->heavybreath_male;
  // By WeaponCommonType.
  const std::pair<AudioClipDataBase, AudioClipDataBase> swings[] = {{},
                                                                    {clips->bat_Light, clips->bat_Skill},
                                                                    {clips->axe_Light, clips->axe_Skill},
                                                                    {clips->knife_Light, clips->knife_Skill}};
  const auto weapon = size_t(Numbers().weaponType);
  if (weapon < std::size(swings)) std::tie(sound->weapon_Light, sound->weapon_Skill) = swings[weapon];
}

void PlayerOffLineView::OnStarted() {
  OffLineCharactorView::OnStarted();
  Numbers().SetMaxWeight();
  SendMsgEasy(PvP_RoleCollectItemBagPanel::SetMaxWeight, int(Numbers().maxItemWeight));
  SendMsgEasy(PvP_RoleSkillPanel::ChangeWeaponIcon, Numbers().weaponId);
  if (Numbers().weaponType != WeaponCommonType::None) SendMsgEasy(PvP_RoleSkillPanel::Attack_HightShow);
}

void PlayerOffLineView::OnFrame() {
  methodCtrl->DataUpdate();
  if (IsStopOver() || IsDead())
    Wishes().ClearAll();  // the HUD's buttons still fill the input record
  else
    inputCtrl->UpdateInput();
  ChangeBehaviour();
  m_BehaviourStateMgr->OnBehaviourUpdate();
  Wishes().ClearAll();
  if (!m_Cc->IsGrounded() && Position().y != 0) Owner().SetPosition(Position().Flat());
  SendMsgEasy(RoleBloodTipAnim::SetData, HpRate());
}

void PlayerOffLineView::ChangeBehaviour() {
  HOOK(&PlayerOffLineView::ChangeBehaviour, this);
  const bool wasStriking = Doing() == Behaviour::Atk_Skill || Doing() == Behaviour::Atk_Normal;
  const Behaviour wanted = WantedBehaviour();
  const bool strikes = Request(wanted) && (wanted == Behaviour::Atk_Skill || wanted == Behaviour::Atk_Normal);
  // During a blow the press that asked for it goes on, and is refused, because the blow has used up the vitality and
  // started the cool-down. Only other refusals are explained.
  if (inputCtrl->IsBlowNew() && !wasStriking && !strikes) ExplainRefusedBlow();
}

Behaviour PlayerOffLineView::WantedBehaviour() {
  const OffLineInputInfo& input = Wishes();
  const OffLineCharactorData& data = Numbers();
  const bool skillReady = data.weaponType != WeaponCommonType::None && data.cd_AtkSkill <= 0;
  if (input.inDepot) return Behaviour::Depot;
  if (input.isAtk_Skill && skillReady && data.vit >= data.useVit_AtkSKill) return Behaviour::Atk_Skill;
  if (input.isAtk_Normal && data.vit >= data.useVit_AtkNormal) return Behaviour::Atk_Normal;
  if (input.isDef) return Behaviour::Defence;
  if (input.throwDir != Vec3{}) return Behaviour::Throw;
  if (input.isSearch) return Behaviour::Search;
  if (input.isOpenDoor) return Behaviour::OpenDoor;
  if (input.isPick) return Behaviour::Pick;
  if (input.isTreat) return Behaviour::Treat;
  return Behaviour::Move;
}

void PlayerOffLineView::ExplainRefusedBlow() {
  const OffLineCharactorData& data = Numbers();
  const bool wantsSkill = Wishes().isAtk_Skill && data.weaponType != WeaponCommonType::None;
  if (wantsSkill && data.cd_AtkSkill > 0) Remind(TxT::Cool_Down);
  if (wantsSkill && data.vit < data.useVit_AtkSKill) Remind(TxT::pvpTip_vitDeficiency);
  if (Wishes().isAtk_Normal && data.vit < data.useVit_AtkNormal) Remind(TxT::pvpTip_vitDeficiency);
}

void PlayerOffLineView::BeHurt(OffLineCharactorView* sender, float dmg, HurtSendType hurtType, bool crt) {
  HOOK(&PlayerOffLineView::BeHurt, this, sender, dmg, hurtType, crt);
  if (!sender || IsDead() || IsStopOver()) return;
  if (Doing() == Behaviour::Defence) {
    methodCtrl->UseVit(-dmg);
    if (Numbers().vit <= 0) {
      Wishes().isLayDown_Forward = true;
      Request(Behaviour::LayDown);
    }
    return effectCtrl->SetFx(FxEnum::DefineHurt, SetFxState::Play);
  }
  const Wound wound = TakeBlow(*sender, dmg);
  wasHurtByMonster = sender->Numbers().campValue < 0;  // people stand on the other side of the scale
  cue::Jolt(Vec3::Up() * -kHurtJolt);
  UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);  // the boot's window hides the attacker, and keeps the keys
  if (Numbers().hp <= 0) Request(Behaviour::Die);
  ShowDamage(DamageInfoType::Hurt, wound.size);
}

Vec3 PlayerOffLineView::GetAutoVote() {
  HOOK(&PlayerOffLineView::GetAutoVote, this);
  if (const Object* target = LNPCGlobalInfo::Manager().Target(this))
    return pos = {target->Position().x, Position().y, target->Position().z};
  const Vec3 stick{KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), 0, KeyInput::GetAxis(KeyAxis::Joy1_Vertical)};
  return pos = Position() + stick.Normalized() * 3;
}

void PlayerOffLineView::PathFindingTruckDepot() {
  HOOK(&PlayerOffLineView::PathFindingTruckDepot, this);
  const World& world = World::Current();
  // The hero must not be led across the GO mat, because that ends the stop.
  const auto distanceTo = [this](const Object& place) { return GroundDistance(Position(), place.Position()); };
  if (const Ref<Object> nearest = Nearest(waysOut, distanceTo)) bornPos = nearest;
  if (!bornPos) bornPos = world.FindByTag(OffLineScene::kBornTag);
  if (!bornPos) bornPos = world.FindByName("bornpos");
  if (const auto* depot = bornPos ? nullptr : world.FindByType<TruckDepotTrigger>()) bornPos = &depot->Owner();
  if (!bornPos) return Log::Error("neither a born position nor a depot trigger gives a path-finding target");
  Wishes().pathfindingTruckDepotOrder = bornPos;
}

// Exit searches the scene only once, because IsAtWayOut is asked in every frame.
Object* PlayerOffLineView::Exit() const {
  const auto* mat = exit_ ? nullptr : World::Current().FindByType<PlayerExitTrigger>();
  if (mat) exit_ = &mat->Owner();
  return exit_.Get();
}

bool PlayerOffLineView::IsAtWayOut() const {
  constexpr float kAtTheMat = 3.6f;  // metres from the middle of the GO mat
  const Object* exit = waysOut.empty() ? nullptr : Exit();
  const Object* goal = exit ? exit : bornPos.Get();
  return isAtCar && goal && GroundDistance(Position(), goal->Position()) <= kAtTheMat;
}

// StepOntoExit repeats the exit's question to a hero who stands on the mat already.
void PlayerOffLineView::StepOntoExit() {
  Object* exit = isOnExit_ ? nullptr : Exit();
  if (exit) return void(Wishes().pathfindingTruckDepotOrder = exit);
  inputCtrl->ClearAutoMove();
  if (isOnExit_) Leave();
}

void PlayerOffLineView::InitFinishData(int re) {
  HOOK(&PlayerOffLineView::InitFinishData, this, re);
  if (re == OffLineScene::kLeftByExit) SetPlayerItem(this);
  if (const auto& record = model::Dungeon().heroNet)
    record->allRoleProps.Set(Prop_PVP::CAMPVALUE, float(Numbers().campValue));
}

std::vector<ItemNet> PlayerOffLineView::Finds() {
  HOOK(&PlayerOffLineView::Finds, this);
  std::vector<ItemNet> finds = ItemsOf(Numbers().currItemBag);
  std::erase_if(finds, [](const ItemNet& item) {
    return rules::StaysOnTheRoad(ItemType(item.itemType), item.itemID, PlayerOffLineMethodCtrl::BandageId());
  });
  return finds;
}

void PlayerOffLineView::TellThatBandagesStay() const {
  SendMsgEasy(PVP_RoleShowLogPanel::ShowStringData, TxTExtensions::txt(kTheyStay));
}

void PlayerOffLineView::SetPlayerItem(PlayerOffLineView* view) {
  HOOK(&PlayerOffLineView::SetPlayerItem, this, view);
  view->Numbers().finishItem = view->Finds();
}

void PlayerOffLineView::UpdateItems(const ItemBag& addItems) {
  HOOK(&PlayerOffLineView::UpdateItems, this, addItems);
  for (const auto& [type, stacks] : addItems) {
    auto& own = Numbers().currItemBag[type];
    for (const auto& [itemId, stack] : stacks)
      if (!own.Add(itemId, stack)) own[itemId].AddNum(stack.itemNum);
  }
}

void PlayerOffLineView::OnTriggerEnter(Collider* other) {
  if (auto* box = other->Owner().Get<BoxCollectionUnit>()) AddOnce(searchObjList, box);
  if (other->Owner().Get<TruckDepotTrigger>()) ComeToCar(*other);
  if (!other->Owner().Get<PlayerExitTrigger>()) return;
  isOnExit_ = true;
  if (!IsDead()) Leave();
}

// AsksToLeave is true if the boot has no room for all finds. A hero who is chased is also asked about boxes, because
// the press may have been meant for the foe. A player who steps onto the GO mat means it.
bool PlayerOffLineView::AsksToLeave() {
  const bool mayBeAStray = IsChased() && !isOnExit_ && HudActions::Current().CountBoxes().left > 0;
  return mayBeAStray || !model::Dungeon().LeftByTheBoot(Finds()).empty();
}

void PlayerOffLineView::Leave() {
  HOOK(&PlayerOffLineView::Leave, this);
  constexpr TxT kLeaveNow{22013}, kStay{22014};
  if (enter) return;
  const Action<> driveOff(this, [this] {
    enter = true;
    if (OffLineScene* scene = OffLineScene::Current()) scene->CloseScene(OffLineScene::kLeftByExit);
  });
  if (!AsksToLeave()) return driveOff();
  const std::string finds = items::ListOf(model::Dungeon().LeftByTheBoot(Finds()));
  std::string question = TxTExtensions::txt_f(TxT::PVE_back_car_tip, finds);
  kit::WayOn other{TxT::outTask_pve_depotOpen, {this, [] { UIWindows::OpenWindow(WindowID::PVECarTrunkPanel); }}};
  if (finds.empty()) {
    const auto [left, all] = HudActions::Current().CountBoxes();
    question = TxTExtensions::txt(kLeaveNow) + "\n" + TxTExtensions::txt_f(TxT::pve_BoxSurplusNum, left, all);
    other = {kStay};
  }
  if (NeedsBandage()) question += "\n" + TxTExtensions::txt(kTheyStay);
  inputCtrl->ClearAutoMove();
  kit::AskWhich(question, {TxT::outTask_pve_back, driveOff}, other);
}

bool PlayerOffLineView::IsChased() const {
  return std::ranges::any_of(LNPCGlobalInfo::Manager()._ListView, [this](const Ref<OffLineCharactorView>& view) {
    const auto* npc = dynamic_cast<const NPCOfflineView*>(view.Get());
    return npc && npc->IsAfter(*this);
  });
}

// The car has several places: the mat, the way out, and where the hero began.
void PlayerOffLineView::ComeToCar(Collider& place) {
  AddOnce(carPlaces_, &place);
  if (std::exchange(isAtCar, true)) return;
  SendMsgEasy(PvP_RoleUseItemTip::ShowDepotBtn);
  SendMsgEasy(PvP_RoleSkillPanel::ShowDepotBtn);
  if (NeedsBandage() && !std::exchange(hasHeardAtCar_, true)) TellBeforeLeaving(false);
}

bool PlayerOffLineView::NeedsBandage() {
  const OffLineCharactorData& data = Numbers();
  return data.CountInBag(ItemType::Pills, PlayerOffLineMethodCtrl::BandageId()) > 0 && data.hp < data.realMaxHp;
}

// TellBeforeLeaving tells everything in one note, because a second note would take the place of the first one.
void PlayerOffLineView::TellBeforeLeaving(bool wasLed) {
  HOOK(&PlayerOffLineView::TellBeforeLeaving, this, wasLed);
  constexpr TxT kHereItIs{22005};
  const std::function<std::string()> whatIsTrueNow = [hero = Ref<PlayerOffLineView>(this), wasLed] {
    std::string words;
    if (!hero || IsStopOver()) return words;
    if (wasLed && hero->IsAtWayOut()) words = TxTExtensions::txt(kHereItIs);
    if (hero->NeedsBandage()) words += (words.empty() ? "" : "\n") + TxTExtensions::txt(kTheyStay);
    return words;
  };
  SendMsgEasy(UIMsgBoxTip::Show, whatIsTrueNow);
}

void PlayerOffLineView::OnTriggerExit(Collider* other) {
  if (const auto* box = other->Owner().Get<BoxCollectionUnit>()) std::erase(searchObjList, box);
  if (other->Owner().Get<PlayerExitTrigger>()) isOnExit_ = false;
  if (!other->Owner().Get<TruckDepotTrigger>()) return;
  std::erase(carPlaces_, other);
  if (!carPlaces_.empty()) return;
  isAtCar = false;
  Wishes().inDepot = false;  // the player may have asked for the boot while the hero was still running
  SendMsgEasy(PvP_RoleUseItemTip::HideDepot);
  SendMsgEasy(PvP_RoleUseItemTip::HideDepotBtn);
  SendMsgEasy(PvP_RoleSkillPanel::HideDepot);
  SendMsgEasy(PvP_RoleSkillPanel::HideDepotBtn);
  SendMsgEasy(PvP_NewBag::CloseBag);
}

PlayerStateCheck& PlayerStateCheck::singleton() {
  HOOK(&PlayerStateCheck::singleton);
  return PerWorld<PlayerStateCheck>();
}

bool PlayerStateCheck::CanMoveCheck() {
  HOOK(&PlayerStateCheck::CanMoveCheck, this);
  return false;
}

TYPES(PlayerOffLineView, PlayerStateCheck, PlayerHurtState, PlayerStunState, PlayerLayDownState);

}  // namespace game::offline
