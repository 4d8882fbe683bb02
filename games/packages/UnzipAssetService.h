/*
 * Declares the model that unpacks a package and answers with a promise, which carries no value,
 * only the outcome.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/packages/IUnzipAssetService.h"

namespace Veltro::PavexWrapper {

class UnzipAssetService final : public Model, public virtual IUnzipAssetService {
 public:
  static constexpr std::int64_t MinimumFreeMBsOfSpace = 50;

  Ref<Promise<>> UnzipAsset(const Ref<IGameZipAsset>& asset) override;
};

}  // namespace Veltro::PavexWrapper
