/*
 * Opens the tutorial popup from a small design and checks what it displays against what it reports
 * to telemetry. Lessons plays both the tutorial model and the asset cache, with tabs chosen to
 * reach each way a picture can be found or lacking. One test follows a visit from opening to
 * closing, the other leaves and enters the popup again.
 */
#include "app/accounts/screens/Tutorial.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/TestTutorial.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/ui/widgets/TweakedToggle.h"
#include "games/locale/LocaleModel.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using enum TranslationKeys;

// Only the first tab has its picture.
class Lessons final : public Model, public TestTutorial, public virtual Norvik::IAssetsModel {
 public:
  const Ref<Lumen::Sprite> Picture = MakeRef<Lumen::Sprite>();

  std::vector<TranslationKeys> Tabs() const override {
    return {POPUP_TUTORIAL_TAB_INTRODUCTION, POPUP_TUTORIAL_TAB_MISSIONS, POPUP_TUTORIAL_TAB_LEAGUES};
  }
  std::string GetImagePath(TranslationKeys tab) const override {
    // Leagues has no path at all, whereas missions has one that LoadFromCache can't serve. Both
    // have to end at the default image, by different branches of GetTutorialImage.
    return tab == POPUP_TUTORIAL_TAB_LEAGUES ? "" : ToText(tab);
  }
  // Cuts off the 19 characters of "POPUP_TUTORIAL_TAB_", so POPUP_TUTORIAL_TAB_MISSIONS is
  // reported as "MISSIONS".
  std::string GetAnalyticsKey(TranslationKeys tab) const override { return ToText(tab).substr(19); }
  TranslationKeys GetInformation(TranslationKeys tab) const override {
    return tab == POPUP_TUTORIAL_TAB_MISSIONS ? POPUP_TUTORIAL_MISSIONS : POPUP_TUTORIAL_INTRODUCTION;
  }
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    return path.ends_with("INTRODUCTION") ? Picture : nullptr;
  }
};

class TutorialTest : public testing::Test, public WaysOut {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<Norvik::LocaleModel>();
      AddModel<Lessons>();
    }
  };

  TutorialTest() {
    const auto design = Design(
        "Prefabs.Tutorial.TutorialProperties",
        {Part("TabPrefab", "Prefabs.Views.TutorialTabProperties",
              {Each("Lumen.Label", "SelectedNameText UnselectedNameText"), Part("Toggle", "TweakedToggle")}),
         Part("TabParent", "Lumen.RectTransform"), Part("TabsToggleGroup", "Lumen.ToggleGroup"),
         Part("CloseButton", "Lumen.Button"), Each("Lumen.Label", "TitleText InformationText"),
         Part("TutorialImage", "Lumen.Image")});
    popup = PrefabObject::Instantiate(design, {}, false, false, false);
    // The design has no part for this image, so it is set by hand, before any test opens the popup
    // and Show needs it.
    popup->Get<Prefabs::Tutorial::TutorialProperties>()->DefaultImage = usual;
    Note(popup->Get<TutorialPresenter>()->Completed, "completed");
  }

  // The view builds the tabs under TabParent in the order of Tabs(), so 0 is the introduction, 1
  // missions and 2 leagues.
  Lumen::Handle<Lumen::Object> Tab(int index) { return popup->Find("TabParent")->ChildAt(index); }
  void PressTab(int index) {
    const auto toggle = Tab(index)->GetBelow<TweakedToggle>();
    toggle->WhenClicked({});
  }
  std::string Text(std::string_view label) { return TextOf(popup, label); }
  Ref<Lumen::Sprite> Picture() { return popup->Find("TutorialImage")->Get<Lumen::Image>()->Sprite(); }

  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  // A reference to the telemetry's own list, so later reports appear in it. It is initialized from
  // models, which therefore has to be declared first.
  const std::vector<std::string>& told = models->Get<TestTelemetry>()->Sent;
  const Ref<Lumen::Sprite> usual = MakeRef<Lumen::Sprite>();
  Lumen::Handle<Lumen::Object> popup;
};

TEST_F(TutorialTest, OnlyWhatThePlayerChoosesIsTold) {
  OpenScreen(popup);
  Lumen::World::Step(.02);
  EXPECT_EQ(Text("TitleText"), "[POPUP_TUTORIAL_TAB_INTRODUCTION]");
  EXPECT_EQ(Picture(), models->Get<Lessons>()->Picture);
  // This tab is already on, so pressing it changes nothing and nothing may be reported.
  PressTab(0);
  EXPECT_THAT(told, ElementsAre());

  PressTab(1);
  EXPECT_EQ(Text("TitleText"), "[POPUP_TUTORIAL_TAB_MISSIONS]");
  EXPECT_EQ(Text("InformationText"), "[POPUP_TUTORIAL_MISSIONS]");
  EXPECT_EQ(Picture(), usual);
  EXPECT_THAT(told, ElementsAre("help about MISSIONS"));
  // Destroys the popup in the middle of Close, which fires Completed before it reports the
  // closing. The report is expected all the same.
  popup->Get<TutorialPresenter>()->Completed.Add([this] { popup->Destroy(); });
  Tap(popup, "CloseButton");
  EXPECT_EQ(ways, "completed ");
  // "help about" comes from switching to a tab and "read about" from closing on it.
  EXPECT_THAT(told, ElementsAre("help about MISSIONS", "read about MISSIONS"));
}

TEST_F(TutorialTest, ItsTabsWorkAfterAnotherPopupHasCoveredIt) {
  // Has to precede OpenScreen, since a payload set after the view's Initialize would no longer
  // change the opening tab.
  popup->Get<TutorialPresenter>()->SetPayload(POPUP_TUTORIAL_TAB_LEAGUES);
  OpenScreen(popup);
  EXPECT_EQ(Text("TitleText"), "[POPUP_TUTORIAL_TAB_LEAGUES]");
  EXPECT_EQ(Picture(), usual);
  // Leaving ends the subscriptions tied to Entered(), and the second OpenScreen attaches new ones.
  // The single report at the end shows that the press got through and wasn't handled twice.
  for (const auto& component : popup->GetAll<IStateComponent>()) component->ExitState();
  OpenScreen(popup);
  PressTab(1);
  EXPECT_EQ(Text("TitleText"), "[POPUP_TUTORIAL_TAB_MISSIONS]");
  EXPECT_THAT(told, ElementsAre("help about MISSIONS"));
}

}  // namespace
}  // namespace Veltro
