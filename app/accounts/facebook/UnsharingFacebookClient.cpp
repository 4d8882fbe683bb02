/*
 * Answers the sharing half of the Facebook interface without doing anything. Each call returns a
 * promise that is already fulfilled, so callers go on as after a success and need no case of their
 * own for this client.
 */
#include "app/accounts/facebook/UnsharingFacebookClient.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

Ref<Promise<>> Done() { return PromiseFactory::CreateFulfilledPromise(); }
// The text is empty, so a caller that needs a real link has to check for that, as the promise
// won't fail.
Ref<Promise<std::string>> NoText() { return PromiseFactory::CreateFulfilledPromise(std::string()); }

}  // namespace

Ref<Promise<List<FacebookFriend>>> UnsharingFacebookClient::GetFriends() {
  // An empty list, not a null one, so callers can count it straight away.
  return PromiseFactory::CreateFulfilledPromise(MakeList<FacebookFriend>({}));
}

Ref<Promise<std::string>> UnsharingFacebookClient::GetAppLink() { return NoText(); }
Ref<Promise<std::string>> UnsharingFacebookClient::ShowFacebookShareDialog(std::string_view, std::string_view,
                                                                           std::string_view,
                                                                           std::string_view) {
  return NoText();
}
Ref<Promise<>> UnsharingFacebookClient::ShowAppInvite(std::string_view, std::string_view) { return Done(); }
Ref<Promise<>> UnsharingFacebookClient::PostAppScore(std::int32_t) { return Done(); }
Ref<Promise<>> UnsharingFacebookClient::PostImage(std::string_view, std::string_view) { return Done(); }

}  // namespace Veltro
