/*
 * Connects players with their identities at social networks and settles which game account a
 * device goes on with. Connect ties an identity to the caller unless another account has it; then
 * it describes both accounts and ties nothing, and Migrate later takes the one to keep. Both first
 * pass Identify, which may add the account of a person who has played elsewhere. Ties are kept
 * with the account, visits and returned people with the world.
 */
#include "sandbox/services/world/Accounts.h"

#include <algorithm>

#include "base/Guid.h"
#include "sandbox/services/SocialPerson.h"
#include "sandbox/services/world/Bonuses.h"
#include "sandbox/services/world/Campaigns.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Levels.h"
#include "sandbox/services/world/Loyalty.h"
#include "sandbox/services/world/Players.h"
#include "sandbox/services/world/Profiles.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

constexpr int WrongPerson = 1017;
constexpr const char* Google = "google";
constexpr const char* Facebook = "facebook";
constexpr const char* Configurations =
    R"({"google":{"client_id":"sandbox"},"facebook":{"app_id":"sandbox","permissions":["email"]}})";

// Who a player is at each social network. Nobody is two players there.
struct SocialCorner {
  struct Identity {
    std::string Id;
    std::string Name;
  };
  std::map<std::string, Identity> Networks;  // by name
};
BOOST_DESCRIBE_STRUCT(SocialCorner::Identity, (), (Id, Name))
BOOST_DESCRIBE_STRUCT(SocialCorner, (), (Networks))

struct VisitsCorner {
  std::map<std::string, std::int64_t> Latest;  // in seconds since 1970, by game account
  // Whoever is listed here has been given an account already and gets no second one.
  std::vector<std::string> Returned;           // names of people who have played elsewhere before
};
BOOST_DESCRIBE_STRUCT(VisitsCorner, (), (Latest, Returned))

// ---- Ties between players and people

void Tie(Account& account, const std::string& network, SocialCorner::Identity identity) {
  // An account has one identity for each network, so a new one replaces the earlier.
  account.Keep<SocialCorner>().Networks[network] = std::move(identity);
  account.Keep<ConnectionCorner>().IsConnected = true;
  if (network == Facebook) ShowOwnPicture(account);
}

// Gives the first account with this identity, or null. That there is no second one is up to the
// callers, which look here before they tie.
Account* FindTied(BackendWorld& world, const std::string& network, const std::string& id) {
  const auto found = std::ranges::find_if(world.Accounts, [&](Account& account) {
    const auto& networks = account.Keep<SocialCorner>().Networks;
    const auto tie = networks.find(network);
    return tie != networks.end() && tie->second.Id == id;
  });
  return found == world.Accounts.end() ? nullptr : &*found;
}

// The game account of somebody who has played on another device, with nothing that waits for them.
void BringBack(BackendWorld& world, const SocialPerson& person) {
  // If new accounts are settled, AddAccount has already tied this one to a Google identity made of
  // its id. The Tie to Google below replaces that, so that the person is found under the real one.
  Account& account = world.AddAccount(NewGuid());
  world.Settled.Raise(account);
  account.Name = person.Name();
  account.Balance = 750'000;
  account.Since -= 40 * BackendWorld::Day;
  account.Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(8);
  AddLoyaltyPoints(world, account, 1'200);
  MoveIn(world, account, 5);
  EmptyBonuses(world, account);
  EndCampaigns(account);
  Tie(account, Google, {std::string(person.GoogleId), person.Name()});
  // With ties to both networks, the same account is found whichever of them the person signs in
  // with.
  Tie(account, Facebook, {std::string(person.FacebookId), person.Name()});
  world.Keep<VisitsCorner>().Latest[account.GameAccountId] = BackendWorld::Now() - 3 * BackendWorld::Day;
}

// ---- Calls

std::string NetworkOf(const BackendCall& call) { return call.Request.Field("network").value_or(""); }

// Only Google vouches for its people: there is no member for a proof of Facebook's.
SocialCorner::Identity Identify(BackendCall& call) {
  // The network comes from the request's field and the details from the body's member of that
  // name. A network other than the two, or a missing member, leaves isKnown false and is refused.
  const std::string network = NetworkOf(call);
  const JsonValue details = call.Json->Find(network).value_or(JsonValue());
  const SocialCorner::Identity identity{details.TextOf("id"), details.TextOf("name")};
  bool isKnown = network == Facebook && !identity.Id.empty();
  if (network == Google) {
    const auto token = IdToken::Read(details.TextOf("id_token"));
    // The token must be for the very id that the details claim, and must end later than now: one
    // that ends this second is refused.
    isKnown = token && token->Person == identity.Id && token->End > BackendWorld::Now();
  }
  if (!isKnown) BackendCall::Refuse(WrongPerson, "Nobody has signed in as this person");

  // This comes after the refusal, so that a failed sign-in adds nobody, and before the callers'
  // FindTied, which thereby finds the new account as the other one in the same call.
  const SocialPerson* person = SocialPerson::Find(identity.Id);
  auto& returned = call.World.Keep<VisitsCorner>().Returned;
  if (person && person->HasPlayed && std::ranges::count(returned, person->Name()) == 0) {
    returned.push_back(person->Name());
    BringBack(call.World, *person);
  }
  return identity;
}

// The id is written as a number here, 21, while a user's record has it as the text "21". It must
// therefore consist of digits, as those from AddAccount do.
void Summarise(JsonWriter& json, BackendWorld& world, Account& account) {
  const auto& levels = account.Keep<LevelsCorner>();
  const auto& loyalty = account.Keep<LoyaltyCorner>();
  json.BeginObject().Key("game_account_id").Value(ParseInteger(account.GameAccountId).value());
  json.Key("user_summary").BeginObject();
  json.Key("experience").BeginObject().Key("xp").Value(levels.Xp).Key("level").Value(levels.Level());
  json.EndObject().Key("loyalty_level_position").Value(loyalty.Position);
  json.Key("loyalty_points").Value(loyalty.Points).Key("created_at").Value(account.Since);
  // An account without any visit so far shows 0, which the map puts in for it.
  json.Key("last_visit_at").Value(world.Keep<VisitsCorner>().Latest[account.GameAccountId]);
  json.Key("currencies").BeginArray().BeginObject().Key("type").Value("coins");
  json.Key("value").Value(account.Balance.Coins()).EndObject().EndArray().EndObject().EndObject();
}

void Connect(BackendCall& call) {
  const SocialCorner::Identity identity = Identify(call);
  const std::string network = NetworkOf(call);
  // This holds for a conflict too: Identify may have added an account that the answer names and
  // Migrate must find again.
  call.SaveAtOnce();
  call.Member("user").Value("$player");
  Account* tied = FindTied(call.World, network, identity.Id);
  // If the caller has the tie already, it is made again and reported as added, so a client can
  // repeat a call whose answer got lost.
  if (tied && tied != &call.Account) {
    call.Member("connection_status").Value("conflict");
    Summarise(call.Member("current_account_info"), call.World, call.Account);
    Summarise(call.Member("other_account_info"), call.World, *tied);
    return;
  }
  Tie(call.Account, network, identity);
  call.Member("connection_status").Value("added");
}

// Say 21 calls and 22 has the identity. Keeping 21 moves the tie from 22 to 21; keeping 22 leaves
// the tie there and lets 22 be played in place of 21. A third account is refused.
void Migrate(BackendCall& call) {
  const SocialCorner::Identity identity = Identify(call);
  const std::string network = NetworkOf(call);
  Account* tied = FindTied(call.World, network, identity.Id);
  const std::string id = call.Request.Field("game_account_id").value_or("");
  Account* kept = call.World.FindAccount(&Account::GameAccountId, id);
  if (!kept || (kept != &call.Account && kept != tied)) {
    BackendCall::Refuse(WrongPerson, "This is neither of the two accounts");
  }
  call.SaveAtOnce();
  // Without this, two accounts would have the same identity and FindTied would go by their order.
  // Ties of the other account to other networks stay.
  if (tied && tied != kept) tied->Keep<SocialCorner>().Networks.erase(network);
  Tie(*kept, network, identity);
  if (kept != &call.Account) PlayInstead(call.World, call.Account, *kept);
  call.Member("connection_status").Value("added");
}

void ListNetworks(BackendCall& call) {
  const KeptJson session = call.World.Sample("session_start.json");
  JsonWriter& json = call.Member("networks").BeginArray();
  for (const auto& [network, identity] : call.Account.Keep<SocialCorner>().Networks) {
    json.BeginObject().Key("network").Value(network).Key("name").Value(identity.Name);
    // The name comes from the tie, the picture from the known people. An identity that isn't among
    // them, such as "player22", is listed without an image.
    if (const SocialPerson* person = SocialPerson::Find(identity.Id)) {
      std::string address = (*session)["settings"]["base_url"].AsString();
      json.Key("image").Value(address.append(person->Picture));
    }
    json.EndObject();
  }
  json.EndArray();
}

// Clients join the addresses of host and service as they are.
const Row<BackendWorld> socialNetworks(111, [](BackendWorld& world) {
  world.AnswerService("/api//social_networks/configs", [](BackendCall& call) {
    const KeptJson all = KeptJson::Parse(Configurations);
    const std::string network = NetworkOf(call);
    // For an unknown network no member is added, so that the answer is just the sample.
    if (const auto configuration = all->Find(network)) call.Member(network).Value(*configuration);
  });
  world.AnswerService("/api//social_networks/connect", Connect);
  world.AnswerService("/api//social_networks/migrate", Migrate);
  world.AnswerService("/api//social_networks/list", ListNetworks);
  world.AnswerService("/api//social_networks/logout", [](BackendCall& call) {
    call.SaveAtOnce();
    // Only the tie goes. ConnectionCorner::IsConnected stays true, so the account still counts as
    // one that has been connected.
    call.Account.Keep<SocialCorner>().Networks.erase(NetworkOf(call));
    ListNetworks(call);
  });
  // With its ties gone, the account no longer stands in the way when the same person connects a
  // new one.
  world.Answer("/api/deactivate_platform_account",
               [](BackendCall& call) { call.Account.Keep<SocialCorner>() = {}; });
  world.Answer("/api/init", [](BackendCall& call) {
    call.World.Keep<VisitsCorner>().Latest[call.Account.GameAccountId] = BackendWorld::Now();
  });
  world.Arrived.Add([&world](Account& account) {
    // The rule is looked up at each arrival and not once at the start, so it can be switched while
    // the world runs.
    if (!world.Keep<AccountRules>().AreSettled) return;
    world.Settled.Raise(account);
    Tie(account, Google, {"player" + account.GameAccountId, account.Name});
  });
});

}  // namespace
}  // namespace Veltro
