// Solids become closed, outward-facing meshes of the right size, and every model file can be built.
#include "engine/assets/Resources.h"
#include "engine/render/Model.h"
#include "engine/scene/Template.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

using MeshTest = WorldTest;

// VolumeOf is positive only if the triangles face outwards, and right only if they leave no hole.
float VolumeOf(const Mesh& mesh) {
  float volume = 0;
  const auto corner = [&](size_t i) { return mesh.Vertices()[mesh.Indices()[i]].position; };
  // Each triangle adds the signed volume of the tetrahedron between it and the origin. What lies
  // outside a closed mesh cancels out, so the mesh may stand anywhere.
  for (size_t i = 0; i < mesh.Indices().size(); i += 3)
    volume += Dot(corner(i), Cross(corner(i + 1), corner(i + 2))) / 6;
  return volume;
}

TEST_F(MeshTest, SolidsEncloseTheVolumeOfTheirShape) {
  // The volumes follow from the sizes: the capsule of height 6 and radius 1 is a cylinder of
  // length 4 and two half spheres, 4 pi + 4 pi / 3. The outline comes in both directions, as
  // neither may turn it inside out.
  const std::pair<const char*, float> kCases[] = {
      {R"("shape": "box", "size": [1, 2, 3])", 6},
      {R"("shape": "cylinder", "size": [2, 3, 2], "sides": 64)", 3 * kPi},
      {R"("shape": "cylinder", "size": [2, 3, 2], "sides": 64, "bottom": 0)", kPi},
      {R"("shape": "cone", "size": [2, 3, 2], "sides": 64)", kPi},
      {R"("shape": "sphere", "size": [2, 2, 2], "detail": 8)", 4 * kPi / 3},
      {R"("shape": "dome", "size": [2, 1, 2], "sides": 64)", 2 * kPi / 3},
      {R"("shape": "capsule", "size": [2, 6, 2], "sides": 64)", 4 * kPi + 4 * kPi / 3},
      {R"("shape": "outline", "points": [[5, 5], [7, 5], [5, 8]], "depth": 2)", 6},
      {R"("shape": "outline", "points": [[5, 8], [7, 5], [5, 5]], "depth": 2)", 6}};
  for (const auto& [fields, volume] : kCases) {
    Mesh mesh;
    // Moving and turning leaves the volume of a closed mesh alone, but changes the sum for one
    // with a hole.
    mesh.Add(FromJson<Solid>(ParseJson(fmt::format(R"({{{}, "at": [3, 1, 2], "turn": [20, 30, 40]}})", fields))));
    // Flat faces only come near a round shape, hence the 4.5 percent.
    EXPECT_NEAR(VolumeOf(mesh), volume, volume * 0.045f) << fields;
  }
}

TEST_F(MeshTest, EveryModelBuildsWithKnownColoursAndParts) {
  for (const char* folder : {"Models/buildings", "Models/figures", "Models/pieces"}) {
    const std::vector<std::string> names = Resources::Names(folder, ".json");
    // Without this an empty folder would pass unnoticed.
    ASSERT_FALSE(names.empty());
    for (const std::string& name : names) {
      const auto model = Resources::Load<ModelData>(name);
      ASSERT_TRUE(model) << name;
      // A model may do without triangles of its own only if it places something else.
      EXPECT_FALSE(model->WholeMesh().Indices().empty() && model->place.empty()) << name;
      for (const Solid& solid : model->solids)
        EXPECT_TRUE(solid.part.empty() || model->PartIndex(solid.part) >= 0) << name;
    }
  }
  EXPECT_EQ(TakeComplaints(), std::vector<std::string>{});
}

TEST_F(MeshTest, PartsBecomeChildrenOnceAlsoInACopy) {
  Object& dog = Build(ParseJson(R"({"name": "Dog", "Model": {"model": "figures/dog"}})"));
  ASSERT_TRUE(dog.FindChild("body/tail"));
  EXPECT_NEAR(dog.FindChild("body/tail")->Position().y, 0.5f, 1e-5f);

  const int objects = world.LivingObjects();
  Copy(dog);
  // The copy must have as many objects as the dog. Parts built anew beside the copied ones would
  // make it more.
  EXPECT_EQ(world.LivingObjects(), 2 * objects);

  // Another model takes away the old parts and brings its own.
  dog.Get<Model>()->SetModel("figures/hen");
  EXPECT_FALSE(dog.FindBelow("leg-front-left"));
  EXPECT_TRUE(dog.FindBelow("wing-left"));
}

}  // namespace
}  // namespace engine
