#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "games/catalogue/IGameSession.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Lumen {
class Sprite;
}

namespace Veltro::Prefabs::Views {

class ChangeOrientationPromptProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> GameLogo;
  Lumen::Handle<Lumen::Label> TextOne, TextTwo;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Whether the session's game is held upright. Without a session, nothing is.
bool IsUpright(const Ref<IGameSession>& session);

// Sends a game that is about to start one of two ways. It has no view.
class GameOrientationCheck final : public PresenterBehaviour,
                                   public IStateComponentWithPayload<Ref<IGameSession>>,
                                   public IStateComponentWithStartState {
 public:
  Trigger<Ref<IGameSession>> Portrait;
  Trigger<Ref<IGameSession>> Landscape;

  void SetPayload(const Ref<IGameSession>& session) override { session_ = session; }
  void OnStartState() override;

 private:
  Ref<IGameSession> session_;
};

// The same for the game that already runs.
class GameOrientationSelector final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> Landscape;
  Trigger<> Portrait;

  void OnStartState() override;
};

// Turns the screen upright on the way into a game, and doesn't wait until the player has followed.
class ChangeOrientationPromptPresenter final : public PresenterBehaviour,
                                               public IStateComponentWithPayload<Ref<IGameSession>>,
                                               public IStateComponentWithStartState {
 public:
  Trigger<Ref<IGameSession>> Complete;
  Event<Ref<Lumen::Sprite>> LogoSpriteRetrieved;

  void SetPayload(const Ref<IGameSession>& session) override { session_ = session; }
  void OnEnterState() override;
  void OnStartState() override;

 private:
  Ref<IGameSession> session_;
};

class ChangeOrientationPromptView : public ViewBehaviour<ChangeOrientationPromptPresenter,
                                                         Prefabs::Views::ChangeOrientationPromptProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
