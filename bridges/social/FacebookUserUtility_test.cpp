#include "bridges/social/FacebookUserUtility.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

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

}  // namespace
}  // namespace Veltro
