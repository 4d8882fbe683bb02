/*
 * Drives the daily wheel with a fake backend, reported animation moments and simulated time. The
 * fixture opens a screen whose prize is known in advance; the tests then vary who starts the spin
 * and whether the payment arrives before the landing, after it or not at all. They read the
 * wedges, the wheel's angle, the animator's state, the telemetry and the count of departures to
 * the lobby. The last two tests use the fixture's models and library for the cashback panel and
 * for another kind of wedge.
 */
#include "app/economy/bonuses/DailyWheelScreen.h"

#include <gmock/gmock.h>

#include "app/economy/bonuses/TestBonusScreens.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/wheel/UIWheel.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class DailyWheelTest : public BonusScreenTest {
 protected:
  using Moment = DailyWheelAnimationState;

  // Order matters: the wedge library, the payload and the ContinueToLobby listener are in place
  // before OpenScreen, which builds the wheel and requests the collection.
  DailyWheelTest() {
    const auto library = MakeRef<WheelSegmentLibrary>();
    // One shared template serves all 18 entries, one for each segment that the presenter makes.
    library->Segments.assign(18, MakeRef<Lumen::Template>("wedge.prefab", KeptJson::Parse(R"({
        "name": "Wedge", "components": [{"class": "Prefabs.Components.WheelSegmentProperties"}],
        "children": [{"name": "AmountText", "components": [{"class": "Lumen.Label"}]},
                     {"name": "GlowImage", "components": [{"class": "Lumen.Image"}]}]})")));
    screen->Get<Prefabs::Popups::DailyWheelProperties>()->WheelSegmentLibrary = library;

    const auto wheel = MakeRef<SpinWheelBonus>();
    wheel->Type = BonusType::SpinWheelBonus;
    wheel->Amount = 1'000'000;
    // Chosen for the labels: whole thousands, a prize below one thousand and a million. Index 2
    // selects the million, which equals Amount, and the 15 segments without a prize check the
    // filling with 0.
    wheel->Prizes = MakeList<std::int64_t>({25'000, 999, 1'000'000});
    wheel->SelectedPrizeIndex = 2;
    // A second bonus without a part in the spin, there to show that the request names the whole
    // list.
    const auto visit = MakeRef<DailyReturnBonus>();
    visit->Type = BonusType::DailyReturnBonus;
    const auto bonuses = MakeRef<DailyWheelBonuses>();
    bonuses->Bonuses = {wheel, visit};
    const auto presenter = screen->Get<Norvik::DailyWheelPresenter>();
    presenter->SetPayload(bonuses);
    presenter->ContinueToLobby.Add(this, [this] { ++left; });
    OpenScreen(screen);
  }

  void Reach(Moment moment) const { screen->GetBelow<DailyWheelAnimation>()->AnimationComplete(moment); }
  // Steps in quarters of a second, so that timers, spin and tweens advance over many frames. A
  // quarter is exact in binary, so Wait(1.25) makes exactly five steps.
  static void Wait(double seconds) {
    for (; seconds > 0; seconds -= .25) Lumen::World::Step(.25);
  }

  const Lumen::Handle<TestBonusModel> model = models->Get<TestBonusModel>();
  // The animator's state tells how far the screen has got: pressing or timing out leads to Spins,
  // and only SpinComplete leads to Celebrates. The timeout of 3 is the start of the countdown.
  const Lumen::Handle<Lumen::Object> screen = Make(R"({"name": "Daily",
      "components": [{"class": "Prefabs.Popups.DailyWheelProperties", "AutoSpinTimeout": 3}], "children": [
        {"name": "Wheel", "components": [{"class": "UIWheel"}], "children": [{"name": "ContainerSegments"}]},
        {"name": "TouchToSpinButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "TouchToSkipButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "TouchToSpinText", "components": [{"class": "Lumen.Label"}]},
        {"name": "AutoSpinText", "components": [{"class": "Lumen.Label"}]},
        {"name": "AutoSpinValue", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
        {"name": "DailyWheelValue", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
        {"name": "YouWinImage", "components": [{"class": "Lumen.Image"}]},
        {"name": "WheelInAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "WheelSpinAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "PointerHitAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "WheelLandedAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "CelebrationAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "CoinBurstAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "WheelOutAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "DailyWheelAnimation", "components": [{"class": "DailyWheelAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "Invites"}, {"Name": "Spins"}, {"Name": "Celebrates"}],
            "Changes": [{"Trigger": "TouchToSpinPressed", "To": "Spins"},
                        {"Trigger": "SpinComplete", "To": "Celebrates"}]}}]}]}]})");
  int left = 0;
};

TEST_F(DailyWheelTest, SpinsByItselfAndCelebratesOnceTheBackendHasPaid) {
  EXPECT_THAT(model->Collected,
              ElementsAre(ElementsAre(BonusType::SpinWheelBonus, BonusType::DailyReturnBonus)));
  const auto segments = screen->Find("Wheel/ContainerSegments");
  const auto wedges = segments->Children();
  ASSERT_EQ(wedges.size(), 18u);
  // Coins are written in thousands, one character to a line: 25,000 gives 25K, 999 is cut down to
  // 0K, and a million stays 1000K.
  EXPECT_EQ(TextOf(wedges[0], "AmountText"), "2\n5\nK\n");
  EXPECT_EQ(TextOf(wedges[1], "AmountText"), "0\nK\n");
  EXPECT_EQ(TextOf(wedges[2], "AmountText"), "1\n0\n0\n0\nK\n");
  EXPECT_EQ(TextOf(wedges[17], "AmountText"), "0\nK\n") << "the backend has named too few prizes";

  // Longer than the whole countdown, yet the first number read below is still 3, because counting
  // waits for TouchToSpinReady.
  Wait(5);
  Reach(Moment::TouchToSpinReady);
  std::string seconds;
  // Reads 3, then 2; in the next second the label turns to 1 and the wheel is released, which ends
  // the loop with "32". The limit of nine characters stops it if the countdown never ends.
  while (StateOf(screen) == "Invites" && seconds.size() < 9) {
    seconds += TextOf(screen, "AutoSpinValue");
    Wait(1);
  }
  EXPECT_EQ(seconds, "32");
  EXPECT_EQ(TextOf(screen, "AutoSpinValue"), "1");
  Reach(Moment::TouchToSpinComplete);
  Wait(12);
  // Each of the 18 wedges spans 20 degrees, so index 2 rests at 40. The wheel has landed by now
  // but stays in Spins, as the backend hasn't paid.
  EXPECT_NEAR(segments->Transform().LocalAngle(), 2 * 360 / 18, 1);
  EXPECT_EQ(StateOf(screen), "Spins");
  model->Collections.at(0)->Dispatch();
  Wait(.25);
  EXPECT_EQ(StateOf(screen), "Celebrates");
  EXPECT_EQ(model->Refreshes, 1);

  // The placeholder stays through the start of the celebration; the count begins only at its own
  // moment.
  EXPECT_EQ(TextOf(screen, "DailyWheelValue"), "???");
  Reach(Moment::StartCoinCountTween);
  Wait(1.25);
  EXPECT_EQ(TextOf(screen, "DailyWheelValue"), "1,000,000");
  // Counting up the prize doesn't touch the wallet; its balance follows at DailyWheelComplete.
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "");
  Reach(Moment::DailyWheelComplete);
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "synchronise ");
  EXPECT_EQ(left, 1);
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("wheel shown", "wheel complete"));
}

// The payment comes before the spin this time, so landing alone starts the celebration. Of the
// four taps only the second counts: the first is too early, and the later ones find the listeners
// removed, which leaves one "wheel skipped".
TEST_F(DailyWheelTest, WhoIsInAHurrySeesTheSamePrize) {
  model->Collections.at(0)->Dispatch();
  Tap(screen, "TouchToSkipButton");  // not yet
  Reach(Moment::TouchToSpinReady);
  Tap(screen, "TouchToSkipButton");
  Tap(screen, "TouchToSkipButton");
  Tap(screen, "TouchToSpinButton");
  Reach(Moment::TouchToSpinComplete);
  // One second is enough for a skipped spin, where the full one was given twelve, and the angle is
  // the same 40 degrees.
  Wait(1);
  EXPECT_NEAR(screen->Find("Wheel/ContainerSegments")->Transform().LocalAngle(), 2 * 360 / 18, 1);
  EXPECT_EQ(StateOf(screen), "Celebrates");
  // Outlasts the 3 second countdown. A timer left running would press spin again and trigger
  // TouchToSpinPressed during the celebration.
  Wait(5);
  EXPECT_EQ(StateOf(screen), "Celebrates") << "the countdown has gone on";
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("wheel shown", "wheel skipped"));
}

TEST_F(DailyWheelTest, AFailedCollectionEndsInTheLobby) {
  Reach(Moment::TouchToSpinReady);
  Tap(screen, "TouchToSpinButton");
  Reach(Moment::TouchToSpinComplete);
  model->Collections.at(0)->ReportFail(MakeFailure<Exception>("Not today"));
  // Long enough to land while the error is open. The wheel must neither celebrate nor leave until
  // the player has dismissed it.
  Wait(12);
  EXPECT_EQ(StateOf(screen), "Spins");
  EXPECT_EQ(left, 0);
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(left, 1);
}

TEST_F(DailyWheelTest, CashbackIsShownOnceThereIsSome) {
  // The container refers to the panel itself through "#", so hiding it makes the panel inactive.
  // The result reads centre/not achieved, footer.
  const auto show = [](std::int64_t amount) -> std::string {
    const auto panel = Make(R"({"name": "Cashback", "components": [
        {"class": "Prefabs.Popups.CashbackBonusProperties", "ContainerCashBackBonus": "#"}], "children": [
          {"name": "IncludesBonusText", "components": [{"class": "Lumen.Label"}]},
          {"name": "BonusCenterValue", "components": [{"class": "Lumen.Label"}]},
          {"name": "BonusNotAchievedValue", "components": [{"class": "Lumen.Label"}]},
          {"name": "BonusFooterTitle", "components": [{"class": "Lumen.Label"}]},
          {"name": "BonusFooterValue", "components": [{"class": "Lumen.Label"}]}]})");
    const auto cashback = MakeRef<CashbackBonus>();
    cashback->Amount = amount;
    cashback->MinCollectValue = 500;
    const auto bonuses = MakeRef<DailyWheelBonuses>();
    bonuses->Bonuses = {cashback};
    panel->Get<CashbackBonusPresenter>()->SetPayload(bonuses);
    OpenScreen(panel);
    if (!panel->Active()) return "hidden";
    return Format("{0}/{1}, {2}", TextOf(panel, "BonusCenterValue"), TextOf(panel, "BonusNotAchievedValue"),
                  TextOf(panel, "BonusFooterValue"));
  };
  EXPECT_EQ(show(0), "hidden");
  // One coin short of the 500 leaves the centre empty and names the minimum; 1,250 fills the
  // centre and empties the other two.
  EXPECT_EQ(show(499), "/499, 500");
  EXPECT_EQ(show(1'250), "1,250/, ");
}

TEST_F(DailyWheelTest, OtherWheelsNameTheirPrizesInOneLine) {
  const auto& container = screen->Find("Wheel/ContainerSegments")->Transform();
  // Adds a nineteenth wedge directly, since the presenter makes only Coins segments, and reads it
  // back as the last child. A multiplier of 3 is written "3x", without the line breaks that coins
  // get.
  AddWheelSegment({WheelSegmentType::Multiplier, 3, 0},
                  *screen->Get<Prefabs::Popups::DailyWheelProperties>()->WheelSegmentLibrary, container,
                  *models->Get<Framework::ILocaleModel>());
  EXPECT_EQ(TextOf(container.Owner().Children().back(), "AmountText"), "3x");
}

}  // namespace
}  // namespace Veltro
