// What is special about each kind of building, a row each: the windows it opens, the work done there and by whom.
// Whoever needs to tell buildings apart asks here. Names, icons, prices and figures are columns of the design tables.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/Config.h"
#include "game/framework/ui/WindowID.h"

namespace game {

// Has no value of its own, so that a row that forgets it does not compile.
template <class T>
class Must {
 public:
  constexpr Must(T value) : value_(value) {}
  constexpr operator T() const { return value_; }

 private:
  T value_;
};

// Done on a bed, on a seat or in a place to train, and not from outside.
constexpr bool IsCare(NpcAiState work) {
  return work == NpcAiState::Treat || work == NpcAiState::Train || work == NpcAiState::Reading;
}

struct BuildingKind {
  using Opens = void (*)(const std::shared_ptr<BuildingNet>& building);

  // What is made or done there.
  struct Work {
    Must<Opens> open;      // none for the door's turret, which the control panel sees to by itself
    TxT button{}, task{};  // on the control panel
  };

  // The heroes who are busy there.
  struct Crew {
    Must<NpcAiState> atWork;    // what they are seen to do
    Must<TxT> portrait, strip;  // and what their portraits and the earlier strip call it
  };

  // Whom the workshop can be left to.
  struct Agent {
    Must<int> heroId;
    Must<TxT> offer;
  };

  Must<BuildType> type;
  Must<WindowID> panel;           // where it is raised, repaired, moved and taken down
  std::optional<WindowID> entry;  // a finished one opens with this instead…
  Opens enter = nullptr;          // …or in this way
  std::optional<Work> work;
  std::optional<Crew> crew;
  std::optional<Agent> agent;
  Config mostAtOnce{};  // products in one order

  static const BuildingKind& Of(BuildType type);
  // What the heroes of its job do: their trade there, or else they work on the building itself.
  static NpcAiState WorkAt(const BuildingNet& building);
  // Of the windows that buildings open with, only one is shown at a time.
  static void CloseWindowsBut(WindowID kept);

  // To be cleared away, and nothing else.
  bool IsHeap() const { return panel == WindowID::ConstructControl_Rubbish; }
};

}  // namespace game
