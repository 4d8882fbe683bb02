/*
 * Checks the shop's presenter and view together on a screen made from a template, without a state
 * machine. OpenScreen and ExitState enter and leave the state by hand, the till decides how the
 * wallet's calls end, and the triggers that fire are collected as words in ways. A test compares
 * that text with the way it expects, and errors are read and dismissed through DismissError.
 */
#include "app/payments/screens/ShopScreen.h"

#include <gmock/gmock.h>

#include "app/payments/screens/TestPayments.h"
#include "core/threads/Scheduler.h"
#include "framework/errors/PaymentError.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

using Prefabs::Popups::ShopItemProperties;
using testing::ElementsAre;

// The screen is made once for a test and may be opened several times, so what the view and the
// presenter keep between visits is tested too.
class ShopTest : public PaymentScreenTest {
 protected:
  ShopTest() {
    Note(presenter->Closed, "closed");
    Note(presenter->PaymentResumptionRequired, "resumption");
    // Writes the product's id instead of a fixed word, so that ways also tells what was bought.
    presenter->PurchaseProduct.Add([this](const auto& product) { ways += *product->ProductId + " "; });
    Note(presenter->PurchaseCrmProduct, "campaign");
  }

  // Amount, price, background, ribbon and glitter of each row.
  std::vector<std::string> Rows() const {
    std::vector<std::string> rows;
    for (const auto& child : screen->Find("Container")->Children()) {
      const auto row = child->Get<ShopItemProperties>();
      rows.push_back(Format("{0} {1}", row->Coins->Text(), row->ButtonText->Text()));
      if (row->Background->TargetGraphic->OverrideSprite()) rows.back() += " striped";
      if (row->Label) rows.back() += " " + row->Label->CurrentVariant;
      // Brackets mark glitter that exists but is switched off. Glitter that was destroyed leaves
      // no word at all.
      if (row->GoldParticles) rows.back() += row->GoldParticles->Active() ? " gold" : " (gold)";
      if (row->BlueParticles) rows.back() += row->BlueParticles->Active() ? " blue" : " (blue)";
    }
    return rows;
  }
  void Buy(int row) const { Tap(screen->Find("Container")->Children().at(row), "Button"); }
  bool CanClose() const { return screen->Find("CloseButton")->Get<Lumen::Button>()->Interactable(); }

  // Initialized before the presenter below, which is taken from it, and after the models of the
  // base class.
  const Lumen::Handle<Lumen::Object> screen = Make(ShopDesign());
  const Lumen::Handle<Norvik::ShopPresenter> presenter = screen->Get<Norvik::ShopPresenter>();
};

TEST_F(ShopTest, SellsTheCheapestFirstAndWaitsForThePlayersReturn) {
  const auto best = TestProduct::Make("best", 4.99f, 1'234'567);
  // With both marks set, the row must show the best value alone.
  best->IsBestValue = best->IsMostPopular = true;
  const auto popular = TestProduct::Make("popular", 1.99f, 100'000);
  popular->IsMostPopular = true;
  till->Products = {best, TestProduct::Make("small", .99f, 40'000), popular,
                    TestProduct::Make("same", 1.99f, 90'000)};
  // Left open, so that the shop can be looked at while it is loading.
  till->Catalog = MakeRef<Promise<>>();
  OpenScreen(screen);
  EXPECT_TRUE(screen->Active());
  EXPECT_FALSE(CanClose());
  till->Catalog->Dispatch();
  EXPECT_TRUE(CanClose());
  EXPECT_FALSE(screen->Find("LoadingMessageContainer"));
  // "popular" and "same" cost 1.99 both and keep the order in which they were listed. Rows 0 and 2
  // are striped.
  EXPECT_THAT(Rows(), ElementsAre("40,000 $0.99 striped", "100,000 $1.99 MostPopular blue",
                                  "90,000 $1.99 striped", "1,234,567 $4.99 BestValue gold"));

  Buy(1);
  EXPECT_EQ(ways, "popular ");
  Buy(2);  // no longer
  EXPECT_FALSE(CanClose());
  screen->Get<ShopView>()->ExitState();
  OpenScreen(screen);
  // The second visit loads the catalogue again, yet the rows are not doubled.
  EXPECT_EQ(Rows().size(), 4u);
  screen->Get<ShopView>()->ExitState();
  EXPECT_FALSE(CanClose()) << "the back key would press it through the next popup";
  OpenScreen(screen);
  // With sound on, the purchase waits for the button: nothing after 1.9 seconds, fired by 2.1.
  models->Get<TestMixers>()->Muted = false;
  Buy(2);
  Lumen::World::Step(1.9);
  EXPECT_EQ(ways, "popular ") << "the button is still heard";
  Lumen::World::Step(.2);
  EXPECT_EQ(ways, "popular same ");
}

// The cases follow the order of the presenter's decisions, and each but the last also sets what
// would come later: a wallet still initializing wins over a purchase to resume, and that over a
// campaign.
TEST_F(ShopTest, KnowsWhatGoesFirst) {
  const auto endLocations = models->Get<ILiveOpsEndLocationModel>();
  const auto campaign = MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer");
  const auto broken = PromiseFactory::CreateFailedPromise("No store");
  const struct {
    bool isInitializing, mustResume, isCampaign;
    Ref<Promise<>> start, catalog;
    std::string error, ways;
  } cases[] = {
      {true, true, true, till->Start, till->Catalog, PaymentError::ShopNotInitialized->Description,
       "closed "},
      {false, true, true, broken, till->Catalog, PaymentError::ShopNotAvaliable->Description, "closed "},
      {false, true, true, till->Start, till->Catalog, "", "resumption "},
      {false, false, true, till->Start, till->Catalog, "", "campaign "},
      {false, false, false, till->Start, broken, PaymentError::LoadCatalog->Description, "closed "}};
  for (const auto& one : cases) {
    till->Initializing = one.isInitializing;
    till->MustResume = one.mustResume;
    till->Start = one.start;
    till->Catalog = one.catalog;
    till->HasTriedToResume = false;
    till->Calls = ways = "";
    // A copy for each case, so that none gets a location that an earlier case has executed.
    endLocations->SetEndLocation(one.isCampaign ? campaign->Clone() : nullptr);
    OpenScreen(screen);
    EXPECT_EQ(DismissError(*models), one.error);
    EXPECT_EQ(ways, one.ways);
    EXPECT_EQ(till->HasTriedToResume, one.mustResume) << "or the lobby leads back here for ever";
    // Only the last case gets as far as the catalogue; the others must not ask for it.
    EXPECT_EQ(till->Calls, one.catalog == broken ? "general " : "");
    // The campaign survives only the first attempt to resume. Errors clear it, and its own case
    // uses it up.
    EXPECT_EQ(endLocations->HasReadyEndLocation(), one.ways == "resumption ");
    // Leaves the state, so that the next case enters it afresh.
    for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
  }
}

TEST_F(ShopTest, AnOutageKeepsNobodyInTheShop) {
  TestClock clock;
  Scheduler::Instance();
  // The pairs hold references to the till's own promises, so that assigning to call replaces what
  // the till returns. The catalogue comes first, while Start is still fulfilled; with Start
  // hanging it would not be reached.
  const std::pair<Ref<Promise<>>&, std::string> calls[] = {
      {till->Catalog, PaymentError::LoadCatalog->Description},
      {till->Start, PaymentError::ShopNotAvaliable->Description}};
  for (const auto& [call, error] : calls) {
    call = MakeRef<Promise<>>();
    ways = "";
    OpenScreen(screen);
    // One second short of the limit there must be no error, and the second that completes the 30
    // must bring it. The short steps let the call that is due run.
    clock.Advance(TimeSpan::FromSeconds(29));
    Lumen::World::Step(.02);
    EXPECT_EQ(DismissError(*models), "");
    clock.Advance(TimeSpan::FromSeconds(1));
    Lumen::World::Step(.02);
    EXPECT_EQ(DismissError(*models), error);
    EXPECT_EQ(ways, "closed ");
    for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
  }
}

TEST_F(ShopTest, ACampaignWaitsForOneAttemptToFinishAnOldPurchase) {
  const auto endLocations = models->Get<ILiveOpsEndLocationModel>();
  endLocations->SetEndLocation(MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer"));
  till->MustResume = true;
  // Both visits fire the resumption. The first finds no earlier attempt and keeps the campaign,
  // the second finds one and drops it.
  for (const bool waits : {true, false}) {
    OpenScreen(screen);
    EXPECT_EQ(endLocations->HasReadyEndLocation(), waits);
    for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
  }
  EXPECT_EQ(ways, "resumption resumption ");
}

TEST_F(ShopTest, ARestartWaitsUntilTheShopHasGone) {
  const auto application = models->Get<IApplicationModel>();
  int restarts = 0;
  application->RestartRequired.Add([&] { ++restarts; });
  OpenScreen(screen);
  // Asked for while the shop holds restarts back, so it has to wait. Closing isn't enough to let
  // it go, disposing is.
  application->RestartApplication();
  presenter->TriggerClosed();  // by an error's button, when the next purchase has begun already
  EXPECT_EQ(restarts, 0);
  presenter->Dispose();
  EXPECT_EQ(restarts, 1);
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("general opened", "general closed"));
}

}  // namespace
}  // namespace Veltro
