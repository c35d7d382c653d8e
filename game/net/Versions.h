// IVersions has the versions that the client states when it signs in. The updater provides them.
#pragma once

#include <string>

namespace game {

class IVersions {
 public:
  virtual ~IVersions() = default;
  virtual std::string AppVersion() const = 0;
  virtual std::string ResVersion() const = 0;
};

}  // namespace game
