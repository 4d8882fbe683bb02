/*
 * Plays the app around the library: it calls the library's functions by name with JSON, lends it
 * pixels to draw on and gathers its events. The callbacks get no pointer to a host, so they find
 * it in "current", and there can be only one at a time. The constructor registers Hear, which
 * fills a queue; Take empties it from the front, for Await and Next as well. Start creates a game,
 * and the destructor ends it and waits until it is gone.
 */
#include "sandbox/kit/TestHost.h"

#include <SDL_image.h>
#include <dlfcn.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "sandbox/rules/Game.h"

namespace {

namespace json = boost::json;

const std::string Packages = VELTRO_BUILD "/sandbox/content/packages/";

TestHost* current = nullptr;

template <typename Function>
Function* Find(const char* name) {
  // Opened at the first call and kept for the whole process. RTLD_NOW makes a missing symbol fail
  // here and not in the middle of a test.
  static void* const library = dlopen(VELTRO_BUILD "/libraries/libFerrowane.so", RTLD_NOW | RTLD_LOCAL);
  void* found = library ? dlsym(library, name) : nullptr;
  if (!found) throw std::runtime_error(dlerror());
  return reinterpret_cast<Function*>(found);
}

}  // namespace

bool lumenFrame(LumenFrame* frame) {
  // The pixels are lent only while Render runs. At other times there is no frame.
  if (!current || !current->isRendering_) return false;
  *frame = {current->pixels_.data(), current->width_, current->height_, current->width_ * 4};
  return true;
}

std::filesystem::path TestHost::FolderOf(const std::string& test) {
  constexpr const char* Variable = "VELTRO_KIT_TEST";  // which the processes of death tests inherit
  ::setenv(Variable, std::to_string(::getpid()).c_str(), 0);
  // The process id keeps runs apart that happen at the same time. The variable isn't overwritten
  // once it is set, so a child process finds its parent's folder.
  return VELTRO_BUILD "/kit/" + test + "-" + std::getenv(Variable);
}

TestHost::TestHost(const std::string& test, int width, int height)
    : folder_(FolderOf(test)),
      firstWidth_(width),
      firstHeight_(height),
      width_(width),
      height_(height),
      pixels_(static_cast<std::size_t>(width) * height) {
  create_directories(folder_);
  // Has to be set before the callback is registered, since Hear uses it unchecked.
  current = this;
  Find<void(void (*)(const char*, const char*))>("lumenSetEventCallbackFunction")(Hear);
  Call("setTimerModifier", "[50]");
}

TestHost::~TestHost() {
  Call("destroyGame");
  // The callback must stay until this event has come through it, and the folder until the game no
  // longer needs it.
  Await("destroyed");
  Find<void(void (*)(const char*, const char*))>("lumenSetEventCallbackFunction")(nullptr);
  current = nullptr;
  remove_all(folder_);
}

TestHost::Json TestHost::Configuration(const std::string& game) const {
  const auto width = static_cast<float>(width_);
  const auto height = static_cast<float>(height_);
  // A width of 1920 gives a game of 1792 with 64 left on either side. Upright, 800 by 1280 gives
  // the full 800.
  const float gameWidth = height_ > width_ ? height * .625f : width * 14 / 15;
  return {{"gameName", game},
          {"paths", {Packages + game, Packages + "pavex/GAMES", Packages + "pavex"}},
          {"recoveryFileLocation", folder_.native()},
          {"locale", "EN-US"},
          {"deviceWidth", std::max(width_, height_)},
          {"deviceHeight", std::min(width_, height_)},
          {"gameX", (width - gameWidth) / 2},
          {"gameY", 0},
          {"gameWidth", gameWidth},
          {"gameHeight", height_},
          {"playerId", "101"},
          {"balance", 100'000},
          {"sessionId", "session-1"},
          {"initialRoundToken", 0},
          {"clearRecoveryData", false},
          {"recoveryRetries", 3},
          {"betIndex", 0},
          {"bets", {20, 100, 500}},
          {"minBetLevel", 0},
          {"maxBetLevel", 2},
          {"persistentGameData", ""}};
}

void TestHost::Start(const std::string& game, const Json& changes) {
  Json configuration = Configuration(game);
  // A change replaces the whole value of its name; nested ones aren't merged.
  for (const auto& [name, value] : changes) configuration[name] = value;
  if (Call("createGame", json::serialize(configuration)) != json::value(true)) {
    throw std::runtime_error(game + " can't be created");
  }
  Call("setEnabled", "[true]");
  hasJackpotBar_ = !Ferrowane::Game::Read(Packages + game + "/game.json").LobbyJackpots.empty();
}

json::value TestHost::Call(const std::string& method, const std::string& parameters) {
  const char* answer =
      Find<const char*(const char*, const char*)>("lumenHandleCall")(method.c_str(), parameters.c_str());
  return json::parse(answer).at("r");
}

void TestHost::Touch(float x, float y) {
  const std::string touch = json::serialize(json::value{{"id", 0}, {"x", x}, {"y", y}});
  Call("startTouch", touch);
  Call("endTouch", touch);
}

// The scale and the upper edge of an area 720 units high, whose middle is at 600 across. At 1920
// by 1080 without a jackpot bar the edge is at 100 and the scale is 980 / 720, about 1.36.
std::pair<float, float> TestHost::Cabinet() const {
  const float top = static_cast<float>(width_) / 1920 * (hasJackpotBar_ ? 190 : 100);
  return {(static_cast<float>(height_) - top) / 720, top};
}

// Goes from the cabinet's units to a share of the present size, and from there to pixels of the
// first size, in which touches are given even after Resize. At an unchanged 1920 by 1080 without a
// jackpot bar, (1040, 632) becomes about (1559, 960).
void TestHost::TouchKnob(float x, float y) {
  const auto [scale, top] = Cabinet();
  const float across = (x - 600) * scale / static_cast<float>(width_) + .5f;
  const float down = (top + y * scale) / static_cast<float>(height_);
  Touch(across * static_cast<float>(firstWidth_), down * static_cast<float>(firstHeight_));
}

// The point is the middle of the rectangle, and sizes are cut to whole pixels: a width of 40 at a
// scale of 1.36 gives 54 columns. The rectangle has to lie within the picture.
std::vector<std::uint32_t> TestHost::PixelsAt(float x, float y, float width, float height) const {
  const auto [scale, top] = Cabinet();
  const int left = width_ / 2 + static_cast<int>((x - width / 2 - 600) * scale);
  const int first = static_cast<int>(top + (y - height / 2) * scale);
  std::vector<std::uint32_t> pixels;
  for (int row = first; row < first + static_cast<int>(height * scale); ++row) {
    const auto begin = pixels_.begin() + static_cast<std::ptrdiff_t>(row) * width_ + left;
    pixels.insert(pixels.end(), begin, begin + static_cast<int>(width * scale));
  }
  return pixels;
}

void TestHost::Hear(const char* event, const char* values) {
  const std::lock_guard lock(current->mutex_);
  current->events_.emplace_back(event, json::parse(values).as_object());
  current->heard_.notify_all();
}

// Takes the oldest event, whatever its name; "expected" only serves the message when none comes
// within 20 seconds.
std::pair<std::string, TestHost::Json> TestHost::Take(const std::string& expected) {
  std::unique_lock lock(mutex_);
  if (!heard_.wait_for(lock, std::chrono::seconds(20), [this] { return !events_.empty(); })) {
    throw std::runtime_error("there was no " + expected);
  }
  auto event = std::move(events_.front());
  events_.pop_front();
  // The call below may send events, and Hear needs the same lock.
  lock.unlock();
  if (event.first == "roundPresented") Call("setEnabled", "[true]");  // the app has settled the round by now
  return event;
}

// Events before the awaited one are dropped, so they can't be awaited afterwards.
TestHost::Json TestHost::Await(const std::string& event) {
  while (true) {
    const auto [name, values] = Take(event);
    if (name == event) return values;
  }
}

std::string TestHost::Next() { return Take("event").first; }

std::vector<std::string> TestHost::Heard() {
  const std::lock_guard lock(mutex_);
  std::vector<std::string> names;
  for (const auto& [name, values] : events_) names.push_back(name);
  events_.clear();
  return names;
}

// The first size stays as it was, since TouchKnob still needs it.
void TestHost::Resize(int width, int height) {
  width_ = width;
  height_ = height;
  pixels_.assign(static_cast<std::size_t>(width) * height, 0);
}

void TestHost::Render() {
  isRendering_ = true;
  // The first call only returns the function that draws, and the second runs it. It has to be done
  // with the pixels when it returns.
  Find<void (*())(int)>("GetRenderEventFunc")()(1);
  isRendering_ = false;
}

void TestHost::Save(const std::filesystem::path& file) const {
  // The surface borrows the pixels and only reads them, so freeing it leaves them to the host.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<std::uint32_t*>(pixels_.data()), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_ARGB8888);
  const int failed = IMG_SavePNG(surface, file.c_str());
  SDL_FreeSurface(surface);
  if (failed) throw std::runtime_error(SDL_GetError());
}
