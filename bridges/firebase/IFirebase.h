#pragma once

#include <string>

#include "core/log/Log.h"
#include "core/promises/ToolkitPromise.h"

namespace Veltro {

// Firebase knows the installed app by an id of its own.
class IFirebase {
 public:
  template <class... T>
  using Promise = Oxbel::Types::Promises::Promise<T...>;

  virtual ~IFirebase() = default;

  virtual Event<std::string>& AppInstanceIdRefreshedEvent() = 0;
  virtual Ref<Promise<std::string>> GetAppInstanceId() = 0;
};

class IFirebaseAgent : public IFirebase {
 public:
  virtual void SetAnalyticsCollectionEnabled(bool enabled) = 0;
};

using AppInstanceIdGetHandler = Listener<Text, Text>;  // id and error
using InstanceIdGetHandler = Listener<Text, Text>;
using InstanceIdDeleteHandler = Listener<Text>;  // error
using InstanceIdRefreshHandler = Listener<>;
using PushTokenReceiveHandler = Listener<Text, Text>;  // token and error

// What the agent needs of the device. Handlers are called once, on the main thread.
class IFirebaseNative {
 public:
  virtual ~IFirebaseNative() = default;

  virtual void SetLogLevel(LogLevel level) = 0;
  virtual void GetInstanceId(const InstanceIdGetHandler& handler) = 0;
  virtual void DeleteInstanceId(const InstanceIdDeleteHandler& handler) = 0;
  virtual void GetAppInstanceId(const AppInstanceIdGetHandler& handler) = 0;
  virtual void SetAnalyticsCollectionEnabled(bool enabled) = 0;
};

}  // namespace Veltro
