/*
 * Builds jackpot blocks at first sight and runs their views only while the tile is seen. Each
 * entry shows its state by two fields: with a description it is still to be made, with a holder it
 * can count, and with neither it is passed over. SetSeen stops and restarts the views, while End
 * stops them for good.
 */
#include "app/lobby/tiles/TileJackpots.h"

#include "games/locale/ILocaleModel.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Image.h"

namespace Veltro {

void TileJackpots::Add(std::function<Block()> describe) {
  Shown& added = all_.emplace_back();
  added.Describe = std::move(describe);
  // A tile already in sight may get no further SetSeen, so its new block starts right away.
  if (seen_) Count(added);
}

void TileJackpots::SetSeen(bool seen) {
  seen_ = seen;
  for (Shown& one : all_) {
    if (seen) {
      Count(one);
    } else {
      one.View.Destroy();
    }
  }
}

void TileJackpots::End() {
  for (Shown& one : all_) {
    one.View.Destroy();
    // With either of these two left, the next SetSeen(true) would make the block or start it
    // again.
    one.Describe = nullptr;
    one.Holder = nullptr;
  }
}

void TileJackpots::Make(Shown& shown) {
  // The description is taken out before it runs, so it is used once at most, even if it throws.
  shown.Block = std::exchange(shown.Describe, nullptr)();
  const Block& block = *shown.Block;
  shown.Holder = Lumen::Instantiate(block.Original, block.Place)
                     ->Get<Prefabs::Components::Jackpots::JackpotProperties>();
  // Without a holder there are no labels to translate, and Count stops as well.
  if (!shown.Holder || !block.Locale) return;
  for (const auto& label : {shown.Holder->JackpotLabel, shown.Holder->JackpotGlowLabel}) {
    if (label) block.Locale->Translate(*label, false);
  }
}

void TileJackpots::Count(Shown& shown) {
  if (shown.Describe) Make(shown);
  if (!shown.Holder) return;
  shown.View.Create(shown.Block->Jackpot, shown.Block->LineBet, *shown.Holder, shown.Block->Tiers);
}

}  // namespace Veltro
