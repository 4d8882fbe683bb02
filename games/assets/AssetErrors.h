/*
 * Declares exceptions that differ by type, so that a catch can tell them apart. For work on
 * several items the macro makes a class from a phrase; its constructor passes the phrase, a
 * message and the names to AssetManagerException, which joins them into one text.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Exception.h"

namespace Veltro {

class LoadingCancelledException : public Exception {
 public:
  using Exception::Exception;
};

class CorruptedCacheEntryException : public Exception {
 public:
  using Exception::Exception;
};

// Something went wrong with several assets, bundles or scenes at once.
class AssetManagerException : public Exception {
 protected:
  using Exception::Exception;
  // The phrase in doing continues "An error occured while", so it has to begin with a form such as
  // "loading".
  AssetManagerException(std::string_view doing, std::string_view message,
                        const std::vector<std::string>& names);
};

// The last argument is what it says when nothing is known.
#define ASSET_MANAGER_EXCEPTION(Name, doing, ...)                         \
  class Name : public AssetManagerException {                             \
   public:                                                                \
    __VA_OPT__(Name() : AssetManagerException(__VA_ARGS__){})             \
    Name(std::string_view message, const std::vector<std::string>& names) \
        : AssetManagerException(doing, message, names) {}                 \
  };

// The third argument gives this class a constructor without arguments, whose text is just "Asset
// failed to load". The next class has none and needs a message and names.
ASSET_MANAGER_EXCEPTION(AssetsLoadException, "loading the following assets", "Asset failed to load")
ASSET_MANAGER_EXCEPTION(AssetsLoadCancellationException, "cancelling the loading the following assets")
ASSET_MANAGER_EXCEPTION(AssetsUnloadException, "unloading the following assets")
ASSET_MANAGER_EXCEPTION(BundlesLoadException, "loading the following bundles", "The bundle failed to load")
ASSET_MANAGER_EXCEPTION(BundlesLoadCancellationException, "cancelling the loading the following bundles")
ASSET_MANAGER_EXCEPTION(BundlesDownloadException, "downloading the following bundles")
ASSET_MANAGER_EXCEPTION(BundlesDownloadCancellationException,
                        "cancelling the download of the following bundles")
ASSET_MANAGER_EXCEPTION(BundlesUnloadException, "unloading the following bundles")
ASSET_MANAGER_EXCEPTION(ScenesLoadException, "loading the following scenes")
ASSET_MANAGER_EXCEPTION(ScenesUnloadException, "unloading the following scenes")

#undef ASSET_MANAGER_EXCEPTION

}  // namespace Veltro
