/*
 * Wraps a title and ready HTML into a complete page with shared styles, and returns it as an
 * answer that browsers neither store nor show in a frame.
 */
#include "sandbox/services/HousePage.h"

#include "base/Format.h"
#include "base/Markup.h"

namespace Veltro {
namespace {

// The title goes in twice, as {0} in the head and as the heading, and the content once, as {1}. A
// closing parenthesis right before a double quote would end this literal early.
constexpr std::string_view PageFrame = R"(<!DOCTYPE html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{0}</title>
<link rel="stylesheet" href="/files/pages/house.css">
<style>
  body { padding: 16px; background: url(/files/pages/Hall.svg) center / cover fixed; }
  .panel { display: grid; gap: 16px; max-width: 1200px; margin: auto; }
  h1 { font-size: 40px; line-height: 1; color: var(--gold); }
  h2 { font-size: 28px; color: var(--gold); }
  textarea, pre {
    width: 100%; padding: 12px 16px; font: 18px/1.4 monospace; color: var(--bright); user-select: text;
    background: #0C0628; border: 2px solid #8F82B0; border-radius: 12px;
  }
  textarea { height: calc(100vh - 320px); min-height: 240px; resize: vertical; }
  textarea:focus { outline: none; border-color: var(--gold); }
  pre { overflow-x: auto; tab-size: 24; }
  button { justify-self: start; min-width: 220px; }
  [role=alert] { color: #FFB0A0; user-select: text; }
</style>
<main class="panel">
<h1>{0}</h1>
{1}</main>
</html>
)";

}  // namespace

// Nobody may frame it, or a click on another page could press its buttons.
ServerAnswer HousePage(const std::string& title, const std::string& content, int status) {
  // Only the title is escaped here. Callers must escape whatever text they put into the content,
  // or it would be read as markup.
  return {.Status = status,
          .Body = Format(PageFrame, EscapeMarkup(title), content),
          .Headers = {{"Content-Type", "text/html; charset=utf-8"},
                      {"Cache-Control", "no-store"},
                      {"X-Frame-Options", "DENY"}}};
}

}  // namespace Veltro
