#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class RecoveryEnteredProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class RecoveryFailedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class FastReloadProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// What the player reads while a game does something else than play. Each stays long enough to be read.

// The game resumes a round that was interrupted.
class RecoveryEnteredPresenter : public PresenterBehaviour {
 public:
  Trigger<> Completed;
  Trigger<> Failed;

  bool HasExpired() const { return hasExpired_; }
  bool HasCompletedRecovery();

  void Initialize() override;

 private:
  Lumen::Routine ExpireMessage();
  void OnLoadingStatusChanged(LoadingStatus) { LeaveWhenOver(); }
  void LeaveWhenOver();

  bool hasExpired_ = false;
};

class RecoveryFailedPresenter : public PresenterBehaviour {
 public:
  Trigger<> Completed;

  void Initialize() override;

 private:
  Lumen::Routine OnMessageExpired();
};

// The game begins anew, with what has changed since it was started.
class FastReloadPresenter : public PresenterBehaviour {
 public:
  Trigger<> Closed;

  void OnEnterState() override;

 private:
  Lumen::Routine OnWaitTimeExpired();
  void OnRestartCompleted();
  void LeaveWhenOver();

  bool hasExpired_ = false;
  bool hasRestarted_ = false;
};

class RecoveryEnteredView
    : public ViewBehaviour<RecoveryEnteredPresenter, Prefabs::Popups::RecoveryEnteredProperties> {
 public:
  void Initialize() override;
};

class RecoveryFailedView
    : public ViewBehaviour<RecoveryFailedPresenter, Prefabs::Popups::RecoveryFailedProperties> {
 public:
  void Initialize() override;
};

class FastReloadView : public ViewBehaviour<FastReloadPresenter, Prefabs::Popups::FastReloadProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
