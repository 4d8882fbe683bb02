#pragma once

#include "sandbox/server/Server.h"

namespace Veltro {

// Collects the tables of developers' tools at "/logger/logger.php?title=…", and shows browsers the latest of
// each title there.
void ServeLogPage(Server& server);

}  // namespace Veltro
