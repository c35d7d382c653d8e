// MessageCenter keeps listeners by message name and calls them with a list of any values. The windows have one such
// centre, the data another.
#pragma once

#include "engine/script/Value.h"
#include "game/Common.h"

namespace game::scriptframe {

using script::Callable;
using script::Value;
using script::Values;

using CallbackKeeper = Dictionary<std::string, std::vector<Callable>>;

class MessageCenter {
 public:
  void Add(const std::string& name, const Callable& listener);
  void Remove(const std::string& name, const Callable& listener);  // removes the last occurrence
  void Clear() { listeners_.Clear(); }

  // Broadcast passes over listeners that take another number of arguments. An error in a listener ends the broadcast.
  // Both are reported.
  void Broadcast(const std::string& name, const Values& args) const;

 private:
  CallbackKeeper listeners_;
};

}  // namespace game::scriptframe
