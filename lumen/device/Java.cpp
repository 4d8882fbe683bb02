/*
 * Passes calls for Java on to the host that was set, and throws a JavaException when there is
 * none. It also wraps C++ functions as an object that Java can call back, and fills Java maps
 * entry by entry through the same host.
 */
#include "lumen/device/Java.h"

#include <atomic>

#include "base/Format.h"
#include "base/ProcessState.h"

namespace Lumen {
namespace {

std::atomic<std::shared_ptr<Java::Host>> host;

const Veltro::ProcessState freshJava([] { host.store(nullptr); });

class Callbacks final : public Java::Object {
 public:
  Callbacks(std::string type, Java::Methods methods) : type_(std::move(type)), methods_(std::move(methods)) {}

 protected:
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // The map's comparison takes a string_view as it is, so no string is made for the search.
    const auto found = methods_.find(method);
    if (found == methods_.end()) throw JavaException(Veltro::Format("There is no {0}.{1}", type_, method));
    found->second(arguments);
    // The functions return nothing, so whoever calls back gets an empty value.
    return {};
  }

 private:
  const std::string type_;
  const Java::Methods methods_;
};

}  // namespace

void Java::SetHost(Veltro::Ref<Host> next) { host = std::move(next).Shared(); }

Veltro::Ref<Java::Host> Java::Answering(std::string_view type) {
  // A reference of its own keeps the host alive for the caller, even if another thread sets a new
  // one meanwhile.
  const std::shared_ptr<Host> answering = host;
  if (!answering) throw JavaException(Veltro::Format("There is no {0}: this device has no Java", type));
  return answering;
}

void Java::ThrowOtherType(std::string_view member) {
  throw JavaException(Veltro::Format("{0} answers something else", member));
}

Veltro::Ref<Java::Object> Java::NewMap(const Veltro::NamedValues<Value>& entries) {
  auto map = New("java.util.HashMap");
  for (const auto& [name, value] : entries) map->Call("put", name, value);
  return map;
}

Veltro::Ref<Java::Object> Java::Activity() { return Answering("activity")->Activity(); }

void Java::OnUiThread(std::function<void()> work) { Answering("activity")->OnUiThread(std::move(work)); }

Veltro::Ref<Java::Object> Java::Implement(std::string type, Methods methods) {
  return Veltro::MakeRef<Callbacks>(std::move(type), std::move(methods));
}

}  // namespace Lumen
