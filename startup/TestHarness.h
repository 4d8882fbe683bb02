#pragma once

#include <string>

namespace Veltro {

// The scenes of the developers' tools ask the sandbox at that address, unless somebody has named a server.
void OfferHarness(const std::string& sandbox);

}  // namespace Veltro
