// FrameListReader reads the relay's frames as they arrive; services/relay/FrameLog.h draws the format. They are outside
// input, so a list that is cut short or contradicts itself is dropped whole.
#pragma once

#include <functional>
#include <string_view>

#include "game/battle/lockstep/OutputFrame.h"

namespace game {

class FrameListReader {
 public:
  // `lineChanged` and `disconnected` hear which players were reported lost or back. These reports are no part of a
  // frame.
  std::function<void(int actorNr, bool online)> lineChanged;
  std::function<void(int actorNr)> disconnected;

  std::optional<std::vector<OutputFrame>> Read(std::string_view list) const;
  // deserialize reads a count, and then that many numbers.
  static std::vector<int> deserialize(std::string_view data);

 private:
  OutputFrame ReadFrame(std::string_view& rest) const;
  void AnalyseSystemInput(OutputFrame& frame, SystemInputType type, const std::vector<int>& values) const;
};

}  // namespace game
