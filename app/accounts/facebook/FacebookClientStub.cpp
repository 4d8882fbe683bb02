/*
 * Settles its promises at once: Initialized succeeds, even before Initialize, while Login and Me
 * fail with a fixed text because nobody can sign in here.
 */
#include "app/accounts/facebook/FacebookClientStub.h"

#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

void FacebookClientStub::Initialize(const Ref<IFacebookApiConfiguration>&, Facebook::LoginTrackingMode, bool,
                                    std::string_view) {
  Log::Debug(this, "FacebookClientStub initialized");
}
Ref<Promise<>> FacebookClientStub::Initialized() const { return PromiseFactory::CreateFulfilledPromise(); }

Ref<Promise<>> FacebookClientStub::Login() {
  return PromiseFactory::CreateFailedPromise("Facebook is not supported in Editor");
}

Ref<Promise<Ref<IFacebookUser>>> FacebookClientStub::Me() const {
  // The type is named, as a failure holds no value from which it could be deduced.
  return PromiseFactory::CreateFailedPromise<Ref<IFacebookUser>>("FacebookStub has no Me");
}

}  // namespace Veltro
