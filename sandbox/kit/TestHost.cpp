#include "sandbox/kit/TestHost.h"

#include <SDL_image.h>
#include <dlfcn.h>

#include <stdexcept>

namespace {

namespace json = boost::json;

TestHost* current = nullptr;

template <typename Function>
Function* Find(const char* name) {
  static void* const library = dlopen(VELTRO_BUILD "/libraries/libFerrowane.so", RTLD_NOW | RTLD_LOCAL);
  void* found = library ? dlsym(library, name) : nullptr;
  if (!found) throw std::runtime_error(dlerror());
  return reinterpret_cast<Function*>(found);
}

}  // namespace

bool lumenFrame(LumenFrame* frame) {
  if (!current || !current->isRendering_) return false;
  *frame = {current->pixels_.data(), current->width_, current->height_, current->width_ * 4};
  return true;
}

TestHost::TestHost(const std::string& name, int width, int height)
    : folder_(VELTRO_BUILD "/kit/" + name),
      width_(width),
      height_(height),
      pixels_(static_cast<std::size_t>(width) * height) {
  create_directories(folder_);
  current = this;
  Find<void(void (*)(const char*, const char*))>("lumenSetEventCallbackFunction")(Hear);
  Call("setTimerModifier", "[50]");
}

TestHost::~TestHost() {
  Call("destroyGame");
  Await("destroyed");
  Find<void(void (*)(const char*, const char*))>("lumenSetEventCallbackFunction")(nullptr);
  current = nullptr;
  remove_all(folder_);
}

TestHost::Json TestHost::Configuration(const std::string& game) const {
  const std::string packages = VELTRO_BUILD "/sandbox/content/packages/";
  const float margin = static_cast<float>(width_) / 30;
  return {{"gameName", game},
          {"paths", {packages + game, packages + "pavex/GAMES", packages + "pavex"}},
          {"recoveryFileLocation", folder_.native()},
          {"locale", "EN-US"},
          {"gameX", margin},
          {"gameY", 0},
          {"gameWidth", static_cast<float>(width_) - 2 * margin},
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
  for (const auto& [name, value] : changes) configuration[name] = value;
  if (Call("createGame", json::serialize(configuration)) != json::value(true)) {
    throw std::runtime_error(game + " can't be created");
  }
  Call("setEnabled", "[true]");
}

json::value TestHost::Call(const std::string& method, const std::string& parameters) {
  const char* answer =
      Find<const char*(const char*, const char*)>("lumenHandleCall")(method.c_str(), parameters.c_str());
  return json::parse(answer).at("r");
}

void TestHost::Touch(float x, float y) {
  const float scale = static_cast<float>(height_) / 720;
  const std::string touch = json::serialize(
      json::value{{"id", 0}, {"x", static_cast<float>(width_) / 2 + (x - 600) * scale}, {"y", y * scale}});
  Call("startTouch", touch);
  Call("endTouch", touch);
}

void TestHost::Hear(const char* event, const char* values) {
  const std::lock_guard lock(current->mutex_);
  current->events_.emplace_back(event, json::parse(values).as_object());
  current->heard_.notify_all();
}

TestHost::Json TestHost::Await(const std::string& event) {
  std::unique_lock lock(mutex_);
  while (true) {
    if (!heard_.wait_for(lock, std::chrono::seconds(20), [this] { return !events_.empty(); })) {
      throw std::runtime_error("there was no " + event);
    }
    auto [name, values] = std::move(events_.front());
    events_.pop_front();
    if (name == event) return values;
  }
}

std::vector<std::string> TestHost::Heard() {
  const std::lock_guard lock(mutex_);
  std::vector<std::string> names;
  for (const auto& [name, values] : events_) names.push_back(name);
  events_.clear();
  return names;
}

void TestHost::Render() {
  isRendering_ = true;
  Find<void (*())(int)>("GetRenderEventFunc")()(1);
  isRendering_ = false;
}

void TestHost::Save(const std::filesystem::path& file) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<std::uint32_t*>(pixels_.data()), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_ARGB8888);
  const int failed = IMG_SavePNG(surface, file.c_str());
  SDL_FreeSurface(surface);
  if (failed) throw std::runtime_error(SDL_GetError());
}
