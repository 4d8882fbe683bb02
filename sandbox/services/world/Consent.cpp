#include "sandbox/services/world/Consent.h"

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

const Row<BackendWorld> consent(110, [](BackendWorld& world) {
  world.Answer("/api/get_consent_status", [](BackendCall& call) {
    if (!call.World.Keep<ConsentCorner>().Asks) return;
    call.Member("consent_required").Value(true);
    call.Member("popup_text").Value("Veltro shows adverts. Please read what that means for you.");
    call.Member("consent_form_url").Value(call.World.Address + "/consent");
  });
  world.Show("/consent", [](BackendWorld& world) {
    world.Keep<ConsentCorner>().Asks = false;
    return "Thank you. You can go back to the app now.";
  });
});

}  // namespace
}  // namespace Veltro
