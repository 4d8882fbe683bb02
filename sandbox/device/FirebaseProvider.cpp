#include <mutex>

#include "base/Clock.h"
#include "base/Format.h"
#include "base/Guid.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/scene/Frames.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Lumen::Java;

std::mutex firebaseMutex;

std::filesystem::path FirebaseFile() { return Lumen::App::Paths().Persistent / "sandbox-firebase.txt"; }

// Made at the first question, and kept beside the players.
std::string InstanceId() {
  const std::scoped_lock lock(firebaseMutex);
  if (!exists(FirebaseFile()) || is_empty(FirebaseFile())) Lumen::Files::Write(FirebaseFile(), NewGuid());
  return Lumen::Files::Read(FirebaseFile());
}
std::string AppInstanceId() { return Replace(InstanceId(), "-", ""); }

Text ForgetInstanceId() {
  const std::scoped_lock lock(firebaseMutex);
  std::error_code error;
  remove(FirebaseFile(), error);
  return error ? Text(error.message()) : Text();
}

void Soon(std::function<void()> work) {
  Clock::Current().StartTimer(TimeSpan(), [work = std::move(work)] { Lumen::Frames::Guard(nullptr, work); });
}

class FirebaseProvider final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    const auto listener = [&] { return std::get<Ref<Java::Object>>(arguments.back()); };
    if (method == "setOnInstanceIdRefreshedListener") {
      refreshed_ = listener();
    } else if (method == "getInstanceId") {
      Tell(listener(), "onInstanceIdReceived", InstanceId);
    } else if (method == "getAppInstanceId") {
      Tell(listener(), "onAppInstanceIdReceived", AppInstanceId);
    } else if (method == "deleteInstanceId") {
      Soon([deleted = listener(), refreshed = refreshed_] {
        const Text error = ForgetInstanceId();
        deleted->Call("onInstanceIdDeleted", error);
        if (!error) refreshed->Call("onInstanceIdRefreshed");
      });
    } else if (method != "setLogLevel" && method != "setAnalyticsCollectionEnabled") {
      throw Lumen::JavaException(Format("There is no FirebaseProvider.{0}", method));
    }
    return {};
  }

  static void Tell(const Ref<Java::Object>& listener, const char* method, std::string (*read)()) {
    Soon([=] {
      Text id, error;
      try {
        id = read();
      } catch (const std::exception& exception) {
        error = exception.what();
      }
      listener->Call(method, id, error);
    });
  }

  Ref<Java::Object> refreshed_;
};

const AndroidClass firebaseProvider("com.kelvane.android.firebase.FirebaseProvider",
                                    {{"isAvailable", [](auto) -> Java::Value { return true; }},
                                     {"getInstance", [](auto) -> Java::Value {
                                        return Ref<Java::Object>(MakeRef<FirebaseProvider>());
                                      }}});

}  // namespace
}  // namespace Veltro
