// The script host, the story runner, and scripts that use the message bus and the helpers.
#include "engine/core/Files.h"
#include "engine/scene/Scenes.h"
#include "game/core/GameSceneID.h"
#include "game/framework/Face.h"
#include "game/framework/MsgCenter.h"
#include "game/scriptframe/ScriptHelper.h"
#include "game/scriptframe/Story.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::scriptframe {
namespace {

// Checks the host that owns the Lua machine, from its first script to restart, disposal and story
// runs, and then the bus and helper functions that scripts call. The constructor supplies three
// small entry scripts which write their steps into a global trace, so a test can read the order of
// events as one string. Compiled code and scripts are made to send to each other in both
// directions, and failures are looked for in the complaints and reports. A host must have had
// OnInit before its hotfix or game scripts are started.
class ScriptHostTest : public FrameTest {
 protected:
  ScriptHostTest() {
    // Assigning trace here, rather than adding to it, makes a new machine recognisable: its trace
    // begins again at "main". The broken flag lets a test make Update fail on demand.
    AddContent("scripts/Common/Main.lua", R"(
      trace = 'main'
      function note(what) trace = trace .. ' ' .. what end
      function Update(delta) if broken then error('broken') end frames = (frames or 0) + 1 end)");
    AddContent("scripts/Script/HotfixMain.lua", R"(
      note('loaded')
      HotfixMain = {Start = function() note('patch'); replace(ScriptManager, 'get_AssetbundleName', function() return 'x' end) end,
                    Stop = function() note('unpatch') end})");
    // Stop logs a warning instead of adding a note, because a restart discards the machine that
    // holds the trace.
    AddContent("scripts/GameMain.lua", R"(
      GameMain = {Start = function() note('start') end, Stop = function() Log.Warning('stopped') end,
                  OnLevelWasLoaded = function() note('scene') end, OnApplicationQuit = function() end})");
  }

  static std::string Trace() { return Lua("return trace").As<std::string>(); }

  // Tell returns the exit code that the story asks for, or -1.
  int Tell(const std::string& text) {
    const Files::Path file = Files::Cache() / "story.lua";
    Files::Replace(file, text);
    // The story is handed over two frames before the host starts, so it has to wait for the game
    // by itself.
    RunStory(file);
    RunFrames(2);
    scripts.OnInit();
    scripts.StartGame();
    RunSeconds(2);
    // Minus one keeps a story that never asked to quit apart from one that quit with 0.
    return world.QuitRequest().value_or(-1);
  }

  ScriptManager& scripts = ScriptManager::Instance();
};

// The expected trace can be read call by call. The first StartHotfix gives "loaded patch", the
// second only "patch", since the script is loaded already, and the third, with true, gives
// "unpatch loaded patch". The first scene load leaves no note because the game has not started;
// the second, after "start", leaves "scene".
TEST_F(ScriptHostTest, TheEntriesRunInOrderAndARestartBeginsAnew) {
  scripts.OnInit();
  scripts.StartHotfix(false);
  scripts.StartHotfix(false);
  scripts.StartHotfix(true);
  Scenes::Load("LoadingScene");
  RunFrames();
  scripts.StartGame();
  Scenes::Load("LoadingScene");
  RunFrames();
  EXPECT_EQ(Trace(), "main loaded patch patch unpatch loaded patch start scene");
  EXPECT_EQ(scripts.AssetbundleName(), "x");

  // The restart is asked for by a script running on the very machine that is to be replaced.
  // Afterwards the trace holds only "main", the frame count starts from nothing and reaches 3, and
  // the replaced bundle name is gone with the old patches.
  scripts.SafeDoString("ScriptManager.Instance():Restart()");
  RunFrames(3);
  EXPECT_EQ(Trace(), "main");
  EXPECT_EQ(Lua("return frames").As<int>(), 3);
  EXPECT_EQ(scripts.AssetbundleName(), "lua.assetbundle");
  EXPECT_FALSE(scripts.HasGameStart());
  EXPECT_THAT(TakeComplaints(), ElementsAre("stopped"));
  EXPECT_THAT(TakeReports(), IsEmpty());
}

TEST_F(ScriptHostTest, FailuresAreReportedAndTheHostGoesOn) {
  AddContent("scripts/a/b/c.lua", "\nerror('inside')");
  scripts.LoadScript("a.b.c");
  EXPECT_THAT(TakeReports(), ElementsAre(testing::StartsWith("Lua exception : a/b/c.lua:2: inside\n stack")));

  // The quote and bracket would end a string if the name were pasted into Lua source. The name
  // must be treated as a name only, so injected stays nil.
  scripts.LoadScript("x') injected = true --");
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("MapAssetPath failed : Lua/x")));
  EXPECT_TRUE(Lua("return injected").IsNil());

  scripts.OnInit();
  Lua("broken = true");
  RunFrames(2);
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("luaUpdate err : "), HasSubstr("broken")));

  // Starting the game on a disposed host does nothing and is not reported as a failure.
  scripts.Dispose();
  scripts.StartGame();
  RunFrames();
  EXPECT_FALSE(scripts.HasGameStart());
  EXPECT_THAT(TakeReports(), IsEmpty());
}

// The trace in the assertion shows that the story begins after GameMain has started. Its wait of
// one second fits into the two seconds that Tell runs.
TEST_F(ScriptHostTest, AStoryWaitsForTheGameAndMayQuit) {
  EXPECT_EQ(Tell("assert(trace == 'main start'); wait(1); Story.Quit()"), 0);
}

TEST_F(ScriptHostTest, AStoryThatFailsFailsTheRun) {
  EXPECT_EQ(Tell("wait(1)\nassert(false, 'no dog')"), 1);
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("no dog")));
}

// InitLuaEnv replaces the machine on which the story itself is running, so the story cannot go on
// to its Quit, which would have given 0.
TEST_F(ScriptHostTest, AStoryThatLosesItsMachineFailsTheRun) {
  EXPECT_EQ(Tell("ScriptManager.Instance():InitLuaEnv(); wait(); Story.Quit()"), 1);
}

TEST_F(ScriptHostTest, ScriptsSendAndReceiveBusMessages) {
  // Each delivery adds one pair to heard, with nil for an argument that was not sent. A type name
  // beside a value decides how it arrives: 2 as float is heard as 2.0, and the text '4' as int is
  // heard as 4.
  Lua("heard = ''; listener = Bus.Listen(7, function(a, b) heard = heard .. tostring(a) .. ',' .. tostring(b) .. ' ' "
      "end)");
  MsgCenter::SendMsgEasy(7, 3, true);
  MsgCenter::SendMsgEasy(7, 0.5f);
  Lua(R"(MsgCenter.SendMsgEasy(7)
         MsgCenter.SendMsgParam(7, {2, 'float'})
         MsgCenter.SendMsgParam(7, {body = '4', type = 'int'}, {false, 'bool'}))");
  // A value that cannot be converted fails in the calling script and is reported too. Neither send
  // reaches the listener, as heard shows at the end.
  EXPECT_THROW(Lua("MsgCenter.SendMsgParam(7, {1, 'NoSuchType'})"), script::ScriptError);
  EXPECT_THROW(Lua("MsgCenter.SendMsgParam(7, {{}, 'int'})"), script::ScriptError);
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("no type NoSuchType"), HasSubstr("table is no integer")));
  Lua("listener:Stop()");
  // Had the listener not been stopped, this send would have added one more "nil,nil " to the text.
  MsgCenter::SendMsgEasy(7);
  EXPECT_EQ(Lua("return heard").As<std::string>(), "3,true 0.5,nil nil,nil 2.0,nil 4,false ");
}

TEST_F(ScriptHostTest, WhatNoCompiledCodeReadsStillTravelsBetweenScripts) {
  Lua(R"(Bus.Listen(7, function(a, b) heard = {a, b} end)
         MsgCenter.SendMsgParam(7, {{1, 2}, 'Vec2'}, {'Login', 'GameSceneID'})
         assert(heard[1].y == 2 and heard[2] == GameSceneID.Login)
         Face.facade():SendMessage(7, {gas = 3}, 'note')
         assert(heard[1].gas == 3))");
  EXPECT_THAT(TakeReports(), IsEmpty());
}

TEST_F(ScriptHostTest, ScriptsSendAndAnswerNotices) {
  // The command reads the body back as a typed enum, so a value sent from Lua has to arrive as the
  // real GameSceneID and not as a bare number.
  struct Note : SingleCmd {
    void Execute(INotice& notice) override { Log::Warning("{}", EnumName(notice.Get<GameSceneID>().value())); }
  };
  Face::facade().RegisterCmd(ProcessID::Player_Connect_Success, MakeCommand<Note>);
  // The format names its arguments by position and puts the second first, so body 2.5 and type
  // "gas" are logged as "gas 2.5".
  Lua(R"(Face.facade():SendNotice(ProcessID.Player_Connect_Success, GameSceneID.Login)
         Bus.Command(ProcessID.Player_Login_Success, function(body, type) Logger.LogError('{1} {0}', body, type) end))");
  Face::facade().SendNotice(ProcessID::Player_Login_Success, 2.5f, "gas");
  EXPECT_THAT(TakeComplaints(), ElementsAre("Login"));
  EXPECT_THAT(TakeReports(), ElementsAre("gas 2.5"));
}

TEST_F(ScriptHostTest, TheHelperCastsAndBinds) {
  const script::Value function = Lua("return function(code, a, b) got = code .. a .. b end");
  // The name given to the cast spells out the parameter types, here an int and two strings, and
  // has to match the Callback taken from the result.
  ScriptHelper::CastFunction("call_int_string_string", function)
      .As<Callback<int, std::string, std::string>>()(1, "a", "b");
  EXPECT_EQ(Lua("return got").As<std::string>(), "1ab");
  // An unknown name gives nil, whereas a failed CastType hands back the value it was given. Both
  // leave a report.
  EXPECT_TRUE(ScriptHelper::CastFunction("call_other", function).IsNil());
  EXPECT_EQ(ScriptHelper::CastType("int", "many").As<std::string>(), "many");
  EXPECT_THAT(TakeReports(), ElementsAre("You should register type : call_other first!",
                                         HasSubstr("Unknow cast type : int, valueObj type : string")));

  // Four results are joined without spaces: "false" from the lamp that the delegate switched off,
  // 3 for the array's length, 0 for its last element and 2.0 for y, which makes "false302.0".
  EXPECT_EQ(Lua(R"(local lamp = Object.Create('Lamp')
                   ScriptHelper.CreateActionDelegate(lamp, 'SetActive', {'bool'})(false)
                   local array = ScriptHelper.CreateArrayInstance('int', 3)
                   return tostring(lamp.active) .. #array .. array[3] .. ScriptHelper.CastType(Vec2, {1, 2}).y)")
                .As<std::string>(),
            "false302.0");
}

}  // namespace
}  // namespace game::scriptframe
