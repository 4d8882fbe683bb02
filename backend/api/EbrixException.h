/*
 * Gives a refused call a type that can be caught and looked into. VersionRequiredException derives
 * from EbrixException, so a handler for it has to stand before one for the base, which would
 * otherwise take it.
 */
#pragma once

#include "backend/transport/HttpResponse.h"

namespace Veltro {

struct VersionControl;

// What the backend calls its errors. A number without a name is kept as it came.
enum class EbrixError : std::int32_t {
  // Names without a number count on from the one above, so inserting one shifts those after it:
  // VersionIsInvalidOrNotSpecified is 5 and GameRemoved is 11. Add new names at the end of a
  // group.
  UnknownError = -1,
  NoError,
  NotEnoughBalanceToPerformOperation,
  SomeParamRequired,
  GameWithGivenIdDoesntExist,
  BonusOfTheGivenTypeDoesntExist,
  VersionIsInvalidOrNotSpecified,
  InvalidParameterFormat,
  ChangesCantBeApplied,
  ProductHasGameCurrencyWhichIsNotSupportedByApplication,
  UpsaleMultiplierDoesntExists,
  GameManifestIsNotConfiguredForThisVersion,
  GameRemoved,

  // The count jumps here, leaving 12 to 22 without names, and this group ends at 30.
  EitherSignedRequestOrFacebookUserIdParamIsRequired = 23,
  ZendeskTicketDetailsAreNotValid,
  UnableToCreateZendeskTicket,
  SessionTokenIsNotValid,
  UncollectedJackpotWinWithGivenIdDoesntExist,
  KeplinAuthError,
  WeWillBeRightBackSoon,
  BalanceCanNotBeUpdated,

  ValidationFails = 1000,
  ParamApiTokenIsRequired,
  UserWithGivenTokenNotFound,
  HasOffersApiRespondsWithError,
  EitherTokenOrPlatformDeviceIdRequired,
  UnknownAuthenticationStrategy,
  AuthenticationFailed,
  FailedToMergeAccounts,
  FailedToConnectSocialAccount,
  GameAccountIsAlreadyConnectedToDifferentSocialAccountForThisDevice,
  AccountsLocationTrackingWorkerGeoIpDatabasePoolIsNotConfigured,
  GeoIpDatabaseIsMissing,
  TheRequestWasNotSignedProperly,

  // The group starts at 2001 rather than 2000, which makes TransactionVerificationFailed 2002.
  TransactionParamsAreInvalid = 2001,
  TransactionVerificationFailed,
  GivenPaymentProviderIsNotSupported,
  CouldNotFindProductWithGivenProductId,
  CouldNotConvertCurrency,
  SomeErrorWasOccurredWhileReportingToPaymentServer,
  DuplicateTransaction,
  TransactionFailedDueToRaceCondition,
  PaypalGenericError,
  AppStoreReceiptError,

  ProviderIsNotConfigured = 4001,
  GameAssetsWereNotConfiguredProperly,
  GameConfigurationIsNotValid,
  RequestSignatureIsNotValid,
  InsufficientBalance,
  SpinTokenIsNotValid,
  GameSignatureIsNotValid,
  RequestIsAlreadyExpired,
  BetWithSpecifiedAmountDoesNotExists,
  BetDoesNotExist,

  InvalidArguments = 5000,
  FacebookOauthError,
  CounterTypeDoesNotExists,
  SocialAccountCouldNotBeFoundByGivenIdn,
};

// The backend has refused a call.
class EbrixException : public Http::HttpException {
 public:
  EbrixException(const Ref<const HttpResponse>& response, Text message, EbrixError error);

  // May hold a number outside the list, so a switch over it needs a default.
  const EbrixError Error;
  // An own copy, as is HttpMethod, so a handler can read it without going back to the response.
  const std::string Url;
  const std::string HttpMethod;
};

// The backend has no more to say to this version of the app.
class VersionRequiredException final : public EbrixException {
 public:
  VersionRequiredException(const Ref<const HttpResponse>& response, Ref<const VersionControl> versioning);

  const Ref<const VersionControl> Versioning;  // the version that it wants
};

}  // namespace Veltro
