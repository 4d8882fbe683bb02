/*
 * Describes the profile that others see and the update a player sends for her own.
 * PlayerProfileClient::PlayerProfile holds the connected accounts by Ref, and InlineResponse200
 * holds a list of such profiles. Both the profiles and the update use CountryCode, whose constants
 * come from a macro so that the converter can build its text from the same list.
 * PlayerProfileUpdate is the one record here that can also be written.
 */
#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

struct GoogleInfo : IJsonReadable {
  Text Name;
  Text AvatarUrl;
  void Read(const JsonValue& json) override;
};
using IGoogleInfo = const GoogleInfo;

struct AppleInfo : IJsonReadable {
  Text Name;
  void Read(const JsonValue& json) override;
};
using IAppleInfo = const AppleInfo;

// How other players see this one.
namespace PlayerProfileClient {

// The order sets the enum values, AF being 0, so inserting a code shifts those after it. The
// converter finds codes by position, which needs exactly two letters per code and a comma followed
// by white space between them. A code must not be the name of a macro, or it would be replaced.
#define VELTRO_COUNTRIES                                                                                  \
  AF, AX, AL, DZ, AS, AD, AO, AI, AQ, AG, AR, AM, AW, AU, AT, AZ, BS, BH, BD, BB, BY, BE, BZ, BJ, BM, BT, \
      BO, BA, BW, BV, BR, IO, BN, BG, BF, BI, KH, CM, CA, CV, KY, CF, TD, CL, CN, CX, CC, CO, KM, CG, CD, \
      CK, CR, CI, HR, CU, CY, CZ, DK, DJ, DM, DO, EC, EG, SV, GQ, ER, EE, ET, FK, FO, FJ, FI, FR, GF, PF, \
      TF, GA, GM, GE, DE, GH, GI, GR, GL, GD, GP, GU, GT, GG, GN, GW, GY, HT, HM, VA, HN, HK, HU, IS, IN, \
      ID, IR, IQ, IE, IM, IL, IT, JM, JP, JE, JO, KZ, KE, KI, KR, KW, KG, LA, LV, LB, LS, LR, LY, LI, LT, \
      LU, MO, MK, MG, MW, MY, MV, ML, MT, MH, MQ, MR, MU, YT, MX, FM, MD, MC, MN, ME, MS, MA, MZ, MM, NA, \
      NR, NP, NL, AN, NC, NZ, NI, NE, NG, NU, NF, MP, NO, OM, PK, PW, PS, PA, PG, PY, PE, PH, PN, PL, PT, \
      PR, QA, RE, RO, RU, RW, BL, SH, KN, LC, MF, PM, VC, WS, SM, ST, SA, SN, RS, SC, SL, SG, SK, SI, SB, \
      SO, ZA, GS, ES, LK, SD, SR, SJ, SZ, SE, CH, SY, TW, TJ, TZ, TH, TL, TG, TK, TO, TT, TN, TR, TM, TC, \
      TV, UG, UA, AE, GB, US, UM, UY, UZ, VU, VE, VN, VG, VI, WF, EH, YE, ZM, ZW
enum class CountryCode : std::int32_t { VELTRO_COUNTRIES };

// Throws for what isn't in the list.
struct CountryCodeConverter {
  static CountryCode FromString(const Text& text);
  static std::string ToString(CountryCode value);
};

struct FacebookInfo : IJsonReadable {
  Text Name;
  Text AvatarUrl;
  // The type is qualified because the member takes its name. No value means that no known country
  // was read.
  std::optional<PlayerProfileClient::CountryCode> CountryCode;
  void Read(const JsonValue& json) override;
};
using IFacebookInfo = const FacebookInfo;

struct PlayerProfile : IJsonReadable {
  std::int32_t UserId = 0;
  Text DefaultName;
  Text Name;
  Text Description;
  std::optional<PlayerProfileClient::CountryCode> CountryCode;
  // Must stay signed, as the sign tells the two kinds of picture apart.
  std::optional<std::int32_t> AvatarId;  // below 0: the picture of a connected account
  Ref<IFacebookInfo> FacebookInfo;
  Ref<IGoogleInfo> GoogleInfo;
  Ref<IAppleInfo> AppleInfo;
  void Read(const JsonValue& json) override;
};
using IPlayerProfile = const PlayerProfile;

struct InlineResponse200 : IJsonReadable {
  // The list itself can be null, so check it before going through it.
  List<Ref<IPlayerProfile>> PlayerProfiles;
  void Read(const JsonValue& json) override;
};
using IInlineResponse200 = const InlineResponse200;

}  // namespace PlayerProfileClient

// What the player changes of her profile.
struct PlayerProfileUpdate : WritableRecord {
  Text Name;
  Text Description;
  // Without a value, Write leaves the key out, so the update says nothing about the country.
  std::optional<PlayerProfileClient::CountryCode> CountryCode;
  std::optional<std::int32_t> AvatarId;
  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

}  // namespace Veltro
