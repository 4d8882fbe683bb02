/*
 * Connects the tournaments model to the backend: records from the router go into the model, and
 * requests for updates go out through the backend service. A session's first data decides whether
 * tournaments run at all, and until then the other records are dropped. Each new tournament is
 * watched, and one that falls into limbo has the backend asked about it alone. Requests, whether
 * periodic or single, pass through Ask, which remembers the templates they name so that an update
 * can be judged against them.
 */
#include "app/competitions/tournaments/TournamentsService.h"

#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "core/utilities/Given.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Random.h"

namespace Veltro {

TournamentsService::TournamentsService(Ref<TournamentsManager> model, Ref<IEbrixService> ebrix,
                                       Ref<IDataRouterService> router, Ref<IUpdateController> controller,
                                       Ref<IUserService> user, Ref<INetworkReachability> reachability,
                                       Ref<Integration::Faye::IFayeService> pushes)
    : PeriodicUpdater(Given(std::move(controller), "controller"), std::move(reachability), std::move(pushes)),
      model_(Given(std::move(model), "model")),
      ebrix_(Given(std::move(ebrix), "ebrix")),
      router_(Given(std::move(router), "router")),
      user_(Given(std::move(user), "user")) {
  model_->TournamentsAdded.Add(this, &TournamentsService::HandleNewTournaments);
  // Wins and places belong to the player who was there before, while the tournaments stay for the
  // next one.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) { model_->ForgetPlayer(); });
  router_->Subscribe<IInitData>(this, &TournamentsService::OnInit);
  WhileRunning<IGamesConfiguration>([this](const auto& games) { model_->Update(games); });
  WhileRunning<ITournamentUpdate>(
      [this](const auto& update) { model_->Update(update->Tournaments, {}, askedFor_); });
  WhileRunning<Sequence<ITournamentWin>>(
      [this](const auto& wins) { model_->WinCollection()->AddAll(*wins); });
  WhileRunning<ITournamentWin>([this](const auto& win) { model_->WinCollection()->TryAdd(win); });
  WhileRunning<ITournamentContributionResultPush>([this](const auto& push) { OnContribution(*push); });
}

Answer<TournamentUpdate> TournamentsService::UpdateOnce(Ref<TournamentUpdateRequest> request) {
  return AskInTurn(std::move(request));
}

// The flag is read when a record arrives, not when the subscription is made, so one subscription
// serves sessions with and without tournaments. Null records are dropped here, which lets the
// handlers use theirs unchecked.
template <class T, class Take>
void TournamentsService::WhileRunning(Take take) {
  router_->Subscribe<T>(this, [this, take](const auto& record) {
    if (isRunning_ && record) take(record);
  });
}

void TournamentsService::OnInit(const Ref<IInitData>& session) {
  const auto settings = session->Settings->TournamentSettings;
  // Missing settings count as switched off, and so does the test mode.
  isRunning_ = settings && settings->Enabled && !settings->TestMode;
  if (!isRunning_) return;
  const auto& templates = session->TournamentTemplates;
  // Init goes through the templates without a check for null, so a missing list becomes an empty
  // one, which removes all tournaments. It throws if the player has no account id, and then the
  // wins are not added either.
  model_->Init(templates ? templates : EmptyList(), session->GamesConfiguration, user_->Player());
  if (session->TournamentWins) model_->WinCollection()->AddAll(*session->TournamentWins);
}

void TournamentsService::OnContribution(ITournamentContributionResultPush& push) {
  // A push counts as another player's only if it names an account and a player is known here.
  // Otherwise it is taken as meant for this one.
  const bool isOfSomebodyElse =
      push.PlatformAccountId && user_->Player() && push.PlatformAccountId != user_->PlatformAccountId();
  if (isOfSomebodyElse || !push.Tournaments || !push.TemplateIds || push.TemplateIds->empty()) return;
  // The groups go to the first template named, and further ids are not looked at.
  model_->UpdateGroups(push.TemplateIds->front(), push.Tournaments);
}

void TournamentsService::HandleNewTournaments(const std::vector<Ref<ITournament>>& added) {
  for (const auto& tournament : added) {
    // The listener keeps the id rather than the tournament, so it holds no reference to the object
    // that holds the listener.
    tournament->StateChanged.Add(this, [this, id = model_->GetId(*tournament)](TournamentState state) {
      Log::Debug(this, "Tournament {0} changed state to {1}", id, TournamentStateExtensions::AsString(state));
      if (state == TournamentState::Limbo) Refresh(id);
    });
  }
  // What others throw may not cost the new tournaments their games.
  Lumen::Frames::Attempt(this, [&] { TournamentsAdded.Raise(added); });
}

// Asks about one template after a random wait of up to two seconds. Only that tournament is
// updated from the answer, or disqualified if the answer lacks it.
void TournamentsService::Refresh(std::int32_t templateId) {
  const auto request = MakeRef<TournamentUpdateRequest>();
  request->TemplateIds = MakeList(std::vector{templateId});
  request->IncludeWins = true;
  // All players' tournaments end at once, but they needn't all ask at once.
  const auto delay = TimeSpan::FromMilliseconds(Lumen::Random::Between(0, 2000));
  const auto take = [this, templateId](const Ref<ITournamentUpdate>& update) {
    model_->UpdateSingle(update->Tournaments, templateId);
  };
  AskInTurn(request, delay)->Then(this, WhileSamePlayer(user_, take))->Fail(this, [this](const Failure& why) {
    ebrix_->OnError(why);
  });
}

Answer<TournamentUpdate> TournamentsService::Ask(const Ref<TournamentUpdateRequest>& request) {
  // Set as the request goes out and not when it is queued, so a waiting request does not change
  // how the answer to an earlier one is read.
  askedFor_ = request->TemplateIds;
  return ebrix_->TournamentUpdateCall(request);
}

Answer<TournamentUpdate> TournamentsService::AskInTurn(Ref<TournamentUpdateRequest> request, TimeSpan delay) {
  const auto ask = [this, life = Life(), request] {
    // The call may be made after a delay, when the service could already be gone, so this must be
    // checked before any member is used.
    if (life.Ended()) throw OperationAbortedException("The tournaments service has gone");
    return Ask(request);
  };
  return InTurn(ask, delay);
}

// Goes through Ask as well, so the template ids of an earlier request for a single tournament do
// not remain in force.
Ref<BasePromise> TournamentsService::CallDelegate() { return Ask(MakeRef<TournamentUpdateRequest>()); }

}  // namespace Veltro
