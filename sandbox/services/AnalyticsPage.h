#pragma once

#include "sandbox/server/Server.h"

namespace Veltro {

// Shows browsers the latest events of the app's analytics, at "/analytics".
void ServeAnalyticsPage(Server& server);

}  // namespace Veltro
