/*
 * Asks players for their consent to adverts while a flag kept in the world is set. The status call
 * then hands out a text and the address of a page, and showing that page clears the flag for the
 * whole world.
 */
#include "sandbox/services/world/Consent.h"

#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

const Row<BackendWorld> consent(110, [](BackendWorld& world) {
  world.Answer("/api/get_consent_status", [](BackendCall& call) {
    // Leaves the answer without any consent members.
    if (!call.World.Keep<ConsentCorner>().Asks) return;
    call.Member("consent_required").Value(true);
    call.Member("popup_text")
        .Value(Say(call.Account, "Veltro shows adverts. Please read what that means for you.",
                   "Veltro affiche des publicités. Lisez ce que cela signifie pour vous."));
    call.Member("consent_form_url").Value(call.World.Address + "/consent");
  });
  world.Show("/consent", [](BackendWorld& world) {
    world.Keep<ConsentCorner>().Asks = false;
    return Say(world, "Thank you. You can go back to the app now.",
               "Merci. Vous pouvez maintenant retourner dans l’application.");
  });
});

}  // namespace
}  // namespace Veltro
