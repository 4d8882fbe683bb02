#pragma once

#include <memory>

#include "app/liveops/campaigns/ICrmCollection.h"
#include "app/liveops/campaigns/ICrmListeners.h"

namespace Veltro {

class CrmManager;
class ICrmAssetsDownloader;
namespace Campaigns {
struct CrmConfiguration;
}

enum class CrmState : std::int32_t { Pending, Ready, Open, Closed };

// A campaign on its way to the player: it loads what it needs, goes to whoever listens for its kind, tells
// the backend what the player does with it, and expires. Its collection owns it.
class CrmItem : public ICrmItem, public Tracked, public std::enable_shared_from_this<CrmItem> {
 public:
  static constexpr std::int32_t DefaultExpiration = 300;  // seconds in which one that is due can be shown

  CrmItem(Ref<ICrm> crm, const Ref<CrmManager>& manager, const CrmKind& kind, bool isTopPriority = false);

  Ref<ICrmDeliveryMethod> DeliveryMethod() const override { return crm_->DeliveryMethod; }
  Ref<ICrmAssets> Assets() const override { return assets_; }
  Ref<Promise<>> Shown(CrmAction action) override;
  Ref<Promise<>> Clicked(const Ref<TextMap>& details, CrmAction action) override;
  Ref<Promise<>> Closed(CrmAction) override { return ForcedClosed(); }
  Text OfferId() const override { return crm_->OfferId; }
  bool IsDefault() const override { return crm_->IsDefault; }
  DateTime DueTime() const override { return dueTime_; }
  TimeSpan TimeLeft() const override;

  const Ref<ICrm>& Crm() const { return crm_; }
  const CrmKind& Kind() const { return kind_; }
  DateTime ScheduledDeliveryTime() const { return scheduledDeliveryTime_; }
  DateTime DeliveryDeadline() const { return deliveryDeadline_; }
  bool HasListeners() const;
  bool GoesBefore(const CrmItem& other) const;
  virtual bool ShouldCache() const { return false; }  // whether it comes back after a restart

  void Show();  // loads first what isn't there yet
  Ref<Promise<>> ForcedClosed();
  void Expire();
  void Dispose();  // closes it without a word to anybody

 protected:
  // None once the app goes down: whoever shows a campaign may keep it for longer.
  Ref<CrmManager> Manager() const { return manager_.lock(); }
  Ref<Promise<>> Tell(const std::string& eventName, const Ref<TextMap>& details, const Text& token) const;
  void TellEvent(const char* eventName) const;
  Text Token() const;
  bool IsTopPriority() const { return isTopPriority_; }
  void FailLoading(const Failure& why = {});

 private:
  virtual ICrmCollection& Collection(CrmManager& manager) const = 0;
  virtual Ref<ICrmAssetsDownloader> Downloader(const Campaigns::CrmConfiguration& configuration) const;
  virtual DateTime ExpirationTime(DateTime now) const;
  virtual const char* EventPrefix() const { return ""; }
  virtual CrmState StateAfterClick() const { return CrmState::Open; }
  virtual void WhenListenerThrew() {}
  virtual void WhenClosed(CrmState /*before*/) {}

  template <class Step>
  void Attempt(const Step& step);
  void Load();
  void WhenLoaded();
  void SendToTheClient();
  void WhenExpired();
  bool Change(CrmState next);
  Ref<Promise<>> Apply(CrmState next, const std::string& eventName, const Ref<TextMap>& details = {});

  const Ref<ICrm> crm_;
  const std::weak_ptr<CrmManager> manager_;
  const CrmKind kind_;
  const bool isTopPriority_;
  const DateTime scheduledDeliveryTime_;
  const DateTime dueTime_;
  const DateTime deliveryDeadline_;
  CrmState state_ = CrmState::Pending;
  bool isLoaded_ = false;
  Ref<ICrmAssets> assets_;
  DateTime expirationTime_;
};

// A popup or an advert. It waits for its turn, and a click ends it.
class CrmQueuedItem final : public CrmItem {
 public:
  using CrmItem::CrmItem;

 private:
  ICrmCollection& Collection(CrmManager& manager) const override;
  CrmState StateAfterClick() const override { return CrmState::Closed; }
  void WhenListenerThrew() override { FailLoading(); }  // or the queue would wait for it for ever
};

// Lies in the lobby, and has a popup behind it. The primary actions are those in the lobby; what the player
// does in the popup is only told, but what has paid there goes.
class MultiActionCrmItem : public CrmItem {
 public:
  MultiActionCrmItem(Ref<ICrm> crm, const Ref<CrmManager>& manager, const CrmKind& kind, bool isTopPriority,
                     std::optional<DateTime> shownTime)
      : CrmItem(std::move(crm), manager, kind, isTopPriority), shownTime_(shownTime) {}

  Ref<Promise<>> Shown(CrmAction action) override;
  Ref<Promise<>> Clicked(const Ref<TextMap>& details, CrmAction action) override;
  Ref<Promise<>> Closed(CrmAction action) override;
  DateTime DueTime() const override;
  bool ShouldCache() const override { return Crm()->ExpiryInPerUser.has_value(); }

 private:
  DateTime ExpirationTime(DateTime now) const override;
  void WhenClosed(CrmState before) override;

  const std::optional<DateTime> shownTime_;  // when the player first got it, if that was in an earlier run
};

class CrmBannerItem final : public MultiActionCrmItem {
 public:
  using MultiActionCrmItem::MultiActionCrmItem;

 private:
  ICrmCollection& Collection(CrmManager& manager) const override;
  const char* EventPrefix() const override { return "banner_"; }
};

class CrmTileItem final : public MultiActionCrmItem {
 public:
  using MultiActionCrmItem::MultiActionCrmItem;

 private:
  ICrmCollection& Collection(CrmManager& manager) const override;
  Ref<ICrmAssetsDownloader> Downloader(const Campaigns::CrmConfiguration& configuration) const override;
  const char* EventPrefix() const override { return "tile_"; }
};

}  // namespace Veltro
