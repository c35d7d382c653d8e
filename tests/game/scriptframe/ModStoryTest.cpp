// A mod of some size, written from content/scripts/README.md alone.
#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::HasSubstr, testing::IsEmpty, ui::Player;

// Drives a Lua mod through the running game: the constructor adds its script and window
// description to the content, Play launches, hooks the mod into the motel scene and signs in, and
// Open brings up its window with the K key. The test writes one entry by hand, lets the mod add a
// tale of its own, then starts the mod again from stored data to see that both entries were kept.
// Play must come before Open, since the key is heard by an action that Play puts into the scene's
// list.
class ModStory : public GameTest {
 protected:
  ModStory() {
    AddContent("scripts/Mods/Diary.lua",
               *Files::Read(std::filesystem::canonical(content).parent_path() / "tests/stories/Diary.lua"));
    AddContent("UI/Diary.json", R"({"use": "Window", "title": "The diary", "close": "Shut", "width": 900, "children": [
      {"name": "Pages", "use": "Text"},
      {"use": "Row", "children": [{"name": "Line", "use": "Input", "hint": "What happened?", "Rectangle": {"grow": 1}},
                                  {"name": "Write", "use": "MainButton", "text": "Write"}]},
      {"use": "Row", "children": [{"name": "Shop", "use": "Text", "Rectangle": {"grow": 1}},
                                  {"name": "Ask", "use": "Button", "text": "Ask the shop"}]}]})");
  }

  void Play() {
    Launch();  // applies the patches, before the sign-in
    Lua(R"(local Diary = require "Mods.Diary"
           Diary.Start()
           for _, action in ipairs {Diary.HearKey, Diary.TellTales} do
             table.insert(GameMain.scenes[GameSceneID.Main_Motel], action)
           end)");
    SignIn();
  }

  void Open() {
    Player::Press(Key::K);
    ASSERT_TRUE(WaitUntil([] { return Player::Sees("The diary"); }));
    RunSeconds(0.5);
  }
};

TEST_F(ModStory, ADiaryIsKeptAndNotesEachEveningsTale) {
  Play();
  Open();
  Player::Type("Line", "Kate knocked");
  Player::Click("Write");
  EXPECT_THAT(Player::Read("Pages"), HasSubstr("Day 1: Kate knocked"));
  Player::Click("Ask");
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("kinds of goods"); }));
  KeepShot("diary");
  Player::Click("Shut");
  EXPECT_TRUE(WaitUntil([] { return !Player::Sees("The diary"); }));

  // Nothing here asks for the tale: with leftTime set low, the mod's own action in the motel scene
  // has to notice it while frames run.
  model::Player().leftTime = 30;
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Somebody sang in room 3"); }));
  Player::Click("ShowStringCloseBtn");
  for (const char* method : {"heard", "sent", "closed"})
    EXPECT_GT(Lua(fmt::format("return require('Mods.Diary').counted.{}", method)).As<int>(), 0) << method;

  // Start would otherwise find the entries still in memory, and the check below would say nothing
  // about what was saved.
  LocalStorage::Destroy();  // forgets what has not been written to the disk
  Lua("require('Mods.Diary').Start()");
  Open();
  // The line break in the expected text ties the two entries together: the tale must follow the
  // typed line directly.
  EXPECT_THAT(Player::Read("Pages"), HasSubstr("Kate knocked\nDay 1: Somebody sang"));
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

}  // namespace
}  // namespace game
