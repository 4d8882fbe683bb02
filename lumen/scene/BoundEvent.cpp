/*
 * Reads, copies and runs the calls that a template binds to an event. ReadField keeps the argument
 * as JSON, because the type to read it into is known only once Run has found the method by name.
 * Run then passes no argument, the event's own value or what it reads from the JSON.
 */
#include "lumen/scene/BoundEvent.h"

#include "base/Classes.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/References.h"

namespace Lumen {
namespace {

// Reads a fixed argument when its method is known. An object was found when the template was read.
class ArgumentContext : public ReferenceContext {
 public:
  explicit ArgumentContext(const BoundCall& call) : call_(call) {}
  void Warn(const std::string& message) override { EngineLog::Warning(message, call_.Target.Get()); }
  Handle<Object> FindObject(std::string_view) override { return call_.ArgumentObject; }
  Veltro::Ref<Asset> FindAsset(Veltro::JsonValue path, const std::type_info& type) override {
    return Bundle::Find(path.StringView(), type);
  }

 private:
  const BoundCall& call_;
};

}  // namespace

std::pair<const Veltro::MethodInfo*, void*> FindMethod(const Object& object, std::string_view name) {
  for (const auto& component : object.GetAll<Component>()) {
    const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
    // The cast to void* gives the address of the complete object, which can differ from that of
    // its Component part when a class has several bases.
    void* owner = dynamic_cast<void*>(component.Get());
    if (const auto* method = info ? info->FindMethod(name, owner) : nullptr) return {method, owner};
  }
  return {};
}

void BoundCall::Run(const Veltro::FieldType* type, const void* value) const {
  if (!Target) return;
  const auto [method, object] = FindMethod(*Target, Method);
  if (!method) return EngineLog::Warning("No component has the method " + Method, Target.Get());
  if (!method->Parameter) return method->Call(object, nullptr);
  // The event's value is handed on as it is only if its type is the parameter's own. An event
  // without exactly one argument passes a null type, so it goes on to read the JSON, even a null
  // one.
  if (Argument->IsNull() && type == method->Parameter) return method->Call(object, const_cast<void*>(value));
  const auto argument = method->Parameter->Make();
  ArgumentContext context(*this);
  method->Parameter->Read(argument.get(), *Argument, context);
  method->Call(object, argument.get());
}

void ReadField(BoundCall& call, Veltro::JsonValue json, Veltro::FieldContext& context) {
  ReadField(call.Target, json["object"], context);
  call.Method = json["method"].AsString();
  for (const auto& [key, value] : json.EachMember()) {
    if (key == "argument") {
      call.Argument = Veltro::KeptJson::Parse(value.Compact());
      // A path to an object is resolved now, while the template's context is at hand; Run gets the
      // stored handle instead of searching again.
      if (value.IsString() && value.StringView().starts_with('#')) {
        call.ArgumentObject = dynamic_cast<ReferenceContext&>(context).FindObject(value.StringView());
      }
    } else if (key != "object" && key != "method") {
      throw Veltro::JsonException("a call has no " + std::string(key));
    }
  }
}

void CopyField(BoundCall& to, const BoundCall& from, Veltro::FieldContext& context) {
  // The assignment brings the method and the argument along; the two handles then go through the
  // context, which decides what they refer to in the copy.
  to = from;
  CopyField(to.Target, from.Target, context);
  CopyField(to.ArgumentObject, from.ArgumentObject, context);
}

}  // namespace Lumen
