// Trees of scripted tasks. A story is the calls of these tasks, tick by tick: +a started, a updated, -a ended, | next
// tick.
#include <gmock/gmock.h>

#include "engine/tree/Decorators.h"
#include "game/battle/trees/BehaviorTree.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

// Checks the order in which a behaviour tree starts, updates, aborts and ends its tasks, by
// letting scripted tasks write each call into one text. `Plant` expands a shorthand into a JSON
// tree and hands it to the controller; `Run` ticks the controller and returns the text written
// since the last `Run`. The text and the tick number live in one record per world, which the tasks
// write and read. The tick number goes on from one `Run` to the next, so a test that wants scripts
// to begin anew has to reset the record. The later tests cover references between trees and the
// complaints about broken ones.
struct Stage {
  std::string story;
  size_t tick = 0;
};

// A task's name is a letter, a colon and its answers by tick; the last one stays: "a:RRS".
TaskStatus Answer(const tree::Task& task) {
  Stage& stage = PerWorld<Stage>();
  stage.story += task.name.substr(0, 1) + " ";
  // The answer depends on the tick of the stage, not on how often the task was asked. "a:RRS"
  // answers R at ticks 0 and 1 and S from tick 2 on, even if the task starts only then, and two
  // calls in one tick get the same answer.
  const char answer = task.name[std::min(2 + stage.tick, task.name.size() - 1)];
  return answer == 'R' ? TaskStatus::Running : tree::StatusOf(answer == 'S');
}

struct Do : tree::Task {
  Do() : Task(tree::TaskKind::Action) {}
  void OnStart() override { PerWorld<Stage>().story += "+" + name.substr(0, 1) + " "; }
  TaskStatus OnUpdate() override { return Answer(*this); }
  void OnEnd() override { PerWorld<Stage>().story += "-" + name.substr(0, 1) + " "; }
  FIELDS(Do)
};

struct If : tree::Task {
  If() : Task(tree::TaskKind::Conditional) {}
  TaskStatus OnUpdate() override { return Answer(*this); }
  FIELDS(If)
};

// A parent that is asked again while its children run. With 'w:SSF' it leaves no mark at tick 0,
// answers S at tick 1, and its F at tick 2 ends both running children.
struct While : tree::Decorator {
  bool CanReevaluate() const override { return true; }
  TaskStatus OnUpdate() override { return Answer(*this); }
  FIELDS(While)
};

// Writes the values its variables hold when it runs, which shows where each one was bound. A
// number that the tree does not set comes out as -1.
struct Say : tree::Task {
  Say() : Task(tree::TaskKind::Action) {}
  TaskStatus OnUpdate() override {
    PerWorld<Stage>().story += fmt::format("{} ", *number);
    for (const auto& each : more) PerWorld<Stage>().story += fmt::format("{} ", *each);
    return TaskStatus::Success;
  }
  tree::Var<tree::SharedInt> number{-1};
  std::vector<tree::Var<tree::SharedInt>> more;
  FIELDS(Say, number, more)
};

class TreeRunner : public WorldTest {
 protected:
  // A tree can name only registered tasks; an unknown one is refused with "no task".
  TreeRunner() { TypeTable::Current().Add<Do, If, While, Say>(); }

  // In `root`, ' stands for ", <a:RS> for a Do and (c:FS) for an If.
  static std::string FileOf(std::string_view root, std::string_view variables = "") {
    std::string file;
    for (const char each : fmt::format("{{'variables': {{{}}}, 'root': {}}}", variables, root)) {
      const bool opens = each == '<' || each == '(', closes = each == '>' || each == ')';
      // <a:RS> becomes {"Do": {"name": "a:RS"}}. The loop runs over the variables as well, so
      // neither argument can hold a quote, bracket or parenthesis that is meant literally.
      file += opens    ? fmt::format(R"({{"{}": {{"name": ")", each == '<' ? "Do" : "If")
              : closes ? "\"}}"
                       : std::string(1, each == '\'' ? '"' : each);
    }
    return file;
  }

  BehaviorTree& Plant(std::string_view root, std::string_view variables = "") {
    BehaviorTree& planted = *trees.emplace_back(std::make_unique<BehaviorTree>());
    // The controller has to be set first, because receiving the asset is what enables the tree
    // here; no test calls EnableBehavior for its first run.
    planted.ctrl = &runner;
    planted.SetExternalBehavior(std::make_shared<tree::TreeAsset>(FileOf(root, variables)));
    return planted;
  }

  std::string Run(int ticks) {
    Stage& stage = PerWorld<Stage>();
    for (int i = 0; i < ticks; ++i, ++stage.tick) {
      // Calls made between two runs, such as the -b of a tree that is disabled, stand at the front
      // without a bar. A tick without calls still gets its bar, so a story may end in "|". Run(0)
      // just takes and drops what is left.
      if (i > 0) stage.story += "| ";
      runner.OnUpdate();
    }
    if (!stage.story.empty()) stage.story.pop_back();
    return std::exchange(stage.story, "");
  }

  BehaviorController runner;
  std::vector<std::unique_ptr<BehaviorTree>> trees;
};

TEST_F(TreeRunner, ParentsAndAbortsTellTheirStories) {
  using enum tree::TaskStatus;
  const std::tuple<const char*, const char*, TaskStatus> cases[] = {
      {"{'Sequence': [<a:S>, <b:RS>, <c:F>, <d:S>]}", "+a a -a +b b | b -b +c c -c |", Failure},
      {"{'Selector': [<a:F>, <b:RS>, <c:S>]}", "+a a -a +b b | b -b", Success},
      {"{'Sequence': [{'Do': {'name': 'a:S'}, 'IsInstant': false}, <b:S>]}", "+a a | -a +b b -b", Success},
      {"{'Selector': [{'Do': {'name': 'a:S'}, 'Disabled': true}, <b:F>]}", "+b b -b", Failure},
      {"{'Sequence': [{'Inverter': [<a:RF>]}, {'AlwaysSucceed': [<b:F>]}]}", "+a a | a -a +b b -b", Success},
      {"{'Repeater': [<a:S>], 'count': 2}", "+a a -a | +a a -a |", Success},
      {"{'Repeater': [<a:SF>], 'endOnFailure': true}", "+a a -a | +a a -a |", Failure},
      {"{'UntilSuccess': [(c:FFS)]}", "c | c | c", Success},
      // In a Parallel, the later branch thinks first, and the parent goes on in the same tick.
      {"{'Sequence': [{'Parallel': [<a:RS>, <b:RRS>]}, <c:S>]}", "+a a +b b | b a -a | b -b +c c -c", Success},
      {"{'Parallel': [<a:R>, <b:RF>]}", "+a a +b b | b -b a -a", Failure},
      {"{'Race': [<a:S>, <b:R>]}", "+a a -a", Success},
      {"{'Race': [{'Do': {'name': 'x:S'}, 'Disabled': true}, {'Parallel': [<a:R>, <b:R>]}, <c:RF>]}",
       "+a a +b b +c c | c -c b a -b -a", Failure},
      {"{'Repeater': [{'Race': [<a:R>, <b:RSRS>]}], 'count': 2}", "+a a +b b | b -b a -a +a a +b b -b -a", Success},
      // These conditions are evaluated again while another branch runs.
      {"{'Selector': [{'Sequence': [(c:FFS), <a:S>], 'abort': 'LowerPriority'}, <b:R>]}",
       "c +b b | c b | c -b c +a a -a", Success},
      {"{'Selector': [{'Sequence': [(c:SF), <a:RRS>], 'abort': 'LowerPriority'}, <b:R>]}", "c +a a | a | a -a",
       Success},
      {"{'Sequence': [(c:SSF), <a:R>], 'abort': 'Self'}", "c +a a | c a | c -a c", Failure},
      {"{'Sequence': [{'Sequence': [(c:SF)], 'abort': 'Self'}, <a:RRS>]}", "c +a a | a | a -a", Success},
      {"{'Sequence': [(c:SF), <a:RS>]}", "c +a a | a -a", Success},
      {"{'Selector': [{'Sequence': [{'Inverter': [(c:FSSF)]}, <a:R>], 'abort': 'Both'}, <b:R>]}",
       "c +a a | c -a c +b b | c b | c -b c +a a", Running},
      {"{'Sequence': [(c:SF), {'Parallel': [<a:R>, <b:R>]}], 'abort': 'Self'}", "c +a a +b b | c -b -a c", Failure},
      {"{'Race': [<b:R>, {'Repeater': [{'Sequence': [(c:SF), <a:R>], 'abort': 'Self'}]}]}", "+b b c +a a | c -a c c b",
       Running},
      // An interruption cuts every stack below the task.
      {"{'Selector': [{'While': [{'Parallel': [<a:R>, <b:R>]}], 'name': 'w:SSF'}, <d:S>]}",
       "+a a +b b | w b a | w -b -a +d d -d", Success},
  };
  for (const auto& [root, story, end] : cases) {
    // The reset puts the scripts back to tick 0 and also drops the end calls that trees.clear()
    // caused in the round before. Clearing comes last in a round because `planted` refers into
    // `trees`.
    PerWorld<Stage>() = {};
    const BehaviorTree& planted = Plant(root);
    // One bar separates two ticks, so "c | c | c" is run for three.
    EXPECT_EQ(Run(1 + int(std::ranges::count(std::string_view(story), '|'))), story) << root;
    EXPECT_EQ(planted.ExecutionStatus, end) << root;
    trees.clear();
  }
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(TreeRunner, TreesKeepTheirOrderThroughEndsPausesAndRestarts) {
  Plant("<a:S>");
  BehaviorTree& second = Plant("{'Sequence': [<b:R>]}");
  Plant("{'Sequence': [<c:S>]}").RestartWhenComplete = true;
  EXPECT_EQ(Run(2), "+a a -a +b b +c c -c | b +c c -c") << "the end of the first must not cost the second its turn";

  // Paused, the tree neither ends b nor starts it again: there is no -b, and later a bare b. It
  // comes back behind the third tree. Without the pause, below, b is ended at once and started
  // anew.
  second.PauseWhenDisabled = true;
  second.SetEnabled(false);
  EXPECT_EQ(Run(1), "+c c -c");
  second.SetEnabled(true);
  EXPECT_EQ(Run(1), "+c c -c b");

  second.PauseWhenDisabled = false;
  second.SetEnabled(false);
  second.SetEnabled(true);
  EXPECT_EQ(Run(1), "-b +c c -c +b b");
  trees.clear();
  EXPECT_EQ(Run(1), "-b");
}

TEST_F(TreeRunner, AnEventBreaksInOnceAndACountStopsAnEndlessTick) {
  BehaviorTree& listener = Plant(
      "{'Repeater': [{'Selector': [{'Sequence': [{'EventReceived': {'event': 'Knock'}}, <a:S>], 'abort': "
      "'LowerPriority'}, <b:R>]}]}");
  EXPECT_EQ(Run(1), "+b b");
  // The event cuts b off and lets a run. The Repeater then begins again within the same tick, and
  // b has its turn because the event is used up.
  listener.SendEvent("Knock");
  EXPECT_EQ(Run(2), "-b +a a -a +b b | b");
  trees.clear();
  Run(0);

  // By default a Repeater whose child ends at once goes round once per tick, as the table above
  // shows. Counting lets it go on within the tick until the limit of 3.
  runner.executionsPerTick = BehaviorController::ExecutionsPerTickType::Count;
  runner.maxTaskExecutionsPerTick = 3;
  Plant("{'Repeater': [(c:S)]}");
  EXPECT_EQ(Run(1), "c c c");
  EXPECT_THAT(TakeComplaints(), testing::ElementsAre(testing::HasSubstr("executions per tick (3)")));
}

TEST_F(TreeRunner, AReferenceIsSplicedInAndItsVariablesReachNoFurther) {
  AddContent("Part.json", FileOf("{'Say': {'number': '$x', 'more': ['$y']}}", "'x': 1, 'y': 2"));
  AddContent("Outer.json",
             FileOf("{'TreeReference': {'trees': ['Part'], 'variables': [{'name': 'y', 'value': '$z'}]}}", "'z': 3"));
  BehaviorTree& planted = Plant(R"({'Sequence': [
      {'TreeReference': {'trees': ['Part', 'Part'], 'variables': [['x', 7]]}},
      {'TreeReference': {'trees': ['Part']}, 'Disabled': true},
      {'TreeReference': {'trees': ['Part']}},
      {'TreeReference': {'trees': ['Outer'], 'variables': [{'name': 'z', 'value': 9}]}},
      {'Say': {'number': '$x'}}]})",
                                "'x': 5");
  // Part prints x and y, with 1 and 2 as its own values. The first reference sets x to 7 for both
  // copies; the disabled one adds nothing; the third takes x = 5 from the planted tree and keeps y
  // = 2. Outer passes its z, set to 9, on as y, which gives 5 9. The last Say still sees 5, so the
  // 7 stayed inside its reference.
  EXPECT_EQ(Run(1), "7 2 7 2 5 2 5 9 5");

  planted.SetVariableValue<tree::SharedInt>("x", 6);
  planted.EnableBehavior();
  EXPECT_EQ(Run(1), "7 2 7 2 6 2 6 9 6") << "enabled anew, it is the same tree";
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(TreeRunner, ABrokenTreeSaysWhyAndDoesNotRun) {
  AddContent("Leaf.json", FileOf("<a:R>"));
  AddContent("Itself.json", FileOf("{'Sequence': [{'TreeReference': {'trees': ['Itself']}}]}"));
  // Each complaint is only a part of the expected text. Indices count depth first: the Sequence is
  // 0, its Do 1 and the idle Selector 2.
  const std::pair<const char*, const char*> cases[] = {
      {"null", "no root task"},
      {"{'Sequence': [<a:R>, {'Selector': [], 'name': 'idle'}]}", "parent task (idle (index 2)) with no children"},
      {"{'Sequence': [null]}", "null task (referenced from parent task Sequence (index 0))"},
      {"{'Do': {'Disabled': true}}", "root task which is disabled"},
      {"{'Inverter': [{'TreeReference': {'trees': ['Leaf', 'Leaf']}}]}", "multiple external"},
      {"{'TreeReference': {'trees': ['Missing']}}", "null value"},
      {"{'TreeReference': {'trees': ['Itself']}}", "cannot find the referenced"},
      {"'Dance'", "no task Dance"},
      {"{'Say': {'numbr': 1}}", "no field numbr"},
      {"{'Say': {'number': '$nope'}}", "no variable nope"},
      {"{'Say': {'number': '$fraction'}}", "another kind"},
  };
  for (const auto& [root, complaint] : cases) {
    EXPECT_FALSE(runner.IsBehaviorEnabled(Plant(root, "'fraction': 0.5"))) << root;
    EXPECT_THAT(TakeComplaints(), testing::Contains(testing::HasSubstr(complaint))) << root;
  }
  // The broken trees are all still planted, and a tick must not start a single task of theirs.
  EXPECT_EQ(Run(1), "");
}

}  // namespace
}  // namespace game
