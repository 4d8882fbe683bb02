#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "base/Exception.h"

namespace Veltro {

// What the program was started with.
struct Options {
  class Error : public Exception {
   public:
    using Exception::Exception;
  };
  struct Command {
    double Seconds;  // since the start
    std::string Line;
  };

  static const char* const Help;

  // Both throw an Error that tells which option is wrong.
  static Options Read(std::span<const char* const> words);
  void RefuseTools() const;  // those of the developers

  bool Headless = false;
  std::optional<double> Seconds;
  std::string Capture;
  int Width = 1280;
  int Height = 720;
  std::optional<std::pair<double, double>> Outage;
  std::optional<double> Expel;
  std::optional<std::int64_t> Round;
  std::string Link;
  std::string Notification;
  std::optional<double> Remind;
  bool Consent = false;
  bool Notices = false;
  bool Lucky = false;
  bool Monitor = false;

  std::vector<Command> Commands;
  std::vector<std::string> Fakes;
  bool Record = false;
  std::string Scene;
};

}  // namespace Veltro
