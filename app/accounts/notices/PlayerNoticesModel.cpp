/*
 * Fetches the notices that wait for the player, hands them out by priority and sends her answers
 * back. GetPendingNotices fills the queue, NextNotice looks at its front, and only NoticeShown
 * takes a notice out, so the same one comes again until it is reported as shown.
 */
#include "app/accounts/notices/PlayerNoticesModel.h"

#include <algorithm>

#include "app/accounts/notices/PlayerNoticesService.h"
#include "backend/routing/IUserService.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void PlayerNoticesModel::Initialize() {
  const auto api = MakeRef<NoticeApi>(VeltroContext()->RestRequestFactory());
  api->OverrideBasePath = "/api";
  service_ = MakeRef<PlayerNoticesService>(api, VeltroContext()->App(), VeltroContext()->Router());
}

// Each call takes a new number, and an answer counts only while its number is the latest. With two
// calls under way, the answer to number 1 finds questions_ at 2 and is dropped, though its promise
// is still fulfilled. A failure leaves the waiting notices as they were.
Ref<Promise<>> PlayerNoticesModel::GetPendingNotices() {
  const auto answer = service_->GetPendingNotices(VeltroContext()->User()->LanguageCode());
  answer
      ->Then(this,
             [this, question = ++questions_](const List<Ref<INoticeDetail>>& notices) {
               if (question == questions_) TakeNotices(notices);
             })
      ->Fail(this, [this](const Failure& why) {
        Log::Warn(this, "Failed to fetch pending notices. Exception: {0}", why);
      });
  return OutcomeOf(answer);
}

void PlayerNoticesModel::TakeNotices(const List<Ref<INoticeDetail>>& notices) {
  pending_ = NoticeDetailsExtensions::ToPlayerNoticeCollection(notices);
  // The lowest number comes first, and equal ones keep the backend's order.
  std::ranges::stable_sort(pending_, {}, [](const auto& notice) { return notice->Details->Priority; });
  // Raised last, so that listeners find the new queue, and raised for an empty list too.
  NoticesReceived.Raise();
}

void PlayerNoticesModel::NoticeShown(const Ref<IPlayerNotice>& notice) {
  std::erase(pending_, notice);
  Get<IPlayerNoticesAnalyticsModel>()->LogPlayerNoticeShown(notice->Details->Id);
}

Ref<Promise<>> PlayerNoticesModel::SendAnswer(const Ref<IPlayerNotice>& notice, const Text& answer) {
  return Following<>(service_->SetPlayerNotice(notice->Details->Id, answer), [](PlayerNoticeStatus status) {
    if (status == PlayerNoticeStatus::Succeeded) return;
    const bool isKnown = status == PlayerNoticeStatus::Failed;
    // Throwing here makes the returned promise fail, so a refused answer looks to the caller like
    // any other failure.
    throw Exception(Format("Failed to send the answer. Response: {0}", isKnown ? "Failed" : "Unknown"));
  });
}

}  // namespace Veltro
