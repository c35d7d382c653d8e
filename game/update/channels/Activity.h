// Activity is the platform's side of the application: its store, accounts and installer. The game calls it by method
// name. The activity answers later, by sending one text to a named method of a named object.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace game {

class Activity {
 public:
  using Arguments = std::vector<std::string>;
  virtual ~Activity() = default;

  // Call throws if the platform does not take the call; no answer comes then.
  virtual void Call(const std::string& method, const Arguments& arguments) = 0;

  // Current is the StandInActivity, unless another has been set.
  static Activity& Current();
  static void SetCurrent(std::shared_ptr<Activity> activity);

  // An activity answers by SendNativeMessage, on the main thread.
  static void SendNativeMessage(const std::string& objectName, const std::string& method, const std::string& text);
};

}  // namespace game
