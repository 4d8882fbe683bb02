#pragma once

#include <string>
#include <utility>

#include "base/Event.h"
#include "lumen/scene/Handle.h"

namespace Lumen {
class Object;
}

namespace Veltro {

class IBundlesDownloadTokenReader;
class IBundlesLoadTokenReader;
class IMessageBus;

// What takes part in a state of the screens. Initialize is called once, OnEnterState and OnExitState each
// time, and Dispose just before the component is destroyed.
class IStateComponent {
 public:
  virtual ~IStateComponent() = default;

  virtual std::string Name() const = 0;  // of its object
  virtual Lumen::Handle<Lumen::Object> gameObject() const = 0;
  virtual void Initialize() = 0;
  virtual void OnEnterState() = 0;
  virtual void OnExitState() = 0;
  virtual void Dispose() = 0;

  // How others bring it in and out. Several may ask, such as the state machine and the view that has made a
  // row: it is initialised once, and isn't entered again before it was left.
  void InitializeState() {
    if (!std::exchange(isInitialized_, true)) Initialize();
  }
  void EnterState() {
    if (entered_) return;
    entered_ = MakeRef<Tracked>();
    OnEnterState();
  }
  void ExitState() {
    EndStay();
    OnExitState();
  }

 protected:
  // The owner of what OnEnterState listens to. It goes before OnExitState, whose work nobody here hears.
  Tracked* Entered() const { return &*entered_; }
  void EndStay() { entered_ = nullptr; }

 private:
  bool isInitialized_ = false;
  Ref<Tracked> entered_;
};

// Is told when the state's triggers can be fired.
class IStateComponentWithStartState : public virtual IStateComponent {
 public:
  virtual void OnStartState() = 0;
};

// Gets the state's bundles before it is entered.
class IStateComponentWithPreloader : public virtual IStateComponent {
 public:
  virtual void SetLoadTokens(const Ref<IBundlesLoadTokenReader>& load,
                             const Ref<IBundlesDownloadTokenReader>& download) = 0;
};

// Holds the state's entry back until it raises the event.
class IStateComponentWithManualControl : public virtual IStateComponentWithPreloader {
 public:
  Event<> StartAssetHandling;
};

class IStateComponentWithMessageBus : public virtual IStateComponent {
 public:
  virtual void SetMessageBus(const Ref<IMessageBus>& bus) = 0;
};

// Takes what a trigger hands over, if it has exactly this type. That comes before Initialize.
template <class TPayload>
class IStateComponentWithPayload : public virtual IStateComponent {
 public:
  virtual void SetPayload(const TPayload& payload) = 0;
};

// Marks what a visual transition moves.
class ITransitionComponent {
 public:
  virtual ~ITransitionComponent() = default;
};

}  // namespace Veltro
