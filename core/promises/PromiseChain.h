#pragma once

#include <deque>

#include "core/promises/DisposablePromise.h"

namespace Veltro {

// Begins one piece of work when its turn comes.
using PromiseStep = std::function<Ref<Promise<>>()>;

class DoPromiseChainException : public Exception {
 public:
  DoPromiseChainException() : Exception("Do was called more than once") {}
};
class DoPromiseSequenceException : public Exception {
 public:
  DoPromiseSequenceException() : Exception("Do was called more than once") {}
};
class PromiseChainDispatchedException : public Exception {
 public:
  PromiseChainDispatchedException() : Exception("Dispatch should not be called") {}
};
class PromiseSequenceDispatchedException : public Exception {
 public:
  PromiseSequenceDispatchedException() : Exception("Dispatch should not be called") {}
};
class PromiseSequenceAlreadyDispatchedException : public Exception {
 public:
  PromiseSequenceAlreadyDispatchedException()
      : Exception("Attempted to chain a promise on to a PromiseSequence that has already been dispatched.") {}
};

// Steps that run one after another. The chain is fulfilled after the last of them and fails with the first
// that fails; the steps behind that one never begin. Four kinds report progress and take misuse differently.
//
//   PromiseChain::Make()
//       ->Chain(this, &StartModel::LoadPlayer)
//       ->Chain(this, [this] { return LoadShop(); }, hasShop)
//       ->Do()
//       ->Then(this, &StartModel::TellReady);
class IPromiseChain : public DisposablePromise<> {
 public:
  // Without the condition nothing is added. A running chain takes further steps.
  Ref<IPromiseChain> Chain(PromiseStep step, bool condition = true);
  // When its turn comes and its owner is gone, the chain fails as aborted.
  template <std::derived_from<Tracked> Owner, class Function>
  Ref<IPromiseChain> Chain(Owner* owner, Function function, bool condition = true) {
    const auto step = [owner, life = owner->Life(), function]() -> Ref<Promise<>> {
      if (life.Ended()) return OwnerGone();
      if constexpr (std::is_member_function_pointer_v<Function>)
        return (owner->*function)();
      else
        return function();
    };
    return Chain(PromiseStep(step), condition);
  }

  // Begins the first step. An empty chain is fulfilled at once.
  Ref<Promise<>> Do();

  void Dispatch() override;  // a chain fulfils itself, so from outside this makes it fail
  void Dispose() override;

 protected:
  virtual void WhenChained() {}
  virtual void WhenStepReports(float progress) = 0;
  virtual void WhenStepEnds() {}
  [[noreturn]] virtual void DoneTwice() const = 0;
  virtual Failure DispatchedFailure() const = 0;

  int Completed() const { return completed_; }
  int Chained() const { return chained_; }
  int ChainedBeforeDo() const { return chainedBeforeDo_; }

 private:
  static Ref<Promise<>> OwnerGone();
  void Next();
  void StepEnded();
  void DropSteps();
  void WhenSettled() override;

  std::mutex stepsMutex_;  // a running chain can be disposed of on another thread
  std::deque<PromiseStep> steps_;
  int completed_ = 0;
  int chained_ = 0;
  int chainedBeforeDo_ = 0;
  bool hasHadDoInvoked_ = false;
};

// Reports the progress of the running step as its own.
class PromiseChain : public IPromiseChain {
 public:
  static Ref<PromiseChain> Make() { return Registered(new PromiseChain); }

 protected:
  PromiseChain() = default;
  void WhenStepReports(float progress) override { ReportProgress(progress); }
  void DoneTwice() const override { throw DoPromiseChainException(); }
  Failure DispatchedFailure() const override { return MakeFailure<PromiseChainDispatchedException>(); }
};

// Reports how much of all its steps is done, those that were added late included.
class PromiseChainWithTotalProgress : public PromiseChain {
 public:
  static Ref<PromiseChainWithTotalProgress> Make() { return Registered(new PromiseChainWithTotalProgress); }

 protected:
  PromiseChainWithTotalProgress() = default;
  void WhenStepReports(float progress) override { ReportProgress((Completed() + progress) / Chained()); }
};

// Reports how much is done of the steps that it began with. Once settled, it refuses further ones.
class PromiseSequence : public IPromiseChain {
 public:
  static Ref<PromiseSequence> Make() { return Registered(new PromiseSequence); }

 protected:
  PromiseSequence() = default;
  void WhenChained() override {
    if (State() != PromiseState::Pending) throw PromiseSequenceAlreadyDispatchedException();
  }
  void WhenStepReports(float progress) override {
    ReportProgress((Completed() + progress) / ChainedBeforeDo());
  }
  void DoneTwice() const override { throw DoPromiseSequenceException(); }
  Failure DispatchedFailure() const override { return MakeFailure<PromiseSequenceDispatchedException>(); }
};

// Reports after each step, and nothing in between.
class PromiseSequenceWithAutoProgressReporting final : public PromiseSequence {
 public:
  static Ref<PromiseSequenceWithAutoProgressReporting> Make() {
    return Registered(new PromiseSequenceWithAutoProgressReporting);
  }

 private:
  void WhenStepReports(float) override {}
  void WhenStepEnds() override { ReportProgress(static_cast<float>(Completed()) / ChainedBeforeDo()); }
};

}  // namespace Veltro
