#pragma once

#include <filesystem>
#include <memory>
#include <mutex>
#include <string>

#include "sandbox/server/Server.h"
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// The backend: a world behind its addresses. It serves the paths that session_start.json names, and those
// that the world answers. A file beside it, named after a path, is that path's sample. What clients download
// lies in the folder "files" beside these answers.
class BackendServer {
 public:
  // The world outlives this object in a file, which only the user may read.
  BackendServer(Server& server, const std::filesystem::path& answers, std::filesystem::path file);

  // As when something happens elsewhere: backend.Change([](BackendWorld& world) { ... }) answers what the
  // function does, which has the world for itself.
  template <class Work>
  auto Change(const Work& work) {
    const Turn turn(*state_);
    return state_->world.Change(work);
  }

  // Channel and message of each push, on any thread.
  Event<std::string, JsonValue>& Pushed() { return state_->pushed; }
  Event<std::string, JsonValue>& Published() { return state_->published; }  // the same of live events

 private:
  struct State {
    explicit State(std::filesystem::path path);
    ~State();

    void Save();  // on a full disk the world is safe in memory only, until a later call finds room
    void Write(const std::string& text);

    const std::filesystem::path file;
    std::mutex mutex;
    BackendWorld world;
    std::string saved;
    Event<std::string, JsonValue> pushed;
    Event<std::string, JsonValue> published;
  };

  // Has the world for itself. At its end what has changed is saved, and the world's messages leave.
  class Turn {
   public:
    explicit Turn(State& state) : state_(state), lock_(state.mutex) {}
    ~Turn();

   private:
    State& state_;
    std::unique_lock<std::mutex> lock_;
  };

  static void Repeat(const std::shared_ptr<State>& state, const BackendWorld::Repeated& repeated);

  std::shared_ptr<State> state_;
};

}  // namespace Veltro
