#pragma once

#include "app/accounts/notices/PlayerNotice.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the house has to tell the player before she plays, one after the other.
class IPlayerNoticesModel : public virtual IModel {
 public:
  Event<> NoticesReceived;

  virtual Ref<IPlayerNotice> NextNotice() const = 0;  // none when all have been shown
  bool HasPendingNotices() const { return NextNotice() != nullptr; }
  virtual Ref<Promise<>> GetPendingNotices() = 0;  // replaces those that wait
  virtual void NoticeShown(const Ref<IPlayerNotice>& notice) = 0;
  virtual Ref<Promise<>> SendAnswer(const Ref<IPlayerNotice>& notice, const Text& answer) = 0;
};

}  // namespace Veltro
