#include "core/promises/PromiseChain.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {

Ref<IPromiseChain> IPromiseChain::Chain(PromiseStep step, bool condition) {
  WhenChained();
  if (condition && State() == PromiseState::Pending) {
    const std::scoped_lock lock(stepsMutex_);
    steps_.push_back(std::move(step));
    ++chained_;
  }
  return std::static_pointer_cast<IPromiseChain>(shared_from_this());
}

Ref<Promise<>> IPromiseChain::Do() {
  const auto self = std::static_pointer_cast<Promise<>>(shared_from_this());
  if (std::exchange(hasHadDoInvoked_, true)) DoneTwice();
  chainedBeforeDo_ = chained_;
  Next();
  return self;
}

void IPromiseChain::Next() {
  if (State() != PromiseState::Pending) return;
  std::unique_lock lock(stepsMutex_);
  if (steps_.empty()) {
    lock.unlock();
    return Promise<>::Dispatch();
  }
  const PromiseStep step = std::move(steps_.front());
  steps_.pop_front();
  lock.unlock();

  step()
      ->Then(WhileAlive(this, &IPromiseChain::StepEnded))
      ->Progress(WhileAlive(this, &IPromiseChain::WhenStepReports))
      ->Fail(WhileAlive(this, &BasePromise::ReportFail));
}

void IPromiseChain::StepEnded() {
  ++completed_;
  WhenStepEnds();
  Next();
}

Ref<Promise<>> IPromiseChain::OwnerGone() {
  return PromiseUtil::CreateFailedPromise(
      MakeFailure<OperationAbortedException>("The owner of the next step is gone"));
}

void IPromiseChain::Dispatch() { ReportFail(DispatchedFailure()); }

void IPromiseChain::Dispose() {
  const auto self = shared_from_this();
  DropSteps();
  DisposablePromise::Dispose();
}

void IPromiseChain::WhenSettled() {
  DropSteps();  // they may hold the chain
  DisposablePromise::WhenSettled();
}

void IPromiseChain::DropSteps() {
  std::deque<PromiseStep> dropped;
  const std::scoped_lock lock(stepsMutex_);
  dropped.swap(steps_);
}

}  // namespace Veltro
