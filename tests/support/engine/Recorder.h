// Hears what a world plays, as a sound card would get it. SHOTS=/tmp/shots keeps it, to be listened to.
//   PerWorld<Recorder>();  …  PerWorld<Recorder>().Begin();  …  PerWorld<Recorder>().End("night").lufs
#pragma once

#include <string>
#include <vector>

#include "tests/support/engine/Loudness.h"

namespace engine {

class Recorder {
 public:
  Recorder();  // it must be there before the first sound that it is to hear

  void Begin();
  Loudness End(const std::string& name);

 private:
  void Listen();

  std::vector<float> heard_;
  double owed_ = 0;  // the part of a sample by which it is behind the clock
};

}  // namespace engine
