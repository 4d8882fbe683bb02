#pragma once

#include "base/Event.h"
#include "bridges/support/IHelpCenter.h"
#include "bridges/support/IZendeskService.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/player/Player.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

// Where the help center is, and who we are there.
struct ZendeskEnvironment {
  Text Url;
  Text ApplicationId;
  Text OAuthClientId;
};
using IZendeskEnvironment = const ZendeskEnvironment;

// Tells the help center who the player is, so that the support knows who has written.
class ZendeskService final : public Tracked, public IZendeskService {
 public:
  struct User {
    std::string Id;  // of the game account
    std::string Email;
    Text SocialUserName;  // guests have none

    bool IsGuest() const { return !SocialUserName; }
    std::string Name() const { return SocialUserName.value_or("Guest-" + Id); }
  };

  static ZendeskEnvironment DefaultEnvironment();  // by the app's configuration

  Lumen::Handle<IHelpCenter> Zendesk;  // without one nothing happens

  // The first call also starts the help center. Later players come by the listener that is registered.
  void Initialise(const Ref<IZendeskMobileApi>& config, const Ref<IPlayer>& user,
                  const std::function<void(Listener<Ref<IPlayer>>)>& registerForPlayerUpdate,
                  const Text& deviceOs, const Text& platform, const Text& version,
                  const Ref<IZendeskEnvironment>& environment = {});

  void ShowHelpCenter() override;

 private:
  void OnPlayerUpdate(const Ref<IPlayer>& player);
  bool Identify(const IPlayer& player);  // whether tickets say something else now

  bool isStarted_ = false;
  std::optional<User> user_;
  std::map<Text, Text> fields_;  // of the tickets, by their numbers
  List<std::string> articleFilters_;
};

}  // namespace Veltro
