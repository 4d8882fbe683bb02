/*
 * Buys coins through the app's own popups, with the store and the backend played by the sandbox. A
 * purchase passes from the store's answer to /api/create_payment and then into the balance, and
 * the tests interrupt it at different points: by a restart, a held or lost answer, or a
 * cancellation. Players start with 100,000 coins unless a test changes that, so the expected
 * balances are this sum plus what was bought.
 */
#include <gmock/gmock.h>

#include "core/log/Log.h"
#include "sandbox/device/Store.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class ShopTest : public MachineTest {
 protected:
  // Runs after each test here, so whatever a test does, store, backend and players have to agree
  // in the end.
  void TearDown() override { EXPECT_THAT(sandbox->Audit(), testing::IsEmpty()); }

  static std::int64_t PaidMicros() {
    std::int64_t sum = 0;
    // Orders not yet finished count as nothing. An order of 4,990,000 micros costs 4.99.
    for (const Store::Order& order : Store::Orders()) sum += order.Finished ? order.Micros : 0;
    return sum;
  }
};

TEST_F(ShopTest, ADayAtTheTill) {
  Press("Screen/View_TopBar/Balance", "Buy");
  WaitFor("Popup/Popup_Shop");
  Lumen::StepUntil([] { return Rows().size() == 6; });
  Wait(1);
  Picture("The shop");

  Buy("1,000,000", "Buy");
  WaitFor("Alert/Popup_PaymentProcessingRegular");
  Picture("A purchase on its way");
  WaitFor("Alert/Popup_PaymentCompleteRegular");
  Wait(1.5);
  Picture("A purchase");
  Press("Alert/Popup_PaymentCompleteRegular", "Button");

  WaitFor("Message/Popup_Upsale");
  Wait(1);
  Picture("The shop's wheel");
  // The store's answer is set before the press that leads to it.
  Store::PressNext("Buy");
  Press("Message/Popup_Upsale", "SpinButton");
  WaitFor("Alert/Popup_PaymentProcessingUpsale");
  Picture("A turn on its way");
  Lumen::StepUntil([] { return !Find("Alert/Popup_PaymentProcessingUpsale"); });
  Wait(3);
  Picture("The shop's wheel turns");
  Ready("Message/Popup_Upsale", "SpinButton");
  Wait(.2);
  Picture("The shop's wheel has landed");
  Press("Message/Popup_Upsale", "SpinButton");
  WaitFor("Alert/Popup_PaymentCompleteUpsale");
  Wait(1.5);
  Picture("A multiplied purchase");
  Press("Alert/Popup_PaymentCompleteUpsale", "Button");
  Press("Popup/Popup_Shop", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  // 100,000 at the start, 1,000,000 bought and 2,500,000 from the wheel.
  EXPECT_EQ(Shown(), 3'600'000);

  // The next one is paid, but not credited before the process ends.
  BuyWithoutCredit("8,000,000");
  StartAgain();
  WaitFor("Alert/Popup_PaymentResumptionRequired");
  Wait(1);
  Picture("A purchase is still open");
  Press("Alert/Popup_PaymentResumptionRequired", "Button");
  WaitFor("Alert/Popup_PaymentProcessingResumption");
  Picture("The purchase is being finished");
  WaitFor("Alert/Popup_PaymentCompleteResumption");
  Wait(1.5);
  Picture("The purchase is finished");
  Press("Alert/Popup_PaymentCompleteResumption", "Button");
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Shown(), 11'600'000);
  EXPECT_EQ(Booked(), 11'600'000);
  // The first purchase, the wheel's and the resumed one: finishing an open purchase mustn't place
  // a fourth order.
  EXPECT_EQ(Store::Orders().size(), 3);
  EXPECT_EQ(PaidMicros(), 62'970'000);

  // The restart button of an error works again, and leads past the shop.
  WatchStates();
  // Logging an error is enough to bring up the error message with its button.
  Log::Error("Reels", "They are stuck");
  Press("Errors", "Button");
  WaitForReturn();
  EXPECT_EQ(Shown(), 11'600'000);
}

TEST_F(ShopTest, WhoHadTheCoinsBeforeIsToldSo) {
  // Holds back the answer but not the booking: the backend has the 400,000 while the app still
  // takes the purchase for open when it starts again.
  sandbox->Network().Hold("/api/create_payment");
  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("400,000", "Buy");
  Lumen::StepUntil([&] { return Booked() == 500'000; });
  StartAgain();
  Press("Alert/Popup_PaymentResumptionRequired", "Button");
  WaitFor("Alert/Popup_ResumedPaymentAlreadyComplete");
  Wait(1);
  Picture("The coins had come before");
  Press("Alert/Popup_ResumedPaymentAlreadyComplete", "Button");
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Shown(), 500'000);
  EXPECT_EQ(PaidMicros(), 4'990'000);

  // The popup came once; this start shows that the purchase was closed for good.
  StartAgain();
  EXPECT_TRUE(IsInLobby()) << "nothing is left to be finished";
  EXPECT_EQ(Shown(), 500'000);
}

TEST_F(ShopTest, CoinsAreInTheBalanceThoughEachAnswerIsLost) {
  // More lost answers than the app makes attempts, so that it gives up with an error.
  for (int attempt = 0; attempt < 20; ++attempt) sandbox->Network().CutNext("/api/create_payment");
  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("400,000", "Buy");
  Lumen::StepUntil(&IsErrorShown, .5);  // there are pauses between the attempts
  // Nothing is pressed after the error, so the balance has to bring the coins by itself.
  Lumen::StepUntil([] { return Shown() == 500'000; });
}

TEST_F(ShopTest, AnOpenPurchaseWaitsForALateCatalogueAndLeavesTheLobbyOpen) {
  BuyWithoutCredit("40,000");
  // The hold is posted instead of set at once, so sandbox is looked up only when the posted call
  // runs.
  StartAgain([this] { Lumen::World::Post([this] { sandbox->Network().Hold("/api/payments_catalogs"); }); });
  // For three seconds the catalogue is missing, which must neither raise an error nor keep the
  // player out of the lobby.
  Wait(3);
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  sandbox->Network().Release("/api/payments_catalogs");
  Press("Alert/Popup_PaymentResumptionRequired", "Button");
  Press("Alert/Popup_PaymentCompleteResumption", "Button");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 140'000; });
}

TEST_F(ShopTest, APurchaseCanBringAHigherTier) {
  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("8,000,000", "Buy");
  Press("Alert/Popup_PaymentCompleteRegular", "Button");
  WaitFor("Alert/Popup_LoyaltyLevelUp");
  Wait(2);
  Picture("A purchase brings a higher tier");
  Press("Alert/Popup_LoyaltyLevelUp", "ContinueButton");
  Press("Popup/Popup_Shop", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  // The higher tier adds no coins of its own: 100,000 and 8,000,000.
  EXPECT_EQ(Shown(), 8'100'000);
}

TEST_F(ShopTest, AGameThatLacksCoinsGoesOnWithThoseOfTheShop) {
  // With 50 coins the bet of 100 can't be paid. The app starts again to take up the changed
  // balance.
  sandbox->Backend().Change([](BackendWorld& world) { world.Accounts[0].Balance = 50; });
  StartAgain();
  Play("Harbour Lights", "100");
  PressSpin();
  Press("Popup/Popup_LowOnCoins", "ConfirmationButton");
  Buy("40,000", "Buy");
  Press("Alert/Popup_PaymentCompleteRegular", "Button");
  Press("Popup/Popup_Shop", "CloseButton");
  // The popup may be gone before the game takes input again, so both are awaited.
  Lumen::StepUntil([] { return !Find("Popup/Popup_Shop") && Get<IApplicationModel>()->UIEnabled().Value(); });
  Wait(1);
  Picture("The game has the coins");
  EXPECT_EQ(Shown(), 40'050);

  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() != 40'050; });
  GoHome();
  EXPECT_EQ(Shown(), Booked());
  // One call for two presses: the spin without enough coins never reached the backend.
  EXPECT_EQ(Calls("/api/process_spin"), 1);
}

TEST_F(ShopTest, AnUprightGameHasAnUprightShop) {
  Play("Paper Lanterns", "100");
  Wait(1);
  Picture("An upright game sells coins");
  Press("Screen/View_GameTopBar/Balance", "Buy");
  Lumen::StepUntil([] { return Find("Popup/Popup_Shop") && !Rows().empty(); });
  Wait(1);
  Picture("An upright shop");
  Buy("100,000", "Buy");
  WaitFor("Alert/Popup_PaymentCompleteRegular");
  Wait(1.5);
  Picture("An upright purchase");
  Press("Alert/Popup_PaymentCompleteRegular", "Button");
  WaitFor("Message/Popup_Upsale");
  Wait(1);
  Picture("An upright wheel");
  // The wheel is closed without a turn, so just the 100,000 bought are added.
  Press("Message/Popup_Upsale", "CloseButton");
  Press("Popup/Popup_Shop", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_Shop"); });
  GoHome();
  EXPECT_EQ(Shown(), 200'000);
}

TEST_F(ShopTest, WhoCancelsIsBackInTheShop) {
  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("400,000", "Cancel");
  // The popup has to appear before its absence means anything; otherwise the next wait would end
  // at once.
  WaitFor("Alert/Popup_PaymentProcessingRegular");
  Lumen::StepUntil([] { return !Find("Alert/Popup_PaymentProcessingRegular"); });
  Press("Popup/Popup_Shop", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Shown(), 100'000);
  // A cancelled purchase leaves no order behind, not even an unfinished one.
  EXPECT_EQ(Store::Orders().size(), 0);
}

}  // namespace
}  // namespace Veltro
