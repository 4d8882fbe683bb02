#include "bridges/signin/NativeSocialAccount.h"

#include "base/Redact.h"

namespace Veltro {

std::string ToText(INativeSocialAccount& account) { return Redact(account.Json); }

}  // namespace Veltro
