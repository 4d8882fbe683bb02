#include "sandbox/device/AndroidHost.h"

#include "base/Format.h"
#include "lumen/device/Files.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

constexpr std::uintmax_t MaxLogSize = 1'000'000;

}  // namespace

void AndroidHost::SetAnswer(std::string member, Value answer) {
  const std::scoped_lock lock(mutex_);
  answers_.insert_or_assign(std::move(member), std::move(answer));
}

AndroidHost::Value AndroidHost::CallStatic(std::string_view type, std::string_view method,
                                           std::span<const Value> arguments) {
  if (type == "android.util.Log" && method.size() == 1 && arguments.size() == 2) {
    return WriteLog(method, std::get<Text>(arguments[0]).value(), std::get<Text>(arguments[1]).value());
  }
  {
    const std::scoped_lock lock(mutex_);
    if (const auto set = answers_.find(Format("{0}.{1}", type, method)); set != answers_.end()) {
      return set->second;
    }
  }
  return AndroidClass::Answer(type, method, arguments);
}

// "W/Veltro: Connection lost"
AndroidHost::Value AndroidHost::WriteLog(std::string_view method, const std::string& tag,
                                         const std::string& line) {
  const std::string entry = Format("{0}/{1}: {2}\n", ToUpper(method), tag, line);
  const std::scoped_lock lock(mutex_);
  if (exists(systemLog_) && file_size(systemLog_) > MaxLogSize) {
    rename(systemLog_, systemLog_.native() + ".old");
  }
  using Lumen::FileStream;
  create_directories(systemLog_.parent_path());
  FileStream log(systemLog_, FileStream::Mode::Append, FileStream::Access::Write);
  const std::uint64_t length = log.Length();
  try {
    log.Write(entry);
  } catch (...) {
    log.SetLength(length);  // or the next entry would go on in the middle of this one
    throw;
  }
  return static_cast<std::int64_t>(entry.size());
}

}  // namespace Veltro
