/*
 * Takes a campaign from Pending through Ready and Open to Closed and tells the logger about it.
 * Show loads what is needed, then SendToTheClient gives the item to the manager or back to its
 * collection to wait. Whoever shows it answers with Shown, Clicked and Closed, which mostly pass
 * through Apply: first the state changes, then the event is told. Closing takes the item out of
 * its collection, which may hold the last reference, so several methods keep one to themselves
 * while they run.
 */
#include "app/liveops/campaigns/CrmItem.h"

#include <regex>

#include "app/liveops/campaigns/CrmAssets.h"
#include "app/liveops/campaigns/CrmManager.h"
#include "backend/routing/PaymentInDoubt.h"
#include "contracts/campaigns/CrmTarget.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "core/utilities/Given.h"

namespace Veltro {
namespace {

// Closed is final. Open may follow Open, so an item in the lobby can be clicked again and again,
// but a Pending one can't be opened before it has been sent.
bool CanChange(CrmState from, CrmState to) {
  switch (to) {
    case CrmState::Ready:
      return from == CrmState::Pending;
    case CrmState::Open:
      return from == CrmState::Ready || from == CrmState::Open;
    case CrmState::Closed:
      return from != CrmState::Closed;
    default:
      return false;
  }
}

Ref<Promise<>> Refused() { return PromiseFactory::CreateFailedPromise("Can't change crm state."); }

bool IsPhoneNumber(const std::string& text) {
  static const std::regex number(
      R"(((\+|0{2})?\d{1,3}([ -]?\(\d\))?[ -]?)?(\(\d{3,5}\)[ -]?)?((\d{2,4}[ -]?){2,3}\d{2,4}))");
  // No longer one can match, and the search goes as deep as the text is long.
  constexpr std::size_t longest = 40;
  // The whole text has to match, with six digits at least: "12 34 56" passes and "12345" doesn't.
  return text.size() <= longest && std::regex_match(text, number);
}

// What the player has entered and can't be right.
std::vector<std::string> InvalidDetails(const Ref<ICrmTarget>& target, const Ref<TextMap>& details) {
  std::vector<std::string> invalid;
  if (!details || !dynamic_pointer_cast<ICrmUserProvidedDetailTarget>(target)) return invalid;
  for (const auto& [name, value] : *details) {
    // Other details aren't checked. A phone entry without a value counts as empty and is refused.
    if (name == "phone" && !IsPhoneNumber(value.value_or(""))) {
      invalid.push_back(Format("{0} -> {1}", name, value));
    }
  }
  return invalid;
}

// Each campaign does so only once.
bool Pays(const Ref<ICrmTarget>& target) {
  // A list of targets pays as soon as one of them does, however deeply it is nested.
  if (const auto several = dynamic_pointer_cast<ICrmMultipleTarget>(target)) {
    return several->Targets && std::ranges::any_of(*several->Targets, &Pays);
  }
  return dynamic_pointer_cast<ICrmCoinsTarget>(target) ||
         dynamic_pointer_cast<ICrmLoyaltyPointsTarget>(target);
}

TimeSpan SecondsOf(std::int32_t seconds) { return TimeSpan::FromSeconds(seconds); }

}  // namespace

// A negative delay counts as none. With a Delay of 60 and no AvailableFor, the item is due 60
// seconds from now and its deadline is 360 seconds from now. The members are initialised in the
// order of their declaration, so crm_ and the scheduled time are ready when the later ones use
// them.
CrmItem::CrmItem(Ref<ICrm> crm, const Ref<CrmManager>& manager, const CrmKind& kind, bool isTopPriority)
    : crm_(Given(std::move(crm), "crm")),
      manager_(Given(manager, "manager").Shared()),
      kind_(kind),
      isTopPriority_(isTopPriority),
      scheduledDeliveryTime_(manager->Now() + SecondsOf(std::max(crm_->Delay, 0))),
      dueTime_(manager->NextArrival() + SecondsOf(std::max(crm_->Delay, 0))),
      deliveryDeadline_(scheduledDeliveryTime_ +
                        SecondsOf(manager->Configuration().AvailableFor.value_or(DefaultExpiration))) {
  TellEvent("crm_received");
}

bool CrmItem::HasListeners() const { return Manager()->HasListenersFor(kind_); }

bool CrmItem::GoesBefore(const CrmItem& other) const {
  // The lower Priority number goes first. Two equal items don't go before each other, as sorting
  // requires.
  if (isTopPriority_ != other.isTopPriority_) return isTopPriority_;
  return crm_->Priority < other.crm_->Priority;
}

// Whatever goes wrong on the way to the player ends this campaign alone.
template <class Step>
void CrmItem::Attempt(const Step& step) {
  // FailLoading can take the item out of its collection, and this keeps it alive until the step
  // and the handler are done.
  const auto self = shared_from_this();
  try {
    step();
  } catch (...) {
    FailLoading(CurrentFailure());
  }
}

void CrmItem::Show() {
  if (state_ == CrmState::Pending) Attempt([this] { isLoaded_ ? SendToTheClient() : Load(); });
}

void CrmItem::Load() {
  const auto manager = Manager();
  const Campaigns::CrmConfiguration& configuration = manager->Configuration();
  const auto fail = [this](const Failure& why) { FailLoading(why); };
  const auto pictures = dynamic_pointer_cast<ICrmDownloadableDeliveryMethod>(DeliveryMethod());
  const auto downloader = Downloader(configuration);
  // Pictures without a downloader don't end a campaign. Unless it is an interstitial advert, it
  // goes out without assets.
  if (pictures && downloader) {
    const auto decoded = [this](const Ref<ICrmAssets>& assets) {
      assets_ = assets;
      WhenLoaded();
    };
    downloader->Download(pictures)
        ->Then(this,
               [this, decoded](const List<Ref<Lumen::Stream>>& streams) {
                 // The answer can come after Show has returned, outside its try block, so it needs
                 // an Attempt of its own.
                 Attempt([&] { CrmAssets::Load(streams, {this, decoded}); });
               })
        ->Fail(this, fail);
  } else if (dynamic_pointer_cast<ICrmDisplayInterstitialAdDeliveryMethod>(DeliveryMethod())) {
    if (!configuration.AdsLoader) {
      Log::Warn(this, "No configured loader for interstitial ads!");
      return FailLoading();
    }
    configuration.AdsLoader->LoadInterstitial()->Then(this, &CrmItem::WhenLoaded)->Fail(this, fail);
  } else {
    SendToTheClient();
  }
}

void CrmItem::WhenLoaded() {
  // The campaign may have been closed while it was loading.
  if (state_ != CrmState::Pending) return;
  isLoaded_ = true;
  // A load that ends after the deadline closes the campaign. No failure is passed on, so no
  // warning is logged.
  Attempt([this] { Manager()->Now() > deliveryDeadline_ ? FailLoading() : SendToTheClient(); });
}

void CrmItem::SendToTheClient() {
  const auto manager = Manager();
  ICrmCollection& collection = Collection(*manager);
  // The state stays Pending and isLoaded_ is kept, so the next Show sends a loaded item without
  // loading it again.
  if (!collection.IsEnabled() || !HasListeners()) return collection.Suspend(shared_from_this());
  // Both the state and the expiration time are set before the manager shows the item, since a
  // listener may call Shown or ask for TimeLeft at once, and Shown is refused while Pending.
  state_ = CrmState::Ready;
  expirationTime_ = ExpirationTime(manager->Now());
  const bool isTaken = manager->Show(shared_from_this());
  // Whoever shows it has the pictures now; the campaign itself can last for weeks.
  if (assets_) assets_->Dispose();
  // A queued item closes here, while one in the lobby stays as it is and gets no expiry timer.
  if (!isTaken) return WhenListenerThrew();
  const TimeSpan left = TimeLeft();
  if (left == Forever) return;
  manager->Configuration().DeferredCall->Execute(left, Listener<>(this, &CrmItem::WhenExpired));
}

Ref<ICrmAssetsDownloader> CrmItem::Downloader(const Campaigns::CrmConfiguration& configuration) const {
  return configuration.AssetDownloader;
}

DateTime CrmItem::ExpirationTime(DateTime now) const { return now + SecondsOf(crm_->Expiration.value_or(0)); }

TimeSpan CrmItem::TimeLeft() const {
  const auto& own = crm_->Expiration;
  const auto& perUser = crm_->ExpiryInPerUser;
  // A 0 in either field means without end, even if the other is set: 600 and 0 give Forever.
  // Otherwise a time that has passed gives zero, not a negative span, as does a manager that is
  // gone.
  if ((!own && !perUser) || own == 0 || perUser == 0) return Forever;
  const auto manager = Manager();
  return manager ? std::max(expirationTime_ - manager->Now(), TimeSpan()) : TimeSpan();
}

// Whoever shows it decides whether to close it.
void CrmItem::WhenExpired() {
  const auto manager = Manager();
  // The timer isn't cancelled when the item closes, so it can find a Closed one here.
  if (!manager || (state_ != CrmState::Ready && state_ != CrmState::Open)) return;
  const auto self = shared_from_this();
  Tell("expired", {}, {});
  manager->Remove(self);
}

Ref<Promise<>> CrmItem::Shown(CrmAction) {
  // CanChange lets Open follow Open for the sake of clicks, so a second "shown" has to be stopped
  // here.
  if (state_ == CrmState::Open) return Refused();
  return Apply(CrmState::Open, EventPrefix() + std::string("shown"));
}

Ref<Promise<>> CrmItem::Clicked(const Ref<TextMap>& details, CrmAction) {
  // Checked before Apply, so a click with wrong details neither changes the state nor reaches the
  // logger.
  const auto invalid = InvalidDetails(DeliveryMethod()->Target, details);
  if (!invalid.empty()) {
    return PromiseFactory::CreateFailedPromise(
        MakeFailure<CrmValidationException>("Invalid data provided: " + Join(invalid, ","), crm_));
  }
  return Apply(StateAfterClick(), EventPrefix() + std::string("clicked"), details);
}

Ref<Promise<>> CrmItem::ForcedClosed() { return Apply(CrmState::Closed, "closed"); }

void CrmItem::Expire() {
  Log::Debug(this, "Expired crm, offer ID: {0}", OfferId());
  Apply(CrmState::Closed, "expired");
}

void CrmItem::FailLoading(const Failure& why) {
  const auto self = shared_from_this();
  Log::Debug(this, "Failed to load crm, offer ID: {0}", OfferId());
  if (why) Log::Warn(this, "Crm {0}: {1}", OfferId(), why);
  // False for an item that is already closed, so the failure is told once at most.
  if (Change(CrmState::Closed)) TellEvent("crm_failed_to_load");
}

void CrmItem::Dispose() {
  // Set directly, without Change: the item stays in its collection until the caller removes it,
  // and later changes are refused.
  state_ = CrmState::Closed;
  if (assets_) assets_->Dispose();
}

Ref<Promise<>> CrmItem::Apply(CrmState next, const std::string& eventName, const Ref<TextMap>& details) {
  const auto self = shared_from_this();
  return Change(next) ? Tell(eventName, details, Token()) : Refused();
}

bool CrmItem::Change(CrmState next) {
  const auto manager = Manager();
  if (!manager || !CanChange(state_, next)) return false;
  // The new state is in place before anything else runs, so a second attempt to close from within
  // WhenClosed is refused.
  const CrmState before = std::exchange(state_, next);
  if (next == CrmState::Closed) {
    Collection(*manager).Remove(shared_from_this());
    WhenClosed(before);
    Dispose();
  }
  return true;
}

Ref<Promise<>> CrmItem::Tell(const std::string& eventName, const Ref<TextMap>& details,
                             const Text& token) const {
  const auto manager = Manager();
  const auto logger = manager ? manager->Configuration().ActionLogger : nullptr;
  // Without a logger the answer is a success, so steps that wait for it still go on.
  if (!logger) return PromiseUtil::CreateSuccessfulPromise();
  const auto answer = logger->Log(eventName, OfferId(), details, token);
  // Only the plain name matches. A click in the lobby is told as "banner_clicked" or
  // "tile_clicked" and isn't booked here.
  return OutcomeOf(eventName == "clicked" && Pays(DeliveryMethod()->Target) ? Booked(answer) : answer);
}

// Needs a living manager, whereas Tell copes without one.
void CrmItem::TellEvent(const char* eventName) const {
  const auto logger = Manager()->Configuration().ActionLogger;
  if (logger) logger->LogEvent(eventName, OfferId());
}

Text CrmItem::Token() const {
  const auto& target = DeliveryMethod()->Target;
  return target ? target->Token : Text();
}

ICrmCollection& CrmQueuedItem::Collection(CrmManager& manager) const { return manager.Store().Queue; }

Ref<Promise<>> MultiActionCrmItem::Shown(CrmAction action) {
  // The popup behind a lobby item reports through Tell alone, so the state of the item doesn't
  // change.
  return action == CrmAction::Primary ? CrmItem::Shown(action) : Tell("shown", {}, Token());
}

Ref<Promise<>> MultiActionCrmItem::Clicked(const Ref<TextMap>& details, CrmAction action) {
  if (action == CrmAction::Primary) return CrmItem::Clicked(details, action);
  const auto answer = Tell("clicked", details, Token());
  // The item leaves the lobby only once the answer has succeeded. If it fails, the item stays and
  // can be clicked again.
  if (Pays(DeliveryMethod()->Target)) answer->Then(this, [this] { ForcedClosed(); });
  return answer;
}

Ref<Promise<>> MultiActionCrmItem::Closed(CrmAction action) {
  // Closing the primary view succeeds but does nothing, so the item stays in the lobby.
  return action == CrmAction::Primary ? PromiseUtil::CreateSuccessfulPromise() : Tell("closed", {}, {});
}

// Whoever follows a link wants to see what it leads to, also when that is an older one.
DateTime MultiActionCrmItem::DueTime() const {
  return IsTopPriority() ? CrmItem::DueTime() : shownTime_.value_or(CrmItem::DueTime());
}

DateTime MultiActionCrmItem::ExpirationTime(DateTime now) const {
  // The limit per user wins over the general one and counts from the first showing: with 7200
  // seconds and a first showing an hour ago, one hour is left.
  const auto& expiry = Crm()->ExpiryInPerUser ? Crm()->ExpiryInPerUser : Crm()->Expiration;
  return shownTime_.value_or(now) + SecondsOf(expiry.value_or(0));
}

void MultiActionCrmItem::WhenClosed(CrmState before) {
  // Also when the player hasn't seen it yet, or it would stay in the lobby and come back after a restart.
  if (before != CrmState::Pending) Manager()->Remove(shared_from_this());
  // Told for each way of closing through Change. After a failed load it comes before
  // "crm_failed_to_load".
  TellEvent("crm_removed");
}

ICrmCollection& CrmBannerItem::Collection(CrmManager& manager) const { return manager.Store().Banners; }

ICrmCollection& CrmTileItem::Collection(CrmManager& manager) const { return manager.Store().Tiles; }

Ref<ICrmAssetsDownloader> CrmTileItem::Downloader(const Campaigns::CrmConfiguration& configuration) const {
  const auto& toFiles = configuration.AssetDownloaderFileStream;
  return toFiles ? toFiles : configuration.AssetDownloader;
}

}  // namespace Veltro
