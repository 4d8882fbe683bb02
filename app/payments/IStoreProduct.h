#pragma once

#include "contracts/store/Product.h"

namespace Veltro {

namespace Purchasables {
class UpsaleOffer;
using IUpsaleOffer = UpsaleOffer;
}  // namespace Purchasables

// A product of a catalogue, with what the platform's store says of it.
class IStoreProduct : public Product {
 public:
  Text CatalogId;
  Text LocalizedPriceString;                           // none until the store has told it
  List<Ref<Purchasables::IUpsaleOffer>> UpsaleOffers;  // made after it was bought, or none

  virtual bool IsProductAvailable() const = 0;
  virtual Ref<IStoreProduct> UpsaleProduct() const = 0;  // offered right after it, if any

  // Of the campaign that shows it, and with it what is offered right after it.
  const Text& OfferId() const { return offerId_; }
  void SetOfferId(const Text& offerId) {
    offerId_ = offerId;
    if (const auto upsale = UpsaleProduct()) upsale->SetOfferId(offerId);
  }

 private:
  Text offerId_;
};

}  // namespace Veltro
