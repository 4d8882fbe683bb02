#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"

namespace Veltro {

// Reads what the plug-in for the Amazon Appstore answers.
class AmazonStoreObjectFactory final : public IAppStoreObjectFactory {
 public:
  // Of a price text that nobody understands.
  static constexpr double InvalidLocalisedPrice = -1;

  // The store tells a price only as it shows it: "$4.99" or "4,99 €".
  double GetPriceFromLocalizedPrice(const std::string& localizedPrice) const;

  List<Ref<IAppStoreProduct>> CreateProducts(const Text& json) const override;
  Ref<IAppStoreTransaction> CreateTransaction(const Text& json) const override;
  Ref<IAppStoreError> CreateError(const Text& json) const override;
};

}  // namespace Veltro
