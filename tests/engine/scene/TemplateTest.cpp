/*
 * Checks how JSON content turns into living objects, from loading a template to copying, pooling
 * and switching scenes. The fixture registers a small component and adds one template and two
 * scenes, which the tests load by name without the .json ending. A loaded template is a dormant
 * source, and its copies wake with their references already pointing into the copy. Scene switches
 * and cache releases finish as frames run, so those tests make a request, look at the state before
 * it takes effect, and then call RunFrames.
 */
#include "engine/scene/Template.h"

#include <gmock/gmock.h>

#include "engine/assets/Resources.h"
#include "engine/scene/Pool.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/TypeTable.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Blinker : public Component {
 public:
  float seconds = 1;
  std::string colour = "white";
  Ref<Object> bulb;
  std::vector<Ref<Blinker>> partners;
  FIELDS(Blinker, seconds, colour, bulb, partners)

  void OnCreated() override { bulbAtCreation = bulb; }
  // Counts retakes from a pool. The pool test expects 1 after a copy was taken, given back and
  // taken again, so the first take must not count.
  void OnReuse() { ++reuses; }

  // Left out of FIELDS, so copying does not carry it over. It records what bulb pointed to when
  // OnCreated ran, which shows whether references were set before waking.
  Ref<Object> bulbAtCreation;
  int reuses = 0;
};

class TemplateTest : public WorldTest {
 protected:
  TemplateTest() {
    TypeTable::Current().Add<Blinker>();
    // "$seconds" as a whole string hands the parameter on as a number, while "${level}" is spliced
    // into the surrounding text. A null parameter leaves the field at the component's own default.
    AddContent("Props/Lamp.json", R"({
      "params": {"seconds": 2, "colour": null, "level": 1}, "inside": "Head", "layer": "Event",
      "Blinker": {"seconds": "$seconds", "colour": "$colour", "bulb": "Head/Bulb", "partners": ["Bulb"]},
      "children": [{"name": "Head", "tag": "level-${level}", "position": [0, 2, 0], "children": [
        {"name": "Bulb", "Blinker": {"bulb": ""}}]}]})");
    // The reference in a points to b, which comes later in the list, so it can be resolved only
    // once both objects exist.
    AddContent("Scenes/A.json", R"({"objects": [{"name": "a", "Blinker": {"bulb": "../b"}}, {"name": "b"}]})");
    AddContent("Scenes/B.json", R"({"objects": [{"name": "c"}]})");
  }
};

TEST_F(TemplateTest, ACopyIsWholeBeforeItWakesAndItsReferencesTurnInwards) {
  const Object* source = LoadTemplate("Props/Lamp");
  EXPECT_EQ(world.LivingObjects(), 0);
  EXPECT_FALSE(source->Get<Blinker>()->bulbAtCreation);

  Object& lamp = Copy(*source);
  Blinker& blinker = *lamp.Get<Blinker>();
  EXPECT_EQ(lamp.name, "Lamp(Clone)");
  EXPECT_EQ(blinker.bulbAtCreation, lamp.FindChild("Head/Bulb"));
  EXPECT_EQ(blinker.partners.at(0), blinker.bulb->Get<Blinker>());
  // The file gives a layer to the root alone, so the bulb must have inherited it.
  EXPECT_EQ(blinker.bulb->layer, lamp.layer);

  // The copy of a live object takes its listed fields along; other fields start anew, and references to outside objects
  // stay.
  Object& stranger = Object::Create("stranger");
  blinker.bulb = &stranger;
  blinker.reuses = 3;
  const Blinker& twin = *Copy(lamp, &lamp).Get<Blinker>();
  EXPECT_EQ(std::tuple(twin.seconds, twin.reuses, twin.bulb.Get()), std::tuple(2.0f, 0, &stranger));
  // The lamp is also the second argument here, yet the twin has one child, Head, and no copy of
  // itself below it.
  EXPECT_EQ(twin.Owner().ChildCount(), 1);
}

TEST_F(TemplateTest, APartIsFilledChangedAndAddedTo) {
  // The template's "inside" sends these children to Head. Bulb matches a child that is already
  // there and is changed, whereas Moth matches none and is added.
  Object& lamp = Build(ParseJson(R"({"name": "x", "use": "Props/Lamp", "seconds": 5, "level": 3, "children": [
    {"name": "Bulb", "Blinker": {"colour": "amber"}}, {"name": "Moth"}]})"));
  EXPECT_EQ(lamp.Get<Blinker>()->seconds, 5);
  EXPECT_EQ(lamp.Get<Blinker>()->colour, "white");
  EXPECT_EQ(lamp.FindChild("Head")->tag, "level-3");
  EXPECT_EQ(lamp.FindChild("Head/Bulb")->Get<Blinker>()->colour, "amber");
  EXPECT_NE(lamp.FindChild("Head/Moth"), nullptr);
}

TEST_F(TemplateTest, AParameterThatNamesItselfIsFilledInOnce) {
  // Inserted text is not searched again: "${a}" becomes "x${a}" and stays so. A repeated search
  // would grow it without end.
  AddContent("Props/Echo.json", R"({"params": {"a": "x${a}", "b": ""}, "tag": "${b}${a}-${a}"})");
  EXPECT_EQ(CopyTemplate("Props/Echo")->tag, "x${a}-x${a}");
}

TEST_F(TemplateTest, ABrokenOrMissingFileCostsOneLineAndLeavesNothing) {
  const std::pair<const char*, const char*> kBroken[] = {
      {R"({"children": [{"name": "a", "Blinkre": {}}]})", "Blinkre: no such component"},
      {R"({"Blinker": {"second": 1}})", "no field \"second\""},
      {R"({"Blinker": {"bulb": "Nowhere"}})", "finds nothing at \"Nowhere\""},
      {R"({"use": "Props/Lamp", "secnods": 1})", "secnods"},
      {R"({"use": "Props/Broken"})", "in a circle"},
      {R"({"name": )", "line 1"},
  };
  for (const auto& [text, complaint] : kBroken) {
    // The same path gets new text in each round, so a failed load must not be remembered, or later
    // rounds would repeat the first complaint. The fifth text uses the very path it is stored
    // under.
    AddContent("Props/Broken.json", text);
    EXPECT_EQ(CopyTemplate("Props/Broken"), nullptr);
    EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr(complaint)));
  }
  EXPECT_EQ(world.Shelf().ChildCount(), 0);

  EXPECT_EQ(CopyTemplate("Props/Late"), nullptr);
  EXPECT_EQ(CopyTemplate("../../CMakePresets"), nullptr);
  EXPECT_EQ(TakeComplaints().size(), 2u);
  // The earlier miss must not stick: the file exists from here on and the same name now loads.
  AddContent("Props/Late.json", "{}");
  EXPECT_NE(CopyTemplate("Props/Late"), nullptr);
}

TEST_F(TemplateTest, ASceneSwitchWaitsForItsFrameAndSparesWhatIsKept) {
  std::vector<std::string> loaded;
  Scenes::Loaded().Add([&](const std::string& name) { loaded.push_back(name); });
  const Ref<Object> old = &Object::Create("old");
  Object::Create("kept").KeepAcrossScenes();
  EXPECT_FALSE(Scenes::Load("Nowhere"));
  // The repeated request for A adds no second load, as the list of loaded scenes shows at the end.
  // A and B are then carried out in order, one after the other.
  for (const char* name : {"A", "A", "B"}) EXPECT_TRUE(Scenes::Load(name));
  EXPECT_TRUE(old);

  RunFrames();
  EXPECT_FALSE(old);
  EXPECT_EQ(world.FindByType<Blinker>()->bulbAtCreation, world.FindByName("b"));
  RunFrames(3);
  EXPECT_THAT(loaded, ElementsAre("A", "B"));
  // What remains is "kept" and scene B's "c"; A's two objects went with the second switch.
  EXPECT_EQ(world.LivingObjects(), 2);
}

TEST_F(TemplateTest, ASceneCanBeHeldJustBeforeItsSwitch) {
  const auto load = Scenes::LoadAsync("A");
  load->allowActivation = false;
  RunFrames(5);
  EXPECT_EQ(std::tuple(load->Progress(), load->IsDone(), Scenes::ActiveName()), std::tuple(0.9f, false, ""));
  load->allowActivation = true;
  RunFrames();
  EXPECT_EQ(std::tuple(load->Progress(), load->IsDone(), Scenes::ActiveName()), std::tuple(1.0f, true, "A"));
}

TEST_F(TemplateTest, APoolHandsEachCopyToOneOwnerInItsOrder) {
  for (const PoolOrder order : {PoolOrder::FirstFree, PoolOrder::LatestFree}) {
    Pool<Blinker> pool(LoadTemplate("Props/Lamp"), order);
    Blinker* copies[4] = {};
    for (Blinker*& copy : copies) copy = &pool.Take(nullptr).item;
    // Copy 1 is given back twice on purpose. If the pool listed it twice, two later takes would
    // return the same object.
    for (const int index : {0, 1, 1, 2, 3}) pool.GiveBack(copies[index]);
    // Destroying the first and the last free copy means that either order meets a dead entry first
    // and has to skip it.
    Destroy(&copies[0]->Owner());
    Destroy(&copies[3]->Owner());

    // Copies 1 and 2 are left. FirstFree hands out 1 and then 2, LatestFree 2 and then 1, so 3 -
    // first is the other index.
    const int first = order == PoolOrder::FirstFree ? 1 : 2;
    EXPECT_EQ(&pool.Take(nullptr).item, copies[first]);
    EXPECT_EQ(&pool.Take(nullptr).item, copies[3 - first]);
    EXPECT_EQ(copies[1]->reuses, 1);
    EXPECT_TRUE(pool.Take(nullptr).isNew);
    pool.GiveBackAll();
    EXPECT_FALSE(copies[1]->Owner().IsActive());
  }
}

TEST_F(TemplateTest, TheCacheDropsOnlyWhatIsNotInUse) {
  const auto held = Resources::Load<JsonAsset>("Scenes/A");
  // The returned pointer is dropped at once, so after this line the test itself no longer keeps
  // the asset alive.
  const std::weak_ptr<JsonAsset> unheld = Resources::Load<JsonAsset>("Scenes/B");
  const auto release = Resources::ReleaseUnused();
  const auto request = Resources::LoadAsync<JsonAsset>("Scenes/A");
  // Even an asset that is already loaded and held is not delivered before a frame has run.
  EXPECT_FALSE(request->IsDone());
  RunFrames();
  EXPECT_TRUE(release->IsDone());
  EXPECT_TRUE(unheld.expired());
  EXPECT_EQ(request->asset, held);
}

}  // namespace
}  // namespace engine
