#pragma once

#include "sandbox/server/Server.h"

namespace Veltro {

// A page for the house's own people, with its looks. The content is HTML, and the title a text.
ServerAnswer HousePage(const std::string& title, const std::string& content, int status = 200);

}  // namespace Veltro
