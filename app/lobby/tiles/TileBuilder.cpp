/*
 * Turns tile decorators into scene objects: a template is copied, sized to the row height,
 * initialized and then finished with pictures, jackpot block and border. The Build overloads
 * choose the template and the finishing step and leave the rest to Make. The row height is read at
 * construction and again only in FollowHeight, so that has to be called after the strip changes
 * its height, or new tiles are still made for the old one.
 */
#include "app/lobby/tiles/TileBuilder.h"

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "app/lobby/tiles/CrmTile.h"
#include "app/lobby/tiles/GameScrollerView.h"
#include "app/lobby/tiles/GameTileView.h"
#include "app/lobby/tiles/RoomTileView.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/ScalableImageAnchor.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;
using Prefabs::Components::GameTileProperties;

// For tiles that are complete once Initialize has run.
constexpr auto Finished = [](const auto&) {};

// Shows the picture of that name. Unknown and None leave what the template shows.
template <class Label>
void ShowLabel(const Handle<ImageVariantString>& pictures, Label label) {
  if (!pictures) return;
  // This relies on the order of the enum: only values greater than None name a picture, so a new
  // label has to come after None.
  if (label > Label::None) {
    // The variant is chosen by the enumerator's text, so the names in the template have to match
    // those in the enum.
    pictures->SetCurrentVariant(ToText(label));
  } else {
    pictures->Destroy();
  }
}

}  // namespace

TileBuilder::TileBuilder(const Handle<Prefabs::Views::GameScrollerProperties>& strip,
                         SupportedLinkType isSupported)
    : strip_(strip),
      isSupported_(std::move(isSupported)),
      rowHeight_(strip->ScrollerContent->Rect().Height),
      jackpots_(strip->JackpotLibrary),
      borders_(strip->BorderLibrary) {}

// The template has to bring a View whose properties include a Sizer. The finish step runs last
// because BuildJackpot asks the view for its tile, which it gets in Initialize.
template <class View, class Original, class Tile, class Finish>
Handle<View> TileBuilder::Make(const Original& original, const Ref<Tile>& tile, const Handle<Object>& parent,
                               const Finish& finish) const {
  const auto made = PrefabObject::Instantiate(original, parent, false, true, true);
  try {
    const auto view = made->template Get<View>();
    view->Prefab()->Sizer->Resize(tile->TileSize, rowHeight_);
    view->Initialize(tile);
    finish(*view);
    return view;
  } catch (...) {
    // The copy already hangs below its parent, so it has to be removed by hand. The exception
    // still reaches the caller, who gets no tile.
    made->Destroy();
    throw;
  }
}

Handle<IGameTileView> TileBuilder::Build(const Ref<LobbyGameTile>& tile, const Handle<Object>& parent) const {
  if (const auto animated = dynamic_pointer_cast<AnimatedGameTileDecorator>(tile)) {
    return Make<AnimatedGameTileView>(animated->AnimatedTile, tile, parent, [&](AnimatedGameTileView& view) {
      BuildJackpot(view);
      view.ToggleVisibility(tile->IsVisible);
    });
  }
  // A tile that isn't animated has to be a GameTileDecorator, since graphic and logo are read from
  // it below.
  const auto still = dynamic_pointer_cast<GameTileDecorator>(tile);
  return Make<GameTileView>(strip_->GameTilePrefab, tile, parent, [&](GameTileView& view) {
    const GameTileProperties& holder = *view.Prefab();
    holder.GameImage->SetSprite(still->TileGraphic);
    holder.GameImage->SetKeepAspect(tile->TileSize == TileSize::Small);
    holder.GameLogo->SetSprite(still->GameLogo);
    // A game without a logo has the image switched off, not just emptied.
    holder.GameLogo->SetEnabled(static_cast<bool>(still->GameLogo));
    BuildJackpot(view);
    BuildBorder(*tile, holder);
    ShowLabel(holder.Topper, tile->Topper);
    ShowLabel(holder.Footer, tile->Footer);
    view.ToggleVisibility(tile->IsVisible);
  });
}

Handle<RoomTileView> TileBuilder::Build(const Ref<RoomTileDecorator>& tile) const {
  // Every room type except HallOfFame uses the same template.
  const auto& original =
      tile->RoomType == RoomType::HallOfFame ? strip_->HallOfFameTilePrefab : strip_->HRRTilePrefab;
  return Make<RoomTileView>(original, tile, &strip_->ScrollerContent->Owner(), Finished);
}

Handle<CrmTileView> TileBuilder::Build(const Ref<CrmTileDecorator>& tile) const {
  return Make<CrmTileView>(strip_->CrmTilePrefab, tile, &strip_->ScrollerContent->Owner(), Finished);
}

bool TileBuilder::FollowHeight() {
  const float height = strip_->ScrollerContent->Rect().Height;
  // Stores the new height and compares the old one in a single step. If the strip grows from 200
  // to 240, this call stores 240, resizes and returns true; the next one finds 240 again and
  // returns false.
  if (std::exchange(rowHeight_, height) == height) return false;
  // The sizers are looked up below the strip's content, so the builder needs no list of the tiles
  // it has made.
  for (const auto& sizer :
       strip_->ScrollerContent->Owner().GetAllBelow<UITileAutoSizer>(Object::Search::All)) {
    sizer->Follow(height);
  }
  return true;
}

void TileBuilder::BuildJackpot(IGameTileView& view) const {
  const LobbyGameTile& tile = *view.Tile();
  if (!tile.Jackpot) return;
  const LinkType type = tile.Game->LinkType;
  const auto block = jackpots_.GetPrefab(tile.Game->InternalName, tile.Jackpot, type, isSupported_(type));
  // There may be no block for this game and link type; the tile then stays without one.
  if (block) view.InitializeJackpot(block->Original());
}

void TileBuilder::BuildBorder(const LobbyGameTile& tile, const GameTileProperties& holder) const {
  // Without a library the frame stays as the template has it, insets included.
  if (!strip_->BorderLibrary) return;
  const LinkType type = tile.Game->LinkType;
  // The link counts for the frame only while the game is linked and still has its jackpot. Whether
  // its type is supported also has a say in what is shown.
  const LinkType shown =
      tile.IsLinkedGame && tile.Jackpot ? ShownLinkType(type, isSupported_(type)) : LinkType::None;
  // The order is link frame, jackpot frame, ordinary frame. A high-roller game with a jackpot but
  // no link to show skips the second and gets the frame of its room.
  const auto border = shown != LinkType::None ? borders_.CreateLinkedJackpot(shown)
                      : tile.Jackpot && !tile.IsHighRollerGame
                          ? borders_.CreateJackpot(tile.TileSize)
                          : borders_.Create(tile.TileSize, tile.IsHighRollerGame);
  if (border) {
    // A sliced image needs border widths in its sprite; one without them is drawn plain.
    holder.FrameImage->SetKind(border->Border == Lumen::Vector4() ? Lumen::ImageKind::Plain
                                                                  : Lumen::ImageKind::Sliced);
    holder.FrameImage->SetSprite(border);
  }
  // Asks the image and not the chosen border, because the template may have brought a sprite of
  // its own, which needs insets as well.
  if (!holder.FrameImage->Sprite()) return;
  const Lumen::Vector4 inset = borders_.GetInset(tile.TileSize, tile.IsHighRollerGame, type);
  // An inset of {5, 6, 7, 8} becomes a minimum of {5, 6} and a maximum of {7, 8}.
  holder.FrameScaler->InsetMin = {inset.X, inset.Y};
  holder.FrameScaler->InsetMax = {inset.Z, inset.W};
  holder.FrameScaler->Rescale(false);
}

}  // namespace Veltro
