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

void BoundCall::Run(const Veltro::FieldType* type, const void* value) const {
  if (!Target) return;
  for (const auto& component : Target->GetAll<Component>()) {
    const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
    void* object = dynamic_cast<void*>(component.Get());
    const Veltro::MethodInfo* method = info ? info->FindMethod(Method, object) : nullptr;
    if (!method) continue;
    if (!method->Parameter) return method->Call(object, nullptr);
    if (Argument->IsNull() && type == method->Parameter)
      return method->Call(object, const_cast<void*>(value));
    const auto argument = method->Parameter->Make();
    ArgumentContext context(*this);
    method->Parameter->Read(argument.get(), *Argument, context);
    return method->Call(object, argument.get());
  }
  EngineLog::Warning("No component has the method " + Method, Target.Get());
}

void ReadField(BoundCall& call, Veltro::JsonValue json, Veltro::FieldContext& context) {
  ReadField(call.Target, json["object"], context);
  call.Method = json["method"].AsString();
  for (const auto& [key, value] : json.EachMember()) {
    if (key == "argument") {
      call.Argument = Veltro::KeptJson::Parse(value.Compact());
      if (value.IsString() && value.StringView().starts_with('#')) {
        call.ArgumentObject = dynamic_cast<ReferenceContext&>(context).FindObject(value.StringView());
      }
    } else if (key != "object" && key != "method") {
      throw Veltro::JsonException("a call has no " + std::string(key));
    }
  }
}

void CopyField(BoundCall& to, const BoundCall& from, Veltro::FieldContext& context) {
  to = from;
  CopyField(to.Target, from.Target, context);
  CopyField(to.ArgumentObject, from.ArgumentObject, context);
}

}  // namespace Lumen
