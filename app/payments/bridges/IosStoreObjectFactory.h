#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"

namespace Veltro {

// Reads what the plug-in for the App Store answers.
class IosStoreObjectFactory final : public IAppStoreObjectFactory {
 public:
  // A domain is the plug-in's own or that of the system's store, whose errors are told apart by their names.
  static ErrorType GetErrorType(std::int32_t code, const Text& domain, const Text& codeString);

  List<Ref<IAppStoreProduct>> CreateProducts(const Text& json) const override;
  Ref<IAppStoreTransaction> CreateTransaction(const Text& json) const override;
  Ref<IAppStoreError> CreateError(const Text& json) const override;
};

}  // namespace Veltro
