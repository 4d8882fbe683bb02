/*
 * Plays the upsale wheel on a built screen, by taps and steps of time, and reads the texts and the
 * fired triggers. The fixture enters the screen with a product for 20,000 coins and three
 * multipliers; ReturnWith leaves it and enters it again with a payment. The last test takes the
 * same payments to the popup that follows.
 */
#include "app/payments/screens/UpsaleScreen.h"

#include "app/payments/screens/PaymentCompleteViews.h"
#include "app/payments/screens/TestPayments.h"
#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

class UpsaleTest : public PaymentScreenTest {
 protected:
  UpsaleTest() {
    Note(presenter->Closed, "closed");
    Note(presenter->PurchaseUpsale, "buy");
    Note(presenter->Completed, "completed");
    // Pairs of id and multiplier. They must be there before the payload is set, which copies them
    // into the segments.
    till->SetMultipliers({{11, 2}, {12, 5}, {13, 3}});
    presenter->SetPayload(Ref<IStoreProduct>(TestProduct::Make("wheel_small", .99f, 20'000)));
    OpenScreen(screen);
  }

  // The purchase has ended, and leads back to the wheel.
  void ReturnWith(const Text& multiplierId, double coins) {
    // Left first, as during a real purchase, so that the screen is entered anew with the second
    // payload.
    for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
    presenter->SetPayload(Payment(multiplierId, coins));
    OpenScreen(screen);
  }
  static Ref<Data::PaymentTransaction> Payment(const Text& multiplierId, double coins) {
    const auto payment = MakeRef<DataContracts::PaymentTransaction>();
    payment->MultiplierId = multiplierId;
    payment->Amount = coins;
    return MakeRef<Data::PaymentTransaction>(payment, 0, nullptr);
  }
  // What stands in one line at the end.
  std::string Result() const {
    std::string line;
    for (const std::string_view name : {"OriginalCoinsValue", "MultiplierValue", "FinalCoinsValue"}) {
      line += TextOf(screen, "PostPurchase/" + std::string(name)) + "|";
    }
    return line;
  }

  const Lumen::Handle<Lumen::Object> screen = Make(WheelDesign());
  const Lumen::Handle<UpsalePresenter> presenter = screen->Get<UpsalePresenter>();
};

TEST_F(UpsaleTest, ATurnIsBoughtAndStopsWhereThePaymentSays) {
  const auto wedges = screen->Find("Wheel/ContainerSegments")->Children();
  ASSERT_EQ(wedges.size(), 3u);
  EXPECT_EQ(TextOf(wedges[1], "AmountText"), "5x");
  EXPECT_EQ(TextOf(screen, "PrePurchase/MultiplierValue"), "up to 5x");
  EXPECT_EQ(TextOf(screen, "PrePurchase/MultiplierSubtext"), "for $0.99");
  // With sound on, the purchase waits for it, which leaves time to try the close button in
  // between.
  models->Get<TestMixers>()->Muted = false;
  Tap(screen, "SpinButton");
  Tap(screen, "CloseButton");
  EXPECT_EQ(TextOf(screen, "SpinButtonText"), "Wait");
  EXPECT_EQ(ways, "");
  // Long enough for the sounds to end. Only the purchase fires; the tap on the locked close button
  // is lost.
  Lumen::World::Step(2.1);
  EXPECT_EQ(ways, "buy ");

  // Set again with the same ids, so the payment has to find its segment by id among the ones kept
  // from the offer.
  till->SetMultipliers({{11, 2}, {12, 5}, {13, 3}});
  ReturnWith("12", 100'000);
  EXPECT_FALSE(screen->Find("PrePurchase/Container")->Active());
  EXPECT_EQ(Result(), "20,000 coins|||");
  Tap(screen, "CloseButton");  // not before the coins are counted
  // Gives the spin and the count at most 60 steps of a quarter second, 15 seconds in all. Until
  // the result is complete, the button mustn't invite to collect.
  for (int i = 0; i < 60 && Result() != "20,000 coins|5x|100,000|"; ++i) {
    EXPECT_NE(TextOf(screen, "SpinButtonText"), "Collect");
    Lumen::World::Step(.25);
  }
  EXPECT_EQ(Result(), "20,000 coins|5x|100,000|");
  // Three segments take 120 degrees each, so position 1 lies at 1 times 120.
  EXPECT_NEAR(screen->Find("Wheel/ContainerSegments")->Transform().LocalAngle(), 120, 1);
  EXPECT_EQ(TextOf(screen, "SpinButtonText"), "Collect");
  Tap(screen, "SpinButton");
  // A second tap after collecting mustn't complete the payment again.
  Tap(screen, "CloseButton");
  EXPECT_EQ(ways, "buy completed ");
}

TEST_F(UpsaleTest, WhoDoesntBuyIsOfferedItAgainOrLeaves) {
  Tap(screen, "SpinButton");
  // Leaves the screen while it says "Wait" and enters it without a new payload, as after a
  // purchase that came to nothing. The offer must be usable again.
  for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
  OpenScreen(screen);
  EXPECT_EQ(TextOf(screen, "SpinButtonText"), "Spin");
  Tap(screen, "CloseButton");
  EXPECT_EQ(ways, "buy closed ");
}

TEST_F(UpsaleTest, WithoutASegmentTheCoinsAreThereAtOnce) {
  till->SetMultipliers({{11, 2}, {12, 5}, {13, 3}, {14, 9}});  // the last one isn't on the wheel
  // No id, one that the wallet doesn't know, one that isn't a number, and one that the wallet
  // knows with 9 but the wheel lacks. All give the factor 1, and the half coin of 60,000.5 is cut.
  for (const Text& id : {Text(), Text("99"), Text("five"), Text("14")}) {
    ways = "";
    ReturnWith(id, 60'000.5);
    EXPECT_EQ(Result(), "60,000 coins|1x|60,000|") << id.value_or("none");
    Tap(screen, "SpinButton");
    EXPECT_EQ(ways, "completed ");
  }
}

TEST_F(UpsaleTest, ThePopupAfterwardsTellsHowOftenTheCoinsWereMultiplied) {
  const struct {
    Text id;
    std::string shown;
  } cases[] = {{"13", "15,000 times 3"},
               {"11", "30,000 times 2"},
               {Text(), "30,000 times 1"},
               {"x", "30,000 times 1"}};
  // Without an id, and with "x", which is no number, the whole amount stands times 1.
  for (const auto& [id, shown] : cases) {
    const auto popup = Make(CompleteDesign("Upsale.PaymentCompleteUpsaleProperties"));
    popup->Get<PaymentCompleteUpsalePresenter>()->SetPayload(Payment(id, 30'000));
    OpenScreen(popup);
    EXPECT_EQ(TextOf(popup, "CoinsPurchasedAmount"), shown);
  }
}

}  // namespace
}  // namespace Veltro
