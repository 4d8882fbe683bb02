#include "sandbox/services/world/Campaigns.h"

#include <algorithm>
#include <map>

#include "base/Format.h"
#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/Languages.h"
#include "sandbox/services/world/Loyalty.h"

namespace Veltro {
namespace {

using Offers = std::vector<std::string>;  // ids

bool Holds(const Offers& offers, std::string_view offer) { return std::ranges::count(offers, offer) > 0; }
void Note(Offers& offers, const std::string& offer) {
  if (!Holds(offers, offer)) offers.push_back(offer);
}

struct CampaignsCorner {
  std::int64_t Rounds = 0;
  bool IsListening = false;
  Offers Brought;  // in this session
  Offers Shown;    // popups
  Offers Clicked;
  Offers Over;
  // How often the app has removed a banner or tile. One that couldn't be loaded doesn't count: what the app
  // has kept names its pictures where they were in an earlier run.
  std::map<std::string, std::int64_t> Removals;
};
BOOST_DESCRIBE_STRUCT(CampaignsCorner, (), (Rounds, IsListening, Brought, Shown, Clicked, Over, Removals))

// When campaigns come by themselves. All others need a link.
struct Occasion {
  std::string_view Offer;
  bool IsLetter = false;
  std::string_view Click = {};  // on the campaign before it
};
constexpr Occasion Occasions[] = {{"201"}, {"202"}, {"203"}, {"204"}, {"205", true}, {"206", false, "205"}};

bool IsOver(const CampaignsCorner& corner, std::string_view offer) {
  const auto removals = corner.Removals.find(std::string(offer));
  return Holds(corner.Over, offer) || (removals != corner.Removals.end() && removals->second > 0);
}

bool IsDue(const CampaignRules& rules, const CampaignsCorner& corner, const Occasion& occasion) {
  return (!occasion.IsLetter || corner.Rounds >= rules.RoundsToLetter) &&
         (occasion.Click.empty() || Holds(corner.Clicked, occasion.Click)) &&
         !IsOver(corner, occasion.Offer) && !Holds(corner.Brought, occasion.Offer);
}

// Its catalogues are only named there, so that the page, the store and the book of payments agree. Its
// pictures have words, and lie in a folder for each language but English.
KeptJson FindCampaign(BackendWorld& world, BackendWorld::Account& account, const std::string& offer) {
  const KeptJson all = world.Sample("campaigns.json");
  const KeptJson shop = world.Sample("payments_catalogs.json");
  for (const JsonValue campaign : all->EachItem()) {
    if (campaign.TextOf("offer_id") != offer) continue;
    std::string text = campaign.Compact();
    for (const JsonValue catalog : (*shop)["catalogs"].EachItem()) {
      const std::string name = Format(R"({"catalog_id":"{0}"})", catalog.TextOf("catalog_id"));
      text = Replace(std::move(text), name, catalog.Compact());
    }
    if (const std::string language = LanguageOf(account); language != "en") {
      text = Replace(std::move(text), "/campaigns/", "/campaigns/" + language + "/");
    }
    return KeptJson::Parse(text);
  }
  return {};
}

void BringWhatIsDue(BackendWorld& world, BackendWorld::Account& account) {
  auto& corner = account.Keep<CampaignsCorner>();
  const auto& rules = world.Keep<CampaignRules>();
  if (!corner.IsListening || rules.AreOff) return;
  for (const Occasion& occasion : Occasions) {
    if (!IsDue(rules, corner, occasion)) continue;
    const std::string& offer = corner.Brought.emplace_back(occasion.Offer);
    const KeptJson campaign = FindCampaign(world, account, offer);
    world.Tell(account, "show_crm", [&](JsonWriter& json) { json.Members(*campaign); });
  }
}

void Pay(BackendCall& call, const JsonValue& target) {
  const std::string type = target.TextOf("type");
  if (type == "coins") call.Account.Balance.Add(target["coins_amount"].AsLong(), "campaign");
  if (type == "loyalty_points") AddLoyaltyPoints(call.World, call.Account, target["points"].AsLong());
  if (type != "multiple") return;
  for (const JsonValue each : target["targets"].EachItem()) Pay(call, each);
}

// Whoever clicks again has missed the answer, or followed a link to what is over.
void Click(BackendCall& call, const std::string& offer, const JsonValue& target) {
  call.SaveAtOnce();
  call.Member("user").Value("$player");
  auto& clicked = call.Account.Keep<CampaignsCorner>().Clicked;
  if (Holds(clicked, offer)) return;
  clicked.push_back(offer);
  Pay(call, target);
  BringWhatIsDue(call.World, call.Account);
}

void TakeAction(BackendCall& call) {
  const std::string offer = call.Request.Field("offer_id").value_or("");
  const std::string action = call.Request.Field("event_type").value_or("");
  const KeptJson campaign = FindCampaign(call.World, call.Account, offer);
  if (campaign->IsNull()) return;

  const JsonValue method = (*campaign)["delivery_method"];
  auto& corner = call.Account.Keep<CampaignsCorner>();
  if (method.TextOf("type") == "image_popup") {
    if (action == "shown") Note(corner.Shown, offer);
    // A restart of the app also closes those that nobody has seen.
    if (action == "clicked" || (action == "closed" && Holds(corner.Shown, offer))) Note(corner.Over, offer);
  } else if (action == "expired") {
    Note(corner.Over, offer);
  }
  if (action == "clicked") Click(call, offer, method["target"]);
}

// The app's process, which the backend knows from its own beginning on.
struct AppProcess {
  std::string Player;  // whose session has begun last, by game account
  bool IsListening = false;
  bool IsStartingOver = false;  // and no event has come since
};

void TakeEvent(BackendCall& call, AppProcess& process) {
  const KeptJson event = KeptJson::Parse(call.Request.Field("events").value_or("{}"));
  const std::string action = event->TextOf("action_type");
  const std::string item = event->TextOf("item_id");
  auto& corner = call.Account.Keep<CampaignsCorner>();
  // The app tells both of a banner that can't be loaded, in any order.
  if (action == "crm_removed") ++corner.Removals[item];
  if (action == "crm_failed_to_load") --corner.Removals[item];

  const KeptJson session = call.World.Sample("session_start.json");
  const std::string channel = (*session)["settings"]["faye"]["channel"].AsString();
  const bool hasSubscribed =
      action == "faye_channel_subscribed" && item.starts_with(Format("channel: {0}, success: true", channel));
  const bool hasStartedOver =
      process.IsStartingOver && process.Player == call.Account.GameAccountId;  // and knows its player by now
  if (!hasSubscribed && !hasStartedOver) return;
  process.IsListening = true;
  process.IsStartingOver = false;
  corner.IsListening = true;
  BringWhatIsDue(call.World, call.Account);
}

// An app that starts over inside its process goes on listening, and shows again what was on its screen unless
// it plays for somebody else.
void BeginSession(BackendWorld::Account& account, AppProcess& process) {
  auto& corner = account.Keep<CampaignsCorner>();
  if (std::exchange(process.Player, account.GameAccountId) != account.GameAccountId) corner.Shown.clear();
  std::erase_if(corner.Brought, [&](const std::string& offer) { return !Holds(corner.Shown, offer); });
  process.IsStartingOver = process.IsListening;
}

const Row<BackendWorld> campaigns(80, [](BackendWorld& world) {
  const auto process = MakeRef<AppProcess>();
  world.Answer("/api/init", [process](BackendCall& call) { BeginSession(call.Account, *process); });
  world.Answer("/api/log_events", [process](BackendCall& call) { TakeEvent(call, *process); });
  world.Answer("/api/crm_action", TakeAction);
  world.Answer("/api/mobile_payload", [](BackendCall& call) {
    const std::string offer = call.Request.Field("payload[campaign]").value_or("");
    const KeptJson campaign = FindCampaign(call.World, call.Account, offer);
    if (campaign->IsNull()) return;
    Note(call.Account.Keep<CampaignsCorner>().Brought, offer);
    call.Member("crm").Value(*campaign);
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round&) {
    ++call.Account.Keep<CampaignsCorner>().Rounds;
    BringWhatIsDue(call.World, call.Account);
  });
});

}  // namespace

void EndCampaigns(BackendWorld::Account& account) {
  for (const Occasion& occasion : Occasions) {
    Note(account.Keep<CampaignsCorner>().Over, std::string(occasion.Offer));
  }
}

}  // namespace Veltro
