#pragma once

#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "lumen/device/Java.h"

namespace Veltro {

// What services of third parties are told, a line a call: `Notifications cancelLocalNotification(3)`.
class ServiceLog {
 public:
  // On any thread.
  static void Note(std::string_view service, std::string_view call,
                   std::span<const Lumen::Java::Value> arguments = {});

  // Gets the lines from now on, with the time and without secrets.
  static void SetFile(std::filesystem::path path);

  // The latest ones as they are, for tests: all, or those of one service without its name.
  static std::vector<std::string> Lines(std::string_view service = {});
  // Those of one service, which are then forgotten.
  static std::vector<std::string> Take(std::string_view service);
};

}  // namespace Veltro
