// The facade's commands and models, and the generic pool.
#include "game/framework/Face.h"

#include <thread>

#include "game/Common.h"
#include "game/framework/scripted/ObjectPool.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using FaceTest = WorldTest;

template <char kLetter>
struct Append : SingleCmd {
  void Execute(INotice& notice) override {
    **notice.Get<std::string*>() += used ? '!' : kLetter;
    used = true;
  }
  bool used = false;
};

TEST_F(FaceTest, TheFirstCommandOfANameWinsAndEveryNoticeGetsANewOne) {
  Face& face = Face::facade();
  std::string ran;
  const auto notify = [&] { face.SendNotice(ProcessID::Start_PVE_Island, &ran); };
  notify();
  face.RegisterCmd(ProcessID::Start_PVE_Island, MakeCommand<Append<'a'>>);
  face.RegisterCmd(ProcessID::Start_PVE_Island, MakeCommand<Append<'b'>>);
  notify();
  notify();
  face.RemoveCmd(ProcessID::Start_PVE_Island);
  face.RegisterCmd(ProcessID::Start_PVE_Island, MakeCommand<Append<'b'>>);
  notify();
  EXPECT_EQ(ran, "aab");
}

TEST_F(FaceTest, AMacroRunsItsStepsOnce) {
  struct Macro : MacroCmd {
    void SubCommands() override {
      AddSubCommand(MakeCommand<Append<'a'>>);
      AddSubCommand(MakeCommand<Append<'b'>>);
    }
  } macro;
  std::string ran;
  UsualNotice notice{.Body = &ran};
  macro.Execute(notice);
  macro.Execute(notice);
  EXPECT_EQ(ran, "ab");
}

TEST_F(FaceTest, ThereIsOneModelOfEachExactClass) {
  struct Model : IModel {
    void OnRegister() override { ++registered; }
    void OnRemove() override { ++removed; }
    int registered = 0, removed = 0;
  };
  struct Derived : Model {};
  Face& face = Face::facade();
  face.ModifyModel<Derived>();
  EXPECT_FALSE(face.HasModel<Model>());

  const auto first = std::make_shared<Model>(), second = std::make_shared<Model>();
  face.RegisterModel(first);
  face.RegisterModel(second);
  face.RemoveModel(second.get());
  EXPECT_EQ(&face.ModifyModel<Model>(), first.get());
  EXPECT_EQ(second->registered + second->removed, 0);

  face.RemoveModel(first.get());
  EXPECT_EQ(first->removed, 1);
  EXPECT_NE(&face.ModifyModel<Model>(), first.get());
  EXPECT_EQ(face.ModifyModel<Model>().registered, 1);
}

struct Pooled : PoolClear {
  void Clear() override { ++cleared; }
  int cleared = 0;
};

TEST(ObjectPoolTest, TheOldestGoesOutFirstAndAFullPoolKeepsNothing) {
  auto& pool = ObjectPool<Pooled>::Instance();
  pool.Dispose();
  const auto a = pool.Create(), b = pool.Create(), c = pool.Create();
  for (int round = 0; round < 300; ++round) {  // more than once around the pool's ring
    for (const auto& each : {a, b, c}) pool.Cache(each, 2);
    ASSERT_EQ(pool.Create(), a);
    ASSERT_EQ(pool.Create(), b);
    ASSERT_NE(pool.Create(), c);
  }
  EXPECT_EQ(a->cleared, 300);
  EXPECT_EQ(c->cleared, 0);
}

TEST(ObjectPoolTest, NoObjectHasTwoOwnersAmongThreads) {
  std::atomic<int> shared = 0;
  const auto churn = [&] {
    for (int i = 0; i < 20000; ++i) {
      auto object = ObjectPool<Pooled>::Instance().Create();
      shared += object.use_count() != 1;
      ObjectPool<Pooled>::Instance().Cache(std::move(object), 36);
    }
  };
  ObjectPool<Pooled>::Instance().Dispose();
  std::thread other(churn);
  churn();
  other.join();
  EXPECT_EQ(shared, 0);
}

}  // namespace
}  // namespace game
