// Lets a test's disk fail: see DiskSync.cpp.
#pragma once

#include <atomic>

namespace engine {

inline std::atomic<bool> diskFailsToSync = false;

}  // namespace engine
