/*
 * Shortens names for display, counting characters and not bytes, so that an accented letter isn't
 * split; the overloads for a user and for two names rely on the one that cuts.
 */
#include "bridges/social/FacebookUserUtility.h"

#include "core/utilities/StringExtensions.h"

namespace Veltro {
namespace {

using StringExtensions::FirstCharacters;

}  // namespace

std::string FacebookUserUtility::GetDisplayName(std::string_view fullName, std::int32_t characterLimit) {
  if (FirstCharacters(fullName, characterLimit) == fullName) return std::string(fullName);
  // Three characters make room for the dots: a limit of 20 keeps 17.
  return std::string(FirstCharacters(fullName, characterLimit - 3)) + "...";
}

std::string FacebookUserUtility::GetDisplayName(std::string_view firstName, std::string_view lastName,
                                                std::int32_t characterLimit) {
  if (firstName.empty() || lastName.empty()) return {};
  // The limit covers the first name alone, so a limit of 10 can give 12 characters with the space
  // and the initial.
  return GetDisplayName(firstName, characterLimit).append(" ").append(FirstCharacters(lastName, 1));
}

std::string FacebookUserUtility::GetDisplayName(IFacebookUser& user, std::int32_t characterLimit) {
  return GetDisplayName(user.FirstName.value_or(""), user.LastName.value_or(""), characterLimit);
}

}  // namespace Veltro
