#include "engine/ui/controls/Cover.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"

namespace engine::ui {
namespace {

struct Covers {
  std::vector<Cover*> all;
};

}  // namespace

const std::vector<Cover*>& Cover::All() {
  return PerWorld<Covers>().all;
}

void Cover::OnCreated() {
  PerWorld<Covers>().all.push_back(this);
}

void Cover::OnDestroyed() {
  if (Covers* covers = PerWorldIfMade<Covers>()) std::erase(covers->all, this);
}

TYPES(Cover);

}  // namespace engine::ui
