// TimeDelay measures how long things take that begin and end under a number, such as a command's way to the relay and
// back.
#pragma once

#include "game/Common.h"

namespace game {

class TimeDelay : public Hookable {
 public:
  void StartTime(int key);
  void EndTime(int key);  // ignores a key that is not running
  void UpdateDelayVal();  // once in every frame

  int DelayVal = 0;  // the mean of the last half second, in milliseconds
  bool log = false;  // logs every single delay; only scripts turn it on
  std::string log_title;
  FIELDS(TimeDelay, DelayVal, log, log_title)

 private:
  Dictionary<int, double> started_;
  std::vector<float> delays_;  // seconds
  float delayTimer_ = 0;
};

}  // namespace game
