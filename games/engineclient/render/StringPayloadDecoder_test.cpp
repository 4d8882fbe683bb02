/*
 * Checks how single numbers are read, how two lists in one text follow each other, and how the
 * general field splitter stops. The list tests watch the position as closely as the values,
 * because the next read depends on it.
 */
#include "games/engineclient/render/StringPayloadDecoder.h"

#include <gtest/gtest.h>

#include <array>
#include <string>

namespace Veltro {
namespace {

TEST(StringPayloadDecoderTest, NumbersReadAsThePageWritesThem) {
  const std::pair<std::string_view, float> cases[] = {
      {"-12.5", -12.5f}, {"3e2", 0}, {"1.2.3", 1.23f}, {"", 0}, {".25", .25f}, {"1680", 1680}, {"-", 0}};
  for (const auto& [text, value] : cases) {
    EXPECT_FLOAT_EQ(StringPayloadDecoder::StringToFloat(text), value) << text;
  }
  EXPECT_EQ(StringPayloadDecoder::StringToUInt("4294967295"), 4'294'967'295u);
}

TEST(StringPayloadDecoderTest, BothListsOfAMessageFollowEachOtherAndEndWithIt) {
  std::array<std::uint32_t, 4> integers{};
  std::array<float, 4> floats{};
  const std::string_view text = "7,8,9,0.5,-2";
  std::size_t at = 0;
  const auto first = StringPayloadDecoder::ConvertToUInts(text, 3, at, integers);
  EXPECT_EQ(std::vector(first.begin(), first.end()), (std::vector<std::uint32_t>{7, 8, 9}));
  EXPECT_EQ(text.substr(at), ",0.5,-2");
  // Without this step the next read would begin on the comma and return an extra 0 in front.
  ++at;
  const auto second = StringPayloadDecoder::ConvertToFloats(text, 100, at, floats);
  // A hundred are wanted and four would fit, but the text ends after two.
  EXPECT_EQ(std::vector(second.begin(), second.end()), (std::vector{.5f, -2.f}));
  EXPECT_EQ(at, text.size());

  at = 0;
  EXPECT_EQ(StringPayloadDecoder::ConvertToUInts("1,2,3,4,5,6", 6, at, integers).size(), integers.size());
}

TEST(StringPayloadDecoderTest, FieldsOfAnyKindStopBehindTheLastThatIsWanted) {
  const auto asText = [](std::string_view text) { return std::string(text); };
  std::size_t at = 0;
  const std::string_view text = "render,9,23,1,0";
  EXPECT_EQ(StringPayloadDecoder::GetAllValues(text, ',', asText, 3, at),
            (std::vector<std::string>{"render", "9", "23"}));
  EXPECT_EQ(text.substr(at), ",1,0");

  at = 0;
  // The empty rest behind the last separator is no field here, whereas ConvertToUInts would make a
  // 0 of it.
  EXPECT_EQ(StringPayloadDecoder::GetAllValues("a;b;", ';', asText, 3, at),
            (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(at, std::string_view::npos);
}

}  // namespace
}  // namespace Veltro
