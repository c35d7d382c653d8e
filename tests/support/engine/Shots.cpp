#include "tests/support/engine/Shots.h"

#include <gtest/gtest.h>

#include "engine/platform/OffscreenContext.h"
#include "engine/render/Screenshot.h"

namespace engine {
namespace {

// The drawing context must outlive every world that has drawn.
void NeedLastingContext() {
  static OffscreenContext context;
}

}  // namespace

bool SaveShot(const std::filesystem::path& file) {
  Screenshot::NeedsContext().AddOnce(Act<&NeedLastingContext>());
  return Screenshot::Save(file);
}

void KeepShot(const std::string& name) {
  const char* folder = std::getenv("SHOTS");
  if (!folder) return;
  EXPECT_TRUE(SaveShot(std::filesystem::path(folder) / (name + ".png"))) << name;
}

}  // namespace engine
