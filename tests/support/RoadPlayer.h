// Somebody at the keys on a stop on the road. He looks at whatever he likes, but acts only by input.
#pragma once

#include <map>

#include "game/offline/Offline.h"
#include "tests/support/OnFoot.h"

namespace game::offline {

class RoadPlayer {
 public:
  static constexpr double kStride = OnFoot::kStride;

  static PlayerOffLineView& Hero() { return *OffLineScene::Current()->playerView; }
  static std::vector<NPCOfflineView*> People(std::string_view kind = {});
  static std::vector<Ref<NPCOfflineView>> Foes();                 // who may attack him
  static std::vector<Ref<NPCOfflineView>> Chasers(float within);  // the nearest first
  static bool IsOver();                                           // he is dead, or has reached the exit
  static bool IsLosing();

  // False if he gets stuck.
  [[nodiscard]] static bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  [[nodiscard]] static bool WalkTo(Vec3 goal, float near = 0.5f);
  [[nodiscard]] static bool Search(BoxCollectionUnit& box);  // until its list is open
  [[nodiscard]] static bool GoIn(SearchDoorObj& door);
  static void AimAt(Vec3 place);

  static void Fight();  // whoever is after him, until he has won, or has had enough
  static void TreatHimself();
  static void RunForTheExit();        // in sprints, as his breath allows
  static bool LetHimselfBeKilled();   // by a newcomer, if he has already beaten everybody
  static NPCOfflineView& SendAFoe();  // beside him

  // What is worth a look for him: all boxes but those of bricks and those that need a key.
  void LookAround();
  // Near, and if he has any sense, not among enemies. None once he has seen them all.
  Ref<Object> NextBox(bool careful);
  void Loot(const Ref<Object>& box, bool careful);

  int looted = 0;  // of them, with those that others have emptied

 private:
  std::vector<Ref<Object>> boxes_;
  std::map<const Object*, int> tries_;
};

}  // namespace game::offline
