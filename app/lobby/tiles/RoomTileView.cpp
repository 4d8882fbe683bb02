/*
 * Wires the button of a room tile, so that a click is passed on through the view's Pressed event.
 */
#include "app/lobby/tiles/RoomTileView.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::RoomTileProperties, (PrefabBehaviour), (Sizer, Button, Category, RoomType))
DESCRIBE(RoomTilePresenter, (PresenterBehaviour), ())
DESCRIBE(RoomTileView, (RoomTileView::Base), ())

void RoomTileView::Initialize(const Ref<RoomTileDecorator>&) {
  // The decorator isn't read here, as category and room type come from the template.
  Prefab()->Button->Clicked.Add(this, &RoomTileView::OnButtonPressed);
}

}  // namespace Veltro
