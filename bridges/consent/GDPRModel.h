#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Has the player asked for her consent, in a popup that others show.
class GDPRModel final : public Model {
 public:
  Event<> ComplianceComplete;  // the matter is settled
  Event<> ShowPopUp;           // with the message, until somebody calls PopUpShownComplete

  void CheckForGDPRCompliance();
  Ref<Promise<>> ShowGDPRPopUp(const std::string& message);
  void PopUpShownComplete();
  void OnComplete();

  const std::string& Message() const { return message_; }
  void SetMessage(const std::string& message) { message_ = message; }

  bool CanReviewConsent() const;
  void ReviewConsent();

 private:
  Ref<Promise<>> request_;  // that isn't settled
  Ref<Promise<>> popupShown_;
  std::string message_;
};

}  // namespace Veltro
