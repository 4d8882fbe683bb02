/*
 * Declares the model behind the notices and the one that logs which were shown. The first keeps
 * the queue, and calls the second whenever a notice is reported as shown.
 */
#pragma once

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "base/Format.h"
#include "bridges/analytics/AbstractAnalyticsModel.h"

namespace Veltro {

class IPlayerNoticesService;

class PlayerNoticesModel final : public Model, public virtual IPlayerNoticesModel {
 public:
  void Initialize() override;
  void Reset() override { pending_.clear(); }

  // The null for an empty queue is what HasPendingNotices goes by.
  Ref<IPlayerNotice> NextNotice() const override { return pending_.empty() ? nullptr : pending_.front(); }
  Ref<Promise<>> GetPendingNotices() override;
  void NoticeShown(const Ref<IPlayerNotice>& notice) override;
  Ref<Promise<>> SendAnswer(const Ref<IPlayerNotice>& notice, const Text& answer) override;

 private:
  void TakeNotices(const List<Ref<INoticeDetail>>& notices);

  // Null until Initialize has run, so fetching and answering need that first.
  Ref<IPlayerNoticesService> service_;
  std::vector<Ref<IPlayerNotice>> pending_;  // by priority
  int questions_ = 0;                        // for them; only the answer to the latest counts
};

// What players have been told.
class IPlayerNoticesAnalyticsModel : public virtual IModel {
 public:
  // Called once per NoticeShown, even if that notice was no longer waiting.
  virtual void LogPlayerNoticeShown(std::int32_t noticeId) = 0;
};

class PlayerNoticesAnalyticsModel final : public AbstractAnalyticsModel,
                                          public virtual IPlayerNoticesAnalyticsModel {
 public:
  void LogPlayerNoticeShown(std::int32_t noticeId) override {
    LogEvent("notice_shown", "notice_shown", ToText(noticeId));
  }
};

}  // namespace Veltro
