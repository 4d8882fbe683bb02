#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

namespace DataContracts {

// What the server says went wrong.
struct Error : IJsonReadable {
  std::int32_t Code = 0;
  Text Message;

  void Read(const JsonValue& json) override;
};

}  // namespace DataContracts

using IError = const DataContracts::Error;

namespace Rest {

// What a small service says went wrong.
struct ErrorModel : IJsonReadable {
  std::int32_t Code = 0;
  Text Message;
  void Read(const JsonValue& json) override;
};

}  // namespace Rest

// The base of all answers: any of them may carry an error instead of what was asked for.
struct ErrorableData : IJsonReadable {
  Ref<IError> Error;

  void Read(const JsonValue& json) override;
};
using IErrorableData = const ErrorableData;

// The answers of calls that answer nothing.
struct EmptyData : IJsonReadable {
  void Read(const JsonValue& json) override;
};

struct GeotrackingData : EmptyData {};
struct TutorialSeenData : EmptyData {};
struct LogEventsData : EmptyData {};
struct ToggleSoundData : EmptyData {};
struct DeviceInfoSavedData : EmptyData {};
struct FavouriteGameAddedData : EmptyData {};
struct FavouriteGameRemovedData : EmptyData {};
struct PermissionsUpdatedData : EmptyData {};
struct ErrorLoggedData : EmptyData {};

using IGeotrackingData = const GeotrackingData;
using ITutorialSeenData = const TutorialSeenData;
using ILogEventsData = const LogEventsData;
using IToggleSoundData = const ToggleSoundData;
using IDeviceInfoSavedData = const DeviceInfoSavedData;
using IFavouriteGameAddedData = const FavouriteGameAddedData;
using IFavouriteGameRemovedData = const FavouriteGameRemovedData;
using IPermissionsUpdatedData = const PermissionsUpdatedData;
using IErrorLoggedData = const ErrorLoggedData;

enum class MetaGameState : std::int32_t { Unknown, Enabled, Disabled };

inline constexpr auto MetaGameFactory =
    NamesOf<MetaGameState>({{MetaGameState::Enabled, "enabled"}, {MetaGameState::Disabled, "disabled"}});

}  // namespace Veltro
