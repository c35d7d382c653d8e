// The animator's rules for triggers and edges, and how clips pose parts.
#include "engine/animation/Animator.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// Builds a figure whose arm rests at height 1, with an Animator and a ClipPlayer that share the
// same clips. The members are made before the constructor's body runs, so the contents are added
// first there and named afterwards.
class AnimatorTest : public WorldTest {
 protected:
  AnimatorTest() {
    // The curves of the arm are added to its resting height: "rise" takes it from 1 to 11 within a
    // second, and "sink" holds it at -3.
    AddContent("Clips.json", R"({
      "rise": {"length": 1, "curves": [{"part": "arm", "change": "at y", "linear": true, "keys": [[0, 0], [1, 10]]}]},
      "sink": {"length": 1, "loop": true, "curves": [{"part": "arm", "change": "at y", "keys": [[0, -4]]},
                                                     {"part": "tail", "change": "size", "keys": [[0, 0]]}]}})");
    // An edge without "from" can be taken from several states: the tests use "Go" and "Hit" from
    // Idle as well as from Strike.
    AddContent("Graph.json", R"({"clips": "Clips", "parameters": {"Go": 0, "Hit": 0, "Jump": 0, "Speed": 0},
      "states": [{"name": "Idle", "tag": "Calm"}, {"name": "Run", "clip": "sink"}, {"name": "Strike", "clip": "rise", "length": 2},
                 {"name": "Air"}],
      "edges": [{"to": "Run", "trigger": "Go", "blend": 1},
                {"to": "Strike", "trigger": "Hit", "restart": true, "blend": 0},
                {"from": "Run", "to": "Air", "trigger": "Jump"},
                {"from": "Strike", "to": "Idle", "atEnd": true},
                {"from": "Run", "to": "Idle", "when": [["Speed", "Below", 0]], "blend": 0}]})");
    animator.controller = "Graph";
    player.clips = "Clips";
  }

  // Moves the animator's own time directly, so a test can choose exact steps instead of whole
  // frames.
  std::string StateAfter(float seconds) {
    animator.Advance(seconds);
    return animator.CurrentState().name;
  }
  float Height() const { return figure.FindChild("arm")->LocalPosition().y; }

  Object& figure = Build(ParseJson(R"({"children": [{"name": "arm", "position": [0, 1, 0]}]})"));
  Animator& animator = figure.Add<Animator>();
  ClipPlayer& player = figure.Add<ClipPlayer>();
};

TEST_F(AnimatorTest, ATriggerActsAtTheNextStepAndWaitsForAnEdge) {
  std::vector<std::string> entered;
  animator.stateEntered.Add([&](const AnimatorStateInfo& state) { entered.push_back(state.path); });
  // No edge from Idle uses "Jump", so it stays set until Run is reached. "Unknown" is no parameter
  // of the graph and must do no harm.
  animator.SetTrigger("Jump");
  animator.SetTrigger("Unknown");
  RunFrames(3);
  animator.SetTrigger("Go");
  // Setting a trigger changes nothing by itself; the state is still Idle until the next frame.
  EXPECT_TRUE(animator.CurrentState().IsTag("Calm"));
  RunFrames(2);
  EXPECT_EQ(entered, (std::vector<std::string>{"Base.Idle", "Base.Run", "Base.Air"}));
  EXPECT_EQ(animator.CurrentState().PathHash(), Animator::Hash("Base.Air"));
  EXPECT_TRUE(animator.HasState("Base.Strike"));
  EXPECT_FALSE(animator.HasState("Swim"));
}

TEST_F(AnimatorTest, ARepeatedTriggerNeitherRestartsTheStateNorBringsItBack) {
  animator.SetTrigger("Go");
  animator.Advance(0);
  animator.SetTrigger("Go");
  animator.Advance(0.5f);
  // Half a second of a clip of one second. A restart by the second "Go" would still show 0.5 here,
  // but the checks below show that the trigger does not linger.
  EXPECT_FLOAT_EQ(animator.CurrentState().normalizedTime, 0.5f);
  animator.SetInt("Speed", -1);
  EXPECT_EQ(StateAfter(0.1f), "Idle");
  // If the second "Go" were still waiting, this step would lead back to Run.
  EXPECT_EQ(StateAfter(0.1f), "Idle");
}

TEST_F(AnimatorTest, AStateStretchesItsClipRestartsAndEnds) {
  animator.SetTrigger("Hit");
  animator.Advance(0);
  EXPECT_EQ(StateAfter(1.5f), "Strike");
  // The clip of one second is stretched to two, so 1.5 seconds are three quarters of it: 1 + 7.5.
  EXPECT_FLOAT_EQ(Height(), 8.5f);
  animator.SetTrigger("Hit");
  animator.Advance(0);
  // Without the restart the state would be 3 seconds old, past its length of 2, and would have
  // ended.
  EXPECT_EQ(StateAfter(1.5f), "Strike");
  animator.speed = 2;
  // At double speed 0.3 seconds count as 0.6, which brings the state to 2.1 seconds and over its
  // end. Idle has no clip, so the arm returns to rest.
  EXPECT_EQ(StateAfter(0.3f), "Idle");
  EXPECT_FLOAT_EQ(Height(), 1);
}

TEST_F(AnimatorTest, AnEdgeBlendsFromThePoseThatWasShown) {
  animator.SetTrigger("Hit");
  animator.Advance(0);
  animator.Advance(0.8f);
  animator.SetTrigger("Go");
  animator.Advance(0.25f);
  // After 0.8 of 2 seconds the arm was raised by 4. A quarter of the blend leads to 2, so the
  // height is 3. If Strike went on moving during the blend, the result would be higher.
  EXPECT_FLOAT_EQ(Height(), 1 + Lerp(4.f, -4.f, 0.25f));
  animator.Advance(1);
  EXPECT_FLOAT_EQ(Height(), -3);
}

TEST_F(AnimatorTest, TheClipPlayerKnowsItsLoopModes) {
  // Each case runs 1.25 seconds of a one-second clip: it stops at the end with 11, starts over to
  // a quarter with 3.5, or turns back to three quarters with 8.5.
  const std::tuple<LoopMode, float, bool> kCases[] = {
      {LoopMode::AsClip, 11, false}, {LoopMode::Loop, 3.5f, true}, {LoopMode::PingPong, 8.5f, true}};
  for (const auto& [mode, height, playing] : kCases) {
    ASSERT_TRUE(player.Play("rise", mode));
    player.Advance(1.25f);
    EXPECT_FLOAT_EQ(Height(), height);
    EXPECT_EQ(player.IsPlaying(), playing);
  }
}

TEST_F(AnimatorTest, AQueuedClipFollowsTheRoundOfALoopingOne) {
  player.Play("sink");
  player.Queue("rise");
  // A failed Play must neither stop the current clip nor drop the queued one.
  EXPECT_FALSE(player.Play("unknown"));
  player.Advance(0.9f);
  EXPECT_TRUE(player.IsPlaying("sink"));
  // The total is now 1.1 seconds, just past the first round of "sink", where the queued clip takes
  // over.
  player.Advance(0.2f);
  EXPECT_TRUE(player.IsPlaying("rise"));
}

}  // namespace
}  // namespace engine
