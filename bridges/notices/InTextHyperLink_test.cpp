/*
 * Checks the exact markup of a configured link, then reads it back to see that the id survives.
 */
#include "bridges/notices/InTextHyperLink.h"

#include <gtest/gtest.h>

#include "lumen/ui/Markup.h"

namespace Veltro {
namespace {

TEST(InTextHyperLinkTest, LabelsShowItAsConfigured) {
  InTextHyperLink link;
  link.Id = "0b9f3c1e-5d27-4a68-9e04-7c1f2ab83d56";
  link.Text = "Terms";
  const auto configured = [&](bool bold, bool underlined) {
    // The colour comes out as FF8000: .5 of 255 is 127.5, which is rounded to 128, or 80 in hex.
    // The alpha of .2 leaves no trace.
    return InTextHyperLinkExtensions::GetConfiguredLink(link, {{1, .5f, 0, .2f}, bold, underlined});
  };
  EXPECT_EQ(configured(false, false),
            "<link=\"0b9f3c1e-5d27-4a68-9e04-7c1f2ab83d56\"><color=#FF8000>Terms</color></link>");
  EXPECT_EQ(
      configured(true, true),
      "<link=\"0b9f3c1e-5d27-4a68-9e04-7c1f2ab83d56\"><color=#FF8000><u><b>Terms</b></u></color></link>");
  EXPECT_EQ(Lumen::ReadMarkup(configured(true, false)).front().Link, link.Id);
  // Two links with one id couldn't be told apart in a label.
  EXPECT_NE(InTextHyperLink().Id, InTextHyperLink().Id);
}

}  // namespace
}  // namespace Veltro
