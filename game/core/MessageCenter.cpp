/*
 * Listeners are kept per message name in the order they were added, duplicates included, and a
 * broadcast calls them in that order from a copy of the list.
 */
#include "game/core/MessageCenter.h"

#include <algorithm>

#include "game/core/Logger.h"

namespace game::scriptframe {

void MessageCenter::Add(const std::string& name, const Callable& listener) {
  if (listener) listeners_[name].push_back(listener);
}

void MessageCenter::Remove(const std::string& name, const Callable& listener) {
  std::vector<Callable>* list = listeners_.Find(name);
  if (!list) return;
  // The search runs backwards, so of two equal listeners the later goes. A reverse iterator's
  // base() lies one element further on, hence the std::next before erasing.
  const auto last = std::find(list->rbegin(), list->rend(), listener);
  if (last != list->rend()) list->erase(std::next(last).base());
}

void MessageCenter::Broadcast(const std::string& name, const Values& args) const {
  // This is a copy: dropping misfits leaves the stored list whole, and a listener may add or
  // remove listeners while the loop runs.
  std::vector<Callable> list = listeners_.Get(name);
  const auto misfits = [&](const Callable& listener) { return listener && !listener.Takes(args.size()); };
  if (std::erase_if(list, misfits) > 0) Logger::LogError(" args error!");
  try {
    for (const Callable& listener : list) listener(args);
  } catch (const std::exception& error) {
    // Passed without arguments, the text is logged as it is, so braces in it are not read as
    // placeholders.
    Logger::LogError(error.what());
  }
}

}  // namespace game::scriptframe
