// NpcMgr manages the figures of the four heroes and of the dog. The rest of the game moves them by the messages of
// NpcEvent, and has a hero carry a request to a building like this:
//   NpcMgr::Order(NpcAiState::WorkMake, heroId, *building, [request] { request.Request(); });
#pragma once

#include "game/Common.h"
#include "game/base/heroes/DogMoveAI.h"
#include "game/base/heroes/NpcView.h"
#include "game/framework/MsgProcess.h"

namespace game {

class BuildCell;
struct BuildingNet;

// ForgottenOrders lists the heroes whose order was lost with the connection before they had reached their work. It is
// PerWorld; the motel tells the player their names when it opens again.
struct ForgottenOrders {
  std::vector<int> heroes;
};

class NpcMgr : public MsgProcess {
 public:
  bool isSimple = false;                        // the manager sets itself up when it starts
  Dictionary<int, Ref<NpcView>> currActiveNpc;  // by hero id
  Ref<DogMoveAI> dogAI;                         // null at night and during the dog's errand
  FIELDS(NpcMgr, isSimple, currActiveNpc, dogAI)

  static NpcMgr* Instance();  // null outside the base

  void Initial();
  void AddNewNpc(int heroId);
  void RemoveNpc(int heroId);
  Object* NpcInstantiate(int heroId);
  void SaveNpcGrid();

  void NpcToSleep();
  void NpcToBorn();
  void DogToSleep();
  void DogToBorn();
  Routine DogReturnTimeRun2Wake(float waitTime);

  // The hero runs to the building and works there for a moment; then `act` runs. It runs exactly once, even if the
  // figure disappears, the way is shut, the night falls, the routine is stopped or the scene ends. Until the server has
  // answered the request that `act` makes, the building is marked `inTaskWork`, the hero is busy, and `act` and what it
  // holds stay alive.
  Routine InvokeRequest(NpcAiState aiState, int heroID, Ref<BuildCell> cell, Action<> act);
  // Order runs InvokeRequest on the current NpcMgr. Outside the base, `act` runs at once.
  static void Order(NpcAiState aiState, int heroID, const BuildingNet& building, Action<> act);
  void FinishTasks();                                     // finishes all tasks at once, because the base is being left
  static NpcAiState TaskAt(const BuildingNet& building);  // the work that a hero is on the way to do there

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;
  void OnStarted() override;

 private:
  struct Task {
    NpcAiState state{};
    int heroId = 0;
    std::shared_ptr<BuildingNet> building{};
    Action<> act{};
    bool isDone = false;      // true once the request has been sent
    Ref<Object> messenger{};  // waits for the answer to the request
  };

  NpcView* Figure(int heroId) const;
  void OnWork(const NpcMsgBase& order);
  void OnWorkNow(const NpcMsgBase& order);
  void OnStop(int heroId);
  bool Finish(const std::shared_ptr<Task>& task);  // false if the request could not be sent
  void Release(const std::shared_ptr<Task>& task);

  std::vector<std::shared_ptr<Task>> tasks_;  // under way, or waiting for their answer
  bool bedtime_ = false;
  bool dogIsOut_ = false;  // the dog left through the gate, and comes back that way
};

}  // namespace game
