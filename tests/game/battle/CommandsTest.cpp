// Commands on the wire, and the priorities between requested states.
#include <gmock/gmock.h>

#include "game/battle/entities/BehaviorRecords.h"
#include "game/battle/lockstep/InputCmd.h"

namespace game {
namespace {

// Checks commands without any battle: first their form as bytes, then the rule by which one
// requested state replaces another. The tests on bytes write a command with GetKeyBytes and read
// it with SetKeyFromBytes, comparing the two ends. The last test gives BehaviorRequest a pending
// state, asks for a second and looks at which one stays.
TEST(BattleCommands, TheWireCarriesOnlyTheFieldsThatAUseHasAndACutCommandIsRefused) {
  using enum InputCmdUseType;
  const struct {
    std::optional<InputCmdUseType> use;
    // A command without a use takes 14 bytes. The use adds 1, an id 4 more and a count 2 more: 14
    // + 1 + 4 + 2 = 21 for DropItem.
    size_t length;
  } cases[] = {{std::nullopt, 14}, {None, 15}, {DropItem, 21}, {UseOil, 19}, {TestDead, 19}};
  for (const auto& [use, length] : cases) {
    InputCmd sent{.inputIndex = 0x01020304};
    sent.SetJoyStickLeft({-3, 0, 4});
    sent.Set(CmdKey::Off_Line);
    // Id and count are filled only where the length has room for them, since a field that is not
    // sent would make the comparison fail. The id -70000 does not fit into 16 bits, so all four
    // bytes are needed.
    if (use) sent.Use(*use, length > 15 ? -70000 : 0, length > 19 ? -2 : 0);
    std::vector<uint8_t> bytes = sent.GetKeyBytes();
    ASSERT_EQ(bytes.size(), length);
    // The index comes first, with its lowest byte in front. A use adds 0x08 to the sixth byte,
    // turning 0x20 into 0x28.
    EXPECT_THAT(std::span(bytes).first(6), testing::ElementsAre(4, 3, 2, 1, 0, use ? 0x28 : 0x20));

    InputCmd read;
    ASSERT_TRUE(read.SetKeyFromBytes(bytes));
    EXPECT_EQ(read.ToString(), sent.ToString());
    // Takes one byte off before each try and ends when none is left, so each shorter beginning
    // down to a single byte is refused.
    for (InputCmd cut; bytes.pop_back(), !bytes.empty();) EXPECT_TRUE(!cut.SetKeyFromBytes(bytes) && cut.IsEmpty());
  }
}

TEST(BattleCommands, AForgedStickIsCutToLengthAndAnHonestOneIsLeftAlone) {
  InputCmd read;
  // Taken together, 127 and -128 have a length of about 180, far beyond what one axis can hold.
  // Reading has to shorten them and drop the height.
  ASSERT_TRUE(read.SetKeyFromBytes(InputCmd{.js_lx = 127, .js_ly = 90, .js_lz = -128}.GetKeyBytes()));
  EXPECT_NEAR(read.JoyStickLeft().Length().ToFloat(), 1, 0.02);
  EXPECT_EQ(read.js_ly, 0);

  for (int x = -40; x <= 40; ++x) {
    for (int z = -40; z <= 40; ++z) {
      InputCmd honest;
      honest.SetJoyStickLeft({x, 0, z});
      read.SetKeyFromBytes(honest.GetKeyBytes());
      ASSERT_EQ(read.JoyStickLeft(), honest.JoyStickLeft()) << "or the prediction would be wrong";
    }
  }
}

TEST(BattleCommands, AFillerCommandIsNoTickOfThePlayerEvenWhenCleared) {
  InputCmd madeUp{.actorNr = 1, .inputIndex = 2519, .filler = true};
  // Clearing must not turn the made-up command into one that counts as the player's own.
  madeUp.Clear();
  EXPECT_FALSE(madeUp.IsOwnTick());
}

TEST(BattleCommands, OfTwoStatesThatAreAskedForTheWeightierWins) {
  using enum PlayerBehaviorState;
  // Weight is not the whole rule, for between some pairs the state that came first stays: Stun
  // holds against LayDown, and LayDown against Stun. The flag marks a search or a collecting that
  // was cut short, as when Move_Sneak follows SearchItem.
  const struct {
    PlayerBehaviorState pending, asked, winner;
    bool brokeOffASearch = false;
  } cases[] = {
      {Attack_Light, Move_Normal, Attack_Light},
      {Attack_Light, Hurt, Attack_Light},
      {Attack_Light, Stun, Stun},
      {Defence, Idle_Normal, Idle_Normal},
      {Defence, UseItem, Defence},
      {UseItem, Defence, UseItem},
      {UseItem, Attack_Light, Attack_Light},
      {Hurt, Attack_Height, Hurt},
      {Stun, LayDown, Stun},
      {LayDown, Stun, LayDown},
      {LayDown, Dead, Dead},
      {Dead, Hurt, Dead},
      {SearchItem, Idle_Sneak, SearchItem},
      {SearchItem, Move_Sneak, Move_Sneak, true},
      {CollectItem, Move_Sneak, CollectItem},
      {CollectItem, ThrowStone, ThrowStone, true},
      {ListItem, Move_Normal, ListItem},
      {ListItem, SearchItem, ListItem},
      {ListItem, UseItem, UseItem},
      {MakeWeapon, Move_Normal, Move_Normal},
      {MakeWeapon, Attack_Light, MakeWeapon},
      {Move_GhostRun, None, Move_GhostRun},
      {None, Hurt, Hurt},
  };
  for (const auto& each : cases) {
    BehaviorRequest request(each.pending);
    SCOPED_TRACE(EnumName(each.asked) + " over " + EnumName(each.pending));
    EXPECT_EQ(request.ChangeStateAndCheckTrigger(each.asked), each.brokeOffASearch);
    EXPECT_EQ(request.state(), each.winner);
  }
}

}  // namespace
}  // namespace game
