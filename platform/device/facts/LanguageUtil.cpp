#include "platform/device/facts/LanguageUtil.h"

#include <algorithm>

#include "base/WireNames.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

using enum Lumen::SystemLanguage;

constexpr auto Codes = NamesOf<Lumen::SystemLanguage>({{Afrikaans, "af"},
                                                       {Arabic, "ar"},
                                                       {Basque, "eu"},
                                                       {Belarusian, "be"},
                                                       {Bulgarian, "bg"},
                                                       {Catalan, "ca"},
                                                       {Chinese, "zh"},
                                                       {ChineseSimplified, "zh-cn"},
                                                       {ChineseTraditional, "zh-tw"},
                                                       {Czech, "cs"},
                                                       {Danish, "da"},
                                                       {Dutch, "nl"},
                                                       {English, "en-us"},
                                                       {Estonian, "et"},
                                                       {Faroese, "fo"},
                                                       {Finnish, "fi"},
                                                       {French, "fr"},
                                                       {German, "de"},
                                                       {Greek, "el"},
                                                       {Hebrew, "he"},
                                                       {Hungarian, "hu"},
                                                       {Icelandic, "is"},
                                                       {Indonesian, "id"},
                                                       {Italian, "it"},
                                                       {Japanese, "ja"},
                                                       {Korean, "ko"},
                                                       {Latvian, "lv"},
                                                       {Lithuanian, "lt"},
                                                       {Norwegian, "no"},
                                                       {Polish, "pl"},
                                                       {Portuguese, "pt"},
                                                       {Romanian, "ro"},
                                                       {Russian, "ru"},
                                                       {SerboCroatian, "sh"},
                                                       {Slovak, "sk"},
                                                       {Slovenian, "sl"},
                                                       {Spanish, "es"},
                                                       {Swedish, "sv"},
                                                       {Thai, "th"},
                                                       {Turkish, "tr"},
                                                       {Ukrainian, "uk"},
                                                       {Unknown, ""},
                                                       {Vietnamese, "vi"}});

}  // namespace

std::string LanguageUtil::GetIETFLangCode(Lumen::SystemLanguage language) {
  const std::string_view code = Codes.Text(language);
  return std::string(code.empty() ? Codes.Text(English) : code);
}

std::string LanguageUtil::GetIETFSystemLanguage() { return GetIETFLangCode(Lumen::App::Language()); }

Lumen::SystemLanguage LanguageUtil::GetSystemLanguage(const Text& code) {
  if (const auto language = code ? Codes.Find(*code) : std::nullopt) return *language;
  Log::Warn(nullptr, "Could not find language with code {0}. Defaulting to english.", code);
  return English;
}

}  // namespace Veltro
