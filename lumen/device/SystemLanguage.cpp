/*
 * Turns a locale name such as de_AT.UTF-8 into a language by searching a table from the top; the
 * first match wins, and without one the result is Unknown.
 */
#include "lumen/device/SystemLanguage.h"

#include <array>
#include <utility>

namespace Lumen {
namespace {

// The first row whose text the locale begins with counts.
constexpr std::pair<std::string_view, SystemLanguage> Languages[] = {
    {"zh_TW", SystemLanguage::ChineseTraditional},
    {"zh_HK", SystemLanguage::ChineseTraditional},
    {"zh_MO", SystemLanguage::ChineseTraditional},
    {"zh_CN", SystemLanguage::ChineseSimplified},
    {"zh_SG", SystemLanguage::ChineseSimplified},
    {"zh", SystemLanguage::Chinese},
    {"af", SystemLanguage::Afrikaans},
    {"ar", SystemLanguage::Arabic},
    {"be", SystemLanguage::Belarusian},
    {"bg", SystemLanguage::Bulgarian},
    {"bs", SystemLanguage::SerboCroatian},
    {"ca", SystemLanguage::Catalan},
    {"cs", SystemLanguage::Czech},
    {"da", SystemLanguage::Danish},
    {"de", SystemLanguage::German},
    {"el", SystemLanguage::Greek},
    {"en", SystemLanguage::English},
    {"es", SystemLanguage::Spanish},
    {"et", SystemLanguage::Estonian},
    {"eu", SystemLanguage::Basque},
    {"fi", SystemLanguage::Finnish},
    {"fo", SystemLanguage::Faroese},
    {"fr", SystemLanguage::French},
    {"he", SystemLanguage::Hebrew},
    {"hr", SystemLanguage::SerboCroatian},
    {"hu", SystemLanguage::Hungarian},
    {"id", SystemLanguage::Indonesian},
    {"is", SystemLanguage::Icelandic},
    {"it", SystemLanguage::Italian},
    {"ja", SystemLanguage::Japanese},
    {"ko", SystemLanguage::Korean},
    {"lt", SystemLanguage::Lithuanian},
    {"lv", SystemLanguage::Latvian},
    {"nb", SystemLanguage::Norwegian},
    {"nl", SystemLanguage::Dutch},
    {"nn", SystemLanguage::Norwegian},
    {"no", SystemLanguage::Norwegian},
    {"pl", SystemLanguage::Polish},
    {"pt", SystemLanguage::Portuguese},
    {"ro", SystemLanguage::Romanian},
    {"ru", SystemLanguage::Russian},
    {"sh", SystemLanguage::SerboCroatian},
    {"sk", SystemLanguage::Slovak},
    {"sl", SystemLanguage::Slovenian},
    {"sr", SystemLanguage::SerboCroatian},
    {"sv", SystemLanguage::Swedish},
    {"th", SystemLanguage::Thai},
    {"tr", SystemLanguage::Turkish},
    {"uk", SystemLanguage::Ukrainian},
    {"vi", SystemLanguage::Vietnamese},
};

}  // namespace

SystemLanguage LanguageOfLocale(std::string_view locale) {
  // Cuts the name before its region, encoding or modifier, so de_AT.UTF-8 gives de. A name without
  // these marks is kept whole, and an empty one matches no row.
  const std::string_view language = locale.substr(0, locale.find_first_of("_.@"));
  for (const auto& [text, value] : Languages) {
    // A row of two letters must equal the language part, so fil doesn't become Finnish through fi.
    // Longer rows include a region and are compared with the start of the whole locale:
    // zh_TW.UTF-8 meets zh_TW. They have to stand above plain zh, which would otherwise match
    // first, since zh_TW is cut to zh as well. A region without a row, as in zh_MY, goes on to zh
    // and gives Chinese.
    if (text == language || (text.size() > 2 && locale.starts_with(text))) return value;
  }
  return SystemLanguage::Unknown;
}

}  // namespace Lumen
