/*
 * Runs ParseManifest over a table of documents and compares the files listed and the warning
 * logged. The cases cover good lists, broken XML, a bad size, a document type and paths that leave
 * the folder.
 */
#include "app/ingame/jackpots/AssetPackManifest.h"

#include <gmock/gmock.h>

#include "core/log/LogTargets.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

TEST(AssetPackManifestTest, ListsWhatStandsBeforeAMistake) {
  // Files holds what must survive. In the first case the nested asset counts, while the empty
  // asset and the sound don't. After a mistake "a/b.c" stays, but one path outside the folder
  // costs the good ones too.
  const struct {
    std::string_view Xml;
    std::vector<std::string> Files;
    std::string_view Warning = "";
  } cases[] = {
      {R"(<?xml version="1.0" encoding="utf-16"?><assets path="packs/wheel" version="2"><group><asset name="reel"
          type="png" size="12" crc32="0a"/></group><asset/><sound name="x"/><asset name="glow" type="png"/></assets>)",
       {"packs/wheel/reel.png", "packs/wheel/glow.png"}},
      {R"(<assets><asset name="reel" type="png"/></assets>)", {"reel.png"}},
      {R"(<assets path="a"><asset name="b" type="c"/><asset name="d")", {"a/b.c"}, "Unable to parse xml"},
      {R"(<assets path="a"><asset name="b" type="c"/><asset name="d" size="much"/><asset name="e"/></assets>)",
       {"a/b.c"},
       "a size is no number"},
      {"", {}, "Unable to parse xml"},
      {R"(<!DOCTYPE a [<!ENTITY x "reel">]><assets path="a"><asset name="&x;" type="c"/></assets>)",
       {},
       "it has a document type"},
      {R"(<assets path="/etc"><asset name="b" type="c"/></assets>)", {}, "aren't all in its folder"},
      {R"(<assets path="a"><asset name="b" type="c"/><asset name="/etc/b" type="c"/></assets>)",
       {},
       "aren't all in its folder"},
      {R"(<assets path="a"><asset name="b" type="c/../../../d"/></assets>)", {}, "aren't all in its folder"},
  };
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  for (const auto& [xml, files, warning] : cases) {
    SCOPED_TRACE(xml);
    const Lumen::TestLog log;
    EXPECT_EQ(AssetPackManifest::ParseManifest(xml)->Files(), files);
    // A bad document must warn exactly once, a good one not at all.
    EXPECT_EQ(log.size(), warning.empty() ? 0 : 1);
    // An empty Warning is part of any text, so for good documents the count above is the real
    // check.
    EXPECT_THAT(log.empty() ? "" : log.front(), testing::HasSubstr(warning));
  }
}

}  // namespace
}  // namespace Veltro
