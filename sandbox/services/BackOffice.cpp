/*
 * Shows an account as editable text and saves what comes back. The form carries the text twice,
 * once to edit and once hidden as it was shown, so that saving can tell what the editor changed
 * from what the game changed meanwhile. EditAccount finds the account by its path; a POST goes
 * through Change, which merges the two texts with the present state and reads the result into the
 * account.
 */
#include "sandbox/services/BackOffice.h"

#include "base/Format.h"
#include "base/Markup.h"
#include "sandbox/services/HousePage.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

Account* FindAccount(BackendWorld& world, std::string_view path) {
  constexpr std::string_view Ending = "/edit";
  if (!path.ends_with(Ending)) return nullptr;
  path.remove_suffix(Ending.size());
  return world.FindAccount(&Account::PlatformAccountId, path.substr(AccountPages.size()));
}

// What has been written, but where that is as it was shown, what is true now: the player may have gone on
// playing meanwhile.
void Merge(JsonWriter& json, const JsonValue& shown, const JsonValue& written, const JsonValue& now) {
  if (written.Compact() == shown.Compact()) {
    json.Value(now);
    return;
  }
  // Only objects are merged member by member. An array or a plain value that was edited replaces
  // the present one whole.
  if (!shown.IsObject() || !written.IsObject() || !now.IsObject()) {
    json.Value(written);
    return;
  }
  json.BeginObject();
  for (const auto& [name, value] : written.EachMember()) {
    const auto before = shown.Find(name);
    const auto current = now.Find(name);
    // With 10 shown and 15 now, a written 10 gives 15, as nobody edited it, and a written 20 gives
    // 20.
    if (before && current) {
      Merge(json.Key(name), *before, value, *current);
    } else if (!before || value.Compact() != before->Compact()) {
      json.Key(name).Value(value);
    }
  }
  // Keeps members that the account has gained since it was shown. One that was shown but is
  // missing from the written text was deleted by the editor and stays out.
  for (const auto& [name, value] : now.EachMember()) {
    if (!shown.Has(name) && !written.Has(name)) json.Key(name).Value(value);
  }
  json.EndObject();
}

void Change(Account& account, const std::string& shown, const std::string& written) {
  // In the file it stands deeper, and has to be read from there.
  const KeptJson text = KeptJson::Parse(written, KeptJson::AnswerDepth);
  const KeptJson before = KeptJson::Parse(shown);
  if (text->Compact() == before->Compact()) return;
  JsonWriter merged;
  Merge(merged, *before, *text, *KeptJson::Parse(BackendWorld::TextOf(account)));
  BackendWorld::Read(merged.Text(), account);
}

ServerAnswer Form(const Account& account, const std::string& shown, const std::string& written,
                  const std::string& note, int status = 200) {
  return HousePage(account.Name,
                   Format(R"({0}<form method="post" autocomplete="off">
<textarea name="account" aria-label="Account" spellcheck="false">{1}</textarea>
<textarea name="shown" hidden>{2}</textarea>
<button><span>Save</span></button>
</form>
)",
                          note, EscapeMarkup(written), EscapeMarkup(shown)),
                   status);
}

}  // namespace

ServerAnswer EditAccount(BackendWorld& world, const ServerRequest& request) {
  if (!request.Header("Host").value_or("").starts_with("localhost")) return {403};
  const std::string path = request.Path();
  Account* account = FindAccount(world, path);
  if (!account) return HousePage("Nobody", "<p>There is no such account.</p>\n", 404);
  if (request.Method != "POST") {
    const std::string text = BackendWorld::TextOf(*account);
    const bool isSaved = request.Field("saved").has_value();
    return Form(*account, text, text,
                isSaved ? "<p role=\"status\">Saved. The app has it with its next answer.</p>\n" : "");
  }

  const std::string written = request.Field("account").value_or("");
  // Without the shown text the present state stands in for it, so each difference counts as an
  // edit.
  const std::string shown = request.Field("shown").value_or(BackendWorld::TextOf(*account));
  try {
    world.Change([&](BackendWorld&) { Change(*account, shown, written); });
  } catch (const Exception& why) {
    account = FindAccount(world, path);  // it is back in another place
    // The editor gets the rejected text back to correct, along with the old shown text, so that
    // the next try is still compared with what was first seen.
    return Form(*account, shown, written,
                Format("<p role=\"alert\">Not saved: {0}</p>\n", EscapeMarkup(why.what())), 422);
  }
  // Whoever loads the page again must not send the same text again.
  return {.Status = 303, .Headers = {{"Location", path + "?saved"}}};
}

}  // namespace Veltro
