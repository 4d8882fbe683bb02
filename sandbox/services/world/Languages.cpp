/*
 * Keeps the language of each player's latest session, and picks or translates texts by it. The
 * world holds a copy of the latest one, for callers without an account.
 */
#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

struct LanguageCorner {
  std::string Language = "en";
};
BOOST_DESCRIBE_STRUCT(LanguageCorner, (), (Language))

// Before anybody answers in it.
const Row<BackendWorld> languages(5, [](BackendWorld& world) {
  world.Answer("/api/init", [](BackendCall& call) {
    if (const auto language = call.Request.Field("language")) {
      // "fr-CA" becomes "fr", and "de" becomes "en".
      call.Account.Keep<LanguageCorner>().Language = language->starts_with("fr") ? "fr" : "en";
    }
    call.World.Keep<LanguageCorner>() = call.Account.Keep<LanguageCorner>();
  });
});

}  // namespace

std::string LanguageOf(Corners& accountOrWorld) { return accountOrWorld.Keep<LanguageCorner>().Language; }

// Returns one of the two pointers it was given, and copies nothing.
const char* Say(Corners& accountOrWorld, const char* english, const char* french) {
  return LanguageOf(accountOrWorld) == "fr" ? french : english;
}

KeptJson Translate(BackendWorld& world, BackendWorld::Account& account, const std::string& texts,
                   std::string english) {
  const KeptJson all = world.Sample(texts);
  if (const auto table = all->Find(LanguageOf(account))) {
    for (const auto& [text, translation] : table->EachMember()) {
      // The quotes make it match whole strings only, not words within longer ones. Replacements
      // build on each other, so a translation mustn't equal a later English text.
      english = Replace(std::move(english), '"' + std::string(text) + '"', translation.Compact());
    }
  }
  return KeptJson::Parse(english);
}

}  // namespace Veltro
