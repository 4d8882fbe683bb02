/*
 * Translates club countries between enum, text and the codes of player profiles. The names come
 * from the same macro as the enum, so a name's index in CountryNames is its enum value. Profiles
 * are converted by number alone, so reordering the macro's list would change the meaning of stored
 * countries.
 */
#include "contracts/leagues/Countries.h"

namespace Veltro::LeaguesClient {
namespace {

constexpr std::string_view Norway = "false";

#define VELTRO_TEXT_OF(...) #__VA_ARGS__
// The extra step expands the list first. Using VELTRO_TEXT_OF directly would give the text
// "VELTRO_CLUB_COUNTRIES" instead of the countries.
#define VELTRO_TEXT_OF_LIST(...) VELTRO_TEXT_OF(__VA_ARGS__)
// "all", "albania", ..., by their values
const std::vector<std::string_view>& CountryNames() {
  // Static because the views in names point into it and must not outlive it. Stringizing leaves a
  // single space between tokens, so once the commas are gone "ALL, ALBANIA" splits into "all" at 0
  // and "albania" at 1. This holds only while no enumerator has an explicit value.
  static const std::string text = [] {
    std::string list = ToLower(VELTRO_TEXT_OF_LIST(VELTRO_CLUB_COUNTRIES));
    std::erase(list, ',');
    return list;
  }();
  static const std::vector<std::string_view> names = Split(text, ' ');
  return names;
}

}  // namespace

std::vector<Countries> AllCountries() {
  std::vector<Countries> all;
  for (std::size_t i = 0; i < CountryNames().size(); ++i) all.push_back(static_cast<Countries>(i));
  return all;
}

Countries CountriesConverter::FromString(const Text& text) {
  const auto& names = CountryNames();
  // The match is exact: "albania" gives 1, while "Albania" and a null text both end in
  // ThrowUnsupportedText.
  const auto name = text ? std::ranges::find(names, std::string_view(*text)) : names.end();
  if (name == names.end()) ThrowUnsupportedText(text);
  return static_cast<Countries>(name - names.begin());
}

std::string CountriesConverter::ToString(Countries value) {
  // A negative value becomes a huge index, so the one comparison below catches both ends.
  const auto index = static_cast<std::size_t>(value);
  if (index >= CountryNames().size()) ThrowUnsupportedValue(static_cast<std::int64_t>(value));
  return std::string(CountryNames()[index]);
}

std::optional<Countries> FromProfile(std::optional<CountryCode> code) {
  // Keeps the number and doesn't check its range. A code beyond the list gives a value that
  // CountriesConverter::ToString rejects.
  return code ? std::optional(static_cast<Countries>(*code)) : std::nullopt;
}

std::optional<CountryCode> ToProfile(std::optional<Countries> country) {
  // NORWAY is 52 in the list, so the result is whichever code has number 52, not CountryCode::NO.
  return country ? std::optional(static_cast<CountryCode>(*country)) : std::nullopt;
}

CountryCode CountryCodeConverter::FromString(const Text& text) {
  // A null text isn't equal to Norway, so it goes on to the profiles' converter like any other
  // text.
  return text == Norway ? CountryCode::NO : PlayerProfileClient::CountryCodeConverter::FromString(text);
}

std::string CountryCodeConverter::ToString(CountryCode value) {
  // Reading "NO" and writing it back therefore gives "false".
  return value == CountryCode::NO ? std::string(Norway)
                                  : PlayerProfileClient::CountryCodeConverter::ToString(value);
}

}  // namespace Veltro::LeaguesClient
