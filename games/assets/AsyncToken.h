/*
 * Follows the work on one item and on a tree of child tokens, and tells listeners about it through
 * a promise. Whoever does the work sets the item, appends children, locks them and then reports.
 * Locking subscribes the parent to the promises of its children, so progress, completion and
 * failure climb the tree step by step. A token ends once: whatever is reported afterwards leaves
 * its phase alone.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "base/DateTime.h"
#include "base/Guid.h"
#include "core/promises/Promise.h"
#include "games/assets/AssetErrors.h"

namespace Veltro {

// The order matters: Ended() takes every phase after InProgress for an end.
enum class AsyncTokenLifecyclePhase : std::int32_t { Created, InProgress, Failed, Completed, Cancelled };

struct AsyncTokenState {
  static std::string TimeText(DateTime time);

  // Until the work starts or ends, the times hold the text of a default DateTime, not an empty
  // one.
  std::string StartTime = TimeText({});
  std::string EndTime = TimeText({});
  std::string TokenId = NewGuid();
  AsyncTokenLifecyclePhase Phase = AsyncTokenLifecyclePhase::Created;
  float Progress = 0;

  void SetProgressStarted();
  void End(AsyncTokenLifecyclePhase phase);
  bool Ended() const { return Phase > AsyncTokenLifecyclePhase::InProgress; }
};
using IAsyncTokenStateReader = const AsyncTokenState;

// How work on an item and on the items of child tokens is going.
template <class T>
class IAsyncTokenReader {
 public:
  using Items = std::vector<Ref<T>>;

  virtual ~IAsyncTokenReader() = default;

  virtual Ref<Veltro::Promise<Items>> Promise() const = 0;  // of the finished items
  virtual IAsyncTokenStateReader& State() const = 0;

  // Those of the children come first.
  virtual Items AllItems() const = 0;
  virtual Items ItemsInProgress() const = 0;
  virtual Items ItemsFailed() const = 0;
  virtual Items ItemsFinished() const = 0;
};

// Whoever does the work reports here. The children count from LockChildren on: the token completes when
// nothing in the whole tree is in progress any more, and ends with the first child that fails.
template <class T>
class AsyncToken : public Tracked, public virtual IAsyncTokenReader<T> {
 public:
  using typename IAsyncTokenReader<T>::Items;

  // Children are compared by reference and only with the direct ones, so the same token deeper in
  // the tree isn't noticed.
  void Append(Ref<AsyncToken> child) {
    if (appendingLocked_) throw InvalidOperationException("Unable to append, as the token is already locked");
    if (std::ranges::find(childTokens_, child) != childTokens_.end()) {
      throw InvalidOperationException("Child token already registered");
    }
    childTokens_.push_back(std::move(child));
  }
  // A child that ended before the lock still counts, because its promise tells new listeners at
  // once. The lock is set first, so that a listener running inside the loop can't append and
  // disturb the iteration.
  void LockChildren() {
    appendingLocked_ = true;
    for (const auto& child : childTokens_) {
      // Takes in what the children had reached before anyone listened to them.
      ReportProgress();
      child->promise_->Then(this, &AsyncToken::WhenChildCompletes)
          ->Progress(this, &AsyncToken::WhenChildProgresses)
          ->Fail(this, &AsyncToken::WhenChildFails);
    }
  }

  // Setting the item also starts the token: the phase becomes InProgress and the start time is
  // stamped.
  void SetItemBeingLoaded(Ref<T> item) {
    if (item_) {
      throw InvalidOperationException("Bundle already set, unable to set bundle for the second time");
    }
    state_.SetProgressStarted();
    item_ = std::move(item);
  }
  void ReportItemLoadProgress(float progress) {
    RequireItem("Item not set, unable to report progress");
    // On a scale where 1 stands for done; the value isn't clamped.
    itemLoadProgress_ = progress;
    ReportProgress();
  }
  void ReportItemLoadFailure(const Failure& failure) {
    RequireItem("Item not set, unable to report load failure");
    // Set even when the token has already ended, so the item is listed as failed although Fail()
    // then changes nothing.
    itemLoadFailed_ = true;
    Fail(failure);
  }
  void ReportItemLoadComplete() {
    RequireItem("Item not set, unable to report item load completion");
    // Only the item is done here; the token goes on while anything below it is in progress.
    itemLoadComplete_ = true;
    AttemptCompletion();
  }

  void Fail(const Failure& failure) { End(AsyncTokenLifecyclePhase::Failed, failure); }
  void Cancel() {
    End(AsyncTokenLifecyclePhase::Cancelled, MakeFailure<LoadingCancelledException>("Loading cancelled"));
  }

  Ref<Veltro::Promise<Items>> Promise() const override { return promise_; }
  IAsyncTokenStateReader& State() const override { return state_; }
  Items AllItems() const override {
    return Collect([](const AsyncToken&) { return true; });
  }
  // A cancelled item still counts as in progress, since Cancel() sets neither of the two flags.
  Items ItemsInProgress() const override {
    return Collect(
        [](const AsyncToken& token) { return !token.itemLoadComplete_ && !token.itemLoadFailed_; });
  }
  // The pointer to a data member works as a test because Collect calls it through std::invoke,
  // which reads that member of the token.
  Items ItemsFailed() const override { return Collect(&AsyncToken::itemLoadFailed_); }
  Items ItemsFinished() const override { return Collect(&AsyncToken::itemLoadComplete_); }

 private:
  void WhenChildCompletes(const Items&) { AttemptCompletion(); }
  // A token without an item of its own is started by the first progress of a child.
  void WhenChildProgresses(float) {
    if (state_.Phase == AsyncTokenLifecyclePhase::Created) state_.SetProgressStarted();
    ReportProgress();
  }
  // The type of the failure tells a cancelled child from a broken one. Cancel() makes a new
  // failure, while any other is passed on as the same object.
  void WhenChildFails(const Failure& failure) {
    dynamic_pointer_cast<const LoadingCancelledException>(failure) ? Cancel() : Fail(failure);
  }

  void RequireItem(const char* complaint) const {
    if (!item_) throw InvalidOperationException(complaint);
  }

  // The mean of the own item and the direct children, each with equal weight however large its
  // subtree is. With the item at 0 and children at 1 and 0.5, it is 1.5 / 3 = 0.5. Callers have an
  // item or at least one child, so the divisor is never 0.
  void ReportProgress() {
    if (state_.Ended()) return;
    float sum = item_ ? itemLoadProgress_ : 0;
    for (const auto& child : childTokens_) sum += child->state_.Progress;
    state_.Progress = sum / static_cast<float>(childTokens_.size() + (item_ ? 1 : 0));
    promise_->ReportProgress(state_.Progress);
  }

  // Looks through the whole tree each time, so it doesn't matter which item finishes last. A
  // failed item anywhere below prevents completion.
  void AttemptCompletion() {
    if (state_.Ended() || !ItemsInProgress().empty() || !ItemsFailed().empty()) return;
    // Set outright, since an item may complete without ever having reported progress.
    state_.Progress = 1;
    state_.End(AsyncTokenLifecyclePhase::Completed);
    const auto promise = promise_;  // its listeners may let go of the token
    const Items finished = ItemsFinished();
    // Comes before the result, so a parent has updated its own progress by the time it checks
    // whether it is complete.
    promise->ReportProgress(1);
    promise->Dispatch(finished);
  }

  // The first end wins. The state changes before the promise reports, so listeners see the final
  // phase, and an end they cause in turn stops at this check.
  void End(AsyncTokenLifecyclePhase phase, const Failure& failure) {
    if (state_.Ended()) return;
    state_.End(phase);
    promise_->ReportFail(failure);
  }

  // Goes depth first, children in the order they were appended and then the own item. An item held
  // by two tokens is listed twice.
  template <class Test>
  Items Collect(Test test) const {
    Items items;
    for (const auto& child : childTokens_) {
      const Items below = child->Collect(test);
      items.insert(items.end(), below.begin(), below.end());
    }
    if (item_ && std::invoke(test, *this)) items.push_back(item_);
    return items;
  }

  const Ref<Veltro::Promise<Items>> promise_ = MakeRef<Veltro::Promise<Items>>();
  AsyncTokenState state_;
  std::vector<Ref<AsyncToken>> childTokens_;
  bool appendingLocked_ = false;
  Ref<T> item_;
  float itemLoadProgress_ = 0;
  bool itemLoadComplete_ = false;
  bool itemLoadFailed_ = false;
};

}  // namespace Veltro
