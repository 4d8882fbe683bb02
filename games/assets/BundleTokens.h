/*
 * Gives loading and downloading their own token types over the same kind of item, so that one
 * can't be passed for the other.
 */
#pragma once

#include "games/assets/AssetRecords.h"
#include "games/assets/AsyncToken.h"

namespace Veltro {

class IBundlesLoadTokenReader : public virtual IAsyncTokenReader<IAssetBundleDeclarationInfoReader> {};
class IBundlesDownloadTokenReader : public virtual IAsyncTokenReader<IAssetBundleDeclarationInfoReader> {};

// The reader base is inherited virtually on both sides, so there is one of it, and the methods of
// AsyncToken answer calls through the interface too.
class BundlesLoadToken final : public AsyncToken<IAssetBundleDeclarationInfoReader>,
                               public IBundlesLoadTokenReader {};
class BundlesDownloadToken final : public AsyncToken<IAssetBundleDeclarationInfoReader>,
                                   public IBundlesDownloadTokenReader {};

}  // namespace Veltro
