// FrameLog holds the frames of one match as they travel, numbered from 1 and kept until every player has confirmed
// them. All numbers are 32-bit and little-endian:
//   list    how many frames, then each: 0, its number, how many entries, the entries
//   entry   actor, length, command    or, for the relay's own word,    0, 0, type, length, how many values, the values
#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace services {

enum class SystemInput { Disconnect = 2, Dead, GameOver, BuyItem, Offline, Online };

struct FrameEntries {
  int count = 0;
  std::string bytes{};

  void AddCommand(int actorNr, std::string_view command);
  void AddSystem(SystemInput type, const std::vector<int>& values);
};

class FrameLog {
 public:
  // Asides are entries for one player alone, by frame.
  using Asides = std::map<int, FrameEntries>;

  int Last() const { return first_ + static_cast<int>(frames_.size()) - 1; }
  void Add(FrameEntries entries) { frames_.push_back(std::move(entries)); }
  void ForgetUpTo(int frame);
  // Write appends the frames after `behind` to `list`, at most `most` of them, and returns the number of the last one.
  int Write(int behind, int most, const Asides& asides, std::string& list) const;

 private:
  int first_ = 1;  // the number of the oldest frame
  std::deque<FrameEntries> frames_;
};

}  // namespace services
