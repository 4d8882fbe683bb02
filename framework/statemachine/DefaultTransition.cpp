/*
 * Supplies a transition without any movement: it ignores its four groups of objects and reports
 * success at once, so that whatever waits for it can go on.
 */
#include "base/Classes.h"
#include "core/promises/PromiseFactory.h"
#include "framework/statemachine/ITransition.h"

namespace Veltro {

// The new screen is simply there.
class DefaultTransition final : public Tracked, public ITransition {
 public:
  Ref<Promise<>> ExecuteTransition(const TransitionObject&, const TransitionObject&, const TransitionObject&,
                                   const TransitionObject&) override {
    return PromiseUtil::CreateSuccessfulPromise();
  }
};

// The class has no header; this entry lets it be found by name.
DESCRIBE(DefaultTransition, (), ())

}  // namespace Veltro
