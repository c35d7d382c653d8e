/*
 * Routes named events to script handlers through _router, which has one list of handlers for each
 * name. The static functions of SkillEventDispatcher pass everything on to the one controller that
 * PerWorld gives, so their callers share its listeners. The first live handler of an event fixes
 * the form that later ones must have, until the list is empty again.
 */
#include "game/battle/scripted/SkillEvents.h"

namespace game::SkillFrame {
namespace {

using script::Callable;
using script::Values;

constexpr size_t kMostEventArguments = 4;

// FormOf names a handler by the smallest number of arguments it takes, from 0 to 4: one that takes
// just 2 gives "function(2)". If none of these fits, the count ends at 5, so all such handlers
// share the form "function(5)".
std::string FormOf(const Callable& handler) {
  size_t count = 0;
  while (count <= kMostEventArguments && !handler.Takes(count)) ++count;
  return fmt::format("function({})", count);
}

SkillEventController& SharedController() {
  return PerWorld<SkillEventController>();
}

}  // namespace

void SkillEventController::AddEventListener(const std::string& eventType, const Callable& handler) {
  HOOK(&SkillEventController::AddEventListener, this, eventType, handler);
  if (!handler) return;
  std::vector<Callable>& listeners = _router[eventType];
  // Dead handlers go first, since the form is read from the head of the list.
  std::erase_if(listeners, [](const Callable& each) { return !each; });
  if (!listeners.empty() && FormOf(listeners[0]) != FormOf(handler))
    throw std::invalid_argument(
        fmt::format("Try to add not correct event {0}. Current type is {1}, adding type is {2}.", eventType,
                    FormOf(listeners[0]), FormOf(handler)));
  // A handler added twice is listed twice, and is called twice per event.
  listeners.push_back(handler);
}

void SkillEventController::RemoveEventListener(const std::string& eventType, const Callable& handler) {
  HOOK(&SkillEventController::RemoveEventListener, this, eventType, handler);
  std::vector<Callable>* listeners = _router.Find(eventType);
  if (!listeners || !handler) return;
  std::erase_if(*listeners, [](const Callable& each) { return !each; });
  if (!listeners->empty() && FormOf(listeners->front()) != FormOf(handler))
    throw std::invalid_argument(fmt::format("Remove listener {0}\" failed, Current type is {1}, adding type is {2}.",
                                            eventType, FormOf(listeners->front()), FormOf(handler)));
  // The search runs from the back, so of equal handlers the latest goes. In [h, g, h], last stands
  // on index 2, and next(last).base() is the forward iterator to that same element.
  const auto last = std::find(listeners->rbegin(), listeners->rend(), handler);
  if (last != listeners->rend()) listeners->erase(std::next(last).base());
  // Once its list is dropped, an event may start again with another form.
  if (listeners->empty()) _router.Remove(eventType);
}

void SkillEventController::TriggerEvent(const std::string& eventType, const Values& args) {
  HOOK(&SkillEventController::TriggerEvent, this, eventType, args);
  // The loop runs over a copy, because a listener may add or remove listeners while it is called.
  // Such a change counts from the next trigger on.
  for (const Callable& listener : std::vector(_router.Get(eventType))) {
    if (listener && !listener.Takes(args.size()))
      Log::Error("TriggerEvent {0} error: types of parameters are not match.", eventType);
    else
      Guarded(eventType, [&] { listener(args); });
  }
}

void SkillEventController::Clear() {
  HOOK(&SkillEventController::Clear, this);
  _router.Clear();
}

void SkillEventDispatcher::AddEventListener(const std::string& eventType, const Callable& handler) {
  HOOK(&SkillEventDispatcher::AddEventListener, eventType, handler);
  SharedController().AddEventListener(eventType, handler);
}

void SkillEventDispatcher::RemoveEventListener(const std::string& eventType, const Callable& handler) {
  HOOK(&SkillEventDispatcher::RemoveEventListener, eventType, handler);
  SharedController().RemoveEventListener(eventType, handler);
}

void SkillEventDispatcher::TriggerEvent(const std::string& eventType, const Values& args) {
  HOOK(&SkillEventDispatcher::TriggerEvent, eventType, args);
  SharedController().TriggerEvent(eventType, args);
}

void SkillEventDispatcher::Clear() {
  HOOK(&SkillEventDispatcher::Clear);
  SharedController().Clear();
}

SkillEventCenter& SkillEventCenter::Instance() {
  HOOK(&SkillEventCenter::Instance);
  return PerWorld<SkillEventCenter>();
}

void SkillEventCenter::RegisterSkillEvent() {
  HOOK(&SkillEventCenter::RegisterSkillEvent, this);
}

void SkillEventCenter::Handler_SkillFrameEvent(const SkillModel& data) {
  HOOK(&SkillEventCenter::Handler_SkillFrameEvent, this, data);
}

void SkillEventCenter::Handler_ShootBrick_SEvent(const SkillModel& data) {
  HOOK(&SkillEventCenter::Handler_ShootBrick_SEvent, this, data);
}

// The constant exists for its initializer, which exposes SHOOT_BULLET to scripts.
const bool kSkillEventIdConstants = script::Expose<&SkillEventId::SHOOT_BULLET>();
TYPES(SkillModel, SkillEventController, SkillEventDispatcher, SkillEventCenter);
LIVE_FIELDS(SkillEventController, _router);

}  // namespace game::SkillFrame
