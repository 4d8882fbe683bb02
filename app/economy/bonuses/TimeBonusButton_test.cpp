/*
 * Drives the time bonus button with a test clock and stepped frames, and reads what reached the
 * wallet from its record of calls. Tests put a bonus into the model with StartPeriod, let time
 * pass with Wait and look at the text and the button. As they hold the promise of each collection,
 * they can check the screen before and after the answer, or answer when the screen has gone.
 */
#include "app/economy/bonuses/TimeBonusButton.h"

#include <gmock/gmock.h>

#include "app/economy/bonuses/TestBonusScreens.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "lumen/motion/Particles.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class TimeBonusTest : public BonusScreenTest {
 protected:
  // Press ignores taps while the interface is disabled, so each test starts with it enabled.
  TimeBonusTest() { models->Get<IApplicationModel>()->EnableUI(); }

  // Four bars in four hours.
  void StartPeriod(double hoursLeft = 4) const {
    const auto bonus = MakeRef<TimeBonus>();
    bonus->Type = BonusType::TimeBonus;
    bonus->BarsCount = 4;
    bonus->RecurrenceInterval = 4 * 3600;
    // The bonus is full hoursLeft after the present time of the clock: with 3 of the 4 hours left
    // one bar is full, with 0 all four are.
    bonus->ExpirationDate = Clock::Current().UtcNow() + TimeSpan::FromHours(hoursLeft);
    model->Bonuses = {bonus};
  }
  void Wait(TimeSpan length) {
    // The clock moves first, so that the tick in the step below sees the new time. The step lasts
    // one second whatever the length, so Wait(TimeSpan()) gives a tick without moving the clock.
    clock.Advance(length);
    Lumen::World::Step(1);
  }
  std::string Shown() const { return TextOf(button, "ButtonText"); }
  bool IsAlive() const { return button->Find("Button")->Get<Lumen::Button>()->Interactable(); }
  const std::string& Shows() const { return models->Get<TestWallet>()->Calls; }

  TestClock clock;
  const Lumen::Handle<TestBonusModel> model = models->Get<TestBonusModel>();
  const Lumen::Handle<Lumen::Object> button = Make(R"({"name": "Time",
      "components": [{"class": "Prefabs.Components.TopBar.TimeBonusProperties"}], "children": [
        {"name": "Segments", "components": [{"class": "UIMultiFill"}]},
        {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "Button", "components": [{"class": "Lumen.Button"}]},
        {"name": "CollectAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "ConsumeAudio", "components": [{"class": "AudioComponent"}]},
        {"name": "CoinAttractor", "components": [
          {"class": "ParticleAttractor", "VelocityCurve": {"Keys": [{"Time": 0, "Value": 0}, {"Time": 1, "Value": 1}]}}],
         "children": [{"name": "ParticleSystem", "components": [
           {"class": "Lumen.Particles", "Burst": 5, "StartLifetime": 1}]}]},
        {"name": "BonusAnimation", "components": [{"class": "TimeBonusAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "Counts"}, {"Name": "Offers"}, {"Name": "Pays"}],
            "Changes": [{"Trigger": "CollectBonusReady", "To": "Offers"},
                        {"Trigger": "CollectBonus", "To": "Pays"}]}}]}]}]})");
};

TEST_F(TimeBonusTest, PaysFromTheFirstFullBarOnAndCountsAnew) {
  Lumen::Object::Make("Purse")->Add<ParticleAttractorTarget>();
  StartPeriod();
  OpenScreen(button);
  EXPECT_EQ(Shown(), "04:00:00 left");
  // A bar takes 4 * 3600 / 4 = 3600 seconds, so this stops one second short of the first.
  Wait(TimeSpan::FromSeconds(3599));
  EXPECT_EQ(Shown(), "03:00:01 left");
  EXPECT_FALSE(IsAlive());
  Wait(TimeSpan::FromSeconds(1));
  EXPECT_EQ(Shown(), "Collect");
  EXPECT_EQ(StateOf(button), "Offers");
  // The offer was written only when it began; this tick brings the countdown back, and the button
  // stays alive.
  Wait(TimeSpan::FromSeconds(1));
  EXPECT_EQ(Shown(), "02:59:59 left");
  EXPECT_TRUE(IsAlive());

  models->Get<IApplicationModel>()->DisableUI();
  Tap(button, "Button");
  EXPECT_THAT(model->Collected, ElementsAre());
  models->Get<IApplicationModel>()->EnableUI();
  Tap(button, "Button");
  Tap(button, "Button");
  Wait(TimeSpan::FromSeconds(1));
  EXPECT_THAT(model->Collected, ElementsAre(ElementsAre(BonusType::TimeBonus)));
  EXPECT_EQ(Shown(), "02:59:59 left") << "it waits for the answer";
  EXPECT_FALSE(IsAlive());

  // The new period is in place before the promise is fulfilled, in the order that IBonusService
  // promises to its listeners.
  StartPeriod();
  model->Collections.at(0)->Dispatch();
  Wait(TimeSpan::FromSeconds(1));
  EXPECT_EQ(StateOf(button), "Pays");
  EXPECT_EQ(Shown(), "03:59:59 left");
  // Reports the animation's moment by hand, which starts the particles. They live for 1 second, so
  // they are still flying after 0.2 and have arrived after 2 more.
  button->GetBelow<TimeBonusAnimation>()->AnimationComplete(TimeBonusAnimationState::AttractCoins);
  Lumen::World::Step(.2);
  EXPECT_EQ(Shows(), "") << "the coins are still flying";
  for (int i = 0; i < 20; ++i) Lumen::World::Step(.1);
  EXPECT_EQ(Shows(), "synchronise ");
}

TEST_F(TimeBonusTest, AFullOneKeepsItsLastText) {
  StartPeriod(2);
  OpenScreen(button);
  // Two bars are full from the start, so the offer was already made on opening. With one second
  // left the countdown is written, and at zero neither a countdown nor a new offer replaces it.
  Wait(TimeSpan::FromSeconds(7199));
  Wait(TimeSpan::FromSeconds(1));
  EXPECT_EQ(Shown(), "00:00:01 left");
  EXPECT_TRUE(IsAlive());
}

TEST_F(TimeBonusTest, FollowsABonusThatIsReplacedMeanwhile) {
  OpenScreen(button);
  EXPECT_EQ(Shown(), "");
  EXPECT_FALSE(IsAlive());
  StartPeriod(3);
  Wait(TimeSpan());
  EXPECT_TRUE(IsAlive());
  StartPeriod();  // it has been collected elsewhere
  Wait(TimeSpan());
  EXPECT_FALSE(IsAlive());
  // The period before had no full bar and so reset offersToCollect_. This tick therefore counts as
  // a new offer, and its text overwrites the countdown.
  StartPeriod(3);
  Wait(TimeSpan());
  EXPECT_EQ(Shown(), "Collect");
}

TEST_F(TimeBonusTest, PaysAlsoWhoHasLeftMeanwhile) {
  StartPeriod(0);
  OpenScreen(button);
  Tap(button, "Button");
  // Nothing has been collected yet when the view goes, so it is the handler without an owner in
  // Collect that shows the coins after the answer.
  button->Destroy();
  EXPECT_EQ(Shows(), "");
  model->Collections.at(0)->Dispatch();
  EXPECT_EQ(Shows(), "synchronise ");
}

TEST_F(TimeBonusTest, AFailedCollectionEndsInARestart) {
  int restarts = 0;
  models->Get<IApplicationModel>()->RestartRequired.Add([&] { ++restarts; });
  StartPeriod(0);
  OpenScreen(button);
  Tap(button, "Button");
  // The failure goes through OnCollectionFailed, so the player reads the description of
  // InvalidBonus and not the text of this exception.
  model->Collections.at(0)->ReportFail(MakeFailure<Exception>("Not today"));
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(restarts, 1);
}

}  // namespace
}  // namespace Veltro
