#include "bridges/webview/WebViewMessage.h"

#include "base/Format.h"

namespace Veltro {

std::string ToText(const TextMap& arguments) {
  std::vector<std::string> entries;
  for (const auto& [name, value] : arguments) entries.push_back(Format("{0}={1}", name, value));
  return Join(entries, ";");
}

std::string ToText(IWebViewMessage& message) {
  return Format("Path:[{0}] Arguments:[{1}] Scheme:[{2}] RawMessage:{3}", message.Path, message.Arguments,
                message.Scheme, message.RawMessage);
}

std::string ToText(IWebViewResultPayload& payload) {
  return Format("Identifier:{0} ResultCode:{1} Data:{2}", payload.Identifier, payload.ResultCode,
                payload.Data);
}

}  // namespace Veltro
