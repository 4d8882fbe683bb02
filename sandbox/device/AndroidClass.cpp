/*
 * Finds the answer to a call by the names of class and member, in a chain of all AndroidClass
 * objects. They join it when constructed and nothing takes them out, so they have to live as long
 * as calls are made.
 */
#include "sandbox/device/AndroidClass.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/device/ThirdParty.h"

namespace Veltro {
namespace {

// Set before any constructor runs, so objects in different files can join in whatever order they
// are built.
constinit const AndroidClass* firstClass = nullptr;

}  // namespace

// The new object becomes the head of the chain. Names are kept as views, so their text has to
// outlive it, as literals do.
AndroidClass::AndroidClass(std::string_view name, std::initializer_list<Member> members,
                           std::string_view service)
    : name_(name), members_(members), service_(service), next_(std::exchange(firstClass, this)) {}

AndroidClass::Value AndroidClass::Answer(std::string_view name, std::string_view member,
                                         Arguments arguments) {
  for (const AndroidClass* known = firstClass; known; known = known->next_) {
    if (known->name_ != name) continue;
    const auto found = std::ranges::find(known->members_, member, &Member::Name);
    // Another object may describe more members of the same class, so the search goes on.
    if (found == known->members_.end()) continue;
    // A call that the service doesn't take gets an empty value, not an exception.
    if (!known->service_.empty() && !ThirdParty::Takes(known->service_, member, arguments)) return {};
    return found->Answer ? found->Answer(arguments) : Value();
  }
  throw Lumen::JavaException(Format("There is no {0}.{1}", name, member));
}

}  // namespace Veltro
