#include "services/accounts/States.h"

namespace services {

States::States(const boost::json::object& stored) {
  for (const auto& entry : stored) kept_[entry.key()].stored = entry.value();
}

boost::json::object States::Write() const {
  boost::json::object all;
  for (const auto& [name, kept] : kept_) all[name] = kept.write ? kept.write(kept.record) : kept.stored;
  return all;
}

}  // namespace services
