#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// In which the house speaks to the player: that of their latest session, or English if it has no words in it.
std::string LanguageOf(BackendWorld::Account& account);

// What has been written in English, as the player reads it. The sample of that name has a table for each
// other language, with the English texts and what they are in it.
KeptJson Translate(BackendWorld& world, BackendWorld::Account& account, const std::string& texts,
                   std::string english);

}  // namespace Veltro
