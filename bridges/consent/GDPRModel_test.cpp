/*
 * Plays a consent question through GDPRModel with a fake service inside a real model locator. The
 * events are gathered in one string, so their order is checked along with their number. The test
 * also asks again from within the completion event, and once more after the models are destroyed.
 */
#include "bridges/consent/GDPRModel.h"

#include <gtest/gtest.h>

#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/consent/IGDPRService.h"

namespace Veltro {
namespace {

class Service final : public IGDPRService {
 public:
  // Keeps the model's callback, so the test can put the question whenever it likes.
  Popup Ask;
  const Ref<Promise<>> Settled = MakeRef<Promise<>>();

  Ref<Promise<>> RequestConsent(Popup popup) override {
    Ask = std::move(popup);
    return Settled;
  }
  bool CanReviewConsent() const override { return true; }
  Ref<Promise<>> ReviewConsent() override { return Settled; }
};

class ConsentModels final : public ModelLocator {
 public:
  const Ref<Service> Consent = MakeRef<Service>();

 protected:
  void CreateModels() override {
    // The context has to be set with its service registered before the model looks for it.
    const auto context = MakeRef<VeltroContext>();
    context->Register<IGDPRService>(ServiceType::Public, Consent);
    SetVeltroContext(context);
    AddModel<GDPRModel>();
  }
};

TEST(GDPRModelTest, TheServiceHearsWhenThePopupWasRead) {
  const auto models = Lumen::Object::Make("Models")->Add<ConsentModels>();
  const auto model = models->Get<GDPRModel>();
  std::string events;
  model->ShowPopUp.Add([&] { events += model->Message() + " "; });
  model->ComplianceComplete.Add([&] { events += "complete "; });

  model->CheckForGDPRCompliance();
  // Checking alone shows nothing; the popup waits until the service asks.
  EXPECT_EQ(events, "");
  models->Consent->Ask("Cookies?")->Then([&] { events += "read "; });
  model->PopUpShownComplete();
  model->PopUpShownComplete();  // a second press
  // The law may change just then.
  model->ComplianceComplete.Add([&] { models->Consent->Ask("Biscuits?")->Then([&] { events += "read "; }); });
  // Settling runs OnComplete, whose listeners ask about biscuits at once. The new popup survives
  // because the model clears its promises before it raises the event.
  models->Consent->Settled->Dispatch();
  model->PopUpShownComplete();
  // "read" stands once after "Cookies?" although the button was pressed twice.
  EXPECT_EQ(events, "Cookies? read complete Biscuits? read ");

  // The service outlives the models.
  const auto service = models->Consent;
  models->Owner().Destroy();
  // The callback finds its handle empty and still has to return a promise, not null.
  EXPECT_NE(service->Ask("Again?"), nullptr);
}

}  // namespace
}  // namespace Veltro
