/*
 * Checks the parsing of campaigns from JSON text down to single fields: first whole campaigns,
 * then delivery methods, then targets. The helpers run a piece of text through the same factories
 * as the program does, and As then asks whether the object is of a given class. Many cases pin
 * down what happens with missing, null and unknown values, since each of these can end
 * differently: a null reference, a plain object or a rejected message.
 */
#include "contracts/campaigns/Crm.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The parse result is dereferenced without a check, so these helpers take well-formed JSON only.
Ref<ICrmTarget> Target(const char* text) { return CrmTargetFactory::Create(*KeptJson::Parse(text)); }
Ref<ICrmDeliveryMethod> Method(const char* text) { return CrmDeliveryMethod::Create(*KeptJson::Parse(text)); }

TEST(CrmTest, CarriesItsDeliveryItsTargetsAndItsOwnText) {
  // The odd parts of this text are deliberate probes: the null, the unused key and 1.50 have to
  // survive unchanged in Json, and 5000000000 does not fit into 32 bits. The second target has no
  // type.
  const char* text =
      R"({"delivery_method":{"type":"banner_dynamic_crm","target":{"type":"multiple","target_to_award":"all",)"
      R"("targets":[{"type":"coins","coins_amount":5000000000},{"token":"t"}]}},"expiry_in":null,"other":[1.50]})";
  const auto crm = Factory<ICrm>::Parse(*KeptJson::Parse(text));
  ASSERT_TRUE(crm);
  EXPECT_EQ(crm->Json, text);
  EXPECT_EQ(crm->Expiration, std::nullopt);
  // The text has no "default" key, so a campaign counts as the default one unless told otherwise.
  EXPECT_TRUE(crm->IsDefault);
  EXPECT_TRUE(As<CrmBannerDynamicDeliveryMethod>(crm->DeliveryMethod));
  // The type word was banner_dynamic_crm, yet Type is Dynamic and not BannerDynamic.
  EXPECT_EQ(crm->DeliveryMethod->Type, CrmDeliveryType::Dynamic);

  const auto targets = As<CrmMultipleTarget>(crm->DeliveryMethod->Target);
  EXPECT_EQ(targets->TargetToAward, AwardInstruction::All);
  // An ASSERT, because front() and back() below need the items to exist.
  ASSERT_EQ(targets->Targets->size(), 2);
  EXPECT_EQ(As<CrmCoinsTarget>(targets->Targets->front())->CoinsAmount, 5'000'000'000);
  EXPECT_TRUE(As<CrmBlankTarget>(targets->Targets->back()));
  EXPECT_EQ(targets->Targets->back()->Token, "t");
}

TEST(CrmTest, ADeliveryWithoutATypeRejectsTheMessage) {
  const auto parse = [](const char* text) { return Factory<ICrm>::Parse(*KeptJson::Parse(text)); };
  EXPECT_FALSE(parse(R"({"delivery_method": {}})"));
  // A null "default" rejects the message, while false is accepted and leaves the campaign without
  // a delivery method.
  EXPECT_FALSE(parse(R"({"default": null})"));
  EXPECT_FALSE(parse(R"({"default": false})")->DeliveryMethod);
}

TEST(CrmDeliveryMethodTest, ATextChoosesTheClass) {
  const auto popup = As<CrmImagePopupDeliveryMethod>(Method(
      R"({"type": "image_promotion_code", "url": "u", "show_frame": false, "popup_top_position": 3})"));
  ASSERT_TRUE(popup);
  // Class and Type are those of an image popup, and only RawType keeps the promotion code's word.
  EXPECT_EQ(popup->Type, CrmDeliveryType::ImagePopup);
  EXPECT_EQ(popup->RawType, "image_promotion_code");
  EXPECT_EQ(popup->ShowFrame, false);
  EXPECT_EQ(popup->ShowCloseButton, std::nullopt);
  EXPECT_EQ(
      As<CrmIframePopupDeliveryMethod>(Method(R"({"type": "iframe_popup", "popup_top_position": 0.25})"))
          ->PopupTopPosition,
      0.25);
  const auto banner = Method(R"({"type": "remove_banner", "banner_type": "dynamic_crm"})");
  // The same value that a banner made from banner_dynamic_crm has as its Type, which is how a
  // removal finds its match.
  EXPECT_EQ(As<CrmRemoveBannerDeliveryMethod>(banner)->BannerType, CrmDeliveryType::Dynamic);
}

TEST(CrmDeliveryMethodTest, TheClassTellsWhatIsDownloaded) {
  const char* shown =
      R"({"type": "tile_dynamic_crm", "url": "picture", "secondary_url": "page", "target": {}})";
  EXPECT_EQ(As<CrmDownloadableDeliveryMethod>(Method(shown))->Url, "picture");
  // secondary_url is present, but it is a page, so the class must not offer it as a second
  // download.
  EXPECT_FALSE(As<CrmMultiDownloadableDeliveryMethod>(Method(shown)));
  EXPECT_EQ(As<CrmMultiDownloadableDeliveryMethod>(Method(R"({"type": "image_tile", "secondary_url": "s"})"))
                ->SecondaryUrl,
            "s");
  const auto unknown = Method(R"({"type": "text_banner", "url": "u", "target": {"type": "coin_shop"}})");
  EXPECT_EQ(As<CrmUnknownDeliveryMethod>(unknown)->Url, "u");
  EXPECT_FALSE(As<CrmDownloadableDeliveryMethod>(unknown));
  // The target is read even though the delivery's own kind is unknown.
  EXPECT_EQ(unknown->Target->Type, CrmTargetType::ShopCrmTarget);
}

TEST(CrmTargetTest, AnUnknownKindKeepsWhatAllHave) {
  // "shop" looks familiar but is no known word; the shop's word is "coin_shop".
  const auto target = Target(R"({"type": "shop", "token": "t", "target_id": null,
      "end_location": {"type": "game", "game_id": 12}})");
  EXPECT_EQ(target->Type, CrmTargetType::Unknown);
  EXPECT_EQ(target->RawType, "shop");
  EXPECT_EQ(target->TargetId, std::nullopt);
  EXPECT_EQ(As<CrmGameEndLocation>(target->EndLocation)->GameId, 12);
  // The game_id alone does not make a game location: without a type the whole location is dropped.
  // An unknown type, as in the next check, keeps it.
  EXPECT_FALSE(Target(R"({"end_location": {"game_id": 12}})")->EndLocation);
  EXPECT_EQ(Target(R"({"end_location": {"type": "moon"}})")->EndLocation->Type, CrmEndLocationType::Unknown);
}

TEST(CrmTargetTest, OneGameWinsOverSeveral) {
  const auto game = [](const char* text) { return As<CrmGameTarget>(Target(text)); };
  const auto one = game(R"({"type": "game", "game_id": 5, "game_ids": [6, 7]})");
  EXPECT_EQ(one->GameId, 5);
  EXPECT_THAT(*one->GameIds, ElementsAre(5));
  // A null game_id must not hide the list, and the repeated 6 shows that duplicates stay.
  const auto several = game(R"({"type": "game", "game_id": null, "game_ids": [6, 7, 6]})");
  EXPECT_EQ(several->GameId, 6);
  EXPECT_THAT(*several->GameIds, ElementsAre(6, 7, 6));
  EXPECT_THAT(*game(R"({"type": "game", "game_ids": null})")->GameIds, IsEmpty());
}

TEST(CrmTargetTest, AProductIsSoldThroughCatalogues) {
  const auto target =
      As<CrmCatalogTarget>(Target(R"({"type": "product", "catalogs": [{"type": "crm"}, null]})"));
  // Found as a CrmCatalogTarget, the product still reports its own type.
  EXPECT_EQ(target->Type, CrmTargetType::ProductCrmTarget);
  EXPECT_EQ(target->Catalogs->front()->Type, CatalogType::Crm);
  // The null item became an object and not a null reference, so the list can be walked without
  // checking each item.
  EXPECT_TRUE(target->Catalogs->back());
  EXPECT_THAT(*As<CrmCatalogTarget>(Target(R"({"type": "product_catalog"})"))->Catalogs, IsEmpty());
}

}  // namespace
}  // namespace Veltro
