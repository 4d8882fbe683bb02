#include "lumen/scene/BoundEvent.h"

#include "base/Classes.h"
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
  Veltro::Ref<Asset> FindAsset(std::string_view, const std::type_info&) override { return nullptr; }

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

void ReadBoundCalls(std::vector<BoundCall>& calls, Veltro::JsonValue json, Veltro::FieldContext& context) {
  auto& references = dynamic_cast<ReferenceContext&>(context);
  for (const Veltro::JsonValue item : json.EachItem()) {
    BoundCall call;
    ReadField(call.Target, item["object"], context);
    call.Method = item["method"].AsString();
    if (const auto argument = item.Find("argument")) {
      call.Argument = Veltro::KeptJson::Parse(argument->Compact());
      if (argument->IsString() && argument->StringView().starts_with('#')) {
        call.ArgumentObject = references.FindObject(argument->StringView());
      }
    }
    calls.push_back(std::move(call));
  }
}

void CopyBoundCalls(std::vector<BoundCall>& to, const std::vector<BoundCall>& from,
                    Veltro::FieldContext& context) {
  to = from;
  for (std::size_t i = 0; i < to.size(); ++i) {
    CopyField(to[i].Target, from[i].Target, context);
    CopyField(to[i].ArgumentObject, from[i].ArgumentObject, context);
  }
}

}  // namespace Lumen
