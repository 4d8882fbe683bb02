#pragma once

#include "app/lobby/gameinfo/GameInfoDecorator.h"
#include "app/lobby/tiles/JackpotFactory.h"

namespace Veltro {

// How much the buttons of a page differ from each other.
enum class BetLevelsAbTest : std::int32_t { None, Variant1, Variant2, Variant3, Variant4 };

// Chooses the template of a bet's button, by the jackpot that the bet can win.
class GameInfoButtonFactory final {
 public:
  GameInfoButtonFactory(Ref<GameInfoButtonLibrary> library, SupportedLinkType isSupported,
                        BetLevelsAbTest test)
      : library_(std::move(library)), isSupported_(std::move(isSupported)), test_(test) {}

  // The position is that of the button on its page. None without any template.
  Ref<Lumen::Template> GetPrefab(const GameInfoButtonDecorator& button, LinkType type,
                                 std::size_t position) const;

 private:
  struct Choice {
    Ref<Lumen::Template> Prefab;
    bool IsJackpotButton = false;
  };

  Choice ForJackpot(const GameInfoButtonDecorator& button, LinkType type) const;
  Ref<Lumen::Template> ForTest(const Choice& choice, std::size_t position) const;

  Ref<GameInfoButtonLibrary> library_;
  SupportedLinkType isSupported_;
  BetLevelsAbTest test_;
};

}  // namespace Veltro
