#pragma once

#include <optional>

#include "contracts/session/GameUpdate.h"

namespace Veltro {

struct GameUpdateRequest;

// A game update that also tells which of its parts were asked for.
struct GameUpdateResponse : GameUpdate {
  GameUpdateResponse() = default;
  GameUpdateResponse(const GameUpdate& answer, const GameUpdateRequest& request);

  bool IsGlobalVaultRequest = false;
  bool IsUserRequest = false;
  bool IsBonusesRequest = false;
  bool IsJackpotsRequest = false;
  bool IsGameCategoriesReqeust = false;
  std::optional<std::int32_t> RequestGameId;
  bool IsProgressionMeterRequest = false;
  bool IsLevelsRequest = false;
  List<std::string> RequestBonusTypes;
};
using IGameUpdateResponse = const GameUpdateResponse;

}  // namespace Veltro
