/*
 * Keeps two of the player's flags, on her time in clubs and on her removal from one, in step with
 * the service. InitialiseUserFlags reads them and SetFlag writes one. Both take an answer through
 * WhileSamePlayer, and a change of user resets the flags, so one player's late answer doesn't
 * reach the next.
 */
#include "app/clubs/model/UserFlagsModel.h"

#include "backend/routing/SamePlayer.h"
#include "core/promises/DisposablePromise.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void UserFlagsModel::Initialize() {
  api_.Connect(*this);
  VeltroContext()->User()->UserChanged.Add(this, &UserFlagsModel::OnUserChanged);
}

void UserFlagsModel::OnUserChanged(const Ref<IPlayer>&) {
  userFlags_ = nullptr;
  userParticipatedInClubs_ = userRemovedFromClub_ = false;
}

Ref<Promise<>> UserFlagsModel::InitialiseUserFlags() {
  const auto answer = api_->UserFlagsGet(api_.Token());
  const auto take = [this](const Ref<UserFlagsApi::IInlineResponse200>& flags) { TakeFlags(flags); };
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take));
  return OutcomeOf(answer);
}

// A flag that the answer lacks stays as it is.
void UserFlagsModel::TakeFlags(const Ref<UserFlagsApi::IInlineResponse200>& answer) {
  userFlags_ = answer->Flags;
  // Without flags in the answer both fields keep their values, although userFlags_ is now null.
  if (!userFlags_) return;
  const auto take = [this](const char* name, bool& field) {
    if (const auto flag = userFlags_->find(name); flag != userFlags_->end()) field = flag->second;
  };
  take(BeenInClubKey, userParticipatedInClubs_);
  take(RemovedFromClubKey, userRemovedFromClub_);
}

// The field is written when the answer comes, long after this returns, so it must be a member of
// this model and not a caller's local.
Ref<Promise<>> UserFlagsModel::SetFlag(const char* name, bool value, bool& field) {
  const auto body = MakeRef<Body>();
  body->Flags = MakeRef<UserFlagsApi::IUserFlags>(UserFlagsApi::UserFlags{{name, value}});
  const auto answer = api_->UserFlagsUpdatePost(body, api_.Token());
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), [&field, value] { field = value; }));
  const Ref<Promise<>> set = DisposablePromise<>::Make();
  Follow(answer, set);
  return set;
}

}  // namespace Veltro
