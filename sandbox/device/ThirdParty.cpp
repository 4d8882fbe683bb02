/*
 * Keeps a table of services that are out of order, shared by callers on different threads under
 * one mutex. Takes logs a call and then asks Answers, which looks the service up; a service that
 * Break has not named answers.
 */
#include "sandbox/device/ThirdParty.h"

#include <map>
#include <mutex>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

std::mutex outagesMutex;
std::map<std::string, ThirdParty::Outage, std::less<>> outages;  // by service

const ProcessState freshThirdParty([] {
  const std::scoped_lock lock(outagesMutex);
  outages.clear();
});

}  // namespace

bool ThirdParty::Takes(std::string_view service, std::string_view call, Arguments arguments) {
  // Noted first, so that a call stands in the log even when Answers throws.
  ServiceLog::Note(service, call, arguments);
  return Answers(service);
}

bool ThirdParty::Answers(std::string_view service) {
  const std::scoped_lock lock(outagesMutex);
  const auto outage = outages.find(service);
  if (outage == outages.end()) return true;
  // The exception leaves the function with the lock released by its destructor.
  if (outage->second == Outage::Throws) throw Lumen::JavaException(Format("{0} is out of order", service));
  return false;
}

void ThirdParty::Break(std::string_view service, Outage outage) {
  const std::scoped_lock lock(outagesMutex);
  outages.insert_or_assign(std::string(service), outage);
}

}  // namespace Veltro
