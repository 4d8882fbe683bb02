/*
 * Connects the paths of a server to one world, and keeps that world in a file. The constructor
 * loads the state, gathers the paths to serve and registers a handler for each; the handlers share
 * the state, so it lives as long as the last of them. Whoever works on the world takes a Turn,
 * which locks it, saves it at the end and sends its messages once the lock is free. Timers do the
 * world's repeated work in the same way. Saving compares with the text last written, so a call
 * that changes nothing costs no write.
 */
#include "sandbox/services/BackendServer.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <map>
#include <set>

#include "base/Clock.h"
#include "sandbox/services/AnalyticsPage.h"
#include "sandbox/services/BackOffice.h"
#include "sandbox/services/LogPage.h"

namespace Veltro {
namespace {

// What paths without a file answer, where clients need more than an empty object.
constexpr std::pair<std::string_view, std::string_view> ShortSamples[] = {
    {"/api/install", R"({"user": "$player"})"},
    {"/api/place_bet", R"({"user": "$player"})"},
    {"/api/settle_bet", R"({"user": "$player"})"},
    {"/api/process_spin", R"({"user": "$player"})"},
    {"/api/create_payment", R"({"user": "$player"})"},
    {"/api/process_unconsumed_payments", R"({"user": "$player"})"},
    {"/api/rewards_collect_call", R"({"user": "$player"})"},
    {"/api/tournament_updates", R"({"user": "$player"})"},
    {"/api/tournament_win_collect", R"({"user": "$player"})"},
    {"/api/facebook_logout", R"({"user": "$player"})"},
    {"/api/att_facebook_logout", R"({"user": "$player"})"},
    {"/api/collect_meter_reward", R"("$player")"},
    {"/api/mobile_payload", R"({"user": "$player"})"},
    {"/api/api_device", R"({"liveops_resolution": "hd"})"},
    {"/api/get_player_profile", R"({"badges": {}, "stats": {}})"},
    {"/api/leaderboard", "[]"},
};

constexpr const char* SampleAddress = "https://backend.example";

// Puts this server's address in place of the sample one throughout the text, before it is parsed.
// A file that can't be opened gives an empty text here, not an error of its own.
KeptJson ReadFile(const std::filesystem::path& path, const std::string& address = SampleAddress) {
  std::ifstream file(path);
  const std::string text(std::istreambuf_iterator<char>(file), {});
  try {
    return KeptJson::Parse(Replace(text, SampleAddress, address));
  } catch (const JsonException&) {
    throw Exception("Can't read " + path.native(), CurrentFailure());
  }
}

KeptJson FindSample(const std::string& path, const std::filesystem::path& folder,
                    const std::string& address) {
  // The path must begin with "/api", which is cut off unchecked: "/api/missions/opt_in" becomes
  // "/missions/opt_in.json" in the folder. The strings are joined because the operator / of paths
  // would drop the folder before a part that begins with a slash.
  const std::filesystem::path file = folder.native() + path.substr(std::string_view("/api").size()) + ".json";
  if (exists(file)) return ReadFile(file, address);
  for (const auto& [name, sample] : ShortSamples) {
    if (name == path) return KeptJson::Parse(sample);
  }
  return KeptJson::Parse("{}");
}

// The paths of all calls that a configuration names, be it in whole addresses.
void FindPaths(const JsonValue& json, std::set<std::string>& paths) {
  if (json.IsObject()) {
    for (const JsonValue value : json.EachItem()) FindPaths(value, paths);
  } else if (json.IsString()) {
    const std::string_view text = json.StringView();
    if (const std::size_t start = text.find("/api/"); start != text.npos) paths.emplace(text.substr(start));
  }
}

}  // namespace

BackendServer::BackendServer(Server& server, const std::filesystem::path& answers, std::filesystem::path file)
    : state_(std::make_shared<State>(std::move(file))) {
  BackendWorld& world = state_->world;
  world.Address = server.Url();
  // Takes the lock without a Turn, so no messages leave here. If an earlier write failed, this one
  // tries again.
  server.Serve("/ping", [state = state_](const ServerRequest&) {
    const std::scoped_lock lock(state->mutex);
    state->Save();  // clients ask all the time
    return ServerAnswer{.Body = "OK"};
  });
  ServeAnalyticsPage(server);
  ServeLogPage(server);
  // The answer is complete before the Turn ends and is returned after it, so saving comes before
  // sending.
  server.Serve(std::string(AccountPages) + "*", [state = state_](const ServerRequest& request) {
    const Turn turn(*state);
    return EditAccount(state->world, request);
  });
  for (const std::string& path : world.Pages()) {
    server.Serve(path, [state = state_, path](const ServerRequest&) {
      const Turn turn(*state);
      return state->world.Page(path);
    });
  }

  const std::string address = server.SecureUrl();
  // Beside the folder of answers: "content/backend" gives "content/files". With a slash at its
  // end, parent_path would merely drop that slash, and the files would be sought among the
  // answers.
  world.Files = answers.parent_path() / "files";
  world.Sample = [answers, address,
                  read = std::map<std::string, KeptJson>()](const std::string& name) mutable {
    const auto known = read.find(name);
    // The right side of an assignment is evaluated first, so a file that can't be read leaves no
    // empty entry in the map.
    return known != read.end() ? known->second : read[name] = ReadFile(answers / name, address);
  };
  const KeptJson start = world.Sample("session_start.json");
  std::set<std::string> paths{"/api/missions/opt_in"};  // the only one that clients know by themselves
  FindPaths(*start, paths);
  for (const std::string& path : world.Paths()) paths.insert(path);
  for (const std::string& path : paths) {
    // Samples are read once, here, and each handler keeps its own. A file that is edited later
    // counts from the next start.
    const KeptJson sample = path == "/api/init" ? start : FindSample(path, answers, address);
    server.Serve(path, [state = state_, sample](const ServerRequest& request, const Server::Reply& reply) {
      const Turn turn(*state);
      // Called while the Turn lasts, so the reply is handed over before the messages that this
      // call causes.
      reply(state->world.Serve(request, *sample));
    });
  }
  for (const auto& repeated : world.RepeatedWork()) Repeat(state_, repeated);
}

// Each timer starts the next one after its work, so the pause counts from the end of the work. The
// timer refers to repeated without a copy, so that must live as long as the state.
void BackendServer::Repeat(const std::shared_ptr<State>& state, const BackendWorld::Repeated& repeated) {
  // A timer that owned the state would keep it alive forever; with a weak pointer the chain ends
  // once the state is gone.
  Clock::Current().StartTimer(repeated.Pause, [weak = std::weak_ptr(state), &repeated] {
    const auto state = weak.lock();
    if (!state) return;
    try {
      // Ends with the try block, so the lock is free before the next timer starts, and a failure
      // doesn't end the chain.
      const Turn turn(*state);
      state->world.Change(repeated.Work);
    } catch (const std::exception& exception) {
      std::fprintf(stderr, "The backend's repeated work failed: %s\n", exception.what());
    }
    Repeat(state, repeated);
  });
}

// The order matters: messages are taken under the lock, but raised without it, since a listener
// that calls Change would wait forever for a mutex that its own thread holds.
BackendServer::Turn::~Turn() {
  state_.Save();
  const auto messages = state_.world.TakeMessages();
  lock_.unlock();  // whoever listens may change the world
  for (const auto& [channel, text, isPublished] : messages) {
    // One failure must not cost the other messages, nor leave a destructor, which would end the
    // process.
    try {
      (isPublished ? state_.published : state_.pushed).Raise(channel, *KeptJson::Parse(text));
    } catch (const std::exception& exception) {
      std::fprintf(stderr, "A push of the backend failed: %s\n", exception.what());
    }
  }
}

BackendServer::State::State(std::filesystem::path path) : file(std::move(path)) {
  // Lets the world write in the middle of a Turn. Unlike Save below, this throws if the disk
  // refuses.
  world.Save = [this](const std::string& text) { Write(text); };
  if (!exists(file)) return;
  try {
    std::ifstream stream(file);
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    world.Read(text);
    // Set after the world has accepted the text, so a world that is still the same isn't written
    // again.
    saved = text;
  } catch (const Exception& exception) {
    std::fprintf(stderr, "Can't read %s, so there are no players yet: %s\n", file.c_str(), exception.what());
    std::error_code ignored;  // a disk that refuses that won't be written either
    // Moved aside, since the next save would replace it.
    rename(file, file.native() + ".broken", ignored);
  }
}

// May run after a newer server has read the same file, as handlers share the state. An unchanged
// world then writes nothing over it.
BackendServer::State::~State() { Save(); }

void BackendServer::State::Save() {
  try {
    Write(world.Text());
  } catch (const Exception& exception) {
    std::fprintf(stderr, "%s\n", exception.what());
  }
}

// Writes a second file and renames it over the first, so a reader finds either the old text or the
// new one, but no half. It throws if any step fails.
void BackendServer::State::Write(const std::string& text) {
  if (text == saved) return;
  std::error_code ignored;
  create_directories(file.parent_path(), ignored);
  const std::filesystem::path beside = file.native() + ".new";
  const int output = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  // Stops at the first step that fails, and a short write counts as failed. The data must reach
  // the disk before the rename, or a crash could leave the new name on an incomplete file.
  const bool isSaved = output >= 0 && ::write(output, text.data(), text.size()) == std::ssize(text) &&
                       ::fsync(output) == 0 && ::rename(beside.c_str(), file.c_str()) == 0;
  if (output >= 0) ::close(output);
  if (!isSaved) {
    ::unlink(beside.c_str());
    throw Exception("Can't write " + file.native());
  }
  // After a failure this keeps the older text, so the next call doesn't take the world for saved.
  saved = text;
}

}  // namespace Veltro
