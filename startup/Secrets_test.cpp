/*
 * Leads a player through failed sign-ins, a change of account and the consent page, and gathers
 * the tokens issued on the way. Then it looks for them in files, log lines, calls to services,
 * opened pages and requests. In requests a token is first taken out where it belongs, so whatever
 * is still found has strayed. A second test plays a round and searches what the services were
 * told.
 */
#include <mutex>
#include <set>

#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/Files.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/GuestTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum SignIn::Reply;

// Lines of all threads.
struct Lines {
  // Held both for adding a line and for reading them, since lines may come from several threads.
  std::mutex Mutex;
  std::vector<std::string> All;
};

class SecretsTest : public GuestTest {
 protected:
  SecretsTest() {
    // The command "true" does nothing and succeeds, so no browser opens while UrlOpened still
    // reports the address.
    Lumen::App::SetOpener("true");
    Lumen::App::UrlOpened.Add([pages = pages](const std::string& address) { pages->push_back(address); });
    Lumen::EngineLog::ReceivedThreaded.Add([lines = lines](const std::string& line, const auto&, auto) {
      const std::scoped_lock lock(lines->Mutex);
      lines->All.push_back(line);
    });
  }

  // The backend replaces them when the player becomes another one.
  void CollectTokens() {
    // Adds to the set and keeps what is there, so calls before and after a change of player gather
    // the old tokens and the new.
    sandbox->Backend().Change([this](BackendWorld& world) {
      for (const auto& account : world.Accounts) apiTokens.insert(account.ApiToken);
    });
  }

  // Answers the next call to connect, and its repetitions, with an error that repeats it.
  void RepeatNextCall() {
    // The answer is made up only when the status is asked for, as the token to be repeated has to
    // be issued by then.
    SignIn::ChangeNext(GoogleStatus, [this](Text&, Text&) {
      const std::string token = SignIn::Issued().back();
      // The token stands in it twice, once as a JSON value and once in plain text, so hiding the
      // field alone wouldn't be enough.
      const std::string call =
          R"({"google":{"id":"g2","id_token":")" + token + R"("}} Is )" + token + " Ben's?";
      for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext(Connect, {500, call});
    });
  }

  // Where the file or line says one of them.
  static std::vector<std::string> FindIn(const std::string& where, const std::string& text,
                                         const std::set<std::string>& secrets) {
    std::vector<std::string> found;
    for (const std::string& secret : secrets) {
      if (text.find(secret) != std::string::npos) found.push_back(where + ": " + secret);
    }
    return found;
  }
  std::vector<std::string> FindInFiles(const std::set<std::string>& secrets) const {
    std::vector<std::string> found;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folders.Root())) {
      const std::string name = entry.path().filename();
      // The sandbox's own files, such as sandbox-players.json, belong to the backend and not to
      // the app.
      if (!entry.is_regular_file() || name.starts_with("sandbox-")) continue;
      std::ranges::move(FindIn(name, Lumen::Files::Read(entry.path()), secrets), std::back_inserter(found));
    }
    return found;
  }

  // Shared with the handlers, which hold their own pointers and may be called after the test
  // object is gone.
  const std::shared_ptr<Lines> lines = std::make_shared<Lines>();
  const std::shared_ptr<std::vector<std::string>> pages = std::make_shared<std::vector<std::string>>();
  std::set<std::string> apiTokens;
};

// The text without the secret where one of these names stands in front of it.
std::string Without(std::string text, std::initializer_list<std::string> names, const std::string& secret) {
  // Keeps the name and drops the secret: "token=abc&x=1" becomes "token=&x=1" for the secret
  // "abc". The same secret elsewhere stays and is found.
  for (const std::string& name : names) text = Replace(std::move(text), name + secret, name);
  return text;
}

TEST_F(SecretsTest, StayWhereTheyBelong) {
  CollectTokens();
  const auto failAt = [&](const char* network, const char* answer) {
    SignInAt(network, answer);
    Lumen::StepUntil(&IsErrorShown);
    CloseError();
  };
  const struct {
    const char* network;
    SignIn::Reply status, signIn;
    const char* code;
  } rows[] = {{"Google", GoogleStatus, GoogleSignIn, R"({"statusCode":12500,"message":"No","account":)"},
              {"Facebook", FacebookStatus, FacebookSignIn, R"({"errorCode":1,"account":)"}};
  for (const auto& row : rows) {
    SignInAt(row.network, "Cancel");
    Lumen::StepUntil(&CanSignIn);
    // Moves the account's data into the error and leaves the account empty, so the sign-in fails
    // with a message that carries them.
    SignIn::ChangeNext(row.signIn, [&](Text& account, Text& error) {
      error = row.code + *std::exchange(account, {}) + "}";
    });
    failAt(row.network, "Ben Pier");
    SignIn::ChangeNext(row.status, [](Text& account, Text&) {
      const std::string token = SignIn::Issued().back();
      // Cuts the data off right behind the token, so what can't be parsed ends with the secret.
      account->resize(account->find(token) + token.size());
    });
    failAt(row.network, "");
  }
  RepeatNextCall();
  failAt("Google", "");

  sandbox->AskForConsent(true);
  SignInAt("Facebook", "");  // who is signed in on the device isn't asked again
  Press("Popup/Popup_AccountConflict/Stage/Current", "Button");
  CollectTokens();
  WaitForConsent();
  Press("Popup/Popup_GDPR/Panel/Buttons", "Button");
  WaitForLobby();
  EXPECT_THAT(Connected(), ElementsAre("Facebook: Ben Pier"));

  SignInBySettings("Google", "");
  WatchStates();
  Press("Popup/Popup_AccountConflict/Stage/Other", "Button");
  // The lobby was open before the change, so IsInLobby alone could hold too early; the count waits
  // until it is entered anew.
  Lumen::StepUntil([&] { return std::ranges::count(entered, "Lobby") == 1 && IsInLobby(); });
  CollectTokens();
  EXPECT_EQ(Shown(), 750'000);
  Wait(2);  // until the lobby has all it wants

  const auto issued = SignIn::Issued();
  std::set<std::string> secrets(issued.begin(), issued.end());
  secrets.insert(apiTokens.begin(), apiTokens.end());
  // Three different tokens show that the changes of player did replace them and that none was
  // missed.
  ASSERT_EQ(apiTokens.size(), 3);

  // A token planted behind another letter proves that the search works. It has to be removed
  // before the real search.
  const auto probe = Lumen::App::Paths().Cache / "probe";
  Lumen::Files::Write(probe, "x" + issued.front());
  EXPECT_THAT(FindInFiles(secrets), ElementsAre("probe: " + issued.front()));
  std::filesystem::remove(probe);
  EXPECT_THAT(FindInFiles(secrets), IsEmpty());

  {
    const std::scoped_lock lock(lines->Mutex);
    // Without this, a log that says nothing would pass.
    EXPECT_THAT(lines->All, Contains(HasSubstr("Begin migrate api call"))) << "It tells everything";
    for (const std::string& line : lines->All) {
      EXPECT_THAT(FindIn("log", line, secrets), IsEmpty()) << line;
    }
  }
  for (const std::string& call : ServiceLog::Lines())
    EXPECT_THAT(FindIn("services", call, secrets), IsEmpty());
  EXPECT_THAT(*pages, ElementsAre(HasSubstr("/consent")));
  EXPECT_THAT(FindIn("browser", pages->front(), secrets), IsEmpty());

  for (const auto& request : sandbox->Network().Requests("*")) {
    const std::string path = request.Path();
    std::string text = request.Body;
    // ID tokens may stand in the bodies of these two calls, right behind their field's name.
    if (path == Connect || path == "/api//social_networks/migrate") {
      for (const std::string& token : issued) text = Without(std::move(text), {R"("id_token":")"}, token);
    }
    // Target and headers are added after that, so an ID token in them is still found. API tokens
    // are taken out of the whole text afterwards.
    text += "\n" + request.Target;
    for (const auto& [name, value] : request.Headers) text += "\n" + name + ": " + value;
    for (const std::string& token : apiTokens) {
      text = Without(std::move(text), {"token=", R"("api_token":")", R"("api_token": ")"}, token);
    }
    EXPECT_THAT(FindIn(path, text, secrets), IsEmpty()) << text;
  }
}

TEST_F(MachineTest, ServicesOfThirdPartiesHearNoSecretsInAnEvening) {
  const auto file = folders.Root() / "services.log";
  // The file is set in the callback of the start, so that it also holds what the services are told
  // while the app starts.
  StartAgain([&] { ServiceLog::SetFile(file); });
  WinARound();
  GoHome();

  std::set<std::string> secrets{ApplicationConfigurationStorage::Instance().NewRelicToken};
  sandbox->Backend().Change([&](BackendWorld& world) { secrets.insert(world.Accounts[0].ApiToken); });
  for (const auto& request : sandbox->Network().Requests("*")) {
    const std::size_t name = request.Body.find("\"pavex_session_id\"");
    if (name == std::string::npos) continue;
    // Finds the first quote after the colon and reads up to the next: "pavex_session_id": "ab12"
    // gives ab12.
    const std::size_t id = request.Body.find('"', request.Body.find(':', name)) + 1;
    secrets.insert(request.Body.substr(id, request.Body.find('"', id) - id));
  }
  // The service's token, the player's API token and one session ID, which the set merges from many
  // requests.
  ASSERT_EQ(secrets.size(), 3);
  const std::string told = Lumen::Files::Read(file);
  EXPECT_THAT(told, HasSubstr("NewRelic withApplicationToken"));
  for (const std::string& secret : secrets) EXPECT_EQ(told.find(secret), told.npos) << secret;
}

}  // namespace
}  // namespace Veltro
