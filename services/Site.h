// Site holds what all servers of one home share: the faults of tests, the limits for clients, and the ports.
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

  // OpenPort offers `listen` the port that this server had the last time, or 0, and remembers the one that `listen`
  // took. So a running game finds restarted services on the same ports.
  int OpenPort(const std::string& server, engine::FunctionRef<int(int formerPort)> listen);
  void SavePorts() const;

  Faults faults;
  const std::chrono::milliseconds patience;  // for each step of a sign-in, and for a web request to arrive whole
  const TalkPace talk;
  const int mostLines;  // of one address at each server
  const TalkPace newcomers;

 private:
  std::filesystem::path portsFile_;
  std::map<std::string, int> ports_;
};

}  // namespace services
