/*
 * Keeps two facts about the user's dealings with clubs as plain fields, so that they can be read
 * at once without waiting for an answer. Both setters go through SetFlag, handing it the key, the
 * new value and the matching field, and return its promise to the caller. Until something is
 * written to them, both flags read as false.
 */
#pragma once

#include "app/clubs/IUserFlagsModel.h"
#include "app/rest/ServiceClients.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

struct Player;

class UserFlagsModel final : public Model, public virtual IUserFlagsModel {
 public:
  static constexpr const char* BeenInClubKey = "has_been_in_club";
  static constexpr const char* RemovedFromClubKey = "recently_removed_from_club";

  void Initialize() override;

  Ref<UserFlagsApi::IUserFlags> UserFlags() const override { return userFlags_; }
  bool UserParticipatedInClubs() const override { return userParticipatedInClubs_; }
  bool UserRemovedFromClub() const override { return userRemovedFromClub_; }
  Ref<Promise<>> InitialiseUserFlags() override;
  Ref<Promise<>> SetUserParticipatedInClubs(bool participated) override {
    return SetFlag(BeenInClubKey, participated, userParticipatedInClubs_);
  }
  Ref<Promise<>> SetUserRemovedFromClub(bool removed) override {
    userRemovedFromClub_ = removed;  // to be told of it, and to have read of it, needs no backend
    return SetFlag(RemovedFromClubKey, removed, userRemovedFromClub_);
  }

 private:
  void OnUserChanged(const Ref<const Player>&);
  void TakeFlags(const Ref<UserFlagsApi::IInlineResponse200>& answer);
  // The field comes by reference, so it must be the member that belongs to the name.
  Ref<Promise<>> SetFlag(const char* name, bool value, bool& field);

  ModelClient<UserflagsApi> api_;
  Ref<UserFlagsApi::IUserFlags> userFlags_;
  bool userParticipatedInClubs_ = false;
  bool userRemovedFromClub_ = false;
};

}  // namespace Veltro
