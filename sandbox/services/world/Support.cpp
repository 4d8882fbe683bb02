/*
 * Answers two calls of the help centre: one stores a ticket in the world and returns its number,
 * the other names the player's language. FindWriter supplies the account for both.
 */
#include "sandbox/services/world/Support.h"

#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

constexpr const char* TicketsPath = "/support/tickets";
constexpr const char* LanguagePath = "/support/language";
constexpr const char* PlatformAccountField = "24206226";
constexpr std::size_t LongestLetter = 8'000;

// The help centre knows no tokens: players are named by a field of what it sends.
BackendWorld::Account& FindWriter(BackendWorld& world, const ServerRequest& request) {
  const KeptJson letter = request.Json();
  const auto fields = letter->Find("fields");
  const std::string id = fields ? fields->TextOf(PlatformAccountField) : "";
  if (auto* writer = world.FindAccount(&BackendWorld::Account::PlatformAccountId, id)) return *writer;
  BackendCall::Refuse(BackendWorld::PlayerUnknown, "Nobody has written this");
}

void TakeTicket(BackendCall& call) {
  const JsonValue letter = *call.Json;
  const std::string text = letter.TextOf("text");
  // Checked before the id is noted or anything is stored. The size counts bytes, so a text with
  // accents may have fewer letters.
  if (text.empty() || text.size() > LongestLetter) BackendCall::RefuseField("text", "LENGTH");
  // A ticket that is sent again must not be added again, since its place is its number.
  call.Once(letter.TextOf("id"));
  call.SaveAtOnce();
  auto& tickets = call.World.Keep<SupportCorner>().Tickets;
  SupportCorner::Ticket& ticket = tickets.emplace_back();
  // Designated initializers have to follow the order of the members. Tags and fields are read into
  // place afterwards.
  ticket = {.Name = letter.TextOf("name"),
            .Email = letter.TextOf("email"),
            .Topic = letter.TextOf("topic"),
            .Text = text,
            .Tags = {},
            .Fields = {}};
  Stored::Read(letter["tags"], ticket.Tags);
  Stored::Read(letter["fields"], ticket.Fields);
  // Counted with the new one, so the first is 1.
  call.Member("number").Value(std::ssize(tickets));
}

const Row<BackendWorld> support(121, [](BackendWorld& world) {
  world.AnswerService(TicketsPath, TakeTicket);
  world.AnswerService(LanguagePath,
                      [](BackendCall& call) { call.Member("language").Value(LanguageOf(call.Account)); });
  for (const char* path : {TicketsPath, LanguagePath}) world.Admit(path, FindWriter);
});

}  // namespace
}  // namespace Veltro
