/*
 * Keeps in memory whether the player was removed from a club, starting from no; its promises are
 * already fulfilled when they are returned.
 */
#pragma once

#include "app/clubs/IUserFlagsModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class UserFlagsModel final : public Model, public virtual IUserFlagsModel {
 public:
  Ref<Promise<>> InitialiseUserFlags() override { return PromiseFactory::CreateFulfilledPromise(); }

  bool UserParticipatedInClubs() const override { return false; }
  bool UserRemovedFromClub() const override { return removed_; }
  // The flag changes before the promise is returned, so UserRemovedFromClub gives the new value at
  // once, without waiting for it.
  Ref<Promise<>> SetUserRemovedFromClub(bool removed) override {
    removed_ = removed;
    return PromiseFactory::CreateFulfilledPromise();
  }

 private:
  bool removed_ = false;
};

}  // namespace Veltro
