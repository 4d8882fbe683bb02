/*
 * Keeps a map of texts and integers in memory and mirrors it to preferences.json in the persistent
 * folder. Getters, setters and Delete go through Current, which reads the file on first use and
 * again once the folder has changed; what wasn't saved by then is lost. Save writes the whole map
 * back.
 */
#include "lumen/device/Preferences.h"

#include <filesystem>
#include <map>
#include <string>
#include <variant>

#include "base/Json.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"

namespace Lumen {
namespace {

using Values = std::map<std::string, std::variant<std::string, std::int32_t>, std::less<>>;

struct {
  std::filesystem::path file;  // that was read; none yet
  Values values;
} kept;

const Veltro::ProcessState freshPreferences([] { kept = {}; });

Values Parse(std::string_view text) {
  Values values;
  const auto document = Veltro::KeptJson::Parse(text);
  for (const auto& [key, value] : document->EachMember()) {
    if (value.IsString()) {
      values.emplace(key, value.AsString());
    } else {
      // A std::exception from here reaches Read, which then sets the whole file aside, not just
      // this member.
      values.emplace(key, value.AsInt());
    }
  }
  return values;
}

// A file that the system won't let us read may be whole, so it stays where it is and the caller is told.
Values Read(const std::filesystem::path& file) {
  if (!exists(file)) return {};
  const std::string text = Files::Read(file);
  try {
    return Parse(text);
  } catch (const std::exception&) {
    Files::MoveAside(file);
    return {};
  }
}

Values& Current() {
  const std::filesystem::path file = App::Paths().Persistent / "preferences.json";
  // Read runs before the assignment. If it throws, kept still names the old file, so the next call
  // tries again instead of starting with an empty map that Save would write over the file.
  if (kept.file != file) kept = {file, Read(file)};
  return kept.values;
}

template <class T>
std::optional<T> Get(std::string_view key) {
  const Values& values = Current();
  const auto found = values.find(key);
  const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? std::optional(*value) : std::nullopt;
}

// The file holds valid text only, or nobody could read it again.
std::string Clean(std::string_view text) { return Veltro::ToUtf8(Veltro::ToUtf16(text)); }

}  // namespace

Veltro::Text Preferences::GetText(std::string_view key) { return Get<std::string>(key); }
std::optional<std::int32_t> Preferences::GetInteger(std::string_view key) { return Get<std::int32_t>(key); }

void Preferences::SetText(std::string_view key, std::string_view value) {
  Current()[Clean(key)] = Clean(value);
}
void Preferences::SetInteger(std::string_view key, std::int32_t value) { Current()[Clean(key)] = value; }

void Preferences::Delete(std::string_view key) { Current().erase(std::string(key)); }

void Preferences::Save() {
  Veltro::JsonWriter json(Veltro::JsonWriter::Style::Indented);
  json.BeginObject();
  // Current also sets kept.file, which the lines after the loop rely on.
  for (const auto& [key, value] : Current()) {
    json.Key(key);
    std::visit([&json](const auto& plain) { json.Value(plain); }, value);
  }
  json.EndObject();
  create_directories(kept.file.parent_path());
  Files::Write(kept.file, json.Text());
}

}  // namespace Lumen
