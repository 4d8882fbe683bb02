#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// The page on which the house's people look at an account and change it: the path begins with this, and goes
// on with "<platform_account_id>/edit". Whoever calls has the world for itself. It is found by the name
// "localhost" alone: games' pages have the address in figures, so that browsers keep them away from it.
inline constexpr std::string_view AccountPages = "/admin/platform_accounts/";
ServerAnswer EditAccount(BackendWorld& world, const ServerRequest& request);

}  // namespace Veltro
