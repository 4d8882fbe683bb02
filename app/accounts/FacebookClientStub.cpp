/*
 * Answers requests at once with promises that are already settled, so code in the editor that
 * waits on this client doesn't hang. Login and Me fail with a fixed text, since they need an
 * account, while sharing, scores, links and friends succeed with nothing in them. No method here
 * keeps state or depends on Initialize having run.
 */
#include "app/accounts/FacebookClientStub.h"

#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

Ref<Promise<>> Done() { return PromiseFactory::CreateFulfilledPromise(); }
// Fulfilled with an empty string, so a caller has to look at the text itself to learn that there
// is no link.
Ref<Promise<std::string>> NoText() { return PromiseFactory::CreateFulfilledPromise(std::string()); }

}  // namespace

void FacebookClientStub::Initialize(const Ref<IFacebookApiConfiguration>&, Facebook::LoginTrackingMode, bool,
                                    std::string_view) {
  Log::Debug(this, "FacebookClientStub initialized");
}
Ref<Promise<>> FacebookClientStub::Initialized() const { return Done(); }

Ref<Promise<>> FacebookClientStub::Login() {
  return PromiseFactory::CreateFailedPromise("Facebook is not supported in Editor");
}

Ref<Promise<Ref<IFacebookUser>>> FacebookClientStub::Me() const {
  // The type is spelled out because a failure holds no value to deduce it from.
  return PromiseFactory::CreateFailedPromise<Ref<IFacebookUser>>("FacebookStub has no Me");
}
Ref<Promise<List<FacebookFriend>>> FacebookClientStub::GetFriends() {
  return PromiseFactory::CreateFulfilledPromise(MakeList<FacebookFriend>({}));
}

Ref<Promise<std::string>> FacebookClientStub::GetAppLink() { return NoText(); }
Ref<Promise<std::string>> FacebookClientStub::ShowFacebookShareDialog(std::string_view, std::string_view,
                                                                      std::string_view, std::string_view) {
  return NoText();
}
Ref<Promise<>> FacebookClientStub::ShowAppInvite(std::string_view, std::string_view) { return Done(); }
Ref<Promise<>> FacebookClientStub::PostAppScore(std::int32_t) { return Done(); }
Ref<Promise<>> FacebookClientStub::PostImage(std::string_view, std::string_view) { return Done(); }

}  // namespace Veltro
