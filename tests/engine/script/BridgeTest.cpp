// Scripts call compiled code, hold its objects, and wait.
#include <gmock/gmock.h>

#include <future>
#include <thread>

#include "tests/engine/script/Samples.h"

namespace engine::samples {
namespace {

using BridgeTest = ScriptTest;
using script::Callable;
using script::Value;
using testing::ElementsAre;
using testing::HasSubstr;

// Each row is a chunk for Run, which joins the results with spaces. The rows share one bag, so
// what a row changes is still there for the next.
TEST_F(BridgeTest, CallsConvertTheirArgumentsAndResults) {
  AddShop();
  // Some results follow from the sample bodies. Split(7) omits its two reference parameters and
  // gets them back as further results, 3 and 4. Take(2) picks the integer overload and Take(2.5)
  // the float one, giving 250. Counted numbers its entries by arrival, so 1, 102 and 203 show that
  // the table's keys arrive sorted. CountAll spreads a lone list into its elements, but counts an
  // explicit nil as a value.
  const std::pair<const char*, const char*> kCases[] = {
      {"return bag:Add(5, 'why'), bag.total, bag:Secret(), Bag.Sum(2, 3.0)", "3 5 42 5"},
      {"return bag:Take(2), bag:Take(2.5)", "2 250"},
      {"return bag:Split(7)", "true 3 4"},
      {"bag.label = 'sack'; return bag.label, bag:get_Label()", "sack sack"},
      {"local s = bag:Like({kind = 4}, Quality.Gold); return s.kind, s.count, s.note", "4 5 like"},
      {"return bag:Like(Stack(1, 2), 'White').count, Stack{note = 'new'}.note, Chest(9):Gold()", "1 new 9"},
      {"local s = Stack(); bag:Grow(s); bag:Grow(s); return s.count", "2"},
      {"local all = bag:Doubled({{count = 2}, {0, 5}}); return type(all), #all, all[2].count", "table 2 10"},
      {"local places = bag:Counted({b = 2, c = 3, a = 1}); return places.a, places.b, places.c", "1 102 203"},
      {"return bag:Half(8), bag:Half(nil), bag:Half()", "4 nil nil"},
      {"local s = Stack(); bag:Keep(s); s.count = 3; return bag.favourite.count, bag:Keep(nil) == s", "3 true"},
      {"return bag:Apply(function(n) return n + 1 end, 1)", "2"},
      {"local m = bag:Echo({id = 1, list = {1.5, 'two'}}); return m.id, m.list[1], m.list[2]", "1 1.5 two"},
      {"return bag:CountAll('x'), bag:CountAll('x', 1, nil), bag:CountAll('x', {1, 2, 3})", "0 2 3"},
      {"return shop, shop.gold, shop:Show(2), shop.trace, shop.enabled", "Shop 7 4 shop true"},
      {"return bag:TitleOf(shop, 'the '), rawequal(bag:Owner(shop), shop), Shop.Refund(8)", "the Shop 7 true 4"},
      {"shop.next = shop; return shop.next.gold, class('samples.Bag'), class('other.Bag')", "7 Bag nil"},
  };
  for (const auto& [text, results] : kCases) EXPECT_EQ(Run(text), results) << text;
}

TEST_F(BridgeTest, FunctionsStandInFieldsAndListsAndForInterfaces) {
  // The two lantern rows reach watts and Burn through the bulb inside the lantern: 40 * 2 is 80,
  // and after the assignment 60 * 1 is 60.
  const std::pair<const char*, const char*> kCases[] = {
      {"bag.rule = function(n) return n * 2 end; return bag.rule(4)", "8"},
      {"bag.rule = nil; return bag.rule", "nil"},
      {"bag.bells = {function(n) rung = n end}; bag.bells[1](3); return #bag.bells, rung", "1 3"},
      {"local twice = function(n) return n * 2 end; return bag:ApplyAll({twice, twice}, 3)", "12"},
      {"bag.changed:Add(function(n) heard = n end); bag.changed:Raise(7); return heard", "7"},
      {"return bag.lantern.watts, bag.lantern:Burn(2), bag.lantern.colour", "40 80 white"},
      {"bag.lantern.watts = 60; return bag.lantern:Burn(1)", "60"},
      {"return Dice(8).next, Dice{next = 5}.next, Dice().next", "3 5 1"},
  };
  for (const auto& [text, results] : kCases) EXPECT_EQ(Run(text), results) << text;

  EXPECT_EQ(Run("greeted = 0; function guest(n) greeted = greeted + n end; bag:Invite(guest, true)"), "");
  // This must be an ASSERT, because front() on an empty list is undefined.
  ASSERT_EQ(bag.guests.size(), 1u);
  bag.guests.front()->Greet(3);
  // Invite removes by comparing references. The function must therefore convert to the same guest
  // object as before, or the erase would find nothing.
  EXPECT_EQ(Run("bag:Invite(guest, false); return greeted"), "3");
  EXPECT_TRUE(bag.guests.empty()) << "the same function is the same guest";
}

// The shop lives on the stack and has no owning object, so owner reads as nil, while its fields
// and methods work as usual.
TEST_F(BridgeTest, AComponentWithoutAnObjectCanBeUsedLikeAnyOther) {
  Shop loose;
  // Handing it over as a Panel* shows that the script sees the real type: gold and the doubled
  // page number belong to Shop.
  lua->SetGlobal("loose", static_cast<Panel*>(&loose));
  EXPECT_EQ(Run("return loose, loose.gold, loose.owner, loose:TypeName(), loose:Show(1)"), "Shop 7 nil Component 2");
  // Destroy has no object to remove here. The frames that follow would carry out a delayed
  // destruction, and gold must still be readable after them.
  EXPECT_EQ(Run("loose:Destroy(); loose:SetEnabled(false); return start ~= nil, loose.enabled"), "true false");
  RunFrames(2);
  EXPECT_EQ(Run("return loose.gold"), "7");
}

TEST_F(BridgeTest, ATableOfNamedValuesIsOneArgument) {
  // A table with named keys counts as one value and a list as its elements. With a further
  // argument beside it, the table is one of two values. The n that table.pack adds does not turn
  // its result into a named table, so the nil and the 2 give 2.
  EXPECT_EQ(Run("return bag:CountAll('x', {gas = 3}), bag:CountAll('x', {1, 2}), bag:CountAll('x', {}), "
                "bag:CountAll('x', {gas = 3}, 1), bag:CountAll('x', table.pack(nil, 2))"),
            "1 2 0 2 2");
}

// Run marks an error with a leading "!" and names the script "chunk", hence "!chunk:1:" where a
// row checks the position too.
TEST_F(BridgeTest, MistakesAreErrorsAtTheScriptsLine) {
  AddShop();
  // The number 5000000000 does not fit a 32-bit int, and the table that contains itself must end
  // in an error instead of endless recursion. A misspelt global arrives as nil, so the message
  // also names the global that does not exist.
  const std::pair<const char*, const char*> kCases[] = {
      {"bag:Fail()", "!chunk:1: compiled error"},
      {"bag:Add('x', 'y')", "Add takes (integer, string), not (string, string)"},
      {"bag:Add(5000000000, 'y')", "out of range"},
      {"bag.Add(1, 'y')", "object:Method()"},
      {"Bag.Add(shop, 1, 'y')", "Add takes"},
      {"return bag.nothing", "Bag has no member nothing"},
      {"return bag.add", "Bag has no member add"},  // Add() needs arguments, and Fail() returns nothing
      {"return bag.fail", "Bag has no member fail"},
      {"bag.total = 1.5", "integer expected, got number"},
      {"bag:Like({}, 'Tin')", "Like takes"},
      {"bag:TitleOf(nil, '')", "TitleOf takes"},
      {"bag:Keep(bag:Peek())", "cannot be kept"},
      {"bag:Odd({}, nil, {}, {}, nil, {})", "Odd takes"},
      {"local t = {}; t.t = t; bag:Echo(t)", "nested too deeply"},
      {"shop.stacks[3] = {}", "no such place"},
      {"return Shop()", "cannot make"},
      {"bag:Like({cuont = 2}, 'Gold')", "Stack has no field cuont"},
      {"bag:Like({1, 2, 'note', 4}, 'Gold')", "Stack has no field 4"},
      {"Bag.Add = print", "Bag.Add is a method, which replace(Bag, \"Add\", ...) changes"},
      {"bag.Add = print", "is a method"},
      {"Bag.kRoom = 3", "is a constant"},
      {"wait(1)", "!chunk:1: only a routine can wait"},
      {"waitUntil(function() return false end)", "!chunk:1: only a routine can wait"},
      {"bag:Add(amuont, 'y')", "not (nil, string) (there is no amuont)"},
      {"bag:Add(Bag, 'y')", "not (class Bag, string)"},
      {"Json.Write({[1] = 'Sunday', [3] = 'Tuesday'})", "a JSON list of 1 has no place for the key 3"},
      {"Json.Write({'Sunday', note = 'rain'})", "no place for the key note"},
  };
  for (const auto& [text, message] : kCases) EXPECT_THAT(Run(text), HasSubstr(message)) << text;
}

TEST_F(BridgeTest, ListsAndMapsAreChangedInPlace) {
  Shop& shop = AddShop();
  // Removing the first stack moves the one with count 2 to place 1, which gives "12". The shelves
  // keep the order of insertion, z before a, and assigning nil removes b, so the whole reads
  // "z3a412" with 2 shelves left.
  EXPECT_EQ(Run(R"(
    table.insert(shop.stacks, {count = 1}); table.insert(shop.stacks, {count = 2}); table.remove(shop.stacks, 1)
    shop.shelves.z = {count = 3}; shop.shelves.a = {count = 4}; shop.shelves.b = {}; shop.shelves.b = nil
    shop.offer = {}; shop.offer.count = 6
    local seen = ''
    for name, stack in pairs(shop.shelves) do seen = seen .. name .. stack.count end
    for i, stack in ipairs(shop.stacks) do seen = seen .. i .. stack.count end
    return seen, #shop.shelves)"),
            "z3a412 2");
  EXPECT_EQ(shop.offer->count, 6);

  // The new list takes an element from the list it replaces, so the old one must be read before it
  // is overwritten.
  EXPECT_EQ(Run("shop.stacks = {{count = 9}, shop.stacks[1]}; return shop.stacks[2].count"), "2");
  // A failed conversion must leave the old list untouched, which the size of 2 confirms.
  EXPECT_THAT(Run("shop.stacks = {'no stack'}"), HasSubstr("Stack expected"));
  EXPECT_EQ(shop.stacks.size(), 2u);
}

TEST_F(BridgeTest, WhatIsKeptTooLongIsAnErrorNotAStaleAddress) {
  Shop& shop = AddShop();
  shop.stacks = {{1, 3}, {4, 6}};
  // These globals outlive the chunk. The list and its element stay usable while the shop lives,
  // the bag stays usable throughout, and the pointer from Peek is good only during the call that
  // fetched it.
  Run("list = shop.stacks; second = list[2]; peeked = bag:Peek(); keptBag = bag");
  // The stack belongs to the C++ caller and is merely lent to the replacement, so storing it in a
  // global must not keep it usable after Grow returns.
  Run("replace(Bag, 'Grow', function(self, stack) lent = stack end)");
  Stack stack;
  bag.Grow(stack);
  EXPECT_THAT(Run("return lent.count"), HasSubstr("kept beyond the call"));
  EXPECT_THAT(Run("return peeked.count"), HasSubstr("kept beyond the call"));
  EXPECT_EQ(Run("return keptBag.total"), "0");

  // Reserving moves the elements to new memory. The script's second must find its element by place
  // each time, since a stored address would now be stale.
  shop.stacks.reserve(100);
  EXPECT_EQ(Run("return second.count"), "6");
  // Place 2 no longer exists, so reading it is an error and does not touch the memory behind the
  // end.
  shop.stacks.pop_back();
  EXPECT_THAT(Run("return second.count"), HasSubstr("shorter"));

  DestroyNow(&shop.Owner());
  RunFrames();
  EXPECT_THAT(Run("return #list"), HasSubstr("destroyed"));
  // A destroyed component is passed to compiled code as null, which comes back as nil.
  EXPECT_EQ(Run("return alive(shop), bag:Owner(shop)"), "false nil");
}

TEST_F(BridgeTest, AScriptListenerCanBeTakenOffAgain) {
  Run("heard = 0; function listener(n) heard = heard + n end; bag:Listen(listener, true)");
  bag.changed.Raise(2);
  // Removal works because the same script function converts to an equal listener. Otherwise the
  // second Raise would bring heard to 7.
  Run("bag:Listen(listener, false)");
  bag.changed.Raise(5);
  EXPECT_EQ(Run("return heard"), "2");
}

TEST_F(BridgeTest, ARoutineWaitsForTimeConditionsAndOtherRoutines) {
  Shop& shop = AddShop();
  // The routine waits one second, then for a Blink of two seconds, then for a condition. The last
  // Blink throws inside its own routine, and the error must travel through wait to reach the
  // pcall.
  Run(R"(start(function()
    shop.trace = 'a'
    wait(1)
    wait(shop:Blink(2))
    wait(function() return shop.gold == 0 end)
    local _, why = pcall(wait, shop:Blink(-1))
    shop.trace = shop.trace .. why
  end))");
  // Just short of the first wait, so no star may have appeared yet.
  RunSeconds(0.9);
  EXPECT_EQ(shop.trace, "a");
  // The waits end after about three seconds in all. The rest of the time shows that the condition
  // holds the routine back while gold is not 0.
  RunSeconds(5);
  EXPECT_EQ(shop.trace, "a**");
  shop.gold = 0;
  RunFrames(2);
  EXPECT_THAT(shop.trace, HasSubstr("cannot blink backwards"));
}

TEST_F(BridgeTest, AReplacedRoutineEndsWithItsErrorOrItsMachine) {
  Shop& shop = AddShop();
  // The replacement returns a function, which is run as the body of the routine.
  Run("replace(Panel, 'Blink', function(self, n) return function() wait(n); error('late') end end)");
  shop.Run(shop.Blink(1));
  // This one waits three seconds, so it is still under way after two, when the first has already
  // failed and the machine is taken away.
  const RoutineHandle slow = shop.Run(shop.Blink(3));
  RunSeconds(2);
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("late")));

  // Ending the machine must also end routines that still have script code to run, and quietly,
  // without a complaint.
  lua.reset();
  RunSeconds(2);
  EXPECT_FALSE(slow.IsRunning());
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(BridgeTest, AnEndlessLoopCanBeInterrupted) {
  // The interrupt has to come from another thread, as this one is stuck in the loop. The returned
  // future must be kept, because the destructor of a future from std::async waits for its task,
  // and the interrupt would then fire before the script starts.
  const auto interruptSoon = [] {
    return std::async(std::launch::async, [] {
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      script::Interrupt();
    });
  };
  auto interrupted = interruptSoon();
  EXPECT_EQ(Run("local n = 0\nwhile true do n = n + 1 end"), "!chunk:2: interrupted");
  // An interrupt ends one run and leaves the machine usable.
  EXPECT_EQ(Run("return 1"), "1");

  AddShop();
  Run("replace(Shop, 'Show', function() while true do end end)");
  // These loops catch their own errors, pass through a compiled method or hide in coroutines. The
  // interrupt must get through pcall and out of the coroutine, or the outer loop would simply
  // carry on.
  for (const char* stubborn :
       {"while true do pcall(function() while true do end end) end", "while true do pcall(shop.Show, shop, 1) end",
        "coroutine.wrap(function() while true do end end)()",
        "while true do coroutine.resume(coroutine.create(function() while true do end end)) end"}) {
    interrupted = interruptSoon();
    EXPECT_EQ(Run(stubborn), "!chunk:1: interrupted");
    EXPECT_EQ(Run("return 1"), "1");
  }

  // No Run is waiting for this loop when it starts, so the interruption shows up as a complaint
  // from the routine.
  Run("start(function() wait(1); while true do end end)");
  interrupted = interruptSoon();
  RunSeconds(2);
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("interrupted")));
}

TEST_F(BridgeTest, NoScriptRunsFilesOrProgramsUnlessItIsAllowed) {
  const char* kAll = "return dofile, loadfile, package.loadlib, os.execute, io.popen";
  EXPECT_EQ(Run(kAll), "nil nil nil nil nil");
  lua->OpenSystem();
  EXPECT_THAT(Run(kAll), testing::Not(HasSubstr("nil")));
}

TEST_F(BridgeTest, ModulesComeFromTheLoaderAlone) {
  lua->SetLoader([](std::string& name) -> std::optional<std::string> {
    if (name != "a.b") return std::nullopt;
    // The loader may rewrite the name it is given, and errors from the module then carry the new
    // one, as "a/b.lua:1" shows.
    name = "a/b.lua";
    return "return function() error('inside') end";
  });
  EXPECT_EQ(Run("require('a.b')()"), "!a/b.lua:1: inside");
  EXPECT_THAT(Run("require('other')"), HasSubstr("not found"));
}

TEST_F(BridgeTest, ScriptsWorkWithObjectsAndTheClock) {
  // The lamp's height is the porch's 2 plus its own 1. The count rises by two, for the porch and
  // the lamp.
  EXPECT_EQ(Run(R"(
    local before = World.Current().livingObjects
    local lamp = Object.Create('Lamp', Object.Create('Porch'))
    lamp.parent.position = {1, 2, 3}
    lamp.localPosition = Vec3(0, 1, 0)
    Clock.timeScale = 0.5
    local found = Object.Find('Porch/Lamp')
    lamp.active = false
    return found == lamp, lamp.position.y, lamp.active, World.Current().livingObjects - before, Bag.kRoom)"),
            "true 3.0 false 2 12");
  EXPECT_EQ(Clock::TimeScale(), 0.5f);
  // Keys are written in sorted order, a before b, whatever order the table had.
  EXPECT_EQ(Run(R"(return Json.Write({b = {1, 2}, a = Json.Parse('{"x": true}').x}))"), R"({"a":true,"b":[1,2]})");
  // 0 / 0 is not a number, for which JSON has no notation, so null is written.
  EXPECT_EQ(Run("return Json.Write({0.1, 0 / 0})"), "[0.1,null]");

  Run("start(function() waitUntil(function() return false end, 0, 'the bus') end)");
  RunFrames(2);
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("in vain for the bus")));
}

TEST_F(BridgeTest, ValuesConvertWithoutLoss) {
  Shop& shop = AddShop();
  EXPECT_EQ(Value(2.0).As<int>(), 2);
  EXPECT_THROW(Value(2.5).As<int>(), script::ScriptError);
  // A uint8_t ends at 255, so 300 is refused and not wrapped round.
  EXPECT_THROW(Value(300).As<uint8_t>(), script::ScriptError);
  EXPECT_THROW(Value("3").As<int>(), script::ScriptError);
  EXPECT_EQ(Value().As<std::string>(), "");
  // Named is another base of Shop, so its address may differ from that of the component. The value
  // has to convert the pointer by type.
  EXPECT_EQ(Value(&shop).As<Named*>(), &shop);
  EXPECT_FALSE(Value(&shop).Is<Object*>());
  EXPECT_EQ(lua->Evaluate("return {count = 3}").As<Stack>().count, 3);
  EXPECT_TRUE(lua->Global("shop") == Value(&shop));
  // Tables are compared by identity, so two empty ones differ.
  EXPECT_FALSE(lua->Evaluate("return {}") == lua->Evaluate("return {}"));

  const Callable compiled = [](int count, const std::string& why) { return why + std::to_string(count); };
  const Callable scripted(lua->Evaluate("return function(count, why) return why .. count end"));
  // A compiled and a scripted function must behave alike behind Callable, including the number of
  // arguments they accept.
  for (const Callable& callable : {compiled, scripted}) {
    EXPECT_TRUE(callable.Takes(2));
    EXPECT_FALSE(callable.Takes(1));
    EXPECT_EQ(callable({3, "n"}).As<std::string>(), "n3");
  }
}

}  // namespace
}  // namespace engine::samples
