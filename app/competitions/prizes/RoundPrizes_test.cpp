/*
 * Tests the two prize popups by pressing their button and settling the answer by hand. The fake
 * service notes which claims it was asked for, the fake league notes which it was told to forget,
 * and the fixture gathers in ways how the popup was left. Each popup is built from JSON and gets
 * its payload before it opens. Together they show that claims go out once, that a failure still
 * ends the popup, and that the tournament's button waits for the animation.
 */
#include "app/competitions/prizes/RoundPrizes.h"

#include <gmock/gmock.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/rewards/IRewardsService.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Knows nothing of what it is to collect.
class PrizeRewards final : public IRewardsService {
 public:
  // The ids in the order they were asked for, so a claim sent twice would appear twice.
  std::vector<std::int64_t> Asked;
  // Shared by all collections of a test and open until the test settles it.
  const Ref<Promise<>> Answer = MakeRef<Promise<>>();

  Ref<Promise<>> Collect(const List<Ref<IReward>>&, const std::optional<RewardSource>&) override {
    return nullptr;
  }
  // The id is dereferenced unchecked, so each claim must have one.
  Ref<Promise<>> Collect(const std::vector<Ref<IUncollectedReward>>& entries) override {
    for (const auto& entry : entries) Asked.push_back(*entry->UncollectedRewardId);
    return Answer;
  }
  // This promise is never settled, so a popup that waited for the refresh would get stuck here.
  Ref<Promise<>> Refresh(const std::vector<RewardSourceType>&) override { return MakeRef<Promise<>>(); }
};

// Serves as the clubs model and the leagues model in one, so a single object holds all that the
// popups ask about.
class PrizeLeague final : public Model, public TestClubsModel, public TestLeagues {
 public:
  LastRoundResultTypes::PromotionStatusEnum Promotion{};
  TranslationKeys Color = TranslationKeys::LEAGUE_COLOR_GOLDEN;
  // More than the two dragons of the test's popup, so that the choice of the last one gets tested.
  std::int32_t Division = 3;
  const Ref<Veltro::League> Ours = MakeRef<Veltro::League>();
  // Each call adds a word, so both a wrong kind and a repeated call would be seen.
  std::string Cleared;

  Ref<ILeague> League() const override { return Ours; }
  LastRoundResultTypes::PromotionStatusEnum GetLastRoundPromotionStatus() const override { return Promotion; }
  std::int32_t CurrentDivision() const override { return Division; }
  // Counted from 0, so the popup reads 3.
  std::int32_t TierInCurrentDivision() const override { return 2; }
  TranslationKeys GetCurrentLeagueColor() const override { return Color; }
  void ClearLeagueUncollectedRewards(const Rewards&) override { Cleared += "league "; }
  void ClearIntraTournamentUncollectedRewards(const Rewards&) override { Cleared += "tournament "; }
};

class PrizeTexts final : public Norvik::LocaleModel {
  // Sets just the texts that the tests compare. The footers are cut to one word each, to tell the
  // three cases apart.
  void Initialize() override {
    locale_ = {{"LEAGUE_NAME", "League"},
               {"LEAGUE_COLOR_GOLDEN", "Golden"},
               {"LEAGUE_COLOR_BLACK", "Black"},
               {"POPUP_LEAGUES_REWARDS_FOOTER", "up"},
               {"POPUP_LEAGUES_REWARDS_FOOTER_RETENTION", "stay"},
               {"POPUP_LEAGUES_REWARDS_FOOTER_DEMOTION", "down"},
               {"POPUP_CLUB_TOURNAMENT_REWARDS_RANKING", "{0} of {1}"}};
  }
};

class PrizeModels final : public TestModels {
 public:
  // Public, so that tests can read what was asked and settle the answer.
  const Ref<PrizeRewards> Rewards = MakeRef<PrizeRewards>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // The presenter reaches the rewards service through the context, so the fake is registered
    // there and not added as a model.
    Context->Register<IRewardsService>(ServiceType::Public, Rewards);
    AddModel<PrizeLeague>();
    AddModel<PrizeTexts>();
  }
};

class RoundPrizesTest : public testing::Test, public WaysOut {
 protected:
  RoundPrizesTest() { models->Get<IModel>(); }  // which makes them

  // The reward inside has id 1 each time. Claims differ by their own id, which is what Collect
  // notes.
  static Ref<IUncollectedReward> Reward(std::int64_t id, const std::string& type, std::int64_t value) {
    return ToObject<UncollectedReward>(*KeptJson::Parse(
        Format(R"({{"uncollected_reward_id": {0}, "item": {{"id": 1, "type": "{1}", "value": {2}}}}})", id,
               type, value)));
  }
  template <class Presenter>
  Lumen::Handle<Lumen::Object> Show(const std::string& tree, std::vector<Ref<IUncollectedReward>> rewards) {
    const auto popup = PrefabObject::Instantiate(
        MakeRef<Lumen::Template>("popup.prefab", KeptJson::Parse(tree)), {}, false, false, false);
    // Comes before OpenScreen, because the presenter sums the coins from the payload at
    // Initialize.
    popup->Get<Presenter>()->SetPayload(MakeList(std::move(rewards)));
    // Adds "completed " to ways when the presenter fires Completed.
    Note(popup->Get<Presenter>()->Completed, "completed");
    OpenScreen(popup);
    return popup;
  }
  auto ShowLeague(std::vector<Ref<IUncollectedReward>> rewards) {
    // Both dragons start inactive, so an active one must have been chosen by the view.
    const std::string dragons = R"({"name": "Cyan", "active": false}, {"name": "Red", "active": false})";
    return Show<LeagueRewardPresenter>(
        Part("League", "Prefabs.Views.LeagueRewardProperties",
             {Each("Lumen.Label", "Title Header Footer CoinsValue CollectButtonText LeagueTierText"),
              Each("Lumen.Button", "CollectButton"), Part("LeftDragons", "Lumen.RectTransform", {dragons}),
              Part("RightDragons", "Lumen.RectTransform", {dragons})}),
        std::move(rewards));
  }
  auto ShowTournament(std::vector<Ref<IUncollectedReward>> rewards) {
    return Show<ClubTournamentRewardPresenter>(
        Part("Tournament", "Prefabs.Views.ClubTournamentRewardProperties",
             {Each("Lumen.Label", "Title Header Footer CoinsValue CollectButtonText PointsValue RankingText"),
              Each("Lumen.Button", "CollectButton"),
              R"({"name": "Animation", "components": [{"class": "ClubParticipationBonusAnimation",
                  "Animator": "#Animation"}, {"class": "Lumen.Animator"}]})"}),
        std::move(rewards));
  }

  const Lumen::Handle<PrizeModels> models = Lumen::Object::Make("Models")->Add<PrizeModels>();
  const Lumen::Handle<PrizeLeague> league = models->Get<PrizeLeague>();
};

TEST_F(RoundPrizesTest, ALeaguePrizeIsPaidOnceThoughNobodyElseKnowsIt) {
  // The 4 league points are left out of the sum of 3,500, yet their claim 9 is sent with the
  // others.
  const auto popup =
      ShowLeague({Reward(7, "coins", 1000), Reward(8, "coins", 2500), Reward(9, "league_points", 4)});
  EXPECT_EQ(TextOf(popup, "CoinsValue"), "3,500");
  // The first press removes the listener, so the second must not ask again.
  for (int press = 0; press < 2; ++press) Press(popup, "CollectButton");
  EXPECT_THAT(models->Rewards->Asked, ElementsAre(7, 8, 9));
  // The popup isn't left before the service has answered.
  EXPECT_EQ(ways, "");
  models->Rewards->Answer->Dispatch();
  EXPECT_EQ(ways, "completed ");
  EXPECT_EQ(league->Cleared, "league ");
}

TEST_F(RoundPrizesTest, AFailedCollectionDoesntComeAgain) {
  const auto popup = ShowLeague({Reward(7, "coins", 1000)});
  Press(popup, "CollectButton");
  // Even though the collection fails, the popup completes and the claims are forgotten, once the
  // error has been dismissed.
  models->Rewards->Answer->ReportFail(MakeFailure<Exception>("Not today"));
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(ways + league->Cleared, "completed league ");
}

TEST_F(RoundPrizesTest, TheLeagueSaysWhereTheClubGoes) {
  using enum LastRoundResultTypes::PromotionStatusEnum;
  struct Case {
    LastRoundResultTypes::PromotionStatusEnum Promotion;
    TranslationKeys Color;
    const char* Text;
  };
  // Black has no tiers and shows no number, while golden shows tier 2 as 3.
  for (const auto& [promotion, color, text] :
       {Case{PROMOTED, TranslationKeys::LEAGUE_COLOR_BLACK, "up Black League"},
        Case{NEUTRAL, TranslationKeys::LEAGUE_COLOR_GOLDEN, "stay Golden League 3"},
        Case{DEMOTED, TranslationKeys::LEAGUE_COLOR_GOLDEN, "down Golden League 3"}}) {
    league->Promotion = promotion;
    league->Color = color;
    // Without rewards the texts are filled in all the same, so the cases need none.
    const auto popup = ShowLeague({});
    EXPECT_EQ(TextOf(popup, "Footer") + " " + TextOf(popup, "LeagueTierText"), text);
    // Division 3 is beyond the two dragons, so the last one, at index 1, is shown.
    EXPECT_TRUE(popup->Find("LeftDragons/Red")->Active()) << "there is none for this division";
    EXPECT_FALSE(popup->Find("RightDragons/Cyan")->Active());
  }
}

TEST_F(RoundPrizesTest, ATournamentPrizeWaitsUntilItHasBeenSeen) {
  const auto result = MakeRef<IntraGroupLastRoundResult>();
  result->Points = 1234;
  // One more than 2 to the power of 32, which would read 1 if it were cut to 32 bits. PlayersCount
  // is left unset and reads 0.
  result->Rank = 4'294'967'297;
  league->Ours->IntraGroupLastRoundResult = result;
  const auto popup = ShowTournament({});
  EXPECT_EQ(TextOf(popup, "PointsValue") + ", " + TextOf(popup, "RankingText"), "1,234, 4294967297 of 0");
  // The opening animation isn't over, so nobody hears this press.
  Press(popup, "CollectButton");
  EXPECT_EQ(ways, "");
  // Ends the opening animation by hand, upon which the view begins to hear the button.
  popup->GetBelow<ClubParticipationBonusAnimation>()->AnimationComplete(
      ClubParticipationBonusAnimationState::ClubParticipationBonusIn);
  Press(popup, "CollectButton");
  EXPECT_EQ(ways, "completed ");
  // Without claims the popup completes and the model is cleared, but the service is never asked.
  EXPECT_THAT(models->Rewards->Asked, IsEmpty());
  EXPECT_EQ(league->Cleared, "tournament ");
}

}  // namespace
}  // namespace Veltro
