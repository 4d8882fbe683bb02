/*
 * Builds the text of an AssetManagerException from an activity, the names concerned and a message.
 */
#include "games/assets/AssetErrors.h"

#include "base/Format.h"

namespace Veltro {
namespace {

std::string Describe(std::string_view doing, std::string_view message,
                     const std::vector<std::string>& names) {
  std::string list;
  for (const std::string& name : names) list += name + "\n";
  // Doubled braces print one brace, so the list stands in braces with each name on its own line.
  return Format("An error occured while {0}: {{{1}}}\n{2}", doing, list, message);
}

}  // namespace

AssetManagerException::AssetManagerException(std::string_view doing, std::string_view message,
                                             const std::vector<std::string>& names)
    : Exception(Describe(doing, message, names)) {}

}  // namespace Veltro
