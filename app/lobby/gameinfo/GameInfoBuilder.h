#pragma once

#include "app/lobby/gameinfo/GameInfoButtonFactory.h"
#include "app/lobby/gameinfo/GameInfoProperties.h"
#include "app/lobby/tiles/TileBorderFactory.h"

namespace Veltro {

class GameInfoPresenter;

// Makes those parts of a page that differ in kind from game to game.
class GameInfoBuilder final {
 public:
  struct Parts {
    Lumen::Handle<Lumen::Object> JackpotBlock;  // may be none
    // One for each bet; none where the designers have no button.
    std::vector<Lumen::Handle<Prefabs::Components::GameInfoButtonProperties>> Buttons;
  };

  GameInfoBuilder(const Lumen::Handle<GameInfoPresenter>& presenter,
                  const Lumen::Handle<Prefabs::Popups::GameInfoProperties>& page);

  Parts Build(const GameInfoDecorator& game) const;

 private:
  void BuildBackground(const GameInfoDecorator& game) const;
  Lumen::Handle<Lumen::Object> BuildJackpot(const GameInfoDecorator& game) const;
  Lumen::Handle<Prefabs::Components::GameInfoButtonProperties> BuildButton(const GameInfoDecorator& game,
                                                                           std::size_t position) const;

  Lumen::Handle<GameInfoPresenter> presenter_;
  Lumen::Handle<Prefabs::Popups::GameInfoProperties> page_;
  SupportedLinkType isSupported_;
  JackpotFactory jackpots_;
  TileBorderFactory borders_;
  GameInfoButtonFactory buttons_;
};

}  // namespace Veltro
