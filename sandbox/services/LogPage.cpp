/*
 * Keeps posted texts in memory by title and shows them all on one page. The handler that the
 * server holds owns them, so they last as long as it does.
 */
#include "sandbox/services/LogPage.h"

#include <map>
#include <mutex>

#include "base/Format.h"
#include "base/Markup.h"
#include "sandbox/services/HousePage.h"

namespace Veltro {
namespace {

struct Logs {
  ServerAnswer Answer(const ServerRequest& request);

  // Guards the texts, since a post may come while a page is being built.
  std::mutex mutex;
  std::map<std::string, std::string> texts;  // by title
};

ServerAnswer Logs::Answer(const ServerRequest& request) {
  const std::scoped_lock lock(mutex);
  if (request.Method == "POST") {  // without a title somebody only asks whether there is a server
    // A later post with the same title replaces the earlier text.
    if (const Text title = request.Field("title")) texts[*title] = request.Body;
    return {};
  }
  std::string content;
  for (const auto& [title, text] : texts) {
    // Both come from requests, and HousePage puts content in unescaped.
    content += Format("<h2>{0}</h2>\n<pre>{1}</pre>\n", EscapeMarkup(title), EscapeMarkup(text));
  }
  return HousePage("Logs", content.empty() ? "<p>There are none yet.</p>\n" : content);
}

}  // namespace

void ServeLogPage(Server& server) {
  server.Serve("/logger/logger.php", [logs = std::make_shared<Logs>()](const ServerRequest& request) {
    return logs->Answer(request);
  });
}

}  // namespace Veltro
