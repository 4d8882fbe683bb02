/*
 * Sits between the notices model and the REST API. It adds the API token to each call, logs
 * failures, and turns raw answers into a list or a status that the model can use without further
 * checks.
 */
#include "app/accounts/notices/PlayerNoticesService.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "platform/context/IApplicationContext.h"

namespace Veltro {

PlayerNoticesService::PlayerNoticesService(Ref<INoticeApi> api, Ref<IApplicationContext> app,
                                           const Ref<IDataRouterService>& router)
    : api_(std::move(api)), app_(std::move(app)) {
  // The host isn't known yet at this point. It comes with the session data, so requests should
  // wait until that has been published.
  router->Subscribe<IInitData>(this, &PlayerNoticesService::OnSessionStart);
}

void PlayerNoticesService::OnSessionStart(const Ref<const InitData>& data) {
  // Changes the API object in place, so a later session's address applies to the requests that
  // follow.
  api_->Host = data->Settings->BaseUrl;
}

Ref<Promise<List<Ref<INoticeDetail>>>> PlayerNoticesService::GetPendingNotices(const Text& languageCode) {
  const auto answer = api_->PendingNotices(app_->ApiToken(), languageCode);
  // Only a side branch for the log; the caller gets the promise that Following makes from the same
  // answer.
  answer->Fail([](const Failure& why) { Log::Warn("PlayerNoticesService", "{0}", why); });
  // An answer such as {} has no list. An empty one takes its place, as the model dereferences what
  // it gets.
  return Following<List<Ref<INoticeDetail>>>(
      answer, [](const Ref<INoticeList>& list) { return list->Notice ? list->Notice : EmptyList(); });
}

// Fulfilled whenever the backend's answer could be read, even if its status is Failed. Turning
// that into a failure is up to the model.
Ref<Promise<PlayerNoticeStatus>> PlayerNoticesService::SetPlayerNotice(std::int32_t noticeId,
                                                                       const Text& response) {
  const auto answer = api_->UpdatePlayerNotice(app_->ApiToken(), noticeId, response);
  answer->Fail([](const Failure& why) { Log::Warn("PlayerNoticesService", "{0}", why); });
  return Following<PlayerNoticeStatus>(answer, [](const Ref<IUpdatePNResponse>& status) {
    return PlayerNoticeStatusExtensions::Convert(status->Status);
  });
}

}  // namespace Veltro
