/*
 * Queues requests to change scene and carries them out one at a time at the SceneSwitch stage. A
 * request enters the per-world queue with its file already found; Advance then takes the front
 * one, destroys the old objects, builds the new ones and tells the listeners. The progress value
 * also steers this: below 0.9 Advance only marks the load ready and returns, from 0.9 on it may
 * switch.
 */
#include "engine/scene/Scenes.h"

#include <deque>

#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateParts.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr float kReady = 0.9f;

std::shared_ptr<JsonAsset> SceneFile(std::string_view name) {
  auto file = Resources::Find<JsonAsset>("Scenes/" + std::string(name));
  return file && file->value.is_object() && file->value.get_object().contains("objects") ? file : nullptr;
}

// In BuildScene, a missing part costs only the top object that uses it, not the whole scene.
void BuildScene(const std::string& name, const json::array& nodes) {
  try {
    BuildAll(nodes);
  } catch (const std::exception&) {
    json::array sound;
    for (const json::value& node : nodes)
      if (Guarded("scene " + name, [&] { ExpandParts(node.as_object()); })) sound.push_back(node);
    // If every node expands, a part was not the cause and the error goes on. If 4 of 5 expand,
    // those 4 are built; the failed BuildAll left no objects behind.
    if (sound.size() == nodes.size()) throw;
    BuildAll(sound);
  }
}

}  // namespace

struct Scenes::State {
  State() { World::Current().At(Stage::SceneSwitch, Act<&Scenes::Advance>()); }

  std::string activeName;
  std::deque<std::shared_ptr<SceneLoad>> waiting;
  Signal<const std::string&> loaded;
};

bool Scenes::Load(std::string_view name) {
  const std::shared_ptr<SceneLoad> load = LoadAsync(name);
  // This skips the ready step, so Advance can switch the first time it meets the load.
  if (load) load->progress_ = kReady;
  return load != nullptr;
}

std::shared_ptr<SceneLoad> Scenes::LoadAsync(std::string_view name) {
  auto& waiting = PerWorld<State>().waiting;
  // Only the last request counts as a repeat: with A and B waiting, another A is queued as a third
  // switch.
  if (!waiting.empty() && waiting.back()->name_ == name) return waiting.back();
  auto load = std::make_shared<SceneLoad>();
  load->name_ = name;
  load->file_ = SceneFile(name);
  if (load->file_) return waiting.emplace_back(std::move(load));
  Log::Error("there is no scene \"{}\"", name);
  return nullptr;
}

bool Scenes::Exists(std::string_view name) {
  return SceneFile(name) != nullptr;
}

bool Scenes::IsSwitching() {
  return !PerWorld<State>().waiting.empty();
}

const std::string& Scenes::ActiveName() {
  return PerWorld<State>().activeName;
}

std::vector<Object*> Scenes::RootObjects() {
  std::vector<Object*> objects = World::Current().Root().Children();
  std::erase_if(objects, [](const Object* object) { return object->IsKept(); });
  return objects;
}

Signal<const std::string&>& Scenes::Loaded() {
  return PerWorld<State>().loaded;
}

void Scenes::Advance() {
  State& state = PerWorld<State>();
  if (state.waiting.empty()) return;
  const std::shared_ptr<SceneLoad> load = state.waiting.front();
  const bool abandoned = load.use_count() == 2;  // no code is left to allow the load, which would block all later ones
  if (std::exchange(load->progress_, kReady) < kReady || !(load->allowActivation || abandoned)) return;

  Guarded("scene " + load->name_, [&] { Switch(*load); });
  // The load leaves the queue only after the switch, so IsSwitching holds while objects are
  // destroyed and built, and requests for other scenes made meanwhile line up behind it.
  state.waiting.pop_front();
  load->progress_ = 1;
  load->done_ = true;
  state.loaded.Raise(load->name_);
}

void Scenes::Switch(const SceneLoad& load) {
  // The loop repeats, because objects that are destroyed may leave new ones behind.
  for (std::vector<Object*> old = RootObjects(); !old.empty(); old = RootObjects())
    for (Object* object : old) DestroyNow(object);
  // Code that runs during the destruction still reads the old name; the new objects read the new
  // one.
  PerWorld<State>().activeName = load.name_;
  BuildScene(load.name_, load.file_->value.at("objects").as_array());
}

}  // namespace engine
