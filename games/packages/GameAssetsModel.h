/*
 * Declares the model that gets a game's packages onto the disk and knows which shared packages the
 * session offers. It keeps the cache of markers and the latest unpacking, which later loads wait
 * for or join.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/packages/AssetCacheService.h"
#include "games/packages/IGameAssetsModel.h"

namespace Veltro {

struct InitData;

namespace PavexWrapper {

class GameAssetsModel final : public Model, public virtual IGameAssetsModel {
 public:
  // The provider whose shared package serves games that list none.
  static constexpr const char* DefaultCommonAssetProvider = "pavex";
  static constexpr const char* RecoveryFilePath = "recovery";

  GameAssetsModel();

  void Initialize() override;

  // Downloads and unpacks what is missing, one package after another, and removes what other games have left.
  Ref<Promise<>> LoadAssets(const Ref<IGameConfiguration>& game);

  const Brum::Utilities::IO::IAbsolutePath& RecoveryFileLocation() const override {
    return recoveryFileLocation_;
  }
  List<Ref<ICommonAsset>> CommonAssets() const override { return commonAssets_; }
  Ref<ICommonAsset> DefaultCommonAsset() const override { return defaultCommonAsset_; }

  Ref<IGameZipAsset> GetZipAsset(const Ref<IGameConfiguration>& game) const override;
  Ref<IGameZipAsset> GetZipAsset(const Ref<ICommonAsset>& asset) const override;
  // False whatever the disk holds; LoadAssets reads the markers itself and skips what is already
  // unpacked.
  bool IsLatestAssetLoaded(const Ref<IGameConfiguration>&) const override { return false; }
  bool IsLatestAssetLoaded(const Ref<ICommonAsset>&) const override { return true; }
  // The flag is ignored: what is downloaded is also unpacked.
  Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>& game, bool) override { return LoadAssets(game); }
  Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>& asset, bool unzip) override;
  Ref<Promise<>> LoadAsset(const Ref<IGameZipAsset>& asset, bool unzip) override;
  void DistrustAssets(const Ref<IGameConfiguration>& game) override;

 private:
  void OnInitData(const Ref<const InitData>& data);

  std::vector<Ref<IGameZipAsset>> PackagesOf(const Ref<IGameConfiguration>& game) const;
  Ref<Promise<>> TryDownloadAsset(const Ref<IGameZipAsset>& asset);
  Ref<Promise<>> TryUnzipAsset(const Ref<IGameZipAsset>& asset);
  Ref<Promise<>> TryUnzipKeptAsset(const Ref<IGameZipAsset>& asset);
  Ref<Promise<>> Mark(const Ref<Promise<>>& work, const Ref<IGameZipAsset>& asset, AssetStatus status);

  const Brum::Utilities::IO::AbsolutePath recoveryFileLocation_;
  List<Ref<ICommonAsset>> commonAssets_;
  // Null before the session's data arrives and when that lists no shared package.
  Ref<ICommonAsset> defaultCommonAsset_;
  // Made by Initialize, and shared with callbacks of running steps.
  Ref<AssetCacheService> cache_;
  // Stays set after it has ended, so its state has to be asked before it is joined or waited for.
  Ref<Promise<>> unzip_;         // the latest
  Ref<IGameZipAsset> unzipped_;  // by it
};

}  // namespace PavexWrapper
}  // namespace Veltro
