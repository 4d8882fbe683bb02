#pragma once

#include <cstddef>
#include <functional>

#include "base/Text.h"

// Where an asset lies: in a bundle of a repository. References are equal when all their texts are.
namespace Veltro::Brum::AssetsProvider::Data {

struct BundleReference {
  Text BundleName;
  Text RepositoryName;

  bool operator==(const BundleReference&) const = default;
  std::size_t GetHashCode() const {
    return std::hash<Text>()(BundleName) ^ std::hash<Text>()(RepositoryName);
  }
};

struct AssetReference {
  Text AssetName;
  Data::BundleReference BundleReference;

  bool operator==(const AssetReference&) const = default;
  std::size_t GetHashCode() const { return std::hash<Text>()(AssetName) ^ BundleReference.GetHashCode(); }
};

using IBundleReference = const BundleReference;
using IAssetReference = const AssetReference;

}  // namespace Veltro::Brum::AssetsProvider::Data
