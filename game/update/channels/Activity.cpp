/*
 * Holds the activity chosen for each world and passes the platform's answers to scene objects by
 * name.
 */
#include "game/update/channels/Activity.h"

#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/update/channels/StandInActivity.h"

namespace game {

Activity& Activity::Current() {
  const auto& chosen = PerWorld<std::shared_ptr<Activity>>();
  return chosen ? *chosen : StandInActivity::Instance();
}

void Activity::SetCurrent(std::shared_ptr<Activity> activity) {
  PerWorld<std::shared_ptr<Activity>>() = std::move(activity);
}

void Activity::SendNativeMessage(const std::string& objectName, const std::string& method, const std::string& text) {
  // An answer for an object that is not found is dropped.
  if (Object* receiver = World::Current().FindByName(objectName)) receiver->CallByName(method, text);
}

}  // namespace game
