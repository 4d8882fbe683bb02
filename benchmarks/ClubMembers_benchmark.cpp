/*
 * Measures the frame in which a club's home view gets its list of members. ClubModels registers a
 * test user and the models, Members makes the data for the rows, and ListMembers instantiates the
 * prefab, connects a MemberList to its presenter and hands it the members. What is timed is
 * setting the items, raising the event and one step of the world; emptying the list again happens
 * while the clock is paused.
 */
#include <benchmark/benchmark.h>

#include "app/clubs/TestClubsModel.h"
#include "app/clubs/home/MemberList.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/TestProfile.h"
#include "backend/routing/TestUser.h"
#include "base/ProcessState.h"
#include "benchmarks/Stage.h"
#include "framework/app/TestModels.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

class PackagedAssets final : public Model, public virtual Norvik::IAssetsModel {
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info& type) const override {
    return Lumen::Bundle::Find(path, type);
  }
};

class LeagueInItsRound final : public Model, public TestLeagues {
  bool ShowRoundStandings() const override { return true; }
};

class MemberProfiles final : public Model, public TestProfile {
  // Asks for the assets model, which ClubModels adds before this one. The library is loaded once
  // and kept, so that every later request gets the same avatars.
  void Initialize() override { avatars_ = Veltro::PlayerAvatarLibrary::Load(Get<Norvik::IAssetsModel>()); }
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return avatars_; }

  Ref<Veltro::PlayerAvatarLibrary> avatars_;
};

class OwnClub final : public Model, public TestClubsModel {
  void Initialize() override { Player = MakeRef<IClubsUserProfile>(); }
};

class ClubModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>("me"));
    AddModel<PackagedAssets>();
    AddModel<Norvik::LocaleModel>();
    AddModel<LeagueInItsRound>();
    AddModel<MemberProfiles>();
    AddModel<OwnClub>();
  }
};

std::vector<Ref<IClubMemberDecorator>> Members(std::int64_t count,
                                               const Lumen::Handle<IProfileModel>& profiles) {
  std::vector<Ref<IClubMemberDecorator>> members;
  for (std::int32_t rank = 1; rank <= count; ++rank) {
    const auto profile = ProfileOf(rank, Format("Member {0}", rank));
    // Ids run from 0 to 7 and then repeat: rank 7 gets 7, rank 8 gets 0 and rank 9 gets 1. Fifty
    // members thus share eight avatars.
    profile->AvatarId = rank % 8;
    // The number falls by 1,234 with each rank: 98,766 for rank 1 and 38,300 for rank 50. It would
    // drop below zero from rank 82 on.
    members.push_back(MakeRef<IClubMemberDecorator>(
        MakeRef<IClubsUserProfile>(IClubsUserProfile{nullptr, profile, 100'000 - 1'234 * rank, rank}),
        profiles));
  }
  return members;
}

// The first frame in which the club's home has that many members, at 1280x720 and without a graphics chip.
// Their pictures are loaded already.
void ListMembers(benchmark::State& state) {
  {
    Lumen::Screen::Open(1280, 720, false);
    const Stage stage;
    const auto models = Lumen::Object::Make("Models")->Add<ClubModels>();
    const auto home = PrefabObject::Instantiate(Stage::Load<Lumen::Template>("Prefabs/View_ClubHome.prefab"),
                                                stage.Canvas, false, false, false);
    home->Find("Stage/League")->SetActive(false);
    home->Find("Stage/Members")->SetActive(true);
    const auto presenter = home->Get<ClubHomePresenter>();
    MemberList list;
    list.Connect(presenter, home->Get<Prefabs::Views::ClubHomeProperties>());
    const auto members = Members(state.range(0), models->Get<IProfileModel>());
    const auto show = [&](const std::vector<Ref<IClubMemberDecorator>>& shown) {
      // The items are set before the event is raised, so that its listeners find the new list.
      presenter->MembersItems = shown;
      presenter->ClubInfoLoaded.Raise();
      Lumen::World::Step(.02);
    };
    for (auto _ : state) {
      show(members);
      state.PauseTiming();
      // Without this, every iteration after the first would show members that are there already.
      show({});
      state.ResumeTiming();
    }
    Lumen::Screen::Close();
  }
  // Comes after the block, so that the stage and the list are gone before the global state is
  // reset.
  ResetForTests();
}
BENCHMARK(ListMembers)->Arg(5)->Arg(50)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
