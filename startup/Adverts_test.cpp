#include "app/economy/topbar/TopBarButtons.h"
#include "bridges/ads/TestAdverts.h"
#include "framework/app/IMixerModel.h"
#include "framework/mvp/IAssetsModel.h"
#include "lumen/sound/AudioMixer.h"
#include "platform/context/VeltroContext.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class AdvertsTest : public MachineTest {
 protected:
  // A lobby whose button leads to videos.
  Ref<TestAdverts> StartAdverts() {
    const auto adverts = MakeRef<TestAdverts>();
    const auto context = Lumen::World::Find<IModelLocator>()->GetVeltroContext();
    dynamic_pointer_cast<VeltroContext>(context)->Register<IIronSourceService>(ServiceType::Public, adverts);
    Restart();
    return adverts;
  }
  void Restart() {
    WatchStates();
    Get<IApplicationModel>()->RestartApplication();
    WaitForLobby();
  }
  void WaitForLobby() {
    Lumen::StepUntil([this] { return !entered.empty() && entered.back() == "Lobby" && IsInLobby(); });
    entered.clear();
    Wait(1);  // until its music plays
  }
  static void WatchVideo() {
    Find("Screen/View_Lobby/WatchAdButton")->Get<WatchAdButtonPresenter>()->TriggerShowVideo();
    WaitFor("Popup/Popup_WatchAd");
    Wait(.1);
  }
  static bool IsHeard() {
    const auto mixer =
        Get<Norvik::IAssetsModel>()->LoadFromCache<Lumen::AudioMixer>("Assets/AppAssets/Audio/Main.asset");
    return mixer->Value("Volume") > Lumen::AudioMixer::Silence;
  }
};

TEST_F(AdvertsTest, AVideoPaysWholeCoins) {
  const auto adverts = StartAdverts();
  WatchVideo();
  EXPECT_FALSE(IsHeard());
  std::vector<Ref<IPaymentTransaction>> transactions;
  for (const double amount : {10.9, 20.9}) {
    const auto transaction = MakeRef<DataContracts::PaymentTransaction>();
    transaction->Amount = amount;
    transactions.push_back(transaction);
  }
  adverts->CompletedAdReward.Raise(MakeList(std::move(transactions)));
  WaitFor("Popup/Popup_RewardedAdvert");
  Wait(1);
  Picture("An advert has paid");
  EXPECT_EQ(FindBelow(Find("Popup/Popup_RewardedAdvert"), "CoinsAwardedAmount")->Get<Lumen::Label>()->Text(),
            "30");
  EXPECT_TRUE(IsHeard());
  Press("Popup/Popup_RewardedAdvert", "Button");
  WaitForLobby();
  EXPECT_FALSE(Find("Popup/Popup_RewardedAdvert"));
}

TEST_F(AdvertsTest, ARestartWaitsForTheEndOfAVideo) {
  const auto adverts = StartAdverts();
  WatchVideo();
  Get<IApplicationModel>()->RestartApplication();
  Wait(2);
  EXPECT_TRUE(Find("Popup/Popup_WatchAd"));
  adverts->Shown.back()->Dispatch(true);
  Lumen::StepUntil([this] { return !entered.empty() && entered.back() == "ApplicationPreloader"; });
  WaitForLobby();
}

TEST_F(AdvertsTest, PlayersHearWhatTheyHeardBeforeAVideo) {
  for (const bool isMuted : {true, false}) {
    const auto adverts = StartAdverts();
    const auto mixers = Get<IMixerModel>();
    isMuted ? mixers->MuteAllMixers() : mixers->UnmuteAllMixers();
    WatchVideo();
    EXPECT_FALSE(IsHeard());
    adverts->Shown.back()->Dispatch(true);
    WaitForLobby();
    EXPECT_EQ(IsHeard(), !isMuted);

    WatchVideo();
    StartAgain();  // the process was killed
    Wait(1);
    EXPECT_EQ(IsHeard(), !isMuted);
  }
}

}  // namespace
}  // namespace Veltro
