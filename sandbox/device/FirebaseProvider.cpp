/*
 * Answers for the Java class FirebaseProvider with an id that is kept in a file. Requests come by
 * name to Answer(), which returns at once; the file is touched and the listener called later, from
 * a timer. The app instance id is the same id without its dashes, so deleting the one changes
 * both.
 */
#include "base/Clock.h"
#include "base/Format.h"
#include "lumen/scene/Frames.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/KeptId.h"

namespace Veltro {
namespace {

using Lumen::Java;

// Set up at compile time, so it is ready whatever the order in which other globals are made.
constinit KeptId instanceId("sandbox-firebase.txt");

std::string InstanceId() { return instanceId.Value(); }
std::string AppInstanceId() { return Replace(InstanceId(), "-", ""); }

void Soon(std::function<void()> work) {
  Clock::Current().StartTimer(TimeSpan(), [work = std::move(work)] { Lumen::Frames::Guard(nullptr, work); });
}

class FirebaseProvider final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // Read only by the methods that have a listener, as std::get throws when the last argument is
    // of another type.
    const auto listener = [&] { return std::get<Ref<Java::Object>>(arguments.back()); };
    if (method == "setOnInstanceIdRefreshedListener") {
      refreshed_ = listener();
    } else if (method == "getInstanceId") {
      Tell(listener(), "onInstanceIdReceived", InstanceId);
    } else if (method == "getAppInstanceId") {
      Tell(listener(), "onAppInstanceIdReceived", AppInstanceId);
    } else if (method == "deleteInstanceId") {
      // Both listeners are copied now, so a later change doesn't affect this deletion. The refresh
      // is told only if the file could be removed.
      Soon([deleted = listener(), refreshed = refreshed_] {
        const Text error = instanceId.Forget();
        deleted->Call("onInstanceIdDeleted", error);
        if (!error) refreshed->Call("onInstanceIdRefreshed");
      });
    } else if (method != "setLogLevel" && method != "setAnalyticsCollectionEnabled") {
      throw Lumen::JavaException(Format("There is no FirebaseProvider.{0}", method));
    }
    return {};
  }

  // Reads within the timer, so that a failure reaches the listener as text: either the id or the
  // error is set, and the other stays null.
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
                                        // Each call makes a new provider with its own refresh
                                        // listener, while all share the one id.
                                        return Ref<Java::Object>(MakeRef<FirebaseProvider>());
                                      }}});

}  // namespace
}  // namespace Veltro
