#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// In which the house speaks to the player: that of their latest session, or English if it has no words in it.
// Pages that don't know who reads them ask for that of the world, which is the latest player's.
std::string LanguageOf(Corners& accountOrWorld);
const char* Say(Corners& accountOrWorld, const char* english, const char* french);

// What has been written in English, as the player reads it. The sample of that name has a table for each
// other language, with the English texts and what they are in it.
KeptJson Translate(BackendWorld& world, BackendWorld::Account& account, const std::string& texts,
                   std::string english);

}  // namespace Veltro
