#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using NamesTest = ServicesTest;

TEST_F(NamesTest, NeedAVisibleCharacter) {
  constexpr struct {
    const char *name, *what;
    Code answer;
  } kNames[] = {{"The Rest", "letters", Code::Ok},
                {"旅馆", "other letters", Code::Ok},
                {"No\u200Bd", "letters with a mark between them", Code::Ok},
                {" \u3000", "blanks", Code::NameEmpty},
                {"\u200B\u200D\uFEFF", "marks of zero width", Code::NameEmpty},
                {"\u3164\u2800", "fillers", Code::NameEmpty},
                {"\U000E0041", "tags", Code::NameEmpty}};
  Enter();
  for (const auto& [name, what, answer] : kNames)
    EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", name}})), answer) << what;
}

TEST_F(NamesTest, StoredWithATrailingBlankLeadToTheirMotelUnlessANamesakeHasOne) {
  const std::string bob = servers->SignIn("Bob\u3000").userID, eve = servers->SignIn("Eve\u3000").userID;
  const std::string younger = servers->SignIn("Eve").userID;
  EXPECT_NE(younger, eve);
  Restart();
  EXPECT_EQ(servers->SignIn("Bob").userID, bob);
  EXPECT_EQ(servers->SignIn("Eve").userID, younger);
  EXPECT_EQ(servers->SignIn("Eve\u3000").userID, eve);
}

}  // namespace
}  // namespace services
