/*
 * Checks the reader and the writer, mostly by parsing a literal and comparing what is read or
 * written back. The conversions are covered by one table that runs every row through the same
 * readers. Error messages are compared for the place or the member they name, and texts with a
 * marker word make sure that no content leaks into them. The writer is checked in its three styles
 * and by parsing its own output.
 */
#include "base/Json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "base/Format.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;
using testing::StartsWith;

// Catches only JsonException; anything else reaches the test framework and fails the test.
std::string MessageOf(auto action) {
  try {
    action();
  } catch (const JsonException& exception) {
    return exception.what();
  }
  return "nothing was thrown";
}

TEST(Json, WritesBackWhatItRead) {
  const auto json = KeptJson::Parse(R"(
    { "b" : [ 1.50, -0, 1E+3, 123456789012345678901234567890 ], "\u0061\n" : { } ,
      "quote \" \\ \/" : "caf\u00e9 \ud83c\udfb0 é\u0001", "" : [ null, true, false, [ ] ] } )");
  EXPECT_EQ(json->Compact(), R"({"b":[1.50,-0,1E+3,123456789012345678901234567890],"a\n":{},)"
                             R"("quote \" \\ /":"café 🎰 é\u0001","":[null,true,false,[]]})");
}

// Texts with escapes are put together in place inside the document's copy. Were the free space
// counted wrongly, they would run over the texts beside them, which is why short ones stand on
// both sides.
TEST(Json, LongTextsWithEscapesStayApartFromTheirNeighbours) {
  std::string escaped, plain;
  for (int i = 0; i < 3000; ++i) {
    // Two of three pieces are escapes that shrink, eight bytes to three, and the rest are plain
    // words, so the text can't arrive in one piece.
    escaped += i % 3 ? R"(\u00e9\t)" : "some words ";
    plain += i % 3 ? "é\t" : "some words ";
  }
  const auto json =
      KeptJson::Parse("[\"before\",\"" + escaped + "\",{\"" + escaped + "\":12},\"\\n\",\"\",\"after\"]");
  EXPECT_EQ((*json)[0].StringView(), "before");
  EXPECT_EQ((*json)[1].StringView(), plain);
  // The same long text as a name, found by its unescaped form.
  EXPECT_EQ((*json)[2][plain].AsInt(), 12);
  EXPECT_EQ((*json)[3].StringView(), "\n");
  EXPECT_EQ((*json)[4].StringView(), "");
  EXPECT_EQ((*json)[5].StringView(), "after");
}

TEST(Json, MembersKeepTheirOrderAndTheLastOfARepeatedNameCounts) {
  const auto json = KeptJson::Parse(R"({"z":1,"a":{"z":2,"list":[7,[8],9]},"z":3,"m":4})");

  std::vector<std::pair<std::string, std::string>> members;
  for (const auto& [name, value] : json->EachMember()) members.emplace_back(name, value.Compact());
  EXPECT_THAT(members, ElementsAre(Pair("z", "1"), Pair("a", R"({"z":2,"list":[7,[8],9]})"), Pair("z", "3"),
                                   Pair("m", "4")));
  EXPECT_EQ((*json)["z"].AsInt(), 3);
  // "list" belongs to the inner object, and the search steps over the nodes of nested values.
  EXPECT_FALSE(json->Has("list"));

  std::vector<std::string> values;
  for (const JsonValue value : json->EachItem()) values.push_back(value.Compact());
  EXPECT_THAT(values, ElementsAre("1", R"({"z":2,"list":[7,[8],9]})", "3", "4"));

  const JsonValue list = (*json)["a"]["list"];
  EXPECT_EQ(list.Size(), 3u);
  // The item in front, [8], takes two nodes, so a plain offset would miss the 9.
  EXPECT_EQ(list[2].AsInt(), 9);
  // Asking an array for a member is no error, unlike asking it for its members.
  EXPECT_FALSE(list.Has("z"));
  EXPECT_THROW(list[3], JsonException);
  EXPECT_THROW(list.EachMember(), JsonException);
  EXPECT_THROW(list[0].EachItem(), JsonException);
}

TEST(Json, ConvertsAsTheBackendCountsOn) {
  struct Case {
    // What each reader returns, as ToText spells it. The columns follow the order of the checks in
    // the loop below.
    std::string Json, Bool, Int, Unsigned, Long, UnsignedLong, Float, Double, Text;
  };
  // Marks a read that has to throw.
  const std::string no = "-";
  // Among the rows are halves that round to even (2.5 to 2, 3.50 to 4), a negative fraction that
  // rounds to zero and so fits an unsigned integer, and the edges of the 32-bit and 64-bit types.
  // Texts in quotes convert only when they hold a whole number for the integers; "-1.5E1" is read
  // as a real alone.
  const Case cases[] = {
      {"null", no, no, no, no, no, no, no, "absent"},
      {"true", "True", no, no, no, no, no, no, "true"},
      {"0", "False", "0", "0", "0", "0", "0", "0", "0"},
      {"2.5", "True", "2", "2", "2", "2", "2.5", "2.5", "2.5"},
      {"3.50", "True", "4", "4", "4", "4", "3.5", "3.5", "3.50"},
      {"-0.5", "True", "0", "0", "0", "0", "-0.5", "-0.5", "-0.5"},
      {"-1.5e1", "True", "-15", no, "-15", no, "-15", "-15", "-1.5e1"},
      {"2147483647.5", "True", no, "2147483648", "2147483648", "2147483648", "2147483648", "2147483647.5",
       "2147483647.5"},
      {"4294967296", "True", no, no, "4294967296", "4294967296", "4294967296", "4294967296", "4294967296"},
      {"-9223372036854775808", "True", no, no, "-9223372036854775808", no, "-9.223372e+18",
       "-9.223372036854776e+18", "-9223372036854775808"},
      {"18446744073709551615", "True", no, no, no, "18446744073709551615", "1.8446744e+19",
       "1.8446744073709552e+19", "18446744073709551615"},
      {"18446744073709551616", "True", no, no, no, no, "1.8446744e+19", "1.8446744073709552e+19",
       "18446744073709551616"},
      {"1e39", "True", no, no, no, no, no, "1e+39", "1e39"},
      {"1e400", no, no, no, no, no, no, no, "1e400"},
      {R"(" +7\n")", no, "7", "7", "7", "7", "7", "7", " +7\n"},
      {R"("-1.5E1")", no, no, no, no, no, "-15", "-15", "-1.5E1"},
      {R"("tRUE")", "True", no, no, no, no, no, no, "tRUE"},
      {R"("False")", "False", no, no, no, no, no, no, "False"},
      {R"("")", no, no, no, no, no, no, no, ""},
      {R"("1,000")", no, no, no, no, no, no, no, "1,000"},
      {R"("+-1")", no, no, no, no, no, no, no, "+-1"},
      {R"("nan")", no, no, no, no, no, no, no, "nan"},
      {"[1]", no, no, no, no, no, no, no, no},
      {"{}", no, no, no, no, no, no, no, no},
  };
  for (const Case& expected : cases) {
    const auto json = KeptJson::Parse(expected.Json);
    // Takes a pointer to any of the readers and turns its result, or its exception, into a text,
    // so that all types compare alike.
    const auto read = [&](auto as) {
      try {
        return ToText(((*json).*as)());
      } catch (const JsonException&) {
        return no;
      }
    };
    EXPECT_EQ(read(&JsonValue::AsBool), expected.Bool) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsInt), expected.Int) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsUnsigned), expected.Unsigned) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsLong), expected.Long) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsUnsignedLong), expected.UnsignedLong) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsFloat), expected.Float) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsDouble), expected.Double) << expected.Json;
    // Only null differs between the last two readers: AsString throws, while AsText gives an
    // absent text, which ToText spells as empty.
    const bool absent = expected.Text == "absent";
    EXPECT_EQ(read(&JsonValue::AsString), absent ? no : expected.Text) << expected.Json;
    EXPECT_EQ(read(&JsonValue::AsText), absent ? "" : expected.Text) << expected.Json;
  }
  // The table can't tell an absent text from an empty one, so this is checked on its own.
  EXPECT_EQ(KeptJson::Parse("null")->AsText(), std::nullopt);
}

TEST(Json, AmountsInTextsMayHaveAFraction) {
  const auto json = KeptJson::Parse(R"(["2.5", "+3.5", -2.5, "9007199254740993", "1e19", "two"])");
  EXPECT_EQ((*json)[0].AsRounded(), 2);
  EXPECT_EQ((*json)[1].AsRounded(), 4);
  EXPECT_EQ((*json)[2].AsRounded(), -2);
  // 2^53 + 1, which no double holds: it comes out right only if the text is read as an integer
  // first.
  EXPECT_EQ((*json)[3].AsRounded(), 9'007'199'254'740'993);
  // A valid real, but above the largest 64-bit integer, about 9.22e18.
  EXPECT_THROW((*json)[4].AsRounded(), JsonException);
  EXPECT_THROW((*json)[5].AsRounded(), JsonException);
}

TEST(Json, ATimeBeyondTheCalendarEndsThere) {
  const auto time = [](const char* text) { return KeptJson::Parse(text)->AsUnixTime().UniversalText(); };
  EXPECT_EQ(time("\"1614834367\""), "2021-03-04 05:06:07Z");
  // The first and the last second of the calendar, then one second beyond each.
  EXPECT_EQ(time("-62135596800"), "0001-01-01 00:00:00Z");
  EXPECT_EQ(time("253402300799"), "9999-12-31 23:59:59Z");
  EXPECT_EQ(time("-62135596801"), "0001-01-01 00:00:00Z");
  EXPECT_EQ(time("253402300800"), "9999-12-31 23:59:59Z");
  EXPECT_EQ(time("1614834367000"), "9999-12-31 23:59:59Z");  // milliseconds
}

TEST(Json, SyntaxErrorsTellThePlaceAndKeepTheSecret) {
  // The expected place is where the parser stopped: in the second case the brace behind the
  // trailing comma, in the third the 1 after the text. There the "é" counts as one column although
  // it has two bytes.
  const std::pair<std::string, std::string> cases[] = {
      {"", "line 1, column 1: "},
      {"{\"token\":\"s3cret\",}", "line 1, column 19: "},
      {"{\n  \"é\": \"s3cret\" 1}", "line 2, column 17: "},
      {"\"s3cret\" \"s3cret\"", "line 1, column 10: "},
      {"[\"s3cret", "line 1, column 9: "},
      {"\"s3cret\xC3\x28\"", "line 1, column 8: "},
      {"\"s3cret\\ud800\"", "line 1, column 14: "},
  };
  for (const auto& [text, place] : cases) {
    const std::string message = MessageOf([&] { KeptJson::Parse(text); });
    EXPECT_THAT(message, StartsWith(place)) << text;
    // The marker stands in all texts but the empty one, close to the error, where a quoted excerpt
    // would show it.
    EXPECT_THAT(message, Not(HasSubstr("s3cret")));
  }
}

TEST(Json, FailedReadsNameTheMemberAndKeepTheSecret) {
  const auto json = KeptJson::Parse(R"({"player":{"token":"s3cret"},"list":["s3cret"]})");
  // The name comes from the node in front of the value, so only the innermost member is named, not
  // the path to it.
  EXPECT_EQ(MessageOf([&] { (*json)["player"]["token"].AsInt(); }),
            "\"token\" (a text) can't be read as an integer from -2147483648 to 2147483647");
  EXPECT_EQ(MessageOf([&] { (*json)["player"]["id"]; }), "\"player\" (an object) has no member \"id\"");
  // An item of an array has no name of its own, and that of the array isn't used for it.
  EXPECT_EQ(MessageOf([&] { (*json)["list"][0].AsBool(); }), "a value (a text) can't be read as a boolean");
  // A default value has no document, yet its message has to work as well.
  EXPECT_EQ(MessageOf([&] { JsonValue().AsString(); }), "a value (null) can't be read as a text");
}

TEST(Json, DepthIsBounded) {
  const auto nested = [](std::size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
  // Exactly KeptJson::MaxDepth levels are still accepted, and Compact() has to get through them as
  // well.
  EXPECT_EQ(KeptJson::Parse(nested(256))->Compact(), nested(256));
  EXPECT_THROW(KeptJson::Parse(nested(257)), JsonException);
  // Refused at the first level too many, however long the text goes on.
  EXPECT_THROW(KeptJson::Parse(std::string(1'000'000, '[')), JsonException);
}

TEST(Json, AKeptValueOutlivesTheRest) {
  KeptJson kept;
  // An empty KeptJson reads as null, without any document.
  EXPECT_TRUE(kept->IsNull());
  {
    std::string text = R"({"player":{"name":"\u0041da","level":7}})";
    const auto json = KeptJson::Parse(text);
    // Overwrites the source to show that the document reads from its own copy.
    text.assign(text.size(), ' ');
    // Only a part is kept, but it holds the whole document, so it stays readable when json goes
    // out of scope.
    kept = json.Keep((*json)["player"]);
    // A value of another document is refused, since nothing here would keep that one alive.
    EXPECT_THROW(KeptJson::Parse("[1]").Keep(*json), ArgumentException);
  }
  EXPECT_EQ((*kept)["name"].AsString(), "Ada");
  EXPECT_EQ((*kept)["level"].AsInt(), 7);
}

TEST(JsonWriter, WritesForPeersAndForPeople) {
  // A parsed value goes through the same writer, so it takes on the style of the document around
  // it, while 1.0 keeps its spelling.
  const auto nested = KeptJson::Parse(R"({"x":1.0,"y":[]})");
  const auto write = [&](JsonWriter::Style style) {
    JsonWriter json(style);
    json.BeginObject().Key("id").Value(7).Key("tags").BeginArray().Value("new").Value(true).EndArray();
    json.Key("kept").Value(*nested).Key("none").BeginObject().EndObject().EndObject();
    return json.Text();
  };
  EXPECT_EQ(write(JsonWriter::Style::Compact),
            R"({"id":7,"tags":["new",true],"kept":{"x":1.0,"y":[]},"none":{}})");
  EXPECT_EQ(write(JsonWriter::Style::Spaced),
            R"({"id": 7, "tags": ["new", true], "kept": {"x": 1.0, "y": []}, "none": {}})");
  // Empty arrays and objects stay on one line even when indented.
  EXPECT_EQ(write(JsonWriter::Style::Indented), R"({
  "id": 7,
  "tags": [
    "new",
    true
  ],
  "kept": {
    "x": 1.0,
    "y": []
  },
  "none": {}
})");
}

TEST(JsonWriter, WhateverItWritesCanBeRead) {
  std::string letters;
  // All of ASCII but the last code: every control character, zero included, and both the quote and
  // the backslash. The bound also keeps a signed char from overflowing.
  for (char letter = 0; letter < 127; ++letter) letters += letter;
  JsonWriter json;
  // The second text ends after three of the four bytes of an emoji, which come back as a single
  // replacement character.
  json.BeginArray().Value(letters).Value("cut \xF0\x9F\x8E").Value(Text()).Value(0.1f).Value(1e300);
  // Infinity has no spelling in JSON and becomes null; the largest 64-bit integer must come back
  // without losing digits.
  json.Value(std::numeric_limits<double>::infinity()).Value(std::uint64_t(-1)).EndArray();

  const auto read = KeptJson::Parse(json.Text());
  EXPECT_EQ((*read)[0].StringView(), letters);
  EXPECT_EQ((*read)[1].StringView(), "cut \uFFFD");
  EXPECT_TRUE((*read)[2].IsNull());
  EXPECT_EQ((*read)[3].AsString(), "0.1");
  EXPECT_EQ((*read)[4].AsDouble(), 1e300);
  EXPECT_TRUE((*read)[5].IsNull());
  EXPECT_EQ((*read)[6].AsUnsignedLong(), std::uint64_t(-1));
}

}  // namespace
}  // namespace Veltro
