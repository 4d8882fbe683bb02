#pragma once

#include "contracts/games/GameConfiguration.h"
#include "core/promises/Promise.h"
#include "core/utilities/Paths.h"
#include "framework/mvp/IModelLocator.h"
#include "games/packages/GameZipAsset.h"

namespace Veltro {

using ICommonAsset = const CommonAsset;

// Sees to it that a game's packages are on the device before it starts.
class IGameAssetsModel : public virtual IModel {
 public:
  virtual const Brum::Utilities::IO::IAbsolutePath& RecoveryFileLocation() const = 0;
  virtual List<Ref<ICommonAsset>> CommonAssets() const = 0;  // none before the session has started
  virtual Ref<ICommonAsset> DefaultCommonAsset() const = 0;  // for games that don't say what they need

  virtual Ref<IGameZipAsset> GetZipAsset(const Ref<IGameConfiguration>& game) const = 0;
  virtual Ref<IGameZipAsset> GetZipAsset(const Ref<ICommonAsset>& asset) const = 0;

  // Only LoadAsset looks at the device, so a game always needs it. What games share is loaded with them.
  virtual bool IsLatestAssetLoaded(const Ref<IGameConfiguration>& game) const = 0;
  virtual bool IsLatestAssetLoaded(const Ref<ICommonAsset>& asset) const = 0;

  // Packages are always unpacked. One alone can't be loaded: that throws.
  virtual Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>& game, bool unzip) = 0;
  virtual Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>& asset, bool unzip) = 0;
  virtual Ref<Promise<>> LoadAsset(const Ref<IGameZipAsset>& asset, bool unzip) = 0;

  // Since the game couldn't be made of what is there, the next LoadAsset unpacks it anew.
  virtual void DistrustAssets(const Ref<IGameConfiguration>& game) = 0;
};

}  // namespace Veltro
