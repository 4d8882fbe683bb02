#pragma once

#include "app/holders/Components.h"
#include "app/lobby/tiles/TileDecorators.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

class RoomTilePresenter final : public PresenterBehaviour {};

// Leads to a room. Which one that is stands in its template.
class RoomTileView final : public ViewBehaviour<RoomTilePresenter, Prefabs::Components::RoomTileProperties> {
 public:
  Event<RoomTileView&> Pressed;

  using Base::Initialize;
  void Initialize(const Ref<RoomTileDecorator>& tile);

  GameCategory Category() const { return Prefab()->Category; }
  Veltro::RoomType RoomType() const { return Prefab()->RoomType; }

 private:
  void OnButtonPressed() { Pressed.Raise(*this); }
};

}  // namespace Veltro
