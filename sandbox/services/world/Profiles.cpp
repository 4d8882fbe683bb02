#include "sandbox/services/world/Profiles.h"

#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

constexpr std::int32_t OwnPicture = -1;  // that of a connected account
constexpr std::int32_t FirstOfLibrary = 1;

struct ProfileCorner {
  std::string DefaultName;  // empty as long as the player goes by it
  std::string Description;
  std::string CountryCode;
  std::int32_t AvatarId = 0;  // as long as the player has none
};
BOOST_DESCRIBE_STRUCT(ProfileCorner, (), (DefaultName, Description, CountryCode, AvatarId))

// `member` begins a member of the profile.
template <class Member>
void WriteProfile(Account& account, const Member& member) {
  const auto& corner = account.Keep<ProfileCorner>();
  member("user_id").Value(ParseInteger(account.GameAccountId).value());
  member("default_name").Value(corner.DefaultName.empty() ? account.Name : corner.DefaultName);
  member("name").Value(account.Name);
  if (!corner.Description.empty()) member("description").Value(corner.Description);
  if (!corner.CountryCode.empty()) member("country_code").Value(corner.CountryCode);
  member("avatar_id").Value(corner.AvatarId == 0 ? FirstOfLibrary : corner.AvatarId);
}

void UpdateProfile(Account& account, const JsonValue& update) {
  auto& corner = account.Keep<ProfileCorner>();
  if (const auto name = update.Find("name")) {
    if (corner.DefaultName.empty()) corner.DefaultName = account.Name;
    account.Name = name->AsString();
  }
  if (const auto description = update.Find("description")) corner.Description = description->AsString();
  if (const auto country = update.Find("country_code")) corner.CountryCode = country->AsString();
  if (const auto avatar = update.Find("avatar_id")) corner.AvatarId = avatar->AsInt();
}

// As long as they haven't chosen a name, players have a number, which they read in their language.
void NameInLanguage(BackendCall& call) {
  Account& account = call.Account;
  const std::string number = account.PlatformAccountId.substr(1);
  const bool isFrench = LanguageOf(account) == "fr";
  if (account.Name == (isFrench ? "Player " : "Joueur ") + number) {
    account.Name = (isFrench ? "Joueur " : "Player ") + number;
  }
}

const Row<BackendWorld> profiles(63, [](BackendWorld& world) {
  world.Answer("/api/init", NameInLanguage);
  world.AnswerService("/api/player_profile", [](BackendCall& call) {
    if (call.Request.Method == "PUT") UpdateProfile(call.Account, *call.Json);
    WriteProfile(call.Account, [&](const char* name) -> JsonWriter& { return call.Member(name); });
  });
  world.AnswerService("/api/players_profiles", [](BackendCall& call) {
    JsonWriter& json = call.Member("player_profiles").BeginArray();
    for (const std::string& id : call.Request.Fields("user_ids[]")) {
      const std::int64_t userId = ParseInteger(id).value_or(0);
      if (IsSomebody(call.World, userId)) WriteProfile(json, call.World, userId);
    }
    json.EndArray();
  });
});

}  // namespace

void ShowOwnPicture(Account& account) {
  auto& avatar = account.Keep<ProfileCorner>().AvatarId;
  if (avatar == 0) avatar = OwnPicture;
}

bool IsSomebody(BackendWorld& world, std::int64_t userId) {
  return world.FindAccount(&Account::GameAccountId, std::to_string(userId)) || FindPerson(world, userId);
}

void WriteProfile(JsonWriter& json, BackendWorld& world, std::int64_t userId) {
  const auto member = [&](const char* name) -> JsonWriter& { return json.Key(name); };
  json.BeginObject();
  if (Account* account = world.FindAccount(&Account::GameAccountId, std::to_string(userId))) {
    WriteProfile(*account, member);
  } else if (const auto person = FindPerson(world, userId)) {
    member("user_id").Value(person->UserId);
    member("default_name").Value(person->Name);
    member("name").Value(person->Name);
    if (!person->CountryCode.empty()) member("country_code").Value(person->CountryCode);
    member("avatar_id").Value(person->AvatarId);
  }
  json.EndObject();
}

}  // namespace Veltro
