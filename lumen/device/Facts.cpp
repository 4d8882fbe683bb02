/*
 * Gathers facts about the machine from system calls, SDL and small text files of the system. Most
 * getters work out their answer at the first call and keep it in a static, so later changes to the
 * system don't show. The battery is read anew after a second, and values set by tests go before
 * what the system tells. What can't be found becomes an empty text or -1.
 */
#include "lumen/device/Facts.h"

#include <SDL.h>
#include <netdb.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <array>
#include <filesystem>
#include <memory>
#include <optional>
#include <string_view>

#include "base/Clock.h"
#include "base/Digest.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/Text.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"

namespace Lumen {
namespace {

struct Battery {
  float Level = -1;
  BatteryStatus State = BatteryStatus::Unknown;
};

// What a test has set.
std::string deviceModel;
std::optional<Battery> testBattery;

// Drops both overrides, after which DeviceModel and PresentBattery answer from the system again.
// Another override would have to be reset here too.
const Veltro::ProcessState freshFacts([] {
  deviceModel.clear();
  testBattery.reset();
});

// A short text that the system keeps in a file, or nothing.
std::string SystemText(const char* file) {
  try {
    const std::string text = Files::Read(file);
    // Device tree texts end in a zero byte, which Trim need not know about, so the text is cut
    // there first. Without one, find gives npos and substr keeps everything.
    return std::string(Veltro::Trim(text.substr(0, text.find('\0'))));
  } catch (const std::filesystem::filesystem_error&) {
    return {};
  }
}

const utsname& System() {
  static const utsname system = [] {
    // Zeroed first, so that the names read as empty texts if uname fails.
    utsname names{};
    uname(&names);
    return names;
  }();
  return system;
}

std::string FindModel() {
  const std::string computer = SystemText("/sys/class/dmi/id/product_name");
  return computer.empty() ? SystemText("/proc/device-tree/model") : computer;
}

// What it says of the first processor, or nothing.
std::string FromProcessorList(std::string_view name) {
  const std::string text = SystemText("/proc/cpuinfo");
  for (const std::string_view line : Veltro::Split(text, '\n')) {
    // The first line with this beginning wins: "cpu MHz : 2400.000" gives "2400.000". The name has
    // to be long enough, as "model" alone would also fit other lines.
    if (line.starts_with(name)) return std::string(Veltro::Trim(line.substr(line.find(':') + 1)));
  }
  return {};
}

// The system reads files for an answer.
const Battery& PresentBattery() {
  static Battery battery;
  static std::optional<Veltro::TimeSpan> asked;
  if (testBattery) return *testBattery;
  const Veltro::TimeSpan now = Veltro::Clock::Current().Steady();
  // A clock that has gone back counts as expired. Asked at 10 s, the stored reading serves until
  // just before 11 s, but not at 3 s.
  if (asked && now >= *asked && now < *asked + Veltro::TimeSpan::FromSeconds(1)) return battery;
  asked = now;
  int percent = -1;
  const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
  // 87 percent becomes 0.87, while SDL's -1 for an unknown charge stays -1 and isn't divided.
  battery = {percent < 0 ? -1 : static_cast<float>(percent) / 100,
             state == SDL_POWERSTATE_ON_BATTERY ? BatteryStatus::Discharging
             : state == SDL_POWERSTATE_CHARGING ? BatteryStatus::Charging
             : state == SDL_POWERSTATE_CHARGED  ? BatteryStatus::Full
                                                : BatteryStatus::Unknown};
  return battery;
}

// The machine's own id is confidential. What it is mixed with makes ours useless elsewhere.
std::string MakeId() {
  const std::string machine = SystemText("/etc/machine-id");
  // Without this, all machines that lack an id would share one for the same user number and
  // package.
  if (machine.empty()) return {};
  const std::string text = Veltro::Format("{0} {1} {2}", App::About().PackageId, machine, getuid());
  return Veltro::HexText(Veltro::Sha256(text).substr(0, 16));
}

}  // namespace

const std::string& Facts::OperatingSystem() {
  static const std::string text = Veltro::Format("{0} {1}", System().sysname, System().release);
  return text;
}

const std::string& Facts::DeviceModel() {
  static const std::string model = FindModel();
  return deviceModel.empty() ? model : deviceModel;
}
// An empty model takes the override away again.
void Facts::SetDeviceModel(std::string model) { deviceModel = std::move(model); }

const std::string& Facts::DeviceName() {
  static const std::string name = System().nodename;
  return name;
}

const std::string& Facts::UniqueId() {
  static const std::string id = MakeId();
  return id;
}

const std::string& Facts::Processor() {
  static const std::string processor = [] {
    const std::string name = FromProcessorList("model name");
    // Not every processor list has a "model name"; then the architecture, such as "x86_64", stands
    // in.
    return name.empty() ? System().machine : name;
  }();
  return processor;
}

std::int32_t Facts::ProcessorFrequency() {
  static const auto frequency =
      static_cast<std::int32_t>(Veltro::ParseReal(FromProcessorList("cpu MHz")).value_or(-1));
  return frequency;
}

std::int32_t Facts::Memory() {
  // Multiplied in 64 bits, since the bytes exceed 32: 4194304 pages of 4096 bytes are 17179869184,
  // and the shift by 20 makes that 16384.
  const std::int64_t bytes = std::int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE);
  return static_cast<std::int32_t>(bytes >> 20);
}

std::string Facts::Address() {
  addrinfo* found = nullptr;
  if (DeviceName().empty() || getaddrinfo(DeviceName().c_str(), nullptr, nullptr, &found) != 0) return {};
  // Frees the whole list on return, though only its first entry is used.
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> first(found, freeaddrinfo);
  std::array<char, NI_MAXHOST> text{};
  getnameinfo(first->ai_addr, first->ai_addrlen, text.data(), text.size(), nullptr, 0, NI_NUMERICHOST);
  return text.data();
}

float Facts::BatteryLevel() { return PresentBattery().Level; }
BatteryStatus Facts::BatteryState() { return PresentBattery().State; }
void Facts::SetBattery(float level, BatteryStatus state) { testBattery = {level, state}; }

}  // namespace Lumen
