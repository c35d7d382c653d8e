#include "services/accounts/States.h"

namespace services {

States::States(boost::json::object stored) {
  for (auto& entry : stored) kept_[entry.key()].stored = std::move(entry.value());
}

boost::json::object States::Write() const {
  boost::json::object all;
  for (const auto& [name, kept] : kept_) all[name] = kept.write ? kept.write(kept.record) : kept.stored;
  return all;
}

bool States::operator==(const States& other) const {
  return kept_ == other.kept_;
}

// What is stored is compared as it is: most states of most accounts are never asked for.
bool States::Kept::operator==(const Kept& other) const {
  boost::json::value own, others;
  if (write) own = write(record);
  if (other.write) others = other.write(other.record);
  return (write ? own : stored) == (other.write ? others : other.stored);
}

}  // namespace services
