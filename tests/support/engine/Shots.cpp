#include "tests/support/engine/Shots.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/platform/OffscreenContext.h"
#include "engine/render/Screenshot.h"

namespace engine {
namespace {

// It must outlive every world that has drawn.
void NeedLastingContext() {
  static OffscreenContext context;
}

}  // namespace

void KeepShot(const std::string& name) {
  const char* folder = std::getenv("SHOTS");
  if (!folder) return;
  std::filesystem::create_directories(folder);
  Screenshot::NeedsContext().AddOnce(Act<&NeedLastingContext>());
  EXPECT_TRUE(Screenshot::Save(std::filesystem::path(folder) / (name + ".png"))) << name;
}

}  // namespace engine
