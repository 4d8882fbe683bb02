#include "sandbox/device/ServiceLog.h"

#include <deque>

#include "base/Clock.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/Redact.h"
#include "sandbox/device/HashMap.h"
#include "sandbox/device/LogFile.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr std::size_t MostLines = 10'000;

std::mutex serviceLogMutex;
std::deque<std::pair<std::string, std::string>> serviceLines;  // the service, and its call
std::unique_ptr<LogFile> serviceFile;

const ProcessState freshServiceLog([] {
  const std::scoped_lock lock(serviceLogMutex);
  serviceLines.clear();
  serviceFile = nullptr;
});

std::string TextOf(const Java::Value& value);

std::string TextOf(const Ref<Java::Object>& object) {
  const auto map = dynamic_pointer_cast<HashMap>(object);
  if (!map) return object ? "object" : "null";
  std::vector<std::string> entries;
  for (const auto& [name, entry] : map->Entries) {
    entries.push_back(Format("\"{0}\": {1}", name, TextOf(entry)));
  }
  return "{" + Join(entries, ", ") + "}";
}

struct ArgumentText {
  std::string operator()(std::monostate) const { return "null"; }
  std::string operator()(const Text& text) const { return text ? '"' + *text + '"' : "null"; }
  std::string operator()(const std::vector<std::string>& texts) const {
    return texts.empty() ? "[]" : "[\"" + Join(texts, "\", \"") + "\"]";
  }
  std::string operator()(const Ref<Java::Object>& object) const { return TextOf(object); }
  std::string operator()(bool is) const { return is ? "true" : "false"; }
  std::string operator()(auto number) const { return Format("{0}", number); }
};

std::string TextOf(const Java::Value& value) { return std::visit(ArgumentText(), value); }

}  // namespace

void ServiceLog::Note(std::string_view service, std::string_view call,
                      std::span<const Java::Value> arguments) {
  std::vector<std::string> texts;
  for (const Java::Value& argument : arguments) texts.push_back(TextOf(argument));
  std::string line = Format("{0}({1})", call, Join(texts, ", "));

  const std::scoped_lock lock(serviceLogMutex);
  if (serviceFile) {
    serviceFile->Append(Redact(Format("{0} {1} {2}", Clock::Current().LocalNow().TimeText(), service, line)));
  }
  serviceLines.emplace_back(service, std::move(line));
  if (serviceLines.size() > MostLines) serviceLines.pop_front();
}

void ServiceLog::SetFile(std::filesystem::path path) {
  const std::scoped_lock lock(serviceLogMutex);
  serviceFile = std::make_unique<LogFile>(std::move(path));
}

std::vector<std::string> ServiceLog::Lines(std::string_view service) {
  const std::scoped_lock lock(serviceLogMutex);
  std::vector<std::string> lines;
  for (const auto& [told, line] : serviceLines) {
    if (service.empty()) {
      lines.push_back(told + " " + line);
    } else if (told == service) {
      lines.push_back(line);
    }
  }
  return lines;
}

std::vector<std::string> ServiceLog::Take(std::string_view service) {
  const std::scoped_lock lock(serviceLogMutex);
  std::vector<std::string> lines;
  std::erase_if(serviceLines, [&](const auto& told) {
    if (told.first != service) return false;
    lines.push_back(told.second);
    return true;
  });
  return lines;
}

}  // namespace Veltro
