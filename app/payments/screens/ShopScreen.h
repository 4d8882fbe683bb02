#pragma once

#include <vector>

#include "app/holders/GenericProperties.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/payments/IStoreProduct.h"
#include "contracts/store/Catalog.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments {

class ShopProperties : public Prefabs::Popups::GenericProperties {
 public:
  Lumen::Handle<Lumen::Object> ShopItemPrefab, LoadingMessageContainer;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> Title, CoinsTitle, PointsTitle, PriceTitle, LoadingMessage;
  Lumen::Handle<Lumen::Image> CoinHeaderImage;
};

}  // namespace Veltro::Prefabs::Payments

namespace Veltro::Prefabs::Popups {

class ShopItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ImageOverrider> Background;
  Lumen::Handle<ImageVariantString> Label;
  Lumen::Handle<ImageVariant> CoinIcon;
  Lumen::Handle<Lumen::Label> Coins, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> GoldParticles, BlueParticles;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

namespace Framework {

// Opens a catalogue. A purchase that is still to be finished goes first, then the product of a campaign.
//
// It lies below all popups of a purchase, and as long as it does, restarts of the app wait.
class ShopPresenter : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> Closed;
  Trigger<> PaymentResumptionRequired;
  Trigger<Ref<IStoreProduct>> PurchaseProduct;
  Trigger<Ref<ILiveOpsProductEndLocation>> PurchaseCrmProduct;

  Event<> ShopItemsLoading;
  Event<> ShopItemsLoaded;

  void Initialize() override;
  void OnStartState() override;
  void Dispose() override;

  void TriggerClosed();
  virtual void TriggerPurchaseProduct(const Ref<IStoreProduct>& product) { PurchaseProduct.Fire(product); }

 protected:
  virtual Veltro::CatalogType CatalogType() const = 0;
  virtual void CreateShopItems(std::vector<Ref<IStoreProduct>> catalog) = 0;

 private:
  void OnPaymentsInitialized();
  void OnPaymentsInitializedFailed(const Failure& why);
  void GiveUp(const Ref<const Error>& error);
  void LoadCatalogs();
  void OnCatalogsLoadSuccess();
  void OnCatalogsLoadFailed(const Failure& why);
};

}  // namespace Framework

struct ShopItem {
  Ref<IStoreProduct> Product;
  std::int32_t Index;  // its place in the shop
};

namespace Norvik {

// Sells coins, the cheapest first.
class ShopPresenter final : public Veltro::Framework::ShopPresenter {
 public:
  std::vector<ShopItem> ShopItems;  // those of a later load stand behind the others

  void TriggerPurchaseProduct(const Ref<IStoreProduct>& product) override;

  Ref<Lumen::Sprite> Translate(const Ref<Lumen::Sprite>& sprite, bool embedded);
  void Translate(Lumen::Image& image, bool embedded);

 protected:
  Veltro::CatalogType CatalogType() const override { return Veltro::CatalogType::General; }
  void CreateShopItems(std::vector<Ref<IStoreProduct>> catalog) override;
};

}  // namespace Norvik

enum class ShopState : std::int32_t { Hidden, LoadingProducts, Idle, BuyingProduct };

// The rows are made once, also when purchases lead back here.
class ShopView final : public ViewBehaviour<Norvik::ShopPresenter, Prefabs::Payments::ShopProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;

 private:
  void ChangeShopState(ShopState state);
  void OnShopItemsLoading();
  void OnShopItemsLoaded();
  void AddItem(const ShopItem& item);
  void OnBuyButtonPressed(const Ref<IStoreProduct>& product);

  ShopState state_ = ShopState::Hidden;
  std::vector<Lumen::Handle<Lumen::Button>> buttons_;
};

}  // namespace Veltro
