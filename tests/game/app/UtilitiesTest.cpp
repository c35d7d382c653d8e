#include "game/framework/tools/BVUtil.h"
#include "game/framework/tools/BitUtil.h"
#include "game/framework/tools/PoolManager.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using UtilitiesTest = WorldTest;

TEST_F(UtilitiesTest, ANamedPoolHandsOutTheOldestLivingCopyOnce) {
  Object& source = Object::Create("BookItem");
  Object& list = Object::Create("list");
  const auto take = [&] { return PoolManager::GetPrefabFromCachePool(&source, &list); };
  Object* copies[] = {take(), take(), take()};
  Pool& pool = *PoolManager::PoolDic().Get(EnumName(EPoolName::BookItem));
  pool.HideAll();
  pool.Despawn(copies[1]);
  DestroyNow(copies[0]);

  EXPECT_EQ(take(), copies[1]);
  EXPECT_EQ(take(), copies[2]);
  EXPECT_TRUE(copies[2]->IsActive());
  EXPECT_EQ(take()->name, "BookItem");
  EXPECT_EQ(list.ChildCount(), 3);

  PoolManager::UnLoadAllPool();
  RunFrames();
  EXPECT_EQ(list.ChildCount(), 0);
  EXPECT_EQ(PoolManager::PoolDic().Size(), 1u);
}

TEST_F(UtilitiesTest, DigitsAndPositionsAreClamped) {
  EXPECT_EQ(BitUtil::SetBitValue(-1, 31, false), 2147483647);
  EXPECT_EQ(BitUtil::InversionBitValue(5, 0), 4);
  EXPECT_TRUE(BitUtil::GetBitValue(INT32_MIN, 40));
  EXPECT_EQ(BitUtil::SetOctValue(0, 1, 9), 56);
  EXPECT_EQ(BitUtil::GetHexValue(0x1234, 2), 2);
  EXPECT_EQ(BitUtil::GetHexValue(BitUtil::SetHexValue(0, 16, 99), 15), 15);
}

TEST_F(UtilitiesTest, AnyValueBecomesAWholeNumberOrIsRefused) {
  const std::pair<script::Value, const char*> kValues[] = {
      {2.5, "2"}, {3.5f, "4"}, {" -7", "-7"}, {nullptr, "0"}, {12, "12"}};
  for (const auto& [value, text] : kValues) EXPECT_EQ(BVUtil::ToIntString(value), text);
  EXPECT_ANY_THROW(BVUtil::ToIntString("1.5"));
  EXPECT_ANY_THROW(BVUtil::ToIntString(3e9));
}

}  // namespace
}  // namespace game
