#include "engine/core/PerWorld.h"

#include <vector>

namespace engine {
namespace {

std::vector<void (*)()> endings;

}  // namespace

void AtWorldEnd(void (*end)()) {
  endings.push_back(end);
}

void EndPerWorldState() {
  while (!endings.empty()) {  // an ending may use, and so make, other state
    void (*end)() = endings.back();
    endings.pop_back();
    end();
  }
}

}  // namespace engine
