// take-pictures takes the pictures of places, buildings and heroes that the windows show, from the game itself:
//   ninja -C build/quick take-pictures && build/quick/take-pictures [ID...]
// It writes all of them into content/Pictures, or only those of the missions, kinds of buildings and heroes with these
// ids.
#include <fmt/core.h>
#include <png.h>

#include <boost/json/parse.hpp>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "game/battle/views/PlacePreview.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace {

using namespace engine;
using game::GameSceneID;

constexpr int kFrameRate = 30;
constexpr float kOwnHour = -1, kEvening = 19;

// A View is the point that the camera looks at, its distance from there, and the degrees by which it is turned down and
// to the right.
struct View {
  Vec3 target{};
  float distance = 0, down = 0, right = 0;
};

struct Place {
  int mission = 0;
  std::string scene{};   // a stop on the road, with all its people
  GameSceneID battle{};  // or the place of a match, as it is built
  View view{};
  float hour = battle == GameSceneID{} ? kOwnHour : kEvening;  // at noon the matches' places look grey
};

const Place kPlaces[] = {{0, "Yard", {}, {{5, 3, 9}, 36, 32, -20}},  // the motel
                         {9001, "Forest_01", {}, {{20.4, 1, 9.3}, 16.5, 30, 36}, 17.6f},
                         {9002, "PVE021", {}, {{29, 1, 19}, 28, 42}, 17.6f},
                         {9003, "PVE022", {}, {{24, 1, 34}, 29, 40}},
                         {9004, "PVE023", {}, {{24, 1, 31}, 34, 42}},
                         {9005, "PVE024", {}, {{42, 1, 16.3f}, 20, 40, -15}},
                         {9006, "PVE025", {}, {{22, 1, 14}, 22, 35, 20}},
                         {9007, "PVE026", {}, {{31, 2, 32}, 36, 36}},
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

struct Hero {
  int role = 0;
  const char* figure = "";
  float raisesArms = 0;  // the second of "slam" in which the face is free and the tool is seen from its best side
};

const Hero kHeroes[] = {{1001, "fixer", 0.17f}, {1002, "scout", 0.25f}, {1003, "medic", 0.22f}, {1004, "cook", 0.2f}};

// A Pose is a moment of a movement, seen by a camera that the hero faces at 180 degrees.
struct Pose {
  const char* name = "";
  const char* clip = "";
  float seconds = 0, turn = 180;
};

// ToSmallPng writes a file with a palette, which is a third as large as one without. The palette is worked out by
// k-means. The difference between a pixel and its palette colour is spread over the neighbouring pixels, so that no
// rings show around a lamp.
std::string ToSmallPng(const Texture& picture) {
  constexpr int kColours = 256, kRounds = 6, kEvery = 11;
  const int width = picture.Width(), count = width * picture.Height();
  std::vector<Vec3> pixels(static_cast<size_t>(count));
  for (int i = 0; i < count; ++i) {
    const uint8_t* bytes = &picture.Bytes()[size_t(i) * 4];
    pixels[size_t(i)] = {float(bytes[0]), float(bytes[1]), float(bytes[2])};
  }
  std::vector<Vec3> palette;
  for (int i = 0; i < kColours; ++i) palette.push_back(pixels[size_t(i) * pixels.size() / kColours]);
  const auto nearest = [&](Vec3 colour) {
    const auto distance = [colour](Vec3 other) { return (other - colour).SqrLength(); };
    return size_t(std::ranges::min_element(palette, {}, distance) - palette.begin());
  };
  for (int round = 0; round < kRounds; ++round) {
    std::vector<Vec3> sums(kColours);
    std::vector<int> shares(kColours);
    for (size_t i = 0; i < pixels.size(); i += kEvery) {
      const size_t entry = nearest(pixels[i]);
      sums[entry] = sums[entry] + pixels[i];
      ++shares[entry];
    }
    for (size_t i = 0; i < kColours; ++i)
      if (shares[i] > 0) palette[i] = sums[i] / float(shares[i]);
  }

  std::vector<uint8_t> indices;
  for (int i = 0; i < count; ++i) {
    const size_t entry = nearest(pixels[size_t(i)]);
    indices.push_back(uint8_t(entry));
    const Vec3 rest = pixels[size_t(i)] - palette[entry];
    const auto pass = [&](int ahead, float share) {
      if (i + ahead < count) pixels[size_t(i + ahead)] = pixels[size_t(i + ahead)] + rest * share;
    };
    pass(1, 7 / 16.f), pass(width - 1, 3 / 16.f), pass(width, 5 / 16.f), pass(width + 1, 1 / 16.f);
  }
  std::vector<uint8_t> colours;
  for (const Vec3& colour : palette)
    for (const float part : {colour.x, colour.y, colour.z}) colours.push_back(uint8_t(RoundToInt(part)));

  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width);
  image.height = png_uint_32(picture.Height());
  image.format = PNG_FORMAT_RGB_COLORMAP;
  image.colormap_entries = kColours;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, indices.data(), 0, colours.data()))
    throw std::runtime_error(image.message);
  file.resize(size);
  return file;
}

// Halved makes one pixel of four, for smooth edges.
Texture Halved(const Texture& picture) {
  const size_t row = size_t(picture.Width()) * 4;
  std::vector<uint8_t> bytes;
  for (size_t y = 0; y + 1 < size_t(picture.Height()); y += 2)
    for (size_t x = 0; x + 4 < row; x += 8)
      for (size_t at = y * row + x; at < y * row + x + 4; ++at) {
        const auto& from = picture.Bytes();
        bytes.push_back(uint8_t((from[at] + from[at + 4] + from[at + row] + from[at + row + 4] + 2) / 4));
      }
  return Texture(picture.Width() / 2, picture.Height() / 2, Texture::Format::Rgba8, bytes);
}

// CutOut returns what both pictures show before their backgrounds.
Texture CutOut(const Texture& onWhite, const Texture& onBlack) {
  std::vector<uint8_t> bytes(onBlack.Bytes().begin(), onBlack.Bytes().end());
  for (size_t pixel = 0; pixel < bytes.size(); pixel += 4) {
    const int cover = std::clamp(255 - (onWhite.Bytes()[pixel + 1] - bytes[pixel + 1]), 0, 255);
    for (size_t channel = pixel; channel < pixel + 3; ++channel)
      bytes[channel] = uint8_t(cover > 0 ? std::min(bytes[channel] * 255 / cover, 255) : 0);
    bytes[pixel + 3] = uint8_t(cover);
  }
  return Texture(onBlack.Width(), onBlack.Height(), Texture::Format::Rgba8, bytes);
}

class Photographer {
 public:
  Photographer() {
    Random::Seed(3);
    TypeTable::AddListed();
  }

  void Take(const Place& place) {
    constexpr float kSecondsToSettle = 6;
    if (place.scene.empty()) {
      Object& preview = Object::Create("Place", false);
      preview.Add<game::PlacePreview>().scene = place.battle;
      preview.SetActive(true);
    } else {
      Scenes::Load(place.scene);
    }
    Wait(place.scene.empty() ? 1 : kSecondsToSettle);
    if (place.hour != kOwnHour) {
      Object& sun = *world_.FindByName("SunLight");
      sun.SetActive(false);
      sun.Get<Daylight>()->cycle = "Models/daylight";
      sun.Get<Daylight>()->SetHour(place.hour);
      sun.SetActive(true);
      Wait(1);
    }
    // The windows show the chosen hero before the place.
    for (Object* hero : world_.FindAllByTag("Player")) hero->SetActive(false);
    PerWorld<Lighting>().shadows = true;
    Write(See(place.view, 1280, 720).ToPng(), fmt::format("Large/{}", place.mission));
  }

  // This takes a building as it is first built, on free ground in the yard.
  void Take(const game::BuildingFix& type) {
    constexpr Vec3 kFreeGround{15, 0, -12};
    Build(boost::json::parse(R"({"Daylight": {"hour": 10}, "Model": {"model": "grounds"}})"));
    Object& building = *CopyTemplate(fmt::format("Scene/Build/{0}/{0}_1", type.Prefab));
    building.SetPosition(kFreeGround);
    building.FindBelow("BuildState")->SetActive(false);
    Wait(1);
    const auto& body = *building.FindBelow("Body")->Get<BoxCollider>();
    View view{kFreeGround + body.center, 2 + 1.3f * body.size.Length(), 28, -25};
    // The building stands to the side, because the window writes its build points into the lower right corner.
    view.target = view.target + Quat::Euler({0, view.right, 0}) * Vec3{0.12f, -0.06f, 0} * view.distance;
    Write(ToSmallPng(See(view, 480, 224)), fmt::format("Buildings/{}", type.BuildingID));
  }

  // This cuts the hero out. A picture before a white background and one before a black background differ by what shines
  // through, so the edges are clean on any background.
  void Take(const Hero& hero, const Pose& pose) {
    constexpr int kWide = 1080, kHigh = 900;
    Build(boost::json::parse(fmt::format(
        R"({{"Daylight": {{"hour": 17}}, "children": [
             {{"rotation": [0, {}, 0], "Model": {{"model": "figures/{}"}},
              "ClipPlayer": {{"clip": "{}", "startAt": {}, "speed": 0}}}}]}})",
        pose.turn, hero.figure, pose.clip, pose.seconds)));
    Wait(0.5f);
    Object& eye = Object::Create("Eye");
    eye.SetRotation(Quat::Euler({3, 0, 0}));
    eye.SetPosition({-0.2f, 1.75f, -9});
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 15.6f;
    const auto before = [&](Color background) {
      auto& light = PerWorld<Lighting>();
      light.sky.fog = background;
      light.fog = false;
      RenderTarget target(2 * kWide, 2 * kHigh);
      PerWorld<Graphics>().DrawCamera(camera, target);
      return Halved(*target.Read());
    };
    Write(CutOut(before(Color::White()), before(Color::Black())).ToPng(),
          fmt::format("Heroes/{}-{}", hero.role, pose.name));
  }

 private:
  void Wait(float seconds) {
    for (int frame = 0; frame < RoundToInt(seconds * kFrameRate); ++frame) world_.Frame(1.0 / kFrameRate);
  }

  static Texture See(const View& view, int width, int height) {
    Object& eye = Object::Create("Eye");
    eye.SetRotation(Quat::Euler({view.down, view.right, 0}));
    eye.SetPosition(view.target - eye.Forward() * view.distance);
    RenderTarget target(2 * width, 2 * height);
    PerWorld<Graphics>().DrawCamera(eye.Add<Camera>(), target);
    return Halved(*target.Read());
  }

  static void Write(const std::string& file, const std::string& name) {
    const auto path = Files::Package() / "Pictures" / (name + ".png");
    if (!Files::Replace(path, file)) throw std::runtime_error("cannot write " + path.string());
    fmt::print("{}: {} KB\n", name, file.size() / 1024);
  }

  World world_;
};

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> wanted(argv + 1, argv + argc);
  const auto isWanted = [&](int id) { return wanted.empty() || std::ranges::count(wanted, std::to_string(id)) > 0; };
  Log::SetConsoleLevel(LogLevel::Warning);
  try {
    const OffscreenContext context;
    for (const Place& place : kPlaces)
      if (isWanted(place.mission)) Photographer().Take(place);
    std::vector<std::shared_ptr<game::BuildingFix>> types;
    {
      const World world;
      types = game::StaticData::Current().AllStaticFix<game::BuildingFix>().Values();
    }
    for (const auto& type : types)
      if (type->GUIIndex > 0 && isWanted(type->BuildingID)) Photographer().Take(*type);
    for (const Hero& hero : kHeroes)
      for (const Pose& pose : {Pose{"won", "slam", hero.raisesArms, 188}, Pose{"lost", "stagger", 0.8f, 205},
                               Pose{"late", "run", 0.2f, 215}})
        if (isWanted(hero.role)) Photographer().Take(hero, pose);
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    fmt::print(stderr, "take-pictures: {}\n", error.what());
    return EXIT_FAILURE;
  }
}
