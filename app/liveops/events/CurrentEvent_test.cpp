/*
 * Checks the records, the client and the push messages of the live-operations server. Records are
 * read from JSON and compared after being written again; the client talks to a local server, which
 * shows the request that really went out. The last test shows how forgiving the push messages are
 * where the records are strict.
 */
#include "app/liveops/events/CurrentEvent.h"

#include <gtest/gtest.h>

#include "app/liveops/events/CurrentEventApi.h"
#include "app/liveops/events/LiveOpsMessages.h"
#include "backend/transport/RestConnectionFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

// Parses and converts in one go; a value that does not fit throws out of here, as the try block
// below relies on.
template <class T>
Ref<T> Read(const char* json) {
  return ToObject<T>(*KeptJson::Parse(json));
}

TEST(CurrentEventTest, KeepsWhatIsSet) {
  EXPECT_EQ(Read<LiveOps::CurrentEvent>("{}")->ToJson(), "{}");
  EXPECT_EQ(Read<LiveOps::CurrentEvent>(R"({"events":{},"ws_channel":null})")->ToJson(), R"({"events":{}})");
  // The keys are out of order here, while the text written below follows the order of the Write
  // methods. The amount is beyond 32 bits, false and 0 must survive as set values, and null must
  // vanish.
  const auto current = Read<LiveOps::CurrentEvent>(
      R"({"ws_channel":{"url":"a"},"faye":{"secureUrl":"b","channel":"c"},"events":{"active_events":[)"
      R"({"end_date":0,"id":7,"status":"in_progress","tags":["x","y"],"first_open":false,)"
      R"("balance":{"amount":5000000000,"max_limit":null},"progress":{"percent":12.5}},{"end_date":null}]}})");
  const auto& events = *current->Events->ActiveEvents;
  EXPECT_EQ(events[0]->EndDate, DateTime::FromUnixSeconds(0));
  EXPECT_EQ(events[1]->EndDate, std::nullopt);
  EXPECT_EQ(current->ToString(),
            R"({"events":{"active_events":[{"id":7,"status":"in_progress","first_open":false,)"
            R"("end_date":621355968000000000,"tags":["x","y"],"balance":{"amount":5000000000},)"
            R"("progress":{"percent":12.5}},{}]},"faye":{"secureUrl":"b","channel":"c"},)"
            R"("ws_channel":{"url":"a"}})");
  try {
    Read<LiveOps::CurrentEvent>(R"({"events":{"active_events":[{"id":1},{"status":"paused"}]}})");
    FAIL();
  } catch (const Exception& exception) {
    EXPECT_STREQ(exception.what(), "Unsupported string paused");
  }
}

TEST(CurrentEventTest, IsAskedForByThePlayer) {
  Server server;
  server.Serve("/liveops/events/current",
               [](const ServerRequest&) { return ServerAnswer{.Body = R"({"events":{}})"}; });
  CurrentEventApi api(MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
  std::string told;
  const auto ask = [&](const Text& token, const Text& account, const Text& version) {
    told = "";
    // Set again for every call because GetCurrentEvent cuts the final slash off Host.
    api.Host = server.Url("/liveops/");
    api.GetCurrentEvent(token, account, version, MakeList<std::string>({"a", "b"}))
        ->Then([&](const Ref<LiveOps::ICurrentEvent>& event) { told = event->ToJson(); })
        ->Fail([&](const Failure& why) { told = why->what(); });
    Lumen::StepUntil([&] { return !told.empty(); });
    return told;
  };
  const auto missing = [](const std::string& name) {
    return "Missing required parameter '" + name + "' when calling GetCurrentEvent";
  };
  EXPECT_EQ(ask({}, {}, {}), missing("token"));
  EXPECT_EQ(ask("t", {}, {}), missing("gameAccountId"));
  EXPECT_EQ(ask("t", "21", {}), missing("version"));
  EXPECT_EQ(ask("t&", "21", "1.0"), R"({"events":{}})");
  const auto requests = server.Requests("/liveops/events/current", 1);
  ASSERT_EQ(requests.size(), 1);
  // Of four calls only the complete one reached the server. The & in the token must be escaped to
  // %26, or it would start a new parameter; tags repeats its key for each value, with the brackets
  // [] as %5B%5D.
  EXPECT_EQ(
      requests[0].Method + " " + requests[0].Target,
      "GET /liveops/events/current?token=t%26&game_account_id=21&version=1.0&tags%5B%5D=a&tags%5B%5D=b");
}

TEST(LiveOpsMessagesTest, TakeWhatIsUsable) {
  const auto progress = Read<LiveOpsEventProgressMessage>(
      R"({"event":"liveops_event_progress","timestamp":"2025-12-30T18:00:00Z",)"
      R"("liveops_event":{"id":"2921","internal_name":"harbour_festival","progress":{"percent":40}}})");
  EXPECT_EQ(progress->EventName, "liveops_event_progress");
  EXPECT_EQ(progress->Timestamp, DateTime::Of(2025, 12, 30, 18));
  EXPECT_EQ(progress->LiveOpsEvent->Id, "2921");
  EXPECT_EQ(progress->LiveOpsEvent->InternalName, "harbour_festival");
  EXPECT_EQ(progress->LiveOpsEvent->Progress->Percent, 40);

  // Unusable values do not throw here: soon becomes the default date, many becomes 0, and a
  // balance with an object for its amount or a progress that is a number is left out. The number 7
  // turns into text and the text 3 into a number.
  const auto update = Read<LiveOpsEventUpdateMessage>(
      R"({"timestamp":"soon","liveops_event":{"id":7,"uncollected_rewards":"3","unseen_collectibles":"many",)"
      R"("balance":{"amount":{}},"progress":1}})");
  EXPECT_EQ(update->Timestamp, DateTime());
  EXPECT_EQ(update->LiveOpsEvent->Id, "7");
  EXPECT_EQ(update->LiveOpsEvent->UncollectedRewards, 3);
  EXPECT_EQ(update->LiveOpsEvent->UnseenCollectibles, 0);
  EXPECT_FALSE(update->LiveOpsEvent->Balance);
  EXPECT_FALSE(update->LiveOpsEvent->Progress);
  // Without liveops_event the reference is null, so whoever handles the message must test it.
  EXPECT_FALSE(Read<LiveOpsEventUpdateMessage>("{}")->LiveOpsEvent);
}

}  // namespace
}  // namespace Veltro
