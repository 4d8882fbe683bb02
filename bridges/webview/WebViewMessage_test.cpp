/*
 * Checks how links are read by comparing the text of the whole message, so one comparison covers
 * the path, arguments, scheme and raw link.
 */
#include "bridges/webview/WebViewMessage.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

// The cases include capitals in the scheme, escaped marks, a second "=" within a value, and links
// without slashes, colon or content.
TEST(WebViewMessageTest, IsWhatALinkSays) {
  const struct {
    std::string Link, Scheme, Path, Arguments;
  } cases[]{{"liveops://catalogs?tags=harbour&new", "liveops", "catalogs", "tags=harbour;new="},
            {"LiveOps://purchase?product=%7B%22a%26b%3Dc%22%3A1%7D", "liveops", "purchase",
             R"(product={"a&b=c":1})"},
            {"veltro:close", "veltro", "close", ""},
            {"veltro://a%3Fb/c?x=1=2", "veltro", "a?b/c", "x=1=2"},
            {"veltro", "veltro", "", ""},
            {"", "", "", ""}};
  for (const auto& [link, scheme, path, arguments] : cases) {
    const auto message = WebViewMessage::FromLink(link);
    EXPECT_EQ(ToText(message),
              "Path:[" + path + "] Arguments:[" + arguments + "] Scheme:[" + scheme + "] RawMessage:" + link);
  }
}

}  // namespace
}  // namespace Veltro
