#pragma once

#include <boost/describe/enum.hpp>

#include "games/kit/native/ErrorPayload.h"
#include "games/kit/payloads/Payload.h"

namespace Veltro {

// How a game loads, recovers and ends.

struct LoadedPayload {
  bool Success = false;
};
using ILoadedPayload = const LoadedPayload;
std::string ToText(const LoadedPayload& payload);

struct LoadingProgressPayload {
  float Progress = 0;  // up to 1, of web-hosted games up to 100
};
using ILoadingProgressPayload = const LoadingProgressPayload;
std::string ToText(const LoadingProgressPayload& payload);

struct DestroyedPayload {
  bool Success = false;
};
using IDestroyedPayload = const DestroyedPayload;
std::string ToText(const DestroyedPayload& payload);

// Of a round that was interrupted.
enum class RecoveryStatus : std::int32_t {
  Unknown = -255,
  InvalidBlob = -5,
  DecryptionFailed,
  MaxRetriesReached,
  TimeOut,
  FatalError,
  RecoveryPoint,
  Started,
  Completed
};
BOOST_DESCRIBE_ENUM(RecoveryStatus, Unknown, InvalidBlob, DecryptionFailed, MaxRetriesReached, TimeOut,
                    FatalError, RecoveryPoint, Started, Completed)
constexpr bool IsFailure(RecoveryStatus status) { return status < RecoveryStatus::RecoveryPoint; }

struct RecoveryStatusPayload {
  RecoveryStatus Status = RecoveryStatus::Unknown;
  std::int32_t Code = 0;  // as the kit sent it
  Text Data;
  std::int32_t Flags = 0;
};
using IRecoveryStatusPayload = const RecoveryStatusPayload;
std::string ToText(const RecoveryStatusPayload& payload);

struct RequestExitGamePayload : EmptyPayload {};
using IRequestExitGamePayload = const RequestExitGamePayload;

// Only web-hosted games tell these.

struct RecoveryStartedPayload : EmptyPayload {};
using IRecoveryStartedPayload = const RecoveryStartedPayload;

struct RecoveryEndedPayload {
  bool Success = false;
};
using IRecoveryEndedPayload = const RecoveryEndedPayload;
std::string ToText(const RecoveryEndedPayload& payload);

struct ConnectionDroppedPayload : EmptyPayload {};
using IConnectionDroppedPayload = const ConnectionDroppedPayload;

struct ConnectionRecoveredPayload : EmptyPayload {};
using IConnectionRecoveredPayload = const ConnectionRecoveredPayload;

// The answer of the game's own server to one of its calls.
struct ServerResponsePayload {
  std::string Api;
  std::string Data;  // JSON
};
using IServerResponsePayload = const ServerResponsePayload;
std::string ToText(const ServerResponsePayload& payload);

}  // namespace Veltro
