#pragma once

#include "contracts/store/Product.h"

namespace Veltro {

// A product of a catalogue, with what the platform's store says of it.
class IStoreProduct : public Product {
 public:
  virtual bool IsProductAvailable() const = 0;
  virtual Ref<IStoreProduct> UpsaleProduct() const = 0;  // offered right after it, if any
};

}  // namespace Veltro
