#pragma once

#include "contracts/player/PublicProfile.h"

namespace Veltro::LeaguesClient {

// Where clubs are at home. Three have unusual names, which must travel like that.
#define VELTRO_CLUB_COUNTRIES                                                                                \
  ALL, ALBANIA, ANDORRA, ANGOLA, ARMENIA, AUSTRIA, AUSTRALIA, AZERBAIJAN, BELARUS, BELGIUM,                  \
      BOCNIAHERZEGOVINA, BOTSWANA, BULGARIA, CANADA, CHINA, CONGO, CROATIA, CYPRUS, CZECH, DENMARK, ESTONIA, \
      FINLAND, FRANCE, GEORGIA, GERMANY, GREECE, HONGKONG, HUNGARY, ICELAND, INDONESIA, IRELAND, ITALY,      \
      JAPAN, KAZAKHSTAN, LATVIA, LESOTHO, LIECHTENSTEIN, LITHUANIA, LUXEMBURG, MACEDONIA, MADAGASCAR,        \
      MALAWI, MALAYSIA, MALTA, MAURITIUS, MEXICO, MOLDOVA, MONTENEGRO, MOZAMBIQUE, NAMIBIA, NETHERLANDS,     \
      NEWZEALAND, NORWAY, PHILIPPINES, POLAND, PORTUGAL, RUSSIA, SANMARINO, SERBIA, SEYCHELLES, SINGAPORE,   \
      SLOVAKIA, SLOVENIA, SOUTHAFRICA, SOUTHKOREA, SPAIN, SWAZILAND, SWEDEN, SWITZERLAND, TAIWAN, TANZANIA,  \
      THAILAND, TURKEY, UNITEDKINGDOM, UKRAINE, UNITESSTATESOFAMERICA, VATICANCITY, WALES, ZAMBIA, ZIMBABWE
enum class Countries : std::int32_t { VELTRO_CLUB_COUNTRIES };

std::vector<Countries> AllCountries();  // ALL first

struct CountriesConverter {
  static Countries FromString(const Text& text);
  static std::string ToString(Countries value);
};

using PlayerProfileClient::CountryCode;

// A profile keeps a country as the code that has its number, though the lists differ: "CR" is Norway in all
// that are stored.
std::optional<Countries> FromProfile(std::optional<CountryCode> code);
std::optional<CountryCode> ToProfile(std::optional<Countries> country);

// The league's service says "false" for Norway, and the profiles' says "NO". Both are understood.
struct CountryCodeConverter {
  static CountryCode FromString(const Text& text);
  static std::string ToString(CountryCode value);
};

}  // namespace Veltro::LeaguesClient
