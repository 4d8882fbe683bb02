/*
 * Checks that fields written by AddToQuery come back unchanged from ReadQuery, and that WithQuery
 * chooses the right joint between address and query.
 */
#include "base/Query.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(QueryTest, ReadsBackWhatItWrites) {
  std::string query;
  AddToQuery(query, "to do", "tea&milk=good");
  AddToQuery(query, "", "+");
  EXPECT_EQ(query, "to%20do=tea%26milk%3Dgood&=%2B");
  EXPECT_THAT(ReadQuery(query), ElementsAre(Pair("to do", "tea&milk=good"), Pair("", "+")));
  // Empty fields are dropped, a repeated name stays as often as it came, and only the first "="
  // cuts, so the last value is "1=2".
  EXPECT_THAT(ReadQuery("&a&&a=&a=1=2"), ElementsAre(Pair("a", Text()), Pair("a", ""), Pair("a", "1=2")));
}

TEST(QueryTest, StandsBehindWhatTheAddressAsksAlready) {
  EXPECT_EQ(WithQuery("http://veltro", "a=1"), "http://veltro?a=1");
  EXPECT_EQ(WithQuery("http://veltro?b", "a=1"), "http://veltro?b&a=1");
  EXPECT_EQ(WithQuery("http://veltro?b&", "a=1"), "http://veltro?b&a=1");
  EXPECT_EQ(WithQuery("http://veltro", ""), "http://veltro");
}

}  // namespace
}  // namespace Veltro
