/*
 * Uses class descriptions as data would: objects are created, filled, copied and called by name.
 * Slot derives from Machine and keeps Reels behind a getter and setter, next to plain fields;
 * counters in the objects show which method ran and how often.
 */
#include "base/Classes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

enum class Mood { Calm, Excited };
BOOST_DESCRIBE_ENUM(Mood, Calm, Excited)

struct Prize {
  std::string Title;
  std::vector<int> Amounts;
};

class Machine : public Tracked {
 public:
  Veltro::Mood Mood = Veltro::Mood::Calm;
  std::string _title;
  void Stop() { ++stops; }
  int stops = 0;
};

class Slot : public Machine {
 public:
  Veltro::Prize Prize;
  int Reels() const { return reels_; }
  void SetReels(int reels) { reels_ = reels, ++changes; }
  void Spin(const std::string& how) { spun = how; }
  // Hides the one of Machine; adding 100 instead of 1 tells the two apart.
  void Stop() { stops += 100; }
  std::string spun;
  int changes = 0;

 private:
  int reels_ = 3;
};

DESCRIBE(Prize, (), (Title, Amounts))
DESCRIBE(Machine, (), (Mood, _title, Stop))
DESCRIBE(Slot, (Machine), (Prize, Reels, SetReels, Spin, Stop))

struct Warnings : FieldContext {
  void Warn(const std::string& message) override { texts.push_back(message); }
  std::vector<std::string> texts;
};

TEST(ClassesTest, FillsAndCopiesAnObjectThatIsKnownByNameOnly) {
  const auto machine = Classes::Create<Machine>("Slot");
  ASSERT_TRUE(machine);
  const ClassInfo& info = *Classes::Of(*machine);
  Warnings warnings;
  // The text among the numbers and the unknown Wheels cost a warning each, and the rest still gets
  // in.
  const auto json = KeptJson::Parse(
      R"({"Mood": "Excited", "_title": "Gold", "Reels": 5, "Prize": {"Title": "Big", "Amounts": [1, "many", 2]}, "Wheels": 2})");
  auto& slot = dynamic_cast<Slot&>(*machine);
  warnings.At({info.Name}, [&] { ReadRecord(info, &slot, *json, warnings); });

  EXPECT_EQ(slot.Mood, Mood::Excited);
  EXPECT_EQ(slot._title, "Gold");
  EXPECT_EQ(slot.Reels(), 5);
  // The setter has run just once, with the value already read.
  EXPECT_EQ(slot.changes, 1);
  EXPECT_EQ(slot.Prize.Amounts, (std::vector{1, 2}));
  EXPECT_THAT(warnings.texts, testing::ElementsAre(testing::StartsWith("Slot.Prize.Amounts[1]: "),
                                                   "Slot.Wheels: there is no such field"));

  Slot copy;
  CopyRecord(info, &copy, &slot, warnings);
  EXPECT_EQ(copy.Reels(), 5);
  EXPECT_EQ(copy.Prize.Title, "Big");
}

TEST(ClassesTest, CallsTheMethodOfTheMostDerivedClass) {
  Slot slot;
  void* object = &slot;
  const MethodInfo* stop = Classes::Of(slot)->FindMethod("Stop", object);
  ASSERT_TRUE(stop);
  stop->Call(object, nullptr);
  EXPECT_EQ(slot.stops, 100);

  std::string how = "fast";
  // Stop was found in the Slot part, so object still points to the whole Slot and serves for this
  // search too.
  const MethodInfo* spin = Classes::Of(slot)->FindMethod("Spin", object);
  ASSERT_EQ(spin->Parameter->Type(), typeid(std::string));
  spin->Call(object, &how);
  EXPECT_EQ(slot.spun, "fast");
}

TEST(ClassesTest, CreatesOnlyWhatIsAskedFor) {
  // A Machine can be created but is no Slot, Prize isn't Tracked and so has no Create, and the
  // last name is unknown.
  EXPECT_FALSE(Classes::Create<Slot>("Machine"));
  EXPECT_FALSE(Classes::Create<Machine>("Prize"));
  EXPECT_FALSE(Classes::Create<Machine>("Nobody"));
}

}  // namespace
}  // namespace Veltro
