/*
 * Builds campaigns from JSON with CrmBuilder and checks which display action, target action and
 * end location they get. Build keeps the item in the fixture, so a test can settle its Outcome
 * later and read its Diary. The first two tests follow several targets through choosing, clicking
 * and routing. The others compare delivery methods and targets with the expected class names, and
 * end with the rule for valid tiles.
 */
#include "app/liveops/models/Crm.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/MultipleTargetCrmRouterPresenter.h"
#include "app/liveops/TestLiveOpsItem.h"
#include "app/liveops/models/CrmBuilder.h"
#include "app/liveops/models/TestCrmItem.h"
#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class CrmTest : public testing::Test {
 protected:
  static std::string Popup(const std::string& target, const std::string& members = "") {
    // The members go in right after the url, so they have to bring their own leading comma.
    return Format(R"({"type":"image_popup","url":"u"{0},"target":{1}})", members, target);
  }
  Ref<Crm> Build(const std::string& method) {
    item = MakeRef<TestCrmItem>(method);
    return builder.BuildCrm(item);
  }

  template <class T>
  static std::string NameOf(const Ref<T>& part) {
    // Dereferencing makes typeid name the concrete class behind the interface. A null part has to
    // be caught first, as typeid would throw for it.
    return part ? TypeName(typeid(*part)) : "none";
  }

  const Ref<IGameConfiguration> game = [] {
    const auto known = MakeRef<GameConfiguration>();
    known->GameId = 109;
    return known;
  }();
  // Knows game 109 and no other, so 110 serves as an unknown game in the cases below.
  CrmBuilder builder{[this](std::int32_t gameId) { return gameId == 109 ? game : nullptr; }};
  Ref<TestCrmItem> item;
};

TEST_F(CrmTest, OfSeveralTargetsOnlyTheChosenOneHearsOfTheClick) {
  const auto crm = Build(Popup(R"({"type":"multiple","target_to_award":"user_choice","targets":[
    {"type":"coins","coins_amount":5,"target_id":31,"end_location":{"type":"game","game_id":109}},
    {"type":"loyalty_points","points":2,"target_id":32},
    {"type":"url","url":"u"}]})"));
  ASSERT_EQ(crm->TargetActions().size(), 3);
  EXPECT_TRUE(dynamic_pointer_cast<ILiveOpsMultipleChoiceDisplayAction>(crm->DisplayAction()));
  EXPECT_TRUE(dynamic_pointer_cast<ILiveOpsGameEndLocation>(crm->EndLocation()));
  // The url target has no target_id, which is reported as -1.
  EXPECT_EQ(crm->GetTargetActionIdByIndex(2), -1);

  const auto coins = dynamic_pointer_cast<ILiveOpsCoinsTargetAction>(crm->TargetAction());
  // Indices start at 0, so 3 is the first one past the three targets.
  EXPECT_THROW(crm->SelectTargetAction(3), std::out_of_range);
  EXPECT_EQ(crm->SelectTargetAction(1), 32);
  // The end location follows the choice: the coins led to game 109, the points at index 1 lead
  // nowhere.
  EXPECT_FALSE(crm->EndLocation());
  crm->Clicked({});
  const auto points = dynamic_pointer_cast<ILiveOpsLoyaltyPointsTargetAction>(crm->TargetAction());
  // Its screen has dealt with the target before the others are asked.
  points->Outcome()->Then([&] { crm->SetTargetActions({}); });
  // Settles the click. The callback above empties the targets while this is being passed on, and
  // still the coins, which weren't chosen, must stay pending.
  item->Outcome->Dispatch();
  EXPECT_EQ(points->Outcome()->State(), PromiseState::Fulfilled);
  EXPECT_EQ(coins->Outcome()->State(), PromiseState::Pending);
  EXPECT_FALSE(crm->TargetAction());

  // Brings back the original targets although they were emptied, with the first one current again.
  // The points get a pending outcome once more, so they can be clicked anew.
  crm->ResetTargetActions();
  EXPECT_EQ(crm->TargetAction(), coins);
  EXPECT_EQ(points->Outcome()->State(), PromiseState::Pending);
  crm->Closed(CrmAction::Primary);
  // The item hands out the same Outcome for each action, and that was dispatched above, so the
  // coins are settled as soon as the campaign is closed.
  EXPECT_EQ(coins->Outcome()->State(), PromiseState::Fulfilled);
  // The coins have game 109 as their end location, but a closed campaign leads nowhere.
  EXPECT_FALSE(crm->EndLocation());
  // A click on the campaign without a given action reaches the item as secondary, unlike the
  // primary one that a tile sends.
  EXPECT_EQ(item->Diary, "secondary clicked primary closed ");
}

TEST_F(CrmTest, AllItsTargetsHaveTheirTurn) {
  const auto crm = Build(Popup(R"({"type":"multiple","target_to_award":"all","targets":[
    {"type":"coins","coins_amount":5},{"type":"url","url":"u"},{"type":"blank"}]})"));
  const auto router = Lumen::Object::Make("Popup")->Add<MultipleTargetCrmRouterPresenter>();
  std::string way;
  router->HandleNextTarget.Add([&](const auto& item) { way += NameOf(item->TargetAction()) + " "; });
  router->Continue.Add([&](const auto&) { way += "on "; });
  const auto pass = [&](const Ref<ILiveOpsItem>& item) {
    router->SetPayload(item);
    router->OnStartState();
  };
  // The coins are current at the start. The first pass moves on to the url, the second to the
  // blank target, and the third finds nothing left and continues.
  for (int target = 0; target < 3; ++target) pass(crm);
  EXPECT_EQ(way, "LiveOpsUrlTargetAction LiveOpsNoneTargetAction on ");
  // An item that is no campaign has no further targets, so it continues at once.
  pass(MakeRef<TestLiveOpsItem>());
  EXPECT_TRUE(way.ends_with("on on "));
}

TEST_F(CrmTest, IsShownByItsDeliveryMethodAndTarget) {
  const std::string coins = R"({"type":"coins"})";
  const std::string products = R"({"type":"product_catalog","catalogs":[{"type":"upsale","products":[]},
                                   {"type":"crm","products":[{"product_id":"bag"}]}]})";
  const auto tile = [](const char* secondaryUrl, const std::string& target) {
    return Format(R"({"type":"image_tile","url":"u","secondary_url":"{0}","target":{1}})", secondaryUrl,
                  target);
  };
  // Popups are told apart by their target. The two tiles differ only in secondary_url, which
  // decides whether there is something to show behind them. A method that isn't supported gives no
  // display action at all, which is not the same as LiveOpsNoneDisplayAction.
  const std::pair<std::string, const char*> cases[] = {
      {Popup(coins), "LiveOpsImageDisplayAction"},
      {Popup(products), "LiveOpsCatalogDisplayAction"},
      {Popup(R"({"type":"user_provided_detail","detail_type":"email"})"), "LiveOpsFormDisplayAction"},
      {Popup(R"({"type":"multiple","target_to_award":"all","targets":[]})"), "LiveOpsImageDisplayAction"},
      {tile("", products), "LiveOpsNoneDisplayAction"},
      {tile("s", products), "LiveOpsCatalogDisplayAction"},
      {R"({"type":"display_interstitial_ad","target":{"type":"blank"}})", "LiveOpsInterstitialDisplayAction"},
      {R"({"type":"dynamic_crm","url":"u","target":{"type":"blank"}})", "LiveOpsWebViewDisplayAction"},
      {R"({"type":"iframe_popup","url":"u","target":{"type":"blank"}})", "none"}};
  for (const auto& [method, name] : cases) EXPECT_EQ(NameOf(Build(method)->DisplayAction()), name) << method;
  // Fails while building, both for an upsale catalogue alone and for a crm one without products.
  for (const char* type : {"upsale", "crm"}) {
    EXPECT_THROW(Build(Popup(Format(R"({"type":"product_catalog","catalogs":[{"type":"{0}"}]})", type))),
                 InvalidOperationException);
  }

  const auto imageOf = [&](const std::string& method) {
    return dynamic_pointer_cast<ILiveOpsImageDisplayAction>(Build(method)->DisplayAction());
  };
  // Frame and close button are there unless the JSON says otherwise.
  EXPECT_TRUE(imageOf(Popup(coins))->IsShowingFrame && imageOf(Popup(coins))->IsShowingCloseButton);
  EXPECT_FALSE(imageOf(Popup(coins, R"(,"show_frame":false)"))->IsShowingFrame);
  // The test's pictures are 10 plus their index wide, so 11 means the one at index 1. The picture
  // at index 0 belongs to the tile itself.
  EXPECT_EQ(imageOf(tile("s", coins))->Image->Width(), 11);
  const auto banner = imageOf(Format(
      R"({"type":"in_lobby_image_special_offer_banner","url":"u","show_frame":true,"target":{0}})", coins));
  // A banner has no frame even where show_frame asks for one, and 10 as its width means that it
  // uses the picture at index 0.
  EXPECT_FALSE(banner->IsShowingFrame);
  EXPECT_EQ(banner->Image->Width(), 10);
}

TEST_F(CrmTest, LeadsWhereItsTargetSays) {
  struct Case {
    std::string Target;
    std::string Action, Place;
  };
  // Each target is the rest of an object that begins with its type. Loyalty points without an
  // amount give no action, while an amount of 0 does. An unknown game gives no place. A category
  // given as end location goes before the game, but the lobby doesn't.
  const Case cases[] = {
      {R"("blank")", "LiveOpsNoneTargetAction", "none"},
      {R"("coins")", "LiveOpsCoinsTargetAction", "none"},
      {R"("loyalty_points")", "LiveOpsNoneTargetAction", "none"},
      {R"("loyalty_points","points":0)", "LiveOpsLoyaltyPointsTargetAction", "none"},
      {R"("coin_shop")", "LiveOpsShopTargetAction", "none"},
      {R"("game","game_ids":[109])", "LiveOpsNoneTargetAction", "LiveOpsGameEndLocation"},
      {R"("game","game_ids":[110])", "LiveOpsNoneTargetAction", "none"},
      {R"("game","game_ids":[109],"end_location":{"type":"game_category","game_category":"high_roller"})",
       "LiveOpsNoneTargetAction", "LiveOpsCategoryEndLocation"},
      {R"("game","game_ids":[109],"end_location":{"type":"lobby"})", "LiveOpsNoneTargetAction",
       "LiveOpsGameEndLocation"},
      {R"("url","target_url":"u")", "LiveOpsUrlTargetAction", "none"},
      {R"("game_ui","ui_element":"live_ops")", "LiveOpsGameUiTargetAction", "none"}};
  for (const auto& [target, action, place] : cases) {
    const auto crm = Build(Popup(R"({"type":)" + target + "}"));
    EXPECT_EQ(NameOf(crm->TargetAction()), action) << target;
    EXPECT_EQ(NameOf(crm->EndLocation()), place) << target;
  }

  const auto sale = Build(Popup(R"({"type":"product_catalog","catalogs":[
    {"type":"upsale","products":[]},{"type":"crm","id":"c","products":[{"product_id":"bag"}]}]})"));
  const auto shop = dynamic_pointer_cast<ILiveOpsProductEndLocation>(sale->EndLocation());
  EXPECT_EQ(shop->CrmCatalog->Type, CatalogType::Crm);
  EXPECT_EQ(shop->UpsaleCatalog->Type, CatalogType::Upsale);
  // The offer id comes from the item, as TestCrmItem gives each one the id 7.
  EXPECT_EQ(shop->OfferId, "7");

  const auto unlocked = Build(Popup(R"({"type":"allocated_item","item_info":
    {"item_type":"game_unlock","game_ids":[110,109]}})"));
  // The unknown 110 is left out of the list and doesn't leave a null in it.
  EXPECT_THAT(*dynamic_pointer_cast<ILiveOpsAllocatedItemTargetAction>(unlocked->TargetAction())->Games,
              ElementsAre(game));
}

TEST_F(CrmTest, ATileNeedsAPopupForWhatIsAwardedThere) {
  const auto isValid = [&](const char* secondaryUrl, const char* target) {
    item = MakeRef<TestCrmItem>(
        Format(R"({"type":"image_tile","url":"u","secondary_url":"{0}","target":{"type":"{1}"} })",
               secondaryUrl, target));
    return builder.BuildCrmTile(item)->IsValid();
  };
  EXPECT_TRUE(isValid("", "blank"));
  EXPECT_TRUE(isValid("s", "coins"));
  // Coins and forms are dealt with in a popup, and without a secondary picture there is none. A
  // blank target asks nothing of the player, so its tile may do without.
  for (const char* target : {"coins", "user_provided_detail"}) EXPECT_FALSE(isValid("", target)) << target;
}

}  // namespace
}  // namespace Veltro
