/*
 * Answers the calls of a support plug-in by method name and gathers what they tell in one object.
 * The setters only store; showHelpCenter turns what is stored by then into JSON and opens the help
 * page with it. What is set later does not reach a page that is already open through this code.
 */
#include "base/Format.h"
#include "base/Json.h"
#include "lumen/device/App.h"
#include "lumen/device/SystemLanguage.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/HashMap.h"
#include "sandbox/device/HelpScreen.h"
#include "sandbox/device/ThirdParty.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {
namespace {

using Lumen::Java;

// The support's plug-in. Its help center is a page, which gets what the app has told of the player.
class ZendeskClient final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // During a silent outage nothing below runs, so the details keep their former values.
    if (!ThirdParty::Takes("Support", method, arguments)) return {};
    // A null text becomes an empty one. The index is not checked, so each branch relies on the app
    // passing enough arguments.
    const auto text = [&](std::size_t i) { return std::get<Text>(arguments[i]).value_or(""); };
    if (method == "init") {
      address_ = text(0);
    } else if (method == "updateUserDetails") {
      name_ = text(0);
      email_ = text(1);
    } else if (method == "setCustomFields") {
      fields_ = HashMap::Of(arguments[0]).Entries;
    } else if (method == "setContactConfig") {
      tags_ = std::get<std::vector<std::string>>(arguments[0]);
    } else if (method == "showHelpCenter") {
      // Filters come with the call and are not kept, unlike the tags and fields.
      HelpScreen::Open(address_, Player(std::get<std::vector<std::string>>(arguments[0])));
    } else if (method != "setLogLevel") {
      throw Lumen::JavaException(Format("There is no ZendeskClient.{0}", method));
    }
    return {};
  }

  std::string Player(const std::vector<std::string>& filters) const {
    JsonWriter json;
    json.BeginObject().Key("name").Value(name_).Key("email").Value(email_);
    json.Key("language").Value(Lumen::App::Language() == Lumen::SystemLanguage::French ? "fr" : "en");
    Stored::Write(json.Key("filters"), filters);
    Stored::Write(json.Key("tags"), tags_);
    json.Key("fields").BeginObject();
    // Values have to be texts, for std::get throws on another type; a null one is written as an
    // empty text.
    for (const auto& [id, value] : fields_) json.Key(id).Value(std::get<Text>(value).value_or(""));
    return std::move(json.EndObject().EndObject()).Text();
  }

  std::string address_, name_, email_;
  std::vector<std::string> tags_;
  NamedValues<Java::Value> fields_;
};

const AndroidClass zendeskClient("com.kelvane.android.zendesk.ZendeskClient",
                                 {{"new", [](auto) -> Java::Value {
                                     return Ref<Java::Object>(MakeRef<ZendeskClient>());
                                   }}});

}  // namespace
}  // namespace Veltro
