/*
 * Runs a whole machine over small screens and checks the order of what happens to them. Screens,
 * templates and the listeners that Start adds all write into one static diary, and Read hands it
 * over and empties it; so a test often reads once to drop the start, then acts and reads again.
 * Templates come at once or, when Late, on Deliver, which lets a test act while a state is still
 * loading. Actions in Screen::act break into a transition at a chosen line of the diary.
 */
#include "framework/statemachine/StateMachine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Text.h"
#include "framework/statemachine/BasePresenter.h"
#include "framework/statemachine/CanvasManager.h"
#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/ITransition.h"
#include "framework/statemachine/PrefabObject.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// Writes down what the machine asks of it, and then does what the test has put there: act["Lobby enters"].
class Screen : public BasePresenter, public IStateComponentWithStartState {
 public:
  // Static, because the screens are made by class name and a test has no chance to hand them
  // anything.
  static inline std::vector<std::string> diary;
  static inline std::map<std::string, std::function<void()>> act;
  static std::vector<std::string> Read() { return std::exchange(diary, {}); }

  Trigger<> Next;
  Trigger<int> Chosen;

  void Initialize() override { Note("is new"); }
  void OnEnterState() override { Note("enters"); }
  void OnStartState() override { Note("starts"); }
  void OnExitState() override { Note("leaves"); }
  void Dispose() override { Note("ends"); }

 protected:
  void Note(const std::string& what) {
    // The line is written before the action runs, so what the action causes stands after it.
    diary.push_back(Name() + " " + what);
    // The action is taken out before it runs, so it happens once, even if it leads to the same
    // moment again. A restart from "Lobby enters" would otherwise never end.
    if (const auto now = act.extract(diary.back())) now.mapped()();
  }
};
// The triggers are described by name, since a way in the graph names them as text, such as "Next".
DESCRIBE(Screen, (BasePresenter), (Next, Chosen))

class Sleeper : public Screen {
  void WhenEnabled() override { Note("wakes"); }
};
DESCRIBE(Sleeper, (Screen), ())

class Shop : public Screen,
             public IStateComponentWithPayload<int>,
             public IStateComponentWithMessageBus,
             public ITransitionComponent {
 public:
  void SetPayload(const int& payload) override { Note("gets " + std::to_string(payload)); }
  void SetMessageBus(const Ref<IMessageBus>& bus) override { Note(bus ? "gets the bus" : "gets no bus"); }
};
DESCRIBE(Shop, (Screen), ())

class Preloader : public Screen, public IStateComponentWithManualControl {
 public:
  void SetLoadTokens(const Ref<IBundlesLoadTokenReader>&, const Ref<IBundlesDownloadTokenReader>&) override {
    Note("gets its bundles");
  }
};
DESCRIBE(Preloader, (Screen), ())

// Like a view, which stands behind its presenter and needs it to the end.
class Companion : public BasePresenter {
  // Tells whether the screen is still on the object when its companion ends.
  void Dispose() override { Screen::diary.push_back(Owner().Get<Screen>() ? "together" : "alone"); }
};
DESCRIBE(Companion, (BasePresenter), ())

// Moves as long as the test wants.
class Fade : public Tracked, public ITransition {
 public:
  // Static, as the machine makes the Fade itself from the transition's type. A test completes the
  // promise to let the transition go on.
  static inline Ref<Promise<>> promise;

  Ref<Promise<>> ExecuteTransition(const TransitionObject& toExit, const TransitionObject&,
                                   const TransitionObject&, const TransitionObject& toEnter) override {
    // Counts the components that take part in the picture: Shop is an ITransitionComponent, a
    // plain Screen isn't.
    Screen::diary.push_back(Format("{0} fades out, {1} in", toExit.TransitionComponents().size(),
                                   toEnter.TransitionComponents().size()));
    return promise = MakeRef<Promise<>>();
  }
};
DESCRIBE(Fade, (), ())

// The template "Lobby.Screen" is an object Lobby with a Screen on it.
class Templates : public Tracked, public IAssetsProvider, public IAssetManagerComponent, public IStateAssets {
 public:
  using Promised = Ref<Promise<Handle<Object>>>;

  bool Late = false;  // they come when the test says so
  void Deliver(const std::string& path) {
    // Takes the oldest request for this path, which matters when an old run and a new one wait for
    // the same template. The path must be among those waiting.
    const auto waiting = std::ranges::find(waiting_, path, &Waiting::Path);
    // Copied and taken off the list first: Make can set the machine going, which may ask for more
    // templates and change the list.
    const Waiting one = *waiting;
    waiting_.erase(waiting);
    Make(one);
  }

  Promised GetAssetInstanceAsync(const AssetReference& reference, const Handle<Object>& parent) override {
    const Waiting one{reference.AssetPath, parent, MakeRef<Promise<Handle<Object>>>()};
    if (Late) {
      waiting_.push_back(one);
    } else {
      Make(one);
    }
    return one.Promise;
  }

  IStateAssets& StateAssets() override { return *this; }
  void CompleteReboot() override { Screen::diary.push_back("the assets reboot"); }
  void ProcessBundlesBatch(const std::string&, Ref<IBundlesLoadTokenReader>&,
                           Ref<IBundlesDownloadTokenReader>&) override {}

 private:
  struct Waiting {
    std::string Path;
    Handle<Object> Parent;
    Promised Promise;
  };

  static void Make(const Waiting& one) {
    const auto parts = Split(one.Path, '.');
    // A class that isn't known, as in "Shop.Nothing", stands for a missing template. The path
    // needs a dot, as the second part is read without a check.
    if (!Classes::Find(parts[1])) return one.Promise->ReportFail(MakeFailure<Exception>("No template"));
    const auto object = Object::Make(std::string(parts[0]), one.Parent);
    object->Add(parts[1]);
    // Whoever waits for the object may run on from here, so it is complete by now.
    one.Promise->Dispatch(object);
  }

  std::vector<Waiting> waiting_;
};

class StateMachineTest : public testing::Test {
 protected:
  StateMachineTest() {
    Lumen::EngineLog::Received.Add(
        [this](const std::string& line, const std::string&, Lumen::LogKind) { log += line + "\n"; });
    // Diary and actions are static and outlive a test, so what an earlier one left is dropped
    // here.
    Screen::Read();
    Screen::act.clear();
    graph->SetName("Main");
  }

  static Ref<StateInfo> State(const std::string& name, const std::vector<std::string>& paths,
                              StateLayers layer = StateLayers::Screen) {
    const auto state = MakeRef<StateInfo>();
    state->SetName(name);
    state->StateConfiguration = MakeRef<StateConfigurationInfo>();
    state->StateConfiguration->Layer = layer;
    for (const auto& path : paths) state->StateConfiguration->AssetReferences.push_back({"", "", path});
    return state;
  }

  // The trigger is written "Lobby.Screen.Next".
  static Ref<TransitionInfo> Way(const Ref<StateInfo>& from, const std::string& trigger,
                                 const Ref<StateInfo>& to, const std::string& payload = "System.Void") {
    // "Lobby.Screen.Next" is the trigger Next of the class Screen on the object Lobby. The payload
    // type must match the trigger's own: "System.Void" for Next, "System.Int32" for Chosen.
    const auto parts = Split(trigger, '.');
    const ComponentVO component{std::string(parts[0]), std::string(parts[1])};
    const auto way = TransitionInfo::Create(from, {component, std::string(parts[2]), payload}, to);
    way->SetName(trigger);
    return way;
  }

  void Start(const Ref<StateInfo>& state) {
    {
      // Canvas, manager and machine get all their settings within this scope, before anything
      // runs.
      Lumen::Making making;
      Object& canvas = making.Add("Canvas");
      const auto manager = canvas.Add<CanvasManager>();
      manager->Screen = &making.Add("Screen", &canvas);
      manager->Popup = &making.Add("Popup", &canvas);
      manager->SetAssetsProvider(templates);

      machine = making.Add("Machine").Add<StateMachine>();
      machine->CanvasManager = manager;
      machine->AssetManagerComponent = templates.Get();
      machine->StateMachineInfo = graph;
      machine->InitialStateInfo = state;
    }
    // The listeners are added before the world's first step, so that they hear of the first entry
    // too.
    machine->TransitionEnded.Add([](const Ref<StateInfo>& entered, const Ref<StateMachineInfo>& in) {
      Screen::diary.push_back("now in " + entered->Name() + " of " + in->Name());
    });
    machine->TransitionFailed.Add([](const std::string&) { Screen::diary.push_back("failed"); });
    machine->Stopped.Add([](IStateMachine&) { Screen::diary.push_back("stopped"); });
    Lumen::World::Step(0.01);
  }

  void Restart() {
    // The order counts: Halt stops the run or leaves a wish that Reset completes, and Start
    // refuses as long as there is a driver, which Reset drops.
    machine->Halt();
    machine->Reset();
    machine->Start();
  }

  static Screen& On(const std::string& name) {
    // Screens that were delivered but haven't been shown yet aren't found. Tests also use the
    // exception to check that a screen is gone.
    for (const auto& screen : Lumen::World::FindAll<Screen>()) {
      if (screen->Name() == name) return *screen;
    }
    throw Exception(name + " isn't on screen");
  }

  std::string log;
  Ref<Templates> templates = MakeRef<Templates>();
  Handle<StateMachine> machine;
  Ref<StateMachineInfo> graph = MakeRef<StateMachineInfo>();
};

TEST_F(StateMachineTest, OneScreenGivesWayToTheNext) {
  const auto lobby = State("Lobby", {"Lobby.Screen", "Menu.Screen"});
  // Menu stands in both states and is the same instance: it leaves and enters again, but is
  // neither new nor ended.
  const auto shop = State("Shop", {"Menu.Screen", "Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};

  Start(lobby);
  EXPECT_THAT(Screen::Read(), ElementsAre("Lobby is new", "Menu is new", "Lobby enters", "Menu enters",
                                          "now in Lobby of Main", "Lobby starts", "Menu starts"));

  std::vector<std::string> during;
  // Noted within the event, because the whole transition is over by the time Fire returns.
  machine->TransitionStarted.Add([&](const Ref<TransitionInfo>& way) {
    during = {way->To->Name(), machine->InTransition() ? "in transition" : "",
              machine->CurrentState().Value() ? "" : "in no state"};
  });
  On("Lobby").Next.Fire();
  // The new screen is ready before the old one ends, and all have entered before the first one
  // starts.
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby leaves", "Menu leaves", "Shop is new", "Lobby ends", "Menu enters",
                          "Shop enters", "now in Shop of Main", "Menu starts", "Shop starts"));
  EXPECT_THAT(during, ElementsAre("Shop", "in transition", "in no state"));
  EXPECT_THAT(log, HasSubstr("[DefaultTransition] Lobby -> Shop in Main\n"));
  EXPECT_THROW(On("Lobby"), Exception);
}

TEST_F(StateMachineTest, APopupLiesOverItsScreen) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto popup = State("Popup", {"Popup.Screen"}, StateLayers::Popup);
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", popup), Way(popup, "Popup.Screen.Next", lobby)};
  Start(lobby);
  Screen::Read();

  On("Lobby").Next.Fire();
  // Lobby leaves but doesn't end, as it lies on another layer than the popup.
  EXPECT_THAT(Screen::Read(), ElementsAre("Lobby leaves", "Popup is new", "Popup enters",
                                          "now in Popup of Main", "Popup starts"));
  // Added once the popup is there, to see at its end that the presenter still stands beside it.
  On("Popup").Owner().Add<Companion>();
  On("Lobby").Next.Fire();  // leads nowhere while the popup is there
  On("Popup").Next.Fire();
  // Lobby wasn't ended, so it enters again without being new.
  EXPECT_THAT(Screen::Read(), ElementsAre("Popup leaves", "Popup ends", "together", "Lobby enters",
                                          "now in Lobby of Main", "Lobby starts"));
}

TEST_F(StateMachineTest, ARowThatAScreenMakesItselfIsEnteredAsOftenAsTheScreen) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto popup = State("Popup", {"Popup.Screen"}, StateLayers::Popup);
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", popup), Way(popup, "Popup.Screen.Next", lobby)};
  // The row is made while its screen is being initialised, so it has to catch up with "is new" and
  // must not be entered twice.
  Screen::act["Lobby is new"] = [] {
    const auto row = Object::Make("Row");
    row->Add<Screen>();
    PrefabObject::Instantiate(row, &On("Lobby").Owner(), false, true, true);
  };
  Start(lobby);
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby is new", "Row(clone) is new", "Row(clone) enters", "Lobby enters",
                          "now in Lobby of Main", "Lobby starts", "Row(clone) starts"));

  On("Lobby").Next.Fire();
  On("Popup").Next.Fire();
  const auto diary = Screen::Read();
  // A row known both to itself and to its screen would show up twice here.
  EXPECT_THAT(diary, Contains("Row(clone) leaves").Times(1));
  EXPECT_THAT(diary, Contains("Row(clone) enters").Times(1));
}

TEST_F(StateMachineTest, TheFirstEntryLeavesAloneWhatWasOnTheLayerBefore) {
  Start(State("Lobby", {"Lobby.Screen"}));
  machine->Reset();
  // Guest is put on the layer by hand between two runs, so no state of the graph lists it.
  machine->CanvasManager->CreateAssetInstance(0, {"", "", "Guest.Screen"});
  Screen::Read();
  machine->Start();
  // Guest has no line at all: it is neither left nor ended.
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby is new", "Lobby enters", "now in Lobby of Main", "Lobby starts"));
}

TEST_F(StateMachineTest, TriggersLeadOnOnlyOnceTheirStateStarts) {
  const auto lobby = State("Lobby", {"Lobby.Screen", "Menu.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};
  // Too early: the state is still being entered, so this one leads nowhere.
  Screen::act["Lobby enters"] = [] { On("Lobby").Next.Fire(); };
  Screen::act["Lobby starts"] = [] {
    // This one leads on at once, and the whole way to Shop runs within Fire.
    On("Lobby").Next.Fire();
    Screen::diary.push_back("Lobby has fired");
  };

  Start(lobby);
  // "Lobby has fired" comes last for that reason, and Menu doesn't start any more, as its state is
  // gone by then.
  EXPECT_THAT(
      Screen::Read(),
      ElementsAre("Lobby is new", "Menu is new", "Lobby enters", "Menu enters", "now in Lobby of Main",
                  "Lobby starts", "Lobby leaves", "Menu leaves", "Shop is new", "Lobby ends", "Menu ends",
                  "Shop enters", "now in Shop of Main", "Shop starts", "Lobby has fired"));
}

TEST_F(StateMachineTest, APayloadComesBeforeEverythingElse) {
  // Offers stands in both states, so one screen is kept and one is new when the payload arrives.
  const auto lobby = State("Lobby", {"Lobby.Screen", "Offers.Shop"});
  const auto shop = State("Shop", {"Offers.Shop", "Shop.Shop"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Chosen", shop, "System.Int32")};
  Start(lobby);
  Screen::Read();

  On("Lobby").Chosen.Fire(7);
  // The kept screen gets the 7 as well, between its leaving and entering. The new one gets payload
  // and bus before it is initialised, so Initialize can use both.
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby leaves", "Offers leaves", "Offers gets 7", "Shop gets 7",
                          "Shop gets the bus", "Shop is new", "Lobby ends", "Offers enters", "Shop enters",
                          "now in Shop of Main", "Offers starts", "Shop starts"));
}

TEST_F(StateMachineTest, TheOldScreenStaysWhileThePictureMoves) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Shop"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};
  graph->Transitions[0]->TransitionType = "Fade";
  Start(lobby);
  Screen::Read();

  On("Lobby").Next.Fire();
  // Everything is ready and the picture moves, but Lobby hasn't ended and Shop hasn't entered:
  // both wait for the promise.
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby leaves", "Shop gets the bus", "Shop is new", "0 fades out, 1 in"));
  // The static is emptied before the rest of the transition runs, so no finished promise is left
  // in it.
  std::exchange(Fade::promise, nullptr)->Dispatch();
  EXPECT_THAT(Screen::Read(), ElementsAre("Lobby ends", "Shop enters", "now in Shop of Main", "Shop starts"));
}

// They stand on the layer's own object, here "Screen".
TEST_F(StateMachineTest, AStateCanBringComponentsWithoutATemplate) {
  const auto lobby = State("Lobby", {});
  lobby->StateConfiguration->Scripts = {"Sleeper", "Screen"};
  const auto shop = State("Shop", {});
  shop->StateConfiguration->Scripts = {"Screen"};
  // The object is the layer's own, called Screen, and Sleeper is the class on it.
  graph->Transitions = {Way(lobby, "Screen.Sleeper.Next", shop)};
  Start(lobby);
  Screen::Read();

  dynamic_cast<Sleeper&>(On("Screen")).Next.Fire();
  // Both scripts write the object's name, so two lines say "Screen leaves". Sleeper ends, while
  // the script that Shop lists too stays and enters again without being new.
  EXPECT_THAT(Screen::Read(), ElementsAre("Screen leaves", "Screen leaves", "Screen ends", "Screen enters",
                                          "now in Shop of Main", "Screen starts"));
}

TEST_F(StateMachineTest, WaysWithoutATriggerAreReported) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  // Next carries no payload and Chosen carries a number, so the first two ways have the wrong
  // type. The next two name an object and a component that aren't there. The last one uses Next
  // once more, but leads back to Lobby.
  graph->Transitions = {
      Way(lobby, "Lobby.Screen.Next", shop, "System.Int32"),
      Way(lobby, "Lobby.Screen.Chosen", shop),
      Way(lobby, "Menu.Screen.Next", shop),
      Way(lobby, "Lobby.Shop.Next", shop),
      Way(lobby, "Lobby.Screen.Next", shop, ""),
      Way(lobby, "Lobby.Screen.Next", lobby),
  };
  Start(lobby);
  for (const char* unbound : {"Chosen", "Menu.Screen.Next", "Lobby.Shop.Next"}) {
    EXPECT_THAT(log, HasSubstr(unbound));
  }
  EXPECT_THAT(Split(log, '\n'), SizeIs(6)) << log;  // five lines and the end of the last

  // Leads to Shop, so the later way back to Lobby doesn't replace an earlier one.
  On("Lobby").Next.Fire();
  EXPECT_EQ(machine->CurrentState().Value(), shop);
}

TEST_F(StateMachineTest, AScreenCanHoldItsEntryBack) {
  const auto loading = State("Loading", {"Preloader.Preloader"});
  Start(loading);
  // The screen is initialised but not entered, because it has manual control and hasn't asked to
  // go on.
  EXPECT_THAT(Screen::Read(), ElementsAre("Preloader is new"));

  auto& preloader = dynamic_cast<Preloader&>(On("Preloader"));
  // The screen's own signal to go on: it gets its bundles, and the rest of the entry follows.
  preloader.StartAssetHandling.Raise();
  EXPECT_THAT(Screen::Read(), ElementsAre("Preloader gets its bundles", "Preloader enters",
                                          "now in Loading of Main", "Preloader starts"));
  EXPECT_THAT(log, IsEmpty());

  // A second signal brings a warning and no second entry.
  preloader.StartAssetHandling.Raise();
  EXPECT_THAT(log, HasSubstr("You should not call StartAssetHandling multiple times"));
  EXPECT_THAT(Screen::Read(), IsEmpty());
}

TEST_F(StateMachineTest, LateTemplatesWakeTogether) {
  templates->Late = true;
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"A.Sleeper", "B.Sleeper", "C.Sleeper"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};
  Start(lobby);
  templates->Deliver("Lobby.Screen");
  On("Lobby").Next.Fire();

  // Delivered in another order than the state lists them, to tell the two orders apart.
  templates->Deliver("B.Sleeper");
  templates->Deliver("A.Sleeper");
  // B is there but not shown as long as C is missing.
  EXPECT_THROW(On("B"), Exception);
  Screen::Read();
  templates->Deliver("C.Sleeper");
  // C wakes once when it is made and again when all three are shown together. The first waking of
  // B and A fell before the last Read. From then on the order is that of delivery: B, A, C.
  EXPECT_THAT(Screen::Read(), ElementsAre("C wakes", "B wakes", "A wakes", "C wakes", "B is new", "A is new",
                                          "C is new", "Lobby ends", "B enters", "A enters", "C enters",
                                          "now in Shop of Main", "B starts", "A starts", "C starts"));
  // A is 0, B is 1 and C is 2, although B was delivered first.
  EXPECT_EQ(On("B").Owner().Transform().SiblingIndex(), 1);  // as the state lists them
}

TEST_F(StateMachineTest, AHaltWaitsForTheTransition) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop), Way(shop, "Shop.Screen.Next", lobby)};
  Start(lobby);
  // From here on Shop's template has to be delivered, so the transition stays open and the halt
  // falls into it.
  templates->Late = true;
  On("Lobby").Next.Fire();
  Screen::Read();

  machine->Halt();
  EXPECT_TRUE(machine->ResetRequested());
  // Nothing happens yet: the halt is merely noted.
  EXPECT_THAT(Screen::Read(), IsEmpty());
  templates->Deliver("Shop.Screen");
  // The screens are still exchanged, but "now in Shop" and "Shop starts" are missing, as the halt
  // comes in their place.
  EXPECT_THAT(Screen::Read(), ElementsAre("Shop is new", "Lobby ends", "Shop enters", "stopped"));
  // The halt has cleared the handlers, so the trigger is dead although its screen is still there.
  On("Shop").Next.Fire();
  EXPECT_THAT(Screen::Read(), IsEmpty());

  // Refused with a warning, as a halt alone doesn't make room for a new start.
  machine->Start();
  EXPECT_THAT(log, HasSubstr("Reset it first"));
  templates->Late = false;
  machine->Reset();
  machine->Start();
  EXPECT_THAT(Screen::Read(), ElementsAre("the assets reboot", "Shop leaves", "Shop ends", "Lobby is new",
                                          "Lobby enters", "now in Lobby of Main", "Lobby starts"));
}

TEST_F(StateMachineTest, StoppedIsTheLastThingThatHappens) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop), Way(shop, "Shop.Screen.Next", lobby)};
  Start(lobby);
  // Asks for the halt from within the event, ahead of another listener that must still hear of the
  // state.
  machine->TransitionEnded.Add(
      [this](const Ref<StateInfo>&, const Ref<StateMachineInfo>&) { machine->Halt(); });
  machine->TransitionEnded.Add(
      [](const Ref<StateInfo>&, const Ref<StateMachineInfo>&) { Screen::diary.push_back("all know"); });
  Screen::Read();

  On("Lobby").Next.Fire();
  // "stopped" follows "all know", and "Shop starts" is missing because the run is over by then.
  EXPECT_THAT(Screen::Read(), ElementsAre("Lobby leaves", "Shop is new", "Lobby ends", "Shop enters",
                                          "now in Shop of Main", "all know", "stopped"));
  On("Shop").Next.Fire();
  EXPECT_THAT(Screen::Read(), IsEmpty());

  machine->Reset();
  Screen::Read();
  // The same must hold at the first entry, which has no transition before it.
  machine->Start();
  EXPECT_THAT(Screen::Read(),
              ElementsAre("Lobby is new", "Lobby enters", "now in Lobby of Main", "all know", "stopped"));
}

TEST_F(StateMachineTest, AResetEndsTheTransition) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", State("Shop", {"Shop.Screen"}))};
  Start(lobby);
  templates->Late = true;
  On("Lobby").Next.Fire();
  machine->Halt();
  Screen::Read();

  machine->Reset();
  // Shop isn't delivered any more. The reset itself completes the waiting halt, so "stopped" comes
  // last.
  EXPECT_THAT(Screen::Read(), ElementsAre("the assets reboot", "Lobby leaves", "Lobby ends", "stopped"));
  EXPECT_FALSE(machine->InTransition());
}

TEST_F(StateMachineTest, ARestartWhileTheFirstScreenLoadsForgetsIt) {
  templates->Late = true;
  const auto lobby = State("Lobby", {"Lobby.Screen", "Menu.Screen"});
  Start(lobby);
  // Leaves the first run half loaded, with Menu still to come.
  templates->Deliver("Lobby.Screen");

  // The new run asks for both templates again, so two requests for Menu are now waiting, the old
  // one first.
  Restart();
  templates->Deliver("Menu.Screen");  // for the old run
  // A template for the old run must not appear among the screens of the new one.
  EXPECT_THROW(On("Menu"), Exception);
  Screen::Read();

  templates->Deliver("Lobby.Screen");
  templates->Deliver("Menu.Screen");
  EXPECT_THAT(Screen::Read(), ElementsAre("Lobby is new", "Menu is new", "Lobby enters", "Menu enters",
                                          "now in Lobby of Main", "Lobby starts", "Menu starts"));
}

TEST_F(StateMachineTest, AScreenMayRestartEverythingWhileItIsEntered) {
  const auto lobby = State("Lobby", {"Lobby.Screen", "Menu.Screen"});
  Screen::act["Lobby enters"] = [this] { Restart(); };
  Start(lobby);
  // The halt takes effect at once, as the first entry doesn't count as a transition until the
  // state is announced. Menu doesn't enter in the old run; the new one goes through from its
  // beginning.
  EXPECT_THAT(
      Screen::Read(),
      ElementsAre("Lobby is new", "Menu is new", "Lobby enters", "stopped", "the assets reboot",
                  "Lobby leaves", "Menu leaves", "Lobby ends", "Menu ends", "Lobby is new", "Menu is new",
                  "Lobby enters", "Menu enters", "now in Lobby of Main", "Lobby starts", "Menu starts"));
}

TEST_F(StateMachineTest, WhatGoesWrongAfterARestartDoesntConcernTheNewRun) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};
  Start(lobby);
  // The empty moment stands for a listener of TransitionStarted; the others are lines of the
  // diary. Each round ends in Lobby again, where the next one begins.
  for (const char* moment : {"", "Lobby leaves", "Shop is new", "Lobby ends", "Shop enters", "Shop starts"}) {
    SCOPED_TRACE(moment);
    const auto restart = [this] {
      // The new run is already in Lobby when the exception is thrown, so the error belongs to a
      // run that is over.
      Restart();
      throw Exception("Too late");
    };
    if (*moment) {
      Screen::act[moment] = restart;
    } else {
      machine->TransitionStarted.Add([restart](const Ref<TransitionInfo>&) { restart(); });
    }
    // At some moments the exception may come back through Fire, at others not. Either way it must
    // be in the log.
    try {
      On("Lobby").Next.Fire();
    } catch (const Exception&) {
    }
    // Otherwise the listener of the first round would restart the machine in the later ones too.
    machine->TransitionStarted.RemoveAll();
    EXPECT_THAT(log, HasSubstr("Too late"));
    // A "failed" here would mean that the old run's error was taken for one of the new run.
    EXPECT_THAT(Screen::Read(), Not(Contains("failed")));
    EXPECT_EQ(machine->CurrentState().Value(), lobby);
    EXPECT_THAT(Lumen::World::FindAll<Screen>(), SizeIs(1));
    log.clear();
  }
}

TEST_F(StateMachineTest, ARowMadeForThePayloadIsInitialisedOnce) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Shop"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Chosen", shop, "System.Int32")};
  Start(lobby);
  // The row is made before Shop itself is initialised, so it could be initialised on its own and
  // then again along with its screen.
  Screen::act["Shop gets 7"] = [] {
    const auto row = Object::Make("Row");
    row->Add<Screen>();
    PrefabObject::Instantiate(row, &On("Shop").Owner(), false, true, true);
  };
  Screen::Read();
  On("Lobby").Chosen.Fire(7);
  const auto diary = Screen::Read();
  EXPECT_EQ(std::ranges::count(diary, "Row(clone) is new"), 1);
  EXPECT_EQ(std::ranges::count(diary, "Row(clone) enters"), 1);
}

TEST_F(StateMachineTest, ScriptsAreLeftByARestartAndEnteredAgain) {
  const auto lobby = State("Lobby", {});
  lobby->StateConfiguration->Scripts = {"Sleeper"};
  Start(lobby);
  Screen::Read();
  Restart();
  const auto diary = Screen::Read();
  // Scripts stand on the layer's object, which stays through a restart, so they must be told to
  // leave and enter like any screen. The lines carry the object's name, Screen.
  EXPECT_THAT(diary, Contains("Screen leaves"));
  EXPECT_THAT(diary, Contains("Screen enters"));
}

TEST_F(StateMachineTest, ARestartThatFailsIsAFault) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", State("Shop", {"Shop.Screen"}))};
  Start(lobby);
  std::vector<Lumen::LogKind> kinds;
  // Collects the kind of just those lines that tell of this error, so that other output doesn't
  // count.
  Lumen::EngineLog::Received.Add([&](const std::string& text, const std::string&, Lumen::LogKind kind) {
    if (text.find("No restart") != std::string::npos) kinds.push_back(kind);
  });
  machine->Stopped.Add([](IStateMachine&) { throw Exception("No restart"); });
  // Asked for during the transition, so the halt runs later and Stopped throws when the caller of
  // Halt has gone on.
  machine->TransitionStarted.Add([this](const Ref<TransitionInfo>&) { machine->Halt(); });
  On("Lobby").Next.Fire();
  // The error is logged once, as an exception, and doesn't come back through Fire.
  EXPECT_THAT(kinds, ElementsAre(Lumen::LogKind::Exception));
}

TEST_F(StateMachineTest, AStateWithoutItsTemplatesFailsOnce) {
  // Both templates are missing, yet the state fails as a whole and is reported a single time.
  Start(State("Shop", {"Shop.Nothing", "Menu.Nothing"}));
  EXPECT_THAT(Screen::Read(), ElementsAre("failed"));
}

// Wherever it goes wrong, a halt still completes, and last.
TEST_F(StateMachineTest, AFailedTransitionIsReported) {
  struct Case {
    std::string ThrowsWhen;
    std::string Template = "Shop.Screen";
    std::string Transition = TransitionInfo::DefaultTransition;
  };
  // Four cases throw from a screen at the given moment. The other two leave that empty and fail by
  // themselves: one has no template, the other no such transition.
  const std::vector<Case> cases = {
      {"Lobby leaves"}, {"Shop is new"},      {"Lobby ends"},
      {"Shop enters"},  {"", "Shop.Nothing"}, {"", "Shop.Screen", "No.Such.Transition"},
  };
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto shop = State("Shop", {"Shop.Screen"});
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", shop)};
  Start(lobby);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.ThrowsWhen + one.Template + one.Transition);
    // State and way are changed in place, so the same graph serves all cases. The machine reads
    // them anew on each transition.
    shop->StateConfiguration->AssetReferences[0].AssetPath = one.Template;
    graph->Transitions[0]->TransitionType = one.Transition;
    machine->TransitionStarted.Add(machine.Get(), [this](const Ref<TransitionInfo>&) { machine->Halt(); });
    // For an empty moment the action is never run, as no line of the diary is empty.
    Screen::act[one.ThrowsWhen] = [] { throw Exception("Broken"); };

    bool reached = false;
    try {
      On("Lobby").Next.Fire();
    } catch (const Exception&) {
      reached = true;
    }
    // Whoever fires the trigger gets the exception itself in this one case; in the others the
    // failure is reported by the event alone.
    EXPECT_EQ(reached, one.ThrowsWhen == "Lobby leaves");  // only while the old state is being left
    EXPECT_FALSE(machine->InTransition());
    const auto diary = Screen::Read();
    ASSERT_GE(diary.size(), 2);
    // The halt was asked for when the transition started, but waits until the failure has been
    // announced.
    EXPECT_EQ(diary[diary.size() - 2], "failed");
    EXPECT_EQ(diary.back(), "stopped");

    // What is left over must not strike during the reset or the new start.
    Screen::act.clear();
    machine->TransitionStarted.RemoveAll();
    machine->Reset();
    machine->Start();
    // A failure leaves nothing behind that keeps the machine from starting again.
    EXPECT_EQ(machine->CurrentState().Value(), lobby);
  }
}

TEST_F(StateMachineTest, AMissingSettingIsNamed) {
  // The exception from Initialize doesn't reach the test, so the log has to show which setting is
  // missing.
  Start(nullptr);
  EXPECT_THAT(log, HasSubstr("configuration.InitialStateInfo is missing"));
}

TEST_F(StateMachineTest, AGraphCanStandInAnother) {
  const auto lobby = State("Lobby", {"Lobby.Screen"});
  const auto members = State("Members", {"Members.Screen"});
  const auto chat = State("Chat", {"Chat.Screen"});

  const auto clubs = MakeRef<SubStateInfo>();
  clubs->StateMachine = MakeRef<StateMachineInfo>();
  clubs->StateMachine->SetName("Clubs");
  clubs->StateMachine->Transitions = {Way(members, "Members.Screen.Next", chat)};
  // Leads from the nested graph to a state of the outer one, so it belongs to neither graph's own
  // transitions.
  clubs->ExitTransitions = {Way(chat, "Chat.Screen.Next", lobby)};
  graph->Transitions = {Way(lobby, "Lobby.Screen.Next", members)};
  // Tells the machine that Members is a state in Clubs, so that it goes on with that graph's ways.
  graph->Transitions[0]->SubStateInfo = clubs;

  Start(lobby);
  std::vector<std::string> ways;
  // The second round shows that the nested graph can be entered again after it was left.
  for (int round = 0; round < 2; ++round) {
    for (const char* screen : {"Lobby", "Members", "Chat"}) {
      On(screen).Next.Fire();
      ways.push_back(machine->CurrentState().Value()->Name() + " in " +
                     machine->CurrentStateMachine().Value()->Name());
    }
  }
  // The graph changes along with the state: Clubs from the entry on, and Main again after the
  // exit.
  EXPECT_THAT(ways, ElementsAre("Members in Clubs", "Chat in Clubs", "Lobby in Main", "Members in Clubs",
                                "Chat in Clubs", "Lobby in Main"));
}

}  // namespace
}  // namespace Veltro
