// Recorder records what a world plays, as a sound card would get it. SHOTS=/tmp/shots keeps the recordings as files.
//   PerWorld<Recorder>();  …  PerWorld<Recorder>().Begin();  …  PerWorld<Recorder>().End("night").lufs
#pragma once

#include <string>
#include <vector>

#include "tests/support/engine/Loudness.h"

namespace engine {

class Recorder {
 public:
  Recorder();  // must be called before the first sound that is to be recorded

  void Begin();
  Loudness End(const std::string& name);

 private:
  void Listen();

  std::vector<float> heard_;
  double owed_ = 0;  // the part of a sample by which the recording is behind the clock
};

}  // namespace engine
