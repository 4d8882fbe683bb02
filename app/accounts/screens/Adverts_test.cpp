/*
 * Tests the two advert states, WatchAdState and InterstitialState, by opening their screens on
 * test models and looking at which triggers fire. Watch() gives its state the promise `video`,
 * while the test of the endings hands each state a promise of its own and settles it in different
 * ways. What fires is read from `ways`, where a noted trigger leaves its word and a space;
 * restarts are counted by a listener.
 */
#include "app/accounts/screens/Adverts.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "bridges/ads/TestAdverts.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/sound/AudioModel.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

class AdvertsTest : public testing::Test, public WaysOut {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<PersistentStoreModel>();
      AddModel<AudioModel>();
    }
  };

  AdvertsTest() { models->Get<IMixerModel>(); }

  Lumen::Handle<WatchAdState> Watch() {
    const auto state = Lumen::Object::Make("Advert")->Add<WatchAdState>();
    state->_shouldModifyMixersStatus = true;
    // The triggers are noted before the screen opens, so that one that fires during the opening is
    // caught as well.
    Note(state->AdComplete, "complete");
    Note(state->RewardReceived, "reward");
    state->SetPayload(video);
    OpenScreen(&state->Owner());
    return state;
  }

  const Lumen::TestFolders folders;
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  // Stays pending in these tests: a state made by Watch() is left through ExitState(), not by the
  // end of its video.
  const Ref<Promise<bool>> video = MakeRef<Promise<bool>>();
};

// A restart asked for during the video is put off, not lost: the count is 0 until ExitState() and
// 1 straight after it.
TEST_F(AdvertsTest, AVideoHoldsTheAppAsLongAsItIsThere) {
  const auto application = models->Get<IApplicationModel>();
  int restarts = 0;
  application->RestartRequired.Add([&] { ++restarts; });
  const auto state = Watch();
  application->RestartApplication();
  EXPECT_FALSE(models->Get<IForegroundService>()->Enabled());
  EXPECT_EQ(restarts, 0);
  state->ExitState();
  EXPECT_TRUE(models->Get<IForegroundService>()->Enabled());
  EXPECT_EQ(restarts, 1);
}

TEST_F(AdvertsTest, OnlyWhoeverStopsAVideoKnowsWhereToGo) {
  class Closed final : public OperationAbortedException {
    using OperationAbortedException::OperationAbortedException;
  };
  // A failure is an end like any other, even one derived from OperationAbortedException. Only
  // Abort() on the promise itself fires nothing.
  const struct {
    std::function<void(Promise<bool>&)> End;
    std::string Ways;
  } cases[] = {
      {[](Promise<bool>& video) { video.Dispatch(true); }, "complete "},
      {[](Promise<bool>& video) { video.ReportFail(MakeFailure<Exception>("No picture")); }, "complete "},
      {[](Promise<bool>& video) { video.ReportFail(MakeFailure<Closed>("Closed")); }, "complete "},
      {[](Promise<bool>& video) { video.Abort(); }, ""},
  };
  for (const auto& [end, expected] : cases) {
    const auto state = Lumen::Object::Make("Advert")->Add<WatchAdState>();
    Note(state->AdComplete, "complete");
    const auto own = MakeRef<Promise<bool>>();
    state->SetPayload(own);
    OpenScreen(&state->Owner());
    end(*own);
    // The exchange empties `ways`, so each case is judged by its own words.
    EXPECT_EQ(std::exchange(ways, ""), expected);
  }
}

TEST_F(AdvertsTest, TheRewardMayComeBeforeTheVideoIsClosed) {
  const auto adverts = MakeRef<TestAdverts>();
  // Registered before Watch(), so that the service is there when the state opens.
  models->Context->Register<IIronSourceService>(ServiceType::Public, adverts);
  const auto state = Watch();
  adverts->CompletedAdReward.Raise(MakeList<Ref<IPaymentTransaction>>({}));
  EXPECT_EQ(ways, "reward ");
  state->ExitState();
  // After ExitState() the same event adds no second "reward".
  adverts->CompletedAdReward.Raise(MakeList<Ref<IPaymentTransaction>>({}));
  EXPECT_EQ(ways, "reward ");
}

// This test registers no advert service, and the state completes within OpenScreen(), without a
// frame being stepped.
TEST_F(AdvertsTest, NobodyWaitsForAnAdvertThatIsntThere) {
  const auto state = Lumen::Object::Make("Interstitial")->Add<InterstitialState>();
  Note(state->InterstitialComplete, "complete");
  OpenScreen(&state->Owner());
  EXPECT_EQ(ways, "complete ");
}

}  // namespace
}  // namespace Veltro
