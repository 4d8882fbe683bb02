/*
 * Gives code typed access to the widgets of notification cards. Most cards derive from
 * NotificationProperties, so code that needs just the button and its text can treat them alike,
 * while the fields that differ sit in the derived classes. The cards hold no logic and do not
 * place themselves in a queue. The two queue transforms belong to NotificationsProperties, which
 * is not a card.
 */
#pragma once

#include <vector>

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Image;
class Label;
class PlainLabel;
class RawImage;
class RectTransform;
class Sprite;
}  // namespace Lumen

namespace Veltro {
class ImageOverrider;
}  // namespace Veltro

namespace Veltro::Prefabs::Components::Notifications {
// Two cards hold a handle to this class before it is defined further down.
class ScalableQualifyingNotificationProperties;
}  // namespace Veltro::Prefabs::Components::Notifications

namespace Veltro::Prefabs::Views {
// Forward declared so that this header does not depend on the views header.
class ClubLogoProperties;
}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs::Components::Notifications {

// What all notification cards have.
class NotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> ButtonText;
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

class CoinsAwardedNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Congratulations, Heading, Amount;
};

class InitialLeaguePointsNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
  // The type is written with its namespaces because the field has the same name.
  Lumen::Handle<Prefabs::Views::ClubLogoProperties> ClubLogoProperties;
};

class JackpotDisabledNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

// Derives from PrefabBehaviour and not from NotificationProperties, so it has no Button or
// ButtonText and cannot be passed to code that expects the common card base.
class JackpotWinNotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Background, PlayerImage, TierImage;
  Lumen::Handle<Lumen::Label> PlayerNameText, GameNameText, WinAmount;
  // These are sprites to choose from, while Background and TierImage above are the widgets. The
  // two lists are separate, so an index that is valid in one may be out of range in the other.
  std::vector<Ref<Lumen::Sprite>> Backgrounds, TierImages;
};

class LevelUpNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message, Amount;
};

class LoyaltyPointsAwardedNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Heading, Amount;
};

class MissionRewardNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class MultiTierQualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Heading;
  // Two separate lists whose lengths the types do not tie together.
  std::vector<Lumen::Handle<ImageOverrider>> TierIcons, TierLabels;
  Lumen::Handle<ScalableQualifyingNotificationProperties> Scalable;
};

// Has the same fields as WapWinNotificationProperties, yet the two are unrelated beyond their
// base, so a change to one does not reach the other.
class MultiTierWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  std::vector<Lumen::Handle<Lumen::Object>> Borders, Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

class NonQualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

// Columns of notification cards.
class NotificationsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> PriorityQueue, RegularQueue;
};

class QualifyingNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Message;
  Lumen::Handle<ScalableQualifyingNotificationProperties> Scalable;
};

class ScalableNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Label> Amount, Title;
};

// A block that other cards point to through their Scalable field, not a card with a button. It is
// a different type from ScalableNotificationProperties, which is a card and has no container or
// subtitle.
class ScalableQualifyingNotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Container;
  Lumen::Handle<Lumen::Label> Amount, Title, Subtitle;
};

// Like the multi-tier card but without a Borders list.
class TarnwickWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  std::vector<Lumen::Handle<Lumen::Object>> Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

class WapWinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  std::vector<Lumen::Handle<Lumen::Object>> Borders, Tiers;
  Lumen::Handle<Lumen::Label> Subheading, Win;
};

class WinNotificationProperties : public NotificationProperties {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::PlainLabel> Heading;
  // A single tier label, where the multi-tier cards have a list of objects.
  Lumen::Handle<Lumen::Label> Tier, Subheading, Win;
};

}  // namespace Veltro::Prefabs::Components::Notifications
