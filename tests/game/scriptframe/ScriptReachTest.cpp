// The parts of the compiled game that patches and scripts need: messages, windows, timers, resources.
#include "game/app/SceneHelper.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/scripted/GOUtil.h"
#include "game/framework/ui/UIView.h"
#include "game/net/NetMessage.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::scriptframe {
namespace {

// Small components defined here stand as receivers and windows while Lua replaces their methods,
// listens on the bus and sends them messages. The ids are shared by both sides: compiled code uses
// these constants, and the snippets write the same numbers, 7 to 10, as plain digits, so a change
// here must be made in the Lua text too. A test usually makes a component with Make, runs some
// Lua, sends a message and then reads a field of the component or a global through Says. Later
// tests run tables of expressions against the names that scripts may use.
constexpr MsgId kCounted = 7, kBuilt = 8, kAsked = 9, kPacked = 10;

struct Ledger : MsgProcess {
  FIELDS(Ledger)

  void OnCreated() override {
    On<&Ledger::Count>(kCounted);
    On<&Ledger::Note>(kBuilt);
  }
  // The unnamed bool is not used, but it belongs to the shape of the message: senders pass an
  // amount and a flag.
  void Count(int amount, bool) { total += amount; }
  void Note(const std::shared_ptr<BuildingNet>& noted) { building = noted; }

  int total = 0;
  std::shared_ptr<BuildingNet> building;
};

// Adds nothing to its base except a name of its own, so that a replacement can be aimed at the
// middle of the chain from Ledger to NightLedger.
struct GuestLedger : Ledger {
  FIELDS(GuestLedger)
};

struct NightLedger : GuestLedger {
  FIELDS(NightLedger)
};

struct StallCtrl : UICtrl {
  FIELDS(StallCtrl)
  using UICtrl::UICtrl;

  std::vector<MsgId> ListMsgs() override { return {kCounted}; }
  // Counts whatever arrives without looking at the id, so the count tells which messages the
  // controller was subscribed to and which a replacement let through.
  void HandleEvent(MsgBase*) override { ++handled; }

  int handled = 0;
};

// Porter takes types that scripts can only give as tables.
struct Porter : MsgProcess {
  FIELDS(Porter)

  void OnCreated() override {
    // Four handlers share one id and differ only in their parameter types. What ends up in seen
    // therefore tells as which type a script's table was read.
    On<&Porter::Carry>(kPacked);
    On<&Porter::CarryAll>(kPacked);
    On<&Porter::Sort>(kPacked);
    On<&Porter::Read>(kPacked);
  }
  void Carry(const std::vector<int>& ids) { seen = fmt::format("ids {}", fmt::join(ids, " ")); }
  void CarryAll(const std::vector<ItemInfo>& items) {
    seen = "items";
    // The count is written before the id, so an item with ID 5 and count 2 appears as "2x5".
    for (const ItemInfo& item : items) seen += fmt::format(" {}x{}", item.itemCount, item.itemID);
  }
  void Sort(const Dictionary<int, ItemInfo>& shelves) {
    seen = "shelves";
    for (const auto& [place, item] : shelves) seen += fmt::format(" {}:{}", place, item.itemID);
  }
  void Read(Object* speaker, const std::vector<std::string>& lines) {
    seen = fmt::format("{}: {}", speaker->name, fmt::join(lines, "/"));
  }

  std::string seen;
};

struct Stall : UIView {
  FIELDS(Stall)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<StallCtrl>(this); }
};

// Hands the response back as text, which lets a test see how a Lua table or a JsonObject arrives
// inside a NetMessage.
struct Bell {
  static std::string Ring(const NetMessage& message) { return message.response.ToString(); }
};

TYPES(Ledger, GuestLedger, NightLedger, Porter, Stall, StallCtrl);
// The constant exists for its initialiser, which exposes the function to scripts before the tests
// run.
const bool kBellExposed = script::Expose<&Bell::Ring>();

class ScriptReachTest : public FrameTest {
 protected:
  // Names the new object after the type and returns the component added to it, which belongs to
  // that object.
  template <class T>
  static T& Make() {
    return Object::Create(T::kName).template Add<T>();
  }
  // Takes a list of expressions rather than statements, since the text is placed inside a call to
  // table.pack. Code that needs statements has to be wrapped in a function and called on the spot.
  static std::string Says(const std::string& values) {
    return Lua("local all = table.pack(" + values +
               "); for i = 1, all.n do all[i] = tostring(all[i]) end; return table.concat(all, ' ')")
        .As<std::string>();
  }
};

// The three totals are followed through one send after another, each with an amount of 5, so a
// total that stands still means that a replacement kept the message from Count.
TEST_F(ScriptReachTest, MessageHandlingIsReplacedForAClassAndItsHeirsAlone) {
  const Ledger &plain = Make<Ledger>(), &guests = Make<GuestLedger>(), &nights = Make<NightLedger>();
  const auto send = [&] {
    MsgCenter::SendMsgEasy(kCounted, 5, true);
    return fmt::format("{} {} {}", plain.total, guests.total, nights.total);
  };
  // This replacement does not call base, so neither GuestLedger nor its heir NightLedger counts;
  // only the plain ledger reaches 5.
  Lua("replace(GuestLedger, 'ProcessEvent', function(self, msg) seen = {msg.msgId, msg.Data, msg.Param} end)");
  EXPECT_EQ(send(), "5 0 0");
  EXPECT_EQ(Says("table.unpack(seen)"), "7 5 true");

  // The heir's own replacement does call base, but that leads to the one on GuestLedger, which
  // swallows the message. The total for nights stays 0.
  Lua("seen = nil; replace(NightLedger, 'ProcessEvent', function(self, msg) base(self, 'ProcessEvent', msg) end)");
  EXPECT_EQ(send(), "10 0 0") << "what the heir inherits is the first replacement";
  // Passing nil takes away the replacement on GuestLedger alone. The one on NightLedger remains,
  // and its base now reaches the compiled method, so both totals rise to 5.
  Lua("replace(GuestLedger, 'ProcessEvent', nil)");
  EXPECT_EQ(send(), "15 5 5");

  // Process is replaced at the root of the chain and calls no base, so none of the three totals
  // moves.
  Lua("replace(Ledger, 'Process', function(self, message) seen = message.Body.Data end)");
  EXPECT_EQ(send(), "15 5 5");
  EXPECT_EQ(Says("seen"), "5");
}

TEST_F(ScriptReachTest, WhatAWindowWritesInItsHeaderIsReplacedToo) {
  Lua("replace(Stall, 'NewCtrl', function(self) made = base(self, 'NewCtrl'); return made end)");
  // The list is replaced before Initial, so the controller is set up with ids 7 and 9. The
  // compiled list holds only 7, so a handled kAsked, which is 9, proves that the script's list was
  // used.
  Lua("replace(StallCtrl, 'ListMsgs', function(self) return {7, 9} end)");
  Make<Stall>().Initial();
  const auto& ctrl = *Face::facade().RetrieveCtrl<StallCtrl>();
  MsgCenter::SendMsgEasy(kAsked);
  EXPECT_EQ(ctrl.handled, 1);
  // From here on the replacement drops 9 and passes 7 on to the compiled handler. Of the next two
  // messages only the second counts, which takes handled from 1 to 2.
  Lua("replace(StallCtrl, 'HandleEvent', function(self, msg) if msg.msgId == 7 then base(self, 'HandleEvent', msg) end "
      "end)");
  MsgCenter::SendMsgEasy(kAsked);
  MsgCenter::SendMsgEasy(kCounted);
  EXPECT_EQ(ctrl.handled, 2);
  EXPECT_EQ(Says("made ~= nil"), "true");
}

TEST_F(ScriptReachTest, ListsAndMapsTravelAsTheReceiverTakesThem) {
  const Porter& porter = Make<Porter>();
  // The listener keeps the list it hears and calls again only when that global is set, which
  // happens after the table of cases.
  Lua("speaker = Object.Create('Ada'); Bus.Listen(10, function(list) heard = list; again = again and again(list) end)");
  // With SendMsgEasy the content of the table has to decide which handler fits; with SendMsgParam
  // the type is named. Fields left out keep their defaults, so an item given only ID 7 is seen as
  // "0x7".
  const std::pair<const char*, const char*> cases[] = {
      {"MsgCenter.SendMsgEasy(10, {1001, 1002})", "ids 1001 1002"},
      {"MsgCenter.SendMsgEasy(10, {ItemInfo(ItemType.Food, 5, 2), {itemID = 6, itemCount = 1}})", "items 2x5 1x6"},
      {"MsgCenter.SendMsgParam(10, {{{itemID = 7}}, ScriptHelper.MakeGenericListType('ItemInfo')})", "items 0x7"},
      {"MsgCenter.SendMsgParam(10, {{[3] = {itemID = 8}}, 'Dictionary<int, ItemInfo>'})", "shelves 3:8"},
      {"MsgCenter.SendMsgEasy(10, speaker, {'Hello', 'there'})", "Ada: Hello/there"},
  };
  for (const auto& [send, seen] : cases) {
    Lua(send);
    EXPECT_EQ(porter.seen, seen) << send;
  }

  // The function clears again before it sends. Its own message comes back to the same listener,
  // which would otherwise send without end.
  Lua("again = function(list) again = nil; MsgCenter.SendMsgEasy(10, list) end");
  MsgCenter::SendMsgEasy(kPacked, std::vector{4, 5});
  EXPECT_EQ(porter.seen, "ids 4 5") << "a delivered list can be passed on";

  // The misspelt key is intended: a table with an unknown field must be complained about by name.
  Lua("MsgCenter.SendMsgEasy(10, {{itmeID = 6}})");
  EXPECT_THAT(TakeComplaints(), Contains(HasSubstr("ItemInfo has no field itmeID")));
}

TEST_F(ScriptReachTest, ASharedRecordTravelsAsItself) {
  Ledger& ledger = Make<Ledger>();
  const auto building = std::make_shared<BuildingNet>();
  Lua("Bus.Listen(8, function(heard) building = heard end)");
  MsgCenter::SendMsgEasy(kBuilt, building);
  // Whether the type is named or not, the receiver must get the same object, not a copy, so
  // pointers are compared. The field is emptied before each send, or the earlier delivery would
  // satisfy the check.
  for (const char* send : {"SendMsgParam(8, {building, 'BuildingNet'})", "SendMsgEasy(8, building)"}) {
    ledger.building = nullptr;
    Lua(std::string("MsgCenter.") + send);
    EXPECT_EQ(ledger.building, building) << send;
  }
  // A table makes a record with the given fields, while nil sent as a BuildingNet arrives as a
  // null pointer.
  Lua("MsgCenter.SendMsgParam(8, {{curHp = 3}, 'BuildingNet'})");
  EXPECT_EQ(ledger.building->curHp, 3);
  Lua("MsgCenter.SendMsgParam(8, {nil, 'BuildingNet'})");
  EXPECT_EQ(ledger.building, nullptr);
}

TEST_F(ScriptReachTest, AListenersMistakeKeepsNothingFromTheOthers) {
  // The failing listener is registered first, so the second one hears the text only if the error
  // is caught for each listener separately.
  Lua("Bus.Listen(9, function() error('clumsy') end); Bus.Listen(9, function(text) heard = text end)");
  MsgCenter::SendMsgEasy(kAsked, std::string("sure?"));
  EXPECT_EQ(Says("heard"), "sure?");
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("clumsy")));
}

TEST_F(ScriptReachTest, AListenerGetsCallbacksAndTheMessagesType) {
  int answers = 0;
  // The message's type comes after the arguments. In the second send there is no answer, yet
  // 'urgent' must still arrive as the third parameter, with nil in the gap.
  Lua("Bus.Listen(9, function(text, answer, type) if answer then answer() end; seen = type end)");
  MsgCenter::SendMsgEasy(kAsked, "sure?", Action<>([&] { ++answers; }));
  EXPECT_EQ(answers, 1);
  Lua("Face.facade():SendMessage(9, 1, 'urgent')");
  EXPECT_EQ(Says("seen"), "urgent");
}

TEST_F(ScriptReachTest, TemplatesHaveOneHookForAllTheirForms) {
  Ledger &plain = Make<Ledger>(), &guests = Make<GuestLedger>();
  // One replacement has to serve the template whatever arguments it is called with. It touches
  // GuestLedger only: the plain ledger sends 1 unchanged, the guests' 10 is doubled to 20, and the
  // plain ledger's total becomes 21.
  Lua("replace(GuestLedger, 'SendMsgEasy', function(self, id, count) MsgCenter.SendMsgEasy(id, count * 2, true) end)");
  plain.SendMsgEasy(kCounted, 1, true);
  guests.SendMsgEasy(kCounted, 10);
  EXPECT_EQ(plain.total, 21);

  // The template's type reaches the script as a name. This replacement only looks and never adds,
  // so the object that holds just a Ledger gives null.
  Lua("replace(GOUtil, 'AddOrGetComponet', function(go, child, name) return go:Get(name) end)");
  EXPECT_EQ(GOUtil::AddOrGetComponet<GuestLedger>(&guests.Owner()), &guests);
  EXPECT_EQ(GOUtil::AddOrGetComponet<GuestLedger>(&plain.Owner()), nullptr);
}

TEST_F(ScriptReachTest, ScriptsGetWhatTheyAskFor) {
  // The model is a type local to this test and is not listed in TYPES; scripts still find it by
  // its name.
  struct Pantry : IModel {};
  Face::facade().ModifyModel<Pantry>().Data = "flour";
  AddContent("Notes/Prices.json", R"({"gas": 3})");
  AddContent("Notes/Lamp.json", R"({"children": [{"name": "Bulb"}]})");
  AddContent("Notes/Door.txt", "closed");
  // What Load returns depends on the content: JSON data can be read by field, a description with
  // children becomes an object, and a text file gives its text. The optional second argument is
  // the folder.
  const std::pair<const char*, const char*> cases[] = {
      {"Bell.Ring({response = {gas = 3}})", R"({"gas":3})"},
      {R"(Bell.Ring({response = JsonObject.Parse('{"gas":4}')}))", R"({"gas":4})"},
      {"Face.facade():RetrieveModel('Pantry'), Face.facade():HasModel('Cellar')", "Pantry false"},
      {"Face.facade():RetrieveModel('Pantry').Data", "flour"},
      {"Resources.Load('Notes/Prices').gas, Resources.Load('/Door.txt', 'Notes/')", "3 closed"},
      {"Resources.Load('Notes/Lamp'):Child(0).name", "Bulb"},
      {"Resources.Load('AudioClips/Sound/notice'), Resources.Load('Cursors/target')", "AudioClip Sprite"},
      {"GlobalConfig.FrameRate, Res._BatWeapon, AssetBundleConfig.AssetBundleSuffix, PlatformConstants.STATUS_ERR",
       "60 bat .assetbundle 1"},
      {"Timer().Duration, Timer(2).Duration", "0.0 2.0"},
      {"Object.Create('Yard'):AddChild('Lamp').active", "true"},
  };
  for (const auto& [script, answer] : cases) EXPECT_EQ(Says(script), answer) << script;
}

TEST_F(ScriptReachTest, EveryPromisedNameAnswers) {
  AddContent("Notes/Prices.json", R"({"gas": 3})");
  AddContent("Notes/Lamp.json", R"({"children": [{"name": "Bulb"}]})");
  // The tag is what the row with FindComponentsWithTag searches for.
  Make<CenterTimer>().Owner().tag = "Timers";
  // The globals timetable, ran and run serve the last two rows.
  Lua("timetable = Object.Create('Day'):Add('DayPointOfTimeEventCenter'); ran = 0; function run() ran = ran + 1 end");
  // Lua evaluates the expressions of a row from left to right, so a row can be a small sequence. A
  // call that returns nothing in the middle of the list still fills one place with nil, which is
  // where the many nils come from. For example, run is attached, raised, removed and raised again,
  // and ran ends at 1.
  const std::pair<const char*, const char*> cases[] = {
      {"RandomStream(12345):Int() == RandomStream(12345):Int(), RandomStream(1):Int() == RandomStream(2):Int()",
       "true false"},
      {"WeaponStateData(1000).weaponState, WeaponStateData(1001).weaponState, MutexData(3002).group", "2 0 3000"},
      {"Goods(5, 'ThingArms').AID", "202000005"},
      {"Face.facade():ModifyModel(ChargeShop_Model):InitialData(), Face.facade():HasModel(ChargeShop_Model)",
       "nil true"},
      {"MainOthers.SendMsg ~= nil, MainOthers.SendMsgEasy ~= nil, EventBus.SendMessage ~= nil", "true true true"},
      {"class('scriptframe.UIManager').Instance():Init(), #Resources.LoadAll('Notes'), "
       "Resources.LoadAll('Notes', 'Object')[1]:Child(0).name",
       "nil 2 Bulb"},
      {"GOTools.FindComponentsWithTag('Timers', CenterTimer)[1], #GOTools.FindComponentWithTag('Timers', Canvas)",
       "CenterTimer 0"},
      {"#ArmInfo()._ArmDataDic, #ArmInfo()._armDic, #ArmEquipDataInfo().ArmEquipDic", "2 2 8"},
      {"#EmailInfo():GetAllEmail(), #AchievementInfo():GetAllAchievement(), #AchievementInfo().AchievementDic > 0",
       "0 0 true"},
      {"TeachSort.Compare({missionID = 7001}, {missionID = 7001}), PvP_RoleListPillPanel.UpdateData", "0 39992"},
      {"LNPCGlobalInfo.Manager():TestAddNotice(function(target) noticed = target == nil end), "
       "LNPCGlobalInfo.Manager():TestExecuteNotice(nil), noticed",
       "nil nil true"},
      {"#ThingGoodsPackage():ItemsType('ThingArms'), #ThingSpecialPackage():ItemsType('TrapMeat'), "
       "ThingGoodsPackage():TakeOutItem(nil)",
       "0 0 false"},
      {"timetable:Attach(timetable.OnUpdate, run), timetable.OnUpdate:Raise(), "
       "timetable:Remove(timetable.OnUpdate, run), timetable.OnUpdate:Raise(), ran",
       "nil nil nil nil 1"},
      {"timetable:AddActionInfo(timetable.unexecutedAction, {guid = 'a', startTime = 9}), #timetable.unexecutedAction, "
       "timetable:RemoveActionInfo(timetable.unexecutedAction, {guid = 'a'}), #timetable.unexecutedAction",
       "nil 1 nil 0"},
  };
  for (const auto& [script, answer] : cases) EXPECT_EQ(Says(script), answer) << script;
}

TEST_F(ScriptReachTest, AScriptRunsAStateMachineOfItsOwn) {
  // The states are replaced as a class after they were added, and those already in the machine
  // follow. Changing to 1 leaves state 0 and enters state 1, and Update reaches only the current
  // one. The machine was made for two states, so asking for state 2 gives nil although a third was
  // added.
  EXPECT_EQ(Says(R"((function()
    local told, machine = "", FSMManager(2)
    for _ = 1, 3 do machine:AddState(FSMState()) end
    for _, what in ipairs {"OnLeave", "OnEnter", "Update"} do
      replace(FSMState, what, function(self) told = told .. what .. self.StateId .. " " end)
    end
    machine:AddState(nil)
    machine:ChangeState(1)
    machine:Update()
    return told .. tostring(machine:GetState(2))
  end)())"),
            "OnLeave0 OnEnter1 Update1 nil");
}

TEST_F(ScriptReachTest, AnAssetArrivesInTheNextFrame) {
  AddContent("Notes/Prices.json", R"({"gas": 3})");
  // Loading happens in a coroutine, because wait suspends the script until the request is done;
  // only then is asset read.
  Lua("start(function() local request = Resources.LoadAsync('Notes/Prices'); wait(request); price = request.asset.gas "
      "end)");
  RunFrames(3);
  EXPECT_EQ(Says("price"), "3");
}

TEST_F(ScriptReachTest, AReportNamesTheScriptsThatHaveCalledIt) {
  AddContent("scripts/Yard/Dog.lua", "function bark() Logger.LogStackTrace('Woof') end");
  Lua("require 'Yard.Dog'; bark()");
  // The trace lists the innermost call first: bark in its file, then the chunk that called it.
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("Woof\r\nYard/Dog.lua bark\r\nchunk main\r\n")));
}

TEST_F(ScriptReachTest, AScriptsTimerRuns) {
  Make<CenterTimer>();
  Lua("timer = Timer(1); timer.OnEnd:Add(function() rang = true end); timer:Start()");
  // The two waits bring the time to 0.9 and then 1.1 seconds, one on each side of the timer's
  // single second.
  RunSeconds(0.9);
  EXPECT_EQ(Says("rang"), "nil");
  RunSeconds(0.2);
  EXPECT_EQ(Says("rang"), "true");
}

TEST_F(ScriptReachTest, AReplacedSceneLoadGetsTheNameAndSwitchingGoesOnAfterIt) {
  // The replaced load returns a function that waits a frame before it notes the name, so the
  // switch has to run it to its end. GetName looks up the global names only when it is called,
  // which is why that table may be filled after the patches but before the first load.
  Lua(R"(require "Script.HotfixMain"
         seen = {}
         local function load(self, name) return function() wait(); table.insert(seen, name) end end
         HotfixMain.patches = {{"SceneHelper", {LoadSceneAsync = load, GetName = function(_, id) return names[id] end}}}
         names = {"GameLoginScene", "LaunchScene"}
         HotfixMain.Start())");
  SceneHelper& scenes = SceneHelper::Instance();
  for (const int id : {1, 2}) {
    EXPECT_TRUE(scenes.LoadScene(0, id));
    // The first switch must be over before the second LoadScene is asked for.
    ASSERT_TRUE(RunUntil([&] { return !scenes.IsSwitching(); }));
  }
  EXPECT_EQ(Says("table.unpack(seen)"), "GameLoginScene LaunchScene");
  // Stopping takes the patches away, so GetName answers from compiled code again and no longer
  // from the script's table.
  Lua("HotfixMain.Stop()");
  EXPECT_EQ(scenes.GetName(int(GameSceneID::Main_Motel)), "Motel2.0");
}

}  // namespace
}  // namespace game::scriptframe
