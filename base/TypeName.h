#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace Veltro {

// The name that logs and designers' data use: "Norvik.LocaleModel", "Lumen.Label",
// "Alpha.Map<Alpha.Text,Alpha.Number>", "System.Void". Our own root namespace isn't part of it.
const std::string& TypeName(const std::type_info& type);
const std::string& PointedTypeName(const std::type_info& pointer);

// A constant record goes by the name of its interface: TypeName<const Player>() is "IPlayer". The type needs
// no definition.
template <class T>
const std::string& TypeName() {
  static const std::string& name = PointedTypeName(typeid(T*));
  return name;
}

// The same without namespaces and type arguments: "LocaleModel".
std::string_view SimpleTypeName(const std::type_info& type);

}  // namespace Veltro
