/*
 * Gives the tests of the payment screens a wallet they control, models that need no server and
 * templates of the popups. PaymentScreenTest creates the models first and takes the till from
 * them, so what a test sets on the till is what the presenters meet. Wallet calls return promises
 * kept in public fields: a test replaces Start and Catalog before a screen opens, and settles
 * Payment and Resumption after the screen has made its call. The design functions only build
 * templates; Make turns one into a screen, whose state the test then enters.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/economy/loyalty/TestLoyalty.h"
#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/lobby/TestScreens.h"
#include "app/payments/IResumeResult.h"
#include "app/payments/IStoreProduct.h"
#include "app/payments/screens/ShopScreen.h"
#include "app/payments/screens/UpsaleScreen.h"
#include "framework/errors/TestErrors.h"
#include "framework/sound/IMixerModel.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/assets/Libraries.h"
#include "games/kit/host/TestPavexModel.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"

namespace Veltro {

// A product whose availability and upsale can be set directly, where the interface only lets them
// be read.
struct TestProduct final : IStoreProduct {
  bool IsAvailable = true;
  Ref<IStoreProduct> Upsale;

  bool IsProductAvailable() const override { return IsAvailable; }
  Ref<IStoreProduct> UpsaleProduct() const override { return Upsale; }

  // The price is given once and used twice: .99f becomes the text "$0.99" on the button and the
  // amount by which the shop sorts. The marks and the catalogue's id keep their defaults until a
  // test sets them.
  static Ref<TestProduct> Make(std::string_view id, float price, std::int64_t coins) {
    const auto product = MakeRef<TestProduct>();
    product->ProductId = std::string(id);
    product->GameAmount = coins;
    product->LocalizedPriceString = "$" + NumberText(price);
    const auto amount = MakeRef<DataContracts::Price>();
    amount->Amount = price;
    product->Price = amount;
    return product;
  }
};

// A wallet whose purchases end when the test says so.
class TestTill final : public TestWallet {
 public:
  // Returned to the presenters as they are. HasTriedToResume is also written by them, so a test
  // that visits the shop for several cases has to reset it.
  bool Initializing = false, MustResume = false, HasTriedToResume = false;
  // Fulfilled from the start, so that a test which doesn't care about the wallet gets its shop at
  // once. Others put an open or a failed promise here before the screen opens.
  Ref<Promise<>> Start = PromiseFactory::CreateFulfilledPromise();
  Ref<Promise<>> Catalog = PromiseFactory::CreateFulfilledPromise();
  std::vector<Ref<IStoreProduct>> Products;
  Ref<Promise<Ref<IPaymentTransaction>>> Payment;  // none until something is bought
  // Written by both kinds of purchase and not cleared in between, so it tells of the latest one.
  Text Bought;
  Ref<Promise<Ref<IResumeResult>>> Resumption;
  List<Ref<IUpsaleWheelMultiplier>> Multipliers;

  // New records, as each payment brings them.
  void SetMultipliers(const std::vector<std::pair<std::int32_t, std::int32_t>>& byId) {
    // Collected in a new list that then replaces the old one, so whoever still holds the earlier
    // list doesn't see it change. The pair {2, 5} makes a record with id 2 that multiplies by 5.
    std::vector<Ref<IUpsaleWheelMultiplier>> all;
    for (const auto& [id, times] : byId) {
      const auto one = MakeRef<UpsaleWheelMultiplier>();
      one->Id = id;
      one->Multiplier = times;
      all.push_back(one);
    }
    Multipliers = MakeList(std::move(all));
  }

  Ref<Promise<>> InitializeWallet() override { return Start; }
  bool IsInitializing() const override { return Initializing; }
  Ref<Promise<>> ReloadCatalog(CatalogType type) override {
    // Leaves a trace of each reload, such as "general ", by which a test can tell that the
    // catalogue was asked for, or that it was not.
    Calls += CatalogTypeExtensions::AsString(type) + " ";
    return Catalog;
  }
  // The products are the same for whichever catalogue is asked for.
  std::vector<Ref<IStoreProduct>> GetCatalogProducts(CatalogType) const override { return Products; }
  bool TryGetProduct(const Text& id, const Text& catalog, Ref<IStoreProduct>& product) const override {
    // Id and catalogue must both match, since the same id may be sold in several catalogues.
    // Without a match the product becomes null.
    const auto found = std::ranges::find_if(
        Products, [&](const auto& one) { return one->ProductId == id && one->CatalogId == catalog; });
    product = found == Products.end() ? nullptr : *found;
    return false;  // it is sold out now
  }

  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) override {
    Bought = product->ProductId;
    // A new promise for each purchase, left open until the test dispatches it or reports a
    // failure. A test must let the screen make this call first, or it would settle the promise of
    // the purchase before.
    return Payment = MakeRef<Promise<Ref<IPaymentTransaction>>>();
  }
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& product, const Ref<ICatalog>& catalog,
                                                  const Ref<ICatalog>&, const Text& offerId) override {
    // A campaign's purchase is recorded with its catalogue and offer, as "id of catalogue, offer",
    // so a test can tell it from one in the shop. The third argument is not recorded.
    Bought = Format("{0} of {1}, {2}", product->ProductId, catalog->CatalogId, offerId);
    return Payment = MakeRef<Promise<Ref<IPaymentTransaction>>>();
  }
  Ref<Promise<Ref<IResumeResult>>> Resume() override {
    // Stays open like a payment, so that a test can look at the screen while the old purchase is
    // being resumed.
    return Resumption = MakeRef<Promise<Ref<IResumeResult>>>();
  }
  bool IsResumptionRequired() const override { return MustResume; }
  bool ResumptionHasBeenAttemptedRecently() const override { return HasTriedToResume; }
  void SetResumptionHasBeenAttemptedRecently(bool attempted) override { HasTriedToResume = attempted; }

  List<Ref<IUpsaleWheelMultiplier>> UpsaleWheelMultipliers() const override { return Multipliers; }
  // Looks up by the record's id and not by its factor: with the pairs {1, 2} and {2, 5}, the text
  // "2" finds the record that multiplies by 5. Text that is no number throws, and a number without
  // a record gives null. SetMultipliers must have been called before.
  Ref<IUpsaleWheelMultiplier> GetUpsaleWheelMultiplierById(const Text& id) const override {
    const auto number = ParseInteger<std::int32_t>(id.value_or(""));
    if (!number) throw FormatException("That is no id");
    const auto found = std::ranges::find(*Multipliers, *number, [](const auto& one) { return one->Id; });
    return found == Multipliers->end() ? nullptr : *found;
  }
};

// Muted unless a test says otherwise, so that triggers which wait for a button's sound fire at
// once. The calls that mute and unmute do nothing, so a screen can't change what the test has set.
class TestMixers final : public Model, public virtual IMixerModel {
 public:
  bool Muted = true;

  bool AreAllMixersMuted() override { return Muted; }
  void MuteAllMixers() override {}
  void UnmuteAllMixers() override {}
  bool IsMixerMuted(std::string_view) override { return Muted; }
  void MuteMixer(std::string_view) override {}
  void UnmuteMixer(std::string_view) override {}
  void SetSilent(bool) override {}
};

// For tests of the shop and the popups of a purchase.
class PaymentScreenTest : public testing::Test, public WaysOut {
 protected:
  // Texts without an entry read as their keys.
  class Texts final : public Norvik::LocaleModel {
   public:
    // One sprite is returned for all translations, so a test can recognize a translated image by
    // comparing with it.
    const Ref<Lumen::Sprite> Translated = MakeRef<Lumen::Sprite>();
    Ref<Lumen::Sprite> Translate(const Ref<Lumen::Sprite>&, bool) override { return Translated; }

   private:
    void Initialize() override {
      // The entries show how a screen fills in its numbers, so that "100,000 bought" proves both
      // the key and the amount. NOT_LOCALISED passes its argument through unchanged, which is how
      // the shop prints amounts and prices.
      locale_ = {{"NOT_LOCALISED", "{0}"},
                 {"POPUP_PAYMENT_COMPLETE_COINS_PURCHASED_AMOUNT", "{0} bought"},
                 {"POPUP_PAYMENT_COMPLETE_NEW_BALANCE_AMOUNT", "{0} now"},
                 {"POPUP_PAYMENT_UPSALE_COMPLETE_COINS_PURCHASED_AMOUNT", "{0} times {1}"},
                 {"POPUP_PAYMENT_UPSALE_PREPURCHASE_MULTIPLIER_VALUE", "up to {0}x"},
                 {"POPUP_PAYMENT_UPSALE_PREPURCHASE_MULTIPLIER_SUBTEXT", "for {0}"},
                 {"POPUP_PAYMENT_UPSALE_POSTPURCHASE_ORIGINAL_COIN_AMOUNT", "{0} coins"},
                 {"POPUP_PAYMENT_UPSALE_POSTPURCHASE_MULTIPLIER_VALUE", "{0}x"},
                 {"POPUP_PAYMENT_UPSALE_BUTTON_SPIN", "Spin"},
                 {"POPUP_PAYMENT_UPSALE_BUTTON_WAIT", "Wait"},
                 {"POPUP_PAYMENT_UPSALE_BUTTON_COLLECT", "Collect"},
                 {"POPUP_PAYMENT_RESUMPTION_ALREADY_COMPLETE_BALANCE_AMOUNT", "{0} coins"}};
    }
  };
  class Models final : public TestModels {
   public:
    const Ref<TestLoyaltyService> Loyalty = MakeRef<TestLoyaltyService>();

   private:
    void CreateModels() override {
      AddModel<TestTill>();  // before the other wallet
      TestModels::CreateModels();
      // The service is registered and has its table before the loyalty model is added, so that the
      // model finds both in place.
      Context->Register<ILoyaltyService>(ServiceType::Public, Loyalty);
      Loyalty->TakeTable();
      AddModel<LoyaltyModel>();
      AddModel<LiveOpsEndLocationModel>();
      AddModel<TestPavexModel>();
      AddModel<TestMixers>();
      AddModel<Texts>();
    }
  };

  // ---- Templates

  static Ref<Lumen::Template> ShopDesign() {
    // The parts carry the names of the holder's fields, and the tests find them by the same names.
    // Both kinds of glitter start switched off, so a row that shows one must have switched it on.
    const auto design = Design(
        "Prefabs.Payments.ShopProperties",
        {Part("ShopItemPrefab", "Prefabs.Popups.ShopItemProperties",
              {Part("Background", "ImageOverrider", {Part("TargetGraphic", "Lumen.Image")}),
               Part("Label", "ImageVariantString", {Part("TargetGraphic", "Lumen.Image")}),
               Part("CoinIcon", "ImageVariant", {Part("TargetGraphic", "Lumen.Image")}),
               Each("Lumen.Label", "Coins ButtonText"), Part("Button", "Lumen.Button"),
               R"({"name": "GoldParticles", "active": false}, {"name": "BlueParticles", "active": false})"}),
         R"({"name": "Container"}, {"name": "LoadingMessageContainer"})",
         Each("Lumen.Label", "Title CoinsTitle PointsTitle PriceTitle LoadingMessage"),
         Part("CoinHeaderImage", "Lumen.Image"), Part("CloseButton", "Lumen.Button")});
    // The sprites can't be written in the description and are set on the template's own objects,
    // before a shop is made from it. The rows copied later then have them too.
    const auto row = design->Original()->Find("ShopItemPrefab")->Get<Prefabs::Popups::ShopItemProperties>();
    // A striped row is recognized by its override sprite, so there has to be one to set.
    row->Background->Sprite = MakeRef<Lumen::Sprite>();
    // The names are those the view chooses by; a ribbon under another name would not be found.
    row->Label->Variants = {{"BestValue", MakeRef<Lumen::Sprite>()},
                            {"MostPopular", MakeRef<Lumen::Sprite>()}};
    return design;
  }
  static Ref<Lumen::Template> WheelDesign() {
    const auto design =
        Design("Prefabs.Payments.UpsaleProperties",
               {Part("Wheel", "UIWheel", {R"({"name": "ContainerSegments"})"}),
                Each("Lumen.Label", "Heading SubHeading SpinButtonText"),
                Each("Lumen.Button", "SpinButton CloseButton"),
                Each("AudioComponent", "WheelAudio CelebrationSound TickingSound"),
                Part("PrePurchase", "Prefabs.Payments.Upsale.UpsalePrePurchaseProperties",
                     {R"({"name": "Container"})",
                      Each("Lumen.Label", "MultiplierTitle MultiplierValue MultiplierSubtext")}),
                Part("PostPurchase", "Prefabs.Payments.Upsale.UpsalePostPurchaseProperties",
                     {R"({"name": "Container"})",
                      Each("Lumen.Label", "OriginalCoinsValue MultiplierSymbol MultiplierValue EqualsSymbol"),
                      R"({"name": "FinalCoinsValue",
                   "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]})"})});
    const auto library = MakeRef<WheelSegmentLibrary>();
    // The design is made once and its reference stored eight times, so all segments of the wheel
    // are copies of one template.
    library->Segments.assign(8,
                             Design("Prefabs.Components.WheelSegmentProperties",
                                    {Part("AmountText", "Lumen.Label"), Part("GlowImage", "Lumen.Image")}));
    // Set on the template, so that a wheel made from it has its segments from the start.
    design->Original()->Get<Prefabs::Payments::UpsaleProperties>()->WheelSegmentLibrary = library;
    return design;
  }
  // By the class of the holder.
  static Ref<Lumen::Template> ProcessingDesign(std::string_view holder) {
    // The name includes the inner namespace: "Regular.PaymentProcessingRegularProperties" and its
    // Upsale counterpart share this layout and differ only in the holder, and with it in the
    // presenter that runs.
    return Design("Prefabs.Payments." + std::string(holder), {Part("Message", "Lumen.Label")});
  }
  static Ref<Lumen::Template> CompleteDesign(std::string_view holder) {
    // One layout with the parts of both complete popups, for coins and for the wheel, chosen by
    // the holder as above.
    return Design("Prefabs.Payments." + std::string(holder),
                  {Each("Lumen.Label",
                        "Heading Subheading CoinsPurchasedTitle CoinsPurchasedAmount NewBalanceTitle "
                        "NewBalanceAmount LoyaltyPoints ButtonText"),
                   Part("Button", "Lumen.Button")});
  }

  // ---- Screens

  // Before its state is entered.
  static Lumen::Handle<Lumen::Object> Make(const Ref<Lumen::Template>& design) {
    // The screen exists but has not started, which leaves a test time to listen to its triggers
    // and to set up the till before OpenScreen.
    return PrefabObject::Instantiate(design, {}, false, false, false);
  }

  // Comes before the till, which is taken from it, and before the members of the derived tests,
  // whose screens look for their models when they are made.
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<TestTill> till = models->Get<TestTill>();
};

}  // namespace Veltro
