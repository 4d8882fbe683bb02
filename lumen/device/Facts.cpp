#include "lumen/device/Facts.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <filesystem>
#include <string_view>

#include "base/Digest.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/Text.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"

namespace Lumen {
namespace {

std::string deviceModel;  // that a test has set

const Veltro::ProcessState freshFacts([] { deviceModel.clear(); });

// A short text that the system keeps in a file, or nothing.
std::string SystemText(const char* file) {
  try {
    const std::string text = Files::Read(file);
    return std::string(Veltro::Trim(text.substr(0, text.find('\0'))));
  } catch (const std::filesystem::filesystem_error&) {
    return {};
  }
}

const utsname& System() {
  static const utsname system = [] {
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

std::string FindProcessor() {
  const std::string text = SystemText("/proc/cpuinfo");
  for (const std::string_view line : Veltro::Split(text, '\n')) {
    if (line.starts_with("model name")) return std::string(Veltro::Trim(line.substr(line.find(':') + 1)));
  }
  return System().machine;
}

// The machine's own id is confidential. What it is mixed with makes ours useless elsewhere.
std::string MakeId() {
  const std::string machine = SystemText("/etc/machine-id");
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
  static const std::string processor = FindProcessor();
  return processor;
}

std::int32_t Facts::Memory() {
  const std::int64_t bytes = std::int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE);
  return static_cast<std::int32_t>(bytes >> 20);
}

}  // namespace Lumen
