// What all servers of one home share: the faults of tests, their patience with slow clients, and their ports.
#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <string>

#include "engine/core/FunctionRef.h"
#include "services/Faults.h"
#include "services/Options.h"

namespace services {

class Site {
 public:
  Site(std::filesystem::path portsFile, const Options& options);

  // Offers `listen` the port that this server had the last time, or 0, and remembers the one that it took. So a game
  // that is running finds restarted services where they were.
  int OpenPort(const std::string& server, engine::FunctionRef<int(int formerPort)> listen);
  void SavePorts() const;

  Faults faults;
  const std::chrono::milliseconds patience;  // with each step of a greeting, or until a web request has arrived whole
  const TalkPace talk;
  const int mostLines;  // of one address at each server
  const TalkPace newcomers;

 private:
  std::filesystem::path portsFile_;
  std::map<std::string, int> ports_;
};

}  // namespace services
