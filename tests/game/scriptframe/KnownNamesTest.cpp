// Scripts know the game by names that nothing in the game itself would miss. These tests ask for them.
#include "engine/script/bridge/ClassIndex.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::scriptframe {
namespace {

class KnownNamesTest : public FrameTest {
 protected:
  static std::string Text(const std::string& expression) {
    return Lua("return tostring(" + expression + ")").As<std::string>();
  }
};

TEST_F(KnownNamesTest, MakingAClassNeverEndsTheGame) {
  for (const script::ScriptClass* known : script::ClassIndex().All()) {
    if (!known->type || known->type->kind != Kind::Record) continue;
    Lua("pcall(class('" + known->qualifiedName + "'))");
  }
}

TEST_F(KnownNamesTest, EveryEnumerationHasMembers) {
  for (const script::ScriptClass* known : script::ClassIndex().All()) {
    if (!known->type || known->type->kind != Kind::Enum) continue;
    EXPECT_TRUE(!known->type->members.empty()) << known->qualifiedName;
  }
}

}  // namespace
}  // namespace game::scriptframe
