/*
 * Runs the locale model and the localised components on assets held in memory. The fixture fills
 * tables for three languages, and a test changes the user, the settings or the assets before its
 * first call of Locale() if Initialize is to see the change. The later tests put components on
 * labels and images and check what these show once the components have run.
 */
#include "games/locale/LocaleModel.h"

#include <gtest/gtest.h>

#include "backend/routing/TestUser.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/mvp/ModelLocator.h"
#include "games/locale/LocalisedComponents.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/drawing/Font.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using enum Lumen::SystemLanguage;

// An assets model backed by a map from path to asset. A test makes an asset missing by erasing its
// path. The wanted type is not checked, so a path must hold an asset of the type that is asked
// for.
class Assets : public Model, public Norvik::IAssetsModel {
 public:
  template <class T>
  Ref<T> Add(const std::string& path) {
    auto asset = MakeRef<T>();
    // Names the asset after its file: "Textures/Banner_French.png" gives "Banner_French".
    asset->SetName(path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1));
    assets[path] = asset;
    return asset;
  }
  std::map<std::string, Ref<Lumen::Asset>, std::less<>> assets;

 protected:
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    const auto asset = assets.find(path);
    return asset == assets.end() ? nullptr : asset->second;
  }
};

class Locator : public ModelLocator {
 public:
  Ref<Assets> assets = MakeRef<Assets>();

 protected:
  void CreateModels() override {
    AddModel(assets);
    AddModel<Norvik::LocaleModel>();
  }
};

class LocaleModelTest : public testing::Test {
 protected:
  LocaleModelTest() {
    user->Language = "en-us";
    const auto context = MakeRef<VeltroContext>();
    context->Register<IUserService>(ServiceType::Public, user);
    locator->SetVeltroContext(context);
    settings->SupportedLanguages = {English, French, ChineseSimplified};
    for (const auto language : {English, French, ChineseSimplified}) {
      const std::string name = ToText(language);
      // HELLO is in both tables with different texts, which shows which one wins. LINES is only
      // embedded and SHOP only downloaded, so each tells which table was loaded. LINES holds a
      // backslash and an n, not a line break.
      AddTexts(language, true, {{"HELLO", name + "!"}, {"LINES", "{0}\\nof {1}"}});
      AddTexts(language, false, {{"HELLO", "overridden"}, {"SHOP", name + " shop"}});
    }
  }

  void AddTexts(Lumen::SystemLanguage language, bool embedded, std::vector<LocaleEntry> texts) {
    const auto table =
        locator->assets->Add<LocaleDataModel>(LocalisationPaths::GetLocalisationDataPath(language, embedded));
    table->Data = std::move(texts);
    // Only downloaded tables replace fonts, so a test of fonts has to call Load first.
    if (!embedded) table->fontOverrides = {{"Title_EN", "Title_" + ToText(language)}};
  }

  Norvik::LocaleModel& Locale() { return *locator->Get<Norvik::LocaleModel>(); }

  Ref<TestUser> user = MakeRef<TestUser>();
  // Must stay above settings, whose initializer already adds an asset through the locator.
  Lumen::Handle<Locator> locator = Lumen::Object::Make("Models")->Add<Locator>();
  Ref<LocaleSettingsModel> settings =
      locator->assets->Add<LocaleSettingsModel>(LocalisationPaths::GetLocalisationSettingsPath());
};

TEST_F(LocaleModelTest, EmbeddedTextsAreThereFirstAndWin) {
  EXPECT_EQ(Locale().Translate("HELLO"), "English!");
  // SHOP is known only after Load; until then the key itself shows in brackets.
  EXPECT_EQ(Locale().Translate("SHOP"), "[SHOP]");
  Locale().Load();
  EXPECT_EQ(Locale().Translate("SHOP"), "English shop");
  EXPECT_EQ(Locale().Translate("HELLO"), "English!");
  // Backslash and n become a line break both in the text and in the argument put into it.
  EXPECT_EQ(Locale().Translate("LINES", 1, "a\\nb"), "1\nof a\nb");
  EXPECT_EQ(Locale().Translate(""), "[]");
  EXPECT_EQ(Locale().Translate(TranslationKeys::NETWORK_CONNECTION_LOST), "[NETWORK_CONNECTION_LOST]");
}

TEST_F(LocaleModelTest, AnotherLanguageShowsAfterReloading) {
  Locale().SetLanguage(French);
  EXPECT_EQ(user->Language, "fr");
  EXPECT_EQ(Locale().Language(), French);
  // A new language code alone leaves the loaded texts as they are.
  EXPECT_EQ(Locale().Translate("HELLO"), "English!");
  // The promise is settled already, so Load has run by the next line.
  Locale().ResetLocale()->Then([this] { Locale().Load(); });
  EXPECT_EQ(Locale().Translate("HELLO"), "French!");
  EXPECT_EQ(Locale().Translate("SHOP"), "French shop");
}

TEST_F(LocaleModelTest, WhatIsNotOfferedBecomesTheDefaultLanguage) {
  user->Language = "de";
  // Set before the first Locale(), because Initialize replaces a language that isn't offered by
  // this default.
  settings->DefaultLanguage = French;
  EXPECT_EQ(Locale().Translate("HELLO"), "French!");
  EXPECT_EQ(user->Language, "fr");

  // Without the texts of a language, those of the default one serve; without these, the old ones stay.
  Locale().SetLanguage(English);
  // Only the downloaded English table goes, so Load falls back to the downloaded French one.
  locator->assets->assets.erase(LocalisationPaths::GetLocalisationDataPath(English, false));
  Locale().Load();
  EXPECT_EQ(Locale().Translate("SHOP"), "French shop");
  locator->assets->assets.erase(LocalisationPaths::GetLocalisationDataPath(French, false));
  Locale().Load();
  EXPECT_EQ(Locale().Translate("SHOP"), "French shop");
}

TEST_F(LocaleModelTest, WithoutSettingsAllIsInTheDefaultLanguage) {
  user->Language = "fr";
  // Without settings no language is offered, so "fr" gives way to English although French tables
  // exist.
  locator->assets->assets.erase(LocalisationPaths::GetLocalisationSettingsPath());
  Locale().Load();
  EXPECT_EQ(Locale().Language(), English);
  EXPECT_EQ(Locale().Translate("SHOP"), "English shop");
}

TEST_F(LocaleModelTest, PicturesHaveTheLanguageInTheirName) {
  user->Language = "fr";
  // Added under the embedded path only, so the same banner is translated with embedded set and
  // comes back unchanged without it.
  const auto french =
      locator->assets->Add<Lumen::Sprite>("Assets/AppAssets/Embedded/Textures/Banner_French.png");
  const auto banner = MakeRef<Lumen::Sprite>();
  banner->SetName("Banner_English");
  EXPECT_EQ(Locale().Translate(banner, true), french);
  EXPECT_EQ(Locale().Translate(banner, false), banner);  // there is none among the downloaded ones

  const auto image = Lumen::Object::Make("Picture")->Add<Lumen::Image>();
  Locale().Translate(*image, true);
  // An image without a sprite has no name to translate and must stay empty.
  EXPECT_FALSE(image->Sprite());
  image->SetSprite(banner);
  Locale().Translate(*image, true);
  EXPECT_EQ(image->Sprite(), french);
}

TEST_F(LocaleModelTest, LogosFollowTheLanguage) {
  user->Language = "fr";
  Locale();
  const auto french =
      locator->assets->Add<Lumen::Sprite>("Assets/AppAssets/GameLogos/harbour/harbourLogo_French.png");
  const auto show = [](const std::string& game) {
    Lumen::Making making;
    Lumen::Object& logo = making.Add("Logo");
    logo.Add<Lumen::Image>()->SetSprite(MakeRef<Lumen::Sprite>());
    // LocalisedLogo reads Game when it is created, so Game has to be set while the object is still
    // in the making.
    logo.Add<LocalisedLogo>()->Game = game;
    return logo.Get<Lumen::Image>();
  };
  EXPECT_EQ(show("harbour")->Sprite(), french);
  EXPECT_TRUE(show("orchard")->Sprite()) << "Without a French one it keeps its own";
}

TEST_F(LocaleModelTest, LabelsTakeTheFontOfTheLanguage) {
  user->Language = "zh-cn";
  // The override from "Title_EN" to "Title_ChineseSimplified" is in the downloaded table, so
  // without this the label would keep its font.
  Locale().Load();
  const auto chinese = locator->assets->Add<Lumen::Font>(
      LocalisationPaths::GetFontAssetPath(ChineseSimplified, "Title_ChineseSimplified"));
  const auto designed = MakeRef<Lumen::Font>();
  designed->SetName("Title_EN");

  const auto object = Lumen::Object::Make("Title");
  const auto label = object->Add<Lumen::Label>();
  label->SetFont(designed);
  // Bold has to give way to Plain, since the new font's name has no "_EN" in it.
  label->SetStyle(Lumen::FontStyle::Bold);
  object->Add<TextMeshUseLocaleFontAsset>();
  Lumen::World::Step(0.02);
  EXPECT_EQ(label->Font(), chinese);
  EXPECT_EQ(label->Style(), Lumen::FontStyle::Plain);
  EXPECT_EQ(TextMeshUseLocaleFontAsset::ChangeToBody("Title_Fancy_EN"), "Title_Body_EN");
}

// Two looks sit on one label. The Chinese one must remove itself without touching it, and the
// French one sets size 30 and its material, which leaves one component. The French look asks for a
// font as well, but no downloaded table is loaded, so the label keeps its own.
TEST_F(LocaleModelTest, ALookForOneLanguageLeavesTheOthersAlone) {
  user->Language = "fr";
  Locale();
  const auto object = Lumen::Object::Make("Title");
  const auto label = object->Add<Lumen::Label>();
  const auto look = [&](Lumen::SystemLanguage language, float size) {
    const auto added = object->Add<RichTextLocalisedSettings>();
    added->language = language;
    added->useOverrideSize = true;
    added->overrideSize = size;
    added->useOverrideMaterial = true;
    added->overrideMaterial = MakeRef<Lumen::Material>();
    added->overrideMaterial->SetName(ToText(language));
  };
  look(ChineseSimplified, 50);
  look(French, 30);
  Lumen::World::Step(0.02);
  EXPECT_EQ(label->Size(), 30);
  EXPECT_EQ(label->Material()->Name(), "French");
  EXPECT_EQ(object->GetAll<RichTextLocalisedSettings>().size(), 1);

  const auto picture = Lumen::Object::Make("Flag");
  picture->Add<Lumen::Image>();
  picture->Add<LocaliseImage>();
  EXPECT_TRUE(picture->Get<LocaliseImage>());  // neither default nor Chinese: it keeps its picture
}

}  // namespace
}  // namespace Veltro
