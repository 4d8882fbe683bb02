#include "app/clubs/model/ClubsModel.h"
#include "app/clubs/model/UserFlagsModel.h"
#include "app/clubs/realtime/ChatModel.h"
#include "app/clubs/realtime/FayeDispatcherModel.h"
#include "app/clubs/realtime/LocalFayeModel.h"
#include "app/competitions/leagues/LeaguesModel.h"
#include "app/competitions/leagues/TournamentsModel.h"
#include "app/competitions/missions/MissionsModel.h"
#include "base/Rows.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> clubPushes(19, [](ModelLocator& models) { models.AddModel<ClubsFayeModel>(); });
const Row<ModelLocator> leaguePushes(20, [](ModelLocator& models) { models.AddModel<LeaguesFayeModel>(); });
const Row<ModelLocator> dispatcher(21, [](ModelLocator& models) { models.AddModel<FayeDispatcherModel>(); });
const Row<ModelLocator> chat(43, [](ModelLocator& models) {
  const auto& configuration = ApplicationConfigurationStorage::Instance();
  models.AddModel(MakeRef<ChatModel>(
      ChatService{configuration.ChatUrl, configuration.ProductionChatToken, configuration.DebugChatToken}));
});
const Row<ModelLocator> flags(44, [](ModelLocator& models) { models.AddModel<UserFlagsModel>(); });
const Row<ModelLocator> clubs(47, [](ModelLocator& models) { models.AddModel<ClubsModel>(); });
const Row<ModelLocator> clubTournament(49, [](ModelLocator& models) { models.AddModel<TournamentsModel>(); });
const Row<ModelLocator> leagues(50, [](ModelLocator& models) { models.AddModel<LeaguesModel>(); });
const Row<ModelLocator> missions(52, [](ModelLocator& models) { models.AddModel<MissionsModel>(); });

}  // namespace
}  // namespace Veltro
