// RoadPlayer plays a stop on the road by input alone. To decide, it may read everything.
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
  static std::vector<Ref<NPCOfflineView>> Foes();                 // those who may attack the hero
  static std::vector<Ref<NPCOfflineView>> Chasers(float within);  // the nearest first
  static bool IsOver();                                           // the hero is dead, or has reached the exit
  static bool IsLosing();

  // WalkTo returns false if the hero gets stuck.
  [[nodiscard]] static bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  [[nodiscard]] static bool WalkTo(Vec3 goal, float near = 0.5f);
  [[nodiscard]] static bool Search(BoxCollectionUnit& box);  // until the box's list is open
  [[nodiscard]] static bool GoIn(SearchDoorObj& door);
  static void AimAt(Vec3 place);

  static void Fight();  // against the chasers, until the hero has won or must flee
  static void TreatHero();
  static void RunForTheExit();        // in sprints, as the hero's breath allows
  static bool LetHeroDie();           // by a new foe, if the hero has already beaten all others
  static NPCOfflineView& SendAFoe();  // beside the hero

  // LookAround lists the boxes that are worth a search: all but those of bricks and those that need a key.
  void LookAround();
  // NextBox prefers near boxes and, if `careful`, those without enemies around. Null once all have been tried.
  Ref<Object> NextBox(bool careful);
  void Loot(const Ref<Object>& box, bool careful);

  int looted = 0;  // searched boxes, including those that others have emptied

 private:
  std::vector<Ref<Object>> boxes_;
  std::map<const Object*, int> tries_;
};

}  // namespace game::offline
