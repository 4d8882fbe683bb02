#pragma once

#include "contracts/configuration/Account.h"
#include "platform/device/consent/IGDPRService.h"

namespace Veltro {

class IDataRouterService;
class IEbrix;
class ILumenApplication;
class INativeMessageBox;

// The backend says whether the player has to be asked, and keeps the answer, which the player gives on a page
// in the browser. So after each return from there the backend is asked again. Whoever has been there in vain
// twice goes on, and is asked at the next start.
class GDPRService final : public Tracked, public IGDPRService {
 public:
  enum class State : std::int32_t { Pending, Request, Popup, Browser, Complete };

  // What the player has decided is handed to the last argument, on behalf of those who show adverts.
  GDPRService(Ref<IEbrix> ebrix, const Ref<IDataRouterService>& router, Ref<INativeMessageBox> messageBox,
              Ref<ILumenApplication> application, std::function<void(bool)> setConsent);

  Ref<Promise<>> RequestConsent(Popup popup) override;
  bool CanReviewConsent() const override { return enabled_ && !reviewUrl_.empty(); }
  Ref<Promise<>> ReviewConsent() override;

  void WhenPaused(bool paused);

 private:
  void CheckConsent();
  void AskBackend();
  void TakeAnswer(const Ref<IGDPRConsentData>& answer);
  void ShowPrompt(const std::string& text);
  void WhenPrompted();
  void OpenReviewPage();
  void WhenOpened(bool worked);
  void Respond(bool consent);

  const Ref<IEbrix> ebrix_;
  const Ref<INativeMessageBox> messageBox_;
  const Ref<ILumenApplication> application_;
  const std::function<void(bool)> setConsent_;
  bool enabled_ = true;
  bool configured_ = false;  // the backend knows of consent
  State state_ = State::Pending;
  bool asking_ = false;  // the backend, or about to ask it again
  std::int32_t failures_ = 0;
  std::int32_t visits_ = 0;  // to the page, for the present request
  Ref<Promise<>> request_;
  Popup popup_;
  std::string reviewUrl_;
  Ref<Promise<>> review_;
  bool isAway_ = false;  // the player has left the app
};

}  // namespace Veltro
