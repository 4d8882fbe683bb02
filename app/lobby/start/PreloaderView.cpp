/*
 * Words the captions of a loading screen. The type of the argument picks the overload: progress
 * becomes a percentage, a load type or a game's name becomes a phrase, and each goes through the
 * translator.
 */
#include "app/lobby/start/PreloaderView.h"

#include <cmath>

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::PreloaderProperties, (PrefabBehaviour),
         (LoadingText, PercentageText, LoadingBar, GameLogo))

std::string LoadingCaption(const ITranslator& translator, float progress) {
  // Words take over near the end, so 100% is never shown: .989 still gives 98%, while 1 gives the
  // default caption.
  if (progress > 0.99)
    return translator.Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT);
  // Rounded down, so the figure does not run ahead of the progress: 3/16 is 18.75 and gives 18.
  const auto percent = static_cast<std::int32_t>(std::floor(progress * 100));
  return translator.Translate(TranslationKeys::NOT_LOCALISED, Format("{0}%", percent));
}

std::string LoadingCaption(const ITranslator& translator, LoadType type) {
  switch (type) {
    case LoadType::Lobby:
      return translator.Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_ASSET_BUNDLES);
    case LoadType::Provider:
    case LoadType::Game:
      return translator.Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_COMMON_ASSETS);
    // LoadType::Nothing ends up here, as does a value without a case of its own.
    default:
      return translator.Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT);
  }
}

std::string LoadingCaption(const ITranslator& translator, const Text& game) {
  return translator.Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_GAME_ASSETS, game);
}

}  // namespace Veltro
