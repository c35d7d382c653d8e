// BuildingKind has a row for each kind of building with what is special about it: the windows that it opens, and the
// work done there and by which heroes. Code that tells buildings apart asks here. Names, icons, prices and figures are
// columns of the design tables.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/Config.h"
#include "game/framework/ui/WindowID.h"

namespace game {

// Must is a field without a default, so that a row that leaves it out does not compile.
template <class T>
class Must {
 public:
  constexpr Must(T value) : value_(value) {}
  constexpr operator T() const { return value_; }

 private:
  T value_;
};

// IsCare is true for what is done to a hero on a bed, on a seat or in a place to train, rather than from outside the
// building.
constexpr bool IsCare(NpcAiState work) {
  return work == NpcAiState::Treat || work == NpcAiState::Train || work == NpcAiState::Reading;
}

struct BuildingKind {
  using Opens = void (*)(const std::shared_ptr<BuildingNet>& building);

  // What is made or done at the building.
  struct Work {
    Must<Opens> open;      // none for the door's turret, which the control panel handles itself
    TxT button{}, task{};  // the texts on the control panel
  };

  // How the game shows the heroes who are busy at the building.
  struct Crew {
    Must<NpcAiState> atWork;    // what the heroes are seen to do
    Must<TxT> portrait, strip;  // what their portraits and the older strip call it
  };

  // The hero who can run the workshop for hire, and the text that offers it.
  struct Agent {
    Must<int> heroId;
    Must<TxT> offer;
  };

  Must<BuildType> type;
  Must<WindowID> panel;           // where the building is raised, repaired, moved and taken down
  std::optional<WindowID> entry;  // a finished building opens with this window instead…
  Opens enter = nullptr;          // …or in this way
  std::optional<Work> work;
  std::optional<Crew> crew;
  std::optional<Agent> agent;
  Config mostAtOnce{};    // the most products in one order
  bool jobMoves = false;  // the building may be moved while its job runs, because no hero is at work in it

  static const BuildingKind& Of(BuildType type);
  // What the heroes of the building's job do: the trade of this kind, or work on the building itself.
  static NpcAiState WorkAt(const BuildingNet& building);
  // CloseWindowsBut closes all windows that buildings open with, except `kept`: only one of them is shown at a time.
  static void CloseWindowsBut(WindowID kept);

  // A heap can only be cleared away.
  bool IsHeap() const { return panel == WindowID::ConstructControl_Rubbish; }
};

}  // namespace game
