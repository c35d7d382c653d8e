#include "engine/render/Screenshot.h"

#include "engine/core/Files.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

struct ContextKeepers {
  Signal<> needed;
};

}  // namespace

Signal<>& Screenshot::NeedsContext() {
  return PerWorld<ContextKeepers>().needed;
}

bool Screenshot::Save(const std::string& file) {
  if (NeedsContext().Empty()) throw std::runtime_error("nothing can be drawn here");
  NeedsContext().Raise();
  return Files::Replace(std::filesystem::absolute(file), PerWorld<Graphics>().DrawFrame().Read()->ToPng());
}

}  // namespace engine
