#pragma once

#include "base/TextMap.h"

namespace Veltro {

// What a page says by going to an address such as "liveops://catalogs?tags=harbour".
struct WebViewMessage {
  static WebViewMessage FromLink(const std::string& link);

  std::string Path;
  TextMap Arguments;
  std::string Scheme;
  std::string RawMessage;
};
using IWebViewMessage = const WebViewMessage;

// What came of a script. The code "0" stands for success.
struct WebViewResultPayload {
  std::string Identifier;
  std::string ResultCode;
  std::string Data;
};
using IWebViewResultPayload = const WebViewResultPayload;

std::string ToText(const TextMap& arguments);  // "a=1;b=2"
std::string ToText(IWebViewMessage& message);
std::string ToText(IWebViewResultPayload& payload);

}  // namespace Veltro
