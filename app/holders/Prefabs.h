/*
 * Declares the field sets of small prefabs used as list rows, dividers and message boxes. The
 * classes derive directly from PrefabBehaviour and do not refer to one another. Apart from
 * ClubRegionComponentProperties, which can switch its own highlight, they only hold data for other
 * code to fill in and read.
 */
#pragma once

#include <cstdint>

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Animator;
class Button;
class Image;
class Label;
class PlainLabel;
class RawImage;
}  // namespace Lumen

namespace Veltro {
class ActiveViewSelector;
}  // namespace Veltro

namespace Veltro::Prefabs {

class AdminMessageBoxProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
};

class CharmProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Animator> Animator;
};

class ChatMessageBoxProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> AvatarImage;
  // PlainLabel, whereas AdminMessageBoxProperties uses Label for its field of the same name, so
  // the two message boxes cannot share a helper typed on one label class.
  Lumen::Handle<Lumen::PlainLabel> MessageText, NameText;
};

class ClubLeagueZoneDividerProperties : public PrefabBehaviour {
 public:
  // Qualified because the member has the same name as its type.
  Lumen::Handle<Veltro::ActiveViewSelector> ActiveViewSelector;
  Lumen::Handle<Lumen::Label> PromotionDividerText, DemotionDividerText, SafeDividerText;
};

class ClubRegionComponentProperties : public PrefabBehaviour {
 public:
  // Starts at 0, so an item whose real id is 0 looks the same as one that was never given an id.
  std::int32_t Id = 0;
  Lumen::Handle<Lumen::Image> Content;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> Highlight;

  // Passes the flag straight to the highlight object: true shows it and false hides it. Highlight
  // must be bound before the call, since it is used without a check. Only this item changes, so
  // moving the selection from one region to another takes two calls: false on the old item and
  // true on the new one.
  void OnSelect(bool selected) { Highlight->SetActive(selected); }
};

class ClubSettingsMemberItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  std::int32_t Id = 0;
  // The name has two labels, so code that changes a player's name should set both to keep the
  // normal and highlighted forms the same.
  Lumen::Handle<Lumen::PlainLabel> PlayerName, PlayerHighlightName;
  Lumen::Handle<Lumen::Object> HighlightBackground;
  Lumen::Handle<Lumen::Button> MemberSelectButton;
};

class HallOfFameItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  Lumen::Handle<Lumen::Object> ClubLogo;
  // Rank and score use Label while the two names below use PlainLabel, so the setters for each
  // pair go through different types.
  Lumen::Handle<Lumen::Label> RankPlayerText, PlayerScoreText;
  Lumen::Handle<Lumen::PlainLabel> BestPlayerText, ClubNameText;
};

class MemberItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> PlayerIcon;
  Lumen::Handle<Lumen::Label> PlayerInfo;
  Lumen::Handle<Lumen::Button> InviteButton;
};

class ValidationErrorItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> MessageText, ReasonsText;
};

}  // namespace Veltro::Prefabs
