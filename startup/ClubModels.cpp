#include "app/clubs/IClubsModel.h"
#include "app/clubs/realtime/ChatModel.h"
#include "app/clubs/realtime/FayeDispatcherModel.h"
#include "app/clubs/realtime/LocalFayeModel.h"
#include "app/economy/IProfileModel.h"
#include "base/Rows.h"
#include "contracts/clubs/Club.h"
#include "core/promises/PromiseFactory.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

// A member of the sandbox's only club.
class Member final : public Model, public virtual IClubsModel, public virtual IProfileModel {
 public:
  Ref<ClubsClient::IClub> Club() const override { return club_; }
  void ResetClubInfo() override {}
  bool CheckKickedOut() override { return false; }

  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const override { return profile_; }
  Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> RetrieveProfile() override {
    return PromiseFactory::CreateFulfilledPromise(profile_);
  }

 private:
  static Ref<ClubsClient::Club> OnlyClub() {
    const auto club = MakeRef<ClubsClient::Club>();
    club->Id = 1;
    return club;
  }

  const Ref<ClubsClient::IClub> club_ = OnlyClub();
  const Ref<PlayerProfileClient::IPlayerProfile> profile_ =
      MakeRef<PlayerProfileClient::IPlayerProfile>(PlayerProfileClient::PlayerProfile{"You"});
};

const Row<ModelLocator> clubPushes(19, [](ModelLocator& models) { models.AddModel<ClubsFayeModel>(); });
const Row<ModelLocator> leaguePushes(20, [](ModelLocator& models) { models.AddModel<LeaguesFayeModel>(); });
const Row<ModelLocator> dispatcher(21, [](ModelLocator& models) { models.AddModel<FayeDispatcherModel>(); });
const Row<ModelLocator> member(42, [](ModelLocator& models) { models.AddModel<Member>(); });
const Row<ModelLocator> chat(43, [](ModelLocator& models) {
  const auto& configuration = ApplicationConfigurationStorage::Instance();
  models.AddModel(MakeRef<ChatModel>(
      ChatService{configuration.ChatUrl, configuration.ProductionChatToken, configuration.DebugChatToken}));
});

}  // namespace
}  // namespace Veltro
