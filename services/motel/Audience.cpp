#include "services/motel/Audience.h"

namespace services {
namespace {

constexpr size_t kMostChannels = 20;

}  // namespace

std::vector<std::string> Audience::Players() const {
  std::vector<std::string> userIDs;
  for (const auto& entry : seats_) {
    if (entry.first.line == LineKind::Game) userIDs.push_back(entry.first.userID);
  }
  return userIDs;
}

void Audience::Push(const Seat& seat, const std::string& name, const boost::json::object& body) const {
  if (Has(seat)) seats_.at(seat).outlet(name, body);
}

void Audience::Join(const Seat& seat, const std::string& channel, bool joins) {
  if (!Has(seat)) return;
  std::set<std::string>& channels = seats_.at(seat).channels;
  if (!joins)
    channels.erase(channel);
  else if (channels.size() < kMostChannels)
    channels.insert(channel);
}

bool Audience::IsIn(const Seat& seat, const std::string& channel) const {
  return Has(seat) && seats_.at(seat).channels.contains(channel);
}

void Audience::Broadcast(const std::string& channel, const std::string& name, const boost::json::object& body) const {
  for (const auto& [seat, taken] : seats_) {
    if (taken.channels.contains(channel)) taken.outlet(name, body);
  }
}

}  // namespace services
