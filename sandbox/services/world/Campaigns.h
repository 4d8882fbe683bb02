#pragma once

#include <boost/describe.hpp>

namespace Veltro {

// How campaigns behave for everybody.
struct CampaignRules {
  bool AreOff = false;  // none is sent by itself; a link still brings the one that it names
};
BOOST_DESCRIBE_STRUCT(CampaignRules, (), (AreOff))

}  // namespace Veltro
