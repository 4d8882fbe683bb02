/*
 * Keeps what was said in the clubs' rooms and lets members speak. A room that has no kept lines
 * yet reads as the sample's greetings, spread over the club's people; reading doesn't store them.
 */
#include "sandbox/services/world/Chat.h"

#include <algorithm>

#include "sandbox/services/world/Clubs.h"

namespace Veltro {
namespace {

struct ChatCorner {
  std::map<std::string, std::vector<ChatLine>> Rooms;
};
BOOST_DESCRIBE_STRUCT(ChatCorner, (), (Rooms))

std::vector<ClubPerson> PeopleIn(BackendWorld& world, const std::string& room) {
  return ChattersOf(world, ParseInteger<std::int32_t>(room).value_or(0));
}

}  // namespace

std::vector<ChatLine> ReadChat(BackendWorld& world, const std::string& room) {
  const auto& rooms = world.Keep<ChatCorner>().Rooms;
  if (const auto known = rooms.find(room); known != rooms.end()) return known->second;
  std::vector<ChatLine> messages;
  const KeptJson clubs = world.Sample("clubs.json");
  const auto people = PeopleIn(world, room);
  for (const JsonValue greeting : (*clubs)["chat"]["greetings"].EachItem()) {
    if (!people.empty())
      messages.push_back({people[messages.size() % people.size()].Name, greeting.AsString()});
  }
  return messages;
}

// Replaces the whole room, so the caller passes the earlier lines too. Rooms that aren't a club's
// are ignored.
void KeepChat(BackendWorld& world, const std::string& room, const std::vector<ChatLine>& messages) {
  const auto club = ParseInteger<std::int32_t>(room);
  if (club && std::ranges::count(AllClubs(world), *club, &SandboxClub::Id) > 0)
    world.Keep<ChatCorner>().Rooms[room] = messages;
}

std::optional<ChatLine> AnswerInChat(BackendWorld& world, const std::string& room) {
  const auto people = PeopleIn(world, room);
  if (people.empty()) return {};
  const KeptJson clubs = world.Sample("clubs.json");
  const JsonValue answers = (*clubs)["chat"]["answers"];
  // Not always the same, and yet the same in each test.
  const auto turn = static_cast<std::size_t>(BackendWorld::Now());
  // One number picks both: at 7, with three people and four answers, person 1 gives answer 3,
  // counted from 0.
  return ChatLine{people[turn % people.size()].Name, answers[turn % answers.Size()].AsString()};
}

}  // namespace Veltro
