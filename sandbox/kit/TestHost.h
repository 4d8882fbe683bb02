#pragma once

#include <boost/json.hpp>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <mutex>
#include <string>
#include <vector>

#include "lumen/drawing/LumenFrame.h"

// Plays the app's part for the library: it loads it, lends it a screen and hears its events. The library
// stays loaded, so each test creates its own game.
class TestHost {
 public:
  using Json = boost::json::object;

  // Where a test may write. Tests that run at the same time have other folders; only the process of a death
  // test shares its parent's.
  static std::filesystem::path FolderOf(const std::string& test);

  // Hosts of one test share their recovery files, also when one of them was killed.
  explicit TestHost(const std::string& test, int width = 1280, int height = 720);
  ~TestHost();

  // What "createGame" gets, for a screen that the game fills as the app has it do.
  Json Configuration(const std::string& game) const;
  // Enables it, too.
  void Start(const std::string& game, const Json& changes = {});
  boost::json::value Call(const std::string& method, const std::string& parameters = "");
  void Touch(float x, float y);      // in pixels of the first screen
  void TouchKnob(float x, float y);  // in the units of a wide cabinet

  // The next event of that name; those before it are dropped. Fails the test when there is none within
  // seconds.
  Json Await(const std::string& event);
  std::string Next();  // the name of the next event, whatever it is
  // All events that have come since the last one that was awaited, in their order.
  std::vector<std::string> Heard();

  // The player gives the window another size.
  void Resize(int width, int height);
  void Render();
  void Save(const std::filesystem::path& file) const;
  const std::vector<std::uint32_t>& Pixels() const { return pixels_; }
  // Those around a place of a wide cabinet, in its units.
  std::vector<std::uint32_t> PixelsAt(float x, float y, float width, float height) const;

  // The round's recovery file of a game, and of its attempts with ".retries" behind it.
  std::filesystem::path SavedRound(const std::string& game) const { return folder_ / (game + "_101.json"); }

 private:
  friend bool ::lumenFrame(LumenFrame* frame);
  std::pair<std::string, Json> Take(const std::string& expected);
  // How large a unit of a wide cabinet is, and how much of the screen is above it.
  std::pair<float, float> Cabinet() const;
  static void Hear(const char* event, const char* values);

  const std::filesystem::path folder_;
  const int firstWidth_;
  const int firstHeight_;
  int width_;
  int height_;
  std::vector<std::uint32_t> pixels_;
  bool isRendering_ = false;
  bool hasJackpotBar_ = false;
  std::mutex mutex_;
  std::condition_variable heard_;
  std::deque<std::pair<std::string, Json>> events_;
};
