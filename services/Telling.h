// Telling is all that a sign-in sends to the game.
#pragma once

#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <string>
#include <vector>

namespace services {

struct Telling {
  boost::json::object userInfo{};
  std::vector<std::pair<std::string, boost::json::object>> pushes{};  // the login burst
};

}  // namespace services
