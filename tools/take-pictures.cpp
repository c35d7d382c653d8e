// take-pictures takes the pictures of places, buildings and people that the windows show, from the game itself:
//   ninja -C build/quick take-pictures && build/quick/take-pictures [ID...]
// It writes all of them into content/Pictures and content/Portraits, or only those of the missions, kinds of buildings
// and heroes with these ids, and the backdrops and speakers with these names.
#include <fmt/core.h>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/render/Daylight.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "game/battle/views/PlacePreview.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/facilities/farm/VegetationWork.h"
#include "game/offline/houses/SearchDoorObj.h"
#include "tools/take-pictures/Develop.h"
#include "tools/take-pictures/Photographer.h"

namespace {

using namespace pictures;
using game::GameSceneID;

constexpr float kOwnHour = -1, kEvening = 19;

struct Place {
  int mission = 0;
  std::string scene{};   // a stop on the road, with all its people
  GameSceneID battle{};  // or the place of a match, as it is built
  View view{};
  float hour = battle == GameSceneID{} ? kOwnHour : kEvening;  // at noon the matches' places look grey
  // With "-house" and the number of a door the picture is for the window of the house behind it, whose map covers the
  // left two thirds.
  const char* suffix = "";
};

const Place kPlaces[] = {{0, "Yard", {}, {{5, 3, 9}, 36, 32, -20}},  // the motel
                         {9001, "Forest_01", {}, {{20.4, 1, 9.3}, 16.5, 30, 36}, 17.6f},
                         {9002, "PVE021", {}, {{29, 1, 19}, 28, 42}, 17.6f},
                         {9002, "PVE021", {}, {{18.5f, 1, 22.5f}, 34, 42}, 17.6f, "-house1"},
                         {9003, "PVE022", {}, {{24, 1, 34}, 29, 40}},
                         {9003, "PVE022", {}, {{8.5f, 1, 18.5f}, 34, 42}, kOwnHour, "-house1"},
                         {9003, "PVE022", {}, {{32.5f, 1, 17.5f}, 34, 42}, kOwnHour, "-house2"},
                         {9003, "PVE022", {}, {{0.5f, 1, 37.5f}, 34, 42}, kOwnHour, "-house3"},
                         {9003, "PVE022", {}, {{31.5f, 1, 37.5f}, 34, 42}, kOwnHour, "-house4"},
                         {9003, "PVE022", {}, {{43.5f, 1, 37.5f}, 34, 42}, kOwnHour, "-house5"},
                         {9004, "PVE023", {}, {{24, 1, 31}, 34, 42}},
                         {9004, "PVE023", {}, {{-0.5f, 1, 29.5f}, 34, 42}, kOwnHour, "-house1"},
                         {9005, "PVE024", {}, {{42, 1, 16.3f}, 20, 40, -15}},
                         {9006, "PVE025", {}, {{22, 1, 14}, 22, 35, 20}},
                         {9007, "PVE026", {}, {{31, 2, 32}, 36, 36}},
                         {9007, "PVE026", {}, {{40.5f, 1, 15}, 34, 42}, kOwnHour, "-house1"},
                         {9000, "Forest_01", {}, {{11.5, 1, 7.5}, 13, 28, -30}},
                         {5000, "", GameSceneID::PVE_Fuel_Beh, {{14.5, 0, 10}, 23, 35}, kOwnHour},
                         {1000, "", GameSceneID::PVP_Pharos_Wsl, {{52, 2, 54}, 22, 38}},
                         {3000, "", GameSceneID::PVP_Pharos_Tns, {{22, 1, 39}, 25, 38}},
                         {5001, "", GameSceneID::PVP_Fuel_Hsp, {{31, 1, 26}, 25, 42}},
                         {5002, "", GameSceneID::PVP_Fuel_Gbg, {{11, 1, 39}, 18, 40}},
                         {5003, "", GameSceneID::PVP_Fuel_Smk, {{30, 1, 41}, 25, 38}},
                         {5004, "", GameSceneID::PVP_Fuel_Cave, {{30, 1, 26}, 25, 42}, kOwnHour},
                         {6000, "", GameSceneID::PVP_Plumbum_Pak, {{24, 1, 22}, 23, 40}},
                         {8001, "", GameSceneID::PVP_Pharos_whf, {{16, 1, 62}, 28, 38}},
                         {7001, "", GameSceneID::TrainStation_PVE_Teach, {{18, 1, 17}, 22, 40}},
                         {7002, "", GameSceneID::Teach_PVE, {{17, 1, 19}, 22, 40}}};

// A Backdrop is no place that one travels to. Its set lies in take-pictures/sets, under its name, and what sets are
// furnished with in sets/things.
struct Backdrop {
  const char* name = "";
  Size size{};
  View view{};
  Quality quality{};
};

constexpr View kAtTheFire{{-12.3f, 2.2f, -10.6f}, 0, 4, 19, 49};
constexpr View kBench{{0, 0.55f, 0}, 17.7f, 8, 0, 8.6f};
constexpr Quality kSharpShadows{.shadowResolution = 16384};  // in a room they fall close to the camera

const Backdrop kBackdrops[] = {{"heroes", {720, 1000}, {{-8, 2.6f, -6}, 0, -1, 13, 50}},
                               {"boot", {1128, 600}, {{0, 1, 1.76f}, 60, 60, 0, 2.85f}},
                               {"bag", {632, 262}, {{0, 0, 0}, 60, 86, 0, 2.5f}},
                               {"yard", {1280, 720}, {{18, 7, -23}, 0, 11, -18, 36}},
                               {"dusk-supper", {1600, 900}, kAtTheFire},
                               {"goal-reached", {1440, 810}, kAtTheFire},
                               {"goal-in-hand", {1440, 810}, kAtTheFire},
                               {"plots", {1760, 660}, {{-12.3f, 2.2f, -10.6f}, 0, 4, 19, 49, {0, 0.105f, 1, 0.667f}}},
                               {"shop", {717, 996}, {{0, 4, 0}, 15, 5, 0, 33.3f}, kSharpShadows},
                               {"storeroom", {717, 996}, {{0, 6.75f, -13.8f}, 0, 22.3f, 0, 30.8f}, kSharpShadows},
                               {"locker", {717, 996}, {{0, 5, 0}, 25, 4, 0, 22.5f}, kSharpShadows},
                               {"cabinet", {960, 996}, {{0, 5, 0}, 100, 0, 0, 5.7f}, kSharpShadows},
                               {"bench-crusher", {1050, 400}, kBench, kSharpShadows},
                               {"bench-kitchen", {1050, 400}, kBench, kSharpShadows},
                               {"bench-lab", {1050, 400}, kBench, kSharpShadows},
                               {"bench-post", {1050, 400}, kBench, kSharpShadows},
                               {"bench-weapon-forge", {1050, 400}, kBench, kSharpShadows},
                               {"bench-workshop", {1050, 400}, kBench, kSharpShadows}};

// An Indoor is a piece of furniture or a floor on the map of a house, whose cells are squares of this many pixels. It
// is seen from above and a little from the front.
struct Indoor {
  const char* name = "";
  Size cells{};
  bool isFloor = false;
};

constexpr int kCellPixels = 96, kFloorPixels = 64;

const Indoor kIndoors[] = {{"bed", {2, 2}},
                           {"bath", {2, 1}},
                           {"toilet", {1, 1}},
                           {"cooker", {2, 1}},
                           {"sofa", {3, 1}},
                           {"table", {2, 1}},
                           {"dining", {3, 2}},
                           {"shelf", {2, 1}},
                           {"crates", {2, 1}},
                           {"boxes", {1, 1}},
                           {"boots", {1, 1}},
                           {"groceries", {4, 1}},
                           {"till", {3, 1}},
                           {"cooler", {2, 1}},
                           {"lockers", {1, 1}},
                           {"rug", {3, 2}},
                           {"mat", {2, 1}},
                           {"doormat", {1, 1}},
                           {"floor-boards", {20, 10}, true},
                           {"floor-dark", {20, 10}, true},
                           {"floor-tiles", {20, 10}, true},
                           {"floor-kitchen", {20, 10}, true},
                           {"floor-slabs", {20, 10}, true},
                           {"floor-shop", {20, 10}, true}};

// A Pose is a moment of a movement, seen by a camera that the hero faces at 180 degrees.
struct Pose {
  const char* name = "";
  const char* clip = "";
  float seconds = 0, turn = 180;
};

struct Hero {
  int role = 0;
  const char* figure = "";
  Pose won{};          // the face is free, and the tool is seen from its best side
  float stands = 200;  // the turn at rest
};

const Hero kHeroes[] = {{1001, "fixer", {"won", "slam", 0.17f, 188}},
                        {1002, "scout", {"won", "whirl", 0.36f, 195}},
                        {1003, "medic", {"won", "slam", 0.22f, 188}},
                        {1004, "cook", {"won", "slam", 0.2f, 188}, 227}};

// A Speaker is seen from the waist up, with some parts turned in another way than at rest.
struct Speaker {
  const char* name = "";
  const char* figure = "";
  Vec2 foot{};     // the middle of the picture's lower edge, in metres
  float size = 0;  // of the picture
  std::vector<std::pair<const char*, Vec3>> parts{};
  const char* without = nullptr;  // the tool that is put away
};

const Speaker kSpeakers[] = {
    {"1001_big", "fixer", {-0.05f, 0.4f}, 1.82f, {{"arm-left", {-50, 0, -28}}, {"head", {0, 0, 3}}}},
    {"1002_big", "scout", {0.02f, 0.43f}, 1.62f, {{"arm-left", {-75, 0, -50}}, {"head", {0, 0, -3}}}},
    {"1003_big", "medic", {0, 0.43f}, 1.6f, {{"arm-left", {-60, 0, -35}}, {"head", {0, 0, 3}}}},
    {"1004_big", "cook", {-0.17f, 0.36f}, 1.92f, {{"arm-left", {-40, 0, -30}}}, "tool-left"},
    {"oldman_big", "caretaker", {0, 0.24f}, 1.4f},
    {"BaseCon_Avatar1", "fixer", {0, 0.4f}, 1.6f, {{"arm-right", {-120, 0, -30}}, {"head", {6, 0, 5}}}, "tool"}};

void Write(const std::string& file, const std::string& name) {
  const auto path = Files::Package() / (name + ".png");
  if (!Files::Replace(path, file)) throw std::runtime_error("cannot write " + path.string());
  fmt::print("{}: {} KB\n", name, file.size() / 1024);
}

void Take(const Place& place) {
  constexpr float kSecondsToSettle = 6;
  Photographer photographer;
  if (place.scene.empty()) {
    Object& preview = Object::Create("Place", false);
    preview.Add<game::PlacePreview>().scene = place.battle;
    preview.SetActive(true);
  } else {
    Scenes::Load(place.scene);
  }
  photographer.Wait(place.scene.empty() ? 1 : kSecondsToSettle);
  // A stop may have shut the house, but its window is seen by a player who has found it open.
  if (const auto* doors = photographer.Place().FindByType<game::offline::PVESearchDoorRandomCtrller>();
      doors && *place.suffix)
    for (Object* door : doors->Owner().Children()) door->SetActive(true);
  if (place.hour != kOwnHour) {
    Object& sun = *photographer.Place().FindByName("SunLight");
    sun.SetActive(false);
    sun.Get<Daylight>()->cycle = "Models/daylight";
    sun.Get<Daylight>()->SetHour(place.hour);
    sun.SetActive(true);
    photographer.Wait(1);
  }
  // The windows show the chosen hero before the place.
  for (Object* hero : photographer.Place().FindAllByTag("Player")) hero->SetActive(false);
  PerWorld<Lighting>().shadows = true;
  const std::string name = fmt::format("Pictures/Large/{}{}", place.mission, place.suffix);
  // The window of a house darkens its picture, so that a small one will do.
  if (*place.suffix) return Write(develop::ToSmallPng(*photographer.See(place.view, {640, 360})), name);
  Write(photographer.See(place.view, {1280, 720})->ToPng(), name);
}

void Take(const Backdrop& backdrop) {
  Photographer photographer;
  PerWorld<Graphics>().SetQuality(backdrop.quality);
  photographer.Set(fmt::format(R"({{"use": "sets/{}"}})", backdrop.name));
  Write(photographer.See(backdrop.view, backdrop.size)->ToPng(), fmt::format("Pictures/Large/{}", backdrop.name));
}

// Furniture gets a cell more from top to bottom, most of it above for its height. Its shadow ends at its own cells,
// because a wall may stand there.
void Take(const Indoor& indoor) {
  constexpr float kAway = 60, kDown = 58, kHigher = 0.3f;
  Photographer photographer;
  PerWorld<Graphics>().SetQuality({.shadowResolution = 8192});
  const float down = indoor.isFloor ? 90 : kDown, deeper = 1 / std::sin(down * kDegToRad);  // cells stay square
  Object& thing = photographer.Set(fmt::format(
      R"({{"Daylight": {{"hour": 12.5}}, "children": [{{"use": "sets/indoors/{}", "scale": [1, 1, {}]}}]}})",
      indoor.name, deeper));
  const int rim = indoor.isFloor ? 0 : 1, pixels = indoor.isFloor ? kFloorPixels : kCellPixels;
  const Size size{indoor.cells.width * pixels, (indoor.cells.height + rim) * pixels};
  const View view{.target = {0, 0, float(rim) * kHigher * deeper},
                  .distance = kAway,
                  .down = down,
                  .fieldOfView = 2 * std::atan(float(indoor.cells.height + rim) / 2 / kAway) / kDegToRad};
  const auto picture = indoor.isFloor ? photographer.See(view, size)
                                      : photographer.CutOut(thing.Child(0), view, size, Photographer::Ground::Flat);
  Write(develop::ToSmallPng(*picture), fmt::format("Pictures/Indoors/{}", indoor.name));
}

Object& PutUp(const std::string& type, const std::string& level) {
  Object& building = *CopyTemplate(fmt::format("Scene/Build/{}/{}", type, level));
  for (const char* part : {"BuildState", "Steam"})
    if (Object* found = building.FindBelow(part)) found->SetActive(false);
  return building;
}

// A Cut is the shape of a building's picture, and how much of it is left free below the building. A narrow building,
// such as a tower, needs more if the picture's foot fades: a wide plot is cut by that, but a small one disappears.
struct Cut {
  Size size{};
  float foot = 0, footIfNarrow = foot;

  // PartFor returns the part of a view that the picture keeps, so that all that is covered is in it. At the sides there
  // is room for the shadow.
  Rect PartFor(Rect covered) const {
    constexpr float kWide = 0.91f, kHigh = 0.982f, kSmallest = 0.18f;
    const float below = covered.height > covered.width ? footIfNarrow : foot;
    const float share = std::max({covered.width / kWide, covered.height / (kHigh - below), kSmallest});
    return {covered.Center().x - share / 2, covered.y - below * share, share, share};
  }
};

constexpr Cut kInWindow{{800, 600}, 0.012f, 0.13f};
constexpr Cut kAlone{{800, 600}, 0.13f};  // the window has few lines below the picture
constexpr Cut kInBuildList{{400, 260}, 0.03f};

// BedsOf returns the beds of a farm plot. Other buildings have none.
std::vector<game::VegetationWork*> BedsOf(const Object& building) {
  std::vector<game::VegetationWork*> beds;
  for (const char* name : {"Work0", "Work1", "Work2", "Work3"}) {
    Object* place = building.FindBelow(name);
    if (place && place->ChildCount() > 0) beds.push_back(&place->GetOrAdd<game::VegetationWork>());
  }
  return beds;
}

// TakeStanding cuts out a building at these levels, all in one frame, so that one sees it grow. The yard makes some
// bodies smaller to fit their plot, which would hide that. `crops` also takes a farm plot with each crop, half grown.
enum class Crops { None, Each };
void TakeStanding(const std::string& type, const std::vector<std::string>& levels, const Cut& cut,
                  const std::function<std::string(const std::string& level)>& nameOf, Crops crops = Crops::None) {
  constexpr float kHalfGrown = 0.65f;
  constexpr View kView{.target = {0, 4, 0}, .distance = 34, .down = 12};
  Photographer photographer;
  photographer.Set(R"({"Daylight": {"hour": 17.5}})");
  const auto putUp = [&](const std::string& level) -> Object& {
    Object& building = PutUp(type, level);
    building.SetRotation(Quat::Euler({0, 30, 0}));
    building.FindBelow("Body")->SetLocalScale(Vec3::One());
    photographer.Wait(0.1f);
    return building;
  };
  const Size small{200, 200 * cut.size.height / cut.size.width};
  Vec2 from{1, 1}, to;
  for (const std::string& level : levels) {
    Object& building = putUp(level);
    const Rect covered = develop::Covered(*photographer.CutOut(building, kView, small));
    from = {std::min(from.x, covered.x), std::min(from.y, covered.y)};
    to = {std::max(to.x, covered.Max().x), std::max(to.y, covered.Max().y)};
    DestroyNow(&building);
  }
  View view = kView;
  view.part = cut.PartFor({from.x, from.y, to.x - from.x, to.y - from.y});
  for (const std::string& level : levels) {
    Object& building = putUp(level);
    const auto take = [&](const std::string& name) {
      Write(develop::ToSmallPng(*photographer.CutOut(building, view, cut.size, Photographer::Ground::Flat)), name);
    };
    take(nameOf(level));
    const auto beds = crops == Crops::Each ? BedsOf(building) : std::vector<game::VegetationWork*>();
    for (const int seed : beds.empty() ? std::vector<int>() : beds.front()->plantDic.Keys()) {
      for (const game::VegetationWork* bed : beds) {
        bed->Owner().SetLocalScale(Vec3::One() * kHalfGrown);
        for (const auto& [other, crop] : bed->plantDic) crop->SetActive(other == seed);
      }
      take(fmt::format("{}-{}", nameOf(level), seed));
    }
    DestroyNow(&building);
  }
}

void Take(const game::BuildingFix& type, const std::vector<std::string>& levels) {
  const auto inWindow = [](const std::string& level) { return "Pictures/Standing/" + level; };
  const auto inBuildList = [&](const std::string&) { return fmt::format("Pictures/Buildings/{}", type.BuildingID); };
  if (!levels.empty())
    TakeStanding(type.Prefab, levels, levels.size() == 1 ? kAlone : kInWindow, inWindow, Crops::Each);
  if (type.GUIIndex > 0) TakeStanding(type.Prefab, {type.Prefab + "_1"}, kInBuildList, inBuildList);
}

std::string Posed(const char* figure, const Pose& pose) {
  return fmt::format(R"({{"Daylight": {{"hour": 17}}, "children": [
                           {{"rotation": [0, {}, 0], "Model": {{"model": "figures/{}"}},
                             "ClipPlayer": {{"clip": "{}", "startAt": {}, "speed": 0}}}}]}})",
                     pose.turn, figure, pose.clip, pose.seconds);
}

// The hero is seen from head to foot: at rest, and larger at the end of a match.
void Take(const Hero& hero) {
  constexpr View kWhole{{0, 1.75f, -9}, 0, 3, 0, 20, {0.25f, 0.07f, 0.406f, 0.694f}};
  constexpr View kNear{{-0.2f, 1.46f, -9}, 0, 3, 0, 14.7f};
  {
    Photographer photographer;
    Object& figure = photographer.Set(Posed(hero.figure, {"", "idle", 0, hero.stands}));
    const auto whole = photographer.CutOut(figure, kWhole, {663, 850});
    develop::LayBehind(*whole, develop::SoftShadow({404, 820}, {160, 27}));
    Write(develop::ToSmallPng(*whole), fmt::format("Pictures/Heroes/{}", hero.role));
  }
  for (const Pose& pose : {hero.won, Pose{"lost", "stagger", 0.8f, 205}, Pose{"late", "run", 0.2f, 215}}) {
    Photographer photographer;
    Object& figure = photographer.Set(Posed(hero.figure, pose));
    Write(develop::ToSmallPng(*photographer.CutOut(figure, kNear, {1080, 900})),
          fmt::format("Pictures/Heroes/{}-{}", hero.role, pose.name));
  }
}

void Take(const Speaker& speaker) {
  constexpr float kAway = 9, kTurn = 172;
  const View view{.target = {speaker.foot.x, speaker.foot.y + speaker.size / 2, 0},
                  .distance = kAway,
                  .down = 7,
                  .fieldOfView = 2 * std::atan(speaker.size / 2 / kAway) / kDegToRad};
  Photographer photographer;
  Object& figure = photographer.Set(Posed(speaker.figure, {"", "idle", 0, kTurn}));
  for (const auto& [part, turn] : speaker.parts) figure.FindBelow(part)->SetLocalRotation(Quat::Euler(turn));
  if (speaker.without) figure.FindBelow(speaker.without)->SetActive(false);
  Write(photographer.CutOut(figure, view, {640, 640})->ToPng(), fmt::format("Portraits/{}", speaker.name));
}

// Buildings lists all kinds, each with the templates of its levels. What stands only in lessons never grows.
auto Buildings() {
  constexpr int kOnlyInLessons = 2;
  const World world;
  std::vector<std::pair<std::shared_ptr<game::BuildingFix>, std::vector<std::string>>> buildings;
  game::StaticData& data = game::StaticData::Current();
  for (const auto& [id, type] : data.AllStaticFix<game::BuildingFix>()) {
    std::vector<std::string> levels;
    for (const auto& [levelId, level] : data.AllStaticFix<game::BuildingLvFix>())
      if (level->BuildingId == id && (level->BuildingLv == 1 || type->IsNotNeedBuild != kOnlyInLessons))
        levels.push_back(level->Prefab);
    buildings.emplace_back(type, levels);
  }
  return buildings;
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> wanted(argv + 1, argv + argc);
  const auto isWanted = [&](const std::string& name) { return wanted.empty() || std::ranges::count(wanted, name) > 0; };
  Log::SetConsoleLevel(LogLevel::Warning);
  try {
    const OffscreenContext context;
    for (const Place& place : kPlaces)
      if (isWanted(std::to_string(place.mission))) Take(place);
    for (const Backdrop& backdrop : kBackdrops)
      if (isWanted(backdrop.name)) Take(backdrop);
    for (const Indoor& indoor : kIndoors)
      if (isWanted(indoor.name) || isWanted("indoors")) Take(indoor);
    for (const auto& [type, levels] : Buildings())
      if (isWanted(std::to_string(type->BuildingID))) Take(*type, levels);
    for (const Hero& hero : kHeroes)
      if (isWanted(std::to_string(hero.role))) Take(hero);
    for (const Speaker& speaker : kSpeakers)
      if (isWanted(speaker.name)) Take(speaker);
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    fmt::print(stderr, "take-pictures: {}\n", error.what());
    return EXIT_FAILURE;
  }
}
