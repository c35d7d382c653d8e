// All that a sign-in tells a player of his account.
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
