// The figures of the four heroes and the dog. The rest of the game moves them by the messages of NpcEvent, and has a
// hero carry a request to a building like this:
//   NpcMgr::Order(NpcAiState::WorkMake, heroId, *building, [request] { request.Request(); });
#pragma once

#include "game/Common.h"
#include "game/base/heroes/DogMoveAI.h"
#include "game/base/heroes/NpcView.h"
#include "game/framework/MsgProcess.h"

namespace game {

class BuildCell;
struct BuildingNet;

// Those whose order went with the session, before they had reached their work. PerWorld; they are named at home.
struct ForgottenOrders {
  std::vector<int> heroes;
};

class NpcMgr : public MsgProcess {
 public:
  bool isSimple = false;                        // sets itself up when it starts
  Dictionary<int, Ref<NpcView>> currActiveNpc;  // by hero id
  Ref<DogMoveAI> dogAI;                         // none at night and during a march
  FIELDS(NpcMgr, isSimple, currActiveNpc, dogAI)

  static NpcMgr* Instance();  // none outside the base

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

  // The hero runs to the building and works there for a moment; then `act` runs. It runs exactly once, whatever
  // happens: to the figure, to the way, to the day, to the routine or to the scene. The building is marked
  // `inTaskWork`, and the hero has his hands full, until the server has answered what `act` asks; so long lives what
  // `act` holds.
  Routine InvokeRequest(NpcAiState aiState, int heroID, Ref<BuildCell> cell, Action<> act);
  // The same on the manager's own object. Outside the base, `act` runs at once.
  static void Order(NpcAiState aiState, int heroID, const BuildingNet& building, Action<> act);
  void FinishErrands();                                     // at once: the base is being left
  static NpcAiState ErrandAt(const BuildingNet& building);  // what somebody is about to do there

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;
  void OnStarted() override;

 private:
  struct Errand {
    NpcAiState state{};
    int heroId = 0;
    std::shared_ptr<BuildingNet> building{};
    Action<> act{};
    bool isDone = false;      // and its request under way
    Ref<Object> messenger{};  // who waits for the answer
  };

  NpcView* Figure(int heroId) const;
  void OnWork(const NpcMsgBase& order);
  void OnWorkNow(const NpcMsgBase& order);
  void OnStop(int heroId);
  bool Finish(const std::shared_ptr<Errand>& errand);  // false if there is no line for it
  void Release(const std::shared_ptr<Errand>& errand);

  std::vector<std::shared_ptr<Errand>> errands_;  // under way, or not answered yet
  bool bedtime_ = false;
  bool dogIsOut_ = false;  // it left by the gate, and comes back that way
};

}  // namespace game
