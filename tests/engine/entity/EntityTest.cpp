// Entities as the battle relies on them: which systems are woken, in which order, and that no reference dangles.
#include <gmock/gmock.h>

#include "engine/entity/EntityScripts.h"
#include "engine/entity/Systems.h"
#include "tests/engine/script/Samples.h"

namespace engine::samples {

struct HullComponent {
  int value = 0;
  FIELDS(HullComponent, value)
};
struct OrderComponent {
  int heading = 0;
  std::string word{};
  FIELDS(OrderComponent, heading, word)
};
struct SunkComponent {
  FIELDS(SunkComponent)
};
struct Ship : EntityOf<HullComponent, OrderComponent, SunkComponent> {
  FIELDS(Ship)

  static inline Ship* flagship = nullptr;
  static Ship* Flagship() { return flagship; }
};
// The order matters: the accessors of Ship are exposed first, and Flagship only if that returned
// true.
const bool kShipExposed = EntityScripts<Ship>::Expose() && script::Expose<&Ship::Flagship>();

namespace {

using testing::ElementsAre;

// Writes down the hull numbers of the ships it is handed, in the order of the batch, so that a
// test can read both who woke the system and in which order. Filter drops a ship that no longer
// has Trigger by the time the system runs.
template <class Trigger>
struct Lookout : ReactiveSystem<Ship> {
  explicit Lookout(ContextBase& fleet) : ReactiveSystem(fleet, Ship::kIndex<Trigger>) {}
  bool Filter(Ship& ship) override { return ship.Has<Trigger>(); }
  void Execute(const Batch& ships) override {
    for (Ship* ship : ships) seen.push_back(ship->Get<HullComponent>().value);
  }
  // The exchange empties seen, so each call returns just what its own Run added and two looks in
  // one test don't mix.
  std::vector<int> Look() {
    Run();
    return std::exchange(seen, {});
  }
  std::vector<int> seen;
};

struct Entities : ScriptTest {
  Ship& Launch(int number) {
    Ship& ship = fleet.CreateEntity();
    ship.Add(HullComponent{number});
    return ship;
  }
  Context<Ship, HullComponent> fleet;
};

TEST_F(Entities, AReplacementWakesOnceInTheOrderOfTheFirstChangeAndAWriteInPlaceDoesNot) {
  Lookout<OrderComponent> orders(fleet);
  Lookout<SunkComponent> wrecks(fleet);
  Ship &one = Launch(1), &two = Launch(2), &three = Launch(3);
  // Two is changed twice but is listed once, at the place of its first change, hence 2 before 1.
  // Three loses its order again before the look, so Filter turns it away.
  for (Ship* ship : {&two, &one, &two, &three}) ship->Replace(OrderComponent());
  three.Remove<OrderComponent>();
  EXPECT_THAT(orders.Look(), ElementsAre(2, 1));

  // A write through the reference from Get goes unnoticed: the next look lists two alone, though
  // the heading of one has changed as well.
  one.Get<OrderComponent>().heading = 90;
  two.Replace(OrderComponent());
  EXPECT_THAT(orders.Look(), ElementsAre(2));

  one.SetFlag<SunkComponent>(true);
  EXPECT_THAT(wrecks.Look(), ElementsAre(1));
  // Setting a flag that is already set is no change, so the second look is empty.
  one.SetFlag<SunkComponent>(true);
  EXPECT_THAT(wrecks.Look(), ElementsAre());
}

TEST_F(Entities, ADestroyedOneLeavesCollectorsIndexAndReferencesAndMisuseIsRefused) {
  Lookout<OrderComponent> orders(fleet);
  const Ref<Ship> one = &Launch(1);
  Ship& two = Launch(2);
  // The refusal comes from the second hull with the number 2. The lookup further down checks that
  // the number still leads to the first ship that had it.
  EXPECT_THROW(Launch(2), std::logic_error);
  EXPECT_THROW(two.Add(HullComponent{5}), std::logic_error);
  EXPECT_THROW(two.Get<OrderComponent>(), std::logic_error);
  EXPECT_EQ(fleet.GetEntityWithNumber(2), &two);

  one->Replace(OrderComponent());
  two.Replace(OrderComponent());
  // The index has to follow the new value: nobody answers to 2 afterwards. The system is woken by
  // the order but reads the hull when it runs, so it notes 7 and not 2.
  two.Replace(HullComponent{7});
  // One has a change waiting in the collector when it is destroyed. It must drop out there, in the
  // index and in the Ref, or the look below would touch a dead ship.
  fleet.DestroyEntity(*one);
  EXPECT_FALSE(one);
  EXPECT_FALSE(fleet.GetEntityWithNumber(1) || fleet.GetEntityWithNumber(2));
  EXPECT_THAT(orders.Look(), ElementsAre(7));
}

TEST_F(Entities, ScriptsUseAndReplaceTheAccessorsByTheirComponentsNames) {
  // The script gets at the ship through Ship.Flagship(), so the pointer must be set before Run.
  Ship& ship = *(Ship::flagship = &Launch(1));
  ASSERT_EQ(Run(R"(local ship = Ship.Flagship()
                   assert(not ship.hasOrder and not ship.isSunk)
                   ship:ReplaceOrder(90, 'east')
                   ship.order.heading = ship.order.heading + ship.hull.value
                   ship.isSunk = true
                   replace(Ship, 'ReplaceOrder', function(self, heading, word) self.order.word = word .. heading end))"),
            "");
  // ReplaceOrder set 90 and the script then added the hull's value of 1, written straight into the
  // component.
  EXPECT_EQ(ship.Get<OrderComponent>().heading, 91);
  EXPECT_TRUE(ship.Has<SunkComponent>());

  // The call from C++ now lands in the script's function, which joins "north" and 5 into the word
  // and leaves the heading alone, so that stays 91.
  ship.Replace(OrderComponent{5, "north"});
  EXPECT_EQ(ship.Get<OrderComponent>().word, "north5");
  EXPECT_EQ(ship.Get<OrderComponent>().heading, 91);
}

}  // namespace
}  // namespace engine::samples
