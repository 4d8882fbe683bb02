/*
 * Drives the purchase popups and the orientation selector against a fake till, whose payment
 * promise the test resolves or fails by hand. The fixture sets the starting balance and points,
 * opens a popup and steps the clock past the delay, so a test goes on with its purchase already
 * under way. Triggers that fire add their labels to ways in order, while a success lands in
 * bought.
 */
#include "app/payments/screens/PaymentProcessing.h"

#include "app/payments/PaymentResult.h"
#include "app/payments/screens/PaymentOrientationSelector.h"
#include "app/payments/screens/TestPayments.h"
#include "app/payments/store/StoreRecords.h"
#include "contracts/games/GameConfiguration.h"
#include "framework/errors/PaymentError.h"
#include "games/catalogue/TestGameSession.h"

namespace Veltro {
namespace {

class PaymentProcessingTest : public PaymentScreenTest {
 protected:
  // The figures that later changes are measured from: 1,000 coins and 300 points.
  PaymentProcessingTest() {
    till->Server.SetValue(1'000);
    models->Loyalty->Manager->UpdateLoyaltyLevel(1, 300);
  }

  // The popup, right after its purchase has begun.
  template <class Presenter, class Payload>
  Lumen::Handle<Presenter> Begin(std::string_view holder, const Payload& payload) {
    const auto popup = Make(ProcessingDesign(holder));
    const auto presenter = popup->Get<Presenter>();
    // Payload and listeners come before OpenScreen(), because the popup works on its own from
    // there.
    presenter->SetPayload(payload);
    Note(presenter->Failed, "failed");
    Note(presenter->Cancelled, "cancelled");
    presenter->Success.Add([this](const auto& transaction) { bought = transaction; });
    OpenScreen(popup);
    EXPECT_EQ(till->Bought, Text()) << "the player doesn't see the popup yet";
    // Lets the delay run out; the till has been asked once this returns.
    Lumen::World::Step(.1);
    return presenter;
  }
  auto BeginRegular() {
    return Begin<PaymentProcessingRegularPresenter, Ref<IStoreProduct>>(
        "Regular.PaymentProcessingRegularProperties", product);
  }

  const Ref<TestProduct> product = TestProduct::Make("coins_small", 1.99f, 100'000);
  Ref<Data::PaymentTransaction> bought;
};

TEST_F(PaymentProcessingTest, APurchaseTellsCoinsAndPoints) {
  BeginRegular();
  EXPECT_EQ(till->Bought, "coins_small");
  till->Server.SetValue(90'000);
  models->Loyalty->Manager->UpdateLoyaltyLevel(1, 550);
  const auto payment = MakeRef<DataContracts::PaymentTransaction>();
  payment->Amount = 99.9;
  till->Payment->Dispatch(payment);
  // The payment's own amount wins over the balance's rise of 89,000, and 99.9 loses its fraction.
  EXPECT_EQ(bought->Balance, 99) << "what the backend says";
  // 550 - 300, measured from the fixture's points.
  EXPECT_EQ(bought->LoyaltyPoints, 250);
  EXPECT_EQ(bought->StoreProduct, product);
  EXPECT_EQ(ways, "");
}

TEST_F(PaymentProcessingTest, TheBackendMayTellNothingOfThePayment) {
  BeginRegular();
  till->Server.SetValue(101'000);
  models->Loyalty->Manager->UpdateLoyaltyLevel(1, 0);  // some have run out meanwhile
  till->Payment->Dispatch(nullptr);
  // Without a payment there is no amount to go by, so the balance's rise counts: 101,000 - 1,000.
  EXPECT_EQ(bought->Balance, 100'000);
  EXPECT_EQ(bought->ProductId(), "coins_small");
  // 0 - 300 would be -300, but a loss reads 0.
  EXPECT_EQ(bought->LoyaltyPoints, 0);
}

TEST_F(PaymentProcessingTest, ACampaignsProductIsLookedUpAfterwards) {
  const auto catalog = MakeRef<Catalog>();
  catalog->CatalogId = "event";
  const auto item = MakeRef<Product>();
  item->ProductId = "event_coins";
  const auto endLocation = MakeRef<LiveOpsProductEndLocation>(catalog, nullptr, "o1");
  endLocation->Product = item;
  const auto known = TestProduct::Make("event_coins", 1.99f, 150'000);
  known->CatalogId = "event";
  // Two products, so that picking the wrong one would show.
  till->Products = {product, known};
  Begin<PaymentProcessingCrmPresenter, Ref<ILiveOpsProductEndLocation>>("Crms.PaymentProcessingCrmProperties",
                                                                        endLocation);
  EXPECT_EQ(till->Bought, "event_coins of event, o1");
  till->Payment->Dispatch(nullptr);
  EXPECT_EQ(bought->StoreProduct, known);
  EXPECT_EQ(bought->ProductId(), "event_coins");
}

TEST_F(PaymentProcessingTest, AFailureLeavesThePopupAndIsExplained) {
  const auto unpaid = MakeFailure<PaymentException>(Payments::PaymentError::MissingProduct, "Not here");
  const auto unverified = MakeFailure<ReceiptVerificationException>(MakeFailure<Exception>("No receipt"));
  const auto cancelled = MakeFailure<Exception>("Cancelled");
  // The two "Cancelled" cases differ only in isHeld: the same failure stays silent without it and
  // is told as PaymentNotConsumed with it.
  const struct {
    Failure why;
    bool isHeld;
    std::string error;
  } cases[] = {{unpaid, false, PaymentError::PaymentFailed->Description},
               {unverified, false, PaymentError::PaymentNotConsumed->Description},
               {cancelled, false, ""},
               {cancelled, true, PaymentError::PaymentNotConsumed->Description}};
  for (const auto& [why, isHeld, error] : cases) {
    ways = "";
    // Begin() expects that nothing has been bought yet, so the last round's purchase has to go.
    till->Bought = {};
    BeginRegular();
    // Set once the purchase is under way, so what counts is the till's state when the failure
    // arrives.
    till->MustResume = isHeld;
    till->Payment->ReportFail(why);
    // Cancelled fires at once for each of these failures. Failed follows only when an error was
    // shown and has been dismissed, so an untold failure ends with Cancelled alone.
    EXPECT_EQ(ways, "cancelled ");
    EXPECT_EQ(DismissError(*models), error);
    EXPECT_EQ(ways, error.empty() ? "cancelled " : "cancelled failed ");
  }
}

TEST_F(PaymentProcessingTest, TheSelectorFollowsTheGameAndTheLatestPayload) {
  const auto selector = Lumen::Object::Make("Alert")->Add<PaymentOrientationSelector>();
  Note(selector->Landscape, "landscape");
  Note(selector->Portrait, "portrait");
  Note(selector->LandscapeWithStoreProduct, "buy");
  Note(selector->PortraitWithStoreProduct, "buy upright");
  Note(selector->LandscapeWithPaymentTransaction, "bought");
  Note(selector->PortraitWithPaymentTransaction, "bought upright");
  const auto game = MakeRef<GameConfiguration>();
  game->DisplayMode = GameDisplayMode::Portrait;
  const auto host = models->Get<TestPavexModel>();

  // Neither payload nor game yet, which gives plain landscape.
  selector->OnStartState();
  selector->SetPayload(Ref<IStoreProduct>(product));
  selector->OnStartState();
  selector->SetPayload(
      MakeRef<Data::PaymentTransaction>(MakeRef<DataContracts::PaymentTransaction>(), 0, product));
  selector->OnStartState();
  // The payload stays the transaction from before; only the game changes, so the next start turns
  // "bought" into "bought upright".
  host->Session = SessionOf(game);
  selector->OnStartState();
  selector->SetPayload(Ref<IStoreProduct>(product));
  selector->OnStartState();
  // Five starts give five labels: each start fires one trigger, and a new payload replaces the
  // last one, whichever type it has.
  EXPECT_EQ(ways, "landscape buy bought bought upright buy upright ");
}

}  // namespace
}  // namespace Veltro
