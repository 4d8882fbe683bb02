#include "sandbox/services/world/Notices.h"

#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

constexpr std::int32_t Terms = 1;

// To which notices lead.
struct Page {
  const char* Path;
  const char* English;
  const char* French;
};
constexpr Page Pages[] = {
    {"/terms", "Terms and conditions of the sandbox", "Conditions d’utilisation du bac à sable"},
    {"/privacy", "Privacy policy of the sandbox", "Politique de confidentialité du bac à sable"},
    {"/cta", "Thank you for reading.", "Merci de votre lecture."}};

// The notice in English, or none.
JsonValue FindNotice(const JsonValue& list, std::string_view id) {
  for (const JsonValue notice : list["notice"].EachItem()) {
    if (NumberText(notice["id"].AsLong()) == id) return notice;
  }
  return {};
}

void End(BackendWorld::Account& account, std::int32_t id) {
  auto& over = account.Keep<NoticesCorner>().Over;
  if (std::ranges::count(over, id) == 0) over.push_back(id);
}

void ListThoseThatWait(BackendCall& call) {
  const auto& rules = call.World.Keep<NoticeRules>();
  const auto& over = call.Account.Keep<NoticesCorner>().Over;
  const std::string asked = call.Request.Field("language").value_or("");
  const std::string_view language = asked.starts_with("fr") ? "fr" : "en";
  const KeptJson list = call.World.Sample("notices/list.json");
  JsonWriter& json = call.Member("notice").BeginArray();
  for (const JsonValue notice : (*list)["notice"].EachItem()) {
    const std::int32_t id = notice["id"].AsInt();
    const bool isMeant = rules.ShowAll || id == Terms;
    if (isMeant && notice.TextOf("language") == language && std::ranges::count(over, id) == 0) {
      json.Value(notice);
    }
  }
  json.EndArray();
}

bool Offers(const JsonValue& notice, std::string_view answer) {
  const auto actions = notice.IsNull() ? std::nullopt : notice.Find("action");
  return actions && std::ranges::any_of(actions->EachItem(), [answer](const JsonValue& action) {
           return action.TextOf("type") == answer;
         });
}

void TakeAnswer(BackendCall& call) {
  const KeptJson list = call.World.Sample("notices/list.json");
  const JsonValue notice = FindNotice(*list, call.Request.Field("notice_id").value_or(""));
  if (Offers(notice, call.Request.Field("player_answer").value_or(""))) {
    call.SaveAtOnce();
    End(call.Account, notice["id"].AsInt());
  } else {
    call.Member("status").Value("Failed");
  }
}

// One that asks for nothing is over as soon as the player has seen it.
void TakeNoticeEvent(BackendCall& call) {
  const KeptJson event = KeptJson::Parse(call.Request.Field("events").value_or("{}"));
  if (event->TextOf("action_type") != "notice_shown") return;
  const KeptJson list = call.World.Sample("notices/list.json");
  const JsonValue notice = FindNotice(*list, event->TextOf("item_id"));
  if (!notice.IsNull() && notice.TextOf("type") == "no_button") End(call.Account, notice["id"].AsInt());
}

const Row<BackendWorld> notices(65, [](BackendWorld& world) {
  world.Settled.Add([](BackendWorld::Account& account) { End(account, Terms); });
  world.AnswerService("/api/notices/list", ListThoseThatWait);
  world.AnswerService("/api/notices/answer", TakeAnswer);
  world.Answer("/api/log_events", TakeNoticeEvent);
  for (const Page& page : Pages) {
    world.Show(page.Path, [&page](BackendWorld& world) { return Say(world, page.English, page.French); });
  }
});

}  // namespace
}  // namespace Veltro
