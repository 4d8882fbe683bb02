/*
 * Typed holders for the parts of a notification card: labels, pictures and lists of tiers that a
 * factory fills in when it builds the card. They have no behaviour of their own. The cards share a
 * base with the button, while the part for scalable amounts is nested in a card and so stands
 * outside that family. Member names matter, because templates name their child objects alike.
 */
#pragma once

#include <vector>

#include "app/clubs/rows/ClubLogo.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Components::Notifications {

// What all notification cards have.
class NotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> ButtonText;
};

// Shows the tier as a text in Tier, where the other win cards have a list of tier objects.
class WinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  Lumen::Handle<Lumen::Label> Tier, Subheading, Win;
};

// Serves sap jackpots as well as wap ones in the tests.
class WapWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  // Tiers follow the order of the jackpot's tiers, since the position of the won tier decides
  // which object stays active.
  std::vector<Lumen::Handle<Lumen::Object>> Borders, Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

// Like the wap card, but without Borders.
class TarnwickWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  std::vector<Lumen::Handle<Lumen::Object>> Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

// Has the same members as the wap card but no common base with it beyond the button, so a change
// to one has to be repeated in the other.
class MultiTierWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  std::vector<Lumen::Handle<Lumen::Object>> Borders, Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

// Not a card but a part nested in one, hence no button.
class ScalableQualifyingNotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Container;
  Lumen::Handle<Lumen::Label> Amount, Title, Subtitle;
};

class QualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
  // Its texts appear just for a scalable jackpot; otherwise the card shows Message alone.
  Lumen::Handle<ScalableQualifyingNotificationProperties> Scalable;
};

class MultiTierQualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Heading;
  // In the order of the tiers. An icon takes its override sprite when the bet misses that tier.
  // TierLabels may be empty.
  std::vector<Lumen::Handle<ImageOverrider>> TierIcons, TierLabels;
  Lumen::Handle<ScalableQualifyingNotificationProperties> Scalable;
};

class NonQualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class JackpotDisabledNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

// A whole card with its own button, unlike the nested part with the similar name.
class ScalableNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Amount, Title;
};

class CoinsAwardedNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Congratulations, Heading, Amount;
};

class LoyaltyPointsAwardedNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Heading, Amount;
};

class LevelUpNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message, Amount;
};

class ClubMemberOvertakeNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  Lumen::Handle<Lumen::Label> Message;
};

class ClubOvertakeNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Prefabs::Views::ClubLogoProperties> ClubLogo;
  Lumen::Handle<Lumen::Label> Message;
};

class MissionRewardNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class InitialLeaguePointsNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
  // Named like its type, so inside this class the bare name means the member.
  Lumen::Handle<Prefabs::Views::ClubLogoProperties> ClubLogoProperties;
};

}  // namespace Veltro::Prefabs::Components::Notifications
