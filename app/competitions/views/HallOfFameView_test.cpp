/*
 * Runs the hall's presenter and view on a screen built from JSON, with a model whose answer the
 * test sends itself. The fixture adds the models and shows the screen, which starts the request;
 * Answer or Best then settles it. Shown sums up each visible place in one line of text, so a test
 * can compare the whole hall at once.
 */
#include "app/competitions/views/HallOfFameView.h"

#include <gmock/gmock.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/TestProfile.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/drawing/Texture.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class HallModel final : public Model, public TestClubsModel, public TestLeagues, public TestProfile {
 public:
  // The test settles this promise when it likes, so the time before the answer can be checked as
  // well.
  const Ref<Promise<Ref<ITopContributors>>> Best = MakeRef<Promise<Ref<ITopContributors>>>();

  Ref<Promise<Ref<ITopContributors>>> RequestTopContributors() override { return Best; }
};

class HallTexts final : public Norvik::LocaleModel {
  // Passes the argument through, so the texts on the screen are the item's own.
  void Initialize() override { locale_ = {{"NOT_LOCALISED", "{0}"}}; }
};

class HallModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<HallModel>();
    AddModel<HallTexts>();
  }
};

class HallOfFameTest : public testing::Test {
 protected:
  // Describes one place. The links start with the place's name, such as #First/PlayerIcon, because
  // the children have the same names in every place. Doubled braces are literal ones to Format.
  static std::string Place(const std::string& name) {
    const std::string path = "#" + name + "/";
    return Format(R"({{"name": "{0}", "components": [{{"class": "Prefabs.HallOfFameItemProperties",
                      "PlayerIcon": "{1}PlayerIcon", "ClubLogo": "{1}ClubLogo", "RankPlayerText": "{1}RankPlayerText",
                      "PlayerScoreText": "{1}PlayerScoreText", "BestPlayerText": "{1}BestPlayerText",
                      "ClubNameText": "{1}ClubNameText"}}], "children": [{2}]}})",
                  name, path,
                  Join(std::vector{Each("Lumen.RawImage", "PlayerIcon"),
                                   Each("Prefabs.Views.ClubLogoProperties", "ClubLogo"),
                                   Each("Lumen.Label", "RankPlayerText PlayerScoreText"),
                                   Each("Lumen.PlainLabel", "BestPlayerText ClubNameText")},
                       ", "));
  }
  // Has three podium places and Row, the pattern for the list, which needs the same properties.
  static std::string Hall() {
    return Format(
        R"({{"name": "Hall", "components": [{{"class": "Prefabs.Views.HallOfFameProperties",
                      "TopThreeContributors": ["#First", "#Second", "#Third"], "BestPlayerListItem": "#Row"}}],
                      "children": [{0}]}})",
        Join(std::vector{Place("First"), Place("Second"), Place("Third"), Place("Row"),
                         Each("Lumen.Button", "BackButton"),
                         Each("Lumen.RectTransform", "BestPlayersScrollContentTransform"),
                         Part("ScrollPositionIndicator", "ScrollPositionIndicator",
                              {Part("Scroll", "Lumen.ScrollView", {Each("Lumen.RectTransform", "Content")}),
                               Each("Lumen.Canvas", "CanvasScroll")})},
             ", "));
  }

  void Answer(const std::string& contributors) {
    model->Best->Dispatch(
        ToObject<TopContributors>(*KeptJson::Parse(R"({"leaderboard": [)" + contributors + "]}")));
  }
  bool UiEnabled() const { return models->Get<IApplicationModel>()->UIEnabled().Value(); }

  // Yields, for instance, "1. Ann (Paws) 12,345"; a hidden logo adds ", no logo".
  static std::string TextOfPlace(const Lumen::Handle<Lumen::Object>& place) {
    return Format("{0}. {1} ({2}) {3}{4}", TextOf(place, "RankPlayerText"),
                  place->Find("BestPlayerText")->Get<Lumen::PlainLabel>()->Text(),
                  place->Find("ClubNameText")->Get<Lumen::PlainLabel>()->Text(),
                  TextOf(place, "PlayerScoreText"), place->Find("ClubLogo")->Active() ? "" : ", no logo");
  }
  // The podium's places that are seen, then the list.
  std::vector<std::string> Shown() const {
    std::vector<std::string> places;
    for (const char* place : {"First", "Second", "Third"}) {
      if (screen->Find(place)->Active()) places.push_back(TextOfPlace(screen->Find(place)));
    }
    for (const auto& row : screen->Find("BestPlayersScrollContentTransform")->Children())
      places.push_back(TextOfPlace(row));
    return places;
  }

  // The models have to stand above the screen: members are built in this order, and the presenter
  // asks for models as soon as it is initialized.
  const Lumen::Handle<HallModels> models = Lumen::Object::Make("Models")->Add<HallModels>();
  const Lumen::Handle<HallModel> model = models->Get<HallModel>();
  const Lumen::Handle<Lumen::Object> screen = ShowScreen(Hall());
};

TEST_F(HallOfFameTest, ThreeStandOnThePodiumAndTheOthersInTheList) {
  // No answer has come yet, so the UI is still disabled.
  EXPECT_FALSE(UiEnabled());
  // The second has no club and the third no profile. The fourth lacks name, club and points: its
  // name stays empty, as default_name is not used, and its points count as 0. The two with 500
  // points still get the ranks 2 and 3.
  Answer(R"({"points": 12345, "player_profile": {"user_id": 1, "default_name": "A", "name": "Ann"},
             "club": {"id": 1, "name": "Paws", "logo_main_id": "2"}},
            {"points": 500, "player_profile": {"user_id": 2, "default_name": "B", "name": "Bo"}},
            {"points": 500, "club": {"id": 1, "name": "Paws"}},
            {"player_profile": {"user_id": 4, "default_name": "D"}},
            {"points": 3, "player_profile": {"user_id": 5, "default_name": "E", "name": "Eve", "avatar_id": -1}})");
  EXPECT_TRUE(UiEnabled());
  EXPECT_THAT(Shown(), ElementsAre("1. Ann (Paws) 12,345", "2. Bo () 500, no logo", "3.  (Paws) 500",
                                   "4.  () 0, no logo", "5. Eve () 3, no logo"));
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("hall_of_fame_open"));
}

TEST_F(HallOfFameTest, PicturesThatComeLaterAreShownUntilOneLeaves) {
  Answer(R"({"points": 2}, {"points": 1})");
  const auto icon = screen->Find("First/PlayerIcon")->Get<Lumen::RawImage>();
  // There is no picture yet, so the image is off.
  EXPECT_FALSE(icon->Enabled());
  auto& picture = screen->Get<HallOfFamePresenter>()->PlayerProfileItems[0]->PlayerAvatar;
  const auto face = MakeRef<Lumen::Texture>(1, 1);
  picture.Set(face);
  EXPECT_TRUE(icon->Enabled());
  EXPECT_EQ(icon->Texture(), face);
  // Leaving the state ends the subscription: the second picture reaches the property but not the
  // icon.
  screen->Get<HallOfFameView>()->ExitState();
  picture.Set(MakeRef<Lumen::Texture>(2, 2));
  EXPECT_EQ(icon->Texture(), face);
}

TEST_F(HallOfFameTest, PlacesThatNobodyTookAreHidden) {
  Answer(R"({"points": 2})");
  // The second and third places are inactive, so Shown leaves them out.
  EXPECT_THAT(Shown(), ElementsAre("1.  () 2, no logo"));
}

TEST_F(HallOfFameTest, NoAnswerIsAnEmptyHall) {
  // A null answer is no failure: the event is still raised, the podium is hidden and the UI comes
  // back.
  model->Best->Dispatch(nullptr);
  EXPECT_THAT(Shown(), IsEmpty());
  EXPECT_TRUE(UiEnabled());
}

TEST_F(HallOfFameTest, AFailureIsToldAndOneCanLeave) {
  std::vector<std::string> told;
  // The presenter throws inside its Fail callback, and the exception surfaces here with its cause
  // in the full text.
  BasePromise::OnCallbackException.Add(screen->Get<HallOfFameView>().Get(),
                                       [&](const Failure& why) { told.push_back(FullText(why)); });
  model->Best->ReportFail(MakeFailure<Exception>("offline"));
  EXPECT_THAT(told, ElementsAre(testing::HasSubstr("offline")));
  EXPECT_TRUE(UiEnabled());
  bool left = false;
  screen->Get<HallOfFamePresenter>()->Back.Add([&] { left = true; });
  // The button can be used again only because the UI was enabled before the throw.
  Tap(screen, "BackButton");
  EXPECT_TRUE(left);
}

}  // namespace
}  // namespace Veltro
