#include "base/TypeName.h"

#include <cxxabi.h>

#include <map>
#include <memory>
#include <mutex>
#include <typeindex>

#include "base/Text.h"

namespace Veltro {
namespace {

// What data and logs call the types that have a name of their own in every language.
const std::map<std::type_index, std::string> PlainNames{
    {typeid(void), "System.Void"},          {typeid(bool), "System.Boolean"},
    {typeid(std::int32_t), "System.Int32"}, {typeid(std::int64_t), "System.Int64"},
    {typeid(float), "System.Single"},       {typeid(double), "System.Double"},
    {typeid(std::string), "System.String"}, {typeid(Text), "System.String"},
};

std::string Dotted(const std::type_info& type) {
  if (const auto plain = PlainNames.find(type); plain != PlainNames.end()) return plain->second;
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  std::string text = status == 0 ? name.get() : type.name();
  for (const char* dropped : {"(anonymous namespace)::", "Veltro::", " const"})
    text = Replace(text, dropped, "");
  text = Replace(text, "::", ".");
  return Replace(text, ", ", ",");
}

}  // namespace

const std::string& TypeName(const std::type_info& type) {
  static std::mutex mutex;
  static std::map<std::type_index, std::string> names;
  const std::scoped_lock lock(mutex);
  const auto known = names.find(type);
  return known != names.end() ? known->second : names.emplace(type, Dotted(type)).first->second;
}

std::string_view SimpleTypeName(const std::type_info& type) {
  std::string_view name = TypeName(type);
  name = name.substr(0, name.find('<'));
  return name.substr(name.rfind('.') + 1);
}

}  // namespace Veltro
