#pragma once

#include <filesystem>
#include <map>
#include <mutex>

#include "lumen/device/Java.h"
#include "sandbox/device/LogFile.h"

namespace Veltro {

// Answers the calls to Android classes on a machine that has none, by what AndroidClass knows. The system's
// log is a file.
class AndroidHost final : public Lumen::Java::Host {
 public:
  using Value = Lumen::Java::Value;

  explicit AndroidHost(std::filesystem::path systemLog);

  // From now on the method or field gives this answer: "com.kelvane.android.Connectivity.isConnected".
  void SetAnswer(std::string member, Value answer);

  Value CallStatic(std::string_view type, std::string_view method, std::span<const Value> arguments) override;
  Value GetStatic(std::string_view type, std::string_view field) override {
    return CallStatic(type, field, {});
  }
  Ref<Lumen::Java::Object> Activity() override { return activity_; }
  void OnUiThread(std::function<void()> work) override { work(); }

 private:
  LogFile systemLog_;
  const Ref<Lumen::Java::Object> activity_;
  std::mutex mutex_;
  std::map<std::string, Value> answers_;
};

}  // namespace Veltro
