#include "lumen/assets/FileContext.h"

#include <unordered_set>

#include "base/ProcessState.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"

namespace Lumen {
namespace {

// Templates that other files refer to. They stay, since copies of what refers to them may outlive all else.
std::unordered_set<Veltro::Ref<Template>> referred;

const Veltro::ProcessState freshFileContext([] { referred.clear(); });

}  // namespace

void FileContext::Warn(const std::string& message) { EngineLog::Warning(path_ + ": " + message); }

Handle<Object> FileContext::FindObject(std::string_view path) {
  const auto found = dynamic_pointer_cast<Template>(Bundle::Find(path, typeid(Template)));
  if (!found) return nullptr;
  referred.insert(found);
  return found->Original();
}

Veltro::Ref<Asset> FileContext::FindAsset(Veltro::JsonValue value, const std::type_info& type) {
  return Bundle::Find(value.StringView(), type);
}

}  // namespace Lumen
