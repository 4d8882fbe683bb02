#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>
#include <string>

#include "base/Exception.h"
#include "base/Text.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"

namespace {

constexpr const char* Help = R"(Usage: ./run [options]
  --headless       no window: draws into memory (also when there is no display)
  --seconds N      quits by itself after N seconds
  --capture FILE   writes the last frame as PNG
  --size WxH       size of the window in pixels, 1280x720 by default
  --help           this text
)";

struct Options {
  bool Headless = false;
  std::optional<double> Seconds;
  std::string Capture;
  int Width = 1280;
  int Height = 720;
};

class UsageError : public Veltro::Exception {
 public:
  using Exception::Exception;
};

Options Read(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string option = words[i];
    const auto value = [&]() -> std::string {
      if (++i == count) throw UsageError(option + " needs a value");
      return words[i];
    };
    if (option == "--headless") {
      options.Headless = true;
    } else if (option == "--seconds") {
      options.Seconds = Veltro::ParseReal(value());
      if (!options.Seconds || *options.Seconds < 0) throw UsageError("--seconds needs a number");
    } else if (option == "--capture") {
      options.Capture = std::filesystem::absolute(value());
    } else if (option == "--size") {
      const std::string size = value();
      const std::size_t by = size.find('x');
      const auto width = Veltro::ParseInteger(size.substr(0, by));
      const auto height = by == std::string::npos ? std::nullopt : Veltro::ParseInteger(size.substr(by + 1));
      if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) {
        throw UsageError("--size needs a width and a height, such as 1280x720");
      }
      options.Width = static_cast<int>(*width);
      options.Height = static_cast<int>(*height);
    } else {
      throw UsageError("There is no option " + option);
    }
  }
  return options;
}

Lumen::Routine QuitAfter(double seconds) {
  co_yield Lumen::Seconds{seconds};
  Lumen::App::Quit();
}

class Quitting : public Lumen::Component {
 public:
  void After(double seconds) { StartRoutine(QuitAfter(seconds)); }
};

}  // namespace

int main(int count, char** words) {
  try {
    if (count > 1 && words[1] == std::string("--help")) {
      std::cout << Help;
      return EXIT_SUCCESS;
    }
    const Options options = Read(count, words);
    Lumen::App::SetPaths(Lumen::App::Paths());
    Lumen::Java::SetHost(Veltro::MakeRef<Veltro::AndroidHost>(Lumen::App::Paths().Persistent / "system.log"));

    const bool display = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    Lumen::Screen::Open(options.Width, options.Height, display && !options.Headless, "Veltro");
    Lumen::World::Load(0);
    if (options.Seconds) {
      const auto object = Lumen::Object::Make("Quitting");
      object->Persist();
      object->Add<Quitting>()->After(*options.Seconds);
    }
    Lumen::World::Run();
    if (!options.Capture.empty()) Lumen::Screen::Capture()->SavePng(options.Capture);
    Lumen::Screen::Close();
    return Lumen::App::ExitCode();
  } catch (const UsageError& error) {
    std::cerr << error.what() << "\n" << Help;
  } catch (const std::exception& error) {
    std::cerr << Veltro::FullText(error) << "\n";
  }
  return EXIT_FAILURE;
}
