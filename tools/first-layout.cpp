// first-layout prints a plain first template for a window's view class:
//   build/release/first-layout ShopView > content/UIPanel/ShopPanel.json
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "game/Game.h"
#include "game/framework/ui/FirstLayout.h"
#include "game/framework/ui/UIBases.h"

int main(int argc, char** argv) {
  using namespace game;
  if (argc != 2) {
    fmt::print(stderr, "usage: first-layout VIEW_CLASS\n");
    return EXIT_FAILURE;
  }
  World world;
  TypeTable::AddListed();

  auto* panel = dynamic_cast<UIBases*>(Object::Create("never woken", false).Add(argv[1]));
  if (!panel) {
    fmt::print(stderr, "first-layout: {} is no panel\n", argv[1]);
    return EXIT_FAILURE;
  }
  fmt::print("{}", FirstLayout(argv[1], panel->Tables()));
  return EXIT_SUCCESS;
}
