#pragma once

#include <limits>

#include "framework/mvp/ViewBehaviour.h"
#include "games/engineclient/IGameTouchArea.h"
#include "games/kit/native/PavexTouch.h"
#include "lumen/device/Screen.h"
#include "lumen/ui/PointerEvent.h"

namespace Veltro::Prefabs::Components::InGame {

class GameInputHandlerProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Components::InGame

namespace Veltro {

class IPavexModel;

// Hands the first finger on the game to the kit, and no other one until that is gone.
class GameInputHandlerPresenter : public PresenterBehaviour {
 public:
  static constexpr std::int32_t DefaultId = std::numeric_limits<std::int32_t>::min();  // no finger
  static constexpr float OutOfScreenPosition = -1000;

  void Initialize() override;

  void SetPointerDown(const Lumen::PointerEvent& event);
  void SetPointerUp(const Lumen::PointerEvent& event);
  void SetPointerMove(const Lumen::PointerEvent& event);
  void SetPointerExit(const Lumen::PointerEvent& event);

  // The kit counts from the top left, on the screen that it was started on.
  PavexTouch ConvertPointerEventToPavexTouch(const Lumen::PointerEvent& event, Lumen::TouchPhase phase) const;
  // Seems to leave the screen, so that nothing is pressed.
  PavexTouch CreateCancellationTouch(const Lumen::PointerEvent& event) const;

 private:
  void Touch(const PavexTouch& touch);

  Lumen::Handle<IPavexModel> pavexModel_;
  std::int32_t currentPointerId_ = DefaultId;
  const float originalScreenWidth_ = static_cast<float>(Lumen::Screen::Width());
  const float originalScreenHeight_ = static_cast<float>(Lumen::Screen::Height());
};

class GameInputHandlerView : public ViewBehaviour<GameInputHandlerPresenter,
                                                  Prefabs::Components::InGame::GameInputHandlerProperties>,
                             public Lumen::IPointerDownHandler,
                             public Lumen::IPointerUpHandler,
                             public Lumen::IPointerExitHandler,
                             public Lumen::IDragHandler,
                             public IGameTouchArea {
 public:
  void WhenPointerDown(const Lumen::PointerEvent& event) override { Presenter()->SetPointerDown(event); }
  void WhenPointerUp(const Lumen::PointerEvent& event) override { Presenter()->SetPointerUp(event); }
  void WhenPointerLeft(const Lumen::PointerEvent& event) override { Presenter()->SetPointerExit(event); }
  void WhenDragged(const Lumen::PointerEvent& event) override { Presenter()->SetPointerMove(event); }
};

}  // namespace Veltro
