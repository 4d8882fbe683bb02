/*
 * Sorts the number of an error record into a named EbrixError and puts that number in front of the
 * exception's text. A number outside the listed groups stays in the text, while Error becomes
 * UnknownError.
 */
#include "backend/api/EbrixResponseException.h"

#include <algorithm>

namespace Veltro {
namespace {

EbrixError ErrorOf(std::int32_t code) {
  using enum EbrixError;
  struct Group {
    EbrixError First;
    EbrixError Last;
  };
  constexpr Group Groups[] = {
      {UnknownError, GameRemoved},
      {EitherSignedRequestOrFacebookUserIdParamIsRequired, BalanceCanNotBeUpdated},
      {ValidationFails, TheRequestWasNotSignedProperly},
      {TransactionParamsAreInvalid, AppStoreReceiptError},
      {ProviderIsNotConfigured, BetDoesNotExist},
      {InvalidArguments, SocialAccountCouldNotBeFoundByGivenIdn},
  };
  const EbrixError error{code};
  // Both ends of a group belong to it. A number such as 4011 lies in none of them and has no name.
  const bool hasName = std::ranges::any_of(
      Groups, [&](const Group& group) { return error >= group.First && error <= group.Last; });
  return hasName ? error : UnknownError;
}

}  // namespace

EbrixResponseException::EbrixResponseException(const std::string& message, std::int32_t code)
    : Exception(std::to_string(code) + message), ErrorMessage(message), Error(ErrorOf(code)) {}

}  // namespace Veltro
