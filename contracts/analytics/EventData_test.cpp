/*
 * Tests the text that events are written as, what survives when an event is read a second time,
 * and how a pushed event takes its time, source and reward from JSON. Whole strings are compared,
 * so the order of the members is tested along with their values.
 */
#include "contracts/analytics/EventData.h"

#include <gtest/gtest.h>

#include <limits>

#include "base/Clock.h"
#include "contracts/registry/Registry.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

TEST(EventDataTest, WritesWhatIsSetInAFixedOrder) {
  const auto event = Factory<IEventData>::CreateType();
  EXPECT_EQ(event->ToJson(), "{}");
  event->DeviceOs = "os";
  event->ArgumentNewValue = -3;
  event->Location = "";
  event->ActionType = "say \"hi\"";
  // The 900 milliseconds don't show in the text, which ends at the seconds.
  event->Timestamp = DateTime::Of(2040, 3, 4, 5, 6, 7) + TimeSpan::FromMilliseconds(900);
  event->Argument("first") = true;
  event->Argument("a") = 12;
  // Setting a name again replaces its value but keeps its place before "a".
  event->Argument("first") = "again";
  EXPECT_EQ(event->ToJson(),
            R"({"timestamp":"2040-03-04 05:06:07Z","location":"","action_type":"say \"hi\"",)"
            R"("argument_new_value":-3,"device_os":"os","arg_first":"again","arg_a":12})");
}

TEST(EventDataTest, EachKindOfArgumentHasItsForm) {
  // A float keeps 7 digits, so 16777216 is rounded to 1.677722E+07, while a double keeps 15. The
  // last span is minus 25.5 hours and 50 ticks: one day, 01:30:00 and the fraction .0000050.
  const std::pair<EventArgument, const char*> cases[] = {
      {Text(), "null"},
      {false, "false"},
      {std::numeric_limits<std::int32_t>::min(), "-2147483648"},
      {std::numeric_limits<std::uint64_t>::max(), "18446744073709551615"},
      {0.1F, "0.1"},
      {16777216.0F, "1.677722E+07"},
      {1.0 / 3, "0.333333333333333"},
      {1e20, "1E+20"},
      {123456789012345.0, "123456789012345"},
      {0.00001, "1E-05"},
      {std::numeric_limits<double>::infinity(), "null"},
      {std::numeric_limits<float>::quiet_NaN(), "null"},
      {DateTime::Of(2021, 3, 4), R"("2021-03-04 00:00:00Z")"},
      {TimeSpan::FromSeconds(3723), R"("01:02:03")"},
      {-TimeSpan::FromHours(25.5) - TimeSpan::FromTicks(50), R"("-1.01:30:00.0000050")"},
  };
  for (const auto& [value, text] : cases) {
    EventData event;
    event.Argument("x") = value;
    EXPECT_EQ(event.ToJson(), std::string(R"({"arg_x":)") + text + "}");
  }
}

TEST(EventDataTest, ReadingClearsAllButNetworkAndDevice) {
  TestClock clock;
  // The offset would show as two hours' difference if the times were taken as local.
  clock.SetUtcOffset(TimeSpan::FromHours(2));
  EventData event;
  event.Location = event.Network = "before";
  event.ArgumentChange = 5;
  event.Argument("level") = 12;
  event.Argument("old") = 1;
  // "arg" lacks the underscore and is ignored, whereas "arg_" is an argument with an empty name.
  event.Read(
      *KeptJson::Parse(R"({"timestamp": "2021-03-04 05:06:07Z", "arg_level": 13, "arg_": "", "arg": 1})"));
  EXPECT_EQ(event.ToJson(), R"({"timestamp":"2021-03-04 05:06:07Z","network":"before",)"
                            R"("arg_level":"13","arg_old":1,"arg_":""})");
  event.Read(*KeptJson::Parse(R"({"timestamp": 90})"));
  EXPECT_EQ(event.Timestamp, DateTime::Of(1970, 1, 1, 0, 1, 30));
}

TEST(EventActionTriggeredTest, CarriesTheReward) {
  const auto event = Factory<IEventActionTriggered>::Parse(*KeptJson::Parse(
      R"({"timestamp": "2021-03-04T05:06:07+01:00", "source": "crm", "reward": {"type": "gems", "value": 5}})"));
  EXPECT_EQ(event->Timestamp, DateTime::Of(2021, 3, 4, 4, 6, 7));
  EXPECT_EQ(event->Source, RewardSourceType::Crm);
  EXPECT_EQ(event->CollectedReward->Type, RewardType::Gems);
}

}  // namespace
}  // namespace Veltro
