#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// How campaigns behave for everybody.
struct CampaignRules {
  bool AreOff = false;  // none is sent by itself; a link still brings the one that it names
  std::int64_t RoundsToLetter = 30;
};
BOOST_DESCRIBE_STRUCT(CampaignRules, (), (AreOff, RoundsToLetter))

// For this player, those that come by themselves are over.
void EndCampaigns(BackendWorld::Account& account);

}  // namespace Veltro
