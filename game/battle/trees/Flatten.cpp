// Flatten turns nested tasks into a list. A reference to other files never enters the list: new tasks from those files
// take its place.
#include "game/battle/trees/BehaviorController.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

// `fault` completes the sentence "The behavior … ".
struct BrokenTree {
  std::string fault;
};

// Flattener goes depth first and appends a task before its children, which gives the order that
// IsChild relies on. A fault is thrown as BrokenTree through all levels of the recursion, and
// Flatten turns it into one log line.
class Flattener {
 public:
  explicit Flattener(tree::Behavior& behavior) : behavior_(behavior) {}

  void AddToTaskList(tree::TaskPointer task, int parent) {
    HOOK_AS("BehaviorController.AddToTaskList", &Flattener::AddToTaskList, this, task, parent);
    // Describe needs a valid index. That holds here, because Flatten and ReadReferenced have
    // already refused a null root, so a null task has a parent.
    if (!task) throw BrokenTree{fmt::format("contains a null task (referenced from parent task {})", Describe(parent))};
    task->Owner = &behavior_;
    if (task->kind == tree::TaskKind::Reference) return Splice(static_cast<tree::TreeReference&>(*task), parent);
    // This also catches a disabled reference at the root, because ReadReferenced passes its
    // Disabled on to the new task.
    if (parent < 0 && task->Disabled) throw BrokenTree{"contains a root task which is disabled"};

    const int index = Append(task, parent);
    OverrideFields(*task);
    if (!task->IsParent()) return;
    // This is a copy, because a reference may be replaced by several children.
    const std::vector<tree::TaskPointer> children = flat.Parent(index).children;
    if (children.empty())
      throw BrokenTree{fmt::format("contains a parent task ({}) with no children", Describe(index))};
    for (const tree::TaskPointer& child : children) AddToTaskList(child, index);
  }

  FlatTree flat;

 private:
  static constexpr int kDeepestReference = 32;  // only a file that refers to itself gets there

  using Overrides = Dictionary<std::string, std::shared_ptr<tree::SharedVariable>>;

  std::string Describe(int index) const { return fmt::format("{} (index {})", flat.taskList[index]->Title(), index); }

  // Append adds one entry to each list, so an index is good for all of them, and the parent's
  // entries are already there.
  int Append(const tree::TaskPointer& task, int parent) {
    const int index = task->ReferenceID = int(flat.taskList.size());
    const bool isRoot = parent < 0;
    // This finds the nearest composite above. With composite 0, decorator 1 and condition 2, the
    // parent of 2 is no composite, so 2 takes over the 0 of task 1 and is listed among the
    // conditions of 0.
    const int composite =
        isRoot || flat.taskList[parent]->kind == tree::TaskKind::Composite ? parent : flat.parentCompositeIndex[parent];
    flat.taskList.push_back(task);
    flat.parentIndex.push_back(parent);
    // The place among the siblings is the number of children listed so far, so it is read before
    // the push below. If a parent has A, a reference to two files, and B, then A is 0, the files'
    // roots are 1 and 2, and B moves to 3.
    flat.relativeChildIndex.push_back(isRoot ? -1 : int(flat.childrenIndex[parent].size()));
    flat.parentCompositeIndex.push_back(composite);
    flat.childrenIndex.emplace_back();
    flat.childConditionalIndex.emplace_back();
    if (isRoot) return index;

    flat.childrenIndex[parent].push_back(index);
    flat.Parent(parent).ReplaceAddChild(task, flat.relativeChildIndex.back());
    if (task->kind == tree::TaskKind::Conditional && composite >= 0)
      flat.childConditionalIndex[composite].push_back(index);
    return index;
  }

  tree::TreeSource ReadReferenced(const tree::TreeReference& reference, const std::string& path) const {
    const auto asset = Resources::Load<tree::TreeAsset>(path);
    if (!asset)
      throw BrokenTree{fmt::format(
          "contains a Behavior Tree Reference task ({} (index {})) that which has an element with a null value in the "
          "externalBehaviors array",
          reference.Title(), flat.taskList.size())};
    tree::TreeSource copy;
    Guarded(path, [&] { copy.Read(*asset); });
    if (!copy.RootTask) throw BrokenTree{kNothingReferenced};
    copy.RootTask->Disabled = reference.Disabled;
    copy.RootTask->inspection.Collapsed = reference.inspection.Collapsed;
    copy.RootTask->inspection.Offset = reference.inspection.Offset;
    return copy;
  }

  // Splice replaces a reference by the tasks of its files. The variables of an outer reference win over those of an
  // inner one, and none reach the tasks that come after the reference.
  void Splice(tree::TreeReference& reference, int parent) {
    // The depth starts at 0, so 32 references may lie inside each other, and the next one stops
    // the recursion.
    if (reference.trees.empty() || depth_ == kDeepestReference) throw BrokenTree{kNothingReferenced};
    if (int(reference.trees.size()) > (parent < 0 ? 1 : flat.Parent(parent).MaxChildren()))
      throw BrokenTree{
          "contains multiple external behavior trees at the root task or as a child of a parent task which cannot "
          "contain so many children (such as a decorator task)"};
    // The reference's own slots take the outer variables before it offers its values further in.
    OverrideFields(reference);
    // The copy is put back at the end. A throw skips that, but then the whole Flattener is given
    // up.
    const Overrides outer = overrideFields_;
    ++depth_;
    // Offer keeps the first variable of a name. So the order of the calls sets the rank: outer
    // references, then this one, then its files in their order.
    for (const tree::NamedVariable& given : reference.variables) Offer(given.name, given.value.variable);
    for (const std::string& path : reference.trees) {
      const tree::TreeSource copy = ReadReferenced(reference, path);
      for (const auto& [name, variable] : copy.variables) {
        // The tree's own variable wins over the file's. The one that the tree holds is offered, so
        // that tree and file share it.
        if (!behavior_.GetVariable(name)) behavior_.SetVariable(name, variable);
        Offer(name, behavior_.GetVariable(name));
      }
      AddToTaskList(copy.RootTask, parent);
    }
    --depth_;
    overrideFields_ = outer;
  }

  void Offer(const std::string& name, const std::shared_ptr<tree::SharedVariable>& variable) {
    if (variable && !overrideFields_.Contains(name)) overrideFields_[name] = variable;
  }

  void OverrideFields(tree::Task& task) const {
    HOOK_AS("BehaviorController.OverrideFields", &Flattener::OverrideFields, this, task);
    if (overrideFields_.Empty()) return;
    task.EachSlot([&](tree::VariableSlot& slot) {
      const auto* replacement = slot.variable ? overrideFields_.Find(slot.variable->Name) : nullptr;
      // A variable of the wrong kind is only logged, and the tree can still run.
      if (replacement && !slot.Bind(*replacement))
        Log::Error("{} needs another kind of variable for {}", task.Title(), slot.variable->Name);
    });
  }

  static constexpr const char* kNothingReferenced = "cannot find the referenced external task";

  tree::Behavior& behavior_;
  Overrides overrideFields_;
  int depth_ = 0;
};

}  // namespace

std::optional<FlatTree> Flatten(tree::Behavior& behavior) {
  try {
    if (!behavior.source.RootTask) throw BrokenTree{"contains no root task"};
    Flattener flattener(behavior);
    flattener.AddToTaskList(behavior.source.RootTask, -1);
    // If the root was a reference, the file's task stands here from now on, and the next Flatten
    // has nothing to replace at the root. A tree that fails keeps its old root.
    behavior.source.RootTask = flattener.flat.taskList.front();
    return std::move(flattener.flat);
  } catch (const BrokenTree& broken) {
    Log::Error("The behavior \"{}\" of {} {}. This behavior will be disabled.", behavior.source.behaviorName,
               behavior.OwnerName(), broken.fault);
    return std::nullopt;
  }
}

// FindLCA climbs from `second` until `first` lies at or below it. If 1 and 3 are children of 0,
// and 2 is a child of 1, then for 2 and 3 it goes from 3 to 0 and returns 0. It returns -1 if
// there is no such task.
int FlatTree::FindLCA(int first, int second) const {
  HOOK(&FlatTree::FindLCA, this, first, second);
  while (second >= 0 && !IsChild(first, second)) second = parentIndex[second];
  return second;
}

// IsChild compares indexes, because a parent always stands before its children.
bool FlatTree::IsChild(int task, int of) const {
  HOOK(&FlatTree::IsChild, this, task, of);
  while (task > of) task = parentIndex[task];
  // If `of` is -1, the climb ends at -1 too, and the second test keeps that from counting as a
  // match.
  return task == of && of >= 0;
}

}  // namespace game
