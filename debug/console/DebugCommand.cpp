#include "debug/console/DebugCommand.h"

#include <algorithm>

#include "framework/errors/IErrorModel.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

constinit const CommandClass* lastClass = nullptr;

// Its own methods are no commands.
const CommandsOf<DebugCommand> none{};

}  // namespace

std::string DebugCommand::Name() const { return std::string(SimpleTypeName(typeid(*this))); }

IModelLocator& DebugCommand::ModelLocator() {
  if (!modelLocator_) modelLocator_ = Lumen::World::Find<IModelLocator>();
  if (!modelLocator_) throw InvalidOperationException("There is no model locator in the loaded scenes");
  return *modelLocator_;
}

void DebugCommand::ThrowError(const Ref<const Error>& error) { Get<IErrorModel>()->Post(error); }
void DebugCommand::ThrowError(const Ref<const Error>& error, const Listener<>& callback) {
  Get<IErrorModel>()->Post(error, callback);
}

std::string CommandInfo::Usage() const {
  std::string usage = Name;
  for (const Parameter parameter : Parameters) {
    usage += parameter == Parameter::Text     ? " <text>"
             : parameter == Parameter::Single ? " <number>"
                                              : " <whole number>";
  }
  return usage;
}

CommandClass::CommandClass(const std::type_info& type, Ref<DebugCommand> (*create)(),
                           std::vector<CommandInfo> commands)
    : type_(type), create_(create), commands_(std::move(commands)), next_(lastClass) {
  lastClass = this;
}

std::vector<const CommandClass*> CommandClass::All() {
  std::vector<const CommandClass*> all;
  for (const CommandClass* one = lastClass; one; one = one->next_) all.push_back(one);
  std::ranges::reverse(all);
  return all;
}

const CommandClass& CommandClass::Of(const DebugCommand& command) {
  const std::type_index type = typeid(command);
  const CommandClass* found = lastClass;
  while (found && found->type_ != type) found = found->next_;
  if (!found) throw ArgumentException(TypeName(typeid(command)) + " has no table of commands");
  return *found;
}

}  // namespace Veltro
