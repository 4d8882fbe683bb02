/*
 * Drives the service with a scripted network, a clock set by hand and catalogue promises that the
 * test answers itself. The fixture switches the service on, so a catalogue request is waiting when
 * a test begins. Tests raise the network's events, move time with Wait, and compare the calls in
 * Told and the outcomes of promises as text. Between them they cover starting, both kinds of
 * advert, time-outs, kept rewards and a network that throws.
 */
#include "bridges/ads/IronSourceService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/player/Player.h"
#include "core/log/LogTargets.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// A network that does what the test says, and writes down what it is told.
class TestNetwork final : public IIronSourceAgent, public IIronSourceEventHandler {
 public:
  bool HasVideo = false;
  bool HasInterstitial = false;
  // Makes the calls that go through Note or Answer throw; the questions about caps still answer.
  bool Throws = false;
  std::set<std::string> Capped;
  std::vector<std::string> Told;

  void SetUserId(const std::string& id) override { Note("user " + id); }
  void Init(const std::string& apiKey, const std::vector<std::string>& adUnits) override {
    Note("init " + apiKey);
    // Checked inside the call, so it holds for repeated starts too.
    EXPECT_THAT(adUnits, ElementsAre("interstitial", "rewardedvideo"));
  }
  void ValidateIntegration() override { Note("validate"); }
  void SetAdaptersDebug(bool on) override { Note(on ? "debug" : "no debug"); }
  void SetConsent(bool consent) override { Note(consent ? "consent" : "no consent"); }
  void OnApplicationPause(bool paused) override { Note(paused ? "pause" : "resume"); }
  bool IsRewardedVideoAvailable() override { return Answer(HasVideo); }
  bool IsInterstitialReady() override { return Answer(HasInterstitial); }
  bool IsOfferwallAvailable() override { return Answer(false); }
  bool IsRewardedVideoPlacementCapped(const std::string& name) override { return Capped.contains(name); }
  bool IsInterstitialPlacementCapped(const std::string& name) override { return Capped.contains(name); }
  void ShowRewardedVideo(const Text& placementName) override {
    // Tells a missing placement name apart from a given one.
    Note("video " + placementName.value_or("anywhere"));
  }
  void LoadInterstitial() override { Note("load"); }
  void ShowInterstitial() override { Note("interstitial"); }

  // Empties the list, so the next check sees only the calls made since this one.
  std::vector<std::string> TakeTold() { return std::exchange(Told, {}); }

 private:
  void Note(std::string call) {
    // Written down before the throw, so a test can see that a broken network was asked at all.
    Told.push_back(std::move(call));
    if (Throws) throw Exception("The network is broken");
  }
  bool Answer(bool answer) const {
    if (Throws) throw Exception("The network is broken");
    return answer;
  }
};

template <class... T>
std::string OutcomeOf(const Ref<Promise<T...>>& request) {
  const auto outcome = MakeRef<std::string>("open");  // the request may last longer
  // Both listeners are attached at once: a promise that has ended fills in the text before the
  // return, any other leaves it at open.
  request
      ->Then([outcome](const T&... value) {
        *outcome = (std::string("done") + ... + (value ? " true" : " false"));
      })
      ->Fail([outcome](const Failure& why) { *outcome = why->what(); });
  return *outcome;
}

class IronSourceServiceTest : public testing::Test {
 protected:
  IronSourceServiceTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // This asks for the catalogue, so catalogs.back() exists from the first line of a test.
    SwitchOn();
  }

  void SwitchOn() {
    const auto settings = MakeRef<DisplayAdSettings>();
    settings->ApiKey = "app-key-4711";
    service.OnDisplayAdSettingsReceived(settings);
  }
  void SwitchOff() { service.OnDisplayAdSettingsReceived(nullptr); }
  // Answers the latest catalogue request and gives the network a video, but raises no availability
  // event; a test does that itself.
  void OfferVideo() {
    const auto catalog = MakeRef<Catalog>();
    catalog->Products = MakeList<Ref<IProduct>>({MakeRef<Product>()});
    const auto answer = MakeRef<CatalogData>();
    answer->Catalog = catalog;
    catalogs.back()->Dispatch(answer);
    network->HasVideo = true;
  }
  void Pay(std::size_t transactions, bool forAdvert = true) {
    const auto data = MakeRef<PaymentsConsumedData>();
    // The transactions are null pointers, as only their number matters here.
    data->Payments = MakeList(std::vector<Ref<IPaymentTransaction>>(transactions));
    // Without this the data stands for a payment that has nothing to do with adverts.
    if (forAdvert) data->DisplayAd = MakeRef<DisplayAd>();
    service.OnPaymentsConsumedDataReceived(data);
  }
  void Wait(double seconds) {
    // Time moves first, so that calls which have become due can run in the frames that follow.
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
    Lumen::World::Step(0.02);
  }

  // Declared before the service, so it is there first and goes last.
  TestClock clock;
  Lumen::TestLog log;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<TestNetwork> network = MakeRef<TestNetwork>();
  // Grows by one with each request of the service, so its last entry is the one still to be
  // answered.
  std::vector<Ref<Promise<Ref<ICatalogData>>>> catalogs;
  // The same object is both the agent that is called and the source of events.
  IronSourceService service{network, network, MakeRef<DeferredCallFactory>(),
                            [this] { return catalogs.emplace_back(MakeRef<Promise<Ref<ICatalogData>>>()); }};
};

TEST_F(IronSourceServiceTest, TheNetworkIsStartedUntilItHasAdverts) {
  const auto settings = MakeRef<DisplayAdSettings>();
  // The account, the settings and the key are missing in turn. None of these calls may reach the
  // network or block the complete one below.
  service.Initialise({}, settings);
  service.Initialise("11", nullptr);
  service.Initialise("11", settings);
  EXPECT_THAT(network->TakeTold(), IsEmpty());
  settings->ApiKey = "app-key-4711";
  service.Initialise("11", settings);
  EXPECT_THAT(network->TakeTold(), ElementsAre("user 11", "init app-key-4711", "validate"));

  const auto ben = MakeRef<Player>();
  ben->PlatformAccountId = "12";
  service.OnUserChanged(ben);
  // The new player is told at once, and again with the next attempt 5 seconds later.
  EXPECT_THAT(network->TakeTold(), ElementsAre("user 12"));
  Wait(5);
  EXPECT_THAT(network->TakeTold(), ElementsAre("user 12", "init app-key-4711", "validate"));
  // The attempt after the next 5 seconds finds an advert and stops. Taking the advert away
  // afterwards doesn't start the attempts again, even in 60 seconds.
  network->HasInterstitial = true;
  Wait(5);
  network->HasInterstitial = false;
  Wait(60);
  EXPECT_THAT(network->TakeTold(), IsEmpty());
  EXPECT_THAT(log, Not(Contains(HasSubstr("app-key-4711"))));
}

TEST_F(IronSourceServiceTest, AVideoIsThereOnceItsPayIsKnownAndWhileItIsntCapped) {
  int news = 0;
  service.VideoAvailable.Add([&] { ++news; });
  network->HasVideo = true;
  // The first request fails, and Wait(5) is the default Delay, after which the service has asked
  // again.
  catalogs.back()->ReportFail(MakeFailure<Exception>("No answer"));
  Wait(5);
  // The network has a video, but what it pays isn't known yet.
  EXPECT_FALSE(service.IsVideoAvailable());
  OfferVideo();
  EXPECT_EQ(news, 1);
  EXPECT_TRUE(service.IsVideoAvailable());
  network->Capped = {"DefaultRewardedVideo"};
  EXPECT_FALSE(service.IsVideoAvailable());
  // One placement is still capped, but a single uncapped one is enough.
  service.RewardedVideoPlacements.insert("Another");
  EXPECT_TRUE(service.IsVideoAvailable());
  SwitchOff();
  EXPECT_FALSE(service.IsVideoAvailable());
}

TEST_F(IronSourceServiceTest, OnlyWhoeverWatchesToTheEndHasEarnedIt) {
  OfferVideo();
  // The second round also shows that the first one has left room for a new request.
  for (const bool watches : {true, false}) {
    const auto video = service.ShowRewardedVideo({}, "lobby");
    const auto same = service.ShowRewardedVideo({}, "lobby");
    // Two requests, but the network is told once.
    EXPECT_THAT(network->TakeTold(), ElementsAre("video lobby"));
    network->OnRewardedVideoAdOpenedEvent.Raise();
    network->OnRewardedVideoAvailabilityChangedEvent.Raise(false);  // the next one isn't there yet
    // Far beyond the 10 seconds allowed for opening, which no longer count once the video is open.
    Wait(60);
    EXPECT_EQ(OutcomeOf(video), "open");
    // Comes before the close, which reads whether the video was earned.
    if (watches) network->OnRewardedVideoAdRewardedEvent.Raise({});
    network->OnRewardedVideoAdClosedEvent.Raise();
    EXPECT_EQ(OutcomeOf(video), watches ? "done true" : "done false");
    EXPECT_EQ(OutcomeOf(same), OutcomeOf(video));
  }
}

TEST_F(IronSourceServiceTest, AVideoIsWaitedForAsLongAsTheCallerWants) {
  // With no time-out there is nothing to wait for, so this fails at once.
  EXPECT_EQ(OutcomeOf(service.ShowRewardedVideo({}, {})), "Video is unavailable");
  const auto late = service.ShowRewardedVideo(TimeSpan::FromSeconds(3), {});
  Wait(3);
  EXPECT_EQ(OutcomeOf(late), "Video load timed out");

  const auto video = service.ShowRewardedVideo(TimeSpan::FromSeconds(3), {});
  EXPECT_THAT(network->TakeTold(), IsEmpty());
  // The event alone starts the waiting request; HasVideo is still false.
  network->OnRewardedVideoAvailabilityChangedEvent.Raise(true);
  EXPECT_THAT(network->TakeTold(), ElementsAre("video anywhere"));
  network->OnRewardedVideoAdOpenedEvent.Raise();
  // The 3 seconds for loading are over, but they ended when the video started.
  Wait(3);
  EXPECT_EQ(OutcomeOf(video), "open");
}

TEST_F(IronSourceServiceTest, NobodyWaitsForWhatWillNeverEnd) {
  // Pairs an expected failure with what brings it about, applied to a video that was started but
  // hasn't opened.
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"IronSource service is disabled!", [this] { SwitchOff(); }},
      {"Video didn't open", [this] { Wait(10); }},
      {"Video failed to show",
       [this] {
         network->OnRewardedVideoAdShowFailedEvent.Raise({509, "No fill"});
       }},
      {"Video is no longer available",
       [this] { network->OnRewardedVideoAvailabilityChangedEvent.Raise(false); }},
  };
  for (const auto& [outcome, end] : ends) {
    // Needed after the first round, which switches the service off; in later rounds it changes
    // nothing.
    SwitchOn();
    OfferVideo();
    const auto video = service.ShowRewardedVideo({}, {});
    EXPECT_EQ(OutcomeOf(video), "open");
    end();
    EXPECT_EQ(OutcomeOf(video), outcome);
  }
  SwitchOff();
  EXPECT_EQ(OutcomeOf(service.ShowRewardedVideo({}, {})), "IronSource service is disabled!");
  // Switched off, interstitial requests give null and not a failed promise, even when forced.
  EXPECT_FALSE(service.LoadInterstitial(true));
  EXPECT_FALSE(service.ShowInterstitial(true));
}

TEST_F(IronSourceServiceTest, AnInterstitialIsLoadedAndShownOnce) {
  EXPECT_EQ(OutcomeOf(service.ShowInterstitial(false)), "Not available");
  const auto replaced = service.LoadInterstitial(false);
  // Refused, as the first is still loading; the next line forces its way past it.
  EXPECT_FALSE(service.LoadInterstitial(false));
  const auto loaded = service.LoadInterstitial(true);
  EXPECT_EQ(OutcomeOf(replaced), "Another interstitial was asked for");
  EXPECT_EQ(OutcomeOf(loaded), "open");
  network->HasInterstitial = true;
  network->OnInterstitialAdReadyEvent.Raise();
  EXPECT_EQ(OutcomeOf(loaded), "done");

  const auto shown = service.ShowInterstitial(false);
  network->OnInterstitialAdOpenedEvent.Raise();
  Wait(60);
  EXPECT_EQ(OutcomeOf(shown), "open");
  network->OnInterstitialAdClosedEvent.Raise();
  EXPECT_EQ(OutcomeOf(shown), "done");
  // The network still says that it has one, but the request ended with the close and nothing was
  // loaded since.
  EXPECT_EQ(OutcomeOf(service.ShowInterstitial(false)),
            "Error:Ad token is null when interstitial is available");
  // Two loads for three requests: the refused one didn't reach the network.
  EXPECT_THAT(network->TakeTold(), ElementsAre("load", "load", "interstitial"));

  // HasInterstitial is still true, so this request is ready at once and can be shown on the next
  // line.
  service.LoadInterstitial(false);
  const auto stuck = service.ShowInterstitial(false);
  Wait(10);
  EXPECT_EQ(OutcomeOf(stuck), "Interstitial ad didn't open");
}

TEST_F(IronSourceServiceTest, AnInterstitialIsLoadedOnDemand) {
  // Once the showing has to start the load itself, once it joins one that runs. Either way the
  // network is told to load a single time.
  for (const bool isLoading : {false, true}) {
    network->HasInterstitial = false;
    if (isLoading) service.LoadInterstitial(false);
    const auto shown = service.ShowInterstitial(true);
    EXPECT_THAT(network->TakeTold(), ElementsAre("load"));
    network->HasInterstitial = true;
    network->OnInterstitialAdReadyEvent.Raise();
    // The ready event is enough to show it; the caller doesn't ask again.
    EXPECT_THAT(network->TakeTold(), ElementsAre("interstitial"));
    network->OnInterstitialAdClosedEvent.Raise();
    EXPECT_EQ(OutcomeOf(shown), "done");
  }
  network->HasInterstitial = false;
  // A load that fails has to reach the caller who asked for the showing.
  const auto refused = service.ShowInterstitial(true);
  network->OnInterstitialAdLoadFailedEvent.Raise({509, "No fill"});
  EXPECT_EQ(OutcomeOf(refused), "Interstitial ad failed to load");
}

TEST_F(IronSourceServiceTest, WhatNobodyHearsOfIsKeptForThisPlayer) {
  Pay(1, false);
  EXPECT_FALSE(service.TakeAdRewards());
  Pay(1);
  Pay(2);
  // One and two payments add up to 3, and taking them leaves nothing for the next call.
  EXPECT_THAT(*service.TakeAdRewards(), SizeIs(3));
  EXPECT_FALSE(service.TakeAdRewards());
  Pay(1);
  // Another player mustn't find what the previous one was paid.
  service.OnUserChanged(MakeRef<Player>());
  EXPECT_FALSE(service.TakeAdRewards());

  std::size_t heard = 0;
  service.CompletedAdReward.Add([&](const auto& transactions) { heard = transactions->size(); });
  Pay(2);
  EXPECT_EQ(heard, 2);
  // A payment that was heard isn't kept as well.
  EXPECT_FALSE(service.TakeAdRewards());
}

TEST_F(IronSourceServiceTest, ABrokenNetworkCostsWarningsAlone) {
  OfferVideo();
  const auto video = [&] { return OutcomeOf(service.ShowRewardedVideo(TimeSpan::FromSeconds(1), {})); };
  int errors = 0;
  Lumen::EngineLog::Received.Add([&](const auto&, const auto&, Lumen::LogKind kind) {
    // Counts errors and exceptions only, so warnings are allowed.
    errors += kind == Lumen::LogKind::Error || kind == Lumen::LogKind::Exception;
  });
  network->Throws = true;
  const auto settings = MakeRef<DisplayAdSettings>();
  settings->ApiKey = "key";
  service.Initialise("11", settings);
  service.SetConsent(true);
  service.SetDebug(true);
  service.Pause(true);
  // The question about a video throws, which reads as none available, so the request waits out its
  // second.
  EXPECT_EQ(video(), "open");
  // Starts the waiting video. The call throws, which ends the request and leaves room for the one
  // below.
  network->OnRewardedVideoAvailabilityChangedEvent.Raise(true);
  EXPECT_EQ(OutcomeOf(service.LoadInterstitial(false)), "Interstitial ad can't be loaded");
  EXPECT_THAT(network->Told, Contains("video anywhere"));
  EXPECT_EQ(errors, 0);
  network->Throws = false;
  // The catalogue was answered at the start and HasVideo is still true, so this one is started
  // right away.
  EXPECT_EQ(video(), "open") << "The next one is shown again";
  EXPECT_THAT(network->Told.back(), "video anywhere");
}

}  // namespace
}  // namespace Veltro
