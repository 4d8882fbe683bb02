/*
 * Loads a tutorial of three tabs from a fake asset source and checks that only the complete one is
 * listed and can be read. It then checks the error for a tab that was left out, and that a
 * published configuration overrides the seen flag.
 */
#include "app/economy/profile/TutorialModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/configuration/SessionSettings.h"
#include "framework/app/TestModels.h"
#include "framework/mvp/IAssetsModel.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

// Hands out the same asset for whatever path is asked, so a test fills Data before it calls Load.
struct TutorialAssets final : Model, virtual Norvik::IAssetsModel {
  const Ref<TutorialDataModel> Data = MakeRef<TutorialDataModel>();

  Ref<Lumen::Asset> LoadFromCache(std::string_view, const std::type_info&) const override { return Data; }
};

class TutorialModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<TutorialAssets>();
    AddModel<TutorialModel>();
  }
};

TEST(TutorialModelTest, ATabWithoutItsTextsIsLeftOut) {
  const auto models = Lumen::Object::Make("Models")->Add<TutorialModels>();
  const auto tutorial = models->Get<TutorialModel>();
  const auto tab = [](std::string name, std::string information) {
    // The path carries a suffix after the colon, and GetImagePath is expected to return
    // "Textures/A.png" without it.
    return TutorialData{
        {.texturePathAndGuid = "Textures/A.png:7"}, std::move(name), std::move(information), "a"};
  };
  // The second tab repeats the first one's name but has no information, so it must neither be
  // listed again nor replace the first one's contents. The third has a name that exists and an
  // information key that doesn't.
  models->Get<TutorialAssets>()->Data->TutorialData = {tab("ERROR_GENERIC_TITLE", "ERROR_BONUS_INVALID"),
                                                       tab("ERROR_GENERIC_TITLE", ""),
                                                       tab("NOT_LOCALISED", "NO_SUCH_TEXT")};
  tutorial->Load();
  EXPECT_THAT(tutorial->Tabs(), testing::ElementsAre(TranslationKeys::ERROR_GENERIC_TITLE));
  EXPECT_EQ(tutorial->GetImagePath(TranslationKeys::ERROR_GENERIC_TITLE), "Textures/A.png");
  EXPECT_EQ(tutorial->GetInformation(TranslationKeys::ERROR_GENERIC_TITLE),
            TranslationKeys::ERROR_BONUS_INVALID);
  try {
    // A valid key whose tab was skipped, so it must be missing from the contents as well as from
    // the list.
    tutorial->GetAnalyticsKey(TranslationKeys::NOT_LOCALISED);
    ADD_FAILURE();
  } catch (const KeyNotFoundException& why) {
    EXPECT_STREQ(why.what(), "Could not find Analytics Key for tab NOT_LOCALISED");
  }

  // Makes the flag true first. Otherwise the check at the end would pass on the initial false.
  tutorial->SetTutorialSeen();
  const auto configuration = MakeRef<TutorialConfiguration>();
  configuration->Show = true;
  models->Context->Router()->Publish<ITutorialConfiguration>(configuration);
  EXPECT_FALSE(tutorial->HasSeenTutorial());
}

}  // namespace
}  // namespace Veltro
