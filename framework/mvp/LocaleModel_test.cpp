/*
 * Tests LocaleModel inside a real locator, with its table packed into a bundle in the packaged
 * folder. The first request for the model creates it and makes it load "Locale", so the bundle has
 * to be written before that. Warnings go to a buffered log target, where the tests read them.
 */
#include "framework/mvp/LocaleModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/TestUser.h"
#include "core/log/LogTargets.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro::Framework {
namespace {

using testing::HasSubstr;

class LocaleModelTest : public testing::Test {
 protected:
  class Models : public ModelLocator {
    void CreateModels() override { AddModel<LocaleModel>(); }
  };

  LocaleModelTest() {
    create_directories(Lumen::App::Paths().Packaged);
    Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  }

  // Call it once a test: the write must come before the first Get, and a later one would find the
  // table loaded already.
  Lumen::Handle<ILocaleModel> WithTexts(std::string table) {
    Lumen::Files::Write(Lumen::App::Paths().Packaged / "resources",
                        Lumen::Bundle::Pack({{"Resources/Locale.txt", std::move(table)}}));
    return models->Get<ILocaleModel>();
  }
  // Needs at least one logged line, as it takes the front of the buffer unchecked.
  static std::string LastLine() { return BufferedLogTarget::Buffer().front(); }

  const Lumen::TestFolders folders;
  Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

TEST_F(LocaleModelTest, ReadsAnEntryALineAndTheFirstOneOfAKeyCounts) {
  // "A" loses its carriage return and keeps its first text. "B==" and "C" don't split into two
  // parts and are skipped. The spaces around D belong to key and text, and "F" has an empty text,
  // which isn't a missing one.
  const auto locale = WithTexts("A=one\r\nA=two\n\nB==\nC\n D = x \r\nE=up\\ndown\nF=");
  struct Case {
    std::string key, text;
  };
  for (const auto& [key, text] : {Case{"A", "one"},
                                  {"B", "[B]"},
                                  {"C", "[C]"},
                                  {" D ", " x "},
                                  {"E", "up\ndown"},
                                  {"F", ""},
                                  {"", "[]"}}) {
    EXPECT_EQ(locale->Translate(key), text);
  }
  EXPECT_EQ(locale->Translate(Text()), "[]");

  // Load empties the table before it looks for the file, so "A" is gone as well.
  locale->Load("Nowhere");
  EXPECT_EQ(locale->Translate("A"), "[A]");
  EXPECT_THAT(LastLine(), HasSubstr("[W][LocaleModel] File missing: Nowhere"));
}

TEST_F(LocaleModelTest, PutsArgumentsIntoTheText) {
  const auto locale = WithTexts(
      "WIN={0} wins {1}\n"
      "SET={{{0}}}\n"
      "COINS={0:N0} coins of {0,8:N0} {1:D2} {2:N0}\n"
      "TIME={0:00}:{1:00}:{2,3:00}\n"
      "OPEN={0} {wins\n"
      "CLOSED={0} }1\n");
  EXPECT_EQ(locale->Translate("WIN"), "{0} wins {1}");
  EXPECT_EQ(locale->Translate("WIN", "Ann", 5), "Ann wins 5");
  EXPECT_EQ(locale->Translate("WIN", "Ann"), "Ann wins {1}");
  EXPECT_EQ(locale->Translate("SET", 1), "{1}");
  // 1,234,567 takes nine characters, so the width of 8 adds nothing. D2 is ignored, and {2:N0} has
  // no argument and stays, without its format.
  EXPECT_EQ(locale->Translate("COINS", 1'234'567, 5), "1,234,567 coins of 1,234,567 5 {2}");
  // "1.5 M" is no integer and is only padded, by three spaces to eight characters.
  EXPECT_EQ(locale->Translate("COINS", "1.5 M", "x", "+500"), "1.5 M coins of    1.5 M x +500");
  // 105 has more than two digits already; 0 becomes "00" and is then padded to three.
  EXPECT_EQ(locale->Translate("TIME", 105, 7, 0), "105:07: 00");
  EXPECT_EQ(locale->Translate("NONE", 1), "[NONE]");
  // A missing key isn't logged, so the line read below can only come from OPEN.
  EXPECT_TRUE(BufferedLogTarget::Buffer().empty());
  EXPECT_EQ(locale->Translate("OPEN", "Ann"), "{0} {wins");
  EXPECT_THAT(LastLine(), HasSubstr("[W][LocaleModel] The text of OPEN"));
  // One stray brace leaves the whole text unfilled, even its proper {0}.
  EXPECT_EQ(locale->Translate("CLOSED", "Ann"), "{0} }1");
}

TEST_F(LocaleModelTest, TheUserServiceKeepsTheLanguage) {
  const auto user = MakeRef<TestUser>();
  const auto context = MakeRef<VeltroContext>();
  context->Register<IUserService>(ServiceType::Public, user);
  // Must come before the first request, since models are handed the context when they are added.
  models->SetVeltroContext(context);
  const auto locale = WithTexts("");
  EXPECT_EQ(locale->LanguageCode(), "en");
  locale->SetLanguageCode("fr");
  EXPECT_EQ(user->Language, "fr");
}

}  // namespace
}  // namespace Veltro::Framework
