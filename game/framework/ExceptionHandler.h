// ExceptionHandler records every logged exception and failed assertion in a daily file in the cache folder.
#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace game {

class ExceptionHandler : public engine::Component {
 public:
  bool IsQuitWhenException = false;
  FIELDS(ExceptionHandler, IsQuitWhenException, logpath, logfile)

  void OnCreated() override;

 private:
  void Handler(const engine::LogLine& line);

  std::string logpath;
  std::string logfile;  // named at the first record; it stays the same until the game ends
};

}  // namespace game
