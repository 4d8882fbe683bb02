/*
 * Two exceptions that each carry a fixed code for callers to branch on and a text for people. The
 * constructor picks the text from the code, so the two can't disagree.
 */
#pragma once

#include <cstdint>

#include "base/Exception.h"

namespace Veltro {

enum class GameAssetError : std::int32_t { Unknown, DeviceStorageFull, CorruptedZip };

// A package can't be had.
class AssetException : public Exception {
 public:
  // The last arm takes whatever is left, so a new code gets the general text until it has its own
  // arm.
  explicit AssetException(GameAssetError error)
      : Exception(error == GameAssetError::DeviceStorageFull ? "The device has no room for a package"
                  : error == GameAssetError::CorruptedZip    ? "The archive of a package is missing"
                                                             : "A package can't be had"),
        Error(error) {}

  const GameAssetError Error;
};

enum class LoadingError : std::int32_t {
  SelectGameFailed,
  GameNotConfiguredCorrectly,
  ProviderNotConfiguredCorrectly
};

// A game can't be started.
class LoadingException : public Exception {
 public:
  // Here the last arm is the provider's, and a new code would be reported as a provider problem.
  explicit LoadingException(LoadingError error)
      : Exception(error == LoadingError::SelectGameFailed ? "The game couldn't be selected"
                  : error == LoadingError::GameNotConfiguredCorrectly
                      ? "The game isn't configured correctly"
                      : "The game's provider isn't configured"),
        Error(error) {}

  const LoadingError Error;
};

}  // namespace Veltro
