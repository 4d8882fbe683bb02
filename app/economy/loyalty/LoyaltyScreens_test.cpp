/*
 * Tests the loyalty screens on small templates built in code, with the models and the manager
 * behind them. Each test sets the player's place or bonus, instantiates a view and reads its
 * labels, pictures and active states. The fixture starts on the middle of three tiers, halfway to
 * the next, and Shown turns an item into a short string so that whole lists can be compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/loyalty/LoyaltyButton.h"
#include "app/economy/loyalty/LoyaltyCatalogPage.h"
#include "app/economy/loyalty/LoyaltyLevelUp.h"
#include "app/economy/loyalty/LoyaltyOverview.h"
#include "app/economy/loyalty/LoyaltyStatusPage.h"
#include "app/economy/loyalty/TestLoyalty.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/IApplicationModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;
using testing::ElementsAre;

// Shared by both kinds of catalogue row, with cells and with a header only.
const std::string CatalogRow = "Prefabs.Components.Loyalty.LoyaltyCatalogItemProperties";

class LoyaltyScreensTest : public testing::Test {
 protected:
  LoyaltyScreensTest() {
    // Three pictures in each list, one for each tier, so an index here equals a level position.
    for (auto* pictures : {&library->Symbols, &library->Names, &library->BonusStars}) {
      for (int i = 0; i < 3; ++i) pictures->push_back(MakeRef<Lumen::Sprite>());
    }
    library->BonusTick = MakeRef<Lumen::Sprite>();
    models->Loyalty->TakeTable();
    // Position 1 is the middle tier, and 3000 points are halfway between its 1000 and the next
    // tier's 5000.
    models->Loyalty->Manager->UpdateLoyaltyLevel(1, 3000);
  }

  // A status page with the parts that the view fills. The part names are the names by which the
  // tests reach them through the holders, so the two have to stay in step.
  Ref<Lumen::Template> StatusPage() const {
    const auto page = Design(
        "Prefabs.Popups.Loyalty.LoyaltyStatusProperties",
        {Each("Lumen.Label", "Header SubHeader LoyaltyBenefitsButtonText"),
         Each("Lumen.Button", "CloseButton LoyaltyBenefitsButton"),
         Part("TopComponent", "Prefabs.Components.Loyalty.LoyaltyStatusTopComponentProperties",
              {Each("Lumen.RawImage", "PlayerImage"), Each("Lumen.Label", "PlayerName StatusHeader"),
               Each("Lumen.Image", "StatusName StatusSymbol")}),
         Part(
             "CashbackComponent", "Prefabs.Components.Loyalty.LoyaltyStatusCashbackComponentProperties",
             {Each("Lumen.Label", "Heading CashbackQualifiedHeading Subheading Amount"),
              Each("Lumen.Image", "NotAchievedImage"), Each("Lumen.CanvasGroup", "NotAvailableCanvasGroup")}),
         Part("BottomComponent", "Prefabs.Components.Loyalty.LoyaltyStatusBottomComponentProperties",
              {Each("Lumen.Label", "Header NextStatusHeader Percent"),
               Each("Lumen.Image", "CurrentStatusSymbol NextStatusName NextStatusSymbol ProgressBar")})});
    // The library isn't a part of the scene, so it is set on the original before a page is
    // instantiated from it.
    page->Original()->Get<Prefabs::Popups::Loyalty::LoyaltyStatusProperties>()->LoyaltyLibrary = library;
    return page;
  }
  // A catalogue page with both row templates and the three cell templates. The header-only row has
  // no Container, and the divider has a CanvasGroup but no label or image; the table test tells
  // them apart by just that.
  Ref<Lumen::Template> CatalogPage() const {
    const auto page =
        Design("Prefabs.Popups.Loyalty.LoyaltyCatalogProperties",
               {Each("Lumen.Button", "CloseButton"), Each("Lumen.CanvasGroup", "Container Highlight"),
                Part("CatalogItemHeaderOnlyPrefab", CatalogRow,
                     {Each("Lumen.Label", "Header"),
                      Part("Background", "ImageOverrider", {Each("Lumen.Image", "TargetGraphic")})}),
                Part("CatalogItemPrefab", CatalogRow,
                     {Each("Lumen.Label", "Header"), Each("Lumen.CanvasGroup", "Container"),
                      Part("Background", "ImageOverrider", {Each("Lumen.Image", "TargetGraphic")})}),
                Each("Lumen.Image", "CatalogItemImagePrefab"), Each("Lumen.Label", "CatalogItemTextPrefab"),
                Each("Lumen.CanvasGroup", "CatalogItemDividerPrefab")});
    const auto holder = page->Original()->Get<Prefabs::Popups::Loyalty::LoyaltyCatalogProperties>();
    holder->LoyaltyLibrary = library;
    // Two different steps, so that a mix-up of width and height would show in the highlight's
    // numbers.
    holder->HighlightXIncrement = 100;
    holder->HighlightHeightIncrement = 60;
    return page;
  }

  // What a cell, or an item of the level-up screen, shows.
  std::string Shown(const Handle<Object>& item) const {
    // Texts come first and pictures after them, so a name and its stars read as "Care:**".
    std::string shown;
    for (const auto& label : item->GetAllBelow<Lumen::Label>()) shown += label->Text();
    for (const auto& image : item->GetAllBelow<Lumen::Image>()) {
      // The place in the list gives the number of stars: the sprite at index 1 reads "**". A
      // sprite that is neither a star nor the tick reads "?".
      const auto star = std::ranges::find(library->BonusStars, image->Sprite());
      // A disabled image is not visible to the player and adds nothing.
      if (!image->Enabled()) continue;
      shown += image->Sprite() == library->BonusTick ? "tick"
               : star == library->BonusStars.end()   ? "?"
                                                   : std::string(star - library->BonusStars.begin() + 1, '*');
    }
    return shown;
  }

  // The views aren't handed this object; they find the models by themselves, so a test can replace
  // it with another.
  const Handle<LoyaltyModels> models = Object::Make("Models")->Add<LoyaltyModels>();
  const Ref<LoyaltyLibrary> library = MakeRef<LoyaltyLibrary>();
};

TEST_F(LoyaltyScreensTest, TheButtonIsThereOnlyWithAProgramme) {
  const auto design =
      Design("Prefabs.Components.TopBar.LoyaltyButtonProperties", {Each("Lumen.Button", "Button")});
  const auto view = PrefabObject::Instantiate<LoyaltyButtonView>(design, {});
  int opened = 0;
  view->Presenter()->OpenLoyalty.Add([&] { ++opened; });
  const auto button = view->Prefab()->Button;
  // The button stays locked until the application allows the UI.
  EXPECT_FALSE(button->Interactable());
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(button->Interactable());
  button->Clicked.Raise();
  // After the state is left a click must do nothing, so the count below stays at 1.
  view->ExitState();
  button->Clicked.Raise();
  EXPECT_EQ(opened, 1);

  // With the programme switched off the button isn't just locked: its whole object is inactive.
  models->Loyalty->TakeTable(false);
  EXPECT_FALSE(PrefabObject::Instantiate<LoyaltyButtonView>(design, {})->Owner().Active());
}

TEST_F(LoyaltyScreensTest, TheStatusTellsTierCashbackAndProgress) {
  // Opens a new page at each call, so that the checks see what a page shows for the data of that
  // moment.
  const auto open = [&] { return PrefabObject::Instantiate<LoyaltyStatusView>(StatusPage(), {})->Prefab(); };
  auto page = open();
  EXPECT_EQ(page->TopComponent->PlayerName->Text(), "[POPUP_LOYALTY_STATUS_YOUR_STATUS]");
  EXPECT_EQ(page->TopComponent->StatusName->Sprite(), library->Names[1]);
  // No cashback bonus has been given yet, so the amount is a row of dashes and the block is faded.
  EXPECT_EQ(page->CashbackComponent->Amount->Text(), "---,---");
  EXPECT_EQ(page->CashbackComponent->NotAvailableCanvasGroup->Alpha, .1f);
  // (3000 - 1000) / (5000 - 1000) is one half.
  EXPECT_EQ(page->BottomComponent->Percent->Text(), "50 %");
  EXPECT_EQ(page->BottomComponent->NextStatusSymbol->Sprite(), library->Symbols[2]);
  const auto picture = MakeRef<Lumen::Texture>(4, 4);
  models->Get<TestSignIn>()->Picture.SetValue(picture);
  // A missing picture that comes after a real one must not wipe it from the page.
  models->Get<TestSignIn>()->Picture.SetValue(nullptr);
  EXPECT_EQ(page->TopComponent->PlayerImage->Texture(), picture);

  // One amount below the 1000 needed and one above it. Below, the heading names the minimum;
  // above, it gives way to the qualified heading and the not-achieved image goes away.
  const struct {
    std::int64_t amount;
    std::string heading, qualified, shown;
  } bonuses[] = {{999, "From 1,000 on", "", "999"},
                 {1200, "", "[POPUP_LOYALTY_STATUS_CASHBACK_ACHIEVED_QUALIFIED_HEADING]", "1,200"}};
  for (const auto& [amount, heading, qualified, shown] : bonuses) {
    models->GiveCashback(amount);
    const auto block = open()->CashbackComponent;
    EXPECT_EQ(block->Heading->Text(), heading);
    EXPECT_EQ(block->CashbackQualifiedHeading->Text(), qualified);
    EXPECT_EQ(block->Amount->Text(), shown);
    EXPECT_EQ(block->NotAchievedImage->Enabled(), qualified.empty());
    // Full in both cases, because this depends on the tier, which has cashback, and not on the
    // amount.
    EXPECT_EQ(block->NotAvailableCanvasGroup->Alpha, 1);
  }

  // On the middle tier 500 points come to -.125 and are shown as 0. Both 4999, which is .99975,
  // and 9000, which is 2, stop at 99 % and .999, so the bar never looks full before the tier has
  // changed. The top tier has no percentage and a full bar.
  const struct {
    std::int32_t position;
    std::int64_t points;
    std::string percent;
    float bar;
  } places[] = {{1, 500, "0 %", 0}, {1, 4999, "99 %", .999f}, {1, 9000, "99 %", .999f}, {2, 5000, "", 1}};
  for (const auto& [position, points, percent, bar] : places) {
    models->Loyalty->Manager->UpdateLoyaltyLevel(position, points);
    const auto block = open()->BottomComponent;
    EXPECT_EQ(block->Percent->Text(), percent) << points;
    // An empty percentage hides its label altogether.
    EXPECT_EQ(block->Percent->Owner().Active(), !percent.empty());
    EXPECT_FLOAT_EQ(block->ProgressBar->FillAmount(), bar) << points;
  }
}

TEST_F(LoyaltyScreensTest, TheCatalogueIsATableWithTheOwnTierLit) {
  const auto page = PrefabObject::Instantiate<LoyaltyCatalogView>(CatalogPage(), {})->Prefab();
  // One string for each row: the header, then its cells and dividers in order.
  std::vector<std::string> rows;
  for (const auto& row : page->Container->Owner().Children()) {
    rows.push_back(row->Find("Header")->Get<Lumen::Label>()->Text());
    const auto cells = row->Find("Container");
    // A header-only row has no cells to read.
    if (!cells) continue;
    for (const auto& cell : cells->Children()) {
      // A CanvasGroup marks a divider; other children are read as cells.
      rows.back() += cell->Get<Lumen::CanvasGroup>() ? "|" : Shown(cell);  // which is a divider
    }
  }
  // Each of the three tiers ends with a divider, and an empty one leaves nothing before it: in
  // "Host|tick||" only the middle tier has the benefit. "Thanks" is a header-only row, while
  // "Parade" keeps its columns although they are all empty.
  EXPECT_THAT(rows, ElementsAre("Cashback|5 %|10 %|", "Thanks", "Care|**|***|", "Gifts|3 x||", "Parade|||",
                                "Host|tick||"));
  // The tier's position 1 times 100.
  EXPECT_EQ(page->Highlight->AnchoredPosition().X, 100);
  // Five rows have cells, and 5 * 60 is 300; the header-only row isn't counted.
  EXPECT_EQ(page->Highlight->SizeDelta().Y, 300);

  // The old models go first, so that the next page can find only the new ones, which have no
  // table.
  models->Owner().Destroy();
  Object::Make("Models")->Add<LoyaltyModels>();  // no table has come yet
  const auto early = PrefabObject::Instantiate<LoyaltyCatalogView>(CatalogPage(), {});
  EXPECT_EQ(early->Prefab()->Container->Owner().ChildCount(), 0u);
}

TEST_F(LoyaltyScreensTest, TheOverviewTurnsItsTwoPages) {
  const auto design = MakeRef<Lumen::Template>(
      "overview.prefab", KeptJson::Parse(Part("Screen", "Prefabs.Popups.Loyalty.LoyaltyOverviewProperties",
                                              {Each("Lumen.Button", "LeftArrow RightArrow"),
                                               R"({"name": "Scroller", "components": [
                                  {"class": "Lumen.ScrollView", "Content": "#Scroller/Container"},
                                  {"class": "ScrollSnap"}], "children": [
                                  {"name": "Container", "components": [
                                    {"class": "Lumen.RowLayout"}, {"class": "Lumen.ContentFitter"}]}]})"})));
  // Both templates stay in locals for the whole test, since the holder is given only their
  // originals.
  const auto status = StatusPage();
  const auto catalog = CatalogPage();
  const auto holder = design->Original()->Get<Prefabs::Popups::Loyalty::LoyaltyOverviewProperties>();
  holder->StatusPrefab = status->Original();
  holder->CatalogPrefab = catalog->Original();

  const auto view = PrefabObject::Instantiate<LoyaltyOverviewView>(design, {});
  view->Owner().Rectangle().SetSize({1000, 600});
  const auto page = view->Prefab();
  const auto shownPage = [&] {
    // Sixty steps of .02 make 1.2 seconds, time for the scroll to end and for the arrows to
    // follow.
    for (int i = 0; i < 60; ++i) Lumen::World::Step(.02);
    // One arrow and never both, and the left one only on the second page.
    EXPECT_NE(page->LeftArrow->Owner().Active(), page->RightArrow->Owner().Active());
    EXPECT_EQ(page->Scroller->CurrentPage(), page->LeftArrow->Owner().Active() ? 1 : 0);
    return page->Scroller->CurrentPage();
  };
  const auto first = view->Owner().GetBelow<LoyaltyStatusView>();
  EXPECT_EQ(shownPage(), 0);
  // The page has no access to the scroller; the click gets there through the event that the
  // overview listens to.
  first->Prefab()->LoyaltyBenefitsButton->Clicked.Raise();
  EXPECT_EQ(shownPage(), 1);
  page->LeftArrow->Clicked.Raise();
  EXPECT_EQ(shownPage(), 0);
  page->RightArrow->Clicked.Raise();
  EXPECT_EQ(shownPage(), 1);

  int closed = 0;
  view->Presenter()->Closed.Add([&] { ++closed; });
  // Both pages close the same overview, so the two clicks count as two.
  first->Prefab()->CloseButton->Clicked.Raise();
  view->Owner().GetBelow<LoyaltyCatalogView>()->Prefab()->CloseButton->Clicked.Raise();
  EXPECT_EQ(closed, 2);
}

TEST_F(LoyaltyScreensTest, TheLevelUpShowsWhatIsNewAndLeavesOutWhatItDoesNotKnow) {
  const auto design =
      Design("Prefabs.Popups.Loyalty.LoyaltyLevelUpProperties",
             {Each("Lumen.Label", "Header StatusHeader ContinueButtonText"),
              Each("Lumen.Image", "StatusName StatusSymbol"), Each("Lumen.Button", "ContinueButton"),
              Each("Lumen.CanvasGroup", "Container"),
              Part("LevelUpTextPrefab", "Prefabs.Components.Loyalty.LoyaltyLevelUpTextProperties",
                   {Each("Lumen.Label", "Name Value")}),
              Part("LevelUpImagePrefab", "Prefabs.Components.Loyalty.LoyaltyLevelUpImageProperties",
                   {Each("Lumen.Label", "Name"), Each("Lumen.Image", "Value")})});
  design->Original()->Get<Prefabs::Popups::Loyalty::LoyaltyLevelUpProperties>()->LoyaltyLibrary = library;
  const auto loyalty = models->Get<ILoyaltyModel>();
  // Back to the lowest tier, so that each position opened below is a step up.
  models->Loyalty->Manager->UpdateLoyaltyLevel(0, 0);
  const auto open = [&](std::int32_t position) {
    // Points of 0 don't matter here, since a step up is judged by position alone.
    models->Loyalty->Manager->UpdateLoyaltyLevel(position, 0);
    EXPECT_TRUE(loyalty->IsPendingLevelUp());
    const auto view = PrefabObject::Instantiate<LoyaltyLevelUpView>(design, {});
    // Opening the screen is what lowers the flag; nobody has pressed the button yet.
    EXPECT_FALSE(loyalty->IsPendingLevelUp());
    return view;
  };
  const auto itemsOf = [&](const Handle<LoyaltyLevelUpView>& view) {
    std::vector<std::string> items;
    for (const auto& item : view->Prefab()->Container->Owner().Children()) items.push_back(Shown(item));
    return items;
  };
  const auto view = open(1);
  // "Thanks" and "Parade" are missing, because they have nothing for this tier.
  EXPECT_THAT(itemsOf(view), ElementsAre("Cashback:now 5 %", "Care:**", "Gifts:now 3 x", "Host:tick"));
  // Each opened screen asks for the bonus status once, and only one has been opened so far.
  EXPECT_EQ(models->Get<TestBonusModel>()->Refreshes, 1);
  // The level falls back to the last one, hence the values of the top tier and the last symbol.
  const auto later = open(8);  // behind the table and the pictures
  EXPECT_THAT(itemsOf(later), ElementsAre("Cashback:now 10 %", "Care:***"));
  EXPECT_EQ(later->Prefab()->StatusSymbol->Sprite(), library->Symbols[2]);

  int completed = 0;
  view->Presenter()->Completed.Add([&] { ++completed; });
  // The first click locks the button, so the second completes nothing.
  for (int i = 0; i < 2; ++i) view->Prefab()->ContinueButton->WhenClicked({});
  EXPECT_EQ(completed, 1);
}

}  // namespace
}  // namespace Veltro
