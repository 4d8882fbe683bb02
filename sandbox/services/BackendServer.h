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

  // Clients wait for their network as long as this isn't "OK".
  void SetPing(std::string text);

  // As when something happens elsewhere: backend.Change([](BackendWorld& world) { ... }) answers what the
  // function does, which has the world for itself.
  template <class Work>
  auto Change(const Work& work) {
    const std::scoped_lock lock(state_->mutex);
    const Saving saving(*state_);
    return state_->world.Change(work);
  }

 private:
  struct State {
    explicit State(std::filesystem::path path);
    ~State();

    void Save();  // on a full disk the world is safe in memory only, until a later call finds room

    const std::filesystem::path file;
    std::mutex mutex;
    std::string ping = "OK";
    BackendWorld world;
    std::string saved;
  };

  // Saves at its end what has changed.
  struct Saving {
    explicit Saving(State& state) : state(state) {}
    ~Saving() { state.Save(); }

    State& state;
  };

  std::shared_ptr<State> state_;
};

}  // namespace Veltro
