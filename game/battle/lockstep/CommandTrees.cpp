#include "game/battle/lockstep/CommandTrees.h"

namespace game {
namespace {

void TakeTreeCommand(ICommandTree& tree, bool replaces, std::vector<InputCmd>& cmds) {
  const auto own =
      std::find_if(cmds.begin(), cmds.end(), [&](const InputCmd& cmd) { return cmd.actorNr == tree.Cmd.actorNr; });
  if (replaces && own != cmds.end()) {
    tree.Cmd.inputIndex = own->inputIndex;
    const bool leaving = own->Has(CmdKey::Off_Line);
    own->Clone(tree.Cmd);
    own->Set(CmdKey::Off_Line, leaving);
  } else {
    ++tree.Cmd.inputIndex;
    cmds.emplace_back().Clone(tree.Cmd);
  }
  tree.Cmd.Clear();
}

}  // namespace

void TreeController::AddBehavior(std::shared_ptr<ICommandTree> tree) {
  HOOK(&TreeController::AddBehavior, this, tree);
  trees.push_back(std::move(tree));
}

void TreeController::Think(FP time, std::vector<InputCmd>& cmds) {
  HOOK(&TreeController::Think, this, time, cmds);
  if (!enabled) return;
  for (const auto& tree : trees)
    if (tree->enabled) tree->Tick(time);

  for (size_t i = trees.size(); i-- > 0;) {
    ICommandTree& tree = *trees[i];
    if (tree.enabled || !operate) TakeTreeCommand(tree, operate, cmds);
    if (tree.entity && !tree.entity->isDead()) continue;
    tree.SetEnabled(false);
    if (tree.entity && tree.entity->Has<BehaviorComponent>()) tree.entity->Remove<BehaviorComponent>();
    trees.erase(trees.begin() + long(i));
  }
}

}  // namespace game
