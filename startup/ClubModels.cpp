/*
 * Enters the models for clubs, chat, leagues and missions into the ModelLocator's rows. Each
 * constant is built at static initialisation and carries its place as a ModelOrder value, so the
 * order of the lines here doesn't set that of the models. Nothing else uses these names, so a
 * linker may drop the file if it comes from a static library.
 */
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
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> clubPushes(ModelOrder::ClubPushes, &ModelLocator::AddModel<ClubsFayeModel>);
const Row<ModelLocator> leaguePushes(ModelOrder::LeaguePushes, &ModelLocator::AddModel<LeaguesFayeModel>);
const Row<ModelLocator> dispatcher(ModelOrder::PushDispatcher, &ModelLocator::AddModel<FayeDispatcherModel>);
// This model needs arguments. The function reads the configuration when the models are added and
// not at static initialisation, when it may not have been loaded yet.
const Row<ModelLocator> chat(ModelOrder::Chat, [](ModelLocator& models) {
  const auto& configuration = ApplicationConfigurationStorage::Instance();
  models.AddModel(MakeRef<ChatModel>(
      ChatService{configuration.ChatUrl, configuration.ProductionChatToken, configuration.DebugChatToken}));
});
const Row<ModelLocator> flags(ModelOrder::UserFlags, &ModelLocator::AddModel<UserFlagsModel>);
const Row<ModelLocator> clubs(ModelOrder::Clubs, &ModelLocator::AddModel<ClubsModel>);
const Row<ModelLocator> clubTournament(ModelOrder::ClubTournaments,
                                       &ModelLocator::AddModel<TournamentsModel>);
const Row<ModelLocator> leagues(ModelOrder::Leagues, &ModelLocator::AddModel<LeaguesModel>);
const Row<ModelLocator> missions(ModelOrder::Missions, &ModelLocator::AddModel<MissionsModel>);

}  // namespace
}  // namespace Veltro
