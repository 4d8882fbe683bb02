/*
 * Groups the widgets for choosing an account and for signing in with one. Both structs build on
 * the shared ButtonGroup, one by holding it and the other by deriving from it.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/holders/GroupsShared.h"
#include "bridges/signin/AccountType.h"
#include "lumen/scene/Object.h"

namespace Lumen {
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Groups::SocialSignIn {

struct AccountDisplayGroup {
  Lumen::Handle<Lumen::Label> HeaderLabel, DetailsLabel;
  Prefabs::Groups::Shared::ButtonGroup SelectButtonGroup;
};
BOOST_DESCRIBE_STRUCT(AccountDisplayGroup, (), (HeaderLabel, DetailsLabel, SelectButtonGroup))

// Signs in with one kind of account. Both labels are keys of translations.
struct SocialSignInButtonGroup : Prefabs::Groups::Shared::ButtonGroup {
  // Since the struct derives from ButtonGroup, it can be passed straight to
  // ButtonGroupExtensions::Set; an AccountDisplayGroup has to pass its SelectButtonGroup.
  Lumen::Handle<Lumen::Object> Container;
  AccountType Type{};
  std::string SignInLabelKey, SignedInLabelKey;
};
// Naming the base lets code that walks the description reach the inherited Button and Label, which
// aren't repeated in the list.
BOOST_DESCRIBE_STRUCT(SocialSignInButtonGroup, (Prefabs::Groups::Shared::ButtonGroup),
                      (Container, Type, SignInLabelKey, SignedInLabelKey))

}  // namespace Veltro::Prefabs::Groups::SocialSignIn
