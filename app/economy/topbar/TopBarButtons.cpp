/*
 * Connects the buttons beside the balance with the shop, the campaign, adverts, the lobby and the
 * feedback form. A view sets its texts and visibility from its presenter, and the presenter passes
 * a press on to a trigger or a model. The buy button and the special offer both follow
 * ICrmBannerModel, so they change together when it raises ShowBanner or HideBanner. The advert
 * button depends on two things that come and go separately, a catalog and a video, and reads both
 * again when it is pressed.
 */
#include "app/economy/topbar/TopBarButtons.h"

#include "app/liveops/ILiveOpsModel.h"
#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "backend/api/IEbrixService.h"
#include "bridges/ads/IIronSourceService.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/IOrientationModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Label.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(TopBarButtonPresenter, (PresenterBehaviour), ())
DESCRIBE(CampaignButtonPresenter, (TopBarButtonPresenter), ())
DESCRIBE(BuyButtonPresenter, (CampaignButtonPresenter), (OpenShop))
DESCRIBE(BuyButtonView, (BuyButtonView::Base), ())
DESCRIBE(SpecialOfferButtonPresenter, (CampaignButtonPresenter), ())
DESCRIBE(SpecialOfferButtonView, (SpecialOfferButtonView::Base), ())
DESCRIBE(WatchAdButtonPresenter, (PresenterBehaviour), (ShowVideo))
DESCRIBE(WatchAdButtonView, (WatchAdButtonView::Base), ())
DESCRIBE(HomeButtonPresenter, (TopBarButtonPresenter), (Home, TriggerClosed))
DESCRIBE(HomeButtonView, (HomeButtonView::Base), ())
DESCRIBE(FeedbackButtonPresenter, (TopBarButtonPresenter), (OpenFeedback))
DESCRIBE(FeedbackButtonView, (FeedbackButtonView::Base), ())

IBindableProperty<bool>& TopBarButtonPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

// ---- The lobby's campaign

void CampaignButtonPresenter::Initialize() {
  const auto campaigns = Get<ICrmBannerModel>();
  campaigns->ShowBanner.Add(this, &CampaignButtonPresenter::OnShowBanner);
  campaigns->HideBanner.Add(this, &CampaignButtonPresenter::OnHideBanner);
  TryLogLobbyIconReady();
}

bool CampaignButtonPresenter::HasBanner() { return Get<ICrmBannerModel>()->HasBanner(); }

void CampaignButtonPresenter::BannerShown() {
  // Each campaign view calls this when it shows the banner, so with two such buttons on the bar
  // one campaign is told twice.
  if (const auto campaign = Get<ICrmBannerModel>()->Crm()) campaign->ShowBanner();
}

void CampaignButtonPresenter::BannerClicked() {
  const auto campaign = Get<ICrmBannerModel>()->Crm();
  // The campaign may have ended between the touch and this call. Then nothing is clicked and
  // nothing is queued.
  if (!campaign) return;
  campaign->ClickBanner();
  Get<ILiveOpsModel>()->QueueItem(campaign);
}

// Runs at Initialize and again when the connection comes up. It takes its own listener off first,
// so a presenter has at most one waiting, however often this runs. If two presenters wait, the
// first to hear of the connection reports, and the second stops at LobbyIconReadySent.
void CampaignButtonPresenter::TryLogLobbyIconReady() {
  const auto analytics = Get<Framework::Analytics::IAnalyticsModel>();
  const auto pushes = Get<IFayeModel>();
  pushes->Connected.Remove(this, &CampaignButtonPresenter::TryLogLobbyIconReady);
  if (analytics->LobbyIconReadySent()) return;
  if (pushes->IsConnected()) {
    analytics->LogLobbyIconReady("special_offer");
  } else {
    pushes->Connected.Add(this, &CampaignButtonPresenter::TryLogLobbyIconReady);
  }
}

void BuyButtonView::Initialize() {
  // The base listens for UIEnabled and the campaign's events and already calls ShowCampaign for
  // the present state. Without this call the buttons would follow neither.
  Base::Initialize();
  const std::string buy = Translate(TranslationKeys::COMPONENT_BALANCE_BUY_BUTTON);
  Prefab()->BuyButtonText->SetText(buy);
  Prefab()->SaleBuyButtonText->SetText(buy);
  Prefab()->SaleButtonText->SetText(Translate(TranslationKeys::COMPONENT_BALANCE_SALE_BUTTON));
}

BuyButtonView::ButtonList BuyButtonView::Buttons() const {
  // The base goes through this list twice: to attach the presses when the state is entered, and to
  // set whether the buttons can be pressed. A button left out here gets neither.
  return {{Prefab()->BuyButton, &BuyButtonPresenter::TriggerOpenShop},
          {Prefab()->SaleBuyButton, &BuyButtonPresenter::TriggerOpenShop},
          {Prefab()->SaleButton, &BuyButtonPresenter::BannerClicked}};
}

void BuyButtonView::ShowCampaign(bool hasBanner) {
  Prefab()->BuyButtonGroup->SetActive(!hasBanner);
  Prefab()->SaleButtonGroup->SetActive(hasBanner);
}

SpecialOfferButtonView::ButtonList SpecialOfferButtonView::Buttons() const {
  return {{Prefab()->Button, &SpecialOfferButtonPresenter::BannerClicked}};
}

// ---- Adverts

void WatchAdButtonPresenter::Initialize() {
  adverts_ = GetVeltroContext()->IronSource();
  // Without an advert service there is nothing to listen to, and IsVideoAvailable stays false.
  if (adverts_) adverts_->VideoAvailable.Add(this, [this] { VideoAvailable.Raise(); });
  // The answer comes later through the promise. Until then the catalog counts as unavailable and
  // the button stays hidden.
  GetVeltroContext()
      ->Ebrix()
      ->LoadCatalog({}, Text(AdDisplayCatalogType))
      ->Then(this, &WatchAdButtonPresenter::OnCatalogLoaded);
}

void WatchAdButtonPresenter::OnCatalogLoaded(const Ref<ICatalogData>& answer) {
  const auto& catalog = answer->Catalog;
  // No catalog, no product list and an empty list all count as unavailable. A single product is
  // enough.
  displayAdCatalogAvailable_.SetValue(catalog && catalog->Products && !catalog->Products->empty());
}

bool WatchAdButtonPresenter::IsVideoAvailable() const { return adverts_ && adverts_->IsVideoAvailable(); }

void WatchAdButtonPresenter::TriggerShowVideo() {
  // The argument is evaluated before Fire runs, so without the check for listeners a video would
  // be requested with nobody to take its promise.
  if (adverts_ && ShowVideo.HasListeners()) ShowVideo.Fire(adverts_->ShowRewardedVideo({}, {}));
}

void WatchAdButtonView::Initialize() {
  Prefab()->FreeCoinsText->SetText(Translate(TranslationKeys::COMPONENT_WATCHADBUTTON_FREE_COINS));
  // The new value is ignored because ShowAvailability reads both conditions itself, and so serves
  // either event.
  Presenter()->IsCatalogAvailable().OnChange.Add(this, [this](bool) { ShowAvailability(); });
  Presenter()->VideoAvailable.Add(this, &WatchAdButtonView::ShowAvailability);
}

void WatchAdButtonView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), this, &WatchAdButtonView::OnWatchAd);
  // Initialize only subscribes to changes, so the state of the moment has to be drawn here.
  ShowAvailability();
}

void WatchAdButtonView::ShowAvailability() {
  // The catalog alone decides whether the button is there. A missing video only changes its text.
  Prefab()->Animator->Owner().SetActive(Presenter()->IsCatalogAvailable().Value());
  Prefab()->WatchVideoText->SetText(
      Translate(Presenter()->IsVideoAvailable() ? TranslationKeys::COMPONENT_WATCHADBUTTON_WATCH_VIDEO
                                                : TranslationKeys::COMPONENT_WATCHADBUTTON_MORE_VIDEOS_SOON));
}

void WatchAdButtonView::OnWatchAd() {
  const bool isVideoAvailable = Presenter()->IsVideoAvailable();
  const bool isCatalogAvailable = Presenter()->IsCatalogAvailable().Value();
  Log::Info(this, "OnWatchAd - IsVideoAvailable: {0}", isVideoAvailable);
  Log::Info(this, "OnWatchAd - IsCatalogAvailable: {0}", isCatalogAvailable);
  // Either condition may have changed since the button was last drawn. If one fails, the press
  // only redraws it and no video is requested.
  if (!isVideoAvailable || !isCatalogAvailable) return ShowAvailability();  // there was one before
  Log::Info(this, "OnWatchAd - Attempting to Show Video Ad");
  Presenter()->TriggerShowVideo();
}

// ---- The way home, and the one to us

void HomeButtonPresenter::TriggerClosed() {
  // Without a listener nobody would leave the game, so the orientation is left alone too.
  if (!Home.HasListeners()) return;
  // Fetched before Home fires, so that once the listeners have run, the last step needs only this
  // local and not the presenter.
  const auto orientation = Get<IOrientationModel>();
  Home.Fire(GameCategory::Featured);
  orientation->SetOrientationPortrait(false);
}

HomeButtonView::ButtonList HomeButtonView::Buttons() const {
  return {{Prefab()->Button, &HomeButtonPresenter::TriggerClosed}};
}

bool FeedbackButtonPresenter::DisplayFeedbackButton() {
  return Get<IApplicationModel>()->DisplayFeedbackButton();
}

void FeedbackButtonPresenter::TriggerOpenFeedback() {
  // Reported before the trigger fires, so the report doesn't depend on what the listeners do.
  Get<Framework::Analytics::IAnalyticsModel>()->LogFeedbackFormOpened("lobby_feedback_button");
  OpenFeedback.Fire();
}

void FeedbackButtonView::Initialize() {
  Base::Initialize();
  // Read once and not followed: a setting that arrives later has no effect on a view that is
  // already initialized.
  Owner().SetActive(Presenter()->DisplayFeedbackButton());
}

FeedbackButtonView::ButtonList FeedbackButtonView::Buttons() const {
  return {{Prefab()->Button, &FeedbackButtonPresenter::TriggerOpenFeedback}};
}

}  // namespace Veltro
