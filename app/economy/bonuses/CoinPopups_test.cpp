/*
 * Opens the coin popups against test models and plays the player, the backend and the animation by
 * hand. Each popup is built from JSON, given its bonus where it needs one, and opened. The tests
 * then tap its button, dispatch or fail the recorded collection, and report the animation's
 * moments, in differing orders. The outcome is read from labels, the animator's state, the
 * wallet's calls and a count of completions. Payloads, prefabs and the completion listener are put
 * in place before the popup opens.
 */
#include "app/economy/bonuses/CoinPopups.h"

#include <gmock/gmock.h>

#include "app/economy/bonuses/TestBonusScreens.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class CoinPopupsTest : public BonusScreenTest {
 protected:
  // Counts instead of setting a flag, so that a popup which completes twice, say once for the tap
  // and once for the timeout, fails the test.
  template <class Presenter>
  void CountCompletions(const Lumen::Handle<Lumen::Object>& popup) {
    popup->Get<Presenter>()->Completed.Add(this, [this] { ++completed; });
  }
  // Call it after OpenScreen: RewardSocket has no children in the JSON, and the popup fills it on
  // opening from a reward prefab.
  static std::string Reward(const Lumen::Handle<Lumen::Object>& popup) {
    return TextOf(popup->Find("RewardSocket")->Children().at(0), "AmountText");
  }
  // The wallet appends a word for each call, so one "synchronise " means that the balance was
  // brought up to date exactly once, and an empty text that it never was.
  const std::string& Shows() const { return models->Get<TestWallet>()->Calls; }

  const Lumen::Handle<TestBonusModel> model = models->Get<TestBonusModel>();
  int completed = 0;
};

// ---- For reaching a level

class LevelUpBonusTest : public CoinPopupsTest {
 protected:
  // The body runs after popup, declared further down, has been built, since members are
  // initialised first. It supplies both rewards that the popup may choose from but leaves the
  // opening to each test, which can first change what the level has won.
  LevelUpBonusTest() {
    const auto holder = popup->Get<Prefabs::Popups::Bonuses::LevelUpBonusProperties>();
    holder->CoinsPrefab = Make(R"({"name": "Coins",
        "components": [{"class": "Prefabs.Components.Bonuses.CoinsRewardProperties"}], "children": [
          {"name": "AmountText", "components": [{"class": "Lumen.Label"}]},
          {"name": "CoinsText", "components": [{"class": "Lumen.Label"}]}]})");
    holder->BetUnlockedPrefab = Make(R"({"name": "Bet",
        "components": [{"class": "Prefabs.Components.Bonuses.BetUnlockedRewardProperties"}], "children": [
          {"name": "AmountText", "components": [{"class": "Lumen.Label"}]},
          {"name": "BetUnlockedHeader", "components": [{"class": "Lumen.Label"}]}]})");
    CountCompletions<LevelUpBonusPresenter>(popup);
  }

  // Stands in for the animation reaching a moment. The popup waits for these reports, so a test
  // that leaves one out holds the popup at that stage.
  void Reach(LevelUpPopupAnimationState moment) const {
    popup->GetBelow<LevelUpPopupAnimation>()->AnimationComplete(moment);
  }

  // AutoCollectWaitTime is the 5 seconds that the tests step around. The animator starts at In and
  // goes to Out on LevelUpOut, so StateOf tells whether the popup has begun to leave.
  const Lumen::Handle<Lumen::Object> popup = Make(R"({"name": "LevelUp",
      "components": [{"class": "Prefabs.Popups.Bonuses.LevelUpBonusProperties", "AutoCollectWaitTime": 5}],
      "children": [
        {"name": "TopHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "MiddleHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "BottomHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "CollectButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "RewardSocket"},
        {"name": "Animation", "components": [{"class": "LevelUpPopupAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "In"}, {"Name": "Out"}],
            "Changes": [{"Trigger": "LevelUpOut", "To": "Out"}]}}]}]}]})");
};

// Here the tap comes before the payment. Opening the popup already asks for the collection; the
// tap only says that the player has seen the reward.
TEST_F(LevelUpBonusTest, WhoTapsFirstLeavesAsSoonAsTheBackendHasPaid) {
  OpenScreen(popup);
  EXPECT_THAT(model->Collected, ElementsAre(ElementsAre(BonusType::LevelUpBonus)));
  EXPECT_EQ(TextOf(popup, "TopHeaderText"), "Level 8");
  EXPECT_EQ(Reward(popup), "12,500 coins");
  Tap(popup, "CollectButton");  // the popup still moves in
  Reach(LevelUpPopupAnimationState::LevelUpIn);
  Tap(popup, "CollectButton");
  // The label changes only for the second tap, as the first came before LevelUpIn. The popup can't
  // leave yet, because the payment is still on its way.
  EXPECT_EQ(TextOf(popup, "BottomHeaderText"), "Wait");
  // Six seconds outlast the 5 second wait while the payment is pending. If tap and timeout each
  // let the popup consume the bonus, the single "synchronise " and the single completion below
  // would fail.
  Lumen::World::Step(6);
  model->Collections.at(0)->Dispatch();
  Lumen::World::Step(.1);
  EXPECT_EQ(StateOf(popup), "Out");
  // Being on the way out isn't the end: completion waits until the animation reports LevelUpOut.
  EXPECT_EQ(completed, 0);
  Reach(LevelUpPopupAnimationState::LevelUpOut);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Shows(), "synchronise ");
  EXPECT_EQ(models->Get<TestLevels>()->Collections, 1);
}

TEST_F(LevelUpBonusTest, LeavesByItselfAfterAWhile) {
  // Set before opening, because the popup picks its reward prefab then; with it the text names a
  // bet as well as the 12,500.
  models->Get<TestLevels>()->Won.HasUnlockedBet = true;
  OpenScreen(popup);
  EXPECT_EQ(Reward(popup), "12,500 and a bet");
  model->Collections.at(0)->Dispatch();
  Reach(LevelUpPopupAnimationState::LevelUpIn);
  // The payment is in and nobody taps, so only the wait counted from LevelUpIn holds the popup: at
  // 4.9 seconds it stays, and 0.2 later, at 5.1, the 5 seconds are over. One more step follows
  // before the animator's state is read.
  Lumen::World::Step(4.9);
  EXPECT_EQ(StateOf(popup), "In");
  Lumen::World::Step(.2);
  Lumen::World::Step(.1);
  EXPECT_EQ(StateOf(popup), "Out");
}

// Once the error is dismissed, the popup completes without an animation moment being reported. The
// level's bonus must not stay pending either, or it would be offered again.
TEST_F(LevelUpBonusTest, AFailedCollectionDoesntComeAgain) {
  OpenScreen(popup);
  model->Collections.at(0)->ReportFail(MakeFailure<Exception>("Not today"));
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(models->Get<TestLevels>()->IsPending());
}

// ---- For a bonus that the player has

class ManualBonusTest : public CoinPopupsTest {
 protected:
  // Opens the popup as well, so each test starts with the collection already requested and the
  // label showing "Collect". The payload has to come first, since opening reads the type, amount
  // and text from it.
  ManualBonusTest() {
    const auto gift = MakeRef<ManualOtherBonus>();
    gift->Type = BonusType::ManualOtherBonus;
    gift->Amount = 1'234'567;
    gift->NotificationText = "Have fun";
    popup->Get<ManualBonusPresenter>()->SetPayload(gift);
    CountCompletions<ManualBonusPresenter>(popup);
    OpenScreen(popup);
  }

  // HeaderText is a PlainLabel, unlike the other texts, so the test reads it through that
  // component instead of TextOf.
  const Lumen::Handle<Lumen::Object> popup = Make(R"({"name": "Manual",
      "components": [{"class": "Prefabs.Popups.ManualBonusProperties"}], "children": [
        {"name": "HeaderText", "components": [{"class": "Lumen.PlainLabel"}]},
        {"name": "CoinsValue", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsText", "components": [{"class": "Lumen.Label"}]},
        {"name": "CollectButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "CollectButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "Animation", "components": [{"class": "ManualBonusAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "In"}, {"Name": "Out"}],
            "Changes": [{"Trigger": "ManualBonusOut", "To": "Out"}]}}]}]}]})");
};

// The reverse order: paid first, tapped later. Payment alone must not close the popup, and since
// nothing is left to wait for, the button never changes to "Wait".
TEST_F(ManualBonusTest, LeavesAtOnceWhenItIsPaidAlready) {
  EXPECT_THAT(model->Collected, ElementsAre(ElementsAre(BonusType::ManualOtherBonus)));
  EXPECT_EQ(popup->Find("HeaderText")->Get<Lumen::PlainLabel>()->Text(), "For you: Have fun");
  EXPECT_EQ(TextOf(popup, "CoinsValue"), "1,234,567 coins");
  model->Collections.at(0)->Dispatch();
  Lumen::World::Step(.1);
  EXPECT_EQ(StateOf(popup), "In") << "the player hasn't seen it";
  Tap(popup, "CollectButton");
  Lumen::World::Step(.1);
  EXPECT_EQ(StateOf(popup), "Out");
  EXPECT_EQ(TextOf(popup, "CollectButtonText"), "Collect");
  popup->GetBelow<ManualBonusAnimation>()->AnimationComplete(
      ManualBonusAnimationState::ManualBonusOutComplete);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Shows(), "synchronise ");
}

// The player has tapped before the failure arrives, and the button still says "Wait" behind the
// error. Dismissing the error completes the popup, while the wallet's shown balance stays
// untouched.
TEST_F(ManualBonusTest, AFailedCollectionPaysNothing) {
  Tap(popup, "CollectButton");
  model->Collections.at(0)->ReportFail(MakeFailure<Exception>("Not today"));
  EXPECT_EQ(TextOf(popup, "CollectButtonText"), "Wait");
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Shows(), "");
}

// This popup has no animation, so it completes within Dispatch itself, with no step or reported
// moment in between. Its reward comes from its own child, which CoinsPrefab names as "#Coins", and
// shows the bare number.
TEST_F(CoinPopupsTest, ConnectingAnAccountPays) {
  const auto popup = Make(R"({"name": "Social",
      "components": [{"class": "Prefabs.Popups.Bonuses.SocialConnectBonusProperties",
                      "CoinsPrefab": "#Coins"}], "children": [
        {"name": "TopHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "MiddleHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "BottomHeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "CollectButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "CollectButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "RewardSocket"},
        {"name": "Coins", "components": [{"class": "Prefabs.Components.Bonuses.CoinsRewardProperties"}],
         "children": [{"name": "AmountText", "components": [{"class": "Lumen.Label"}]},
                      {"name": "CoinsText", "components": [{"class": "Lumen.Label"}]}]}]})");
  const auto bonus = MakeRef<SocialConnectBonus>();
  bonus->Type = BonusType::SocialConnectBonus;
  bonus->Amount = 10'000;
  popup->Get<SocialConnectBonusPresenter>()->SetPayload(bonus);
  CountCompletions<SocialConnectBonusPresenter>(popup);
  OpenScreen(popup);
  EXPECT_EQ(Reward(popup), "10,000");
  Tap(popup, "CollectButton");
  EXPECT_EQ(TextOf(popup, "CollectButtonText"), "Wait");
  EXPECT_EQ(completed, 0);
  model->Collections.at(0)->Dispatch();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Shows(), "synchronise ");
}

// No collection is requested for this bonus: opening only refreshes the bonus status, and the tap
// completes the popup at once. An empty ElementsAre proves that no request went out, even after
// the tap.
TEST_F(CoinPopupsTest, TakingPartInAClubHasBeenPaidAlready) {
  const auto popup = Make(R"({"name": "Club",
      "components": [{"class": "Prefabs.Popups.ClubParticipationBonusProperties"}], "children": [
        {"name": "HeaderText", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsAmountText", "components": [{"class": "Lumen.Label"}]},
        {"name": "CollectButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "CollectButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "Animation", "components": [{"class": "ClubParticipationBonusAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator"}]}]}]})");
  const auto bonus = MakeRef<ClubParticipationBonus>();
  bonus->Amount = 3000;
  popup->Get<ClubParticipationBonusPresenter>()->SetPayload(bonus);
  CountCompletions<ClubParticipationBonusPresenter>(popup);
  OpenScreen(popup);
  EXPECT_EQ(TextOf(popup, "CoinsAmountText"), "3,000 coins");
  EXPECT_EQ(model->Refreshes, 1);
  Tap(popup, "CollectButton");
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Shows(), "synchronise ");
  EXPECT_THAT(model->Collected, ElementsAre());
}

// The toggle is on, yet opening makes the whole option inactive, so the player doesn't get to see
// it.
TEST_F(CoinPopupsTest, NothingIsShared) {
  const auto option = Make(R"({"name": "Share",
      "components": [{"class": "Prefabs.Components.ShareProperties"}], "children": [
        {"name": "Toggle", "components": [{"class": "Lumen.Toggle"}]},
        {"name": "Label", "components": [{"class": "Lumen.Label"}]}]})");
  OpenScreen(option);
  EXPECT_TRUE(option->Find("Toggle")->Get<Lumen::Toggle>()->On());
  EXPECT_FALSE(option->Active());
}

}  // namespace
}  // namespace Veltro
