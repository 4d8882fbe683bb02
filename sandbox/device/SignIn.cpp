#include "sandbox/device/SignIn.h"

#include <map>

#include "base/Format.h"
#include "base/Guid.h"
#include "base/Json.h"
#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/PluginTalk.h"
#include "sandbox/device/StoredFile.h"
#include "sandbox/services/SocialPerson.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Ending = SignIn::Reply;

constexpr std::int64_t SecondsOfIdToken = 3'600;
constexpr const char* EndOfAccessTokens = "2030-01-01T00:00:00Z";

PluginTalk<Ending> signInTalk;

// Guards the file, which is read and written as a whole, and what follows.
std::mutex signInMutex;
std::string pictures;             // their address
std::vector<std::string> issued;  // stays when a test lets the process begin anew
std::map<Ending, std::function<void(Text&, Text&)>> changes;
std::map<Ending, std::function<void(const std::string& button)>> latest;  // sign-ins

const ProcessState freshSignIn([] {
  signInTalk.Reset();
  const std::scoped_lock lock(signInMutex);
  pictures.clear();
  changes.clear();
  latest.clear();
});

// Ids of the people who are signed in, by network.
const StoredFile<std::map<std::string, std::string>> choicesFile("sandbox-sign-in.json");

void Choose(const std::string& network, std::string_view id) {
  const std::scoped_lock lock(signInMutex);
  auto choices = choicesFile.Read();
  choices[network] = id;
  choicesFile.Write(choices);
}

const SocialPerson* ChosenAt(const std::string& network) {
  const std::scoped_lock lock(signInMutex);
  return SocialPerson::Find(choicesFile.Read()[network]);
}

std::string Issue(std::string token) {
  const std::scoped_lock lock(signInMutex);
  return issued.emplace_back(std::move(token));
}

std::function<void(Text&, Text&)> TakeChange(Ending kind) {
  const std::scoped_lock lock(signInMutex);
  return std::exchange(changes[kind], nullptr);
}

std::string PictureOf(const SocialPerson& person) {
  const std::scoped_lock lock(signInMutex);
  return pictures + std::string(person.Picture);
}

// What both plug-ins do. They say it differently.
class SignInPlugin : public Java::Object, public std::enable_shared_from_this<SignInPlugin> {
 protected:
  enum class Refusal { Cancelled, Failed };

  SignInPlugin(std::string network, std::string_view SocialPerson::*id, Ending signIn,
               Ref<Java::Object> callback)
      : network_(std::move(network)), id_(id), signIn_(signIn), callback_(std::move(callback)) {}

  virtual std::string Describe(const SocialPerson& person) const = 0;  // with a new token
  virtual std::string Describe(Refusal why) const = 0;
  virtual const char* MethodFor(Ending kind) const = 0;  // of the app's callback

  const SocialPerson* Chosen() const { return ChosenAt(network_); }
  void Forget() const { Choose(network_, ""); }

  void Ask() {
    const auto self = shared_from_this();
    Panel panel{.Title = "Sign in to " + network_, .PausesApp = true};
    for (const SocialPerson& person : SocialPerson::All()) {
      panel.Buttons.push_back({person.Name(), [self, &person] { self->Enter(person); }});
    }
    panel.Buttons.push_back({"Cancel", [self] { self->Refuse(Refusal::Cancelled); }});
    {
      const std::scoped_lock lock(signInMutex);
      latest[signIn_] = [buttons = panel.Buttons](const std::string& pressed) {
        for (const auto& button : buttons) {
          if (button.Text == pressed) button.Pressed();
        }
      };
    }
    signInTalk.Ask(panel);
  }

  void Tell(Ending kind, Text result, Text error) const {
    if (const auto change = TakeChange(kind)) change(result, error);
    signInTalk.Tell(kind, [callback = callback_, method = MethodFor(kind), result, error] {
      callback->Call(method, result, error);
    });
  }

 private:
  void Enter(const SocialPerson& person) {
    try {
      Choose(network_, person.*id_);
    } catch (const std::exception& exception) {
      Lumen::EngineLog::Warning(exception.what());
      return Refuse(Refusal::Failed);
    }
    Tell(signIn_, Describe(person), {});
  }
  void Refuse(Refusal why) { Tell(signIn_, {}, Describe(why)); }

  const std::string network_;
  std::string_view SocialPerson::*const id_;
  const Ending signIn_;
  const Ref<Java::Object> callback_;
};

class GooglePlugin final : public SignInPlugin {
 public:
  explicit GooglePlugin(Ref<Java::Object> callback)
      : SignInPlugin("Google", &SocialPerson::GoogleId, Ending::GoogleSignIn, std::move(callback)) {}

 private:
  Java::Value Answer(std::string_view method, std::span<const Java::Value>) override {
    if (method == "signIn") {
      Ask();
    } else if (method == "requestStatus") {
      const SocialPerson* person = Chosen();
      Tell(Ending::GoogleStatus, person ? Describe(*person) : "", {});
    } else if (method != "init" && method != "setLogLevel") {
      throw Lumen::JavaException(Format("There is no SocialAccountClient.{0}", method));
    }
    return {};
  }

  std::string Describe(const SocialPerson& person) const override {
    const std::int64_t end = Clock::Current().UtcNow().UnixSeconds() + SecondsOfIdToken;
    JsonWriter json;
    json.BeginObject().Key("id").Value(person.GoogleId);
    json.Key("idToken").Value(Issue(IdToken{std::string(person.GoogleId), end}.Text()));
    json.Key("givenName").Value(person.FirstName).Key("familyName").Value(person.LastName);
    json.Key("email").Value(person.Email).Key("photoUrl").Value(PictureOf(person)).EndObject();
    return std::move(json).Text();
  }

  std::string Describe(Refusal why) const override {
    return why == Refusal::Cancelled ? R"({"statusCode":12501,"message":"The player has cancelled"})"
                                     : R"({"statusCode":12500,"message":"The sign-in has failed"})";
  }

  const char* MethodFor(Ending kind) const override {
    return kind == Ending::GoogleSignIn ? "signInComplete" : "statusRequestComplete";
  }
};

class FacebookPlugin final : public SignInPlugin {
 public:
  explicit FacebookPlugin(Ref<Java::Object> callback)
      : SignInPlugin("Facebook", &SocialPerson::FacebookId, Ending::FacebookSignIn, std::move(callback)) {}

 private:
  Java::Value Answer(std::string_view method, std::span<const Java::Value>) override {
    if (method == "isLoggedIn") return Chosen() != nullptr;
    if (method == "login" || method == "loginWithUserFields") {
      Ask();
    } else if (method == "requestStatus") {
      TellChosen(Ending::FacebookStatus);
    } else if (method == "requestUserDetails") {
      TellChosen(Ending::FacebookDetails);
    } else if (method == "logOut") {
      Forget();
    } else if (method != "init" && method != "setLogLevel") {
      throw Lumen::JavaException(Format("There is no FacebookLogin.{0}", method));
    }
    return {};
  }

  void TellChosen(Ending kind) const {
    if (const SocialPerson* person = Chosen()) {
      Tell(kind, Describe(*person), {});
    } else {
      Tell(kind, {}, Error(9999, "Nobody is signed in"));
    }
  }

  std::string Describe(const SocialPerson& person) const override {
    JsonWriter json;
    json.BeginObject().Key("id").Value(person.FacebookId).Key("name").Value(person.Name());
    json.Key("first_name").Value(person.FirstName).Key("last_name").Value(person.LastName);
    json.Key("email").Value(person.Email).Key("picture").BeginObject().Key("data").BeginObject();
    json.Key("url").Value(PictureOf(person)).EndObject().EndObject();
    json.Key("accessToken").BeginObject().Key("token").Value(Issue(NewGuid()));
    json.Key("expires").Value(EndOfAccessTokens).EndObject().EndObject();
    return std::move(json).Text();
  }

  std::string Describe(Refusal why) const override {
    return why == Refusal::Cancelled ? Error(0, "The player has cancelled")
                                     : Error(1, "The login has failed");
  }

  static std::string Error(int code, const char* message) {
    JsonWriter json;
    json.BeginObject().Key("errorType").Value("NativePluginException").Key("errorCode").Value(code);
    json.Key("subErrorCode").Value(0).Key("errorMessage").Value(message).EndObject();
    return std::move(json).Text();
  }

  const char* MethodFor(Ending kind) const override {
    if (kind == Ending::FacebookSignIn) return "onLoginResponse";
    return kind == Ending::FacebookStatus ? "onRequestStatusResponse" : "onUserDetailsResponse";
  }
};

// One takes the activity and the app's callback in this order, the other the other way round.
template <class Plugin, std::size_t Callback>
Java::Value NewSignInPlugin(AndroidClass::Arguments arguments) {
  return Ref<Java::Object>(MakeRef<Plugin>(std::get<Ref<Java::Object>>(arguments[Callback])));
}

const AndroidClass googleAccount("com.kelvane.android.googleaccount.SocialAccountClient",
                                 {{"new", NewSignInPlugin<GooglePlugin, 1>}});
const AndroidClass facebookLogin("com.kelvane.android.facebooklogin.FacebookLogin",
                                 {{"new", NewSignInPlugin<FacebookPlugin, 0>}});

}  // namespace

void SignIn::SetAddress(std::string address) {
  const std::scoped_lock lock(signInMutex);
  pictures = std::move(address);
}

std::vector<std::string> SignIn::Issued() {
  const std::scoped_lock lock(signInMutex);
  return issued;
}

void SignIn::PressNext(std::string button) { signInTalk.PressNext(std::move(button)); }
void SignIn::Hold(Reply kind) { signInTalk.Hold(kind); }
void SignIn::Release() { signInTalk.Release(); }

void SignIn::ChangeNext(Reply kind, std::function<void(Text&, Text&)> change) {
  const std::scoped_lock lock(signInMutex);
  changes[kind] = std::move(change);
}

void SignIn::PressAgain(Reply kind, const std::string& button) {
  std::function<void(const std::string&)> press;
  {
    const std::scoped_lock lock(signInMutex);
    press = latest.at(kind);
  }
  press(button);
}

}  // namespace Veltro
