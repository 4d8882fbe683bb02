/*
 * Mirrors the connected Facebook account into a user property each time the list of accounts is
 * updated, with null when there is none. The picture comes from the avatar model instead.
 */
#include "app/accounts/signin/ConnectedFacebookModel.h"

#include "app/accounts/signin/ISocialSignInModel.h"
#include "app/economy/IUserAvatarModel.h"

namespace Veltro {
namespace {

Ref<IFacebookUser> UserNamed(const Text& name) {
  const auto user = MakeRef<FacebookUser>();
  user->Name = name;
  const std::string whole(Trim(name.value_or("")));
  const std::size_t blank = whole.rfind(' ');
  // Splits at the last blank: "A B C" gives "A B" and "C". Without a blank, substr takes the whole
  // name and LastName stays unset.
  user->FirstName = whole.substr(0, blank);
  if (blank != std::string_view::npos) user->LastName = whole.substr(blank + 1);
  return user;
}

}  // namespace

void ConnectedFacebookModel::Initialize() {
  Get<ISocialSignInModel>()->OnConnectedAccountsUpdated.Add(this, &ConnectedFacebookModel::OnAccountsUpdated);
}

void ConnectedFacebookModel::OnAccountsUpdated(bool) {
  const auto account = Get<ISocialSignInModel>()->FindAccount(AccountType::Facebook);
  user_.SetValue(account ? UserNamed(account->Name) : nullptr);
}

IBindableProperty<Ref<Lumen::Texture>>& ConnectedFacebookModel::UserImage() {
  return Get<IUserAvatarModel>()->UserAvatar();
}

}  // namespace Veltro
