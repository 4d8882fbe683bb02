#pragma once

namespace Veltro {

// Marks that the ad mediator hears of the tracking permission, which only iOS asks for.
class FacebookAdMediatorATTBridge final {};

}  // namespace Veltro
