/*
 * Declares what the notices model needs from the backend, and the implementation that goes through
 * the REST API. The model holds only the interface, so another source can take its place.
 */
#pragma once

#include "app/accounts/notices/PlayerNotice.h"
#include "app/rest/ServiceClients.h"
#include "base/Event.h"

namespace Veltro {

class IApplicationContext;
class IDataRouterService;
struct InitData;

class IPlayerNoticesService {
 public:
  virtual ~IPlayerNoticesService() = default;
  virtual Ref<Promise<List<Ref<INoticeDetail>>>> GetPendingNotices(const Text& languageCode) = 0;
  // A fulfilled promise doesn't mean the answer was accepted; the status has to be looked at.
  virtual Ref<Promise<PlayerNoticeStatus>> SetPlayerNotice(std::int32_t noticeId, const Text& response) = 0;
};

class PlayerNoticesService final : public Tracked, public IPlayerNoticesService {
 public:
  PlayerNoticesService(Ref<INoticeApi> api, Ref<IApplicationContext> app,
                       const Ref<IDataRouterService>& router);

  Ref<Promise<List<Ref<INoticeDetail>>>> GetPendingNotices(const Text& languageCode) override;
  Ref<Promise<PlayerNoticeStatus>> SetPlayerNotice(std::int32_t noticeId, const Text& response) override;

 private:
  void OnSessionStart(const Ref<const InitData>& data);

  // The const is for the reference alone: OnSessionStart still sets the host of the object behind
  // it.
  const Ref<INoticeApi> api_;
  const Ref<IApplicationContext> app_;
};

}  // namespace Veltro
