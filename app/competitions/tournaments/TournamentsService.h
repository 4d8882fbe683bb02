#pragma once

#include "app/competitions/tournaments/ITournamentsService.h"
#include "app/competitions/tournaments/TournamentsManager.h"

namespace Veltro {

struct InitData;
class IDataRouterService;
class IEbrixService;
class IUserService;

// Follows the backend's answers and pushes as long as the session has tournaments. When the next one should
// have begun, it asks for it.
class TournamentsService final : public PeriodicUpdater, public ITournamentsService {
 public:
  // There may be no pushes.
  TournamentsService(Ref<TournamentsManager> model, Ref<IEbrixService> ebrix, Ref<IDataRouterService> router,
                     Ref<IUpdateController> controller, Ref<IUserService> user,
                     Ref<INetworkReachability> reachability, Ref<Integration::Faye::IFayeService> pushes);

  std::vector<Ref<ITournament>> Items() const override { return model_->Items(); }
  Answer<TournamentUpdate> UpdateOnce(Ref<TournamentUpdateRequest> request) override;

 private:
  template <class T, class Take>
  void WhileRunning(Take take);
  void OnInit(const Ref<const InitData>& session);
  void OnContribution(ITournamentContributionResultPush& push);

  void HandleNewTournaments(const std::vector<Ref<ITournament>>& added);
  void Refresh(std::int32_t templateId);
  Answer<TournamentUpdate> Ask(const Ref<TournamentUpdateRequest>& request);
  Answer<TournamentUpdate> AskInTurn(Ref<TournamentUpdateRequest> request, TimeSpan delay = {});
  Ref<BasePromise> CallDelegate() override;

  const Ref<TournamentsManager> model_;
  const Ref<IEbrixService> ebrix_;
  const Ref<IDataRouterService> router_;
  const Ref<IUserService> user_;
  bool isRunning_ = false;
  List<std::int32_t> askedFor_;  // the templates that the latest call names
};

}  // namespace Veltro
