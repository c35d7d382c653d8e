#include "tests/support/Battles.h"

#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/ToolsService.h"
#include "game/data/rules/Matches.h"

namespace game {

std::string ArenaPlan(GameSceneID mode, bool withMonsters) {
  // The arena uses the doors of scene 15, the station.
  std::string plan = "scene 15\nset market\nmode circle\nseconds 60\nhour 10\nmiddle 12,8\nthorns 240\n";
  plan += IDExtensions::IsZPharosPVP(mode) ? "zone 0 2>5 2>10 2>20\n" : "zone 16 2>8 2>3 2>1\n";
  plan += R"(
area main at 0 0
#########################
#..c..d..i..x..^..$$..1.#
#.......................#
#.@...................@.#
#...p..e..b..a..v..m....#
#.......................#
#.......................#
#.......................#
#.......................#
#.......................#
#..................***..#
#....#####.........***..#
#..................***..#
#.@.......m.....@.......#
#.......................#
#>......................#
#########################

room 1 at 40 0 Cellar
#######
#+c+++#
#+++++#
#+++1+#
#+++++#
#######
)";
  if (!withMonsters)
    std::replace(plan.begin() + long(plan.find("#####")), plan.begin() + long(plan.find("room 1")), 'm', '.');
  return plan;
}

std::vector<GameSceneID> MatchPlaces() {
  std::vector<GameSceneID> places = BattlePlace::All();
  std::erase_if(places, [](GameSceneID scene) {
    const MatchPlace* place = FindMatchPlace(scene);
    return !place || place->spawns < 2;
  });
  return places;
}

void FillMatch(RelayInfo& match, GameSceneID place, int players, int localActor, int seed) {
  using enum Prop_PVP;
  const std::pair<Prop_PVP, float> values[] = {
      {HP, 100},         {ENERGY, 100},        {MOVE_SPEED, 3.5f},   {ATTACK, 20},
      {ATTACK_SPPED, 2}, {CRITICAL, 0},        {DEFENCE, 0},         {EXPLORE, 1},
      {TREAT, 1},        {ENERGY_RECOVER, 20}, {ENERGY_MULTIPLE, 1}, {RADIATION_DEFENCE, 8},
      {HURT, 0.3f},      {LOAD, 20000},        {RADIATION, 0}};
  std::vector<PropNet> props;
  for (const auto& [prop, value] : values) props.push_back({int(prop), value});

  match.Initialize();
  match.actorNr = localActor;
  match.randomSeed = seed;
  match.maxRoleNum = match.currRoleNum = players;
  SetMatchClocks(match, place);
  for (int slot = 0; slot < players; ++slot) {
    RelayRoleNet& role = *match.roleNets.emplace_back(std::make_shared<RelayRoleNet>());
    role.posIndex = role.index = slot;
    role.actorNr = 1 + 2 * slot;
    role.RoleId = 1001 + slot % 4;
    role.InitAttribute(props, RoleControl::Manual);
    role.InitEquip({});
  }
}

void MakeRobot(RelayRoleNet& role) {
  using enum Prop_PVP;
  const std::pair<Prop_PVP, float> values[] = {{ATTACK, 10},     {ATTACK_SPPED, 1.2f}, {CRITICAL, 0.05f},
                                               {DEFENCE, 0.05f}, {ENERGY_RECOVER, 10}, {RADIATION_DEFENCE, 2}};
  for (const auto& [prop, value] : values)
    role.allRoleProps[prop].ReplaceValue(RoleValueDataBase::kBase, FP::FromFloat(value), true);
  role.roleControl = RoleControl::Robot;
}

void PutPlayer(PlayerEntity& player, FPVec3 position) {
  PhysicScript& body = *player.truth().Phycis;
  body.quadTrans.position = player.Get<TSPositionComponent>().value = position;
  body.quadCollider->ColliderShape();
  Service<ToolsService>().SyncNowGrid(body, position);
}

void StartWithoutMonsters(BattleWorld& world) {
  if (!world.map) world.LoadPlace();
  world.InitServices();
  world.goods->allCharacter.clear();
  world.BuildSystems();
}

void LoadArena(BattleWorld& world, bool withMonsters) {
  world.LoadPlace(BattlePlace::Read("Arena", ArenaPlan(world.sceneId, withMonsters)));
}

void Rambler::ChooseErrand(PlayerEntity& player, FPVec3 position) {
  patience_ = 30 + Below(60);
  gait_ = Below(6);
  thing_ = nullptr;
  foe_ = nullptr;
  aim_ = position + FPVec3{Below(21) - 10, 0, Below(21) - 10};
  if (Below(4) == 0) {
    PlayerEntity* other = AllPlayers()[Below(int(AllPlayers().size()))];
    if (other != &player) foe_ = other;
    return;
  }
  for (int tries = 0; tries < 40 && !thing_; ++tries) {
    ThingStatePVP* thing = FindThing(1 + Below(tries < 20 ? 200 : 30));
    if (thing && ToolsUtil::ContainDistance(position, thing->quadTrans.position, 12)) thing_ = thing;
  }
}

void Rambler::Fiddle(PlayerEntity& player, InputCmd& cmd) {
  using enum InputCmdUseType;
  const InputCmdUseType uses[] = {ThrowStone, Pills, DropItem, CastHp, CastVit, WeaponMake, WeaponUse, TrapHole};
  cmd.Use(uses[Below(std::size(uses))], 1001, 1);
  if (cmd.useType == Pills) cmd.useID = kBandage;
  if (cmd.useType == WeaponMake) cmd.useID = Service<ComposeService>().NextWeapon(player);
  if (cmd.useType == WeaponUse) cmd.useID = player.weaponInHand();
  if (cmd.useType != DropItem) return;
  for (const auto& [type, stacks] : player.role().currItemBag)
    for (const auto& [id, stack] : stacks)
      if (stack.itemNum > 0) cmd.useID = ItemDeserializationData::Pack(type, id).index;
}

void Rambler::Play(PlayerEntity& player, FPVec3 position, InputCmd& cmd) {
  using enum PlayerBehaviorState;
  if (--patience_ < 0) ChooseErrand(player, position);
  if (player.state() == ListItem) return cmd.Use(InputCmdUseType::AllListItem, player.truth().listId);
  if (BelongTo(player.state(), Collect | UseItem | MakeWeapon)) return;
  if (Below(60) == 0) return Fiddle(player, cmd);

  const FPVec3 goal = thing_ ? thing_->quadTrans.position : foe_ ? foe_->position() : aim_;
  cmd.SetJoyStickRight(ToolsUtil::GetRelative(position, goal));
  cmd.Set(CmdKey::Look);
  if (!ToolsUtil::ContainDistance(position, goal, thing_ ? thing_->distanceToAction : 1)) {
    cmd.SetJoyStickLeft(ToolsUtil::GetRelative(position, goal));
    cmd.Set(CmdKey::Move);
    cmd.Set(CmdKey::GhostRun, gait_ < 2);
    cmd.Set(CmdKey::Sneak, gait_ == 2);
    return;
  }
  const GoodsType kind = thing_ ? thing_->goods.type : GoodsType::ThingDropBox;
  if (kind == GoodsType::ThingDropBox)
    return cmd.Set(Below(4) ? CmdKey::Attack_Light : Below(2) ? CmdKey::Attack_Hight : CmdKey::Define);
  const bool door = kind == GoodsType::ThingPortal, bush = kind == GoodsType::ThingThorn;
  cmd.Use(door   ? InputCmdUseType::Portal
          : bush ? InputCmdUseType::UseOil
                 : InputCmdUseType::Collect,
          thing_->goods.SID);
  patience_ = 0;
}

}  // namespace game
