// The skills as scripts use them.
#include "game/battle/scripted/SkillSystem.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::SkillFrame {
namespace {

using testing::HasSubstr;

class SkillScripts : public scriptframe::FrameTest {
 protected:
  SkillScripts() {
    Lua(R"(SkillTriggerMgr.Instance():RegisterTriggerFactory('Flash', SkillTriggerFactory(SkillFrameTrigger()))
           SkillTriggerMgr.Instance():RegisterTriggerFactory('Brick', SkillTriggerFactory(ShootBrick_STrigger()))
           heard = '')");
  }

  std::string TakeHeard() { return Lua("local all = heard; heard = ''; return all").As<std::string>(); }
};

TEST_F(SkillScripts, TwoRunsOfOneSkillOverlapAndEachFiresEveryTriggerOnTime) {
  Lua(R"(replace(ShootBrick_STrigger, 'Init', function(self, name, args)
           self.m_TypeName, self.m_StartTime = name, tonumber(args:match('^(.-),far$'))
         end)
         for _, name in ipairs{'Flash', 'Brick'} do
           SkillEventDispatcher.AddEventListener(name, function(data) heard = heard .. name .. data.skillId .. ' ' end)
         end
         assert(SkillSystem.Instance():LoadSkill('// Throws.\r\nskill(7)\n{\n  Brick(0.5, far)\n  Flash(x)\n}\n'))
         first, second = SkillSystem.Instance():NewSkillInstance(7), SkillSystem.Instance():NewSkillInstance(7)
         first:SkillBegin(10)
         second:SkillBegin(10.25))");
  const std::tuple<const char*, bool, const char*> steps[] = {
      {"first:UpdateTriggers({skillId = 1}, 10.125)", false, "Flash1 "},
      {"second:UpdateTriggers({skillId = 2}, 10.125)", false, ""},
      {"first:UpdateTriggers({skillId = 1}, 10.5)", true, "Brick1 "},
      {"second:UpdateTriggers({skillId = 2}, 11)", true, "Brick2 Flash2 "},
  };
  for (const auto& [call, ends, fired] : steps) {
    EXPECT_EQ(Lua(std::string("return ") + call).As<bool>(), ends) << call;
    EXPECT_EQ(TakeHeard(), fired) << call;
  }

  SkillSystem& skills = SkillSystem::Instance();
  const auto loaded = skills.m_SkillInstances[7].front();
  skills.RecycleSkillInstance(skills.NewSkillInstance(7));
  EXPECT_EQ(skills.NewSkillInstance(7), loaded);
  EXPECT_FALSE(skills.NewSkillInstance(8));
}

TEST_F(SkillScripts, ABrokenLineSaysWhatIsWrong) {
  const std::pair<const char*, const char*> cases[] = {
      {"skill 1", "start == -1 || end == -1  skill 1"},
      {"skill()", "length <= 1, skill()"},
      {"skill)1(", "length <= 1"},
      {"skill(one)", "no integer"},
      {"skill(1)\nDance(2)", "create trigger failed,type = Dance"},
      {"Flash(2)", "before any skill"},
  };
  for (const auto& each : cases)
    EXPECT_THAT([&] { SkillSystem::Instance().LoadSkill(each.first); },
                testing::ThrowsMessage<std::exception>(HasSubstr(each.second)));
  EXPECT_FALSE(SkillSystem::Instance().LoadSkill(""));
}

TEST_F(SkillScripts, ListenersOfOneEventAgreeAndOneThatFailsStopsNoOther) {
  Lua(R"(function note(a, b) heard = heard .. a .. b end
         SkillEventDispatcher.AddEventListener('Hit', function(a, b) error('broken') end)
         SkillEventDispatcher.AddEventListener('Hit', note)
         SkillEventDispatcher.TriggerEvent('Hit', 'x', 'y'))");
  EXPECT_EQ(TakeHeard(), "xy");
  EXPECT_THAT(TakeComplaints(), testing::ElementsAre(HasSubstr("broken")));

  EXPECT_THAT([] { SkillEventDispatcher::AddEventListener("Hit", [] {}); },
              testing::ThrowsMessage<std::exception>(HasSubstr("Try to add not correct event Hit")));
  Lua("SkillEventDispatcher.RemoveEventListener('Hit', note); SkillEventDispatcher.TriggerEvent('Hit')");
  EXPECT_THAT(TakeComplaints(), testing::ElementsAre("TriggerEvent Hit error: types of parameters are not match."));
}

}  // namespace
}  // namespace game::SkillFrame
