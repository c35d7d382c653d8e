// The order within a frame, and what creating, switching and destroying objects do to it.
#include "engine/scene/World.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// The diary belongs to the current world: each test starts with an empty one, and it is gone once
// its world is.
std::string& Diary() {
  return PerWorld<std::string>();
}

// Probe writes "name.callback " for the callbacks in `notes`, and runs `trick` in the one named by `when`.
class Probe : public Component {
 public:
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStarted() override { Note("started"); }
  void OnStep() override { Note("step"); }
  void OnFrame() override { Note("frame"); }
  void OnLate() override { Note("late"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
  void OnQuitting() override { Note("quitting"); }

  Routine Watch() {
    AWAIT(NextFrame());
    Note("routine");
    AWAIT(EndOfFrame());
    Note("end");
  }

  std::string notes;  // empty: all
  std::string when;
  std::function<void()> trick;

 private:
  void Note(const std::string& callback) {
    // `notes` is searched as plain text, so the names may stand in it in any order.
    if (notes.empty() || notes.find(callback) != notes.npos) Diary() += Owner().name + "." + callback + " ";
    // The trick is taken out before it runs, so it runs once, may set itself again, and stays
    // alive even if it destroys this probe.
    if (callback == when) std::exchange(trick, [] {})();
  }
};

class EarlyProbe : public Probe {
 public:
  // A lower number goes first, so this probe runs before the plain ones.
  static constexpr int kOrder = -1;
};

class LifeTest : public WorldTest {
 protected:
  // On an active object Add already calls OnCreated and OnEnabled, before `notes` is set. Clearing
  // the diary wipes those entries, and also anything written earlier.
  template <class T = Probe>
  static T& AddProbe(Object& object, std::string notes) {
    T& probe = object.Add<T>();
    probe.notes = std::move(notes);
    Diary().clear();
    return probe;
  }

  static std::string Read() { return std::exchange(Diary(), ""); }
};

TEST_F(LifeTest, AFrameRunsInTheOneOrder) {
  Probe& probe = Object::Create("a").Add<Probe>();
  // Both callbacks come from within Add, without waiting for a frame.
  EXPECT_EQ(Read(), "a.created a.enabled ");
  // The stages are registered out of order on purpose, so the result cannot simply repeat the
  // order of registration.
  const std::pair<Stage, std::string> kStages[] = {
      {Stage::Draw, "draw "},       {Stage::Animation, "animate "},  {Stage::PointerEvents, "pointer "},
      {Stage::Physics, "physics "}, {Stage::SceneSwitch, "switch "}, {Stage::Input, "input "}};
  for (const auto& row : kStages) world.At(row.first, [word = row.second] { Diary() += word; });
  probe.Run(probe.Watch());
  probe.CallAfter(0, [] { Diary() += "call "; });
  Destroy(&AddProbe(Object::Create("b"), "destroyed").Owner());
  // Two steps fit into 0.045 seconds, so step and physics come twice and everything else once.
  RunFrames(1, 0.045);
  EXPECT_EQ(Read(),
            "input switch a.started a.step physics a.step physics pointer a.frame a.routine call animate a.late "
            "b.destroyed draw a.end ");
}

TEST_F(LifeTest, CallbacksRunByOrderNumberThenByCreationNotByStart) {
  // Created first but woken last. It must still come before b, and c before both, as its order
  // number is lower.
  Object& sleeper = Object::Create("a", false);
  AddProbe(sleeper, "frame");
  AddProbe(Object::Create("b"), "frame");
  RunFrames();
  AddProbe<EarlyProbe>(Object::Create("c"), "frame");
  sleeper.SetActive(true);
  RunFrames();
  EXPECT_EQ(Read(), "c.frame a.frame b.frame ");
}

TEST_F(LifeTest, AnInactiveTreeWakesParentsFirstAndStartsOnlyOnce) {
  Object& parent = Object::Create("p", false);
  AddProbe(parent.AddChild("c"), "created enabled started disabled");
  // The parent's component is switched off, so it hears that it was created but is neither enabled
  // nor started.
  AddProbe(parent, "created enabled started disabled").SetEnabled(false);
  parent.SetActive(true);
  RunFrames();
  EXPECT_EQ(Read(), "p.created c.created c.enabled c.started ");
  parent.SetActive(false);
  parent.SetActive(true);
  RunFrames();
  // Waking a second time neither creates nor starts again.
  EXPECT_EQ(Read(), "c.disabled c.enabled ");
}

TEST_F(LifeTest, WhatIsDoomedWorksOnButIsNotFound) {
  Object& object = Object::Create("a");
  const Ref<Probe> probe = &AddProbe(object, "frame disabled destroyed");
  // With a delay the object can still be found until its time has come. Without one it is hidden
  // at once, but lives on through the coming frame.
  Destroy(&object, 1);
  EXPECT_EQ(world.FindByName("a"), &object);
  Destroy(&object);
  EXPECT_EQ(world.FindByName("a"), nullptr);
  EXPECT_EQ(world.FindByType<Probe>(), nullptr);
  RunFrames();
  EXPECT_EQ(Read(), "a.frame a.disabled a.destroyed ");
  EXPECT_FALSE(probe);
  EXPECT_THROW(probe->Owner(), AbsentRef);
  Object::Create("heir").Add<Probe>();  // takes over the destroyed object's slots
  EXPECT_FALSE(probe);
}

TEST_F(LifeTest, AnyCallbackMayDestroyItselfItsNeighbourOrItsParent) {
  for (const char* when : {"created", "enabled", "started", "step", "frame", "late", "disabled", "destroyed"}) {
    // The paths lead to the object itself, its parent, its neighbour and its child.
    for (const char* victim : {"", "..", "../b", "child"}) {
      SCOPED_TRACE(fmt::format("{} destroys \"{}\"", when, victim));
      // The tree is built asleep, so that even OnCreated and OnEnabled come only after the trick
      // is in place.
      const Ref<Object> parent = &Object::Create("p", false);
      Object& object = parent->AddChild("a");
      for (Object* other : {&parent->AddChild("b"), &object.AddChild("child")}) AddProbe(*other, "created destroyed");
      Probe& probe = AddProbe(object, "created destroyed");
      // The victim is looked up beforehand, because by the time of the callback the path may lead
      // nowhere.
      const Ref<Object> target = object.FindChild(victim);
      probe.when = when;
      probe.trick = [&] { DestroyNow(target.Get()); };

      parent->SetActive(true);
      RunFrames(2, 0.02);
      // Where nothing was destroyed before, OnDisabled and OnDestroyed come only now, with the
      // parent still alive.
      if (parent) DestroyNow(parent->FindChild("a"));
      EXPECT_FALSE(target);
      DestroyNow(parent.Get());
      RunFrames();

      const std::string diary = Read();
      for (const std::string name : {"a", "b", "child"}) {
        // Whoever was told of its creation must be told of its destruction, and nobody else. The
        // next line checks that this happens once at most.
        EXPECT_EQ(diary.find(name + ".created") == diary.npos, diary.find(name + ".destroyed") == diary.npos) << diary;
        EXPECT_EQ(diary.find(name + ".destroyed"), diary.rfind(name + ".destroyed")) << diary;
      }
      EXPECT_EQ(world.LivingObjects(), 0);
    }
  }
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(LifeTest, AnExceptionEndsOnlyItsCallback) {
  Probe& clumsy = AddProbe(Object::Create("a"), "frame late");
  AddProbe(Object::Create("b"), "frame");
  clumsy.when = "frame";
  const std::function<void()> stumble = [&] {
    // Note has just taken the trick out, so it is put back before the throw and fails again in the
    // next frame.
    clumsy.trick = stumble;
    // An empty Ref throws when it is used.
    Ref<Object>()->SetActive(false);
  };
  clumsy.trick = stumble;
  RunFrames();
  // The exception stops neither the neighbour's OnFrame nor the same probe's OnLate.
  EXPECT_EQ(Read(), "a.frame b.frame a.late ");
  RunFrames(5);
  EXPECT_EQ(TakeComplaints().size(), 1u) << "it is told once, not in every frame";
  // One frame without the error is enough for it to be told afresh the next time.
  clumsy.trick = [] {};
  RunFrames();
  clumsy.trick = stumble;
  RunFrames();
  EXPECT_EQ(TakeComplaints().size(), 1u) << "it went well in between";
}

TEST(World, QuittingComesBeforeAnyDestruction) {
  std::string lastWords;
  {
    World world;
    for (const char* name : {"a", "b"}) Object::Create(name).Add<Probe>().notes = "quitting destroyed";
    Diary().clear();
    auto& first = *world.FindByType<Probe>();
    first.when = "destroyed";
    // Destruction runs backwards, so a comes last and sees the whole diary. It must copy it now,
    // as the diary ends with the world.
    first.trick = [&] { lastWords = Diary(); };
  }
  EXPECT_EQ(lastWords, "a.quitting b.quitting b.destroyed a.destroyed ");
}

TEST_F(LifeTest, GameTimeIsCappedAndScaledButRealTimeIsNot) {
  Clock::SetTimeScale(0.5f);
  RunFrames(1, 60);
  // A frame counts for a third of a second at most, and half of that is 1/6.
  EXPECT_FLOAT_EQ(Clock::Delta(), 1.0f / 6);
  EXPECT_EQ(Clock::UnscaledDelta(), 60);
  EXPECT_EQ(Clock::RealTime(), 60);
}

TEST_F(LifeTest, ANewParentKeepsEitherPlacementAndMovesItsChildren) {
  Object& parent = Object::Create("p");
  parent.SetLocalPosition({10, 0, 0});
  parent.SetLocalRotation(Quat::Euler({0, 90, 0}));
  parent.SetLocalScale({2, 2, 2});
  Object& stays = Object::Create("stays");
  Object& follows = Object::Create("follows");
  for (Object* object : {&stays, &follows}) object->SetLocalPosition({0, 0, 1});
  // The world placement stays, so the local scale must make up for the parent's 2.
  stays.SetParent(&parent, Keep::World);
  follows.SetParent(&parent, Keep::Local);
  EXPECT_LT(Distance(stays.Position(), {0, 0, 1}), 1e-5f);
  EXPECT_EQ(stays.WorldScale(), Vec3::One());
  // The local (0, 0, 1) is doubled, turned by 90 degrees to (2, 0, 0) and moved by 10.
  EXPECT_LT(Distance(follows.Position(), {12, 0, 0}), 1e-5f);

  // The version must change when only a parent moves, or whoever keeps something worked out from
  // the placement would miss it.
  const uint32_t version = follows.PlacementVersion();
  parent.SetLocalPosition({10, 5, 0});
  EXPECT_NE(follows.PlacementVersion(), version);
  EXPECT_NEAR(follows.Position().y, 5, 1e-5f);
  // A parent cannot become the child of its own child, which would close a ring.
  EXPECT_THROW(parent.SetParent(&follows), std::logic_error);
}

}  // namespace
}  // namespace engine
