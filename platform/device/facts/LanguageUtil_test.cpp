#include "platform/device/facts/LanguageUtil.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

using enum Lumen::SystemLanguage;

TEST(LanguageUtilTest, EnglishStandsInForWhatHasNoCode) {
  EXPECT_EQ(LanguageUtil::GetIETFLangCode(ChineseSimplified), "zh-cn");
  EXPECT_EQ(LanguageUtil::GetIETFLangCode(Unknown), "en-us");
  EXPECT_EQ(LanguageUtil::GetIETFLangCode(static_cast<Lumen::SystemLanguage>(99)), "en-us");

  EXPECT_EQ(LanguageUtil::GetSystemLanguage("zh-cn"), ChineseSimplified);
  EXPECT_EQ(LanguageUtil::GetSystemLanguage(""), Unknown);
  for (const Text& strange : {Text("en"), Text("ZH-CN"), Text()}) {
    EXPECT_EQ(LanguageUtil::GetSystemLanguage(strange), English);
  }
}

TEST(LanguageUtilTest, EveryLanguageHasItsCode) {
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<Lumen::SystemLanguage>>([](auto language) {
    if (language.value == Unknown) return;
    EXPECT_EQ(LanguageUtil::GetSystemLanguage(LanguageUtil::GetIETFLangCode(language.value)), language.value)
        << language.name;
  });
}

}  // namespace
}  // namespace Veltro
