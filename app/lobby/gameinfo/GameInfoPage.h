#pragma once

#include "app/ingame/jackpots/JackpotView.h"
#include "app/lobby/gameinfo/GameInfoBuilder.h"
#include "app/lobby/gameinfo/GameInfoProperties.h"
#include "core/promises/Promise.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

class GameInfoPresenter final : public PresenterBehaviour {
 public:
  std::int32_t UserLevel();
  BetLevelsAbTest GetBetLevelAbTest();
  bool IsLinkTypeSupported(LinkType type);
  Ref<Lumen::Sprite> TryGetGameLogoSprite(std::string_view assetName);  // in the player's language
  void Translate(Lumen::Image& image, bool embedded);
};

// One game with its bets. The same page shows one game after the other.
class GameInfoView final : public ViewBehaviour<GameInfoPresenter, Prefabs::Popups::GameInfoProperties> {
 public:
  Event<Ref<GameInfoDecorator>, Ref<ICoinDenomination>> PlayGame;  // a bet was pressed

  void Initialize() override;
  void Dispose() override;

  void Decorate(const Ref<GameInfoDecorator>& game);  // without one the page is empty
  void TakeInput(bool on);
  void SetIndex(int index);  // its place among the pages
  void SetCanvasAlpha(float alpha);
  Ref<Promise<>> TweenAlpha(float alpha, double seconds);

 private:
  void AddDecoration();
  void DecorateBetUpContainer();
  void DecorateJackpot();
  void RemoveDecoration();

  std::optional<GameInfoBuilder> builder_;  // while the page is in use
  Ref<Lumen::Sprite> defaultLogo_;
  Ref<GameInfoDecorator> game_;
  GameInfoBuilder::Parts parts_;
  Lumen::Handle<Lumen::Object> betUpContainer_;
  JackpotView jackpotView_;
};

}  // namespace Veltro
