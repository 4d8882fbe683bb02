#include "sandbox/device/AndroidHost.h"

#include "base/Format.h"
#include "lumen/device/Files.h"

namespace Veltro {

std::int32_t AndroidHost::CallStatic(std::string_view type, std::string_view method,
                                     std::span<const std::string> texts) {
  if (type == "android.util.Log" && method.size() == 1 && texts.size() == 2) {
    return WriteLog(method, texts[0], texts[1]);
  }
  throw Lumen::JavaException(Format("There is no {0}.{1}", type, method));
}

// "W/Veltro: Connection lost"
std::int32_t AndroidHost::WriteLog(std::string_view method, const std::string& tag, const std::string& line) {
  const std::string entry = Format("{0}/{1}: {2}\n", ToUpper(method), tag, line);
  using Lumen::FileStream;
  FileStream(systemLog_, FileStream::Mode::Append, FileStream::Access::Write).Write(entry);
  return static_cast<std::int32_t>(entry.size());
}

}  // namespace Veltro
