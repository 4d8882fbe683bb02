/*
 * Declares the functions that turn the kit's records into finished JSON text for calls.
 */
#pragma once

#include "games/kit/native/PavexTouch.h"
#include "games/kit/native/PavexVersion.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "games/kit/payloads/PavexConfiguration.h"

namespace Veltro {

// The parameters of calls. Those that take a version are written in different ways.

std::string WriteConfiguration(Configuration::IPavexConfiguration& configuration, PavexVersion version);
// This and the next three give one object with the members that WriteConfiguration would put flat
// among its own.
std::string WriteAssets(IPavexAssetConfiguration& assets);
std::string WriteSession(IPavexSessionConfiguration& session);
std::string WriteSound(IPavexSoundConfiguration& sound);
std::string WriteBets(IPavexBetConfiguration& bets);
std::string WriteJackpots(IPavexJackpotConfiguration& jackpots, PavexVersion version);

// Gives an object for Halden and an array for the other versions.
std::string WriteJackpotUpdate(IJackpotUpdatePayload& update, PavexVersion version);
std::string WriteJackpotWin(IJackpotWinPayload& win);
std::string WriteTouch(IPavexTouch& touch, PavexVersion version);

}  // namespace Veltro
