#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "core/utilities/Assert.h"
#include "core/utilities/Collections.h"
#include "core/utilities/Marks.h"
#include "core/utilities/Paths.h"
#include "core/utilities/Retries.h"
#include "core/utilities/SerializableDictionary.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(RetriesTest, WaitsGrowUpToTheClamp) {
  const ExponentialEscalationStrategy waits(1, 3);
  std::vector<double> seconds;
  for (int attempt = -1; attempt < 6; ++attempt)
    seconds.push_back(waits.TimeForRetry(attempt).TotalSeconds());
  EXPECT_THAT(seconds, ElementsAre(0, 0, 1, 2, 4, 4, 4));
  EXPECT_EQ(ExponentialEscalationStrategy(5, 4).TimeForRetry(9), TimeSpan::FromSeconds(40));
  EXPECT_TRUE(MaxRetriesStrategy(5).ShouldRetry(5));
  EXPECT_FALSE(MaxRetriesStrategy(5).ShouldRetry(6));
}

TEST(TimeTest, FollowsTheServerUntilTheNextResync) {
  TestClock clock;
  Time time(clock.UtcNow() + TimeSpan::FromSeconds(90));
  int updates = 0;
  time.ReferenceTimeUpdated.Add([&] { ++updates; });
  clock.Advance(TimeSpan::FromSeconds(10));
  EXPECT_EQ(time.Now() - clock.UtcNow(), TimeSpan::FromSeconds(90));
  EXPECT_EQ(time.GetTimeOffset(time.Now() + TimeSpan::FromSeconds(10)), TimeSpan::FromSeconds(10));
  EXPECT_EQ(time.LocalTime(), clock.LocalNow());
  time.Resync(clock.UtcNow());
  EXPECT_EQ(time.Offset(), TimeSpan());
  EXPECT_EQ(updates, 1);
}

TEST(AssertTest, CanBeSwitchedOff) {
  const Text absent;
  try {
    Assert::IsNotNull(absent);
    FAIL();
  } catch (const Assert::AssertException<Text>& exception) {
    EXPECT_EQ(ToText(exception), "[AssertException: Message=Expected not null, Value=]");
  }
  Assert::SuppressAssertions = true;
  Assert::IsNotNull(absent);
}

TEST(CollectionsTest, ComparesRangesAndRefusesThoseBeyondTheEnd) {
  const std::vector first{1, 2, 3}, second{2, 3};
  const auto equal = [&](std::size_t offset, std::size_t count) {
    return CollectionUtils::ContainsSubarrays<int>(first, offset, second, 0, count);
  };
  EXPECT_TRUE(equal(1, 2));
  EXPECT_FALSE(equal(0, 2));
  EXPECT_TRUE(equal(3, 0));
  EXPECT_THROW(equal(1, 3), Exception);
  EXPECT_THROW(equal(SIZE_MAX, 2), Exception);
}

TEST(PathsTest, JoinsTextsAsTheyAre) {
  using namespace Brum::Utilities::IO;
  struct Case {
    std::string folder, below, joined;
  };
  for (const auto& [folder, below, joined] : {Case{"/data/app", "games", "/data/app/games"},
                                              {"/data/app/", "games", "/data/app/games"},
                                              {"/data/app", "/games", "/games"},
                                              {"/data/app", "", "/data/app"},
                                              {"/data/app", "../x/", "/data/app/../x/"}}) {
    EXPECT_EQ(AbsolutePath(folder).Combine(RelativePath(below)), AbsoluteFilePath(joined));
  }
  EXPECT_THROW(AbsolutePath("/data").Combine(RelativePath(std::nullopt)), ArgumentException);

  struct Name {
    std::string path, name, plain, extension;
  };
  for (const auto& [path, name, plain, extension] :
       {Name{"/a/bundle.tar.gz", "bundle.tar.gz", "bundle.tar", ".gz"},
        {"/a.b/file", "file", "file", ""},
        {"/a/file.", "file.", "file", ""},
        {"/a/.hidden", ".hidden", "", ".hidden"},
        {"/a/", "", "", ""}}) {
    const AbsoluteFilePath file(path);
    EXPECT_EQ(file.FileName(), name);
    EXPECT_EQ(file.FileNameWithoutExtension(), plain);
    EXPECT_EQ(file.Extension(), extension);
  }
  EXPECT_EQ(AbsolutePath("/data").Scheme(), "file");
  EXPECT_EQ(AbsoluteFilePath("HTTPS://host/file").Scheme(), "https");
  EXPECT_THROW(AbsolutePath("data/x").Scheme(), FormatException);
}

using Pair = Brum::Utilities::Serializable::SerializableKeyValuePair<std::string, int>;
using Prices = Brum::Utilities::Serializable::SerializableDictionary<Pair, std::string, int>;

struct Warnings : FieldContext {
  void Warn(const std::string& message) override { texts.push_back(message); }
  std::vector<std::string> texts;
};

TEST(SerializableDictionaryTest, IsFilledFromItsListAndKeepsItsOrder) {
  Prices prices;
  Warnings warnings;
  const auto json =
      KeptJson::Parse(R"({"Dictionary": [{"Key": "z", "Value": 1}, {"Key": "a", "Value": 2}]})");
  FieldType::Of<Prices>().Read(&prices, *json, warnings);
  EXPECT_EQ(*prices.Find("a"), 2);
  prices.Set("m", 3);
  prices.Remove("z");
  EXPECT_EQ(*prices.Find("m"), 3);
  prices.BeforeStoring();
  ASSERT_EQ(prices.Dictionary.size(), 2u);
  EXPECT_EQ(prices.Dictionary.front().Key, "a");

  prices.Dictionary = {{"x", 1}, {"x", 2}, {"y", 3}};
  EXPECT_THROW(prices.WhenFilled(), ArgumentException);
  EXPECT_EQ(*prices.Find("x"), 1);
  EXPECT_FALSE(prices.Find("y"));
}

struct Marked {
  void Bind() {}
};
MARKED_CLASS(Brum::Bindings::RuntimeBindingsAttribute, Marked)
MARKED_METHOD(Brum::Bindings::RuntimeBindingsAttribute, Marked, Bind)

TEST(MarksTest, FindClassesAndMethodsByAttribute) {
  using Brum::Bindings::RuntimeBindingsAttribute;
  using Brum::Utilities::SystemWrappers::ReflectionWrapper;
  ASSERT_EQ(ReflectionWrapper::GetClassesWithAttribute<RuntimeBindingsAttribute>().size(), 1u);
  EXPECT_EQ(ReflectionWrapper::GetMethodsMarkedWithAttribute<RuntimeBindingsAttribute>().at(0)->Method,
            "Bind");
  EXPECT_TRUE(ReflectionWrapper::GetClassesWithAttribute<Brum::Bindings::EditorBindingsAttribute>().empty());
}

TEST(TimeHelperTest, CountsFromTheEpochWithTheFraction) {
  const DateTime time = DateTime::FromUnixSeconds(1) + TimeSpan::FromMilliseconds(500);
  EXPECT_EQ(TimeHelper::ToUnixTimeSeconds(time), 1.5);
  EXPECT_EQ(TimeHelper::ToUnixTimeMilliseconds(time), 1500);
  EXPECT_EQ(TimeHelper::ToUnixTimeSeconds(DateTime()), -62'135'596'800);
}

}  // namespace
}  // namespace Veltro
