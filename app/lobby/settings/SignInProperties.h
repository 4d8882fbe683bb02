/*
 * Holds the widgets of the sign-in, account conflict and Facebook screens as data without
 * behaviour. Widgets that belong together form described structs, and the screen classes are put
 * together from these; the views then read them to set texts, states and listeners. Member names
 * are also the keys used in the JSON of a prefab, so renaming a member means changing the layouts
 * as well.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/holders/ButtonGroup.h"
#include "bridges/signin/AccountType.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Groups::AppSettings {

struct AppVersionGroup {
  Lumen::Handle<Lumen::Label> UserIdLabel, VersionLabel, EnvironmentLabel;
};
// Keep the list in step with the fields: one that is left out can't be seen by code that walks the
// description.
BOOST_DESCRIBE_STRUCT(AppVersionGroup, (), (UserIdLabel, VersionLabel, EnvironmentLabel))

}  // namespace Veltro::Prefabs::Groups::AppSettings

namespace Veltro::Prefabs::Groups::SocialSignIn {

// Signs in with one kind of account. Both labels are keys of translations.
struct SocialSignInButtonGroup : Prefabs::Groups::Shared::ButtonGroup {
  // Switched on or off as a whole, depending on whether this kind of account is supported.
  Lumen::Handle<Lumen::Object> Container;
  AccountType Type{};
  // The first is shown while the account can still be connected, the second once it is.
  std::string SignInLabelKey, SignedInLabelKey;
};
BOOST_DESCRIBE_STRUCT(SocialSignInButtonGroup, (Prefabs::Groups::Shared::ButtonGroup),
                      (Container, Type, SignInLabelKey, SignedInLabelKey))

struct AccountDisplayGroup {
  Lumen::Handle<Lumen::Label> HeaderLabel, DetailsLabel;
  Prefabs::Groups::Shared::ButtonGroup SelectButtonGroup;
};
BOOST_DESCRIBE_STRUCT(AccountDisplayGroup, (), (HeaderLabel, DetailsLabel, SelectButtonGroup))

}  // namespace Veltro::Prefabs::Groups::SocialSignIn

namespace Veltro::Prefabs::Views {

class SocialSignInProperties : public PrefabBehaviour {
 public:
  // The view goes through these in order and takes up a button for each supported kind.
  std::vector<Prefabs::Groups::SocialSignIn::SocialSignInButtonGroup> SocialSignInButtonGroups;
};

class LandingSocialSignInProperties : public SocialSignInProperties {
 public:
  Prefabs::Groups::Shared::ButtonGroup GuestSignInButtonGroup;
  Lumen::Handle<Lumen::Image> GameLogo;
  Lumen::Handle<Lumen::Label> HeaderLabel;
};

class SettingsSocialSignInProperties : public SocialSignInProperties {
 public:
  Prefabs::Groups::AppSettings::AppVersionGroup AppVersionGroup;
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::PlainLabel> UserNameLabel;
  // Active only while no account is connected.
  Lumen::Handle<Lumen::Object> FooterContainer;
  Lumen::Handle<Lumen::Label> FooterLabel;
};

class AccountConflictProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderLabel, SubHeaderLabel;
  // Not interchangeable: the first is filled from the presenter's CurrentAccount(), the second
  // from OtherAccount().
  Prefabs::Groups::SocialSignIn::AccountDisplayGroup CurrentAccountDisplayGroup, OtherAccountDisplayGroup;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs::Popups {

// Needs no widgets, as the login starts without a press; it gives the view a prefab type to bind
// to.
class FacebookSignInProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Popups
