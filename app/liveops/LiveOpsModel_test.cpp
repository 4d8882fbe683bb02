/*
 * Tests the queue, the end location model and the outcome of a target action. The queue tests
 * record the oldest item at every announcement and compare that record with the expected order.
 * Test items stand in for real ones: their state can be set, and their diary shows whether they
 * were closed.
 */
#include "app/liveops/LiveOpsModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/TestLiveOpsItem.h"
#include "base/Format.h"
#include "contracts/store/Product.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class LiveOpsModelTest : public testing::Test {
 protected:
  LiveOpsModelTest() {
    // Reads the queue while the event is being raised, so the model must have updated the queue
    // before it announces.
    model.PendingItem.Add([this] { announced.push_back(model.GetPendingItem()); });
  }

  PallowLiveOpsModel model;
  std::vector<Ref<ILiveOpsItem>> announced;
  const Ref<TestLiveOpsItem> first = MakeRef<TestLiveOpsItem>();
  const Ref<TestLiveOpsItem> second = MakeRef<TestLiveOpsItem>();
  const Ref<TestLiveOpsItem> third = MakeRef<TestLiveOpsItem>();
};

TEST_F(LiveOpsModelTest, AnnouncesEachItemWhenThoseBeforeItAreTriggered) {
  model.QueueItem(first);
  model.QueueItem(second);
  model.QueueItem(third);
  EXPECT_THAT(announced, ElementsAre(first));
  second->Triggered();
  // The second item left from the middle. The first is still the oldest and is announced once
  // more.
  EXPECT_THAT(announced, ElementsAre(first, first));
  first->Triggered();
  // The second is gone already, so the third follows the first directly.
  EXPECT_THAT(announced, ElementsAre(first, first, third));
  third->Triggered();
  EXPECT_FALSE(model.HasPendingItem());
  // The last trigger empties the queue and announces nothing, so the count stays at 3.
  EXPECT_EQ(announced.size(), 3);
  EXPECT_THROW(model.GetPendingItem(), std::out_of_range);
}

TEST_F(LiveOpsModelTest, ARestartClosesWhatHasNotBeenShown) {
  second->CurrentState = LiveOpsItemState::Shown;
  third->CurrentState = LiveOpsItemState::Clicked;
  for (const auto& item : {first, second, third}) model.QueueItem(item);
  // Closing the first item both changes the queue and throws, to show that the reset copes with
  // each.
  first->WhenClosed = [&] {
    model.QueueItem(first);  // its campaign goes on
    throw Exception("The backend is gone");
  };
  model.Reset();
  EXPECT_EQ(first->Diary, "closed ");
  EXPECT_EQ(second->Diary, "");
  // A clicked item is closed too, since Reset skips just the state Shown. It also shows that the
  // exception from the first item didn't end the loop.
  EXPECT_EQ(third->Diary, "closed ");

  // The queue now holds the first item, which queued itself again during the reset, and then the
  // second.
  model.QueueItem(second);
  announced.clear();
  first->Triggered();
  EXPECT_THAT(announced, ElementsAre(second));
  second->Triggered();
  EXPECT_FALSE(model.HasPendingItem());
}

TEST(LiveOpsEndLocationModelTest, KnowsWhatKindOfPlaceIsReady) {
  LiveOpsEndLocationModel model;
  EXPECT_FALSE(model.HasReadyEndLocation());
  const auto shop = MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer");
  shop->Product = MakeRef<IProduct>();
  model.SetEndLocation(shop);
  EXPECT_TRUE(model.HasReadyEndLocationOfType<ILiveOpsProductEndLocation>());
  EXPECT_FALSE(model.HasReadyEndLocationOfType<ILiveOpsGameEndLocation>());

  shop->Execute();
  EXPECT_THROW(shop->Execute(), InvalidOperationException);
  // An executed location is no longer ready, but it is still there and its type can still be asked
  // for.
  EXPECT_FALSE(model.HasReadyEndLocationOfType<ILiveOpsProductEndLocation>());
  EXPECT_TRUE(model.HasEndLocationOfType<ILiveOpsProductEndLocation>());

  const auto again = dynamic_pointer_cast<LiveOpsProductEndLocation>(shop->Clone());
  EXPECT_TRUE(again->IsReady());
  EXPECT_EQ(again->Product, shop->Product);
  EXPECT_EQ(again->OfferId, "offer");

  model.Reset();
  EXPECT_FALSE(model.HasEndLocation());
}

TEST(LiveOpsTargetActionsTest, WhoeverWaitsForTheOutcomeHearsOfALaterPromise) {
  const LiveOpsCoinsTargetAction coins(500);
  std::string heard;
  // The listeners are attached before there is a promise for the click. They hear of it because
  // SetOutcome relays into the promise they already hold.
  coins.Outcome()
      ->Progress([&](float progress) { heard += Format("{0} ", progress); })
      ->Fail([&](const Failure& why) { heard += why->what(); });
  const auto click = MakeRef<Promise<>>();
  coins.SetOutcome(click);
  click->ReportProgress(0.5);
  click->ReportFail(MakeFailure<Exception>("Offline"));
  EXPECT_EQ(heard, "0.5 Offline");
}

}  // namespace
}  // namespace Veltro
