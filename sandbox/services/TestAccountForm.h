#pragma once

#include <string>
#include <utility>

#include "base/Markup.h"
#include "sandbox/server/TestClient.h"

namespace Veltro {

// The back office's page of the first account, as its people use it.
class TestAccountForm {
 public:
  static constexpr const char* Page = "/admin/platform_accounts/11/edit";

  explicit TestAccountForm(std::uint16_t port) : port_(port) {}

  std::string Open(const std::string& path = Page) const { return TestClient(port_).Ask(Get(path)); }

  // What stands in its field.
  std::string Text() const {
    const std::string page = Open();
    const std::size_t start = page.find('>', page.find("<textarea")) + 1;
    std::string text = page.substr(start, page.find("</textarea>") - start);
    for (const char* letter : {"<", ">", "&"}) text = Replace(std::move(text), EscapeMarkup(letter), letter);
    return text;
  }

  // Whoever says what was shown changes only what differs from it.
  std::string Save(const std::string& text, const std::string& shown = "") const {
    return TestClient(port_).Ask(RequestFor(text, shown));
  }
  static std::string RequestFor(const std::string& text, const std::string& shown = "") {
    return Post(Page, "application/x-www-form-urlencoded",
                "account=" + EscapeUrl(text) + (shown.empty() ? "" : "&shown=" + EscapeUrl(shown)));
  }

 private:
  const std::uint16_t port_;
};

}  // namespace Veltro
