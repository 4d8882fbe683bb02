#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <string_view>

namespace Lumen {

// Asset paths hold these names.
BOOST_DEFINE_FIXED_ENUM_CLASS(SystemLanguage, std::int32_t, Afrikaans, Arabic, Basque, Belarusian, Bulgarian,
                              Catalan, Chinese, ChineseSimplified, ChineseTraditional, Czech, Danish, Dutch,
                              English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian,
                              Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian,
                              Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak,
                              Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Unknown, Vietnamese)

// Of a locale's name, such as "zh_TW.UTF-8".
SystemLanguage LanguageOfLocale(std::string_view locale);

}  // namespace Lumen
