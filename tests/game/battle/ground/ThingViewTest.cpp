// The figures of things in a battle.
#include "game/battle/views/ThingView.h"

#include "engine/animation/ParticleSystem.h"
#include "engine/assets/Resources.h"
#include "engine/render/Model.h"
#include "engine/ui/text/SceneText.h"
#include "game/framework/MessageIds.h"
#include "tests/game/battle/ground/GroundTest.h"
#include "tests/support/PostedMessages.h"

namespace game {
namespace {

using ThingViewTest = GroundTest;

TEST_F(ThingViewTest, FiguresFollowTheirThingsAndChangeNothingOfTheBattle) {
  const std::string rows = "\n.c.^.d.\n.@...@.";
  Draw(rows);
  const uint64_t unwatched = battle->Hash().Value();
  PostedMessages posted({PvP_RoleBloodBarPanel::SetWhichIHpBar, GameDescPanel::UpdateBoxNum});
  root = &Object::Create("MapGoods");
  Draw(rows);
  EXPECT_EQ(battle->Hash().Value(), unwatched);

  const Ref<Object> crate = Things().GetThingState(1)->obj, bush = Things().GetThingState(2)->obj;
  Do(ada, UseType::Collect, 1);
  Things().allThornThing[2]->StartBurn(1);
  auto* stack = dynamic_cast<ThingStatePVPPickDrop*>(Things().AddThingStatePVP(211'001'001, {3, 0, 0}, kNorth));
  stack->SetItem(ItemType::Food, 1001, 7);
  RunSeconds(0.5);
  EXPECT_EQ(crate->name, "crate1");
  EXPECT_LT(crate->FindBelow("lid")->Up().y, 0);
  EXPECT_TRUE(bush->FindBelow("Fire")->Get<ParticleSystem>()->IsPlaying());
  EXPECT_EQ(stack->obj->FindBelow("Txt")->Get<ui::SceneText>()->text, "7");

  Things().RemoveThingState(3);
  Tick(100);
  RunSeconds(0.5);
  EXPECT_FALSE(bush);
  EXPECT_EQ(posted.Ids(), (std::vector<MsgId>{40099, 40099, 40135}));
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(ThingViewTest, EveryTemplateLoadsAndPlays) {
  for (const std::string& path : engine::Resources::Names("Goods/Things", ".json"))
    EXPECT_TRUE(SceneGoods::CreateGO(path, nullptr, {}, "").Get<ThingView>()->anim->Owner().Get<Model>()->Data())
        << path;
  RunFrames(3);
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
