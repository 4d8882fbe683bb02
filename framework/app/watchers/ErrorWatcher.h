#pragma once

#include <string>
#include <vector>

#include "framework/app/watchers/WatcherBehaviour.h"
#include "lumen/assets/Template.h"

namespace Lumen {
enum class LogKind : std::int32_t;
}

namespace Veltro {

class DataRouterException;
class IDataRouterService;
class IErrorModel;

namespace Framework {

// Shows the error popup while errors wait, and makes an error of every failure that nobody handled: the
// player reads that something went wrong, and the app starts anew.
class ErrorWatcher : public WatcherBehaviour {
 public:
  Ref<Lumen::Template> Prefab;  // the popup; it works through the errors by itself
  Lumen::Handle<Lumen::Object> Parent;
  bool SendAnalyticEvents = false;

 protected:
  void Initialize() override;
  void Dispose() override;

  std::vector<std::string> errorsNotToLog_{"Stale touch"};  // parts of messages

 private:
  void ShowErrors();
  void HideErrors();

  void HandleLogMessage(const std::string& text, const std::string& stack, Lumen::LogKind kind);
  void HandleCallbackException(const Failure& exception);
  void HandleDataRouterException(const Ref<const DataRouterException>& exception);
  void ReportException(const Failure& exception, bool userFacing);

  Lumen::Handle<IErrorModel> errors_;
  Ref<IDataRouterService> router_;
  Lumen::Handle<Lumen::Object> popup_;
  bool handling_ = false;
};

}  // namespace Framework

// The app's own, which also knows what some devices say about its shaders.
class PallowErrorWatcher : public Framework::ErrorWatcher {
 public:
  PallowErrorWatcher() { errorsNotToLog_.emplace_back("GLSL link error: L0010 Uniform"); }
};

}  // namespace Veltro
