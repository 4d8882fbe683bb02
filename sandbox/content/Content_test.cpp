/*
 * Tests the steps of the packer on small made-up content, then the drafts made from the real
 * content, and at last the packing as a whole. ContentTest gives each test a reduced copy of the
 * real content in files; the test adds its own, runs the steps that it is about and compares the
 * log, where the steps tell what is wrong. DraftTest packs everything, shows templates on a canvas
 * and drives them with a finger and by stepping the world. Order counts: the steps change files in
 * place, and bundles hold what files contained when they were made.
 */
#include "sandbox/content/Content.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <set>

#include "app/clubs/missions/MissionsPopup.h"
#include "app/clubs/screens/ClubScreens.h"
#include "app/competitions/views/RoundNewsViews.h"
#include "app/economy/bonuses/WheelSegments.h"
#include "app/liveops/screens/CollectionViews.h"
#include "app/lobby/tiles/GameScrollerView.h"
#include "app/lobby/tiles/GameTileView.h"
#include "base/Classes.h"
#include "base/Json.h"
#include "debug/profiling/views/StaticServiceViews.h"
#include "framework/app/KeyHandlers.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/BehaviourFactory.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "framework/ui/wheel/UIWheel.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/IValidated.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/References.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/content/Holders.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Key;
using testing::SizeIs;
using testing::StartsWith;

// ---- A house with a door, to be shown by a screen

class DoorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Sign;
  Lumen::Handle<Lumen::Button> BellButton;
  // The draft is expected to put this text on BellButton, as its child.
  Lumen::Handle<Lumen::Label> BellText;
};

// The two triggers differ in what they hand over, Opened nothing and Answered a string; the tests
// of graphs tell them apart as System.Void and System.String.
class DoorPresenter : public PresenterBehaviour {
 public:
  Trigger<> Opened;
  Trigger<std::string> Answered;

  // Does nothing, but gives the events of buttons a method to name, with a parameter that a number
  // fits and a word doesn't.
  void Knock(std::int32_t) {}
};

// Ties DoorProperties to DoorPresenter. The templates below list just the holder and still answer
// to calls on the presenter, once their behaviours have been added.
class DoorView : public ViewBehaviour<DoorPresenter, DoorProperties> {};

// An asset whose fields depend on each other: Gloss stays set only together with Varnish. Gloss
// without Varnish is therefore a value that Validate changes, which the check of values has to
// tell.
class Paints : public Lumen::Asset, public Lumen::IValidated {
 public:
  bool Gloss = false;
  bool Varnish = false;

  void Validate() override { Gloss = Gloss && Varnish; }
};

// A plain record and no behaviour, but with references of its own. The house has it both as a
// single field and as the item of a list.
struct Lamp {
  Lumen::Handle<Lumen::Label> Sign;
  Lumen::Handle<Lumen::Button> Switch;
};

// Gathers the kinds of field that a draft has to fill: widgets, plain objects, templates, another
// holder, lists, records and an asset. Height refers to nothing and must keep its default.
class HouseProperties : public PrefabBehaviour {
 public:
  Lamp Porch;  // it has a Sign too
  Lumen::Handle<Lumen::Label> Sign;
  Lumen::Handle<Lumen::PlainLabel> Owner;
  Lumen::Handle<Lumen::Image> Smoke;
  Lumen::Handle<Lumen::RawImage> Photo;
  Lumen::Handle<Lumen::Object> Cellar;
  Lumen::Handle<Lumen::Transform> Roof;
  Lumen::Handle<Lumen::Layout> Stairs;
  Lumen::Handle<Lumen::CanvasGroup> Fog;
  Lumen::Handle<Lumen::Object> DoorPrefab;
  // A test notes that DoorProperties is meant here, and then expects the same template as in
  // DoorPrefab.
  Lumen::Handle<Lumen::Object> BackEntry;
  Lumen::Handle<DoorProperties> FrontDoor;
  std::vector<Lumen::Handle<Lumen::Image>> Windows;
  std::vector<Lamp> Lamps;
  Ref<Paints> Colours;
  float Height = 8;
};

// Makes classes and members known by name, for the JSON in the tests and for EachField. Knock is
// listed beside the triggers because a button's call looks it up by name.
DESCRIBE(DoorProperties, (PrefabBehaviour), (Sign, BellButton, BellText))
DESCRIBE(DoorPresenter, (PresenterBehaviour), (Opened, Answered, Knock))
DESCRIBE(DoorView, (DoorView::Base), ())
DESCRIBE(Paints, (Lumen::Asset), (Gloss, Varnish))
DESCRIBE(Lamp, (), (Sign, Switch))
DESCRIBE(HouseProperties, (PrefabBehaviour),
         (Porch, Sign, Owner, Smoke, Photo, Cellar, Roof, Stairs, Fog, DoorPrefab, BackEntry, FrontDoor,
          Windows, Lamps, Colours, Height))

// ---- What the tests share

// Small designed templates that drafts refer to.
bool IsCopiedByCode(std::string_view path) {
  // An underscore anywhere in the path rules a file out: Prefabs/Tile_Game.prefab isn't one of
  // them, Prefabs/Row.prefab would be.
  return path.starts_with("Assets/AppAssets/Prefabs/") && path.find("_") == path.npos;
}

// Goes as far as completed templates. Merging parts, completing graphs and making drafts are left
// to the tests, as those steps are what many of them are about.
ContentFiles ReadAll() {
  ContentFiles files = ReadContent("sandbox/content");
  AddFlags(files);
  // Pictures that were drawn before are taken from this folder, so the tests after the first
  // needn't draw them again.
  DrawPictures(files, "build/test/pictures");
  CompleteTemplates(files);
  return files;
}

class ContentTest : public testing::Test {
 protected:
  ContentTest() {
    files = real;
    // A file goes only if all the conditions hold, so a single match keeps it: lying under
    // Embedded/Fonts, say, or being Theme.json. Triggers.json isn't among those kept, so a test of
    // graphs starts without excuses.
    std::erase_if(files, [](const auto& file) {  // but for what drafts are made of
      return !file.first.starts_with("Assets/AppAssets/A") && !IsCopiedByCode(file.first) &&
             !file.first.starts_with("Assets/AppAssets/Embedded/Textures/") &&
             !file.first.starts_with("Assets/AppAssets/Embedded/Fonts/") && file.first != "Theme.json" &&
             file.first != "Drafts.json";
    });
  }

  // Starts again from the whole content and drops what a test has put into files. The parts are
  // merged first, because AddDrafts looks into the graphs for the templates that they name.
  void OpenAllDrafts() {
    files = real;
    MergeParts(files);
    AddDrafts(files);
    Open();
  }
  // Packs files as they are at this moment; later changes to them don't reach the bundles. These
  // are kept in open_, so that they last as long as the test.
  void Open() {
    for (const auto& [name, contents] : MakeBundles(files)) {
      open_.push_back(Lumen::Bundle::FromBytes(contents, name));
    }
  }
  // Adds to the notes, in front of what names usually mean.
  void Note(const std::string& fields, const std::string& templates = "") {
    // Edits the JSON as text: the opening of "Fields" is replaced by a list of templates, the same
    // opening again and the new fields with a comma behind them. So the fields must come without a
    // comma at their end. It begins with the real notes each time, so a second call replaces what
    // the first one added.
    files["Drafts.json"] = Replace(real.at("Drafts.json"), R"("Fields": {)",
                                   R"("Templates": [)" + templates + R"(], "Fields": {)" + fields + ",");
  }
  Ref<Lumen::Template> Find(const std::string& path) const {
    return dynamic_pointer_cast<Lumen::Template>(Lumen::Bundle::Find(path, typeid(Lumen::Template)));
  }

  // Members are made in the order of their declaration, so all this reading is over before log
  // exists, and what it may report isn't among the lines that a test compares. It stays unchanged,
  // and OpenAllDrafts goes back to it.
  const ContentFiles real = ReadAll();
  const Lumen::TestFolders folders;
  Lumen::TestLog log;
  ContentFiles files;

 private:
  std::vector<Ref<Lumen::Bundle>> open_;
};

// Finds out whether a field refers to something.
class ReferenceCount : public Lumen::CopyContext {
 public:
  int Count = 0;

  // Copying is just a means of counting here, so a warning from it fails the test at once.
  void Warn(const std::string& message) override { ADD_FAILURE() << message; }
  // Handing back the original means that nothing is cloned: the temporary copy refers to the same
  // things as the holder, and the count is all that remains.
  Tracked* CopyOf(Tracked* original) override {
    ++Count;
    return original;
  }
};

// Asks about the types alone, so EachField gets no object, and the callback must leave the address
// that it is handed alone. Without a record the answer is false.
bool RefersToSomething(const ClassInfo* record) {
  bool refers = false;
  if (record)
    record->EachField(nullptr,
                      [&](const FieldInfo& field, void*) { refers |= field.Type->Target() != nullptr; });
  return refers;
}

// Names the fields that could refer to something and don't. Each is copied into a temporary, with
// ReferenceCount counting the references met on the way, and a count of 0 makes it empty. One
// reference is enough for a list or a record: a Lamp with a Sign and no Switch isn't told.
std::vector<std::string> EmptyReferencesOf(const PrefabBehaviour& holder) {
  std::vector<std::string> empty;
  const ClassInfo& info = *Classes::Of(holder);
  void* object = const_cast<void*>(dynamic_cast<const void*>(&holder));
  info.EachField(object, [&](const FieldInfo& field, void* owner) {
    // For a list the type of its items decides, so a vector of handles is treated like a handle,
    // and one without items counts as empty.
    const FieldType* type = field.Type->Item() ? field.Type->Item() : field.Type;
    const ClassInfo* target = type->Target() ? Classes::Find(*type->Target()) : nullptr;
    const bool isAsset = target && target->IsA(typeid(Lumen::Asset));
    // Passes over references to assets, and types that refer to nothing. A house without Colours
    // is therefore not told, and neither is its Height.
    if (isAsset || (!type->Target() && !RefersToSomething(type->Record()))) return;
    ReferenceCount references;
    field.Type->Copy(field.Type->Make().get(), field.Address(owner), references);
    if (references.Count == 0) empty.push_back(info.Name + "." + std::string(field.Name));
  });
  return empty;
}

// ---- Parts

TEST_F(ContentTest, PartsAddToTheirWhole) {
  // Main's parts are added by the order of their paths, Clubs before Shop, which gives the States
  // 1, 2, 3, 5. Exits is new to the whole and is taken over; for Mode the whole's 1 stays and
  // Shop's 2 is told. Picture.v2.png has a second dot as well, but is no asset and stays, so two
  // files are left.
  files = {{"Main.asset", R"({"class": "Graph", "States": [1], "Mode": 1})"},
           {"Main.Clubs.asset", R"({"class": "Graph", "States": [2, 3], "Exits": [4]})"},
           {"Main.Shop.asset", R"({"class": "Graph", "States": [5], "Mode": 2})"},
           {"Other.Shop.asset", "{}"},
           {"Picture.v2.png", ""}};
  MergeParts(files);
  EXPECT_THAT(files, SizeIs(2));
  EXPECT_EQ(files["Main.asset"], R"({"class":"Graph","States":[1,2,3,5],"Mode":1,"Exits":[4]})");
  EXPECT_THAT(log, ElementsAre("Main.Shop.asset: Mode differs from the whole's",
                               "Other.Shop.asset: there is no Other.asset that it could add to"));
}

// ---- Pictures

TEST_F(ContentTest, PicturesAreDrawnOnce) {
  const std::string dot = R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="6"/>)";
  // Two drawings have the same content and the same name in different folders, and each must get
  // its own picture. The third breaks off, and is expected to leave neither a drawing nor a
  // picture behind.
  const ContentFiles drawings = {
      {"Assets/Dot.svg", dot}, {"Assets/Copy/Dot.svg", dot}, {"Assets/Torn.svg", "<svg"}};
  const auto drawn = folders.Root() / "drawn";
  files = drawings;
  DrawPictures(files, drawn);
  EXPECT_THAT(files, ElementsAre(Key("Assets/Copy/Dot.png"), Key("Assets/Dot.png")));
  EXPECT_EQ(Lumen::Texture::FromBytes(files["Assets/Dot.png"])->Height(), 6);
  EXPECT_THAT(log, ElementsAre("Assets/Torn.svg: it can't be drawn"));

  // Overwrites what the first run has stored. "kept" is no picture, so when it turns up after the
  // second run it can only have come from this folder and not from drawing again.
  for (const auto& file : std::filesystem::directory_iterator(drawn)) Lumen::Files::Write(file, "kept");
  files = drawings;
  // The drawing beside it would become a file of this very name, which has to be told.
  files["Assets/Dot.png"] = "an old one";
  DrawPictures(files, drawn);
  EXPECT_EQ(files["Assets/Copy/Dot.png"], "kept");
  EXPECT_EQ(log.back(), "Assets/Dot.svg: there is a Assets/Dot.png as well");
}

// ---- Parts of the theme

TEST_F(ContentTest, TemplatesLieOverPartsOfTheTheme) {
  // Gate is made from Wall, the house lays its own values over Gate, and Maze holds itself. Shed
  // and Barn each have a misspelt name, one of a part and one of a value.
  files = {{"Theme.json", R"({"Values": {"red": "#FF0000", "wide": 9}, "Parts": {
    "Wall": {"components": [{"class": "Paint", "Color": "$red", "Coats": 2}, {"class": "Bell", "Rings": "$path"}],
             "children": [{"name": "Window", "components": [{"class": "Glass", "Width": 1, "Height": 2}]}]},
    "Gate": {"part": "Wall", "components": [{"Coats": 3, "class": "Paint"}]},
    "Maze": {"children": [{"name": "Way", "part": "Maze"}]}}})"},
           {"House.prefab", R"({"name": "House", "layer": 5, "children": [
    {"name": "Front", "part": "Gate", "active": false,
     "components": [{"class": "Paint", "Color": "blue"}, {"class": "Lock"}],
     "children": [{"name": "Window", "components": [{"class": "Glass", "Width": "$wide"}]}, {"name": "Door"}]}]})"},
           {"Shed.prefab", R"({"name": "Shed", "children": [{"name": "Roof", "part": "Rof"}]})"},
           {"Barn.prefab", R"({"name": "Barn", "components": [{"class": "Paint", "Color": "$rde"}]})"},
           {"Garden.prefab", R"({"name": "Garden", "part": "Maze"})"}};
  CompleteTemplates(files);
  // Components of the same class are merged field by field, and the outer one wins: Color is the
  // house's blue over Wall's red, Coats is Gate's 3 over Wall's 2. The Window is matched by its
  // name, so Glass gets 9 from $wide and keeps its Height of 2. $path has become the place of the
  // object that uses the part, #Front. Lock and Door, which the part doesn't have, follow what it
  // has.
  EXPECT_EQ(KeptJson::Parse(files["House.prefab"])->Compact(),
            R"({"name":"House","layer":5,"children":[{"name":"Front","active":false,)"
            R"("components":[{"class":"Paint","Color":"blue","Coats":3},{"class":"Bell","Rings":"#Front"},)"
            R"({"class":"Lock"}],"children":[)"
            R"({"name":"Window","components":[{"class":"Glass","Width":9,"Height":2}]},{"name":"Door"}]}]})");
  // The lines follow the sorted paths of the map, not the order in which the files are written
  // above.
  EXPECT_THAT(log, ElementsAre("Barn.prefab: Barn: there is no value rde",
                               "Garden.prefab: Way: the part Maze holds itself",
                               "Shed.prefab: Roof: there is no part Rof"));
}

// ---- Drafts

TEST_F(ContentTest, ADraftStandsForEveryField) {
  // The only asset of the class Paints here, so Colours has something to refer to; its file's name
  // is asked for below.
  files["Assets/Paints/Warm.asset"] = R"({"class": "Paints"})";
  files["Assets/View_House.prefab.asset"] = "{}";
  // Says what BackEntry stands for, asks for five windows, and asks for a template of the house at
  // a path of its own. Lamps has no note and is expected to get three items.
  Note(R"("HouseProperties.BackEntry": "DoorProperties", "HouseProperties.Windows": 5)",
       R"("Assets/View_House.prefab")");
  AddDrafts(files);
  Open();

  const auto screen = Lumen::Instantiate(Find("Assets/View_House.prefab"));
  const auto house = screen->Get<HouseProperties>();
  // Checks the fields in general; the lines below then check that the right things have been
  // referred to.
  EXPECT_THAT(EmptyReferencesOf(*house), IsEmpty());
  EXPECT_EQ(house->Sign->Owner().Parent()->Name(), "the rows") << "The porch has a sign of its own";
  EXPECT_NE(house->Porch.Sign, house->Sign);
  EXPECT_THAT(house->Windows, SizeIs(5));
  EXPECT_THAT(house->Lamps, SizeIs(3));
  // A field for a template refers to the original in the bundle, not to a copy within the house.
  EXPECT_EQ(house->DoorPrefab, Find("Assets/AppAssets/Drafts/Door.prefab")->Original());
  EXPECT_EQ(house->BackEntry, house->DoorPrefab);
  EXPECT_EQ(house->FrontDoor->BellText->Owner().Parent(), &house->FrontDoor->BellButton->Owner());
  EXPECT_EQ(house->Colours->Name(), "Warm");
  EXPECT_EQ(house->Height, 8);
  EXPECT_THAT(log, IsEmpty());
}

// A template that already has the holder takes the place of the draft: Popup_Door.prefab has
// DoorProperties, so no Drafts/Door.prefab is made and the designed file stays as it was, to the
// letter.
TEST_F(ContentTest, DesignedTemplatesNeedNoDraft) {
  const std::string designed = R"({"name": "Door", "components": [{"class": "DoorProperties"}]})";
  files["Assets/Popup_Door.prefab"] = designed;
  // The second path is misspelt. The part behind the underscore, with Properties added, gives the
  // holder that is looked for, hence DoroProperties in the message.
  files["Assets/Graph.asset"] =
      R"({"class": "Graph", "Paths": ["Assets/Popup_Door.prefab", "Assets/Popup_Doro.prefab"]})";
  // Two different mistakes: the house has no field Chimney, whereas Cellar is a field but
  // RatProperties is no class that could fill it.
  Note(R"("HouseProperties.Chimney": 2, "HouseProperties.Cellar": "RatProperties")");
  AddDrafts(files);
  EXPECT_EQ(files["Assets/Popup_Door.prefab"], designed);
  EXPECT_FALSE(files.contains("Assets/AppAssets/Drafts/Door.prefab"));
  EXPECT_THAT(
      log, ElementsAre(
               "Drafts.json: HouseProperties.Chimney: there is no such field",
               "Drafts.json: HouseProperties.Cellar: there is no widget, holder or animation RatProperties",
               "Assets/Graph.asset: there is neither Assets/Popup_Doro.prefab nor a holder "
               "DoroProperties"));
}

// Graphs know a screen by its template's name.
TEST_F(ContentTest, ADesignStartsWithTheNameOfItsTemplate) {
  // No graph refers to a door yet, so the name is that of the holder without Properties. Once a
  // graph names Popup_Door.prefab, the design has to bear that name.
  EXPECT_THAT(DraftOf("DoorProperties", files), StartsWith(R"({"name": "Door",)"));
  files["Assets/Graph.asset"] = R"({"class": "Graph", "Path": "Assets/Popup_Door.prefab"})";
  EXPECT_THAT(DraftOf("DoorProperties", files), StartsWith(R"({"name": "Popup_Door",)"));
}

// Shows a template as it is in the app, but alone.
void SavePicture(const Ref<Lumen::Template>& original, const std::filesystem::path& path) {
  // Two thirds of the reference resolution in both directions, so all is shown smaller but in the
  // same proportions.
  Lumen::Screen::Open(1280, 720, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
  if (original->Original()->Get<Lumen::Layout>()) {  // a part of other screens, as large as it likes
    const auto layout = canvas->Add<Lumen::ColumnLayout>();
    layout->SetChildWidth(Lumen::ChildSize::Preferred);
    layout->SetAlignment(Lumen::Alignment::MiddleCenter);
  }
  Lumen::Instantiate(original, canvas);
  // Half a second in five steps, which gives layouts and opening animations time before the
  // picture is taken.
  for (int i = 0; i < 5; ++i) Lumen::World::Step(0.1);
  Lumen::Screen::Capture()->SavePng(path);
  // The canvas would otherwise stay in the world and be there for the next picture as well.
  canvas->Destroy();
}

// With PICTURES=folder in the environment, also writes what they look like.
TEST_F(ContentTest, EveryHolderHasATemplateThatWorks) {
  // Null when the variable isn't set; the templates are then checked without writing pictures.
  const char* pictures = std::getenv("PICTURES");
  if (pictures) std::filesystem::create_directories(pictures);
  OpenAllDrafts();
  std::set<std::string> holders;
  for (const auto& [path, contents] : files) {
    if (!path.ends_with(".prefab") || path.starts_with("Resources/Scenes/")) continue;
    const auto instance = Lumen::Instantiate(Find(path));
    const auto shown = instance->Get<PrefabBehaviour>();
    // The holder on the root gives the picture its name. A template without one is checked like
    // the others, but no picture of it is saved.
    const std::string name = shown ? Classes::Of(*shown)->Name : "";
    // Collected over all the templates; the loop at the end asks whether each class of holder has
    // turned up here.
    for (const auto& holder : instance->GetAll<PrefabBehaviour>()) holders.insert(Classes::Of(*holder)->Name);
    BehaviourFactorySingleton::Instance().AddBehaviours(instance);
    for (const auto& holder : instance->GetAllBelow<PrefabBehaviour>()) {
      EXPECT_THAT(EmptyReferencesOf(*holder), IsEmpty()) << path;
      // A holder needs a view and a presenter just when some class of view names it as its holder;
      // one that is merely a part of other screens passes without them.
      for (const ClassInfo* view : Classes::All()) {
        if (view->Holder != Classes::Of(*holder)->Type) continue;
        EXPECT_TRUE(holder->Owner().Get<IViewBehaviour>()) << path;
        EXPECT_TRUE(holder->Owner().Get<IPresenterBehaviour>()) << path;
      }
    }
    for (const auto& animation : instance->GetAllBelow<AnimationBehaviour>(Lumen::Object::Search::All)) {
      EXPECT_TRUE(animation->Animator && animation->Animator->Graph) << path;
    }
    instance->Destroy();
    if (pictures && !name.empty()) SavePicture(Find(path), std::filesystem::path(pictures) / (name + ".png"));
  }
  // The question the other way round: the loop above finds templates that don't work, this one
  // finds holders without a template. The classes declared in these tests are among those
  // described, so the door and the house need drafts too.
  for (const ClassInfo* holder : Classes::All()) {
    if (!IsHolder(*holder) || !holder->IsA(typeid(PrefabBehaviour))) continue;
    EXPECT_TRUE(holders.contains(holder->Name)) << holder->Name;
  }
  EXPECT_THAT(log, IsEmpty());
}

// ---- Drafts that are played with

class DraftTest : public ContentTest {
 protected:
  // The fixture is made anew for each test, so each packs and opens the whole content again and
  // may change what it shows without touching the next test.
  DraftTest() {
    OpenAllDrafts();
    Lumen::Screen::Open(640, 360, false);  // a third of the size that drafts are made for
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
    canvas->Add<Lumen::EventSystem>();
  }

  // Looks in the folder of drafts, so a designed template has to be instantiated by its full path
  // instead. It doesn't step the world.
  template <class Holder>
  Lumen::Handle<Holder> Show(const std::string& name, const Lumen::Handle<Lumen::Object>& parent) {
    return Lumen::Instantiate(Find("Assets/AppAssets/Drafts/" + name + ".prefab"), parent)->Get<Holder>();
  }
  // The step gives the layout a chance to set sizes and places before a test measures or taps.
  template <class Holder>
  Lumen::Handle<Holder> Show(const std::string& name) {
    const auto holder = Show<Holder>(name, canvas);
    Lumen::World::Step(.02);
    return holder;
  }

  // How far the first row has gone when a finger has dragged the list.
  Lumen::Vector2 Drag(const Lumen::Handle<Lumen::Object>& list, Lumen::Vector2 way) {
    // Callers have just added the rows; they need their places before the first one is measured.
    Lumen::World::Step(.02);
    const auto row = list->ChildAt(0);
    const Lumen::Vector2 before = Lumen::TestFinger::MiddleOf(row);
    finger.Down(list->Parent());
    // This stretch isn't part of the result, although the row was measured before it: for a way of
    // 60 the callers expect the row to have moved by 60, not 80.
    finger.MoveBy({20, 20});  // the drag begins
    finger.MoveBy(way);
    // Measured while the finger is still down, so that nothing the list does after being let go is
    // counted.
    const Lumen::Vector2 moved = Lumen::TestFinger::MiddleOf(row) - before;
    finger.Up();
    return moved;
  }

  const Lumen::Handle<Lumen::Object> canvas = Lumen::Object::Make("Canvas");
  Lumen::TestFinger finger;
};

TEST_F(DraftTest, ListsThatCodeFillsCanBeScrolled) {
  const auto missions = Show<Prefabs::Views::MissionsProperties>("Missions");
  const auto list = &missions->MissionListContentTransform->Owner();
  // Ten rows are to make the list longer than the area that shows it, or there would be nothing to
  // scroll.
  for (int i = 0; i < 10; ++i) Lumen::Instantiate(missions->MissionListItem, list);
  EXPECT_NEAR(Drag(list, {0, 60}).Y, 60, .1);
  // Takes the first screen off the canvas, so that it isn't in the finger's way on the second.
  missions->Owner().Destroy();

  const auto lobby = Lumen::Instantiate(Find("Assets/AppAssets/Prefabs/View_GameScroller.prefab"), canvas)
                         ->Get<Prefabs::Views::GameScrollerProperties>();
  const auto strip = &lobby->ScrollerContent->Owner();
  // Taken before there are tiles: they must not make the strip higher, and a tall tile must fill
  // its height exactly.
  const float height = lobby->ScrollerContent->Rect().Height;
  for (int i = 0; i < 10; ++i) {
    const auto tile = Lumen::Instantiate(lobby->GameTilePrefab, strip);
    tile->Get<Prefabs::Components::GameTileProperties>()->Sizer->Resize(TileSize::Tall);
  }
  EXPECT_NEAR(Drag(strip, {-60, 0}).X, -60, .1);
  EXPECT_EQ(lobby->ScrollerContent->Rect().Height, height);
  EXPECT_EQ(strip->ChildAt(0)->Rectangle().Rect().Height, height);
}

TEST_F(DraftTest, CodeFindsItsHolderOnTheRowsThatItCopies) {
  const auto invitation = Show<Prefabs::Views::InviteUserProperties>("InviteUser");
  const auto user =
      Lumen::Instantiate(invitation->UserListItem, &invitation->UserListContentTransform->Owner());
  // Asks the copied row itself for the holder, as a row that has it on some child would be of no
  // use to code that copies rows.
  EXPECT_TRUE(user->Get<Prefabs::MemberItemProperties>());
}

TEST_F(DraftTest, WhatAFrameAlreadyHasStandsThereOnce) {
  const auto draft = Find("Assets/AppAssets/Drafts/CounterServiceView.prefab");
  const auto panel = draft->Original();
  // The frame's title brings a button of this name. The field has to refer to that one, and the
  // count below shows that the draft hasn't added a second.
  const auto& field = panel->Get<CounterServiceView>()->_showOrHideButton;
  EXPECT_EQ(&field->Owner(), panel->Find("Title/_showOrHideButton"));
  std::size_t count = 0;
  for (const auto& button : panel->GetAllBelow<Lumen::Button>(Lumen::Object::Search::All)) {
    count += button->Owner().Name() == "_showOrHideButton";
  }
  EXPECT_EQ(count, 1);
}

TEST_F(DraftTest, WheelsTurnWithSegmentsThatCodeHasMade) {
  // Two designed wheels, each with a wedge that suits it; the test does what the app's code does
  // when it fills them.
  for (const auto& [name, wedge] : {std::pair{"Popup_MultiTierVariant", "Wedge_Violet"},
                                    {"Popup_DailyWheel", "DailyWheel_SegmentViolet"}}) {
    const auto make = [this](std::string_view prefab, const auto& parent) {
      return Lumen::Instantiate(Find(Format("Assets/AppAssets/Prefabs/{0}.prefab", prefab)), parent);
    };
    const auto popup = make(name, canvas);
    const auto wheel = popup->GetBelow<UIWheel>();
    // 75 steps of .02 make 1.5 seconds.
    for (int i = 0; i < 75; ++i) Lumen::World::Step(.02);  // until it has come in
    int hits = 0;
    int landed = 0;
    wheel->OnWheelPointerHit.Add([&] { ++hits; });
    wheel->OnWheelLanded.Add([&] { ++landed; });
    // The wheel is cleared first, so that the 16 wedges made here are the ones that turn.
    wheel->Empty();
    const auto segments = &wheel->ContainerSegments->Owner();
    for (int i = 0; i < 16; ++i) {
      make(wedge, segments)->Get<Prefabs::Components::WheelSegmentProperties>()->AmountText->SetText("25K");
    }
    wheel->Spin(3);
    // Ends with the landing, or after 600 steps, which are 12 seconds, so that a wheel that
    // doesn't stop fails the check below and doesn't hang the test.
    for (int i = 0; i < 600 && landed == 0; ++i) Lumen::World::Step(.02);
    EXPECT_EQ(landed, 1) << name;
    // There are 16 segments, so if each meets the pointer once in a turn, more than 16 hits take
    // more than one full turn.
    EXPECT_GT(hits, 16) << name;
    EXPECT_TRUE(segments->ChildAt(15)->Get<Lumen::Animator>()->Enabled()) << name;
    popup->Destroy();
  }
}

TEST_F(DraftTest, PopupsAreAsLargeAsWhatTheyHoldAndClose) {
  const auto popup = Show<Prefabs::Views::ClubDemotedProperties>("ClubDemoted");
  const auto panel = popup->ClubDemotedMessage->Owner().Parent();
  const auto size = [&] { return panel->Rectangle().Rect().Size(); };
  const Lumen::Vector2 small = size();
  // Sizes are in units of the reference resolution, so the limits are half of 1920 and two thirds
  // of 1080. The finger's places are in pixels of the 640 by 360 screen, whose middle is 320, 180.
  EXPECT_LT(small.X, 960);
  EXPECT_LT(small.Y, 720);
  EXPECT_EQ(Lumen::TestFinger::MiddleOf(panel), Lumen::Vector2(320, 180));
  // A text of 400 words has to wrap: the panel gets higher by more than 100, but not as wide as
  // the screen.
  popup->ClubDemotedMessage->SetText(Replace(std::string(400, '.'), ".", "more "));
  Lumen::World::Step(.02);
  EXPECT_GT(size().Y, small.Y + 100);
  EXPECT_LT(size().X, 1920);

  int closed = 0;
  // Counts both ways of closing. The tap gives the first click and the back key the second, so the
  // key has to go through the same button.
  popup->CloseButton->Clicked.Add([&] { ++closed; });
  finger.Tap(&popup->CloseButton->Owner());
  const auto backKey = popup->Owner().GetBelow<IBackKeyPressedHandler>();
  EXPECT_LT(backKey->Priority(), 0) << "The screen behind it would be asked first";
  EXPECT_TRUE(backKey->BackKeyPressed());
  EXPECT_EQ(closed, 2);
}

TEST_F(DraftTest, CardsGoWhenTheyAreTappedAndByThemselves) {
  for (const bool isTapped : {true, false}) {
    const auto card = Lumen::Instantiate(Find("Assets/AppAssets/Prefabs/Card_LevelUp.prefab"), canvas);
    Lumen::World::Step(.5);
    EXPECT_TRUE(card);
    if (isTapped) finger.Tap(card->Find("Button"));
    // A tapped card has to be gone with the very next step, an untapped one after 5 more seconds.
    // The handle turns false when its object has been destroyed, which is what is asked below.
    Lumen::World::Step(isTapped ? .02 : 5);
    EXPECT_FALSE(card) << "tapped: " << isTapped;
  }
}

TEST_F(DraftTest, EachTabOfTheCollectionsHasAPage) {
  const auto collections = Show<Prefabs::Views::CollectionsProperties>("Collections");
  for (const auto& page : {collections->AvatarsParent, collections->CharmsParent}) {
    // Both pages are checked after each choice, so the second round also shows that the page
    // chosen first is hidden again.
    collections->CollectionActiveViewSelector->SelectViewGameObject(page);
    EXPECT_EQ(collections->AvatarsParent->Active(), page == collections->AvatarsParent);
    EXPECT_EQ(collections->CharmsParent->Active(), page == collections->CharmsParent);
  }
}

TEST_F(DraftTest, ACampaignsCoinsHoldNobodyUpForLong) {
  // Short and long frames, 50 and 10 to the second. The end has to come within about 2 seconds and
  // be told exactly once with either, so it may not depend on how many frames there are.
  for (const double frame : {.02, .1}) {
    const auto popup =
        Lumen::Instantiate(Find("Assets/AppAssets/Prefabs/Popup_LiveOpsCoinsTarget.prefab"), canvas);
    const auto coins = popup->GetBelow<ParticleAttractor>();
    int arrived = 0;
    coins->AttractionCompleted.Add([&] { ++arrived; });
    EXPECT_TRUE(coins->Play());
    for (double time = 0; time < 2; time += frame) Lumen::World::Step(frame);
    EXPECT_EQ(arrived, 1) << "frames of " << frame;
    popup->Destroy();
  }
}

// ---- Checks

TEST_F(ContentTest, CallsNeedAMethodThatTakesTheirArgument) {
  // Three calls on one button: the first is right, the second hands a word to a method that takes
  // a number, and the third goes to Sign, where no component has a Knock. The log therefore begins
  // with index 1. The template lists no presenter, so the first call is right only because
  // CheckContent adds behaviours before it looks at calls.
  files["Assets/Popup_Door.prefab"] = R"({"name": "Popup_Door", "components": [{"class": "DoorProperties"}],
    "children": [
      {"name": "Sign", "components": [{"class": "Lumen.Label"}]},
      {"name": "BellButton", "components": [{"class": "Lumen.Button", "Clicked": [
         {"object": "#", "method": "Knock", "argument": 3},
         {"object": "#", "method": "Knock", "argument": "hard"},
         {"object": "#Sign", "method": "Knock"}]}],
       "children": [{"name": "BellText", "components": [{"class": "Lumen.Label"}]}]}]})";
  CheckContent(MakeBundles(files));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Popup_Door/BellButton, Lumen.Button.Clicked[1]: "),
                               "assets/popup_door.prefab: Popup_Door/BellButton, Lumen.Button.Clicked[2]: no "
                               "component of Sign has the method Knock"));
}

// A state that shows the door, and another one.
std::string GraphWith(const std::string& transition, const std::string& layer = "Screen") {
  // The transition's text is put in as the last members of Enter, so it comes without braces
  // around it. Outside shows View_Door.prefab, and its component's name in a trigger has to be
  // that of the template.
  return R"({"class": "StateMachineInfo", "States": [
    {"name": "Outside", "StateConfiguration": {"Layer": ")" +
         layer + R"(",
      "AssetReferences": [{"AssetPath": "Assets/View_Door.prefab"}]}},
    {"name": "Inside", "StateConfiguration": {}}],
    "Transitions": [{"name": "Enter", "From": "#Outside", "To": "#Inside", )" +
         transition + "}]}";
}

TEST_F(ContentTest, GraphsNeedNotSayWhatATriggerHandsOver) {
  // Leaves out the trigger's Type. CompleteGraphs has to find it from the presenter's field:
  // Answered is a Trigger of std::string, which graphs call System.String.
  files["Assets/Graph.asset"] = GraphWith(
      R"("TriggerInfo": {"Name": "Answered", "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})");
  CompleteGraphs(files);
  // No file has View_Door.prefab, so the draft that the graph asks for is made here; without it
  // the state would have nothing to show.
  AddDrafts(files);
  Open();
  const auto graph =
      dynamic_pointer_cast<StateMachineInfo>(Lumen::Bundle::Find("Assets/Graph.asset", typeid(Lumen::Asset)));
  EXPECT_EQ(graph->Transitions.front()->TriggerInfo.Type, "System.String");

  CheckContent(MakeBundles(files));
  // The door has two triggers and the state Outside has one transition, for Answered. Opened is
  // left over, which is a warning and no error.
  EXPECT_THAT(log,
              ElementsAre("Warning: nothing happens when DoorPresenter fires Opened in the state Outside"));
}

TEST_F(ContentTest, ATriggerMayLeadNowhereForAReason) {
  files["Assets/Graph.asset"] = GraphWith(
      R"("TriggerInfo": {"Name": "Answered", "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})");
  // Opened leads nowhere, so its excuse silences the warning. Answered has the transition Enter,
  // so its excuse is out of place and gets told itself.
  files["Triggers.json"] =
      R"({"Nobody knocks": ["Outside: DoorPresenter.Opened", "Outside: DoorPresenter.Answered"]})";
  CompleteGraphs(files);
  AddDrafts(files);
  // The files are handed over as well, because the excuses are among the notes.
  CheckContent(MakeBundles(files), files);
  EXPECT_THAT(log, ElementsAre("Warning: Triggers.json excuses Outside: DoorPresenter.Answered, which leads "
                               "somewhere"));
}

TEST_F(ContentTest, EachLanguageNeedsAllTexts) {
  const std::string folder = "Assets/AppAssets/Localisation/";
  // The settings name two languages. HELLO is in both and BYE just in English, so one line is
  // expected, which begins with the file that lacks the text.
  files[folder + "Settings/LocaleSettings.asset"] =
      R"({"class": "LocaleSettingsModel", "SupportedLanguages": ["English", "French"]})";
  files[folder + "Data/English/locale.asset"] =
      R"({"class": "LocaleDataModel", "Data": [{"Key": "HELLO", "Value": "Hello"}, {"Key": "BYE", "Value": "Bye"}]})";
  files[folder + "Data/French/locale.asset"] =
      R"({"class": "LocaleDataModel", "Data": [{"Key": "HELLO", "Value": "Bonjour"}]})";
  CheckContent(MakeBundles(files));
  EXPECT_THAT(log, ElementsAre("Assets/AppAssets/Localisation/Data/French/locale.asset: BYE is only in "
                               "Assets/AppAssets/Localisation/Data/English/locale.asset"));
}

TEST_F(ContentTest, LevelLinesNeedAGradientThatTheyDoNotStretch) {
  // The stroke stands on the group, so a shape inherits the gradient unless it has a stroke of its
  // own. The units go into the tag of the gradient.
  const auto drawn = [](const std::string& shape, const std::string& units = "") {
    return "<svg xmlns='http://www.w3.org/2000/svg'><g stroke='url(#gold)'>" + shape +
           "</g><linearGradient id='gold' " + units + "/></svg>";
  };
  // The box around each of these has no width or no height. In "v-3.5.5" there are two numbers,
  // -3.5 and .5, both upright; in the third path the numbers after the first pair are a line too,
  // and all heights are 2; the line without y1 and y2 has 0 for both.
  const char* lost[] = {R"(<path d="M0 40H369"/>)", R"(<path d="M4,5 v-3.5.5"/>)",
                        R"(<path d="M1 2 7 2L.5 2Z"/>)", R"(<line x2="9"/>)",
                        R"(<polyline points="3,1 3,8"/>)"};
  // Each of these is drawn. Two level lines at 40 and 50 in one path share a box 10 high, the
  // corner and the curve have both extents, y2 of 1 gives the line a height, the red stroke
  // replaces the gradient, and the rectangle has an area.
  const char* seen[] = {R"(<path d="M0 40H369M0 50H369"/>)", R"(<path d="M0 40h5v5"/>)",
                        R"(<path d="M0 0C1 1 2 2 3 0"/>)",   R"(<path stroke="red" d="M0 40H369"/>)",
                        R"(<line x2="9" y2="1"/>)",          R"(<rect width="5" height="5"/>)"};
  for (const char* shape : lost) {
    log.clear();
    CheckLines({{"Assets/Hall.svg", drawn(shape)}});
    // The message writes the shape as a path, so it begins with M for the line and the polyline as
    // well.
    EXPECT_THAT(log, ElementsAre(testing::StartsWith("Assets/Hall.svg: the line M"))) << shape;
    log.clear();
    // In user space the gradient is laid out in the coordinates of the drawing and not over the
    // box of the shape, so the same shapes no longer lose their stroke.
    CheckLines({{"Assets/Hall.svg", drawn(shape, R"(gradientUnits="userSpaceOnUse")")}});
    EXPECT_THAT(log, testing::IsEmpty()) << shape;
  }
  for (const char* shape : seen) CheckLines({{"Assets/Hall.svg", drawn(shape)}});
  EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(ContentTest, WrongGraphsAreToldByFileAndState) {
  // One mistake in each graph: a trigger that the presenter doesn't have, a template's name
  // without its View_, a Type that doesn't fit a trigger without a value, an unknown class of
  // transition and an unknown layer.
  const struct {
    std::string Graph;
    std::string Message;
  } cases[] = {
      {GraphWith(
           R"("TriggerInfo": {"Name": "Closed", "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})"),
       "Enter, TransitionInfo.TriggerInfo: Outside shows no View_Door with a DoorPresenter that has the "
       "trigger Closed"},
      {GraphWith(
           R"("TriggerInfo": {"Name": "Opened", "Component": {"Name": "Door", "Type": "DoorPresenter"}})"),
       "Enter, TransitionInfo.TriggerInfo: Outside shows no Door with a DoorPresenter that has the trigger "
       "Opened"},
      {GraphWith(R"("TriggerInfo": {"Name": "Opened", "Type": "System.String",
                    "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})"),
       "Enter, TransitionInfo.TriggerInfo.Type: Opened hands over System.Void"},
      {GraphWith(R"("TransitionType": "Jump",
                    "TriggerInfo": {"Name": "Opened", "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})"),
       "Enter, TransitionInfo.TransitionType: there is no class Jump"},
      {GraphWith(
           R"("TriggerInfo": {"Name": "Opened", "Component": {"Name": "View_Door", "Type": "DoorPresenter"}})",
           "Overlay"),
       "Outside, StateInfo.Layer: there is no layer Overlay"},
  };
  for (const auto& wrong : cases) {
    // Each case works on a copy, so that neither its graph nor the drafts made for it reach the
    // next one.
    ContentFiles all = files;
    all["Assets/Graph.asset"] = wrong.Graph;
    CompleteGraphs(all);
    AddDrafts(all);
    log.clear();
    CheckContent(MakeBundles(all));
    // Triggers without a transition give warnings here too, as Answered has none in any case. They
    // are taken out, so that the one error is left to compare.
    std::erase_if(log, [](const std::string& line) { return line.starts_with("Warning: "); });
    EXPECT_THAT(log, ElementsAre("assets/graph.asset: " + wrong.Message));
  }
}

// ---- All of it

TEST_F(ContentTest, ScenesBringWhatTheyReferTo) {
  // A chain: the scene refers to Graph, Graph to Inner as a state machine within it, and Inner to
  // the door as something that a state shows.
  files["Assets/Box.png"] = files["Assets/Box.json"] = files["Assets/View_Door.prefab"] = "";
  files["Assets/Inner.asset"] = R"({"States": [{"AssetPath": "Assets/View_Door.prefab"}]})";
  files["Assets/Graph.asset"] = R"({"SubStates": [{"StateMachine": "Assets/Inner.asset"}]})";
  files["Resources/Scenes/Street.prefab"] = R"({"children": [{"name": "Houses", "components": [
      {"Graph": "Assets/Graph.asset", "First": "Assets/Graph.asset#Outside", "Picture": "Assets/Box.png"}]}]})";
  const auto resources = Lumen::Bundle::FromBytes(MakeBundles(files)["resources"]);
  // The graphs come along through both links, and Box.json comes with the picture of the same
  // name, though the scene doesn't mention it. The door's template stays out, although Inner names
  // its path. "#Outside" refers into a graph that is there already and adds nothing.
  EXPECT_THAT(resources->Paths(), ElementsAre("assets/box.json", "assets/box.png", "assets/graph.asset",
                                              "assets/inner.asset", "resources/scenes/street.prefab"));
}

TEST_F(ContentTest, OneMistakeStopsThePacking) {
  const auto content = folders.Root() / "content";
  const auto packaged = folders.Root() / "packaged";
  create_directories(content / "Assets/AppAssets/Embedded/Textures");
  create_directories(content / "Resources");
  // PackContent reads a folder, so the content that was prepared in memory is written out first.
  for (const auto& [path, contents] : files) {
    create_directories((content / path).parent_path());
    Lumen::Files::Write(content / path, contents);
  }
  Lumen::Files::Write(content / "config.json", R"({"environment": "uat"})");
  // The three fail at different points: JSON that breaks off, a field that Paints doesn't have,
  // and a value that Validate would change. Each overwrites the same file, so there is one mistake
  // at a time.
  for (const char* wrong : {R"({"class": "Paints", "Gloss": )", R"({"class": "Paints", "Colour": 1})",
                            R"({"class": "Paints", "Gloss": true})"}) {
    Lumen::Files::Write(content / "Resources/Warm.asset", wrong);
    EXPECT_FALSE(PackContent(content, packaged)) << wrong;
    // Nothing may have been written, not even the folder, so a failed run can't leave half a
    // package behind.
    EXPECT_FALSE(exists(packaged));
  }
  // The log isn't cleared between the rounds, so it has one line for each of them, in their order.
  EXPECT_THAT(
      log,
      ElementsAre(HasSubstr("Resources/Warm.asset: "),
                  "resources/warm.asset: Warm, Paints.Colour: there is no such field",
                  "resources/warm.asset: Warm, Paints.Gloss: with the other values it can only be False"));

  // With Varnish set, Validate leaves Gloss as it is. The file is right now, and nothing else has
  // changed, so the packing goes through.
  Lumen::Files::Write(content / "Resources/Warm.asset",
                      R"({"class": "Paints", "Gloss": true, "Varnish": true})");
  EXPECT_TRUE(PackContent(content, packaged));
  EXPECT_EQ(Lumen::Files::Read(packaged / "config.json"), R"({"environment": "uat"})");
  // What lies under Resources is asked for without its ending, while the draft in the main bundle
  // is asked for by its full path.
  EXPECT_TRUE(Lumen::Bundle::Open(packaged / "resources")->Contains("Resources/Warm"));
  EXPECT_TRUE(Lumen::Bundle::Open(packaged / "EmbeddedBundles/main")
                  ->Contains("Assets/AppAssets/Drafts/Door.prefab"));
}

}  // namespace
}  // namespace Veltro
