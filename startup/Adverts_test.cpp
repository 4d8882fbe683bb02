/*
 * Plays rewarded videos and interstitials against the sandbox and checks that their coins are paid
 * once, shown at a fitting moment and not lost on the way. A test first tells the sandbox which
 * button ends the next video and how the payment call will fare, then starts the video from the
 * lobby or from a campaign. The payment reaches the backend apart from the app, so booked coins,
 * the wallet's server balance and the shown balance can differ for a while, and the tests wait for
 * each on its own.
 */
#include "sandbox/device/Adverts.h"

#include <gmock/gmock.h>

#include "bridges/ads/IIronSourceService.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/sound/IMixerModel.h"
#include "lumen/sound/AudioMixer.h"
#include "platform/context/IVeltroContext.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::IsEmpty;

constexpr const char* RewardPopup = "Popup/Popup_RewardedAdvert";
constexpr const char* PaymentCall = "/adverts/watched";  // by the advertising network

class AdvertsTest : public MachineTest {
 protected:
  AdvertsTest() { WaitForVideos(); }

  static Lumen::Handle<Lumen::Object> WatchButton() { return Find("Screen/View_Lobby/WatchAdButton"); }
  static std::string Offer() {
    return FindBelow(WatchButton(), "WatchVideoText")->Get<Lumen::Label>()->Text();
  }
  static void WaitForVideos() {
    Lumen::StepUntil([] { return IsInLobby() && Offer() == "Watch a video"; });
    Wait(1);  // until the lobby's music plays
  }
  // Until a button of the video is pressed.
  void Watch(const std::string& button) {
    // The button has to be chosen before the press that opens the video.
    Adverts::PressNext(button);
    Press("Screen/View_Lobby/WatchAdButton", "Face");
  }
  // Leaving the app for a link breaks off the pushes, and one of them tells of a video's coins.
  static void FollowCampaign(const std::string& campaign) {
    // Waits for the pushes to go and to come back. Without the step between, the connection from
    // before the link would satisfy the last wait at once.
    Lumen::StepUntil(&IsReachedByPushes);
    FollowLink("campaign=" + campaign);
    Lumen::StepUntil([] { return !IsReachedByPushes(); });
    Lumen::StepUntil(&IsReachedByPushes);
  }
  void TakeReward() {
    WaitFor(RewardPopup);
    Wait(1);
    Press(RewardPopup, "Button");
    Lumen::StepUntil([] { return IsInLobby() && !Find(RewardPopup); });
  }
  // Stays before the video until the network's news are released.
  void StayInVideo() {
    // Holding back the news of the end keeps Popup_WatchAd up until Adverts::Release.
    Adverts::Hold(Adverts::Reply::Ended);
    Watch("Close");
    WaitFor("Popup/Popup_WatchAd");
    Wait(.1);
  }

  static bool IsHeard() {
    const auto mixer =
        Get<Norvik::IAssetsModel>()->LoadFromCache<Lumen::AudioMixer>("Assets/AppAssets/Audio/Main.asset");
    return mixer->Value("Volume") > Lumen::AudioMixer::Silence;
  }
};

TEST_F(AdvertsTest, AVideoIsPaidOnceFiveTimesADayAndToWhoeverWatchesIt) {
  Picture("The lobby has a video");
  // The first payment call is cut and a second follows. Both are for one video, so 100,000 becomes
  // 101,500 and stays there, also after a new start.
  sandbox->Network().CutNext(PaymentCall, 1);
  Watch("Watch to the end");
  WaitFor(RewardPopup);
  Wait(1);
  Picture("An advert has paid");
  EXPECT_EQ(FindBelow(Find(RewardPopup), "CoinsAwardedAmount")->Get<Lumen::Label>()->Text(), "1,500");
  EXPECT_EQ(FindBelow(Find(RewardPopup), "NewBalanceAmount")->Get<Lumen::Label>()->Text(), "101,500");
  TakeReward();
  Lumen::StepUntil([this] { return Calls(PaymentCall) == 2; });
  Wait(2);
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(Shown(), 101'500);
  StartAgain();
  WaitForVideos();
  EXPECT_EQ(Shown(), 101'500);

  // A video that is closed early pays nothing, and doesn't use up one of the day's five either.
  Watch("Close");
  Wait(2);
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Booked(), 101'500);

  // Four more videos at 1,500 each bring 101,500 to 107,500 and use up the day's offer. Pressing
  // the button then leaves the player in the lobby.
  for (int video = 2; video <= 5; ++video) {
    Watch("Watch to the end");
    TakeReward();
  }
  EXPECT_EQ(Shown(), 107'500);
  EXPECT_EQ(Offer(), "More videos soon");
  Picture("The lobby has no more videos");
  Press("Screen/View_Lobby/WatchAdButton", "Face");
  Wait(1);
  EXPECT_TRUE(IsInLobby());

  // The other account has its own count of videos, so the offer is back. Its 750,000 grows to
  // 751,500, while the first account's booked balance stays at 107,500.
  SignInBySettings("Facebook", "Ben Pier");
  Press("Popup/Popup_AccountConflict/Stage/Other", "Button");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 750'000; });
  WaitForVideos();
  Watch("Watch to the end");
  TakeReward();
  EXPECT_EQ(Shown(), 751'500);
  EXPECT_EQ(Booked(), 107'500);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

TEST_F(AdvertsTest, CoinsThatComeBehindAPopupAreShownAfterIt) {
  // Three failed calls put the payment off for long enough to open the settings first. The wallet
  // then knows of the coins, but their popup comes only after the settings are closed.
  for (int call = 0; call < 3; ++call) sandbox->Network().AnswerNext(PaymentCall, {.Status = 500});
  Watch("Watch to the end");
  Lumen::StepUntil([this] { return Calls(PaymentCall) > 0 && IsInLobby(); });
  OpenSettings();
  Lumen::StepUntil([] { return Get<IWalletModel>()->ServerBalance().Value() == 101'500; });
  Wait(1);
  EXPECT_TRUE(Find("Popup/Popup_Settings"));
  PressBack();
  WaitFor(RewardPopup);
  TakeReward();
  EXPECT_EQ(Shown(), 101'500);
}

TEST_F(AdvertsTest, CoinsThatComeWhileNoPushReachesTheAppAreShownAfterIt) {
  // Changes the balance from within the log's own event, just as the app subscribes again. The
  // handler stays for the rest of the test, which does no harm because it sets a fixed balance
  // instead of adding to it.
  Lumen::EngineLog::Received.Add([this](const std::string& line, const auto&, auto) {
    if (line.find("subscribed. channel: /users") == line.npos) return;  // the last moment before they come
    sandbox->Backend().Change([](BackendWorld& world) { world.Accounts[0].Balance = 101'500; });
  });
  Lumen::App::SetPaused(true);
  Lumen::App::SetPaused(false);
  Lumen::StepUntil([] { return Shown() == 101'500; });
}

TEST_F(AdvertsTest, WhatWasWatchedBeforeTheEndIsPaidAtTheNextStart) {
  // The only call before the new start fails, so nothing is booked by then. The coins must come
  // from a call repeated after it.
  sandbox->Network().AnswerNext(PaymentCall, {.Status = 500});
  Watch("Watch to the end");
  Lumen::StepUntil([this] { return Calls(PaymentCall) == 1; });
  EXPECT_EQ(Booked(), 100'000);
  StartAgain();
  Lumen::StepUntil([this] { return Booked() == 101'500; });
}

TEST_F(AdvertsTest, CampaignsShowAdverts) {
  // Campaign 210 shows an interstitial by itself, while 211 opens a popup whose button starts a
  // rewarded video.
  Adverts::PressNext("Close");
  FollowCampaign("210");
  Lumen::StepUntil([] {
    const auto told = ServiceLog::Lines("Adverts");
    return std::ranges::count(told, "showInterstitial()") == 1;
  });
  Lumen::StepUntil(&IsInLobby);

  FollowCampaign("211");
  WaitFor("Popup/Popup_LiveOpsDisplay");
  Wait(1);
  Picture("A campaign offers a video");
  Adverts::PressNext("Watch to the end");
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  WaitFor(RewardPopup);
  EXPECT_THAT(ServiceLog::Lines("Adverts"), Contains(R"(showRewardedVideo("campaign"))"));
  TakeReward();
  EXPECT_EQ(Shown(), 101'500);
}

TEST_F(AdvertsTest, AnAdvertWhoseCampaignHasGoneServesTheNextOne) {
  const auto adverts = Lumen::World::Find<IModelLocator>()->GetVeltroContext()->IronSource();
  // With the settings open, the interstitial gets loaded but not shown, and the restart then takes
  // its campaign away. The loaded advert must stay available and be used up by the next campaign
  // that wants one.
  OpenSettings();
  FollowLink("campaign=210");
  Lumen::StepUntil([&] { return adverts->IsInterstitialAvailable(); });
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  EXPECT_TRUE(adverts->IsInterstitialAvailable());
  Adverts::PressNext("Close");
  FollowLink("campaign=210");
  Lumen::StepUntil([&] { return !adverts->IsInterstitialAvailable(); });
}

TEST_F(AdvertsTest, InAGameTheCoinsWaitForTheEndOfARound) {
  Play("Harbour Lights", "100");
  // The failed call puts the payment off, so the coins arrive while the player is in the game. The
  // popup must not show before a round has ended.
  sandbox->Network().AnswerNext(PaymentCall, {.Status = 500});
  FollowCampaign("211");
  WaitFor("Popup/Popup_LiveOpsDisplay");
  Wait(1);
  Adverts::PressNext("Watch to the end");
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  Lumen::StepUntil([] { return Get<IWalletModel>()->ServerBalance().Value() == 101'500; });
  Wait(1);
  EXPECT_FALSE(Find(RewardPopup));
  SetNextNumbers("[0,0,0]");
  PressSpin();
  WaitFor(RewardPopup);
  Wait(1);
  // The round gains 220 on top of the video's coins: 101,500 + 220 = 101,720.
  EXPECT_EQ(FindBelow(Find(RewardPopup), "NewBalanceAmount")->Get<Lumen::Label>()->Text(), "101,720");
  Press(RewardPopup, "Button");
  Lumen::StepUntil([] { return Shown() == 101'720; });
}

TEST_F(AdvertsTest, ARestartWaitsForTheEndOfAVideo) {
  StayInVideo();
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  // Time enough for a restart to go ahead if it didn't wait for the video.
  Wait(2);
  EXPECT_TRUE(Find("Popup/Popup_WatchAd"));
  Adverts::Release();
  Lumen::StepUntil([this] { return !entered.empty() && entered.back() == "ApplicationPreloader"; });
  Lumen::StepUntil(&IsInLobby);
}

TEST_F(AdvertsTest, PlayersHearWhatTheyHeardBeforeAVideo) {
  for (const bool isMuted : {true, false}) {
    // Looked up in each pass, since StartAgain at the end of the first one replaces the app and
    // its models.
    const auto mixers = Get<IMixerModel>();
    isMuted ? mixers->MuteAllMixers() : mixers->UnmuteAllMixers();
    StayInVideo();
    EXPECT_FALSE(IsHeard());
    Adverts::Release();
    Lumen::StepUntil(&IsInLobby);
    EXPECT_EQ(IsHeard(), !isMuted);

    // The second video never ends for this process. The silence it needs must not be taken for the
    // player's own setting at the next start.
    StayInVideo();
    StartAgain();  // the process was killed
    WaitForVideos();
    EXPECT_EQ(IsHeard(), !isMuted);
  }
}

}  // namespace
}  // namespace Veltro
