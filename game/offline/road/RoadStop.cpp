#include "game/offline/road/RoadStop.h"

#include "engine/navigation/NavMesh.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/offline/Offline.h"
#include "game/offline/characters/NpcDrops.h"
#include "game/offline/road/HousePicture.h"
#include "game/offline/road/StopGround.h"
#include "game/offline/road/StopScenery.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "game/offline/scene/SceneTriggers.h"
#include "game/offline/units/NpcUnitFactory.h"

namespace game::offline {
namespace {

constexpr float kLampsFromHour = 19;
constexpr float kStayAtPoint = 2;  // seconds
// With their distances in metres from the middle of the GO mat, along the road.
constexpr std::pair<const char*, float> kWaysOut[] = {{"WayOutEast", 2.5f}, {"WayOutWest", -2.5f}};
// By StopPlan::kBoxes.
constexpr const char* kBoxKinds[] = {"Skip",   "Fridge", "Medicine", "Tools", "Luggage",
                                     "Bricks", "Hamper", "KeyCase",  "Safe",  "Cargo"};

class StopBuilder {
 public:
  StopBuilder(const StopPlan& stop, Object& root) : stop_(stop), root_(root) {}

  void BuildPlaces() {
    Object& born = Mark(root_, "bornpos", stop_.PlaceOf('@'));
    born.tag = OffLineScene::kBornTag;
    Mark(born, "LookPoint", {1, 0, 1});
    Object& depot = *Trigger("Depot", '$');
    depot.Add<TruckDepotTrigger>();
    AddTrigger(depot, born.LocalPosition() - depot.LocalPosition(), {2, 2, 2});
    Object& exit = *Trigger("Exit", '>');
    exit.Add<PlayerExitTrigger>();
    // The exit belongs to the car, too, because the player may be asked about the boot there.
    AddTrigger(depot, exit.LocalPosition() - depot.LocalPosition(), {2, 2, 2});
    // The hero is led up to one of these ways out first, because a step onto the exit ends the stop. They belong to the
    // car, too.
    for (const auto& [name, distance] : kWaysOut) {
      const Vec3 wayOut = exit.LocalPosition() + Vec3{distance, 0, 0};
      Mark(root_, name, wayOut);
      AddTrigger(depot, wayOut - depot.LocalPosition(), {2, 2, 2});
    }
    wire_ = Trigger("Wire", 'w');
    goal_ = Trigger("Goal", 'G');
  }

  void BuildBoxes() {
    Object& thinned = root_.AddChild("Boxes");
    thinned.Add<OffLineBoxChoose>();
    Object& kept = root_.AddChild("Prizes");
    for (const Int2 cell : stop_.CellsOf(StopPlan::kBoxes)) {
      const char sign = stop_.Area().At(cell);
      const bool isLoot = StopPlan::IsOneOf(sign, StopPlan::kLootBoxes);
      const std::string kind = kBoxKinds[StopPlan::kBoxes.find(sign)];
      Object& box = Put("Boxes/" + kind, stop_.Place(cell), isLoot ? thinned : kept);
      box.SetLocalRotation(Quat::Euler({0, float(ChanceAt(cell) % 31) - 15, 0}));
      if (isLoot) loot_.push_back(&box);
    }
  }

  void BuildDoors() {
    Object& room = root_.AddChild("Room");
    if (const PlanLine* open = stop_.plan.Find("open")) room.Add<PVESearchDoorRandomCtrller>().randomNum = open->Int(0);
    int number = 0;
    for (const PlanLine& line : stop_.plan.All("door")) {
      auto& door = *Put("Door", stop_.Place(line.Point(0)), room).Get<SearchDoorObj>();
      door.houseData = &DrawHouse(line.Word(1), root_);
      door.roomNameID = ++number;
    }
  }

  void BuildPeople() {
    Object& people = root_.AddChild("People");
    for (const PlanLine& line : stop_.plan.header) {
      if (line.key.size() != 1 || !std::isdigit(line.key[0])) continue;
      Object& person = Put("People/" + line.Word(0), stop_.PlaceOf(line.key[0]), people);
      person.SetLocalRotation(Quat::Euler({0, 180, 0}));
      SetRound(*person.Get<PatrolNormalComponent>(), line);
      if (auto* looter = person.Get<SearchNormalComponent>()) looter->collectableList = loot_;
      if (auto* escort = person.Get<FollowNormalComponent>())
        escort->targetPos = person.Get<CreateDropByTriggerComponent>()->targetPosTrigger = goal_;
    }
  }

  // BuildSpawner reads "on w: KIND …; 2 every 6 s, 4 alive, 8 in all; cycle POINT …", or the same with "at 40 s: …".
  void BuildSpawner(const PlanLine& line) {
    auto& waves = *Put("Spawner", stop_.PlaceOf('Z'), root_).Get<NpcUnitFactoryConfigData>();
    waves.isAuto = line.Word(0) == "at";
    size_t word = waves.isAuto ? 3 : 2;
    for (bool last = false; !last; ++word) {
      const std::string& kind = line.Word(word);
      last = kind.ends_with(';');
      waves.npcList.push_back(LoadTemplate("Scene/Road/People/" + kind.substr(0, kind.size() - last)));
    }
    waves.turnbornNum = line.Int(word);
    waves.npcBornInterval = line.Float(word + 2);
    waves.curAliveMaxCount = line.Int(word + 4);
    waves.maxBornNum = line.Int(word + 6);
    waves.bornUnitPatrolPos = Route(line, word + 10);
    if (waves.isAuto)
      waves.autoBornTime = line.Float(1) - waves.npcBornInterval;  // the first wave waits for the interval, too
    else
      waves.triggerUnit = wire_;
  }

 private:
  static Object& Mark(Object& parent, std::string name, Vec3 place) {
    Object& mark = parent.AddChild(std::move(name));
    mark.SetLocalPosition(place);
    return mark;
  }

  static Object& Put(const std::string& part, Vec3 place, Object& parent) {
    const Object* source = LoadTemplate("Scene/Road/" + part);
    if (!source) throw PlanError("a plan asks for " + part + ", which is not there");
    Object& copy = Copy(*source, place, {}, &parent);
    copy.name = source->name;
    return copy;
  }

  static void ForUnits(BoxCollider& box) {
    box.isTrigger = true;
    box.onlyLayer = "Unit";
  }

  static void AddTrigger(Object& object, Vec3 center, Vec3 size) {
    auto& box = object.Add<BoxCollider>();
    ForUnits(box);
    box.center = center;
    box.size = size;
  }

  // Trigger returns null if the plan does not have the sign.
  Object* Trigger(std::string name, char sign) const {
    if (stop_.CellsOf({&sign, 1}).empty()) return nullptr;
    Object& trigger = Mark(root_, std::move(name), stop_.PlaceOf(sign));
    for (BoxCollider* box : AddBoxes(stop_, trigger, {&sign, 1}, 2)) {
      ForUnits(*box);
      if (sign == '>') box->size = box->size - Vec3{1, 0, 1};  // the hero must stand well on the mat to leave
      if (sign == '$') box->size = box->size + Vec3{1, 0, 1};  // touching the edge is enough at the car
    }
    return &trigger;
  }

  std::vector<PatrolInfo> Route(const PlanLine& line, size_t firstWord) const {
    std::vector<PatrolInfo> route;
    for (size_t word = firstWord; word < line.words.size(); ++word)
      route.push_back({&Mark(root_, "PatrolPoint", stop_.Place(line.Point(word))), kStayAtPoint});
    return route;
  }

  void SetRound(PatrolNormalComponent& patrol, const PlanLine& line) const {
    patrol.autoPatrol = line.Word(1) != "on";
    if (!patrol.autoPatrol) patrol.triggerUnit = wire_;
    const size_t how = patrol.autoPatrol ? 1 : 3;
    if (line.Word(how) == "wander") {
      patrol.patrolType = NpcPatrolType::Random;
      patrol.randomPatrolRadius = line.Float(how + 1);
    } else if (line.Word(how) == "cycle") {
      patrol.patrolType = NpcPatrolType::Cycle;
      patrol.patrolInfos = Route(line, how + 1);
    }
  }

  const StopPlan& stop_;
  Object& root_;
  Ref<Object> wire_, goal_;
  std::vector<Ref<Object>> loot_;
};

}  // namespace

void RoadStop::OnLoaded() {
  const StopPlan stop(plan);
  dark_ = stop.plan.Get("hour").Float(0) >= kLampsFromHour;
  DrawStop(stop, Owner().Add<Scenery>());
  bootMat_ = &Owner().AddChild("BootMat");
  bootMat_->Add<Scenery>().Add("road/boot-mat", stop.PlaceOf('$'));
  StopBuilder builder(stop, Owner());
  BuildLight(stop, Owner());
  Owner().Add<NavMesh>().floors = stop.Cover([](char sign) { return !StopPlan::IsBlocked(sign); });
  BuildGround(stop, Owner());
  builder.BuildPlaces();
  builder.BuildBoxes();
  builder.BuildDoors();
  builder.BuildPeople();
  for (const PlanLine& spawner : stop.plan.All("spawner")) builder.BuildSpawner(spawner);
}

void RoadStop::OnStarted() {
  bootMat_->SetActive(!model::Dungeon().isSingle);  // only a drive has a boot to fill
  PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  if (!hero) return;
  for (const auto& [name, distance] : kWaysOut) hero->waysOut.emplace_back(Owner().FindChild(name));
  if (Object* lamp = hero->Owner().FindChild("Lamp")) lamp->SetActive(dark_);
}

TYPES(RoadStop);

}  // namespace game::offline
