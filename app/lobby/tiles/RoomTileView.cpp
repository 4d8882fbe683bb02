#include "app/lobby/tiles/RoomTileView.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"

namespace Veltro {

DESCRIBE(RoomTilePresenter, (PresenterBehaviour), ())
DESCRIBE(RoomTileView, (RoomTileView::Base), ())

void RoomTileView::Initialize(const Ref<RoomTileDecorator>&) {
  Prefab()->Button->Clicked.Add(this, &RoomTileView::OnButtonPressed);
}

}  // namespace Veltro
