// Profiler records how long the parts of the frames take, for a file that trace viewers open (chrome://tracing,
// Perfetto). While nothing is recorded, a section costs one branch.
#pragma once

#include <string_view>

#include "engine/core/Files.h"

namespace engine {

// Profiler may be used on the main thread only.
class Profiler {
 public:
  // Record first writes the recording for another file, if there is one.
  static void Record(const Files::Path& file);
  static void Stop();  // writes the file
  static bool IsRecording() { return recording_; }

  // A Section is recorded from its construction to the end of the block. Its name must live as long as the program.
  class Section {
   public:
    explicit Section(std::string_view name) : name_(name), begin_(recording_ ? Now() : 0) {}
    Section(const Section&) = delete;
    ~Section() {
      if (begin_ > 0 && recording_) Add(name_, begin_);
    }

   private:
    std::string_view name_;
    double begin_;
  };

 private:
  struct Recording;

  static double Now();  // microseconds
  static void Add(std::string_view name, double begin);

  static inline bool recording_ = false;
};

}  // namespace engine
