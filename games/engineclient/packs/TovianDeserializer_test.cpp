/*
 * Checks the reader of packs in two ways: with packs from PackWriter, and with ones put together
 * byte by byte from the helpers below, which can also be wrong on purpose. Tag and Bytes build the
 * contents, PackWith puts a header before them, and the fixture writes the result to a temporary
 * folder and reads it back. Damage to the structure must refuse the whole pack with one warning,
 * while a wrong file value may only fail the asset it belongs to.
 */
#include "games/engineclient/packs/TovianDeserializer.h"

#include <gmock/gmock.h>

#include <optional>

#include "core/log/LogTargets.h"
#include "games/engineclient/packs/DeserializerUtils.h"
#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/StringHash.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// The kinds of tags: one holds further tags, the other plain bytes.
enum : std::int32_t { Node = 1, Value = 2 };

// A tag may lie about its length.
std::string Tag(std::int32_t kind, std::uint32_t name, const std::string& contents,
                std::optional<std::int32_t> length = {}, std::int32_t nameLength = 4) {
  // Four numbers of 4 bytes come before the contents, 16 bytes in all. Unless a test gives another
  // length, it is that of the contents.
  std::string tag;
  DeserializerUtils::Append(tag, kind);
  DeserializerUtils::Append(tag, nameLength);
  DeserializerUtils::Append(tag, length.value_or(static_cast<std::int32_t>(contents.size())));
  DeserializerUtils::Append(tag, name);
  return tag + contents;
}

// Appends the numbers from left to right, each in the width of its type, so the suffixes and casts
// of the arguments matter: 2u takes 4 bytes, '\3' takes one.
template <class... Numbers>
std::string Bytes(Numbers... numbers) {
  std::string bytes;
  (DeserializerUtils::Append(bytes, numbers), ...);
  return bytes;
}

// What lies behind the tags are the bytes of pictures and videos.
std::string PackWith(const std::string& tags, const std::string& assets = {}) {
  // 4 bytes of magic, six numbers of 4 bytes and six single bytes make 34. The tags follow at
  // once, and the assets begin at 34 plus their size.
  constexpr std::uint32_t Header = 34;
  const auto size = static_cast<std::uint32_t>(tags.size());
  const auto assetSize = static_cast<std::uint32_t>(assets.size());
  return "TOVI" + Bytes(0u, 2.5f, Header, size, Header + size, assetSize) +
         Bytes('\3', '\0', '\1', '\0', '\0', '\0') + tags + assets;
}

class TovianDeserializerTest : public testing::Test {
 protected:
  TovianDeserializerTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // Keeps out the debug line that each readable header causes, so that the tests can count
    // warnings.
    Logger::Instance().SetLogLevel(LogLevel::Warn);
  }

  // Each call writes over the same file, so a test must finish with one pack before it reads the
  // next.
  TovianDeserializer Read(const std::string& pack) {
    Lumen::Files::Write(folders.Root() / "main.tovian", pack);
    return TovianDeserializer(folders.Root() / "main.tovian");
  }

  const Lumen::TestFolders folders;
  const Lumen::TestLog log;
};

TEST_F(TovianDeserializerTest, ReadsWhatTheWriterWrites) {
  PackWriter writer;
  writer.AddTexture("coin", {.Width = 2, .Height = 1, .Pixels = "12345678", .HasAlpha = true});
  // Longer than the stream's buffer of 1048576 bytes, so this picture takes the path that reads
  // past it.
  writer.AddTexture(
      "gem", {.Width = 8, .Height = 4, .Pixels = std::string(2'000'000, 'g'), .CompressionFormat = 36196});
  writer.AddVideo("river", 320, 180, 25, "a film");
  writer.AddImageSequence("glitter", {"coin", "gem"}, {{0, 0, 1, 1}, {.25, .5, .5, .25}});
  writer.AddAudioClip("ring", "a sound");
  TovianDeserializer pack = Read(writer.Bytes());
  ASSERT_TRUE(pack.IsValid());
  EXPECT_EQ(pack.AssetName(), "main.tovian");

  // Reads an asset the way materials do: by the size and offset of its file value.
  const auto bytes = [&](const DeserializerNode& node) {
    const DeserializerAttribute& file = node.Need(StringHash::File);
    return pack.TovianFileStream().ReadBytes(file.AsFileSize, file.AsFileOffset);
  };
  const auto number = [](const DeserializerNode& node, std::uint32_t name) {
    return node.Need(name).AsUint32();
  };
  ASSERT_THAT(pack.TextureNodes, SizeIs(2));
  const DeserializerNode& coin = *pack.TextureNodes[0];
  EXPECT_EQ(number(coin, StringHash::Hash), StringHash::Calculate("coin"));
  EXPECT_EQ(number(coin, StringHash::Width), 2u);
  EXPECT_TRUE(coin.Need(StringHash::HasAlpha).AsBool());
  EXPECT_FALSE(coin.Need(StringHash::Compression).AsBool());
  EXPECT_EQ(number(*pack.TextureNodes[1], StringHash::CompressionFormat), 36196u);
  EXPECT_EQ(bytes(*pack.TextureNodes[1]), std::string(2'000'000, 'g'));
  // Read after the long one, although it lies before it in the pack, to show that the order of
  // reads doesn't matter.
  EXPECT_EQ(bytes(coin), "12345678");

  ASSERT_THAT(pack.VideoTextureNodes, SizeIs(1));
  EXPECT_EQ(number(*pack.VideoTextureNodes[0], StringHash::ScaledFramerate), 25u);
  EXPECT_EQ(bytes(*pack.VideoTextureNodes[0]), "a film");
  ASSERT_THAT(pack.ImageSequenceNodes, SizeIs(1));
  const DeserializerNode& glitter = *pack.ImageSequenceNodes[0];
  EXPECT_THAT(*glitter.Need(StringHash::Sequence).AsSequence,
              ElementsAre(StringHash::Calculate("coin"), StringHash::Calculate("gem")));
  // The rectangles went through the file as corners. These fractions are exact in binary, so they
  // can be compared for equality.
  EXPECT_THAT(*glitter.Need(StringHash::SequenceRects).AsSequenceRects,
              ElementsAre(Lumen::Rect{0, 0, 1, 1}, Lumen::Rect{.25, .5, .5, .25}));
  ASSERT_THAT(pack.AudioClipNodes, SizeIs(1));
  // A sound is the value of its tag itself, with no file value leading to it.
  EXPECT_EQ(pack.AudioClipNodes[0]->Need(StringHash::Waveform).AsRawData, "a sound");
}

TEST_F(TovianDeserializerTest, FindsAssetsAtAnyDepthChildrenFirst) {
  // The hash is followed by a 99 that AsUint32 has to ignore.
  const auto texture = [](std::uint32_t hash, const std::string& below = {}) {
    return Tag(Node, StringHash::Texture, Tag(Value, StringHash::Hash, Bytes(hash, 99u)) + below);
  };
  // A second hash in the same node; Need must still give the first one, 3 and not 5.
  const std::string twice = Tag(Value, StringHash::Hash, Bytes(5u));
  // Both lists have a remainder: 10 bytes give two numbers, and 40 bytes give two rectangles of
  // 16.
  const std::string odd = Tag(Value, StringHash::Sequence, Bytes(7u, 8u) + "xx") +
                          Tag(Value, StringHash::SequenceRects, std::string(40, '\0'));
  const TovianDeserializer pack =
      Read(PackWith(Tag(Node, 1, Tag(Node, 2, texture(3, texture(4) + twice))) + texture(6, odd)));
  std::vector<std::uint32_t> found;
  for (const auto* node : pack.TextureNodes) found.push_back(node->Need(StringHash::Hash).AsUint32());
  // Texture 4 lies inside 3 and so comes before it; 6 stands last at the top level.
  EXPECT_THAT(found, ElementsAre(4, 3, 6));
  EXPECT_THAT(*pack.TextureNodes[2]->Need(StringHash::Sequence).AsSequence, ElementsAre(7, 8));
  EXPECT_THAT(*pack.TextureNodes[2]->Need(StringHash::SequenceRects).AsSequenceRects, SizeIs(2));

  // A pack without tags is valid; it merely has no assets.
  EXPECT_TRUE(Read(PackWith("")).IsValid());
}

TEST_F(TovianDeserializerTest, ADamagedPackIsRefusedWithAWarning) {
  std::string deep;
  // Built from the inside out: the innermost node has length 0, the next 16, then 32, so all
  // lengths are right and only the depth of 1000 is wrong.
  for (int i = 0; i < 1'000; ++i) deep = Tag(Node, 1, "", 16 * i) + deep;
  const std::string whole = PackWith(Tag(Node, 1, Tag(Value, 2, "value")));
  // In turn: another kind of file, an empty one, a header cut off, a value cut off, lengths that
  // would lead back to the same tag, one far behind the end, a value that fits the file but not
  // its node, a wrong name length, a rest too short for a tag, and too deep a nesting.
  for (const std::string& pack :
       {std::string("<html>Not found</html>"), std::string(), whole.substr(0, 20),
        whole.substr(0, whole.size() - 1), PackWith(Tag(Value, 1, "", -16)), PackWith(Tag(Node, 1, "", -16)),
        PackWith(Tag(Value, 1, "", 0x7fffffff)),
        PackWith(Tag(Node, 1, Tag(Value, 2, "", 1)) + Tag(Value, 3, "behind")),
        PackWith(Tag(Value, 1, "", 0, 8)), PackWith(Tag(Value, 1, "") + "TOVI"), PackWith(deep)}) {
    const std::size_t before = log.size();
    EXPECT_FALSE(Read(pack).IsValid());
    // Exactly one warning for each pack, whether it has no magic or fails with an exception.
    EXPECT_EQ(log.size(), before + 1);
  }
  // A missing file is invalid too but logs nothing, so there are still the 11 warnings of the
  // packs above.
  EXPECT_FALSE(TovianDeserializer(folders.Root() / "missing").IsValid());
  EXPECT_THAT(log, SizeIs(11));
}

TEST_F(TovianDeserializerTest, WhatAnAssetLiesAboutCostsItAlone) {
  std::string tags;
  // With 4 bytes of assets: the last two, one byte too many, the largest size there is, and a
  // value too short to hold an offset and a size.
  for (const std::string& file :
       {Bytes(2u, 2u), Bytes(2u, 3u), Bytes(0u, 0xffffffffu), std::string("short")}) {
    tags += Tag(Node, StringHash::Texture, Tag(Value, StringHash::File, file));
  }
  TovianDeserializer pack = Read(PackWith(tags, "wxyz"));
  ASSERT_THAT(pack.TextureNodes, SizeIs(4));
  const auto read = [&](std::size_t i) {
    const DeserializerAttribute& file = pack.TextureNodes[i]->Need(StringHash::File);
    return pack.TovianFileStream().ReadBytes(file.AsFileSize, file.AsFileOffset);
  };
  EXPECT_EQ(read(0), "yz");
  // The pack stays valid and the first asset readable; only asking for the bytes of the others
  // throws.
  for (std::size_t i = 1; i < 4; ++i) EXPECT_THROW(read(i), FormatException);
  // A name that the node lacks and an attribute without bytes both throw instead of giving a
  // default.
  EXPECT_THROW(pack.TextureNodes[0]->Need(StringHash::Hash), FormatException);
  EXPECT_THROW(DeserializerAttribute().AsBool(), FormatException);
}

TEST(StringHashTest, CountsUnitsOfUtf16) {
  // Fixes the number itself, so a change to the hash that would no longer match existing packs
  // shows up here.
  EXPECT_EQ(StringHash::Calculate("Texture"), 0x80675C36);
  // One character beyond 16 bits is 4 bytes in UTF-8 but a pair of units in UTF-16, so it takes
  // two steps of the hash.
  EXPECT_EQ(StringHash::Calculate("\xF0\x9F\xAA\x99"), StringHash::Calculate(u"\xD83E\xDE99"));
}

}  // namespace
}  // namespace Veltro
