/*
 * Checks which trigger fires when a popup of a finished purchase is confirmed, and which numbers
 * it shows until then. Some tests call the presenter directly, others tap the button of a popup
 * made from a design, which takes in the view as well. Note records a fired trigger as a word in
 * ways, and till->Calls records what the wallet is asked to do.
 */
#include "app/payments/screens/PaymentCompletePresenter.h"

#include "app/payments/screens/PaymentCompleteViews.h"
#include "app/payments/screens/TestPayments.h"

namespace Veltro {
namespace {

class PaymentCompleteTest : public PaymentScreenTest {
 protected:
  PaymentCompleteTest() {
    till->Display.SetValue(10'000);
    // The fraction is there to be dropped: the popup shows 5,000 coins, and 10,000 + 5,000 =
    // 15,000 as the new balance.
    payment->Amount = 5'000.9;
  }

  // Presses the button of a popup whose template names that presenter.
  template <class Presenter>
  void ConfirmWith(std::string_view holder) {
    const auto design = CompleteDesign(holder);
    // The presenter joins the design before the popup is made from it, so the view finds this one
    // and not a plain one.
    design->Original()->Add<Presenter>();
    const auto popup = Make(design);
    const auto presenter = popup->Get<Presenter>();
    Note(presenter->CompletedWithLoyaltyLevelUp, holder);
    // The payload goes in before the screen opens, because the view writes its texts from these
    // numbers when it is initialized.
    presenter->SetPayload(MakeRef<Data::PaymentTransaction>(payment, 70, nullptr));
    OpenScreen(popup);
    ways = "";
    Tap(popup, "Button");
    EXPECT_EQ(ways, std::string(holder) + " ");
  }

  const Ref<DataContracts::PaymentTransaction> payment = MakeRef<DataContracts::PaymentTransaction>();
};

TEST_F(PaymentCompleteTest, LeadsToWhatComesNext) {
  const auto offer = TestProduct::Make("wheel", .99f, 50'000);
  const auto soldOut = TestProduct::Make("wheel", .99f, 50'000);
  // An upsale that can't be bought must count as none, so this case expects "completed".
  soldOut->IsAvailable = false;
  const auto with = [](const Ref<TestProduct>& upsale) {
    const auto product = TestProduct::Make("coins", 1.99f, 5'000);
    product->Upsale = upsale;
    return product;
  };
  const struct {
    Ref<IStoreProduct> bought;
    std::string way;
  } cases[] = {{nullptr, "completed "},
               {with(nullptr), "completed "},
               {with(soldOut), "completed "},
               {with(offer), "upsale "}};
  const auto manager = models->Loyalty->Manager;
  // The level-up is prepared once for both passes. It stays without effect in the first, where
  // loyalty is switched off.
  manager->UpdateLoyaltyLevel(0, 10);
  manager->UpdateLoyaltyLevel(1, 1'000);
  for (const bool hasProgramme : {false, true}) {
    models->Loyalty->TakeTable(hasProgramme);
    for (const auto& [bought, way] : cases) {
      const auto presenter = Lumen::Object::Make("Popup")->Add<PaymentCompleteRegularLoyaltyPresenter>();
      Note(presenter->Completed, "completed");
      Note(presenter->CompletedWithUpsale, "upsale");
      Note(presenter->CompletedWithLoyaltyLevelUp, "level");
      presenter->SetPayload(MakeRef<Data::PaymentTransaction>(payment, 70, bought));
      // Cleared after the payload is set, so that only the effects of the confirmation are
      // compared.
      ways = till->Calls = "";
      presenter->TriggerCompleted();
      // With a level-up pending, even the case with an available upsale must lead to "level".
      EXPECT_EQ(ways, hasProgramme ? "level " : way);
      EXPECT_EQ(till->Calls, hasProgramme ? "" : "synchronise ") << "the next popup does it";
    }
  }
}

TEST_F(PaymentCompleteTest, ShowsTheNewBalanceUntilThePlayerConfirms) {
  const auto popup = Make(CompleteDesign("Regular.PaymentCompleteRegularProperties"));
  const auto presenter = popup->Get<PaymentCompleteRegularPresenter>();
  Note(presenter->Completed, "completed");
  presenter->SetPayload(MakeRef<Data::PaymentTransaction>(payment, 70, nullptr));
  OpenScreen(popup);
  EXPECT_EQ(TextOf(popup, "CoinsPurchasedAmount"), "5,000 bought");
  EXPECT_EQ(TextOf(popup, "NewBalanceAmount"), "15,000 now");
  Tap(popup, "Button");
  // Leaving the state drops the button's listener. The second tap must therefore do nothing, and
  // "completed" is noted once.
  popup->Get<PaymentCompleteRegularView>()->ExitState();
  Tap(popup, "Button");
  EXPECT_EQ(ways, "completed ");
}

TEST_F(PaymentCompleteTest, TheButtonSpeaksToThePresenterThatTheTemplateNames) {
  models->Loyalty->Manager->UpdateLoyaltyLevel(0, 10);
  models->Loyalty->Manager->UpdateLoyaltyLevel(1, 1'000);
  // The views know only the base presenters, so these taps reach the loyalty ones through the
  // virtual TriggerCompleted.
  ConfirmWith<PaymentCompleteRegularLoyaltyPresenter>("Regular.PaymentCompleteRegularProperties");
  ConfirmWith<PaymentCompleteCrmLoyaltyPresenter>("Crms.PaymentCompleteCrmProperties");
  ConfirmWith<PaymentCompleteUpsaleLoyaltyPresenter>("Upsale.PaymentCompleteUpsaleProperties");
}

}  // namespace
}  // namespace Veltro
