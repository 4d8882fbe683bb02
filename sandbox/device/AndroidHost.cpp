/*
 * Answers calls to Android classes from three sources in a fixed order: the log goes to a file,
 * then come the answers set by SetAnswer, and last what AndroidClass knows. An unknown name ends
 * in a JavaException. The activity is a single object, made with the host, that knows one method.
 */
#include "sandbox/device/AndroidHost.h"

#include "base/Format.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

class MainActivity final : public Lumen::Java::Object {
  Lumen::Java::Value Answer(std::string_view method, std::span<const Lumen::Java::Value>) override {
    if (method != "getContentResolver") {
      throw Lumen::JavaException(Format("There is no Activity.{0}", method));
    }
    return Lumen::Java::Implement("android.content.ContentResolver", {});
  }
};

}  // namespace

AndroidHost::AndroidHost(std::filesystem::path systemLog)
    : systemLog_(std::move(systemLog)), activity_(MakeRef<MainActivity>()) {}

void AndroidHost::SetAnswer(std::string member, Value answer) {
  const std::scoped_lock lock(mutex_);
  answers_.insert_or_assign(std::move(member), std::move(answer));
}

AndroidHost::Value AndroidHost::CallStatic(std::string_view type, std::string_view method,
                                           std::span<const Value> arguments) {
  // Method "w" with "Veltro" and "Connection lost" appends "W/Veltro: Connection lost" and returns
  // its length, 25. This comes first, so SetAnswer can't replace such calls. Those with another
  // number of arguments go on below.
  if (type == "android.util.Log" && method.size() == 1 && arguments.size() == 2) {
    const std::string line = Format("{0}/{1}: {2}", ToUpper(method), std::get<Text>(arguments[0]).value(),
                                    std::get<Text>(arguments[1]).value());
    systemLog_.Append(line);
    return static_cast<std::int64_t>(line.size());
  }
  {
    // The lock ends with this block. An answer of AndroidClass runs without it and may itself use
    // the host, which would otherwise lock the mutex twice.
    const std::scoped_lock lock(mutex_);
    if (const auto set = answers_.find(Format("{0}.{1}", type, method)); set != answers_.end()) {
      return set->second;
    }
  }
  return AndroidClass::Answer(type, method, arguments);
}

}  // namespace Veltro
