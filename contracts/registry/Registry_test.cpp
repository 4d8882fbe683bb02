/*
 * Pins down what callers of the readers rely on: which failures are reported and with what text,
 * where an error may stand in an answer, what counts as a list item, and how date texts become
 * UTC. Several tests reuse one variable over successive reads, so their steps build on each other
 * and their order matters.
 */
#include "contracts/registry/Registry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "contracts/player/Player.h"
#include "contracts/registry/Errors.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

KeptJson Json(const char* text) { return KeptJson::Parse(text); }

TEST(RegistryTest, ReadsRecordsByTheirInterfaceAndTellsWhatIsWrong) {
  EXPECT_EQ(Factory<IPlayer>::Parse(*Json(R"({"balance": 5})"))->Balance, 5);
  EXPECT_EQ(Factory<Player>::Parse(*Json(R"({"balance": 5})"))->Balance, 5);

  Ref<const ParseException> exception;
  // Can't be read as a player, and carries a text that may appear in Json but not in the message.
  const auto broken = Json(R"({"api_token": "secret"})");
  EXPECT_FALSE(Factory<IPlayer>::Parse(*broken, exception));
  EXPECT_THAT(exception->what(), HasSubstr("Unable to parse data contract of type: IPlayer with "));
  EXPECT_THAT(FullText(*exception), testing::Not(HasSubstr("secret")));
  // Json is the compact form: the space after the colon is gone.
  EXPECT_EQ(exception->Json, R"({"api_token":"secret"})");

  std::string told;
  Registry::DataContractsErrors.Add(
      [&](const Failure&, const std::string& type, const std::string&) { told = type; });
  EXPECT_FALSE(Factory<IPlayer>::Parse(*broken));
  EXPECT_EQ(told, "IPlayer");

  EXPECT_FALSE(Factory<IPlayer>::Parse({}, exception));  // nothing to read is no failure
  EXPECT_FALSE(exception);
  // This type has no registered parser, so the lookup fails before the content matters.
  EXPECT_FALSE(Factory<IPlayerExperience>::Parse(*broken, exception));
  EXPECT_THAT(exception->what(), HasSubstr("No parser registered for type"));
  // Having a parser doesn't make a type creatable: makers are registered separately.
  EXPECT_FALSE(Factory<IPlayer>::CreateType());
}

TEST(RegistryTest, AnAnswerMayCarryAnErrorInEitherPlace) {
  struct Answer : ErrorableData {};
  const auto error = [](const char* text) { return ToObject<Answer>(*Json(text))->Error; };
  EXPECT_EQ(error(R"({"error": {"code": 7}})")->Code, 7);
  EXPECT_EQ(error(R"({"message": "closed"})")->Message, "closed");
  // Once "error" is there, "message" isn't looked at, even if the error is empty and so counts as
  // none.
  EXPECT_FALSE(error(R"({"error": {}, "message": "not this one"})"));

  EXPECT_TRUE(Factory<IGeotrackingData>::Parse(*Json("{}")));
  EXPECT_FALSE(Factory<IGeotrackingData>::Parse(*Json(R"({"any": 1})")));
}

TEST(ReadingTest, ListsDifferInWhatTheyTakeForItems) {
  const auto json = Json(R"({"xps": [{"xp": 1, "level": 2}, null], "object": {"a": {"xp": 3, "level": 4}}})");
  List<Ref<IPlayerExperience>> list;
  // Items passes over the null entry, which leaves one item of two.
  Items<PlayerExperience>(*json, "xps", list);
  EXPECT_EQ(list->size(), 1);
  // Items takes arrays only, and for an object it resets the list to none instead of keeping the
  // item read before.
  Items<PlayerExperience>(*json, "object", list);
  EXPECT_FALSE(list);

  // EachItem takes the values of an object too, here the one under "a".
  EachItem<PlayerExperience>(*json, "object", list);
  EXPECT_EQ(list->front()->Level, 4);
  EXPECT_THROW(EachItem<PlayerExperience>(*json, "xps", list), JsonException);  // null lacks its keys
  // By default an absent key leaves the list as it was; Empties gives an empty list, and Fails
  // throws.
  EachItem<PlayerExperience>(*json, "absent", list);
  EXPECT_EQ(list->size(), 1);
  EachItem<PlayerExperience>(*json, "absent", list, Absent::Empties);
  EXPECT_TRUE(list->empty());
  EXPECT_THROW(EachItem<PlayerExperience>(*json, "absent", list, Absent::Fails), JsonException);
}

TEST(ReadingTest, TextDatesAreUtcWhateverTheDevice) {
  TestClock clock;
  clock.SetUtcOffset(TimeSpan::FromHours(2));
  std::vector<std::string> warnings;
  DataContracts::Logger::Warn.Add(
      [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto read = [](const char* text) { return ToDateTime(*Json(text)).UniversalText(); };
  EXPECT_EQ(read(R"("2021-03-04T05:06:07Z")"), "2021-03-04 05:06:07Z");
  // An hour behind UTC, so 05:06:07 there is 06:06:07 in UTC.
  EXPECT_EQ(read(R"("2021-03-04T05:06:07-01:00")"), "2021-03-04 06:06:07Z");
  // Without a zone the text is taken as device time, two hours ahead here: 05:06:07 becomes
  // 03:06:07.
  EXPECT_EQ(read(R"("2021-03-04 05:06:07")"), "2021-03-04 03:06:07Z");
  // The earliest date isn't shifted by the offset, and gives no warning.
  EXPECT_EQ(read(R"("0001-01-01T00:00:00")"), "0001-01-01 00:00:00Z");  // how some peers write none
  EXPECT_EQ(read(R"("soon")"), "0001-01-01 00:00:00Z");
  EXPECT_THAT(warnings, ElementsAre(R"(Failed to parse: "soon")"));
}

}  // namespace
}  // namespace Veltro
