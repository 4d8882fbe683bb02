#pragma once

#include "framework/statemachine/IAssetsProvider.h"

namespace Veltro {

// Takes templates from the app's package alone, so that states can be shown without bundles.
class ExampleAssetsProvider final : public IAssetsProvider {
 public:
  // None, with a warning, where there is no such template. Throws an ArgumentException for a path that is too
  // short to lead to one.
  Lumen::Handle<Lumen::Object> GetAssetInstance(const AssetReference& reference,
                                                const Lumen::Handle<Lumen::Object>& parent);
  Ref<Promise<Lumen::Handle<Lumen::Object>>> GetAssetInstanceAsync(
      const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) override;
};

}  // namespace Veltro
