/*
 * Reads a text table into a map and translates keys with it. Load empties the map and asks
 * LoadLocale for a promise, whose outcome goes to OnLocaleLoadComplete or OnLocaleLoadFailed.
 * TranslateKey looks the key up with FindText, lets Fill put in the arguments, each formatted by
 * Written, and turns written line breaks into real ones. The language code is passed on to the
 * user service.
 */
#include "framework/mvp/LocaleModel.h"

#include <algorithm>
#include <optional>

#include "backend/routing/IUserService.h"
#include "core/log/Log.h"
#include "framework/ui/text/GroupedText.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/TextFile.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro::Framework {
namespace {

// In {0:N0} the digits of a number stand in groups, in {0:00} there are two at least. Other formats are
// ignored.
std::string Written(const std::string& argument, std::string_view format) {
  if (format != ":N0" && format != ":00") return argument;
  const auto number = ParseInteger(argument);
  // Only a number in its plain form is rewritten, so "+500" stays as it is.
  if (!number || argument != NumberText(*number)) return argument;
  return format == ":N0" ? GroupedText(*number) : TwoDigits(*number);
}

// Puts the arguments in their places, such as {0} or {1,-5}. None when a brace is neither doubled nor belongs
// to a place.
std::optional<std::string> Fill(std::string_view text, std::span<const std::string> arguments) {
  std::string filled;
  for (std::size_t at; (at = text.find_first_of("{}")) != text.npos;) {
    const char brace = text[at];
    filled += text.substr(0, at);
    text.remove_prefix(at + 1);
    // In "{{{0}}}" the first pair gives "{", then {0} is filled, and the last pair gives "}".
    if (text.starts_with(brace)) {
      filled += brace;
      text.remove_prefix(1);
      continue;
    }
    const std::size_t end = text.find_first_of("{}");
    if (brace == '}' || end == text.npos || text[end] == '{') return {};
    // The colon may lie beyond this place, as in "{0}:{1}", so the nearer of the two ends it.
    const std::string_view place = text.substr(0, std::min(end, text.find(':')));
    if (place.empty() || place.find_first_not_of("0123456789,-") != place.npos) return {};
    const std::string_view format = text.substr(place.size(), end - place.size());
    std::vector<std::string> written;
    for (const std::string& argument : arguments) written.push_back(Written(argument, format));
    // The format is applied already and left out here; the width comes after it. With 0, {2,3:00}
    // gives "00" and then " 00".
    filled += FormatWith("{" + std::string(place) + "}", written);
    text.remove_prefix(end + 1);
  }
  return filled.append(text);
}

}  // namespace

void LocaleModel::Load(std::string_view path) {
  // Comes first, so that a failed load leaves no entries of the former table.
  Unload();
  LoadLocale(path)
      ->Then(this, &LocaleModel::OnLocaleLoadComplete)
      ->Fail(this, &LocaleModel::OnLocaleLoadFailed);
}

Ref<DisposablePromise<std::string>> LocaleModel::LoadLocale(std::string_view path) {
  const auto promise = DisposablePromise<std::string>::Make();
  // The promise is settled before it is returned, so Load relies on handlers being called even
  // when they are added afterwards.
  if (const auto file = Lumen::Resources::Load<Lumen::TextFile>(path)) {
    promise->Dispatch(file->Content());
  } else {
    promise->ReportFail(MakeFailure<Exception>(std::string(path)));
  }
  return promise;
}

void LocaleModel::OnLocaleLoadComplete(const std::string& contents) {
  for (std::string_view line : Split(contents, '\n')) {
    if (line.ends_with('\r')) line.remove_suffix(1);
    const auto parts = Split(line, '=');
    // A line needs exactly one "=": "B==" has three parts and is skipped. emplace keeps the first
    // text of a repeated key. Spaces aren't trimmed.
    if (parts.size() == 2) locale_.emplace(parts[0], parts[1]);
  }
}

void LocaleModel::OnLocaleLoadFailed(const Failure& error) {
  Log::Warn(this, "File missing: {0}", error->what());
}

std::string LocaleModel::LanguageCode() const { return VeltroContext()->User()->LanguageCode(); }
void LocaleModel::SetLanguageCode(std::string code) {
  VeltroContext()->User()->SetLanguageCode(std::move(code));
}

std::string LocaleModel::TranslateKey(const Text& key, std::span<const std::string> arguments) const {
  const std::string* text = key && !key->empty() ? FindText(*key) : nullptr;
  if (!text) return "[" + key.value_or("") + "]";

  std::optional<std::string> filled;
  // Without arguments Fill is skipped, so doubled braces stay doubled too.
  if (!arguments.empty()) {
    filled = Fill(*text, arguments);
    if (!filled) Log::Warn(this, "The text of {0} has braces that are no placeholder: {1}", *key, *text);
  }
  // A text that can't be filled is shown as it was written. Coming last, this also replaces a
  // written "\n" within an argument.
  return Replace(filled.value_or(*text), "\\n", "\n");
}

const std::string* LocaleModel::FindText(const std::string& key) const {
  const auto text = locale_.find(key);
  return text == locale_.end() ? nullptr : &text->second;
}

}  // namespace Veltro::Framework
