#include "sandbox/device/AndroidClass.h"

#include <algorithm>
#include <map>
#include <mutex>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

constinit const AndroidClass* firstClass = nullptr;

std::mutex outagesMutex;
std::map<std::string, AndroidClass::Outage, std::less<>> outages;  // by service

const ProcessState freshAndroidClass([] {
  const std::scoped_lock lock(outagesMutex);
  outages.clear();
});

}  // namespace

AndroidClass::AndroidClass(std::string_view name, std::initializer_list<Member> members,
                           std::string_view service)
    : name_(name), members_(members), service_(service), next_(std::exchange(firstClass, this)) {}

void AndroidClass::Break(std::string_view service, Outage outage) {
  const std::scoped_lock lock(outagesMutex);
  outages.insert_or_assign(std::string(service), outage);
}

bool AndroidClass::Takes(std::string_view service, std::string_view member, Arguments arguments) {
  ServiceLog::Note(service, member, arguments);
  return Answers(service);
}

bool AndroidClass::Answers(std::string_view service) {
  const std::scoped_lock lock(outagesMutex);
  const auto outage = outages.find(service);
  if (outage == outages.end()) return true;
  if (outage->second == Outage::Throws) throw Lumen::JavaException(Format("{0} is out of order", service));
  return false;
}

AndroidClass::Value AndroidClass::Answer(std::string_view name, std::string_view member,
                                         Arguments arguments) {
  for (const AndroidClass* known = firstClass; known; known = known->next_) {
    if (known->name_ != name) continue;
    const auto found = std::ranges::find(known->members_, member, &Member::Name);
    if (found == known->members_.end()) continue;
    if (!known->service_.empty() && !Takes(known->service_, member, arguments)) return {};
    return found->Answer ? found->Answer(arguments) : Value();
  }
  throw Lumen::JavaException(Format("There is no {0}.{1}", name, member));
}

}  // namespace Veltro
