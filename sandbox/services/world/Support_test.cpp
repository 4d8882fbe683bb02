/*
 * Makes the help centre's calls, which name the player in the fields of the body, and checks the
 * numbering, the refusals, what a restart leaves and the language.
 */
#include "sandbox/services/world/Support.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::HasSubstr;

TEST_F(BackendTest, TheSupportKeepsWhatPlayersWriteAndNumbersIt) {
  Ask("/api/install", Install);
  const auto write = [this](const std::string& id, const std::string& text, const std::string& player) {
    return Ask("/support/tickets",
               Format(R"({"id": "{0}", "topic": "coins", "text": "{1}", "name": "Ada", "tags": ["veltro"],)"
                      R"( "fields": {"24206226": "{2}", "24161353": "21"} })",
                      id, text, player),
               "application/json");
  };
  EXPECT_EQ(write("a", "My coins are gone", "11"), R"({"number":1})");
  EXPECT_EQ(write("a", "My coins are gone", "11"), R"({"number":1})") << "its answer got lost";
  // The repeated letter took no number, so this is 2 and not 3.
  EXPECT_EQ(write("b", "They are back", "11"), R"({"number":2})");
  EXPECT_THAT(write("c", "", "11"), HasSubstr("LENGTH"));
  // No account has this number, so the letter is refused though its text is fine.
  EXPECT_THAT(write("d", "Who am I?", "77"), HasSubstr("1002"));

  Restart();
  // The lambda returns a copy of the list, taken after the restart, so it shows what was saved.
  const auto tickets =
      backend->Change([](BackendWorld& world) { return world.Keep<SupportCorner>().Tickets; });
  // Neither the repeated letter nor the refused ones have left a ticket.
  ASSERT_EQ(tickets.size(), 2);
  EXPECT_EQ(tickets[0].Text, "My coins are gone");
  EXPECT_EQ(tickets[0].Tags.front(), "veltro");
  EXPECT_EQ(tickets[0].Fields.at("24161353"), "21");
}

TEST_F(BackendTest, TheSupportSpeaksTheLanguageOfTheGame) {
  Ask("/api/install", Install);
  const auto language = [this] {
    return Ask("/support/language", R"({"fields": {"24206226": "11"}})", "application/json");
  };
  EXPECT_EQ(language(), R"({"language":"en"})");
  // The game sets the language here, and the help centre's call, which names none, has to follow
  // it.
  Ask("/api/init", "language=fr&" + Token());
  EXPECT_EQ(language(), R"({"language":"fr"})");
}

}  // namespace
}  // namespace Veltro
