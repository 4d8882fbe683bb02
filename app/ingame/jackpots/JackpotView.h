#pragma once

#include <set>
#include <vector>

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/ui/Image.h"

namespace Veltro::Prefabs::Components::Jackpots {

class JackpotProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel, JackpotGlowLabel;
  std::vector<Lumen::Handle<TextMeshValueTicker>> Tickers;
  std::vector<Lumen::Handle<Lumen::Object>> TickerContainers;
};

}  // namespace Veltro::Prefabs::Components::Jackpots

namespace Veltro {

// Shows the values of one game's jackpots in the tickers of a tile or page. Whoever shows that holds it, and
// is told when the jackpots are gone.
class JackpotView final : public Tracked {
 public:
  using TierNames = std::optional<std::set<std::string>>;

  Event<> Removed;

  // A scalable jackpot is shown as the line's bet makes it. With names, only tiers of these are shown.
  void Create(Ref<IJackpotGameDecorator> jackpot, std::int64_t lineBet,
              const Prefabs::Components::Jackpots::JackpotProperties& block, TierNames eligible = {});
  void Destroy();

 private:
  bool IsDisplayed(const Ref<IJackpotTierDecorator>& tier) const;
  void Refresh();
  void WhenRemoved();

  Ref<IJackpotGameDecorator> jackpot_;
  std::vector<Lumen::Handle<TextMeshValueTicker>> tickers_;
  std::int64_t multiplier_ = 1;
  TierNames eligible_;
};

}  // namespace Veltro
