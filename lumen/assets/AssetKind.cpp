/*
 * Links all kinds into one list as they are constructed, and searches it by ending and type.
 */
#include "lumen/assets/AssetKind.h"

namespace Lumen {
namespace {

// Set before any constructor runs, so kinds that are globals in other files can join in whatever
// order they start.
constinit const AssetKind* firstKind = nullptr;

}  // namespace

AssetKind::AssetKind(std::string_view ending, const std::type_info& type, Reader read)
    : ending_(ending), type_(type), read_(read), next_(firstKind) {
  firstKind = this;
}

const AssetKind* AssetKind::Find(std::string_view ending, const std::type_info& type) {
  const AssetKind* found = nullptr;
  for (const AssetKind* kind = firstKind; kind; kind = kind->next_) {
    if (kind->ending_ != ending) continue;
    if (kind->Gives(type)) return kind;
    // Fits the ending alone; returned if none gives the type.
    found = kind;
  }
  return found;
}

}  // namespace Lumen
