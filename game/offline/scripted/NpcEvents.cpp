/*
 * Delivers events to the units that listen for them and numbers the requests made for a place.
 * Listeners are kept per event type and unit in one list, and a dispatch calls the matching ones
 * in the order they were added. The center and the request counter both belong to the current
 * world, so worlds do not share listeners or ids.
 */
#include "game/offline/scripted/NpcEvents.h"

#include "game/offline/Offline.h"

namespace game::offline {
namespace {

struct RequestIds {
  int last = 0;
};

}  // namespace

NpcEasyMsgEventCenter& NpcEasyMsgEventCenter::Instance() {
  HOOK(&NpcEasyMsgEventCenter::Instance);
  return PerWorld<NpcEasyMsgEventCenter>();
}

void NpcEasyMsgEventCenter::AddNpcEvent(NpcEventType type, UnitsBase* unit, const INpcOnEvent& listener) {
  HOOK(&NpcEasyMsgEventCenter::AddNpcEvent, this, type, unit, listener);
  // Entries of units that are gone are dropped here, so the list does not grow with them.
  std::erase_if(listening_, [](const Listening& each) { return !each.unit; });
  for (const Listening& each : listening_)
    if (each.type == type && each.unit == unit) throw std::invalid_argument("the unit listens to this event already");
  listening_.push_back({type, unit, listener});
}

void NpcEasyMsgEventCenter::RemoveNpcEvent(NpcEventType type, UnitsBase* unit) {
  HOOK(&NpcEasyMsgEventCenter::RemoveNpcEvent, this, type, unit);
  std::erase_if(listening_, [&](const Listening& each) { return each.type == type && each.unit == unit; });
}

void NpcEasyMsgEventCenter::DispachNpcEvent(NpcEventType type, const script::Value& arguments) {
  HOOK(&NpcEasyMsgEventCenter::DispachNpcEvent, this, type, arguments);
  // The loop runs over a copy because a listener may add or remove listeners. One removed during
  // the dispatch is still called this time, and one added has to wait for the next event.
  for (const Listening& each : std::vector(listening_))
    if (each.type == type && each.unit) each.listener(type, arguments);
}

// Only listeners whose unit is in `units` are called; an empty list reaches nobody.
void NpcEasyMsgEventCenter::DispachNpcEventWithPassCheck(NpcEventType type, const script::Value& arguments,
                                                         const std::vector<Ref<UnitsBase>>& units) {
  HOOK(&NpcEasyMsgEventCenter::DispachNpcEventWithPassCheck, this, type, arguments, units);
  for (const Listening& each : std::vector(listening_))
    if (each.type == type && each.unit && Contains(units, each.unit.Get())) each.listener(type, arguments);
}

// The counter is raised before it is read, so the first id is 1 and 0 marks a request without an
// id.
RequestInfo::RequestInfo(StrategyState wish, Vec3 place)
    : requestID(++PerWorld<RequestIds>().last), state(wish), nextMovingTarget(place) {}

void LNPCRequest::StartOrEndSensor(SensorUnit* sensor, bool started) {
  HOOK(&LNPCRequest::StartOrEndSensor, this, sensor, started);
  sensor->startSensor = started;
}

const bool kRequestInfoExposed = script::ExposeNew<RequestInfo, StrategyState, Vec3>() &&
                                 script::ExposeNew<RequestInfo, StrategyState, UnitsBase*>();
TYPES(NpcEasyMsgEventCenter, NpcEventType, NpcObjBeHurtEventArgs, RequestInfo, LNPCRequest, LNPCDecision, IUnits,
      INpcBags, LNPCBehavior, NPCInterfaceLib);

}  // namespace game::offline
