// Scripts replace compiled methods and give them back.
#include <gmock/gmock.h>

#include <future>

#include "tests/engine/script/Samples.h"

namespace engine::samples {
namespace {

using HookTest = ScriptTest;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST_F(HookTest, AReplacementRunsInsteadOfTheBodyUntilItIsTakenBack) {
  // The replacement sees both arguments: 1 + 100 makes the total 101, and three letters times 10
  // give the result 30.
  ASSERT_EQ(Run("replace(Bag, 'Add', function(self, count, why) self.total = count + 100; return #why * 10 end)"), "");
  EXPECT_EQ(bag.Add(1, "abc"), 30);
  EXPECT_EQ(bag.total, 101);

  // A class may be given by name as well, and nil puts the compiled body back. The total goes on
  // from 101, since only the method is restored and not the data.
  Run("replace('Bag', 'Add', nil)");
  EXPECT_EQ(bag.Add(1, "abc"), 3);
  EXPECT_EQ(bag.total, 102);
}

// Take has an int and a float overload, and a single entry covers both. In the table form, false
// takes a replacement back.
TEST_F(HookTest, OneFunctionReplacesAllOverloadsAndATableSeveralMethods) {
  Run("replace(Bag, {Take = function() return 9 end, Sum = function(a, b) return a * b end})");
  EXPECT_EQ(bag.Take(1), 9);
  EXPECT_EQ(bag.Take(1.5f), 9);
  EXPECT_EQ(Bag::Sum(4, 5), 20);

  Run("replace(Bag, {Take = false, Sum = false})");
  EXPECT_EQ(bag.Take(1), 1);
  EXPECT_EQ(bag.Take(1.5f), 150);
  EXPECT_EQ(Bag::Sum(4, 5), 9);
}

TEST_F(HookTest, FurtherResultsAreWrittenBackAndRecordsAreChangedInPlace) {
  // After the method's own result, further results fill the reference parameters in order: left
  // becomes 10 + 5, and right gains its mark.
  Run("replace(Bag, 'Split', function(self, count, left, right) return false, left + count, right .. '!' end)");
  Run("replace(Bag, 'Grow', function(self, stack) stack.note = 'grown' end)");
  int left = 10;
  std::string right = "rest";
  EXPECT_FALSE(bag.Split(5, left, right));
  EXPECT_EQ(left, 15);
  EXPECT_EQ(right, "rest!");

  Stack stack;
  bag.Grow(stack);
  EXPECT_EQ(stack.note, "grown");
  // The compiled body would have raised the count, so 0 shows that it did not run.
  EXPECT_EQ(stack.count, 0);
}

TEST_F(HookTest, ResultsOfEveryKindComeBack) {
  Shop& shop = AddShop();
  // These bodies cover records, strings, lists, object references, shared pointers and functions
  // as results, and each must convert back to the C++ type of the method.
  ASSERT_EQ(Run(R"(replace(Bag, {
    Like = function(self, sample, quality) return {kind = sample.kind + quality, note = 'lua'} end,
    get_Label = function() return 'sack' end,
    Doubled = function(self, stacks) return {stacks[2], {count = #stacks}} end,
    Owner = function(self, panel) return panel end,
    Keep = function(self, stack) return stack end,
    Apply = function(self, compiled, count) return compiled(count) + 1 end}))"),
            "");
  EXPECT_EQ(bag.Like({2}, Quality::Gold).kind, 7);
  EXPECT_EQ(bag.Label(), "sack");
  // The script picks the second stack, with count 8, and then makes one whose count is the length
  // of the list, 2.
  const std::vector<Stack> stacks = bag.Doubled({{1, 1}, {2, 8}});
  ASSERT_EQ(stacks.size(), 2u);
  EXPECT_EQ(stacks[0].count, 8);
  EXPECT_EQ(stacks[1].count, 2);
  EXPECT_EQ(bag.Owner(&shop).Get(), &shop);
  EXPECT_FALSE(bag.Owner(nullptr));
  const auto shared = std::make_shared<Stack>();
  // The same pointer must come back and not a copy of the stack.
  EXPECT_EQ(bag.Keep(shared), shared);
  // The lambda goes to the script as a callable: 5 * 3 + 1 is 16.
  EXPECT_EQ(bag.Apply([](int count) { return count * 3; }, 5), 16);
}

TEST_F(HookTest, AReplacementMayCallTheOverriddenMethod) {
  Panel& shop = AddShop();
  // Here base runs Panel::Show, which returns the page: 3 plus 7 gold is 10. The trace holds
  // "panel" alone, so Shop's own body was skipped.
  Run("replace(Shop, 'Show', function(self, page) return base(self, 'Show', page) + self.gold end)");
  EXPECT_EQ(shop.Show(3), 10);
  EXPECT_EQ(shop.trace, "panel");
  EXPECT_THAT(Run("base(shop, 'Show', 1)"), HasSubstr("no replacement"));
}

TEST_F(HookTest, AReplacementMayRunWhatItReplaces) {
  Shop& shop = AddShop();
  // Inside a replacement, original runs the body that was replaced. The Blink chain adds up: 1
  // becomes 2 in Shop's replacement and 3 in Blinking's, hence three stars between "ready" and
  // "done".
  ASSERT_EQ(Run(R"(replace(Bag, 'Add', function(self, count, why) return original(self, count * 2, why) + 100 end)
                   replace(Bag, 'Sum', function(a, b) return original(a, b) * 2 end)
                   replace(Shop, 'Show', function(self, page) return original(self, page) + self.gold end)
                   replace(Shop, 'Blink', function(self, times) return original(self, times + 1) end)
                   replace(Panel, 'Blinking', function(self, times) return original(self, times + 1) end)
                   replace(Panel, 'Blink', function(self, times)
                     local blink = original(self, times)
                     return function() self.trace = 'ready '; wait(blink); self.trace = self.trace .. ' done' end
                   end))"),
            "");
  // The second round shows that calling original leaves the replacements in place. Add doubles its
  // count, so the total grows by 2 a round.
  for (int i = 1; i <= 2; ++i) {
    EXPECT_EQ(bag.Add(1, "abc"), 103);
    EXPECT_EQ(bag.total, 2 * i);
    EXPECT_EQ(Bag::Sum(4, 5), 18);
    EXPECT_EQ(shop.Show(3), 13);
    shop.Run(shop.Blink(1));
    // Three stars take a second each, so four seconds let the routine finish before its trace is
    // read.
    RunSeconds(4);
    EXPECT_EQ(shop.trace, "ready *** done");
  }
  EXPECT_THAT(Run("original(bag, 1, '')"), HasSubstr("inside a replacement"));
}

TEST_F(HookTest, AStaticReplacementRunsTheOverloadThatWasCalled) {
  // One function serves several overloads, so original must pick the one C++ called: 1.5 gives 150
  // and then 300, where the int overload would have given 2.
  ASSERT_EQ(Run(R"(local function double(...) return original(...) * 2 end
                   replace(Bag, {Sum = double, Take = double, Count = function(times) return original(times + 1) end}))"),
            "");
  EXPECT_EQ(Bag::Sum(1, 2), 6);
  EXPECT_EQ(Bag::Sum(1, 2, 3), 12);
  EXPECT_EQ(bag.Take(1.5f), 300);
  EXPECT_EQ(bag.Take(2), 4);
  // Count(2) is raised to 3 by the replacement, and its body adds 1 to the total on each pass.
  runner.Run(Bag::Count(2));
  RunSeconds(4);
  EXPECT_EQ(bag.total, 3);
}

TEST_F(HookTest, WhatIsOnlyHandedOnArrivesWhole) {
  // The script changes weight alone. The letter and the stamp have to survive the trip through Lua
  // and back unharmed.
  Run("replace(Bag, 'Collect', function(self) local parcel = original(self); parcel.weight = 4; return parcel end)");
  const std::optional<Parcel> parcel = bag.Collect();
  ASSERT_TRUE(parcel);
  EXPECT_EQ(parcel->weight, 4);
  EXPECT_EQ(parcel->letter.Text(), "Dear Ada");
  EXPECT_EQ(parcel->stamp.As<std::string>(), "a swan");
}

TEST_F(HookTest, ConstructorsTemplatesAndRenamedFunctionsHaveSlots) {
  // Constructors answer to '.ctor', both instances of Cell share one slot, and the free function
  // Refund is found under Shop.
  ASSERT_EQ(Run(R"(replace(Chest, '.ctor', function(self, gold) seen = gold + self:Gold() end)
                   replace(Cell, 'Get', function() return 7 end)
                   replace(Shop, 'Refund', function(gold) return gold end))"),
            "");
  // The replacement does not set gold, so the chest keeps its initial 1. The script saw 5 + 1,
  // which is 6.
  EXPECT_EQ(Chest(5).gold, 1);
  EXPECT_EQ(Run("return seen"), "6");
  EXPECT_EQ(Cell<int>().Get(), 7);
  EXPECT_EQ(Cell<float>().Get(), 7);
  EXPECT_EQ(Refund(8), 8);
}

// Mistakes made while replacing are reported at the script's line; errors while a replacement runs
// come out of the C++ call as exceptions.
TEST_F(HookTest, FailuresEndTheCallAndSayWhy) {
  EXPECT_THAT(Run("replace(Bag, 'Nothing', print)"), HasSubstr("Bag has no hook Nothing"));
  EXPECT_THAT(Run("replace('Sack', 'Add', print)"), HasSubstr("no class Sack"));
  EXPECT_EQ(Run("\nreplace(Sack, 'Add', print)"), "!chunk:2: replace takes a class, not nil (there is no Sack)");
  EXPECT_EQ(Run("local none = Sack\nreplace(none, {})"), "!chunk:2: replace takes a class, not nil");
  EXPECT_EQ(Run("\n\nreplace(Bag, {Add = 3})"), "!chunk:3: function expected for Bag.Add, got integer");

  // 2^40 is a whole number but too large for an int. The last body calls itself through the hook
  // until the stack runs out, which must end in an exception and not in a crash.
  const std::pair<const char*, const char*> kCases[] = {
      {"error('oops')", "chunk:1: oops"},
      {"return 'text'", "chunk:1: the result for engine::samples::Bag::Add: integer expected, got string"},
      {"return 2^40", "out of range"},
      {"return self:Add(1, '')", "overflow"}};
  for (const auto& [body, message] : kCases) {
    Run(std::string("replace(Bag, 'Add', function(self) ") + body + " end)");
    EXPECT_THAT([&] { bag.Add(1, ""); }, ThrowsMessage<std::exception>(HasSubstr(message))) << body;
  }
}

TEST_F(HookTest, ACallOnAnotherThreadIsRefusedByTheMethodsName) {
  Run("replace(Bag, {Add = function() calls = 1 end, Sum = function() calls = 1 end})");
  // The get() rethrows on this thread what the call threw on the other, so the matcher can see it.
  const auto elsewhere = [](auto call) { return [call] { std::async(std::launch::async, call).get(); }; };
  EXPECT_THAT(elsewhere([this] { bag.Add(1, ""); }), ThrowsMessage<script::ScriptError>(HasSubstr("Bag::Add")));
  EXPECT_THAT(elsewhere([] { Bag::Sum(1, 2); }), ThrowsMessage<script::ScriptError>(HasSubstr("Bag::Sum")));
  // The global is still nil, so neither replacement ran at all.
  EXPECT_EQ(Run("return calls"), "nil");
}

TEST_F(HookTest, AReplacementMayTakeItselfBack) {
  // The running function removes its own hook and then collects garbage, so something must keep it
  // alive until it returns. Its inner Add reaches the compiled body: 3 + 1 is 4, and the next call
  // gives a plain 3.
  Run("replace(Bag, 'Add', function(self, ...) replace(Bag, 'Add'); collectgarbage(); return self:Add(...) + 1 end)");
  EXPECT_EQ(bag.Add(1, "abc"), 4);
  EXPECT_EQ(bag.Add(1, "abc"), 3);
}

TEST_F(HookTest, TheEndOfTheMachineGivesEverythingBack) {
  Run("replace(Bag, 'Sum', function() return 0 end); bag:Listen(function() error('too late') end, true)");
  lua.reset();
  EXPECT_EQ(Bag::Sum(1, 2), 3);
  // The listener raises an error when called, so an empty list of complaints proves that it went
  // silent with the machine.
  bag.changed.Raise(1);
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(HookTest, AScriptMayEndItsOwnMachine) {
  // The script ends the machine that is running it. The rest of the function must still finish, as
  // the total of 5 shows, and only the next call reaches the compiled body, which throws.
  lua->SetGlobal("dispose", [this] { lua.reset(); });
  Run("replace(Bag, 'Fail', function(self) dispose(); self.total = 5 end)");
  bag.Fail();
  EXPECT_EQ(bag.total, 5);
  EXPECT_THROW(bag.Fail(), std::runtime_error);
}

}  // namespace
}  // namespace engine::samples
