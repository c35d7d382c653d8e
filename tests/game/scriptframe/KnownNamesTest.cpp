// Scripts know the game by names that nothing in the game itself would miss. These tests ask the running game for them.
#include "engine/script/bridge/ClassIndex.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/scripted/ThingStatePVE.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::scriptframe {
namespace {

// In `names`, "Show()" is a method, "Fence=1011" a value, and "taskName" anything that can be read.
constexpr struct {
  // `from` is a Lua expression and goes into the script as it stands, so it may call constructors
  // or the helper on(). `names` is put between single quotes and split at spaces, so it can hold
  // neither a quote nor a value with a space in it. "guid=" asks for an empty text and "bar=nil"
  // for a member that reads as nil. A row with no names still evaluates its expression: CarInfo()
  // has to be constructible.
  const char *from, *names;
} kKnown[] = {
    // Script framework.
    {"UIBaseModel", "AddCallback() GetCallback() RemoveCallback()"},
    {"UIBaseRecordModel", "OnWindowOpen() OnWindowClose()"},
    {"UIBaseContainer", "OnComponentSetName() OnComponentDestroy()"},
    {"UIButtonGroup", "OnCheckCallback()"},
    {"BaseEffect", "OnCreate() OnDestroy()"},
    {"LoggerHelper.LOG_TYPE", "LOG=0 LOG_ERR=1"},
    {"ScriptManager.Instance()", "luaUpdater"},
    {"URLSetting",
     "START_UP_URL SERVER_RESOURCE_URL CHANNEL_URL APP_DOWNLOAD_URL LOGIN_URL REPORT_ERROR_URL "
     "SERVER_LIST_URL NOTICE_URL"},
    // Settings and updates.
    {"AppConfig",
     "appID channelID loginChannelID loginChannelIDs serverID urlRes urlDir urlLogin urlFeedback gateHost "
     "gatePort chatHost chatPort pvpHost pvpPort"},
    {"GlobalConfig",
     "platform FixedTimes=3 BatteryNum=20 BatteryNum_PVE=5 GameTime=1000 FourGameTime=600 "
     "SingleGameTime=600 TwoGameTime=400 TeachPVE_Tns=300 Heartbeat_Interval=5.0 ASTAR_MaxSearch=true "
     "ASTAR_MaxSearch_Count=8 ASTAR_LimitComplex=true ASTAR_LimitComplex_Param=5 ASTAR_SearchPool_X=31 "
     "ASTAR_SearchPool_Z=31 DEBUG_RELAY=false DEBUG_Trigger=false DEBUG_Obstacle=false"},
    {"BuildUtils",
     "AppVersionFileName=app_version.bytes AssetBundlesSizeFileName=assetbundls_size.bytes "
     "ChannelNameFileName=channel_name.bytes NoticeVersionFileName=notice_version.bytes "
     "ResVersionFileName=res_version.bytes UpdateNoticeFileName=update_notice.bytes"},
    {"AssetBundleManager", "MAX_UNLOAD_QUEUE_NUM=30"},
    {"ResourceWebRequester", "Recycle()"},
    {"AssetAsyncLoader", "Recycle()"},
    {"AssetBundleAsyncLoader", "Recycle()"},
    {"ResourcesMapItem()", "assetbundleName= assetName="},
    {"Channel_Google_Pay_Android", "Init()"},
    {"NetClient", "get_Messages()"},
    // Framework.
    {"UIWindows", "FIXEDRESOLUTION=true"},
    {"class('EventFrame.UIManager').instance()", "sonMembers SonMembers"},
    {"MacroCmd", "SubCommands()"},
    {"INotice", "ToString()"},
    {"FSMState", "Update()"},
    {"ManagerID",
     "LuaManager=0 LNetManger=3000 LUIManager=6000 LNPCManager=9000 NetManager=36000 UIManager=39000 "
     "DBManager=60000"},
    {"Config", "MsgSpan=3000"},
    {"MsgPanelTyte", "ShowString=0 ShowHopeValue=1 OkOrCancel=2 Ok=3 ShowBuilding=4 LeftOkOrCanel=5"},
    {"AudioController.AudioType", "Bgm=0 Sound=1"},
    {"BVUtil", "GetListComponets()"},
    {"BitUtil", "HasFlag()"},
    {"MathTools", "RandomSortList()"},
    {"GOTools", "FindActive()"},
    {"ListKVTools", "Add() Get() GetAll()"},
    {"TeachSceneSkillUI",
     "ShowAtkUI=40160 HideAtkUI=40161 ShowAtkHardUI=40162 HideAtkHardUI=40163 ShwoSneakUI=40164 "
     "HideSneakUI=40165 ShowGhostRunUI=40166 HideGhostRunUI=40167 ShowPickUI=40168 ShowItemMenu=40172 "
     "HideItemMenu=40173 OpenMenu=40174 CloseMenu=40175 ShowItemNode=40176 HideItemNode=40177 "
     "ShowTimeBar=40178 ShowComposeTip=40180 HideComposeTip=40181 ShowWeaponInfoUI=40182 "
     "HideWeaponInfoUI=40183 ShowItemLogInfo=40184 UpdateComposeInfo=40186 ShowMenuTwo=40187 "
     "HideMenuTwo=40188 MaxValue=40189"},
    // Keys.
    {"KeyInput", "dataModel=1 inputModel=2 frameCheck=true"},
    {"KeyInput.DataModel", "Prefs=0 File=1"},
    {"KeyInput.InputModel", "Key=0 UI=1 All=2"},
    {"KeyBind.BindType", "Button=0 Axis=1"},
    {"KBD()", "b=0 d=true"},
    // Data.
    {"MessageCenterID", "BuildOK=1001 DungeonBack=1025"},
    {"Item_15DetauledType", "None=0 Other=1 CarUp=2 Equip=3"},
    {"Purpose", "FixBuildPercent=1001 FixBuildPoint=1002"},
    {"ArmType", "Bat=1 Knife=2 Mask=3 Cloth=4 Glove=5 Trousers=6 Medkit=7 Shovel=8"},
    {"RoleProperties", "RoleId=1 IsReady=2"},
    {"BuildStateCheck_HPAdviceData()", "type buildType buildHpState"},
    {"StaticData", "ConvertItemFixData()"},
    {"RESOURCEExtensions", "ReturnIdentityValueType()"},
    {"BuildingsInfo()", "AllBuildings"},
    {"BuildingNet()", "buildingLvFix"},
    {"DispelInfo()", "allDispelNet"},
    {"HeroAttribute()", "ProcessNet=nil"},
    {"HerosInfo()", "freeHeroList"},
    {"TrainInfo()", "allTrainDict"},
    {"RelayRoleNet()", "roleNetUI roleNetUITime"},
    {"DungeonHeroNet()", "roleNetUI roleId=0"},
    {"RoleNetUI()", "hp SetHp()"},
    {"DungeonHeroNrtUI()", "hp=0.0 SetHp()"},
    {"RoleNetEquipData()", "guid="},
    {"DungeonRoleNetEquipData()", "guid= propDic"},
    {"PointData()", "GetPointID() GetDistance() GetMaxDistance() GetWhichPoint()"},
    {"CarInfo()", ""},
    {"ReliefPlayerData('Ada')", "PlayerName=Ada"},
    {"EmailItemShow.MultiLang()", "en_us= zh_cn="},
    {"MessageCenterInfo()", "LogMessage"},
    {"Equipment_DEL_Response()", "weaponGUIDs"},
    // Motel.
    {"on(BuildCell)", "BuildLvSpecialDic DispelInfo"},
    {"ConstructCtrl", "View()"},
    {"CommonShuoMingCtrl", "UiBase()"},
    {"GetItemCtrl", "UiBase()"},
    {"LoadingCtrl", "UiBase()"},
    {"BuildType_Emblem",
     "Fence=1011 ThroughDoor=1012 VegetationPool=1013 BigIronDoor=1014 CraftsmanTable=1015 MixMachine=1016 "
     "CrushMachine=1017 Training=1018 WaterPump=1019 Cook=1020 RadiationMachine=1021 BiochemicalTable=1022 "
     "TreatMent=1023 SignalTower=1024 Fence5=1025 Desk=1026 WeaponFactory=1027 Gramophone=1028 "
     "DefenseDoor=1029 Rubbish1=1050 Rubbish2=1051 Rubbish3=1052 Rubbish4=1053 WeaponFactory_Weapon=10271 "
     "WeaponFactory_Arm=10272"},
    {"DeskUseState", "Idel=0 Using=1 Suspend=2"},
    {"DeskRoleState", "Idle=0 Busy=1 Having=2 Suspend=3 Finish=4"},
    {"DeskMain_View.DeskRoleState", "Finish=4"},
    {"TrainRoleState", "Idle=0 Busy=1 Having=2 Suspend=3 Finish=4"},
    {"RoleBuildingTaskStateInfo()", "progress=0"},
    {"on(Sub_ItemProduct)", "MAXCOUNT=100 ProductItems"},
    {"EquipRoleData", "InitRoleIcon()"},
    {"DayPointOfTimeEventCenter", "TestFuncAction()"},
    {"on(BuildingUnitHPBar)", "HpBar ScreenShow=false"},
    {"on(MonsterUnitHPBar)", "HpBar HpBarTime HpRate() ScreenShow=false"},
    {"on(UnitBase)", "Compatibility Health MaxHealth Type"},
    {"DefenseUnit", "GetSelf2TargetDistanceFuntion()"},
    {"RobotPathFindingAI", "GetSelf2TargetDtistance() RotateTarget()"},
    {"RobotPathFindingAI.BuildingOrientation", "forward=0 right=1 back=2 left=3"},
    {"GuestManager", "PushStackData()"},
    {"CharactorFsmMgr.CharactorAnimParameters", "None=0 ToIdle=1 ToMove=2 CurrState=3"},
    {"CharactorAnimName", ""},
    {"BuildHpState", ""},
    {"Advices_Ctrl", "Model()"},
    {"AdviceRole", "None=0 Role_1001=1001 OldMan=1005"},
    {"RoleStateItem", "get_taskName()"},
    {"TeachBuildData()", "bar=nil"},
    {"RoleWorkSelectListCtrl", "GetBuildingWorkerCountFunction() SetEmblem()"},
    {"BuildingUnit", "GetPointPosition()"},
    // Battle.
    {"FrameService", "PURSUE_BUFFER=3 SMOOTH_BUFFER=1"},
    {"LagService", "LAGCOMPENSATION_COUNT=1"},
    {"on(SimulateRelayLockstepNetGui)", "WindowId=101"},
    {"TSColliderQuad", "CreateShape() get_Shape() set_Shape()"},
    {"OBB()", "touch=0"},
    {"SceneGoods", "WrapperHead WrapperTail=} CapsuleAID() ParseAID()"},
    {"SceneGoods()", "OnCompleteCharacter OnCompleteThing allTriggers"},
    {"ViewMonster.Target", "ThreatPlayer=0 EnemyPlayer=1 EnemyMonster=2"},
    {"HealthCheck.Operation", "LessThan=0 GreaterThan=3"},
    {"VitCheck.Operation", "LessThan=0"},
    {"BehaviorController", "AddToTaskList() OverrideFields()"},
    {"BehaviorController.ThirdPartyTask()", "thirdPartyObjectType=0"},
    {"FlatTree", "IsParentTask()"},
    {"class('tree.Task')", "OnBehaviorComplete() OnBehaviorRestart()"},
    {"IRelayReceiver", "OnBVCreatedRoom()"},
    {"InputCmd()", "ActorNr InputIndex UseID UseNum UseType"},
    {"SimulateRelayLockstepNet.Packet()", "TimeTillArrival"},
    {"on(RoleSkillPanelStone)", "TouchedAxis"},
    {"ViewPlayer", "get_HpBar() get_HpBarTime() get_ScreenShow()"},
    {"ViewMonster", "get_HpBar() get_HpBarTime() get_ScreenShow()"},
    {"LobbyCtrl", "get_PlayerCount() get_RoomName()"},
    {"Segment()", "touch=0"},
    {"Samples.Thing()", "SG=nil"},
    {"ThingSpecialPVP", "get_nodes()"},
    {"TSPVP_TrapMeat", "get_Gravity()"},
    {"BehaviorWorking", "ExecuteStateNode() SetStateNode()"},
    {"Samples.Frames()", "SyncAction"},
    // Outings.
    {"on(CameraDrawLine)", "CacheOffset"},
    {"on(NPCAiUnit)", "CampInfo SelfCamp EnemyCamp Pos()"},
    {"on(BaseNpcUnit)", "BeforeNpcState=0 CurrNpcState"},
    {"on(BattlePatrolUnit)", "Pos() BattleTarget CampInfo EnemyCamp FriendCamp SelfCamp"},
    {"on(DropComponent)", "BonusBox IsUnfixedContent"},
    {"on(PatorlBaseUnit)",
     "Agent BeforeNpcState ArrivedBattle ArrivedPatrol ArrivedTarget CurrNpcState PatrolPoints PatrolType"},
    {"on(BoxCollectionUnit)", "FocusList IsDesWhenEmpty IsEmpty IsSpecial SearchSpeed"},
    {"on(HouseMapUnit)", "Content IsEmpty"},
    {"LNPCGlobalInfo.Manager()", "PlayerView"},
    {"NPCWeaponType", "None=0 Bat=1 Axe=2 Knife=3"},
    {"PlayerHurtState", ""},
    {"TalkNormalAiState", ""},
    {"PatorlBaseUnit", "get_CurrTargetPoint() get_EndReachedDis() get_IsPathfinding() get_NextPatrolPoint() get_Pos()"},
    {"MapWayPoint", "get_parent()"},
    {"PolylinePointGraph", "AddNode()"},
    {"NpcPatrolNormalModel", "get_Agent()"},
};

// Samples has what scripts cannot make.
struct Samples {
  // One object per world, so repeated calls from scripts reach the same one.
  static FrameService& Frames() { return PerWorld<FrameService>(); }
  static ThingStatePVE& Thing() { return PerWorld<ThingStatePVE>(); }
};
// The constant is there for the effect of its initialiser, which registers both functions at
// start-up. The rows "Samples.Thing()" and "Samples.Frames()" depend on it.
const bool kSamplesExposed = script::Expose<&Samples::Frames, &Samples::Thing>("Samples");

class KnownNamesTest : public FrameTest {
 protected:
  static std::string Text(const std::string& expression) {
    // tostring runs inside Lua, so numbers, booleans and nil all arrive as text in Lua's own
    // spelling. That is why the expected values tell 5.0, a float, from 5, an integer. Of an
    // expression with several results, such as select(2, ...), only the first counts.
    return Lua("return tostring(" + expression + ")").As<std::string>();
  }
};

TEST_F(KnownNamesTest, EachIsThere) {
  // Both helpers are globals, because each call of Lua is a chunk of its own and locals would be
  // gone by the next. on() makes a fresh object and adds the class to it, for components that are
  // not made by calling them. lost() splits "Fence=1011" into the name Fence and the wish "=1011",
  // then compares that with "=" and the value read. A method is only checked to be a function and
  // is not called. The read sits in a pcall, so a name that raises an error is listed like a wrong
  // value and the loop goes on to the next.
  Lua(R"lua(
    function on(class) return Object.Create("Holder"):Add(class) end
    function lost(from, names)
      local missing = ""
      for name, wanted in names:gmatch("([%w_]+)(%S*)") do
        local isRead, value = pcall(function() return from[name] end)
        local fits = wanted == "" or wanted == "=" .. tostring(value) or wanted == "()" and type(value) == "function"
        if not isRead or not fits then missing = ("%s\n%s is %s"):format(missing, name, value) end
      end
      return missing
    end)lua");
  // lost() returns an empty text when each name fits, and otherwise a line for each that does not,
  // so one run shows the whole damage. Braces in a row, as in "WrapperTail=}", do no harm, because
  // the row is an argument of fmt::format and not its pattern.
  for (const auto& [from, names] : kKnown)
    EXPECT_EQ(Text(fmt::format("lost({}, '{}')", from, names)), "") << "of " << from;
}

TEST_F(KnownNamesTest, EveryEnumerationHasMembers) {
  // The exceptions are matched by full name, namespace included. Both also stand in the table
  // above without any names, so their lack of members is expected there as well. An enumeration
  // that is meant to be empty has to be added here.
  constexpr std::string_view kEmpty[] = {"game::BuildHpState", "game::offline::CharactorAnimName"};
  const script::ClassIndex index;
  for (const script::ScriptClass* known : index.All()) {
    // A class in the index may have no type, so the pointer is tested before its kind is read.
    const bool isAsked = known->type && known->type->kind == Kind::Enum;
    if (!isAsked || std::ranges::count(kEmpty, known->qualifiedName) > 0) continue;
    EXPECT_FALSE(known->type->members.empty()) << known->qualifiedName;
  }
}

TEST_F(KnownNamesTest, NoScriptEndsTheGameByMakingSomething) {
  // An object that is destroyed while a script still holds it; the loop below passes it to
  // constructors as an owner.
  Lua("gone = Object.Create('Gone'); gone:Destroy()");
  const script::ClassIndex index;
  // Each record is constructed three times: with no argument, with one nil, and with the destroyed
  // object. The count is kept in n because Lua cannot tell the length of a table that holds only
  // nil: {nil} counts as empty, and unpacking it without n would pass no argument at all. Errors
  // raised by a constructor are caught and dropped, since the point is that the process survives.
  // class() is evaluated before pcall is entered, so a name that it cannot resolve is not caught.
  for (const script::ScriptClass* known : index.All())
    if (known->type && known->type->kind == Kind::Record)
      Lua("for _, owner in ipairs{{n = 0}, {nil, n = 1}, {gone, n = 1}} do pcall(class('" + known->qualifiedName +
          "'), table.unpack(owner, 1, owner.n)) end");
  // A refused construction has to tell the script what was wanted and what was given. pcall
  // returns false and then the message, and select picks the message.
  EXPECT_EQ(Text("select(2, pcall(NpcCtrl))"), "NpcCtrl takes (NpcView), not ()");
}

TEST_F(KnownNamesTest, ARowOfAShopStaysEmptyUntilTheStockIsKnown) {
  // There is no expectation in this test. It relies on the destructor of the fixture, which fails
  // the test if anything was reported through the Logger and not taken.
  Lua("Object.Create('Row'):Add(StoreItem):InitRMBStore(123456)");
  Lua("Object.Create('Row'):Add(StoreItem):InitRMBStore(1001)");
  Lua("Object.Create('Row'):Add(IntegralStoreItem):InitIntegralStore(2001)");
}

// What a property does beyond the field of its name.
TEST_F(KnownNamesTest, PropertiesAndSettingsAreWrittenAsTheyAreMeant) {
  // Globals again, since the rows below use npc, hero and stick from separate chunks.
  Lua("npc = Object.Create('Npc'):Add(NPCAiUnit); hero = HeroAttribute(); stick = "
      "Object.Create('S'):Add(RoleSkillPanelStone)");
  // A row is what to write, what to read and the expected text. Writing CampInfo changes more than
  // its field: the list of one enemy camp is empty afterwards, so its length 0 and the camp 3 join
  // to "03". The stick's property scales the raw field, so 40 reads as 0.5. A setting written
  // through the class GlobalConfig has to show in Current() too. The match on the read-only error
  // drops whatever Lua puts before the message. In the last two rows the same id, 3012, gives
  // different numbers depending on the enumeration.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"npc.EnemyCamp = {Camp.Red}; npc.CampInfo = 3", "#npc.EnemyCamp .. npc.campInfo", "03"},
      {"stick.touchedAxis = {40, 0}", "stick.TouchedAxis.x", "0.5"},
      {"GlobalConfig.GameTime = 5; AppConfig.appID = 'ada'", "GlobalConfig.Current().GameTime .. AppConfig.appID",
       "5ada"},
      {"FrameService.PURSUE_BUFFER = 7", "FrameService.PURSUE_BUFFER", "7"},
      {"", "select(2, pcall(function() hero.ProcessNet = BuildingProcessNet() end)):match('HeroAttribute.*')",
       "HeroAttribute.ProcessNet can only be read"},
      // Members of enumerations are plain numbers. Each of the two forms takes those of its own.
      {"", "SceneGoods.CapsuleAID(GoodsType.ThingPick, 3012)", "204003012"},
      {"", "SceneGoods.CapsuleAID(ItemType.Food, 3012)", "106003012"},
  };
  for (const auto& [write, read, answer] : cases) {
    // A row with an empty first text runs an empty chunk and only reads. The rows share one script
    // state and run in order, so what an earlier row wrote is still there for the later ones.
    Lua(write);
    EXPECT_EQ(Text(read), answer) << write << read;
  }
}

}  // namespace
}  // namespace game::scriptframe
