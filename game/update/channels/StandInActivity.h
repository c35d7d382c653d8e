// StandInActivity is the activity of a machine that has none. It signs in as a guest account, sells for nothing, and
// really downloads a new application, which it "installs" into the persistent folder if the publisher has signed it.
#pragma once

#include "engine/core/Files.h"
#include "game/core/Singleton.h"
#include "game/update/channels/Activity.h"

namespace game {

class StandInActivity : public MonoSingleton<StandInActivity>, public Activity {
 public:
  FIELDS(StandInActivity)

  void Call(const std::string& method, const Arguments& arguments) override;

 private:
  void Answer(const std::string& method, const std::string& text);
  void AnswerConnector(const std::string& command, const std::string& message);
  engine::Routine Download(std::string url, std::string saveName);
  bool Install();

  int orders_ = 0;
  std::string checkedPackage_;  // the save name of the last download with a valid signature
  engine::RoutineHandle download_;
};

}  // namespace game
