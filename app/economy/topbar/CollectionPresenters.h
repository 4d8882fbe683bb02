/*
 * Declares two presenters for collections: the locker's methods fire public triggers that others
 * can listen to, while the second adds nothing to its base.
 */
#pragma once

#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

// The screens with what the player has collected.
namespace Veltro {

class CollectionLockerPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Closed;
  Trigger<> BackToLobby;
  Trigger<> OpenClubSettings;

  void TriggerClosed() { Closed.Fire(); }
  void TriggerBackToLobby() { BackToLobby.Fire(); }
  void TriggerOpenClubSettings() { OpenClubSettings.Fire(); }
};

class CollectionsPresenter final : public PresenterBehaviour {};

}  // namespace Veltro
