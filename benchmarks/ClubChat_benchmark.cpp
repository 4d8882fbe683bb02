/*
 * Measures what one more message costs in a club chat that is already full. BusyRoom stands in for
 * the chat service, and its events drive the real view from the prefab. The room is filled and the
 * chat opened before timing starts; then each round times one message and one frame, and lets the
 * view settle off the clock.
 */
#include <benchmark/benchmark.h>

#include "app/clubs/TestClubsModel.h"
#include "app/clubs/chat/ClubChatView.h"
#include "app/lobby/TestScreens.h"
#include "base/ProcessState.h"
#include "benchmarks/Stage.h"
#include "framework/app/TestModels.h"
#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

class BusyRoom final : public Model, public TestClubsModel, public virtual IChat {
  bool SendMessage(const std::string&) override { return true; }
  // As many as are raised before the measurement, so that the chat is full when it begins.
  std::int32_t MessageHistory() const override { return 100; }
  Ref<Promise<>> ChatConnect() override { return nullptr; }
  void ChatDisconnect() override {}
  Text UserName() const override { return "Ann"; }
  Ref<IChatSettings> ChatSettings() const override { return nullptr; }
};

class BusyRoomModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<BusyRoom>();
  }
};

// The frame in which a message arrives in a full chat, at 1280x720 and without a graphics chip. It takes the
// place of the oldest one, so all others move.
void HearInFullChat(benchmark::State& state) {
  {
    Lumen::Screen::Open(1280, 720, false);
    const Stage stage;
    const auto models = Lumen::Object::Make("Models")->Add<BusyRoomModels>();
    const auto room = models->Get<IChat>();
    const auto home = PrefabObject::Instantiate(Stage::Load<Lumen::Template>("Prefabs/View_ClubHome.prefab"),
                                                stage.Canvas, false, false, false);
    const auto chat = home->GetBelow<Prefabs::Views::ClubChatProperties>();
    OpenScreen(&chat->Owner());
    int messages = 0;
    const auto hear = [&] {
      static constexpr const char* Texts[] = {
          "Good evening", "Who comes along to the harbour tonight, at nine or a little later",
          "We need 300 more points for the next league, and there is still an hour left. Let us spin, "
          "friends"};
      // One message in four comes from "Ann", the user's own name, and three texts of different
      // length take turns, so the rows vary in sender and height.
      room->PublicMessages.Raise({messages % 4 == 0 ? "Ann" : "Leo Castell"}, {Texts[messages % 3]});
      ++messages;
    };
    const auto wait = [] {  // until nothing moves
      // 25 steps of .02 are half a second of the app's time.
      for (int frame = 0; frame < 25; ++frame) Lumen::World::Step(.02);
    };
    room->Subscribed.Raise({"1"}, {true});
    while (messages < 100) hear();
    chat->ClubChatOpenCloseButton->Clicked.Raise();
    wait();
    for (auto _ : state) {
      hear();
      Lumen::World::Step(.02);
      // What still moves after the first frame must not count, nor reach into the next round.
      state.PauseTiming();
      wait();
      state.ResumeTiming();
    }
    Lumen::Screen::Close();
  }
  // Comes after the inner block, when the stage, the models and the view are gone.
  ResetForTests();
}
BENCHMARK(HearInFullChat)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
