/*
 * Checks where long names are cut, and what becomes of the last name.
 */
#include "bridges/social/FacebookUserUtility.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

// The cases lie on both sides of the limit: 20 characters fit into 20, while 21 are cut to 17 and
// three dots. The accented name has 11 characters but more bytes in UTF-8, so counting bytes would
// cut it at 11.
TEST(FacebookUserUtilityTest, NamesAreCutBetweenCharacters) {
  const struct {
    std::string_view name;
    std::int32_t limit;
    std::string shown;
  } cases[] = {{"", 20, ""},
               {"Annabel Harbourlight", 20, "Annabel Harbourlight"},
               {"Annabel Harbourlights", 20, "Annabel Harbourli..."},
               {"Žofie Černá", 11, "Žofie Černá"},
               {"Žofie Černá", 10, "Žofie Č..."}};
  for (const auto& [name, limit, shown] : cases) {
    EXPECT_EQ(FacebookUserUtility::GetDisplayName(name, limit), shown);
  }
}

TEST(FacebookUserUtilityTest, OfTheLastNameOnlyTheInitialIsShown) {
  const auto shown = [](const char* firstName, const Text& lastName) {
    FacebookUser user;
    user.FirstName = firstName;
    user.LastName = lastName;
    return FacebookUserUtility::GetDisplayName(user, 10);
  };
  EXPECT_EQ(shown("Annabel", "Šimková"), "Annabel Š");
  // Eleven characters are one too many for 10, so seven stay before the dots.
  EXPECT_EQ(shown("Maximiliane", "Berg"), "Maximil... B");
  EXPECT_EQ(shown("Annabel", {}), "");
}

}  // namespace
}  // namespace Veltro
