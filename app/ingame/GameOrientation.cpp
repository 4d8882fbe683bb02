/*
 * Sends a game the portrait or the landscape way by its display mode, and turns the screen upright
 * for the prompt. Both deciding components ask IsUpright, one about the session it got as payload,
 * the other about the model's current session, and fire one trigger per start. The prompt's
 * presenter raises the logo on entering, which reaches the image only if the view has already
 * subscribed in Initialize.
 */
#include "app/ingame/GameOrientation.h"

#include "games/kit/host/IPavexModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/LocaleAssets.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Screen.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ChangeOrientationPromptProperties, (PrefabBehaviour), (GameLogo, TextOne, TextTwo))
DESCRIBE(GameOrientationCheck, (PresenterBehaviour), (Portrait, Landscape))
DESCRIBE(GameOrientationSelector, (PresenterBehaviour), (Landscape, Portrait))
DESCRIBE(ChangeOrientationPromptPresenter, (PresenterBehaviour), (Complete))
DESCRIBE(ChangeOrientationPromptView, (ChangeOrientationPromptView::Base), ())

bool IsUpright(const Ref<IGameSession>& session) {
  // Unknown counts as not upright, so such a game goes the landscape way.
  return session && session->Game()->DisplayMode == GameDisplayMode::Portrait;
}

void GameOrientationCheck::OnStartState() {
  const bool isUpright = IsUpright(session_);
  // A session of Unknown mode isn't logged, though its Landscape trigger still fires. A missing
  // session is logged as Landscape.
  if (!session_ || session_->Game()->DisplayMode != GameDisplayMode::Unknown) {
    Lumen::EngineLog::Information(isUpright ? "GameOrientationCheck: Portrait"
                                            : "GameOrientationCheck: Landscape");
  }
  (isUpright ? Portrait : Landscape).Fire(session_);
}

void GameOrientationSelector::OnStartState() {
  (IsUpright(Get<IPavexModel>()->CurrentGameSession()) ? Portrait : Landscape).Fire();
}

void ChangeOrientationPromptPresenter::OnEnterState() {
  const std::string path = LocalisationPaths::GetLogoPath(session_->Game()->SpritesheetName.value_or(""),
                                                          Get<Norvik::ILocaleModel>()->Language());
  // If the cache has no such sprite, nothing is raised and the image keeps the one it had.
  if (const auto logo = LoadAssetFromCache<Lumen::Sprite>(path)) LogoSpriteRetrieved.Raise(logo);
}

void ChangeOrientationPromptPresenter::OnStartState() {
  Lumen::Screen::SetOrientation(Lumen::ScreenOrientation::Portrait);
  Complete.Fire(session_);
}

void ChangeOrientationPromptView::Initialize() {
  Presenter()->LogoSpriteRetrieved.Add(Prefab()->GameLogo.Get(), &Lumen::Image::SetSprite);
  Prefab()->TextOne->SetText(Translate(TranslationKeys::VIEW_CHANGEORIENTATION_TEXTONE));
  Prefab()->TextTwo->SetText(Translate(TranslationKeys::VIEW_CHANGEORIENTATION_TEXTTWO));
}

}  // namespace Veltro
