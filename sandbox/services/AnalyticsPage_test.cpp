/*
 * Sends events as the app would and checks the page made of them: their order, that markup in them
 * is escaped, and that unreadable ones do no harm.
 */
#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

class AnalyticsPageTest : public BackendTest {
 protected:
  void Send(const std::string& events) { Ask("/api/log_events", Token() + "&events=" + EscapeUrl(events)); }
};

TEST_F(AnalyticsPageTest, ShowsTheLatestEventsFirstAndRunsNoneOfThem) {
  Ask("/api/install", Install);
  Send(
      R"({"timestamp":"2021-03-04 05:06:08Z","action_type":"error","item_id":"<script>&","arg_success":false})");
  Send(R"({"timestamp":"2021-03-04 05:06:07Z","action_type":"transition","argument_new_value":5000})");
  Send("{torn");
  Send("[]");
  const std::string page = TestClient(server.Port()).Ask(Get("/analytics"));
  EXPECT_THAT(page, AllOf(HasSubstr("text/html"), HasSubstr("<td>5000"), HasSubstr("<td>success: false"),
                          HasSubstr("&lt;script&gt;&amp;"), Not(HasSubstr("<script"))));
  // The error arrived first but is a second younger by its own time. Going by arrival alone would
  // put the transition on top.
  EXPECT_LT(page.find("<td>error"), page.find("<td>transition"));
}

}  // namespace
}  // namespace Veltro
