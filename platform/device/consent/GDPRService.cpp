/*
 * Settles the player's consent by going round between the backend, a prompt and a page in the
 * browser. RequestConsent starts the round; TakeAnswer either shows the prompt, after which the
 * page opens, or ends the round through Respond. The return to the app, reported to WhenPaused,
 * asks the backend anew. state_ decides whether a return counts as a visit, while request_ and
 * review_ hold the promises, and a review may run without any request.
 */
#include "platform/device/consent/GDPRService.h"

#include "backend/api/IEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/ABTestExtensions.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseOf.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "core/utilities/Retries.h"
#include "platform/device/system/NativeMessageBox.h"

namespace Veltro {
namespace {

const ExponentialEscalationStrategy ConsentRetries(1, 6);  // up to 32 seconds
constexpr std::int32_t MostVisits = 2;                     // to a page that may not have come

}  // namespace

GDPRService::GDPRService(Ref<IEbrix> ebrix, const Ref<IDataRouterService>& router,
                         Ref<INativeMessageBox> messageBox, Ref<ILumenApplication> application,
                         std::function<void(bool)> setConsent)
    : ebrix_(std::move(ebrix)),
      messageBox_(std::move(messageBox)),
      application_(std::move(application)),
      setConsent_(std::move(setConsent)) {
  router->Subscribe<Sequence<IAbTest>>(this, [this](const List<Ref<IAbTest>>& tests) {
    const auto test = ABTestExtensions::Get(tests, "gdpr");
    // A missing test leaves the service on, and the value must match exactly: "Disabled" does not
    // switch it off.
    enabled_ = !test || test->Value != "disabled";
  });
  router->Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>& configuration) {
    configured_ = !configuration->GDPRConsentUrl.value_or("").empty();
  });
}

Ref<Promise<>> GDPRService::RequestConsent(Popup popup) {
  if (!enabled_) return PromiseUtil::CreateSuccessfulPromise();
  if (request_) return request_;
  const auto request = request_ = MakeRef<Promise<>>();
  popup_ = std::move(popup);
  visits_ = 0;
  CheckConsent();
  return request;
}

void GDPRService::CheckConsent() {
  if (!configured_) return request_->Dispatch();  // it stays, so later callers needn't wait either
  state_ = State::Request;
  // asking_ stays true through failures and the waits between them, so a return meanwhile cannot
  // start a second chain of calls. An answer clears it.
  if (!std::exchange(asking_, true)) AskBackend();
}

void GDPRService::AskBackend() {
  ebrix_->CheckGDPRConsent()
      ->Then(this, &GDPRService::TakeAnswer)
      ->Fail(this, [this](const Failure& failure) {
        Log::Info(this, "ConsentRequestFailed {0}", failure);
        // failures_ is raised first, so the first failure passes 1 and waits 1 second, the next 2,
        // then 4, up to the limit.
        StaticDeferredCall::Execute(ConsentRetries.TimeForRetry(++failures_),
                                    Listener<>(this, &GDPRService::AskBackend));
      });
}

void GDPRService::TakeAnswer(const Ref<IGDPRConsentData>& answer) {
  asking_ = false;
  failures_ = 0;
  if (const std::string url = answer->Url.value_or(""); !url.empty()) {
    reviewUrl_ = url.starts_with("http") ? url : "http://" + url;
  }
  // visits_ is 0 at first and 1 after one visit, so both times the prompt may come. After the
  // second, an answer that still wants to ask falls through and, without an OptionalConsent, gives
  // a consent of false.
  if (answer->ShouldAsk && visits_ < MostVisits) {
    Log::Info(this, "showing consent popup");
    return ShowPrompt(answer->PromptText.value_or(""));
  }
  const auto& optional = answer->OptionalConsent;
  Log::Info(this, "ConsentResponded, shouldAsk: {0}, optionalConsent: {1}", answer->ShouldAsk,
            optional ? ToText(*optional) : "");
  Respond(optional.value_or(!answer->ShouldAsk));
}

// A prompt that fails counts as shown: what matters is the page behind it.
void GDPRService::ShowPrompt(const std::string& text) {
  state_ = State::Popup;
  const auto prompt =
      PromiseOf([&] { return popup_ ? popup_(text) : messageBox_->ShowMessageBox("", text, "Ok"); });
  prompt->Finally(this, &GDPRService::WhenPrompted);
}

void GDPRService::WhenPrompted() {
  if (reviewUrl_.empty()) return Respond(false);
  OpenReviewPage();
}

void GDPRService::OpenReviewPage() {
  state_ = State::Browser;
  application_->OpenUrl(reviewUrl_, {this, &GDPRService::WhenOpened});
}

// Without a browser nobody leaves the app, and so nobody comes back to it.
void GDPRService::WhenOpened(bool worked) {
  // If the app is paused the player did leave, so a late failure is ignored and WhenPaused goes on
  // at the return.
  if (worked || isAway_) return;
  const auto review = std::exchange(review_, nullptr);
  const bool asked = request_ && request_->State() == PromiseState::Pending;
  if (asked && state_ == State::Browser) Respond(false);
  if (review) review->Dispatch();
}

void GDPRService::WhenPaused(bool paused) {
  isAway_ = paused;
  if (paused) return;
  // Taken out before CheckConsent runs, since listeners it reaches may begin a new review, which
  // this return must not complete.
  const auto review = std::exchange(review_, nullptr);
  // CheckConsent can leave a settled promise in request_, so a set pointer alone does not mean
  // that someone still waits.
  const bool asked = request_ && request_->State() == PromiseState::Pending;
  if (asked && state_ == State::Browser) {
    ++visits_;
    CheckConsent();
  }
  if (review) review->Dispatch();
}

void GDPRService::Respond(bool consent) {
  state_ = State::Complete;
  popup_ = nullptr;
  Log::Info(this, "ConsentUpdated, isConsent: {0}", consent);
  const auto setConsent = setConsent_;  // whoever waits for the end may also end this service
  // Emptied before the dispatch, so that a listener who asks again gets a new request instead of
  // this finished one.
  if (const auto request = std::exchange(request_, nullptr)) request->Dispatch();
  setConsent(consent);
}

Ref<Promise<>> GDPRService::ReviewConsent() {
  if (!CanReviewConsent()) return PromiseUtil::CreateSuccessfulPromise();
  if (!review_) review_ = MakeRef<Promise<>>();
  // The copy keeps the promise for the caller, even if WhenOpened clears review_ before OpenUrl
  // returns.
  const auto review = review_;
  OpenReviewPage();
  return review;
}

}  // namespace Veltro
