/*
 * Parses short manifests and checks how their version is read, and that one without a needed key
 * is refused.
 */
#include "games/engineclient/packs/TovianManifest.h"

#include <gmock/gmock.h>

#include "base/Format.h"

namespace Veltro {
namespace {

using testing::Pair;

TEST(TovianManifestTest, ItsVersionHasTwoNumbers) {
  // In Format doubled braces stand for single ones. The version brings its own comma, so that an
  // empty one leaves valid JSON.
  const auto versionOf = [](const std::string& version) {
    const std::string json = Format(R"({{"manifest": {{"name": "canyon"{0}}}}})", version);
    const ManifestVersion read = TovianManifestRoot::Parse(json).Manifest.Version;
    return std::pair(read.Major, read.Minor);
  };
  EXPECT_THAT(versionOf(""), Pair(1, 0));
  EXPECT_THAT(versionOf(R"(, "version": "3.1")"), Pair(3, 1));
  EXPECT_THAT(versionOf(R"(, "version": "x.2")"), Pair(0, 2));
  EXPECT_THAT(versionOf(R"(, "version": "3.1.2")"), Pair(3, 0));
  EXPECT_THROW(versionOf(R"(, "version": "3")"), FormatException);
}

TEST(TovianManifestTest, WhatLacksSomethingIsNone) {
  const std::string whole = R"({"manifest": {"name": "canyon", "platforms": [
      {"platform": "android", "files": [{"file": "main.tovian", "size": 7}]}]}})";
  // The whole text has to parse first, or the failures below would tell nothing about the key.
  EXPECT_EQ(TovianManifestRoot::Parse(whole).Manifest.Platforms.at(0).Files.at(0).Size, 7);
  for (const char* key : {"manifest", "name", "platform", "files", "file", "size"}) {
    // With its quotes "file" doesn't also hit "files", nor "platform" "platforms".
    const std::string quoted = Format("\"{0}\"", key);
    EXPECT_ANY_THROW(TovianManifestRoot::Parse(Replace(whole, quoted, "\"other\""))) << key;
  }
}

}  // namespace
}  // namespace Veltro
