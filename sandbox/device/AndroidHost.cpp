#include "sandbox/device/AndroidHost.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>

#include "base/Format.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

using Answer = Lumen::Java::Answer;

// Whether a network interface is up, apart from the one that leads back to the machine itself.
bool IsConnected() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool found = false;
  for (const ifaddrs* one = all; one && !found; one = one->ifa_next) {
    found = one->ifa_addr && (one->ifa_flags & IFF_UP) && !(one->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(all);
  return found;
}

constexpr std::uintmax_t MaxLogSize = 1'000'000;

struct Method {
  std::string_view Name;
  Answer (*Call)();
};

constexpr Method Methods[] = {
    {"com.kelvane.android.Connectivity.isConnected", []() -> Answer { return IsConnected(); }},
    {"com.kelvane.android.Connectivity.isConnectedFast", []() -> Answer { return IsConnected(); }},
    {"com.kelvane.android.Connectivity.isConnectedWifi", []() -> Answer { return IsConnected(); }},
    {"com.kelvane.android.Connectivity.isConnectedMobile", []() -> Answer { return false; }},
    {"com.kelvane.android.Connectivity.ConnectionType",
     []() -> Answer { return IsConnected() ? Text("WiFi") : Text(); }},
};

}  // namespace

void AndroidHost::SetAnswer(std::string method, Answer answer) {
  const std::scoped_lock lock(mutex_);
  answers_.insert_or_assign(std::move(method), std::move(answer));
}

Answer AndroidHost::CallStatic(std::string_view type, std::string_view method,
                               std::span<const std::string> texts) {
  if (type == "android.util.Log" && method.size() == 1 && texts.size() == 2) {
    return WriteLog(method, texts[0], texts[1]);
  }
  const std::string name = Format("{0}.{1}", type, method);
  {
    const std::scoped_lock lock(mutex_);
    if (const auto set = answers_.find(name); set != answers_.end()) return set->second;
  }
  const auto* known = std::ranges::find(Methods, name, &Method::Name);
  if (known == std::end(Methods)) throw Lumen::JavaException(Format("There is no {0}", name));
  return known->Call();
}

// "W/Veltro: Connection lost"
std::int64_t AndroidHost::WriteLog(std::string_view method, const std::string& tag, const std::string& line) {
  const std::string entry = Format("{0}/{1}: {2}\n", ToUpper(method), tag, line);
  const std::scoped_lock lock(mutex_);
  if (exists(systemLog_) && file_size(systemLog_) > MaxLogSize) {
    rename(systemLog_, systemLog_.native() + ".old");
  }
  using Lumen::FileStream;
  create_directories(systemLog_.parent_path());
  FileStream log(systemLog_, FileStream::Mode::Append, FileStream::Access::Write);
  const std::uint64_t length = log.Length();
  try {
    log.Write(entry);
  } catch (...) {
    log.SetLength(length);  // or the next entry would go on in the middle of this one
    throw;
  }
  return static_cast<std::int64_t>(entry.size());
}

}  // namespace Veltro
