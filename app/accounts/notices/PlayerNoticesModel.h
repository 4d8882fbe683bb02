#pragma once

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "core/log/Log.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class IPlayerNoticesService;

class PlayerNoticesModel final : public Model, public virtual IPlayerNoticesModel {
 public:
  void Initialize() override;
  void Reset() override { pending_.clear(); }
  void Dispose() override { pending_.clear(); }

  Ref<IPlayerNotice> NextNotice() const override { return pending_.empty() ? nullptr : pending_.front(); }
  Ref<Promise<>> GetPendingNotices() override;
  void NoticeShown(const Ref<IPlayerNotice>& notice) override;
  Ref<Promise<>> SendAnswer(const Ref<IPlayerNotice>& notice, const Text& answer) override;

 private:
  void TakeNotices(const List<Ref<INoticeDetail>>& notices);

  Ref<IPlayerNoticesService> service_;
  std::vector<Ref<IPlayerNotice>> pending_;  // by priority
};

// What players have been told.
class IPlayerNoticesAnalyticsModel : public virtual IModel {
 public:
  virtual void LogPlayerNoticeShown(std::int32_t noticeId) = 0;
};

// Writes the events to the log.
class PlayerNoticesAnalyticsModel final : public Model, public virtual IPlayerNoticesAnalyticsModel {
 public:
  void LogPlayerNoticeShown(std::int32_t noticeId) override {
    Log::Info(this, "notice_shown, notice: {0}", noticeId);
  }
};

}  // namespace Veltro
