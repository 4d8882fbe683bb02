/*
 * Runs the notices and user flags models against a test backend over real requests, so that
 * addresses, parameters and the reading of answers are covered as well. The tests set what the
 * backend answers, wait with Settled for a promise to end, and then look at the model and at the
 * last request.
 */
#include "app/accounts/notices/PlayerNoticesModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <future>

#include "app/clubs/model/UserFlagsModel.h"
#include "app/rest/TestServices.h"
#include "backend/transport/RestConnectionFactory.h"

namespace Veltro {
namespace {

class NoticeModels final : public TestServices {
 public:
  // Stands in for the start of a session. PlayerNoticesService takes its host from the published
  // InitData, so a test has to call this after the models are made and before it fetches notices.
  void TellWhereTheServiceIs() const {
    const auto settings = MakeRef<ServerConfiguration>();
    settings->BaseUrl = Backend.Url();
    const auto session = MakeRef<InitData>();
    session->Settings = settings;
    Context->Router()->Publish<IInitData>(session);
  }

 private:
  void CreateModels() override {
    TestServices::CreateModels();
    // Puts in a request factory that makes real connections, which PlayerNoticesModel::Initialize
    // takes from the context for its API.
    Context->Register<IHttpRequestFactory>(
        ServiceType::Infrastructure,
        MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
    AddModel<PlayerNoticesModel>();
    AddModel<PlayerNoticesAnalyticsModel>();
    AddModel<UserFlagsModel>();
  }
};

TEST(PlayerNoticesModelTest, NoticesComeByPriorityAndAreAnswered) {
  const auto models = Lumen::Object::Make("Models")->Add<NoticeModels>();
  const auto notices = models->Get<PlayerNoticesModel>();
  models->TellWhereTheServiceIs();

  // Doubled braces come out of Format as single ones. The last argument goes in before the closing
  // brace, to add further fields to a notice. The odd case of the type checks that case is
  // ignored.
  const auto notice = [](int id, int priority, const char* rest) {
    return Format(
        R"({{"id":{0},"name":"n","priority":{1},"type":"TWO_buttons","language":"en","title":"t","body":"b"{2}}})",
        id, priority, rest);
  };
  models->Answer("/api/notices/list",
                 R"({"notice":[)" + notice(1, 5, "") + "," +
                     notice(2, 1, R"(,"action":[{"type":"yes","label":"Yes","locale_key":"k"}])") + "]}");
  // Sent with priorities 5 and 1, so notice 2 has to come out ahead of notice 1.
  EXPECT_EQ(Settled(notices->GetPendingNotices()), PromiseState::Fulfilled);
  EXPECT_EQ(models->Last("/api/notices/list"), "GET /api/notices/list?api_token=T&language=en");

  const auto first = notices->NextNotice();
  EXPECT_EQ(first->Details->Id, 2);
  EXPECT_EQ(first->TemplateType, PlayerNoticeTemplateType::TwoButtons);
  EXPECT_TRUE(first->IsAnswerRequired());
  notices->NoticeShown(first);
  EXPECT_EQ(notices->NextNotice()->Details->Id, 1);
  EXPECT_FALSE(notices->NextNotice()->IsAnswerRequired());

  // Only "success" may fulfil the promise. An unlisted status, a missing one and a plain failure
  // all have to make it fail, although the request itself went through.
  for (const auto& [answer, outcome] : {std::pair{R"({"status":"success"})", PromiseState::Fulfilled},
                                        {R"({"status":"later"})", PromiseState::Failed},
                                        {"{}", PromiseState::Failed},
                                        {R"({"status":"FAILED"})", PromiseState::Failed}}) {
    models->Answer("/api/notices/answer", answer);
    // Notice 2 has left the queue by now, yet can still be answered, because SendAnswer needs only
    // its id.
    EXPECT_EQ(Settled(notices->SendAnswer(first, "yes")), outcome) << answer;
  }
  EXPECT_EQ(models->Last("/api/notices/answer"),
            "POST /api/notices/answer?api_token=T&notice_id=2&player_answer=yes");
}

// The app may have started anew meanwhile, and the player may have answered what she would be asked again.
TEST(PlayerNoticesModelTest, OnlyTheLatestListCounts) {
  const auto models = Lumen::Object::Make("Models")->Add<NoticeModels>();
  const auto notices = models->Get<PlayerNoticesModel>();
  models->TellWhereTheServiceIs();
  // Shared with the handler of the backend, which clears it when the first request arrives.
  const auto isFirst = MakeRef<std::atomic<bool>>(true);
  std::promise<void> end;
  models->Backend.Serve("/api/notices/list", [isFirst,
                                              wait = end.get_future().share()](const ServerRequest&) {
    if (!isFirst->exchange(false)) return ServerAnswer{200, "{}"};
    // Holds the first answer back until the test sets end, so that the second one overtakes it.
    wait.wait();
    return ServerAnswer{
        200,
        R"({"notice":[{"id":1,"name":"n","priority":1,"type":"","language":"en","title":"t","body":"b"}]})"};
  });
  const auto early = notices->GetPendingNotices();
  // Without this wait the second request might reach the backend first and be the one that is
  // held.
  Lumen::StepUntil([&] { return !*isFirst; });
  EXPECT_EQ(Settled(notices->GetPendingNotices()), PromiseState::Fulfilled);
  end.set_value();
  // The early call still ends well, but its notice must not show up, since the later answer was an
  // empty list.
  EXPECT_EQ(Settled(early), PromiseState::Fulfilled);
  EXPECT_FALSE(notices->HasPendingNotices());
}

TEST(UserFlagsModelTest, AFlagChangesOnceTheBackendHasTakenIt) {
  const auto models = Lumen::Object::Make("Models")->Add<NoticeModels>();
  const auto flags = models->Get<UserFlagsModel>();
  models->StartSession();
  models->Answer("/api/user_flags", R"({"flags":{"recently_removed_from_club":true}})");
  EXPECT_EQ(Settled(flags->InitialiseUserFlags()), PromiseState::Fulfilled);
  EXPECT_TRUE(flags->UserRemovedFromClub());
  EXPECT_FALSE(flags->UserParticipatedInClubs());

  // The refusal has to leave the flag as it was. If the model set it before the backend agreed,
  // the check below would find it true.
  models->Backend.AnswerNext("/api/user_flags/update", {422, "{}"});
  EXPECT_EQ(Settled(flags->SetUserParticipatedInClubs(true)), PromiseState::Failed);
  EXPECT_FALSE(flags->UserParticipatedInClubs());
  models->Answer("/api/user_flags/update", "");
  EXPECT_EQ(Settled(flags->SetUserParticipatedInClubs(true)), PromiseState::Fulfilled);
  EXPECT_TRUE(flags->UserParticipatedInClubs());
  // Only the changed flag is sent, not the removal flag the model also knows.
  EXPECT_EQ(models->Last("/api/user_flags/update"),
            R"(POST /api/user_flags/update?api_token=T {"flags":{"has_been_in_club":true}})");

  // A change of user. The next answer names no flags, so a removal flag that is still true could
  // only be left over from the user before.
  models->User->UserChanged.Raise(nullptr);
  models->Answer("/api/user_flags", R"({"flags":{}})");
  EXPECT_EQ(Settled(flags->InitialiseUserFlags()), PromiseState::Fulfilled);
  EXPECT_FALSE(flags->UserRemovedFromClub()) << "That was somebody else";
}

}  // namespace
}  // namespace Veltro
