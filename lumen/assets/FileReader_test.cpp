/*
 * Reads houses, rooms and visitors from packed bundles and checks what becomes of their references
 * and of mistakes in their text. The first test ties two files together in a circle. The second
 * runs a table of faulty texts, each of which must give one warning and still an asset. The last
 * has a file that gives no asset at all.
 */
#include "lumen/assets/FileReader.h"
#include "lumen/device/TestLog.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/BoundEvent.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

class House;
class Wing;

// Has no Asset base, so it is a record: its fields are written in place and nothing can refer to
// it.
struct Size {
  int Width = 0;
  int Length = 0;
};

class Room : public Asset {
 public:
  std::vector<Size> Sizes;
  // Not described, so only WhenLoaded can set it.
  bool loaded = false;

  void WhenLoaded() override { loaded = true; }
};

class Door : public Asset {
 public:
  Veltro::Ref<Room> From;
  Veltro::Ref<Room> To;
  // The type needs its Lumen:: because the field takes the name Wing inside this class.
  Veltro::Ref<Lumen::Wing> Wing;
};

class Wing : public Asset {
 public:
  std::vector<Veltro::Ref<Door>> Exits;
  Veltro::Ref<House> Plan;
};

class House : public Asset {
 public:
  std::vector<Veltro::Ref<Door>> Doors;
  std::vector<Veltro::Ref<Wing>> Wings;
  std::vector<Veltro::Ref<Room>> Rooms;
};

class Visitor : public Component {
 public:
  int Age = 0;
  Handle<Visitor> Friend;
  Veltro::Ref<House> Home;
  BoundEvent<> Greeted;
};

DESCRIBE(Size, (), (Width, Length))
DESCRIBE(Room, (Asset), (Sizes))
DESCRIBE(Door, (Asset), (From, To, Wing))
DESCRIBE(Wing, (Asset), (Exits, Plan))
DESCRIBE(House, (Asset), (Doors, Wings, Rooms))
DESCRIBE(Visitor, (Component), (Age, Friend, Home, Greeted))

TEST(FileReaderTest, AssetsInsideFilesReferToEachOtherInAllDirections) {
  // Down stands first and names the Hall, which stands last, so the reference leads forward. The
  // Cellar is read while the House is being filled, and its own door leads back to the Hall of
  // that unfinished House.
  const auto bundle = Bundle::FromBytes(Bundle::Pack({
      {"Maps/House.asset", R"({"class": "Lumen.House",
        "Doors": [{"name": "Down", "From": "#Hall", "To": "Maps/Cellar.asset#Stairs", "Wing": "#Cellar"}],
        "Wings": [{"name": "Cellar", "Plan": "Maps/Cellar.asset", "Exits": [
          {"From": "Maps/Cellar.asset#Stairs", "To": "#Hall", "Wing": "#Cellar"}]}],
        "Rooms": [{"name": "Hall", "Sizes": [{"Width": 4, "Length": 5}]}]})"},
      {"Maps/Cellar.asset", R"({"class": "Lumen.House", "Rooms": [{"name": "Stairs"}],
        "Doors": [{"name": "Stairs", "From": "#Stairs", "To": "Maps/House.asset#Hall"}]})"},
  }));
  // Asking for a part reads the whole file around it. The House loaded next must hold this very
  // room.
  const auto hall = bundle->Load<Room>("Maps/House.asset#Hall");
  const auto house = bundle->Load<House>("House");
  const House& cellar = *house->Wings[0]->Plan;
  EXPECT_EQ(hall->Sizes[0].Length, 5);
  EXPECT_TRUE(hall->loaded);
  EXPECT_EQ(house->Rooms[0], hall);
  EXPECT_EQ(house->Doors[0]->From, hall);
  // The Cellar has both a room and a door called Stairs. The type of the field, Room, decides
  // between them.
  EXPECT_EQ(house->Doors[0]->To, cellar.Rooms[0]);
  EXPECT_EQ(house->Doors[0]->Wing, house->Wings[0]);
  // This door has no name and stands two levels deep, in a list of a part that is itself in a
  // list.
  EXPECT_EQ(house->Wings[0]->Exits[0]->From, cellar.Rooms[0]);
  // The way back reaches the same Hall, so the House wasn't made a second time for the Cellar.
  EXPECT_EQ(cellar.Doors[0]->To, hall);
  EXPECT_FALSE(bundle->Load<Room>("House#Kitchen"));
  // There is a Hall, but it is a Room.
  EXPECT_FALSE(bundle->Load<Door>("House#Hall"));
}

// Bob shows that the rest of the tree is built in spite of a mistake. Having no Visitor, he is
// also the object without a fitting component.
std::string Ann(const std::string& keys) {
  return R"({"name": "Ann", "children": [{"name": "Bob"}], )" + keys + "}";
}
std::string VisitorText(const std::string& fields) {
  return Ann(R"("components": [{"class": "Lumen.Visitor", )" + fields + "}]");
}
std::string HouseText(const std::string& fields) {
  return R"({"class": "Lumen.House", "name": "Hut", )" + fields + "}";
}

TEST(FileReaderTest, EachMistakeGivesOneWarningThatSaysWhereItIsAndTheRestIsBuilt) {
  TestLog lines;

  struct Mistake {
    const char* File;
    std::string Text;
    std::string Warning;  // behind the file's name
  };
  // Before the comma stand the names of the assets around the mistake, as in Hut/Hall, and behind
  // it the class and field. Names count with their case, so "age" is no field though "Age" is. In
  // Sizes the empty first record is no mistake, so the index is 1. Two rooms called Hall do no
  // harm by themselves: the warning belongs to the door that refers to #Hall. An unknown class
  // fails in both passes over the file, but only the second one tells.
  const Mistake mistakes[] = {
      {"a.prefab", Ann(R"("colour": 1)"), "Ann, colour: an object has no such key"},
      {"a.prefab", Ann(R"("components": [{"class": "Ghost"}])"),
       "Ann, components[0]: there is no component class Ghost"},
      {"a.prefab", Ann(R"("components": [{"Age": 3}])"),
       "Ann, components[0]: a value (an object) has no member \"class\""},
      {"a.prefab", VisitorText(R"("age": 3)"), "Ann, Lumen.Visitor.age: there is no such field"},
      {"a.prefab", VisitorText(R"("name": "Eve")"), "Ann, Lumen.Visitor.name: there is no such field"},
      {"a.prefab", VisitorText(R"("Age": "old")"),
       "Ann, Lumen.Visitor.Age: \"Age\" (a text) can't be read as an integer"},
      {"a.prefab", VisitorText(R"("Friend": "#Eve")"), "Ann, Lumen.Visitor.Friend: there is no object #Eve"},
      {"a.prefab", VisitorText(R"("Friend": "#Bob")"),
       "Ann, Lumen.Visitor.Friend: #Bob has no component that fits"},
      {"a.prefab", VisitorText(R"("Friend": "Eve.prefab")"),
       "Ann, Lumen.Visitor.Friend: there is no object Eve.prefab"},
      {"a.prefab", VisitorText(R"("Home": "Hut.asset")"),
       "Ann, Lumen.Visitor.Home: there is no Lumen.House Hut.asset"},
      {"a.prefab", VisitorText(R"("Home": "Hall.asset")"),
       "Ann, Lumen.Visitor.Home: Hall (Lumen.Room) is no Lumen.House"},
      {"a.prefab", VisitorText(R"("Home": {"name": "Hut", "Roof": 1})"),
       "Ann/Hut, Lumen.House.Roof: there is no such field"},
      {"a.prefab", VisitorText(R"("Greeted": [{"object": "#Eve", "method": "Wave"}])"),
       "Ann, Lumen.Visitor.Greeted[0]: there is no object #Eve"},
      {"a.prefab", VisitorText(R"("Greeted": [{"object": "#", "method": "Wave", "with": 1}])"),
       "Ann, Lumen.Visitor.Greeted[0]: a call has no with"},
      {"a.asset", HouseText(R"("Roof": 1)"), "Hut, Lumen.House.Roof: there is no such field"},
      {"a.asset", HouseText(R"("Rooms": [{"name": "Hall", "Sizes": [{}, {"Height": 1}]}])"),
       "Hut/Hall, Lumen.Room.Sizes[1].Height: there is no such field"},
      {"a.asset", HouseText(R"("Rooms": [{"class": "Lumen.Cave"}])"),
       "Hut, Lumen.House.Rooms[0]: there is no asset class Lumen.Cave"},
      {"a.asset", HouseText(R"("Rooms": [{"name": "Hall"}, {"name": "Hall"}], "Doors": [{"To": "#Hall"}])"),
       "Hut, Lumen.Door.To: several assets are called Hall"},
      {"a.asset", HouseText(R"("Doors": [{"name": "Gate", "To": "#Yard"}])"),
       "Hut/Gate, Lumen.Door.To: there is no Lumen.Room #Yard"},
  };
  for (const auto& [file, text, warning] : mistakes) {
    // The log gathers the lines of all rounds, so those of the last mistake must go first.
    lines.clear();
    // Hall.asset is there in each round, as the existing asset of the wrong class for a Home.
    const auto bundle =
        Bundle::FromBytes(Bundle::Pack({{file, text}, {"Hall.asset", R"({"class": "Lumen.Room"})"}}));
    const auto asset = bundle->Load<Asset>(file);
    ASSERT_TRUE(asset) << text;
    if (const auto tree = dynamic_pointer_cast<Template>(asset)) {
      EXPECT_TRUE(tree->Original()->Find("Bob"));
    }
    // ElementsAre with one matcher demands exactly one line. Only its start is compared.
    EXPECT_THAT(lines, ElementsAre(testing::StartsWith(std::string(file) + ": " + warning))) << text;
  }
}

TEST(FileReaderTest, AFileThatCantBeLoadedIsReportedOnce) {
  int errors = 0;
  // Counts each message whatever its kind, so a warning beside the error would show as well.
  EngineLog::Received.Add([&](const std::string&, const std::string&, LogKind) { ++errors; });
  const auto bundle = Bundle::FromBytes(Bundle::Pack({{"a.asset", R"({"class": "Lumen.Cave"})"}}));
  EXPECT_FALSE(bundle->Load<Asset>("a"));
  // The failure is remembered: the second try gives none again without another message. Here the
  // unknown class is that of the whole file, so unlike a faulty part it leaves nothing to return.
  EXPECT_FALSE(bundle->Load<Asset>("a"));
  EXPECT_EQ(errors, 1);
}

}  // namespace
}  // namespace Lumen
