/*
 * Describes the prefab classes of the sign-in screens by base and members; the names have to match
 * the declarations in the header.
 */
#include "app/lobby/settings/SignInProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Views {

// Derived classes list just what they add, and get SocialSignInButtonGroups through the base named
// in their entry.
DESCRIBE(SocialSignInProperties, (PrefabBehaviour), (SocialSignInButtonGroups))
DESCRIBE(LandingSocialSignInProperties, (SocialSignInProperties),
         (GuestSignInButtonGroup, GameLogo, HeaderLabel))
DESCRIBE(SettingsSocialSignInProperties, (SocialSignInProperties),
         (AppVersionGroup, UserImage, UserNameLabel, FooterContainer, FooterLabel))
DESCRIBE(AccountConflictProperties, (PrefabBehaviour),
         (HeaderLabel, SubHeaderLabel, CurrentAccountDisplayGroup, OtherAccountDisplayGroup))

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs::Popups {

DESCRIBE(FacebookSignInProperties, (PrefabBehaviour), ())

}  // namespace Veltro::Prefabs::Popups
