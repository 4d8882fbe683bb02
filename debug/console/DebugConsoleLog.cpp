/*
 * Keeps the latest log lines in a bounded queue and turns a list of them into a web page. Writers
 * and readers share one mutex. Readers take copies away, so a page is built without holding up the
 * threads that log.
 */
#include "debug/console/DebugConsoleLog.h"

#include "base/Base64.h"
#include "base/Markup.h"

namespace Veltro {
namespace {

constexpr const char* Head = R"(<!DOCTYPE html>
<meta charset="utf-8">
<title>Log</title>
<style>
body { background: #16161c; color: #d8d8e4; font: 14px monospace }
p { margin: 0; white-space: pre-wrap; overflow-wrap: anywhere }
img { max-width: 100% }
.warning { color: #ffd84a }
.error { color: #ff7a70 }
</style>
)";

std::string_view ClassOf(Lumen::LogKind kind) {
  if (kind == Lumen::LogKind::Log) return "";
  return kind == Lumen::LogKind::Warning ? " class=\"warning\"" : " class=\"error\"";
}

}  // namespace

void DebugConsoleLog::Add(std::string text, Lumen::LogKind kind) {
  const std::scoped_lock lock(mutex_);
  // The number is given under the same lock as the insertion, so numbers rise without gaps from 0,
  // in queue order.
  lines_.push_back({std::move(text), kind, count_++});
  if (lines_.size() > Capacity) lines_.pop_front();
}

std::int64_t DebugConsoleLog::Count() const {
  const std::scoped_lock lock(mutex_);
  return count_;
}

std::vector<DebugConsoleLog::Line> DebugConsoleLog::Lines() const {
  const std::scoped_lock lock(mutex_);
  return {lines_.begin(), lines_.end()};
}

std::string DebugConsoleLog::ToHtml(const std::vector<Line>& lines, std::string_view picture) {
  std::string html = Head;
  if (!picture.empty()) {
    html.append("<img src=\"data:image/png;base64,").append(ToBase64(picture)).append("\">\n");
  }
  for (const Line& line : lines) {
    html.append("<p").append(ClassOf(line.Kind)).append(">").append(EscapeMarkup(line.Text)).append("</p>\n");
  }
  return html;
}

}  // namespace Veltro
