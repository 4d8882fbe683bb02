/*
 * Runs the removal against a clubs model whose requests can be made to fail one at a time, and
 * checks which trigger fires, which ids were sent and which error is shown. One set of models
 * serves all cases, while the presenter is made anew for each.
 */
#include "app/clubs/admin/RemoveUserFromClub.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/lobby/TestScreens.h"
#include "backend/transport/ApiException.h"
#include "contracts/registry/TestRecords.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"

namespace Veltro {
namespace {

class LeavingMembers final : public Model, public TestClubsModel {
 public:
  // Compared with the name of the method; an empty text lets both succeed.
  std::string Failing;  // the question that isn't answered well
  std::vector<std::int32_t> Removed;

  Ref<Promise<>> RemoveClubMember(const List<std::int32_t>& memberIds) override {
    // Noted even when the request is then refused, so a case can tell a refused request from one
    // that was never sent.
    Removed = *memberIds;
    return Answer("RemoveClubMember");
  }
  Ref<Promise<>> UpdateClubInfo() override { return Answer("UpdateClubInfo"); }

 private:
  // The failure is an ApiException because the presenter looks at the club again only for that
  // kind.
  Ref<Promise<>> Answer(const std::string& question) const {
    return question == Failing ? PromiseUtil::CreateFailedPromise(MakeFailure<Rest::ApiException>(422, "No"))
                               : PromiseFactory::CreateFulfilledPromise();
  }
};

class RemovalModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<LeavingMembers>();
  }
};

class RemoveUserFromClubTest : public testing::Test, public WaysOut {};

TEST_F(RemoveUserFromClubTest, EndsWhateverHappens) {
  constexpr std::int64_t Cut = (std::int64_t{1} << 32) + 31;  // whose low half names somebody else
  struct Case {
    std::optional<std::int64_t> Chosen;
    std::string Failing;
    std::vector<std::int32_t> Removed;
    std::string Way;
    std::string Told;
  };
  const std::string again = Error::GenericError->Description;
  const Case cases[] = {{31, "", {31}, "removed ", ""},
                        {31, "RemoveClubMember", {31}, "failed ", again},
                        {31, "UpdateClubInfo", {31}, "failed ", ""},     // the member has gone
                        {32, "RemoveClubMember", {32}, "removed ", ""},  // and this one before
                        {{}, "", {}, "failed ", again},
                        {-1, "", {}, "failed ", again},
                        {Cut, "", {}, "failed ", again}};
  const auto models = Lumen::Object::Make("Models")->Add<RemovalModels>();
  const auto clubs = models->Get<LeavingMembers>();
  // The club never changes during the test. So 31 counts as still there after a refused removal,
  // which makes it a failure, while 32 is missing from the list and counts as removed.
  clubs->Home = Read<ClubsClient::Club>(R"({"id": 1, "members": [{"member_id": 31}]})");
  for (const Case& each : cases) {
    // What the last case left in the shared state would otherwise be added to this one's.
    ways.clear();
    clubs->Removed.clear();
    clubs->Failing = each.Failing;
    clubs->MemberToBeRemoved = each.Chosen;
    const auto removal = Lumen::Object::Make("Removal")->Add<RemoveUserFromClubPresenter>();
    // The triggers are noted before the screen opens, since the promises are already settled and
    // the outcome fires during the start.
    Note(removal->ClubMembersUpdated, "removed");
    Note(removal->MemberRemovedFailed, "failed");
    OpenScreen(&removal->Owner());
    EXPECT_EQ(ways, each.Way) << each.Chosen.value_or(0) << " " << each.Failing;
    // Stays empty for no choice, for -1 and for Cut: these must fail before any request is sent.
    EXPECT_EQ(clubs->Removed, each.Removed);
    EXPECT_EQ(DismissError(*models), each.Told);
    removal->Owner().Destroy();
  }
}

}  // namespace
}  // namespace Veltro
