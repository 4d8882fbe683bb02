/*
 * Runs a panel that shows the player, the connections and some log lines, refreshed every quarter
 * of a second. Show() stores the audit that switches the panel on, while Watch() waits for the
 * context, subscribes to events and then loops. The event handlers only set flags, which the loop
 * turns into text.
 */
#include "startup/ConnectionMonitor.h"

#include "app/clubs/realtime/IChat.h"
#include "app/competitions/tournaments/ITournamentsService.h"
#include "backend/api/RequestRecords.h"
#include "backend/realtime/IFayeService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "base/Classes.h"
#include "base/ProcessState.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "core/log/LogTargets.h"
#include "core/threads/DeferredCall.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Label.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {
namespace {

constexpr std::size_t ShownLines = 6;

std::string StateOf(const char* name, bool stands) {
  return Format("<color={0}>{1}</color>\n", stands ? "#7BE07B" : "#F07070", name);
}

// Calling an empty std::function throws, so test this before use. It lives outside the class
// because the static Show() has no component to write to.
std::function<std::vector<std::string>()> auditShown;  // none while the panel is hidden
const ProcessState hidden([] { auditShown = {}; });

// No model locator in the world counts as no game running.
bool IsGameRunning() {
  const auto models = Lumen::World::Find<IModelLocator>();
  return models && models->Get<IPavexModel>()->CurrentGame();
}

}  // namespace

DESCRIBE(ConnectionMonitor, (Lumen::Component), (Panel, Player, Connections, Log))

void ConnectionMonitor::Show(std::function<std::vector<std::string>()> audit) {
  auditShown = std::move(audit);
}

void ConnectionMonitor::WhenCreated() {
  Owner().Persist();
  StartRoutine(Watch());
}

Lumen::Routine ConnectionMonitor::Watch() {
  const auto& configuration = ApplicationConfigurationStorage::Instance();
  while (!configuration.VeltroContext()) co_yield Lumen::NextFrame{};
  const IVeltroContext& context = *configuration.VeltroContext();
  WatchPushes(context);
  // The audit is looked at when the data arrives, not here, so Show() may also come after this
  // subscription.
  context.Router()->Subscribe<IInitData>(this, [&context](const Ref<IInitData>&) {
    // From then on their service keeps them up to date, and logs how they begin and end.
    if (auditShown) context.Tournaments()->UpdateOnce(MakeRef<TournamentUpdateRequest>());
  });
  // The pause is the loop's step, so the first pass runs at once.
  for (;; co_yield Lumen::Seconds{0.25}) {
    const bool isSeen = auditShown && !IsGameRunning();  // it would cover the spin button
    Panel->SetActive(isSeen);
    if (isSeen) {
      // Tried again on each visible pass while the handle is empty, so a chat that turns up late
      // is still found.
      if (!chat_) WatchChat();
      ShowLog();
      ShowConnections(context);
    }
  }
}

void ConnectionMonitor::WatchPushes(const IVeltroContext& context) {
  const auto pushes = context.Faye();
  if (!pushes) return;
  pushes->ConnectedAndSubscribed.Add(this, [this] { hasPushes_ = true; });
  pushes->Disconnected.Add(this, [this] { hasPushes_ = false; });
}

// The club's home connects it. After a restart of the app it is another one.
void ConnectionMonitor::WatchChat() {
  // What an earlier chat reported no longer holds.
  isInClubRoom_ = false;
  const auto models = Lumen::World::Find<IModelLocator>();
  if (!models) return;
  chat_ = models->Get<IChat>();
  chat_->Subscribed.Add(this, [this](const auto&, const auto&) { isInClubRoom_ = true; });
  chat_->Disconnected.Add(this, [this] { isInClubRoom_ = false; });
}

void ConnectionMonitor::ShowLog() {
  std::string log;
  std::vector<std::string> lines = BufferedLogTarget::Buffer();
  // Keeps the first entries of the copied buffer. The loop puts each in front of the text, so A,
  // B, C are shown as C, B, A, each cut to its first line.
  if (lines.size() > ShownLines) lines.resize(ShownLines);
  for (const std::string& line : lines) log = line.substr(0, line.find('\n')) + "\n" + log;
  Log->SetText(log);
}

void ConnectionMonitor::ShowConnections(const IVeltroContext& context) {
  // Without a player the label keeps its old text and the audit is not run.
  if (const auto player = context.User()->Player()) {
    Player->SetText(Format("{0}\nBalance {1}\n{2}", player->Name ? player->Name : player->PlatformAccountId,
                           player->Balance, StateOf("Payments", ArePaymentsInOrder())));
  }
  Connections->SetText(StateOf("Backend", context.NetworkReachability()->IsInternetReachable()) +
                       StateOf("Pushes", hasPushes_) + StateOf("Club chat", isInClubRoom_));
}

// What is wrong is logged once.
bool ConnectionMonitor::ArePaymentsInOrder() {
  // Needs a set audit, which Watch() has checked. If the last result was A and this one is A and
  // B, only B is logged; if A goes away and comes back, it is logged again.
  const auto before = std::exchange(differences_, auditShown());
  for (const std::string& difference : differences_) {
    if (std::ranges::count(before, difference) == 0) Veltro::Log::Warn(this, "{0}", difference);
  }
  return differences_.empty();
}

}  // namespace Veltro
