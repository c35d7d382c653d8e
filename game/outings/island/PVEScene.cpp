/*
 * Runs an outing that a hero makes without other players: a walk along a random line of islands
 * joined by portals, or a lesson's match. Start-up draws the line, gathers the monster groups of
 * each island and joins the islands; InitScene_Finish then wakes the first monsters and starts the
 * routines. CameraClose and CameraOpen frame each passage through a portal. An end is settled by
 * End, which accepts just the first one, and on the island CloseScene then gathers the haul and
 * Report sends it until the scene changes.
 */
#include "game/outings/island/PVEScene.h"

#include "engine/core/Strings.h"
#include "game/audio/AudioController.h"
#include "game/base/heroes/WayHome.h"
#include "game/battle/LocalMatch.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/goods/ThingSpecial.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Lessons.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/data/depot/Stock.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/rules/Visits.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/input/camera/SceneCamera.h"
#include "game/outings/island/IslandLine.h"

namespace game {
namespace {

// Ids of the things that connect the islands. An island's number in the line is added to the first two.
constexpr int kDepartures = 100, kLandings = 200;
constexpr int kExitTrigger = 1;
constexpr int kStepOnTrigger = 40001;

constexpr int kMusic = 2201;
// WatchTheBag waits this long between two saves, so a game that is killed loses about the last
// half second of finds.
constexpr float kBetweenLooks = 0.5f;  // seconds

bool IsStationLesson(GameSceneID scene) {
  return scene == GameSceneID::TrainStation_PVE_Teach;
}

PVE_IslandModel& IslandModel() {
  return Face::facade().ModifyModel<PVE_IslandModel>();
}

// The report has fields for most currencies. Petrol and score have none, so they are reported as the cans, souvenirs
// and keys that are worth them.
std::vector<int> WhatHasNoField(const ItemBag& bag) {
  // The result is flat: a stack of 3 adds three numbers, its kind, its id and 3. The stack itself
  // is reported, not its worth.
  std::vector<int> items;
  for (const ItemNet& stack : ItemsOf(bag)) {
    const Item_Fix* item = StaticData::Current().FindItem(ItemType(stack.itemType), stack.itemID);
    const ItemInfo worth = item ? rules::WorthAtHome(*item) : ItemInfo{};
    // Stock::Of gets the count of worth itself, so the comparison depends on whether the worth is
    // score and not on how much it is.
    if (worth.itemType == ItemType::Gas || worth == Stock::Of(IdentityValueType::Score, worth.itemCount))
      items.insert(items.end(), {stack.itemType, stack.itemID, stack.count});
  }
  return items;
}

FPVec3 Flat(Vec3 point) {
  return FPVec3::FromFloat(point.Flat());
}

}  // namespace

void PVEScene::OnStarted() {
  HOOK_OVER(&PVEScene::OnStarted, LockstepScene::OnStarted, this);
  // Without any roles in the relay no match was prepared, so the scene runs as a test on a sample
  // match. This is decided before the base class starts, so that its start already finds the flag
  // set.
  simpleModel = simpleModel || model::Relay().roleNets.empty();
  LockstepScene::OnStarted();
}

void PVEScene::SimpleModel() {
  HOOK_OVER(&PVEScene::SimpleModel, LockstepScene::SimpleModel, this);
  PrepareSampleMatch(GSID(), 1);
  // The whole limit and what is left of it both begin at CastTime. If the scene has no mission
  // row, they stay as PrepareSampleMatch left them.
  if (const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(GSID())))
    model::Relay().limitedTime = model::Relay().surplusTime = mission->CastTime;
  if (IsIsland()) IslandModel().heroLevel = 1;
}

void PVEScene::ClearServices() {
  HOOK_OVER(&PVEScene::ClearServices, LockstepScene::ClearServices, this);
  LockstepScene::ClearServices();
  if (simpleModel) model::Relay().Initialize();  // otherwise the next scene would take the test scene for its match
}

void PVEScene::InitServices() {
  HOOK_OVER(&PVEScene::InitServices, LockstepScene::InitServices, this);
  LockstepScene::InitServices();
  Service<StateService>().IsClientMode = true;
}

void PVEScene::InitScene_Start() {
  HOOK_OVER(&PVEScene::InitScene_Start, LockstepScene::InitScene_Start, this);
  LockstepScene::InitScene_Start();
  // The lessons need neither line nor spawns and leave the method here.
  if (!IsIsland()) {
    IsStationLesson(GSID()) ? InitPharos() : InitFuel();
    UIWindows::OpenWindow(WindowID::TeachLogShowPanel);
    return InitFOV();
  }
  // heroLevel is 0 until something sets it, so the monsters get level 1 at least.
  Service<MonsterService>().level = std::max(1, IslandModel().heroLevel);
  // CreateLinePortal, called from OnThingReady, reads both line and spawns, so these two calls
  // must be done by then.
  InitIsland();
  InitSpawns();
  AudioController::Instance().Play_Sea();
  UIWindows::ReadyWindow(WindowID::MainBeach);
  MsgCenter::SendMsgEasy(GameDescPanel::Init, GSID());
  UIWindows::OpenWindow(WindowID::PVEMiniMapPanel);
}

void PVEScene::InitPharos() {
  HOOK(&PVEScene::InitPharos, this);
  UIWindows::ReadyWindows({WindowID::RoleBatteryShowPanel, WindowID::RoleMapDisPanel, WindowID::PVPGreenScreen});
  if (SafeZone* zone = CurrentZone()) zone->Announce();
}

void PVEScene::InitFuel() {
  HOOK(&PVEScene::InitFuel, this);
  UIWindows::ReadyWindow(WindowID::MainBeach);
}

void PVEScene::InitFOV() {
  HOOK(&PVEScene::InitFOV, this);
  fov = &FOVCenter::Cover(world().place->drawing);
}

// ---- The line of islands.

const BattlePlace::Island& PVEScene::IslandOf(const std::string& name) const {
  // The name must belong to an island of the plan, because the search result is dereferenced as it
  // is. This includes the fixed names that DrawLineOfIslands adds: "Enter", "Center" and "Exit".
  return *std::ranges::find(world().place->islands, name, &BattlePlace::Island::name);
}

void PVEScene::InitIsland() {
  HOOK(&PVEScene::InitIsland, this);
  LineIslands();
  portals.Clear();
  // The exit points are replaced by the departures in the order of the line, so the index of an
  // exit is also its island's place in the line. WhatTheStepDoes relies on this.
  std::vector<Vec3>& exits = world().sceneData->exitPoints;
  exits.clear();
  for (const std::string& name : line) exits.push_back(IslandOf(name).departure);
}

TxT PVEScene::WhatTheStepDoes(size_t exit) const {
  constexpr TxT kNextIsland{21725}, kLastIsland{21726};
  // In a line of 6 islands, exits 0 to 4 lead to the next island and exit 5 is the last.
  return exit + 1 == line.size() ? kLastIsland : kNextIsland;
}

void PVEScene::LineIslands() {
  HOOK(&PVEScene::LineIslands, this);
  std::vector<std::string> easy, hard;
  // The first letter of the name sorts the islands: A is easy, B is hard. Others stay out of the
  // draw, and DrawLineOfIslands places the fixed ones by name.
  for (const BattlePlace::Island& island : world().place->islands) {
    if (island.name.starts_with('A')) easy.push_back(island.name);
    if (island.name.starts_with('B')) hard.push_back(island.name);
  }
  line = DrawLineOfIslands(easy, hard);
}

void PVEScene::InitSpawns() {
  HOOK(&PVEScene::InitSpawns, this);
  spawns.Clear();
  // The plan's group comes first in each list and must stay there: CreateLinePortal and CameraOpen
  // use element 0 as the island's room number.
  for (const BattlePlace::Island& island : world().place->islands) spawns.Add(island.name, {island.group});
  for (const std::string& entry : islandSpawns) {
    // For an island A3 whose plan has group 7, the entry "A3-12-15" makes the list 7, 12, 15. An
    // entry with an unknown island is skipped, and so is a part that is not a number.
    const std::vector<std::string_view> parts = Split(entry, '-');
    std::vector<int>* groups = spawns.Find(std::string(parts.front()));
    for (size_t i = 1; groups && i < parts.size(); ++i)
      if (const std::optional<int> id = ParseInt(parts[i])) groups->push_back(*id);
  }
}

void PVEScene::OnThingReady() {
  HOOK_OVER(&PVEScene::OnThingReady, LockstepScene::OnThingReady, this);
  if (IsIsland()) CreateLinePortal();
  LockstepScene::OnThingReady();
}

void PVEScene::CreateLinePortal() {
  HOOK(&PVEScene::CreateLinePortal, this);
  const auto add = [this](int id, GoodsType type, const char* model, Vec3 place, int trigger) {
    return world().goods->AddThingStatePVP(id, type, model, "Goods/Things/", Flat(place), FPVec3{1, 0, 0}, 0, trigger,
                                           GoodsWrapper::kUsualPrecision);
  };
  // Ids follow from the place in the line: the island at place 2 has landing 202 and departure
  // 102, and that departure leads to 203, the landing at place 3. A line is far shorter than 100,
  // so the two ranges cannot meet.
  const int last = int(line.size()) - 1;
  for (int place = 0; place <= last; ++place) {
    const BattlePlace::Island& island = IslandOf(line[place]);
    const int room = spawns[island.name].at(0);
    // No portal leads to the first island, so it gets no landing.
    if (place > 0 && island.landing) {
      auto* landing =
          dynamic_cast<ThingStatePVPPortal*>(add(place + kLandings, GoodsType::ThingPortal, "", *island.landing, 0));
      landing->autoPortal = landing->lookLocal = true;
      landing->ResetPortal(room, 0);
    }
    // Every island but the last gets a portal onward. The last one falls through to the exit
    // trigger below, which ends the outing instead.
    if (place < last) {
      auto* departure = dynamic_cast<ThingStatePVPPortal*>(
          add(place + kDepartures, GoodsType::ThingPortal, "portal", island.departure, kStepOnTrigger));
      departure->autoPortal = departure->canPortal = true;
      departure->ResetPortal(room, place + 1 + kLandings);
      portals.Set(island.name, departure);
      continue;
    }
    exitName = island.name;
    auto* exit = dynamic_cast<ThingStatePVPSpecial*>(
        add(kExitTrigger, GoodsType::ThingSpecial, "exit", island.departure, kStepOnTrigger));
    // Either cast may yield null; then no handler is added.
    auto* trigger = exit ? dynamic_cast<TSPVP_Trigger*>(exit->tspvp.get()) : nullptr;
    if (trigger)
      trigger->TriggerEnter.Add(Action<TSColliderQuad&, TSPVP_Trigger&>(
          this, [this](TSColliderQuad& body, TSPVP_Trigger& from) { TriggerExit(body, from); }));
  }
}

// Only the island on which the hero stands has monsters. They are removed when the hero arrives on the next island.
void PVEScene::CameraClose(int room) {
  HOOK(&PVEScene::CameraClose, this, room);
  // The hero is between two islands from here until CameraOpen, which takes back both the flag and
  // the black screen. The two calls therefore belong together.
  Service<IInputService>().inPortal = true;
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Open);
}

void PVEScene::CameraOpen(int room) {
  HOOK(&PVEScene::CameraOpen, this, room);
  if (IsIsland()) {
    MonsterService& monsters = Service<MonsterService>();
    // The old groups go before the new ones are made; the other way round, this loop would also
    // remove the monsters of the island just reached.
    for (const int group : monsters.spawnNumbers.Keys()) monsters.DestroySpawnMonster(group);
    for (const auto& [name, groups] : spawns)
      if (groups.at(0) == room)
        for (const int group : groups) monsters.CreateSpawnMonster(group);
    if (room == spawns[line.back()].at(0)) TellItIsTheLast();
  }
  if (player) player->view().ChangeSound(0);  // an island counts as a room, but has no floorboards
  // The camera moves to the hero while the screen is still black, so its jump stays hidden.
  camera()->SetFollowTarget(MainFigure(), true);
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Close);
  Service<IInputService>().inPortal = false;
}

// Nothing comes after the last island, so the player is told on arrival, in time to search it.
void PVEScene::TellItIsTheLast() const {
  constexpr TxT kExitLeadsHome{21730};
  if (player) TellOfPlace(*player, [] { return TxTExtensions::txt(kExitLeadsHome); });
}

void PVEScene::InitScene_Finish() {
  HOOK_OVER(&PVEScene::InitScene_Finish, LockstepScene::InitScene_Finish, this);
  LockstepScene::InitScene_Finish();
  player = Service<PlayerService>().mainPlayer;
  if (IsIsland()) {
    // The hero does not come to the first island through a portal, so CameraOpen does not wake its
    // monsters and it is done here.
    for (const int group : spawns[line.at(0)]) Service<MonsterService>().CreateSpawnMonster(group);
    Run(WatchTheBag());
    return Heartbeat(true);
  }
  AudioController::Instance().BGMPlay(kMusic, "BGM_Outing", 1);
  if (IsStationLesson(GSID())) AnnounceMatch();
  UIWindows::CloseWindow(WindowID::MiniMapPanel);
}

// ---- The clocks. In the lessons they advance with the physics step.

void PVEScene::SyncFrame() {
  HOOK(&PVEScene::SyncFrame, this);
  BattleStage::SyncFrame();
  // The island's clocks advance here and those of the lessons in OnStep. Each method turns the
  // other's scenes away, or time would be counted twice.
  if (!IsIsland()) return;
  WatchTheWayOut();
  LiveService& clocks = Service<LiveService>();
  clocks.LiveTimeUpdate_Elapse();
  clocks.LiveFuelUpdate();
  ShowClocks(true);
}

void PVEScene::OnStep() {
  HOOK_OVER(&PVEScene::OnStep, Component::OnStep, this);
  if (!sceneReady || IsIsland() || closed_) return;
  BattleWorld::Scope scope(world());
  LiveService& clocks = Service<LiveService>();
  const FP step = FP::FromFloat(Clock::StepLength());
  // The lesson outside the station uses the same elapsed time and fuel clocks as the island, but
  // with the length of the physics step. The station has its own time update and a safe zone
  // instead.
  if (!IsStationLesson(GSID())) {
    clocks.LiveTimeUpdate_Elapse(step);
    clocks.LiveFuelUpdate(step);
    return ShowClocks(true);
  }
  clocks.LiveTimeUpdate(step);
  if (SafeZone* zone = CurrentZone()) {
    zone->PharosUpdate(step);
    zone->RadiationUpdate();
  }
}

// ---- The bag is kept on disk, in case the game is closed or killed during the outing.

Routine PVEScene::WatchTheBag() {
  while (!closed_) {
    KeepFinds();
    AWAIT(RealSeconds(kBetweenLooks));
  }
}

void PVEScene::KeepFinds() {
  // Nothing is kept for a lesson, for a test scene, before the player exists or after the scene is
  // closed.
  if (!IsIsland() || simpleModel || closed_ || !player) return;
  // A hero may be dead before PlayerDead has called End, so both signs are checked.
  const bool isAlive = ended_ != kDied && !player->isDead();
  // While the outing still runs, ended_ is 0 and the method is kLeft: closing the game now counts
  // as leaving, with the bag as it is. A dead hero gives kDied and an empty list.
  const int method = !isAlive ? kDied : ended_ == kReachedTheExit ? kReachedTheExit : kLeft;
  IslandModel().KeepFinds(method, player->Value(Prop_PVP::RADIATION).ToInt(),
                          isAlive ? ItemsOf(player->role().currItemBag) : std::vector<ItemNet>{});
}

void PVEScene::OnQuitting() {
  HOOK_OVER(&PVEScene::OnQuitting, LockstepScene::OnQuitting, this);
  // Catches what was found since the last look of WatchTheBag.
  KeepFinds();
  LockstepScene::OnQuitting();
}

// ---- The ends. Only the first one counts.

bool PVEScene::End(int method) {
  // The ways to end are 1 to 3, so 0 means that the outing still runs. A later end gets false and
  // must do nothing more; the method reported stays that of the first.
  if (ended_) return false;
  ended_ = method;
  if (IsIsland()) IslandModel().SetFinish(method);
  return true;
}

Doing PVEScene::Now() const {
  HOOK_OVER(&PVEScene::Now, LockstepScene::Now, this);
  if (IsIsland()) return ended_ ? Doing::WayHome : Doing::Island;
  return ended_ ? Doing::Lesson : Doing::LessonsOuting;
}

void PVEScene::TriggerExit(TSColliderQuad& collider, TSPVP_Trigger& trigger) {
  HOOK(&PVEScene::TriggerExit, this, collider, trigger);
  const auto* arrived = collider.OwnerAs<PlayerEntity>();
  // End stands last because it changes state: it may be called only when the main player has
  // arrived alive. A monster or any other body yields a null owner here and is ignored.
  if (arrived && arrived->isMain() && !arrived->isDead() && End(kReachedTheExit)) CloseScene();
}

void PVEScene::PlayerDead(PlayerEntity& dead) {
  HOOK(&PVEScene::PlayerDead, this, dead);
  if (!IsIsland() || !dead.isMain() || ended_) return;
  constexpr TxT kFellToMonsters{22010}, kFellToRadiation{22011};
  // The value at the moment of death chooses the words: 100 or more blames the radiation, 99 the
  // monsters.
  constexpr int kLethalRadiation = 100;
  // TellHeroIsCarriedHome must come before End, or its words would appear in a box with a button.
  TellHeroIsCarriedHome(IslandModel().finish.islandGUID,
                        dead.Value(Prop_PVP::RADIATION) >= kLethalRadiation ? kFellToRadiation : kFellToMonsters);
  End(kDied);
  KeepFinds();  // from now on the bag is lost
  Run(CameraGray());
}

Routine PVEScene::CameraGray() {
  HOOK_ROUTINE(&PVEScene::CameraGray, this);
  camera()->CameraEffect_GrayScale(1);
  // End has been called already, so neither the exit nor leaving by the message box can close the
  // scene during this wait.
  AWAIT(Seconds(playBackTime));
  CloseScene();
}

void PVEScene::DirectBackScene() {
  HOOK(&PVEScene::DirectBackScene, this);
  if (!End(kLeft)) return;
  // The island always closes with its report. A lesson without a Teach_PveModel has nothing to
  // hand over to EndLesson, so it closes directly as well.
  if (IsIsland() || !Face::facade().HasModel<Teach_PveModel>()) return CloseScene();
  // A player who leaves a lesson's outing keeps what was found, and is offered the same outing again.
  const BattleWorld::Scope scope(world());
  EndLesson(*player);
}

void PVEScene::BackScene() {
  HOOK_OVER(&PVEScene::BackScene, LockstepScene::BackScene, this);
  if (ended_) return;
  const Stake stake = IsIsland() ? Stake::Spends : Stake::Nothing;  // a lesson's outing is offered again
  // Asking ends nothing yet. If the outing ends while the box is open, End refuses the late click
  // in DirectBackScene.
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowLeftOkCancel, WhatItMeansToGo(),
                         BoxDetails{.ok = {this, [this] { DirectBackScene(); }}, .stake = stake});
}

std::string PVEScene::WhatItMeansToGo() const {
  constexpr TxT kGoHomeNow{19139}, kLeaveTheIsland{21711};
  const auto* island = StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(GSID()));
  // Without a mission row the island falls back to the plain question, since the amount saved at
  // the exit cannot be worked out.
  return IsIsland() && island ? TxTExtensions::txt_f(kLeaveTheIsland, rules::SavedAtTheExit(*island))
                              : TxTExtensions::txt(kGoHomeNow);
}

void PVEScene::CloseScene() {
  HOOK(&PVEScene::CloseScene, this);
  KeepFinds();  // before the bag is emptied into the report
  // KeepFinds does nothing once closed_ is set, so the flag may be set only after it. The exchange
  // also turns away a second call, which would report twice, and the flag ends WatchTheBag and the
  // clocks in OnStep.
  if (std::exchange(closed_, true)) return;
  Heartbeat(false);
  Service<INetworkService>().IsConnected = false;
  if (!IsIsland()) return ToScene(GameSceneID::MainMotel_Empty);
  // A test scene goes home without a report, as there is no outing on the server to finish.
  if (simpleModel) return ToScene(GameSceneID::Main_Motel);
  std::vector<int> haul;
  if (!player->isDead()) {
    // This must read the bag before SetPlayerScore empties it, or cans, souvenirs and keys would
    // be missing from the report. For a dead hero the haul stays empty.
    haul = WhatHasNoField(player->role().currItemBag);
    Service<ItemService>().SetPlayerScore(*player);
    haul.insert(haul.end(), player->role().allItem.begin(), player->role().allItem.end());
  }
  Run(Report(std::move(haul)));
}

// Only the server's answer leads out of the scene, so Report repeats the result until it is answered.
Routine PVEScene::Report(std::vector<int> haul) {
  // The routine outlives CloseScene and so owns its copy of haul. It stops once id() no longer
  // matches sceneID, that is, when another scene has taken over.
  while (id() == sceneID) {
    const RelayRoleNet& role = player->role();
    IslandModel().FinishRequest(player->Value(Prop_PVP::RADIATION).ToInt(), role.food, role.water, role.fuel, haul,
                                role.pb, role.renown);
    AWAIT(TimeToReportAgain());
  }
}

void PVEScene::Heartbeat(bool invoke) {
  HOOK(&PVEScene::Heartbeat, this, invoke);
  // The running routine is stopped first, so calling with true twice still leaves a single
  // heartbeat.
  heartbeat_.Stop();
  if (invoke && !simpleModel) heartbeat_ = Run(Beat());
}

Routine PVEScene::Beat() {
  while (true) {
    // The wait comes first, so the first heartbeat is sent one interval after the start. The loop
    // has no end of its own; Heartbeat stops it through heartbeat_.
    AWAIT(RealSeconds(GlobalConfig::Current().Heartbeat_Interval));
    HeartbeatInvoke();
  }
}

void PVEScene::HeartbeatInvoke() {
  HOOK(&PVEScene::HeartbeatInvoke, this);
  if (player) IslandModel().HeartbeatRadiation(player->Value(Prop_PVP::RADIATION).ToInt());
}

void PVEScene::MonsterDead(MonsterEntity& monster) {
  HOOK(&PVEScene::MonsterDead, this, monster);
}

void PVEScene::Attack_PlayerToPlayer(PlayerEntity& sender, PlayerEntity& reciver) {
  HOOK_OVER(&PVEScene::Attack_PlayerToPlayer, LockstepScene::Attack_PlayerToPlayer, this, sender, reciver);
}

void PVEScene::ExitScene() {
  HOOK_OVER(&PVEScene::ExitScene, LockstepScene::ExitScene, this);
  LockstepScene::ExitScene();
  MsgCenter::SendMsgEasy(MainPVPView::Delete);
  // Ends the sound that InitScene_Start began for the island alone.
  if (IsIsland()) AudioController::Instance().Stop_Sea();
}

TYPES(PVEScene);

}  // namespace game
