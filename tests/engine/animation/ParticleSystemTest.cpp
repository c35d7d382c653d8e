// When a particle system emits its particles, and when it counts as playing.
#include "engine/animation/ParticleSystem.h"

#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

class ParticleSystemTest : public WorldTest {
 protected:
  // Doubled braces are the format's escape for single ones, so the fields end up inside
  // {"ParticleSystem": {...}}.
  static ParticleSystem& Make(const char* fields) {
    return *Build(ParseJson(fmt::format(R"({{"ParticleSystem": {{{}}}}})", fields))).Get<ParticleSystem>();
  }
};

TEST_F(ParticleSystemTest, OneRoundGivesItsBurstAndItsRateThenEnds) {
  // The burst gives 3 and a rate of 9 over half a second gives 4.5, of which 4 are whole, so 7 in
  // all. At speed 2, 0.9 s are 1.8 s for the system, less than a life of 2; after 1.4 s it stands
  // at 2.8, past the last death.
  ParticleSystem& sparks = Make(R"("loop": false, "duration": 0.5, "burst": 3, "rate": 9, "life": [2, 2], "speed": 2)");
  RunSeconds(0.9);
  EXPECT_EQ(sparks.Particles().size(), 7u);
  EXPECT_TRUE(sparks.IsPlaying());
  RunSeconds(0.5);
  EXPECT_TRUE(sparks.IsStopped());
}

TEST_F(ParticleSystemTest, WarmingUpEndsHoweverLongParticlesLive) {
  // Warming up for a whole life would mean simulating 1e9 seconds, so reaching the limit has to be
  // enough.
  ParticleSystem& stars = Make(R"("rate": 1, "limit": 20, "prewarm": true, "life": [1e9, 1e9])");
  RunFrames(2);
  EXPECT_EQ(stars.Particles().size(), 20u);
}

TEST_F(ParticleSystemTest, AfterStopTheLivingFinish) {
  ParticleSystem& smoke = Make(R"("rate": 100, "limit": 20, "prewarm": true, "velocity": [0, 1, 0])");
  RunFrames(2);
  EXPECT_GT(smoke.Particles().size(), 5u);
  RunSeconds(0.5);
  EXPECT_EQ(smoke.Particles().size(), 20u);
  smoke.Stop();
  // Stop ends only the emission: the system counts as playing until its last particle is gone.
  EXPECT_TRUE(smoke.IsPlaying());
  RunSeconds(1.1);
  EXPECT_TRUE(smoke.IsStopped());
}

TEST_F(ParticleSystemTest, AGroupIncludesInactiveSystems) {
  Object& node = Build(ParseJson(R"({"ParticleSystem": {}, "children": [{"active": false, "ParticleSystem": {}}]})"));
  EXPECT_EQ(ParticleSystem::Group(node).size(), 2u);
}

}  // namespace
}  // namespace engine
