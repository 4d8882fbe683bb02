/*
 * Builds the record that joins an answer to the game update request behind it.
 */
#include "backend/api/GameUpdateResponse.h"

#include "backend/api/RequestRecords.h"

namespace Veltro {

// The answer becomes the base part, and the request's fields are taken over one by one, so no
// reference to either is kept.
GameUpdateResponse::GameUpdateResponse(const GameUpdate& answer, const GameUpdateRequest& request)
    : GameUpdate(answer),
      IsGlobalVaultRequest(request.GlobalVault),
      IsUserRequest(request.User),
      IsBonusesRequest(request.Bonuses),
      IsJackpotsRequest(request.Jackpots),
      IsGameCategoriesReqeust(request.GameCategories),
      RequestGameId(request.GameId),
      IsProgressionMeterRequest(request.ProgressionMeter),
      IsLevelsRequest(request.Levels),
      RequestBonusTypes(request.BonusTypes) {}

}  // namespace Veltro
