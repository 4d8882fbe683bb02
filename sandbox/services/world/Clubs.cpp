/*
 * Keeps clubs and their members and answers the calls about them. The clubs and people of
 * clubs.json are only the start: AllClubs lays over them what ClubsCorner has kept, and MembersOf
 * joins the people nobody plays with the accounts whose MembershipCorner names the club. Both
 * return copies, so a change counts only once it is written to a corner, as Changed, SetRole and
 * MoveToTier do. The handlers registered near the end check the caller's rights and input, and
 * mostly answer from the state after the change.
 */
#include "sandbox/services/world/Clubs.h"

#include <algorithm>

#include "sandbox/services/world/Club.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

// The people of clubs.json are numbered from here in the order of the file. Their ids aren't
// stored there, so adding or removing one shifts the ids of those behind, while kept roles and
// departures still name the old ones.
constexpr std::int64_t FirstPerson = 9001;
constexpr std::int64_t FirstNewcomer = 10'001;  // of those who move into clubs that players found
// One newcomer for each entry. The count also sets how far apart the ids of two clubs' newcomers
// begin, so changing it renumbers them.
constexpr std::int64_t NewcomerPoints[] = {60, 30, 15, 5};
constexpr std::int64_t SecondsToNewcomer = 20;
// A place in the list of PeopleOf, not among those still present, so the same person stays silent
// when others leave.
constexpr std::size_t SilentPerson = 2;             // the third of a club's people may not chat
constexpr std::int64_t MemberIdOffset = 1'000'000;  // so that a mix-up with user ids shows
constexpr std::size_t MostMembers = 50;
constexpr std::int64_t Avatars = 8;
constexpr const char* BeenInClub = "has_been_in_club";
constexpr const char* RecentlyRemoved = "recently_removed_from_club";
constexpr const char* Membership = "club_membership";  // the field of what isn't about another one
constexpr const char* Owner = "owner";
constexpr const char* Admin = "admin";
constexpr const char* Member = "member";

// What players have changed about clubs. How they were at first stands in clubs.json.
struct ClubsCorner {
  struct Report {
    std::int64_t Reporter = 0;
    std::int64_t Reported = 0;
    std::int64_t Reason = 0;
  };
  // Whole copies, which replace the file's entry of the same id except for its Table.
  std::vector<SandboxClub> Clubs;             // those founded or changed
  // Kept apart from Clubs, so that a change of tier needs no copy of the club there.
  std::map<std::string, std::int64_t> Tiers;  // of clubs that have gone up or down, by id
  // May name a newcomer who hasn't come yet and who then arrives with that role.
  std::map<std::string, std::string> Roles;   // of people whom nobody plays, by user id
  std::vector<std::int64_t> Left;             // those who are in no club any more
  std::vector<Report> Reports;
};
BOOST_DESCRIBE_STRUCT(ClubsCorner::Report, (), (Reporter, Reported, Reason))
BOOST_DESCRIBE_STRUCT(ClubsCorner, (), (Clubs, Tiers, Roles, Left, Reports))

struct MembershipCorner {
  // Differs from 0, which means in no club: whoever has left must not be put into the first club
  // again.
  static constexpr std::int32_t Undecided = -1;

  std::int32_t Club = Undecided;
  std::string Role = Member;
  // Set on entering a club, while IsBonusPaid blocks the bonus for good. It can be taken only with
  // this one true and the other false.
  bool IsBonusEarned = false;
  bool IsBonusPaid = false;
};
BOOST_DESCRIBE_STRUCT(MembershipCorner, (), (Club, Role, IsBonusEarned, IsBonusPaid))

MembershipCorner& MembershipOf(BackendWorld& world, Account& account) {
  auto& corner = account.Keep<MembershipCorner>();
  if (corner.Club != MembershipCorner::Undecided) return corner;
  corner.Club = world.Keep<ClubRules>().FirstClub;
  // Whoever is put into a club from the start gets no bonus for joining one. With a FirstClub of 0
  // the bonus stays open for the first club they enter.
  corner.IsBonusPaid = corner.Club != 0;
  SetUserFlag(account, BeenInClub, corner.Club != 0);
  return corner;
}

// Tier and Table begin with the same value. Later the tier moves, while the table goes on naming
// the group of opponents. A missing "restricted" counts as false.
SandboxClub ReadClub(const JsonValue& json) {
  const auto restricted = json.Find("restricted");
  return {.Id = json["id"].AsInt(),
          .Name = json.TextOf("name"),
          .Description = json.TextOf("description"),
          .Country = json.TextOf("country"),
          .Affiliation = json.TextOf("affiliation"),
          .LogoMainId = json.TextOf("logo_main_id"),
          .LogoBackgroundId = json.TextOf("logo_background_id"),
          .LogoHex = json.TextOf("logo_hex"),
          .Tier = json["tier"].AsLong(),
          .IsRestricted = restricted && restricted->AsBool(),
          .Table = json["tier"].AsLong()};
}

// One of those whom nobody plays. They stay known when they have left their club.
struct Person {
  std::int64_t UserId;
  std::int64_t Points;
  const char* Role;        // at first
  std::int64_t Since = 0;  // when they come
};

// Each club has its own block of four ids: club 25 has 10101 to 10104. The club's number is
// widened before the multiplication.
std::int64_t FirstNewcomerOf(std::int32_t club) {
  return FirstNewcomer + std::int64_t{club} * std::ssize(NewcomerPoints);
}

// Lists people whether or not they have come or left; callers sort that out. The order is fixed,
// because ids, first roles and the silent place all follow from it. Clubs with a founder get
// newcomers, the others the people of the file.
std::vector<Person> PeopleOf(BackendWorld& world, const SandboxClub& club) {
  std::vector<Person> people;
  if (club.Founder != 0) {
    for (const std::int64_t points : NewcomerPoints) {
      // The number of those already listed serves as index: the first newcomer comes 20 seconds
      // after the founding, the fourth after 80.
      const std::int64_t before = std::ssize(people);
      people.push_back({FirstNewcomerOf(club.Id) + before, points, Member,
                        club.Founded + (before + 1) * SecondsToNewcomer});
    }
    return people;
  }
  const KeptJson file = world.Sample("clubs.json");
  std::int64_t userId = FirstPerson;
  for (const JsonValue each : (*file)["clubs"].EachItem()) {
    const JsonValue points = each["points"];
    if (each["id"].AsInt() != club.Id) {
      // Other clubs' people are counted past, so that ids don't depend on which club is asked for.
      // If three people stand before a club, its first one is 9004.
      userId += static_cast<std::int64_t>(points.Size());
      continue;
    }
    const char* role = Owner;  // then an admin, then members
    for (const JsonValue own : points.EachItem()) {
      people.push_back({userId++, own.AsLong(), role});
      // Compares pointers, not texts. That works because role is only ever set from these
      // constants.
      role = role == Owner ? Admin : Member;
    }
  }
  return people;
}

// Name and picture follow from the id alone, so a person looks the same in each answer and nothing
// has to be kept. Names repeat once the list is used up. The id must not be below FirstPerson, or
// the difference would be negative before the cast.
ClubPerson Describe(BackendWorld& world, const SandboxClub& club, std::int64_t userId) {
  const KeptJson file = world.Sample("clubs.json");
  const JsonValue names = (*file)["people"];
  const auto name = static_cast<std::size_t>(userId - FirstPerson) % names.Size();
  // These numbers give neighbours in a club different pictures, and the first eight in the hall of fame.
  const std::int64_t avatar = (userId % 46 + 6) % Avatars;
  return {userId, names[name].AsString(), avatar, (*file)["country_codes"].TextOf(ToLower(club.Country))};
}

// Stores the whole club, over its earlier copy if there is one. The reference points into a vector
// and may not outlast the next club added to it.
SandboxClub& Changed(BackendWorld& world, const SandboxClub& club) {
  auto& clubs = world.Keep<ClubsCorner>().Clubs;
  const auto known = std::ranges::find(clubs, club.Id, &SandboxClub::Id);
  return known == clubs.end() ? clubs.emplace_back(club) : *known = club;
}

// Returns a copy with all changes laid over it, or nothing for 0 and for unknown ids.
std::optional<SandboxClub> FindClub(BackendWorld& world, std::int64_t id) {
  if (id == 0) return {};  // of those who are in none
  const auto clubs = AllClubs(world);
  const auto club = std::ranges::find(clubs, id, &SandboxClub::Id);
  return club == clubs.end() ? std::nullopt : std::optional(*club);
}

SandboxClub KnownClub(BackendWorld& world, std::int64_t id) {
  const auto club = FindClub(world, id);
  // The dereference below relies on RefuseField not returning, as do the other checks of this
  // kind.
  if (!club) BackendCall::RefuseField(Membership, "NO_CLUB");
  return *club;
}

// A player's role lies with the account, that of anybody else in the world's corner. MembersOf
// reads them from the same two places.
void SetRole(BackendWorld& world, std::int64_t userId, const std::string& role) {
  const std::string id = std::to_string(userId);
  if (Account* player = world.FindAccount(&Account::GameAccountId, id)) {
    player->Keep<MembershipCorner>().Role = role;
  } else {
    world.Keep<ClubsCorner>().Roles[id] = role;
  }
}

// ---- What clients hear

void WriteClubFor(const Account* member, JsonWriter& json, BackendWorld& world, const SandboxClub& club) {
  const auto members = MembersOf(world, club);
  json.BeginObject().Key("id").Value(club.Id).Key("name").Value(club.Name);
  json.Key("restricted").Value(club.IsRestricted).Key("description").Value(club.Description);
  json.Key("country").Value(club.Country).Key("affiliation").Value(club.Affiliation);
  json.Key("members_number").Value(members.size()).Key("members_max").Value(MostMembers);
  // Only a member's own view lists the members and names the reader among them. WriteClub passes
  // null and so leaves both out.
  if (member) {
    json.Key("members").BeginArray();
    for (const ClubMember& each : members) {
      json.BeginObject().Key("user_id").Value(each.UserId);
      // User 9001 appears as member 1009001. Calls that change or remove members send this number
      // back, and the offset is taken off there.
      json.Key("member_id").Value(each.UserId + MemberIdOffset).Key("role").Value(each.Role);
      json.Key("is_chat_allowed").Value(each.MayChat).EndObject();
    }
    json.EndArray().Key("current_member_id").Value(UserIdOf(*member) + MemberIdOffset);
  }
  json.Key("logo_main_id").Value(club.LogoMainId).Key("logo_background_id").Value(club.LogoBackgroundId);
  json.Key("logo_hex").Value(club.LogoHex).Key("leagues_overall_participation_status").BeginObject();
  json.Key("current_tier_id").Value(club.Tier).EndObject().EndObject();
}

void WriteHome(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  JsonWriter& club = call.Member("club");
  // Without a club the answer is an empty object, with neither channel nor flags.
  if (!home) {
    club.BeginObject().EndObject();
    return;
  }
  WriteClubFor(&call.Account, club, call.World, *home);
  const KeptJson session = call.World.Sample("session_start.json");
  JsonWriter& faye = call.Member("faye").BeginObject();
  faye.Key("secure_url").Value((*session)["settings"]["faye"]["secureUrl"]);
  faye.Key("channel").Value(ClubChannel(home->Id)).EndObject();
  JsonWriter& flags = call.Member("user_flags").BeginObject();
  for (const char* flag : {RecentlyRemoved, BeenInClub})
    flags.Key(flag).Value(HasUserFlag(call.Account, flag));
  flags.EndObject();
}

// A filter that wasn't sent lets everything through, and so does an empty one, since an empty text
// is found in any other.
bool HasText(const std::string& text, const std::optional<std::string>& part) {
  return !part || ToLower(text).find(ToLower(*part)) != std::string::npos;
}

// Unlike in HasText, a filter that was sent empty matches only an empty text.
bool IsSame(const std::string& text, const std::optional<std::string>& wanted) {
  return !wanted || ToLower(text) == ToLower(*wanted);
}

void ListClubs(BackendCall& call) {
  const ServerRequest& wanted = call.Request;
  const std::vector<std::string> ids = wanted.Fields("club_ids[]");
  JsonWriter& json = call.Member("clubs").BeginArray();
  for (const SandboxClub& club : AllClubs(call.World)) {
    // Asked for by id, clubs are listed even if restricted or full, and unknown ids are passed
    // over. A search shows only clubs that can be joined. Counting the members comes last, as it
    // takes the most work.
    const bool isListed = ids.empty() ? !club.IsRestricted && IsSame(club.Country, wanted.Field("country")) &&
                                            IsSame(club.Affiliation, wanted.Field("affiliation")) &&
                                            HasText(club.Name, wanted.Field("name")) &&
                                            MembersOf(call.World, club).size() < MostMembers
                                      : std::ranges::count(ids, std::to_string(club.Id)) > 0;
    if (isListed) WriteClub(json, call.World, club);
  }
  json.EndArray();
}

// ---- Coming and going

void Enter(BackendWorld& world, Account& account, std::int32_t club, const char* role) {
  // MembershipOf comes first, so that an undecided account has its first club and bonus settled
  // before they are overwritten.
  auto& corner = MembershipOf(world, account);
  corner.Club = club;
  corner.Role = role;
  corner.IsBonusEarned = true;
  SetUserFlag(account, BeenInClub, true);
  // Points brought in for an earlier club don't count for the new one.
  BeginClubPoints(account);
}

void Join(BackendCall& call, std::int64_t id) {
  const SandboxClub club = KnownClub(call.World, id);
  const auto home = HomeOf(call.World, call.Account);
  // Joining the club one is already in isn't refused: it skips the checks and the entry and
  // answers with the club, as a repeated call needs.
  if (home && home->Id != club.Id) BackendCall::RefuseField(Membership, "ALREADY_IN_A_CLUB");
  if (!home) {
    if (club.IsRestricted) BackendCall::RefuseField(Membership, "IS_NOT_ALLOWED");
    if (MembersOf(call.World, club).size() >= MostMembers) {
      BackendCall::RefuseField(Membership, "TOO_MANY_MEMBERS");
    }
    Enter(call.World, call.Account, club.Id, Member);
  }
  WriteHome(call);
}

// What is wrong with a text that has to have so many characters.
const char* FaultOf(const std::string& text, std::ptrdiff_t least, std::ptrdiff_t most) {
  // In UTF-8 the bytes after a character's first have the form 10xxxxxx and aren't counted, so "é"
  // is one character though it has two bytes. The mask makes this work with signed chars too.
  const auto beginsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };
  const std::ptrdiff_t length = std::ranges::count_if(Trim(text), beginsCharacter);
  // Null means that nothing is wrong. For a name of 3 to 20 characters, "ab" is TOO_SHORT, and
  // spaces alone are BLANK because they were trimmed.
  return length == 0 ? "BLANK" : length < least ? "TOO_SHORT" : length > most ? "TOO_LONG" : nullptr;
}

// Writes the input into the club before checking it, so callers pass a copy and store it with
// Changed only after this has returned.
void Take(BackendWorld& world, const JsonValue& input, SandboxClub& club) {
  const std::pair<const char*, std::string SandboxClub::*> texts[] = {
      {"name", &SandboxClub::Name},
      {"description", &SandboxClub::Description},
      {"country", &SandboxClub::Country},
      {"affiliation", &SandboxClub::Affiliation},
      {"logo_main_id", &SandboxClub::LogoMainId},
      {"logo_background_id", &SandboxClub::LogoBackgroundId},
      {"logo_hex", &SandboxClub::LogoHex}};
  for (const auto& [name, member] : texts) {
    // Fields that weren't sent keep their value, so an update may be partial. When founding, a
    // missing name stays empty and is refused as BLANK.
    if (input.Has(name)) club.*member = input.TextOf(name);
  }
  club.Name = Trim(club.Name);
  const char* nameFault = FaultOf(club.Name, 3, 20);
  for (const SandboxClub& other : AllClubs(world)) {
    // Names are compared without regard to case. The club itself is left out, or it couldn't be
    // saved under its own name.
    if (!nameFault && other.Id != club.Id && IsSame(other.Name, club.Name)) nameFault = "TAKEN";
  }
  // Faults of name and description are collected, so that one answer names both.
  std::vector<BackendCall::RefusedField> refused;
  if (nameFault) refused.push_back({"name", nameFault});
  if (const char* fault = FaultOf(club.Description, 1, 200)) refused.push_back({"description", fault});
  if (!refused.empty()) BackendCall::RefuseFields(std::move(refused));
}

// Whoever is in a club that she founded by that name has lost the answer.
void Found(BackendCall& call) {
  if (const auto home = HomeOf(call.World, call.Account)) {
    // The stored name was trimmed, so the sent one has to be trimmed as well before they are
    // compared.
    const bool isRepeated =
        home->Founder == UserIdOf(call.Account) && home->Name == Trim(call.Json->TextOf("name"));
    if (!isRepeated) BackendCall::RefuseField(Membership, "ALREADY_IN_A_CLUB");
    return WriteHome(call);
  }
  SandboxClub club;
  club.Founded = BackendWorld::Now();
  club.Founder = UserIdOf(call.Account);
  // One above the highest id in use. Founded clubs are never erased from the corner, so no id, nor
  // the newcomers' ids that follow from it, is given out twice.
  for (const SandboxClub& other : AllClubs(call.World)) club.Id = std::max(club.Id, other.Id + 1);
  // Take may refuse, so it comes before anything is stored. The club is stored before WriteHome,
  // which has to find it among all clubs.
  Take(call.World, *call.Json, club);
  Changed(call.World, club);
  Enter(call.World, call.Account, club.Id, Owner);
  WriteHome(call);
}

// Somebody has to own the club, be it the first who will move in.
void HandOver(BackendWorld& world, const SandboxClub& club) {
  const auto members = MembersOf(world, club);
  // A founded club can be empty for its first 20 seconds. The role then waits under the id of the
  // first newcomer.
  if (members.empty()) return SetRole(world, FirstNewcomerOf(club.Id), Owner);
  if (std::ranges::count(members, Owner, &ClubMember::Role) > 0) return;
  // The first admin inherits, or else the first member. People nobody plays stand before players
  // in the list and so come first.
  const auto heir = std::ranges::find(members, Admin, &ClubMember::Role);
  SetRole(world, (heir == members.end() ? members.front() : *heir).UserId, Owner);
}

void Leave(BackendWorld& world, Account& account, const SandboxClub& home) {
  auto& corner = MembershipOf(world, account);
  // The account has to be out before HandOver looks at the members, or a leaving owner would still
  // count as the owner.
  corner.Club = 0;
  corner.Role = Member;
  HandOver(world, home);
}

void LeaveHome(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  if (!home) BackendCall::RefuseField(Membership, "CLUB_MEMBERSHIP");
  // Written before leaving, so the answer still counts the one who goes.
  WriteClub(call.Member("club"), call.World, *home);
  Leave(call.World, call.Account, *home);
}

// ---- Administration

SandboxClub AdministeredClub(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  // Owner and admins pass. The corner can be read directly, since HomeOf has already settled an
  // undecided membership.
  if (!home || call.Account.Keep<MembershipCorner>().Role == Member) {
    BackendCall::RefuseField(Membership, "NOT_PERMITTED");
  }
  return *home;
}

// Nobody else decides about the owner.
void CheckMember(BackendWorld& world, const SandboxClub& club, std::int64_t userId,
                 const char* ownerRefusal) {
  // Looks only among the club's own members, so an admin can't reach people of other clubs. The
  // caller chooses the text with which the owner is refused.
  const auto members = MembersOf(world, club);
  const auto member = std::ranges::find(members, userId, &ClubMember::UserId);
  if (member == members.end()) BackendCall::RefuseField("member", "NOT_FOUND");
  if (member->Role == Owner) BackendCall::RefuseField("member", ownerRefusal);
}

// The path begins with a slash, so part 0 is empty: in "/api/clubs/5" the id is part 3. A missing
// or unreadable number gives 0, which stands for no club.
std::int64_t IdInPath(const BackendCall& call, std::size_t part) {
  const std::string path = call.Request.Path();
  const auto parts = Split(path, '/');
  return part < parts.size() ? ParseInteger(parts[part]).value_or(0) : 0;
}

// Expects a user id, with the offset already taken off.
void ChangeRole(BackendCall& call, std::int64_t userId) {
  const SandboxClub club = AdministeredClub(call);
  if (userId == UserIdOf(call.Account)) BackendCall::RefuseField("role", "SELF_UPDATE");
  CheckMember(call.World, club, userId, "DEMOTE_OWNER");
  const std::string role = call.Json->TextOf("role");
  // The role of owner can't be given here; it passes on through HandOver.
  if (role != Admin && role != Member) BackendCall::RefuseField("role", "INVALID");
  SetRole(call.World, userId, role);
}

void RemoveMembers(BackendCall& call) {
  const SandboxClub club = AdministeredClub(call);
  for (const JsonValue id : (*call.Json)["member_ids"].EachItem()) {
    const std::int64_t userId = id.AsLong() - MemberIdOffset;
    if (userId == UserIdOf(call.Account)) BackendCall::RefuseField("member", "REMOVE_YOURSELF");
    // The members are read anew for each id, so an id listed twice isn't found the second time.
    CheckMember(call.World, club, userId, "NOT_PERMITTED");
    if (Account* player = call.World.FindAccount(&Account::GameAccountId, std::to_string(userId))) {
      Expel(call.World, *player);
    } else {
      // Nobody has to inherit here, since CheckMember has refused the owner. For a player, Expel
      // takes care of that.
      call.World.Keep<ClubsCorner>().Left.push_back(userId);
    }
  }
}

// "/api/club/members/1009001", whose role changes, and "/api/club/members/9001/report"
void ServeMember(BackendCall& call) {
  constexpr std::size_t Id = 4;
  // A change of role names a member id, so the offset comes off. A report names the user id as it
  // is.
  if (!call.Request.Path().ends_with("/report")) return ChangeRole(call, IdInPath(call, Id) - MemberIdOffset);
  call.World.Keep<ClubsCorner>().Reports.push_back(
      {UserIdOf(call.Account), IdInPath(call, Id),
       ParseInteger(call.Request.Field("reporting_reason_id").value_or("")).value_or(0)});
}

// "/api/clubs/5" and "/api/clubs/5/join"
void ServeClub(BackendCall& call) {
  const std::int64_t id = IdInPath(call, 3);
  if (call.Request.Path().ends_with("/join")) return Join(call, id);
  WriteClub(call.Member("club"), call.World, KnownClub(call.World, id));
}

const Row<BackendWorld> clubs(100, [](BackendWorld& world) {
  // Settles the first club when an account arrives, so that the choice doesn't wait for its first
  // call about clubs.
  world.Arrived.Add([&world](Account& account) { MembershipOf(world, account); });
  world.AnswerService("/api/club", [](BackendCall& call) {
    if (call.Request.Method == "PUT") {
      // A copy, so a refused input leaves the kept club as it was.
      SandboxClub club = AdministeredClub(call);
      Take(call.World, *call.Json, club);
      Changed(call.World, club);
    }
    WriteHome(call);
  });
  world.AnswerService("/api/clubs", [](BackendCall& call) {
    // The file of that name is the world's own, and no answer.
    for (const char* name : {"people", "chat", "country_codes", "clubs"}) call.Member(name);
    if (call.Request.Method == "POST") {
      Found(call);
    } else {
      ListClubs(call);
    }
  });
  world.AnswerService("/api/clubs/*", ServeClub);
  world.AnswerService("/api/club/leave", LeaveHome);
  world.AnswerService("/api/club/remove_members", RemoveMembers);
  world.AnswerService("/api/club/members/*", ServeMember);
});

}  // namespace

// The account's id has to be a number; value() fails otherwise.
std::int64_t UserIdOf(const Account& account) { return ParseInteger(account.GameAccountId).value(); }

// The layers go on in a fixed order: the file, then founded or changed clubs, then tiers. Callers
// get copies.
std::vector<SandboxClub> AllClubs(BackendWorld& world) {
  std::vector<SandboxClub> clubs;
  const KeptJson file = world.Sample("clubs.json");
  const auto& corner = world.Keep<ClubsCorner>();
  for (const JsonValue club : (*file)["clubs"].EachItem()) clubs.push_back(ReadClub(club));
  for (const SandboxClub& changed : corner.Clubs) {
    const auto known = std::ranges::find(clubs, changed.Id, &SandboxClub::Id);
    if (known == clubs.end()) {
      clubs.push_back(changed);
    } else {
      // The file's Table outlasts the copy that replaces the entry, so a changed club keeps its
      // opponents.
      const std::int64_t table = known->Table;
      *known = changed;
      known->Table = table;
    }
  }
  for (SandboxClub& club : clubs) {
    // Comes last because a copy holds the tier of the time it was made. If a club was edited in
    // tier 22 and then moved to 23, this makes it 23.
    const auto moved = corner.Tiers.find(std::to_string(club.Id));
    if (moved != corner.Tiers.end()) club.Tier = moved->second;
  }
  return clubs;
}

void MoveToTier(BackendWorld& world, std::int32_t club, std::int64_t tier) {
  world.Keep<ClubsCorner>().Tiers[std::to_string(club)] = tier;
}

void WriteClub(JsonWriter& json, BackendWorld& world, const SandboxClub& club) {
  WriteClubFor(nullptr, json, world, club);
}

// People come first and players after them. The tables of ranks rely on that order to put players
// last among equals.
std::vector<ClubMember> MembersOf(BackendWorld& world, const SandboxClub& club) {
  std::vector<ClubMember> members;
  const auto& corner = world.Keep<ClubsCorner>();
  const std::vector<Person> people = PeopleOf(world, club);
  for (std::size_t i = 0; i < people.size(); ++i) {
    const auto& [userId, points, role, since] = people[i];
    // Newcomers count from the second they are due, without anything having to be stored at that
    // time.
    if (since > BackendWorld::Now() || std::ranges::count(corner.Left, userId) > 0) continue;
    const auto changed = corner.Roles.find(std::to_string(userId));
    // The index is that among all people, so those passed over above don't shift the silent place.
    members.push_back(
        {userId, points, changed == corner.Roles.end() ? role : changed->second, i != SilentPerson});
  }
  for (Account* player : PlayersIn(world, club.Id)) {
    members.push_back({UserIdOf(*player), ClubPointsOf(*player), player->Keep<MembershipCorner>().Role});
  }
  return members;
}

// People count as well as players: 90 + 40 + 15 makes 145 without a player's points. A founded
// club gains 110 from its newcomers within 80 seconds.
std::int64_t PointsOf(BackendWorld& world, const SandboxClub& club) {
  std::int64_t points = 0;
  for (const ClubMember& member : MembersOf(world, club)) points += member.Points;
  return points;
}

std::optional<SandboxClub> HomeOf(BackendWorld& world, Account& account) {
  return FindClub(world, MembershipOf(world, account).Club);
}

// The pointers lead into world.Accounts and own nothing. Accounts still undecided are settled on
// the way, so this can change them.
std::vector<Account*> PlayersIn(BackendWorld& world, std::int32_t club) {
  std::vector<Account*> players;
  for (Account& account : world.Accounts) {
    if (MembershipOf(world, account).Club == club) players.push_back(&account);
  }
  return players;
}

// Goes past Join's checks for restriction and room. Marking the bonus as paid after Enter means
// that this way in earns none.
void MoveIn(BackendWorld& world, Account& account, std::int32_t club) {
  Enter(world, account, club, Member);
  account.Keep<MembershipCorner>().IsBonusPaid = true;
}

void Promote(Account& account) { account.Keep<MembershipCorner>().Role = Admin; }

// Does nothing for those in no club. The home is read before leaving, since the message names it
// and it can't be found afterwards. Unlike LeaveHome, this sets the flag of the recently removed.
void Expel(BackendWorld& world, Account& account) {
  const auto home = HomeOf(world, account);
  if (!home) return;
  Leave(world, account, *home);
  SetUserFlag(account, RecentlyRemoved, true);
  world.Tell(account, "member_removed", [&](JsonWriter& json) { json.Key("club").Value(home->Id); });
}

std::optional<ClubPerson> FindPerson(BackendWorld& world, std::int64_t userId) {
  for (const SandboxClub& club : AllClubs(world)) {
    // Searches PeopleOf rather than MembersOf, so that those who have left still have a name and
    // picture. Players aren't found here.
    if (std::ranges::count(PeopleOf(world, club), userId, &Person::UserId) > 0) {
      return Describe(world, club, userId);
    }
  }
  return {};
}

std::vector<ClubPerson> ChattersOf(BackendWorld& world, std::int32_t id) {
  std::vector<ClubPerson> chatters;
  const auto club = FindClub(world, id);
  // An unknown club has nobody to chat, which is no error.
  if (!club) return chatters;
  const std::vector<Person> people = PeopleOf(world, *club);
  for (std::size_t i = 0; i < people.size(); ++i) {
    const bool hasLeft = std::ranges::count(world.Keep<ClubsCorner>().Left, people[i].UserId) > 0;
    if (i != SilentPerson && !hasLeft) chatters.push_back(Describe(world, *club, people[i].UserId));
  }
  return chatters;
}

// True also before any club was entered: it tells that the bonus can still be had, not that it was
// earned.
bool IsClubBonusOpen(BackendWorld& world, Account& account) {
  return !MembershipOf(world, account).IsBonusPaid;
}

// Returns true at most once for an account. The mark is set here, so the caller has to pay when it
// gets true.
bool TakeClubBonus(BackendWorld& world, Account& account) {
  auto& corner = MembershipOf(world, account);
  if (!corner.IsBonusEarned || corner.IsBonusPaid) return false;
  corner.IsBonusPaid = true;
  return true;
}

}  // namespace Veltro
