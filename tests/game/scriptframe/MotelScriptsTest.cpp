// The parts of the motel that scripts can reach during play.
#include <gmock/gmock.h>

#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

// Runs Lua against the motel and compares what comes back, as text, with what is expected. One
// test walks through a table of snippets that open windows, read and change models and replace
// methods; the others replace the message box's handler and rebuild the whole interface during
// play. Answers travel through Says, while effects on the screen are read through Player and
// UIWindows.
class MotelScripts : public MotelTest {
 protected:
  // The text becomes the body of a function called on the spot, so it may hold statements as well
  // as a return. Packing keeps the count in n, so that nil answers are not lost, and each value
  // goes through tostring before the join: 0, true and 10 give "0 true 10". A snippet that returns
  // nothing gives an empty string.
  std::string Says(const std::string& text) {
    return Lua("local all = table.pack((function() " + text +
               " end)()); for i = 1, all.n do all[i] = tostring(all[i]) end; return table.concat(all, ' ')")
        .As<std::string>();
  }
};

TEST_F(MotelScripts, AnswerToTheirNamesInItsWindows) {
  // The order of the rows matters, because all of them run in one Lua state and the same motel.
  // The row that opens MakeDrugPanel serves the one that looks inside it, and the globals windows
  // and the replaced Enhance serve the rows after them.
  const std::pair<const char*, const char*> cases[] = {
      {"local desk = Face.facade():ModifyModel(Desk_Model); desk.CurrSourceValue = 7; return desk.CurrSourceValue",
       "7"},
      {"local desk = Face.facade():RetrieveModel(Desk_Model); desk:TestNetOnce(); return desk.strengthenState, "
       "desk.deskDevelLv > 0, desk.currStrengthenValue",
       "0 true 10"},
      {"UIWindows.OpenWindow(WindowID.MakeDrugPanel)", ""},
      {"return Object.Find('MakeDrugPanel'):FindBelow('HeadIconBg2'):Get('CraftingHeroRow')", "MakeDrugHeroItem"},
      {"UIWindows.OpenWindow(WindowID.Equip); data = Object.Find('EquipPanel'):Get(EquipView).ctrl.roleData; "
       "data:InitRoleId(1001); local before = data.hp; data.hp = 5; return data.hp - before",
       "5.0"},
      {"windows = class('scriptframe.UIManager').Instance(); "
       "windows:OpenWindow('UIEquipDataDes', GameData.Dynamic().netClient.playerInfo.armInfo.ArmEquipDic[1]); "
       "replace(UIEquipDataDescCtrl, 'Enhance', function(self) enhanced = self.net.armType end)",
       ""},
      {"windows:GetWindow('UIEquipDataDes').Ctrl:Enhance(); return enhanced", "1"},
      {"replace(EquipDataDesView, 'SelectAllSlots', function(self, slot) chosen = slot end); "
       "windows:Broadcast('OpenSelentSlots', 2, GameData.Static():ItemStaticFix(ItemType.Components, 1002)); return "
       "chosen",
       "2"},
      {"local needs = BuildingCheck.Instance():GetNeedMeterial(BuildType.CraftsmanTable, "
       "{{itemType = ItemType.Components, itemID = 1003, itemCount = 2}}); return #needs > 0, needs[1].itemCount > 1",
       "true true"},
      {"MsgCenter.SendMsgEasy(BuildTrainPanel.Show); return UIWindows.IsVisible(WindowID.TrainPanel)", "true"},
      {"return Logger.Client().platName == Device.Platform(), Logger.Client().localIP == Device.LocalAddress()",
       "true true"},
      {"MsgCenter.SendMsgEasy(UIOuterTask.Show); return UIWindows.IsVisible(WindowID.OuterTask)", "true"},
  };
  for (const auto& [text, answer] : cases) {
    EXPECT_EQ(Says(text), answer) << text;
    // Frames pass between the rows so that a window just opened can settle before the next snippet
    // looks for it.
    RunFrames(3);
  }
}

TEST_F(MotelScripts, PassOnWhatTheMessageBoxIsTold) {
  // The replacement drops one message and hands the others to the method it replaced through base,
  // so both outcomes can be seen with the same box.
  Lua(R"(replace(MsgBoxTipView, "ProcessEvent", function(self, msg)
           if msg.Data ~= "secret" then return base(self, "ProcessEvent", msg) end
         end))");
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, "secret");
  RunFrames(2);
  EXPECT_FALSE(Player::Sees("txt_MsgText"));
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, "The gate is open");
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("The gate is open"));
}

TEST_F(MotelScripts, MayBuildItsWindowsAnewWhileTheOldManStandsAtSomething) {
  OldMan().SetPosition(Doorstep(CellOf(BuildType::WaterPump)));
  RunSeconds(0.2);
  ASSERT_TRUE(Player::Find("Touch_KeyBtn"));
  // Both texts are noted before the rebuild, so the test compares the new windows with the old
  // ones and needs no wording of its own.
  const std::string offer = Player::Read("Touch_KeyBtn"), sign = Player::Read("InteractTarget");
  Lua("UIWindows.ReloadUI()");
  RunFrames(10);
  EXPECT_EQ(Player::Read("Touch_KeyBtn"), offer);
  EXPECT_EQ(Player::Read("InteractTarget"), sign);
  // Equal texts alone could be mere copies; the key press shows that the rebuilt prompt still
  // leads to the pump.
  Player::Press(Key::E);
  EXPECT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::WaterPumpEnterPanel); }));
}

}  // namespace
}  // namespace game
