/*
 * Declares a tile that leads to a room: the template holds category and room type, and the view
 * offers both and reports clicks.
 */
#pragma once

#include "app/lobby/RoomType.h"
#include "app/lobby/tiles/TileDecorators.h"
#include "contracts/games/GameTypes.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Components {

class RoomTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  GameCategory Category{};
  Veltro::RoomType RoomType{};
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

class RoomTilePresenter final : public PresenterBehaviour {};

// Leads to a room. Which one that is stands in its template.
class RoomTileView final : public ViewBehaviour<RoomTilePresenter, Prefabs::Components::RoomTileProperties> {
 public:
  // Carries the tile itself, so one listener can serve several tiles and ask the sender for its
  // Category and RoomType.
  Event<RoomTileView&> Pressed;

  using Base::Initialize;
  // This overload would hide those of the base class without the using line above it.
  void Initialize(const Ref<RoomTileDecorator>& tile);

  GameCategory Category() const { return Prefab()->Category; }
  Veltro::RoomType RoomType() const { return Prefab()->RoomType; }

 private:
  void OnButtonPressed() { Pressed.Raise(*this); }
};

}  // namespace Veltro
