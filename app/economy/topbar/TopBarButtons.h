#pragma once

#include <utility>
#include <vector>

#include "app/economy/topbar/TopBarButtonProperties.h"
#include "contracts/games/GameTypes.h"
#include "contracts/store/Catalog.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"

// The small buttons beside the balance.
namespace Veltro {

class IIronSourceService;

class TopBarButtonPresenter : public PresenterBehaviour {
 public:
  IBindableProperty<bool>& UIEnabled();
};

// Its buttons do something while its state is entered, and can be pressed while the app's buttons can.
template <std::derived_from<TopBarButtonPresenter> TPresenterBehaviour, class TPrefabBehaviour>
class TopBarButtonView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = TopBarButtonView;

  void Initialize() override {
    this->Presenter()->UIEnabled().AddListenerAndCallIt(this, &TopBarButtonView::Enable);
  }
  void OnEnterState() override {
    for (const auto& [button, press] : Buttons())
      button->Clicked.Add(this->Entered(), this->Presenter().Get(), press);
  }

 protected:
  using ButtonList = std::vector<std::pair<Lumen::Handle<Lumen::Button>, void (TPresenterBehaviour::*)()>>;
  virtual ButtonList Buttons() const = 0;  // and what they call

 private:
  void Enable(bool enabled) {
    for (const auto& button : Buttons()) button.first->SetInteractable(enabled);
  }

  BOOST_DESCRIBE_CLASS(TopBarButtonView, (Bound), (), (), ())
};

// ---- The lobby's campaign

// Follows the campaign of the moment. It also reports, once, that the lobby's icons work.
class CampaignButtonPresenter : public TopBarButtonPresenter {
 public:
  Event<> ShowBanner;
  Event<> HideBanner;

  void Initialize() override;

  bool HasBanner();
  void BannerShown();
  void BannerClicked();  // leads to what the campaign offers

 private:
  void OnShowBanner() { ShowBanner.Raise(); }
  void OnHideBanner() { HideBanner.Raise(); }
  void TryLogLobbyIconReady();
};

// Looks different while there is a campaign.
template <std::derived_from<CampaignButtonPresenter> TPresenterBehaviour, class TPrefabBehaviour>
class CampaignButtonView : public TopBarButtonView<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = TopBarButtonView<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = CampaignButtonView;

  void Initialize() override {
    Bound::Initialize();
    this->Presenter()->ShowBanner.Add(this, &CampaignButtonView::OnShowBanner);
    this->Presenter()->HideBanner.Add(this, &CampaignButtonView::OnHideBanner);
    this->Presenter()->HasBanner() ? OnShowBanner() : OnHideBanner();
  }

 protected:
  virtual void ShowCampaign(bool hasBanner) = 0;

 private:
  void OnShowBanner() {
    ShowCampaign(true);
    this->Presenter()->BannerShown();
  }
  void OnHideBanner() { ShowCampaign(false); }

  BOOST_DESCRIBE_CLASS(CampaignButtonView, (Bound), (), (), ())
};

class BuyButtonPresenter final : public CampaignButtonPresenter {
 public:
  Trigger<> OpenShop;

  void TriggerOpenShop() { OpenShop.Fire(); }
};

// Leads to the shop. During a campaign, a sale stands beside it.
class BuyButtonView final
    : public CampaignButtonView<BuyButtonPresenter, Prefabs::Components::TopBar::BuyButtonProperties> {
 public:
  void Initialize() override;

 private:
  ButtonList Buttons() const override;
  void ShowCampaign(bool hasBanner) override;
};

class SpecialOfferButtonPresenter final : public CampaignButtonPresenter {};

// There only during a campaign.
class SpecialOfferButtonView final
    : public CampaignButtonView<SpecialOfferButtonPresenter,
                                Prefabs::Components::TopBar::SpecialOfferButtonProperties> {
  ButtonList Buttons() const override;
  void ShowCampaign(bool hasBanner) override { Owner().SetActive(hasBanner); }
};

// ---- Adverts

class WatchAdButtonPresenter final : public PresenterBehaviour {
 public:
  static constexpr std::string_view AdDisplayCatalogType = "displayad";

  Trigger<Ref<Promise<bool>>> ShowVideo;  // with whether the player watches it to its end
  Event<> VideoAvailable;                 // there may be one now

  void Initialize() override;
  bool IsVideoAvailable() const;
  IBindableProperty<bool>& IsCatalogAvailable() { return displayAdCatalogAvailable_; }
  void TriggerShowVideo();

 private:
  void OnCatalogLoaded(const Ref<ICatalogData>& answer);

  MutableBindableProperty<bool> displayAdCatalogAvailable_;
  Ref<IIronSourceService> adverts_;  // may be none
};

// Coins for watching an advert. It is there once the backend has said what they pay.
class WatchAdButtonView final
    : public ViewBehaviour<WatchAdButtonPresenter, Prefabs::Components::WatchAdButtonProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void ShowAvailability();
  void OnWatchAd();
};

// ---- The way home, and the one to us

class HomeButtonPresenter final : public TopBarButtonPresenter {
 public:
  Trigger<GameCategory> Home;  // from a game to the lobby, and what that then shows

  void TriggerClosed();
};

class HomeButtonView final
    : public TopBarButtonView<HomeButtonPresenter, Prefabs::Components::TopBar::HomeButtonProperties> {
  ButtonList Buttons() const override;
};

class FeedbackButtonPresenter final : public TopBarButtonPresenter {
 public:
  Trigger<> OpenFeedback;

  bool DisplayFeedbackButton();
  void TriggerOpenFeedback();
};

// There only if the backend wants it.
class FeedbackButtonView final
    : public TopBarButtonView<FeedbackButtonPresenter,
                              Prefabs::Components::TopBar::FeedbackButtonProperties> {
 public:
  void Initialize() override;

 private:
  ButtonList Buttons() const override;
};

}  // namespace Veltro
