#include "game/battle/rules/PlayerService.h"

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/EquipService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Noise.h"
#include "game/battle/rules/ToolsService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Battle.h"
#include "game/data/tables/rows/Heroes.h"

namespace game {
namespace {

constexpr int kBaitMonster = 10001;
constexpr size_t kMostBaits = 8;  // baits cost nothing, so one peer could fill the map with them
constexpr FP kBaitAhead = FP::FromFloat(2.9), kBaitHeight = FP::FromFloat(0.2);
constexpr int kBareArmour[] = {1000, 2000, 3000};

int LoadoutId(const RelayRoleNet& role, EquipShowType slot) {
  const RoleNetEquipData* worn = role.allRoleEquips.Find(slot);
  return worn ? worn->id : int(slot) * RelayRoleNet::kBareHands;
}

void AddLooks(PlayerEntity& player, const RelayRoleNet& role) {
  player.Add(ViewWeaponUseIdComponent{LoadoutId(role, EquipShowType::Weapon)});
  player.Add(ViewWeaponBagIdComponent{RelayRoleNet::kBareHands});
  player.Add(ViewEquipHeadIdComponent{LoadoutId(role, EquipShowType::Shoes)});
  player.Add(ViewEquipBodyIdComponent{LoadoutId(role, EquipShowType::Body)});
  player.Add(ViewEquipHandIdComponent{LoadoutId(role, EquipShowType::Hand)});
  player.Add(ViewAnimComponent{PlayerAnimState::Idle_Normal});
  player.Add(ViewAnimSpeedComponent{1});
}

// ColliderOf returns null if the hero's row names no model that battles have.
std::unique_ptr<TSColliderQuad> ColliderOf(int heroId, TSTransformQuad& transform) {
  constexpr FP kPrecision = 100;
  const auto* hero = StaticData::Current().StaticFix<RoleFix>(heroId);
  const auto* model = hero ? StaticData::Current().StaticFix<ModelFix>(hero->modelFixPVP) : nullptr;
  return model ? TSColliderQuad::FromModel(transform, *model, kPrecision) : nullptr;
}

void AddPose(PlayerEntity& player, FPVec3 position, FPVec3 facing) {
  player.Add(TSPositionComponent{{position}});
  player.Add(ABPositionComponent{{.value = position}});
  player.Add(TSRotationComponent{{facing}});
  player.Add(ABRotationComponent{{.value = facing}});

  PhysicScript& body = *player.truth().Phycis;
  body.quadTrans.owner = &player;
  body.quadTrans.position = position;
  body.quadTrans.Forward(facing);
  if (auto collider = ColliderOf(player.role().RoleId, body.quadTrans)) body.quadCollider = std::move(collider);
  body.quadCollider->ColliderShape();
}

PlayerEntity& MakePlayer(PlayerContext& context, const std::shared_ptr<RelayRoleNet>& role) {
  PlayerEntity& player = context.CreateEntity();
  player.Add(NumberComponent{role->actorNr});
  player.Add(UniqueDataComponent{{.roleNet = role, .Phycis = std::make_shared<PhysicScript>()}});
  for (auto& [slot, arm] : role->allRoleEquips) arm.broughtBy = role->actorNr;
  player.truth().currHp = player.MaxHp();
  player.Add(SyncDataComponent());
  player.sync().motionData.currVit = player.Value(Prop_PVP::ENERGY);
  player.Add(PlayTameComponent());
  AddLooks(player, *role);

  const FPVec3 start = PlayerService::GetPlayerPositionTS(role->posIndex);
  AddPose(player, start, (BattleWorld::Current().sceneData->worldCenter - start).Normalized());
  // With this entry, players can be hit where they stand before they have given a command.
  Service<LagService>().UpdateExtraCmd(player, {player.state(), player.position(), player.facing()});
  return player;
}

void AddPrediction(PlayerEntity& player) {
  player.SetFlag<MainComponent>(true);
  player.Add(OPPositionComponent{{player.position()}});
  player.Add(OPRotationComponent{{player.facing()}});
  player.Add(OperateDataComponent{player.sync()});
}

void AddFigure(PlayerEntity& player) {
  IPlayerView* view = Service<IViewService>().MakePlayerView(player);
  if (!view) return;
  player.Add(ViewComponent{view});
  view->set_position(player.position().ToFloat());
  view->set_rotation(player.facing().ToFloat());
  view->Link(player);
}

void HashPass(const PassData& pass, StateHash& hash) {
  const BehaviorWorking& working = pass.working;
  const MotionData& motion = pass.motionData;
  hash.Add(pass.currentRequest.state(), pass.nextRequest.state(), working.enter, working.exit, working.stateTime,
           working.stateDelayTime, working.stateNodeExist);
  hash.Add(motion.jogging.joggingState, motion.jogging.joggingTime, motion.currVit, motion.recoverVitCd,
           motion.moveSpeedFactor, motion.fistAtkType, motion.atkSkillCd, motion.throwStoneCd, motion.recoverHpTime,
           motion.recoverVitTime, motion.sID);
}

void HashTruth(const TruthData& truth, StateHash& hash) {
  hash.Add(truth.currHp, truth.isDead, truth.lineState, truth.playerMurder ? truth.playerMurder->number() : 0,
           truth.atkDamage, truth.noAtkCd, truth.bagWeaponCurrHp, truth.currArmsNum, truth.currItemWeight,
           truth.moveSpeedWeightFacotr, truth.roomId, truth.portalPos, truth.noiseData.noiseState,
           truth.noiseData.currTime, truth.usePillsId, truth.listId);
  hash.Add(truth.Phycis->quadTrans.position, truth.Phycis->quadTrans.rotation,
           truth.Phycis->quadCollider->Shape().position);
  if (truth.scoreData) hash.Add(truth.scoreData->accountType, truth.scoreData->rank, truth.scoreData->score);
  for (const auto& buff : truth.buffList) hash.Add(buff->currDotTime, buff->currBuffTime, buff->finishWork);
  for (const auto& buff : truth.activeBuffList) hash.Add(buff->buffId, buff->currDuration, buff->currFrequency);
}

void HashRole(const RelayRoleNet& role, StateHash& hash) {
  hash.Add(role.resource, role.kill, role.score, role.water, role.food, role.fuel, role.pb, role.renown, role.gasoline);
  hash.Add(LoadoutId(role, EquipShowType::Weapon));
  for (const auto& [prop, parts] : role.allRoleProps) hash.Add(parts.GetValue());
  for (const auto& [type, stacks] : role.currItemBag)
    for (const auto& [id, stack] : stacks)
      if (stack.itemNum) hash.Add(type, id, stack.itemNum);
  for (const auto& [id, weapon] : role.currWeaponBag) hash.Add(weapon.weaponState);
  for (const auto& [slot, piece] : role.currEquibHp) hash.Add(piece.equibId, piece.currHp);
  for (const auto& [id, count] : role.castItemDic) hash.Add(count);
}

}  // namespace

void PlayerService::Hash(StateHash& hash) const {
  hash.Section("the players' poses");
  for (PlayerEntity* player : AllPlayers())
    hash.Add(player->number(), player->position(), player->facing(), player->weaponInHand());
  hash.Section("the players' behaviour");
  for (PlayerEntity* player : AllPlayers()) HashPass(player->sync(), hash);
  hash.Section("the players' truth");
  for (PlayerEntity* player : AllPlayers()) HashTruth(player->truth(), hash);
  hash.Section("the players' taming");
  for (PlayerEntity* player : AllPlayers()) hash.Add(player->Get<PlayTameComponent>().currentTameTime);
  hash.Section("the roles");
  for (PlayerEntity* player : AllPlayers()) HashRole(player->role(), hash);
}

void PlayerService::CreatePlayer(PlayerContext& context) {
  HOOK(&PlayerService::CreatePlayer, this, context);
  BattleWorld& world = BattleWorld::Current();
  for (const auto& role : world.match.roleNets) {
    PlayerEntity& player = MakePlayer(context, role);
    const bool local = role->actorNr == world.match.actorNr;
    role->SetMaxWeight(local);
    if (local) AddPrediction(player);
    AddFigure(player);
    Service<ToolsService>().SyncNowGrid(*player.truth().Phycis, player.position());
    if (local)
      MakeLocal(player);
    else if (role->roleControl == RoleControl::Robot)
      player.Add(BehaviorComponent{BehaviorTree_Lockstep::ForRobot(player)});
  }
  Service<IViewService>().SetAllPlayers(context.GetEntities());
  PostToHud(TestPosPanel::Init);
}

void PlayerService::MakeLocal(PlayerEntity& player) {
  mainPlayer = &player;
  player.Add(BehaviorComponent{BehaviorTree_Lockstep::ForRetreat(player)});
  Service<SoundService>().InitMainPlayer(player);
  if (player.Has<ViewComponent>()) {
    Service<IViewService>().SetMainPlayer(player.view());
    Service<SoundService>().InitMianView(player.view());
  }

  PostToHud(PVEMiniMapPanel::Player, player.view().Figure());
  player.role().UI.SetHp(player.truth().currHp);
  player.role().UI.SetVit(player.sync().motionData.currVit);
  for (int bare : kBareArmour) Service<EquipService>().ChangeEquip(player, bare, 0);
  PostToHud(PvP_RoleCollectItemBagPanel::SetMaxWeight, player.Value(Prop_PVP::LOAD).ToInt());
  PostToHud(PvP_RoleInfoDataPanel::SetHpMax, player.MaxHp());
  PostToHud(PvP_RoleInfoDataPanel::SetHpCurr, player.truth().currHp);
  PostToHud(PvP_RoleInfoDataPanel::SetVitMax, player.Value(Prop_PVP::ENERGY));
  TellNoTouch(player);
  Service<ComposeService>().ChangeWeapon(player, player.weaponInHand());
  Service<IInputService>().slef = &player;
  PostToHud(PvP_RoleInfo_New::InitRole, &player);
  PostToHud(PvP_CastItemPanel::InitRoleNet, player.truth().roleNet);
  PostToHud(PvP_RoleSkillPanel::StoneShow);
}

FPVec3 PlayerService::GetPlayerPositionTS(int index) {
  HOOK_AS("LockstepScene.GetPlayerPositionTS", &PlayerService::GetPlayerPositionTS, index);
  const std::vector<Int3>& starts = BattleWorld::Current().sceneData->playerPositions;
  if (starts.empty()) throw std::runtime_error("the place has no starts");
  const Int3 start = starts[size_t(index) % starts.size()];
  return {start.x / 100, start.y / 100, start.z / 100};
}

const std::vector<PlayerEntity*>& PlayerService::allPlayers() const {
  HOOK_AS("PlayerService.get_allPlayers", &PlayerService::allPlayers, this);
  return AllPlayers();
}

bool PlayerService::PlayerAlive(PlayerEntity* player) const {
  HOOK(&PlayerService::PlayerAlive, this, player);
  if (!player) player = mainPlayer.Get();
  return player && !player->isDead();
}

void PlayerService::CreateMeat(PlayerEntity& player) {
  HOOK(&PlayerService::CreateMeat, this, player);
  std::erase(baits_, nullptr);
  const FPVec3 place = player.position() + player.facing() * kBaitAhead + FPVec3{0, kBaitHeight, 0};
  if (baits_.size() < kMostBaits) baits_.push_back(CreateMonsterTest(place, player.facing()));
}

MonsterEntity* PlayerService::CreateMonsterTest(FPVec3 endPoint, FPVec3 forward) {
  HOOK(&PlayerService::CreateMonsterTest, this, endPoint, forward);
  return Service<MonsterService>().CreateMonster(kBaitMonster, MonsterType::Normal, endPoint, forward, 3, 10,
                                                 PatrolType::Random, {});
}

void PlayerService::OPStateChange(PlayerEntity& player) {
  HOOK(&PlayerService::OPStateChange, this, player);
  player.view().SearchSound(false);
  Tell(player, PvP_RoleCollectBarPanel::Hide);
}

}  // namespace game
