/*
 * Keeps one entry for each connected line and sends messages through the outlet stored there,
 * either to a single seat or to all seats that have joined a channel. Invitations are kept apart
 * from the seats, so they outlast a lost connection. Joined channels belong to the seat and go
 * with it.
 */
#include "services/motel/Audience.h"

namespace services {

std::vector<std::string> Audience::Players() const {
  std::vector<std::string> userIDs;
  for (const auto& entry : seats_) {
    if (entry.first.line == LineKind::Game) userIDs.push_back(entry.first.userID);
  }
  return userIDs;
}

bool Audience::IsSeen(const std::string& userID) const {
  const auto seat = seats_.find({userID, LineKind::Game});
  // A player without a game line counts as not looking.
  return seat != seats_.end() && seat->second.isSeen;
}

void Audience::SetSeen(const std::string& userID, bool isSeen) {
  if (const auto seat = seats_.find({userID, LineKind::Game}); seat != seats_.end()) seat->second.isSeen = isSeen;
}

void Audience::Invite(const std::string& userID, const std::string& channel, bool invited) {
  // An invitation alone joins nothing. Withdrawing it also takes the player's chat line out of the
  // channel, but leaves their game line as it is.
  if (invited) return void(invited_.emplace(userID, channel));
  invited_.erase({userID, channel});
  Join({userID, LineKind::Chat}, channel, false);
}

bool Audience::IsInvited(const std::string& userID, const std::string& channel) const {
  return invited_.contains({userID, channel});
}

void Audience::Push(const Seat& seat, const std::string& name, const boost::json::object& body) const {
  if (Has(seat)) seats_.at(seat).outlet(name, body);
}

void Audience::Join(const Seat& seat, const std::string& channel, bool joins) {
  if (!Has(seat)) return;
  std::set<std::string>& channels = seats_.at(seat).channels;
  joins ? void(channels.insert(channel)) : void(channels.erase(channel));
}

bool Audience::IsIn(const Seat& seat, const std::string& channel) const {
  return Has(seat) && seats_.at(seat).channels.contains(channel);
}

void Audience::Broadcast(const std::string& channel, const std::string& name, const boost::json::object& body) const {
  // Outlets run inside this loop, so an outlet must not remove its own seat from the map.
  for (const auto& [seat, taken] : seats_) {
    if (taken.channels.contains(channel)) taken.outlet(name, body);
  }
}

}  // namespace services
