/*
 * Turns the recorded calls to "/api/log_events" into an HTML table, anew for each visit to
 * "/analytics". Page gets the events from NewestFirst, which parses and sorts them, and RowOf
 * writes a line for each. Nothing is stored here, so the page shows just what the server still
 * remembers.
 */
#include "sandbox/services/AnalyticsPage.h"

#include <algorithm>
#include <ranges>

#include "base/Format.h"
#include "base/Markup.h"

namespace Veltro {
namespace {

constexpr std::pair<const char*, const char*> Columns[] = {
    {"Time", "timestamp"},         {"Location", "location"},
    {"Action", "action_type"},     {"Item type", "item_type"},
    {"Item", "item_id"},           {"Argument", "argument_type"},
    {"Change", "argument_change"}, {"New value", "argument_new_value"}};

// What the event tells beside the columns.
std::string MoreOf(const JsonValue& event) {
  std::vector<std::string> more;
  for (const auto& [name, value] : event.EachMember()) {
    // "arg_success" becomes "success: false", say. Names such as "argument_type" do not begin this
    // way, so the columns are not repeated here.
    if (name.starts_with("arg_")) more.push_back(Format("{0}: {1}", name.substr(4), value.AsText()));
  }
  return Join(more, ", ");
}

std::string RowOf(const JsonValue& event) {
  std::string row = "<tr>";
  const auto add = [&row](std::string text) { row += "<td>" + EscapeMarkup(std::move(text)); };
  for (const auto& [_, member] : Columns) add(event.TextOf(member));
  add(MoreOf(event));
  return row + "\n";
}

// By their own time, since calls overtake one another.
std::vector<KeptJson> NewestFirst(const std::vector<ServerRequest>& requests) {
  std::vector<KeptJson> events;
  // Backwards, so that among events with equal times the stable sort leaves the later arrival
  // first.
  for (const ServerRequest& request : requests | std::views::reverse) {
    try {
      const KeptJson event = KeptJson::Parse(request.Field("events").value_or(""));
      if (event->IsObject()) events.push_back(event);
    } catch (const Exception&) {
      // Nobody but the app has to send what can be read.
    }
  }
  // Times are compared as text, which gives the right order as long as they share one format from
  // year to second: "05:06:08Z" comes before "05:06:07Z" here.
  std::ranges::stable_sort(events, std::greater(),
                           [](const KeptJson& event) { return event->TextOf("timestamp"); });
  return events;
}

std::string Page(const std::vector<ServerRequest>& requests) {
  std::string page =
      "<!doctype html><meta charset=\"utf-8\"><title>Analytics</title>"
      "<style>body{font:14px sans-serif}td,th{padding:2px 12px 2px 0;text-align:left}</style>\n<table><tr>";
  for (const auto& [title, _] : Columns) page += Format("<th>{0}", title);
  page += "<th>More\n";
  for (const KeptJson& event : NewestFirst(requests)) page += RowOf(*event);
  return page + "</table>\n";
}

}  // namespace

void ServeAnalyticsPage(Server& server) {
  server.Serve("/analytics", [&server](const ServerRequest&) {
    return ServerAnswer{.Body = Page(server.Requests("/api/log_events")),
                        .Headers = {{"Content-Type", "text/html; charset=utf-8"}}};
  });
}

}  // namespace Veltro
