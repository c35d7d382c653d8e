// Scenes switches between scenes. A scene is the file "Scenes/<name>.json": {"objects": [nodes]}, its scene object
// first.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Signal.h"
#include "engine/scene/Object.h"

namespace engine {

struct JsonAsset;

class SceneLoad : public Operation {
 public:
  bool IsDone() const override { return done_; }
  float Progress() const override { return progress_; }

  bool allowActivation = true;  // while false the load is held at 0.9

 private:
  friend class Scenes;

  std::string name_;
  std::shared_ptr<JsonAsset> file_;
  float progress_ = 0;
  bool done_ = false;
};

// A switch destroys the old objects (kept ones stay), creates the new ones in file order, then raises Loaded.
// An unknown name is refused with a log line, and the present scene stays. While a switch waits, asking for the same
// scene again changes nothing; a switch to another scene follows afterwards.
class Scenes {
 public:
  // Load acts in step 2 of the next frame.
  static bool Load(std::string_view name);
  // LoadAsync reports 0.9 in the next frame and acts in the one after, or when it is allowed to. It returns null if the
  // name is refused.
  static std::shared_ptr<SceneLoad> LoadAsync(std::string_view name);

  static bool Exists(std::string_view name);
  static bool IsSwitching();
  static const std::string& ActiveName();
  static std::vector<Object*> RootObjects();  // without the objects that are kept across scenes
  static Signal<const std::string&>& Loaded();

 private:
  struct State;
  static void Advance();
  static void Switch(const SceneLoad& load);
};

}  // namespace engine
