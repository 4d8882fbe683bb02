/*
 * Turns the compiler's type names into the dotted ones of logs and data. Dotted looks among the
 * plain names first; otherwise it demangles the name, drops our namespace, marks constant records
 * as interfaces and only then turns "::" into dots. Remember keeps each result for good, so
 * callers may hold on to the references and views they get.
 */
#include "base/TypeName.h"

#include <cxxabi.h>

#include <cctype>
#include <map>
#include <memory>
#include <mutex>
#include <typeindex>

#include "base/Text.h"

namespace Veltro {
namespace {

// What data and logs call the types that have a name of their own in every language.
template <class T>
void AddPlainName(std::map<std::type_index, std::string>& names, const std::string& name) {
  names.emplace(typeid(T), name);
  names.emplace(typeid(T*), name + "*");
}

const std::map<std::type_index, std::string> PlainNames = [] {
  std::map<std::type_index, std::string> names;
  AddPlainName<void>(names, "System.Void");
  AddPlainName<bool>(names, "System.Boolean");
  AddPlainName<std::int32_t>(names, "System.Int32");
  AddPlainName<std::int64_t>(names, "System.Int64");
  AddPlainName<float>(names, "System.Single");
  AddPlainName<double>(names, "System.Double");
  AddPlainName<std::string>(names, "System.String");
  AddPlainName<Text>(names, "System.String");
  return names;
}();

// "Player const" becomes "IPlayer". Constant lists and texts stay what they are.
std::string NameInterfaces(std::string text) {
  constexpr std::string_view Const = " const";
  // Each round removes one " const" and walks back over the word before it. "Norvik::Player
  // const*" becomes "Norvik::IPlayer*". After a ">" there is no word, and a small first letter
  // marks no record, so neither gets an "I".
  for (std::size_t at; (at = text.find(Const)) != std::string::npos;) {
    text.erase(at, Const.size());
    std::size_t start = at;
    while (start > 0 && (std::isalnum(static_cast<unsigned char>(text[start - 1])) || text[start - 1] == '_'))
      --start;
    if (start < at && std::isupper(static_cast<unsigned char>(text[start]))) text.insert(start, "I");
  }
  return text;
}

std::string Dotted(const std::type_info& type) {
  if (const auto plain = PlainNames.find(type); plain != PlainNames.end()) return plain->second;
  int status = 0;
  // __cxa_demangle allocates with malloc, hence free. If it fails, the raw name is used.
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  std::string text = status == 0 ? name.get() : type.name();
  for (const char* dropped : {"(anonymous namespace)::", "Veltro::"}) text = Replace(text, dropped, "");
  text = NameInterfaces(text);
  text = Replace(text, "::", ".");
  return Replace(text, ", ", ",");
}

// Names are made once and stay where they are.
const std::string& Remember(const std::type_info& type, std::string (*make)(const std::type_info&)) {
  static std::mutex mutex;
  static std::map<std::type_index, std::string> names;
  // Held while make runs, so make must not come back here: the mutex isn't recursive.
  const std::scoped_lock lock(mutex);
  const auto known = names.find(type);
  return known != names.end() ? known->second : names.emplace(type, make(type)).first->second;
}

}  // namespace

const std::string& TypeName(const std::type_info& type) { return Remember(type, Dotted); }

const std::string& PointedTypeName(const std::type_info& pointer) {
  // typeid drops an outer const but keeps one behind a pointer, so the pointer's name is made and
  // its star cut off.
  return Remember(pointer, [](const std::type_info& type) {
    std::string name = Dotted(type);
    name.pop_back();  // the star
    return name;
  });
}

std::string_view SimpleTypeName(const std::type_info& type) {
  std::string_view name = TypeName(type);
  // The arguments go first, since they may contain dots: "Alpha.Map<Alpha.Text,Alpha.Number>"
  // becomes "Alpha.Map" and then "Map". Without a dot, npos + 1 is 0 and the whole name stays.
  name = name.substr(0, name.find('<'));
  return name.substr(name.rfind('.') + 1);
}

}  // namespace Veltro
