// NpcEasyMsgEventCenter passes events between units, for scripts. The game itself raises none of them.
#pragma once

#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/offline/scripted/SensorEnums.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

enum class NpcEventType { None, ObjBeHurt, ObjHPLessThanHalf };
ENUM(NpcEventType, None, ObjBeHurt, ObjHPLessThanHalf)

struct NpcObjBeHurtEventArgs {
  Ref<IBattleAgent> attacker{};
  FIELDS(NpcObjBeHurtEventArgs, attacker)
};

// A listener is a function, so that a script can be one.
using INpcOnEvent = Action<NpcEventType, const script::Value&>;

class NpcEasyMsgEventCenter : public Hookable {
 public:
  FIELDS(NpcEasyMsgEventCenter)

  static NpcEasyMsgEventCenter& Instance();

  void AddNpcEvent(NpcEventType type, UnitsBase* unit, const INpcOnEvent& listener);  // throws if already listening
  void RemoveNpcEvent(NpcEventType type, UnitsBase* unit);
  void DispachNpcEvent(NpcEventType type, const script::Value& arguments);
  void DispachNpcEventWithPassCheck(NpcEventType type, const script::Value& arguments,
                                    const std::vector<Ref<UnitsBase>>& units);

 private:
  struct Listening {
    NpcEventType type{};
    Ref<UnitsBase> unit{};
    INpcOnEvent listener{};
  };

  std::vector<Listening> listening_;  // the earliest first
};

struct RequestInfo {
  int requestID = 0;
  StrategyState state{};
  float timeStamp = 0;
  Vec3 nextMovingTarget{};
  Ref<UnitsBase> target{};
  FIELDS(RequestInfo, requestID, state, timeStamp, nextMovingTarget, target)

  RequestInfo() = default;
  RequestInfo(StrategyState wish, Vec3 place);  // only this constructor assigns an id
  RequestInfo(StrategyState wish, UnitsBase* unit) : state(wish), target(unit) {}
};

struct LNPCRequest : Component {
  std::shared_ptr<RequestInfo> currRequest, receiveRequest;
  FIELDS(LNPCRequest, currRequest, receiveRequest)

  void StartOrEndSensor(SensorUnit* sensor, bool started);
};

struct LNPCDecision : Component {
  std::shared_ptr<RequestInfo> previousRequest, newestRequest;
  FIELDS(LNPCDecision, previousRequest, newestRequest)
};

// IUnits marks templates.

struct IUnits : Component {
  FIELDS(IUnits)
};

struct INpcBags : Component {
  FIELDS(INpcBags)
};

struct LNPCBehavior : Component {
  FIELDS(LNPCBehavior)
};

struct NPCInterfaceLib : Component {
  FIELDS(NPCInterfaceLib)
};

}  // namespace game::offline
