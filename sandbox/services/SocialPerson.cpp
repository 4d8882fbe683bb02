/*
 * Holds the fixed list of people who can sign in, and writes and reads signed tokens that name one
 * of them and an end time.
 */
#include "sandbox/services/SocialPerson.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/services/Signature.h"

namespace Veltro {
namespace {

constexpr SocialPerson People[] = {
    {"Ada", "Quay", "ada@quay.example", "g1", "f1", "/files/players/ada.png"},
    {"Ben", "Pier", "ben@pier.example", "g2", "f2", "/files/players/ben.png", true},
};

}  // namespace

std::string SocialPerson::Name() const { return Format("{0} {1}", FirstName, LastName); }

// The list is constant and static, so pointers into it stay valid.
std::span<const SocialPerson> SocialPerson::All() { return People; }

const SocialPerson* SocialPerson::Find(std::string_view id) {
  const auto found = std::ranges::find_if(
      People, [id](const SocialPerson& person) { return person.GoogleId == id || person.FacebookId == id; });
  return found == std::end(People) ? nullptr : found;
}

std::string IdToken::Text() const {
  // The signature covers both parts, so neither can be changed alone. A dot in the id would make
  // Read find four parts and refuse.
  const std::string word = Format("{0}.{1}", Person, End);
  return Format("{0}.{1}", word, SignatureOf(word));
}

std::optional<IdToken> IdToken::Read(std::string_view text) {
  const auto parts = Split(text, '.');
  // The signature is checked before the number is parsed, whose value() throws if there is none.
  // Whether the time has passed is left to the caller.
  if (parts.size() != 3 || !IsSigned(Format("{0}.{1}", parts[0], parts[1]), parts[2])) return {};
  return IdToken{std::string(parts[0]), ParseInteger(parts[1]).value()};
}

}  // namespace Veltro
