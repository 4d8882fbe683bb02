/*
 * Takes single parts out of an address with libcurl's parser, in small letters so that callers can
 * compare them directly. An address that can't be parsed, or that lacks the part, gives an empty
 * string.
 */
#include "lumen/web/WebAddress.h"

#include <curl/curl.h>

#include <memory>

#include "base/Text.h"

namespace Lumen {
namespace {

std::string PartOf(const std::string& address, CURLUPart part) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), &curl_url_cleanup);
  char* text = nullptr;
  constexpr unsigned loose = CURLU_NON_SUPPORT_SCHEME | CURLU_ALLOW_SPACE;  // as browsers are
  if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), loose) != CURLUE_OK ||
      curl_url_get(parts.get(), part, &text, 0) != CURLUE_OK) {
    return "";
  }
  // libcurl has allocated the text, so curl_free has to release it after the copy.
  const std::unique_ptr<char, void (*)(void*)> kept(text, &curl_free);
  return Veltro::ToLower(text);
}

}  // namespace

std::string SchemeOf(const std::string& address) { return PartOf(address, CURLUPART_SCHEME); }
std::string HostOf(const std::string& address) { return PartOf(address, CURLUPART_HOST); }

}  // namespace Lumen
