/*
 * Turns notifications into cards on the screen. Each Build() picks a template from its library and
 * hands it to MakeCard() together with a function that fills in the texts and images. MakeCard()
 * makes the copy below the column, lets the function write it, and returns the card, or an empty
 * handle if there is no template. Texts go through Write(), which asks the translator for them.
 */
#include "app/ingame/notifications/NotificationFactories.h"

#include "app/clubs/rows/ClubLogo.h"
#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "base/TypeName.h"
#include "bridges/social/FacebookUserUtility.h"
#include "core/log/Log.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/text/KeepWords.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/assets/TextureLibraries.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {

namespace {

namespace Cards = Prefabs::Components::Notifications;

// The limit given to GetDisplayName() for the winner's name in the heading.
constexpr std::int32_t LongestPlayerName = 20;

// A copy of the template, written by the given function, or nothing at all.
template <class Properties, class Function>
NotificationFactory::Card MakeCard(const Ref<Lumen::Template>& original,
                                   const NotificationFactory::Column& column, const Function& write) {
  // A missing template costs only this card: it is logged and the caller gets an empty handle,
  // which it must be ready for.
  if (!original) {
    Log::Warn("Notifications", "There is no template for {0}", TypeName<Properties>());
    return {};
  }
  // The copy is below the column from here on, before anything is written on it. The template must
  // carry the given Properties component.
  const auto instance = Lumen::Instantiate(original, column);
  const auto card = instance->Get<Properties>();
  try {
    write(*card);
  } catch (...) {
    // Without this, a card that failed halfway would stay in the column with the template's
    // placeholder contents, and no one would hold a handle to remove it.
    instance->Destroy();
    throw;
  }
  return card;
}

// Games that are newer than the app's texts have only the backend's.
std::string NameOf(const IGameConfiguration& game, const ITranslator& translator) {
  // The translation goes first and the backend's display name is only the fallback. Each fallback
  // logs a warning, so call this only when the name is shown.
  if (const Text name = translator.TryTranslate(game.LocalisedDisplayName)) return *name;
  Log::Warn("Notifications",
            "Game name translation key not configured on server, defaulting to display name");
  return game.DisplayName.value_or("");
}

// Of a tier that the list doesn't know, the template has its own look.
void ShowOnly(const std::vector<Lumen::Handle<Lumen::Object>>& tiers, std::int32_t position) {
  // Returning early leaves every tier as the template has it. Otherwise exactly one ends up
  // active: of four tiers, position 2 shows the third and hides the rest.
  if (position < 0 || position >= std::ssize(tiers)) return;
  for (std::int32_t i = 0; i < std::ssize(tiers); ++i)
    tiers[static_cast<std::size_t>(i)]->SetActive(i == position);
}

// The last ones of a list are reached first.
void ShowReached(const std::vector<Lumen::Handle<ImageOverrider>>& tiers, std::int32_t reached) {
  // Counts down the tiers not yet reached, which stand at the front. With four tiers and one
  // reached, missing is 3, so the first three are overridden and the last keeps its default. If
  // more are reached than the list has, the count is negative and none is overridden.
  auto missing = std::ssize(tiers) - reached;
  for (const auto& tier : tiers) tier->OverrideDefault(missing-- > 0);
}

// The first of the game's bets that reaches the jackpot, or else the last.
std::int64_t LowestQualifyingBet(const IJackpotGameDecorator& jackpot, const IGameConfiguration& game) {
  std::int64_t bet = 0;
  // Without denominations, or with an empty list of them, the result is 0.
  if (!game.CoinDenominations) return bet;
  for (const auto& coin : *game.CoinDenominations) {
    // The amount is widened first, so that the product is computed in 64 bits. With coins of 1, 5
    // and 10 and a multiplier of 30 the bets are 30, 150 and 300. If the jackpot starts at 150,
    // the loop stops there, and if no bet reaches it, 300 is left. The result is the lowest such
    // bet only if the coins are listed in ascending order.
    bet = std::int64_t{coin->Amount} * game.BetMultiplier.value_or(1);
    if (jackpot.HasQualifyingJackpots(bet)) break;
  }
  return bet;
}

}  // namespace

// Defined here and not in the header, so only factories implemented in this source file can use
// it. Key::NOT_LOCALISED serves for names and numbers that are passed in as they are.
template <class... Arguments>
void NotificationFactory::Write(const Lumen::Handle<Lumen::Label>& label, Key key,
                                const Arguments&... arguments) const {
  label->SetText(translator_->Translate(key, arguments...));
}

// ---- Other players' jackpots

struct WinNotificationFactory::Texts {
  // Heading and button are needed by all the cards. Subheading and Tier may be left out, but a
  // card type that has a Tier label must come with a Tier text, since it is read without a check.
  Key Heading, Button;
  std::optional<Key> Subheading = {}, Tier = {};
};

NotificationFactory::Card WinNotificationFactory::Build(const JackpotWinNotification& notification,
                                                        const Column& column) const {
  using enum TranslationKeys;
  const LinkType link = notification.Game->LinkType;
  // A linked game gets the card of its link whatever type the jackpot has, so this must come
  // before the switch.
  if (link != LinkType::None) {
    return Build<Cards::TarnwickWinNotificationProperties>(
        notification, assets_->GetLinkedJackpot(link),
        {.Heading = WIN_NOTIFICATION_BUILD_TARNWICK_HEADING,
         .Button = WIN_NOTIFICATION_BUILD_TARNWICK_BUTTON,
         .Subheading = WIN_NOTIFICATION_BUILD_TARNWICK_SUBHEADING},
        column);
  }
  const JackpotTemplateType type = notification.WinInfo.Type;
  switch (type) {
    case JackpotTemplateType::Single:
      // Super is a way to display a single jackpot, not a type of its own, so it is told apart
      // within this case. Its card gets no subheading, and the game's name is then not looked up
      // either.
      if (notification.WinInfo.DisplayType == JackpotDisplayType::Super) {
        return Build<Cards::WinNotificationProperties>(notification, assets_->Super,
                                                       {.Heading = WIN_NOTIFICATION_SUPER_HEADING,
                                                        .Button = WIN_NOTIFICATION_SUPER_BUTTON,
                                                        .Tier = WIN_NOTIFICATION_SUPER_TIER},
                                                       column);
      }
      return Build<Cards::WinNotificationProperties>(notification, assets_->Single,
                                                     {.Heading = WIN_NOTIFICATION_SINGLE_HEADING,
                                                      .Button = WIN_NOTIFICATION_SINGLE_BUTTON,
                                                      .Subheading = WIN_NOTIFICATION_SINGLE_SUBHEADING,
                                                      .Tier = WIN_NOTIFICATION_SINGLE_TIER},
                                                     column);
    case JackpotTemplateType::MultiTier:
      return Build<Cards::MultiTierWinNotificationProperties>(
          notification, assets_->MultiTier,
          {.Heading = WIN_NOTIFICATION_MULTITIER_HEADING,
           .Button = WIN_NOTIFICATION_MULTITIER_BUTTON,
           .Subheading = WIN_NOTIFICATION_MULTITIER_SUBHEADING},
          column);
    case JackpotTemplateType::Sap:
    case JackpotTemplateType::Wap:
      // Both types share the card and its texts, and only the template differs.
      return Build<Cards::WapWinNotificationProperties>(
          notification, type == JackpotTemplateType::Sap ? assets_->SAP : assets_->WAP,
          {.Heading = WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_HEADING,
           .Button = WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_BUTTON,
           .Subheading = WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_SUBHEADING},
          column);
    default:
      // A new template type must be given a case above, or announcing a win of it throws instead
      // of yielding an empty handle.
      throw Exception(Format("Unsupported JackpotTemplateType {0}", type));
  }
}

template <class Properties>
NotificationFactory::Card WinNotificationFactory::Build(const JackpotWinNotification& notification,
                                                        const Ref<Lumen::Template>& original,
                                                        const Texts& texts, const Column& column) const {
  // Fills in all kinds of win cards. What they have in common is written first, and then the parts
  // that only some card types have.
  return MakeCard<Properties>(original, column, [&](const Properties& card) {
    card.PlayerImage->SetTexture(notification.PlayerImage);
    presenter_->Translate(*card.JackpotLabel, false);
    // The name is put in capitals before it is fitted to the limit, so the limit applies to the
    // text as shown.
    Write(card.Heading, texts.Heading,
          FacebookUserUtility::GetDisplayName(InCapitals(notification.PlayerName().value_or("")),
                                              LongestPlayerName));
    if (texts.Subheading) Write(card.Subheading, *texts.Subheading, NameOf(*notification.Game, *translator_));
    Write(card.Win, Key::NOT_LOCALISED, GroupedText(notification.Win()));
    Write(card.ButtonText, texts.Button);

    const std::int32_t position = notification.WinningTier()->Position();
    // The compiler decides by the fields of the card type which of these steps exist. If a field
    // is renamed in the properties but not here, the step silently drops out and the build still
    // succeeds.
    if constexpr (requires { card.Tier; }) Write(card.Tier, *texts.Tier);
    if constexpr (requires { card.Borders; }) ShowOnly(card.Borders, position);
    if constexpr (requires { card.Tiers; }) {
      // Must come before the loop, which goes by which tiers are active.
      ShowOnly(card.Tiers, position);
      for (const auto& tier : card.Tiers) {
        const auto image = tier->template Get<Lumen::Image>();
        // Only visible tiers have their image translated, and a tier without an image is passed
        // over. For a position outside the list, that means whichever tiers the template has
        // active.
        if (image && tier->Active()) presenter_->Translate(*image, false);
      }
    }
  });
}

// ---- Whether the bet reaches the game's jackpot

NotificationFactory::Card QualifyingNotificationFactory::Build(
    const JackpotQualifyingNotification& notification, const Column& column) const {
  // The card refers to the decorator during the call only, so the notification must have one.
  const IJackpotGameDecorator& jackpot = *notification.Jackpot;
  // Asked before the multi-tier type, so a game with both kinds of jackpot gets the card of the
  // single one.
  if (jackpot.HasJackpotsOfType(JackpotTemplateType::Single)) {
    // Qualifying and non-qualifying cards come from separate libraries of the same shape, so the
    // choice between Super and Single below works for both.
    const Types::Jackpot& assets = notification.IsQualifying ? *qualifyingAssets_ : *nonQualifyingAssets_;
    const auto& original =
        jackpot.HasJackpotDisplaysOfType(JackpotDisplayType::Super) ? assets.Super : assets.Single;
    if (notification.IsQualifying) {
      // The two cards have different property types, which is why each has its own call. Only this
      // one has room for a multiplier.
      return MakeCard<Cards::QualifyingNotificationProperties>(original, column, [&](const auto& card) {
        Write(card.Message, Key::COMPONENT_NOTIFICATION_QUALIFYING_MESSAGE);
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
        ShowMultiplier(notification, *card.Scalable);
      });
    }
    return MakeCard<Cards::NonQualifyingNotificationProperties>(original, column, [&](const auto& card) {
      // Tells the player which bet would reach the jackpot, so the amount comes from the game's
      // bets and not from the current one.
      Write(card.Message, Key::COMPONENT_NOTIFICATION_NON_QUALIFYING_MESSAGE,
            GroupedText(LowestQualifyingBet(jackpot, *notification.Game)));
      Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
    });
  }
  // The remaining types get an empty handle without a warning, since having no card is normal for
  // them.
  if (!jackpot.HasJackpotsOfType(JackpotTemplateType::MultiTier)) return {};
  // There is one template for both outcomes here, taken from the qualifying library even if the
  // bet doesn't qualify. The difference shows in how many tiers are marked as reached.
  return MakeCard<Cards::MultiTierQualifyingNotificationProperties>(
      qualifyingAssets_->MultiTier, column, [&](const auto& card) {
        const std::int32_t reached = jackpot.GetQualifyingTiersCount(notification.TotalBet);
        Write(card.Heading, Key::COMPONENT_NOTIFICATION_QUALIFYING_MULTITIER_HEADING);
        // Icons and labels are separate lists in the same order, so both get the same count to
        // stay in step.
        ShowReached(card.TierIcons, reached);
        ShowReached(card.TierLabels, reached);
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
        ShowMultiplier(notification, *card.Scalable);
      });
}

void QualifyingNotificationFactory::ShowMultiplier(const JackpotQualifyingNotification& notification,
                                                   const Scalable& scalable) const {
  const IJackpotGameDecorator& jackpot = *notification.Jackpot;
  // Hides the whole group unless the bet qualifies and the jackpot scales with it.
  scalable.Container->SetActive(notification.IsQualifying && jackpot.IsScalable());
  // The texts are written even when the group is hidden, so the jackpot is asked for a multiplier
  // even if it isn't scalable. It goes by the line bet: a total of 1500 at a bet multiplier of 30
  // asks for 50.
  Write(scalable.Amount, Key::COMPONENT_NOTIFICATION_SCALABLE_AMOUNT,
        jackpot.GetScalableMultiplier(notification.LineBet()));
  Write(scalable.Title, Key::COMPONENT_NOTIFICATION_SCALABLE_TITLE);
  Write(scalable.Subtitle, Key::COMPONENT_NOTIFICATION_SCALABLE_SUBTITLE);
}

// ---- All others

NotificationFactory::Card MiscNotificationFactory::Build(const JackpotDisabledNotification&,
                                                         const Column& column) const {
  // Nothing from the notification is needed, as the message is the same for every game.
  return MakeCard<Cards::JackpotDisabledNotificationProperties>(
      assets_->JackpotDisabled(), column, [&](const auto& card) {
        Write(card.Message, Key::COMPONENT_NOTIFICATION_JACKPOT_DISABLE_MESSAGE);
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
      });
}

NotificationFactory::Card MiscNotificationFactory::Build(const JackpotScalableNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::ScalableNotificationProperties>(
      assets_->ScalableJackpot(), column, [&](const auto& card) {
        // Uses the same amount text as the multiplier on the qualifying card, but here the title
        // is a single combined one, and the line bet is already in the notification.
        Write(card.Amount, Key::COMPONENT_NOTIFICATION_SCALABLE_AMOUNT,
              notification.Jackpot->GetScalableMultiplier(notification.LineBet));
        Write(card.Title, Key::COMPONENT_NOTIFICATION_SCALABLE_COMBINED_TITLE);
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
      });
}

NotificationFactory::Card MiscNotificationFactory::Build(const CoinsAwardedNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::CoinsAwardedNotificationProperties>(
      assets_->CoinsAwarded(), column, [&](const auto& card) {
        Write(card.Congratulations, Key::COMPONENT_NOTIFICATION_CONGRATULATIONS);
        Write(card.Heading, Key::COMPONENT_NOTIFICATION_COINS_AWARDED);
        // The number is grouped first and then passed through unlocalised, as the translator has
        // no text of its own for it.
        Write(card.Amount, Key::NOT_LOCALISED, GroupedText(notification.CoinsAwarded));
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
      });
}

NotificationFactory::Card MiscNotificationFactory::Build(const LoyaltyPointsAwardedNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::LoyaltyPointsAwardedNotificationProperties>(
      assets_->LoyaltyPointsAwarded(), column, [&](const auto& card) {
        Write(card.Heading, Key::COMPONENT_NOTIFICATION_LOYALITY_POINTS_AWARED);
        // Points are written like coins, and only the heading and the template tell the two awards
        // apart.
        Write(card.Amount, Key::NOT_LOCALISED, GroupedText(notification.PointsAwarded));
        Write(card.ButtonText, Key::COMPONENT_NOTIFICATION_TAP_TO_CLOSE);
      });
}

NotificationFactory::Card MiscNotificationFactory::Build(const LevelUpNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::LevelUpNotificationProperties>(assets_->LevelUp(), column, [&](const auto& card) {
    // The level is an argument of the translated header, while the coins have a label of their
    // own. No button text is written on this card, so the template's own stays if it has one.
    Write(card.Message, Key::POPUP_LEVEL_UP_BONUS_HEADER, notification.Reward.Level);
    Write(card.Amount, Key::NOT_LOCALISED, GroupedText(notification.Reward.Coins));
  });
}

NotificationFactory::Card MiscNotificationFactory::Build(const ClubMemberOvertakeNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::ClubMemberOvertakeNotificationProperties>(
      assets_->ClubMemberOvertake(), column,
      [&](const auto& card) { Write(card.Message, Key::NOT_LOCALISED, notification.MemberName); });
}

NotificationFactory::Card MiscNotificationFactory::Build(const ClubOvertakeNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::ClubOvertakeNotificationProperties>(
      assets_->ClubOvertake(), column,
      [&](const auto& card) { Write(card.Message, Key::NOT_LOCALISED, notification.ClubName); });
}

NotificationFactory::Card MiscNotificationFactory::Build(const MissionRewardNotification& notification,
                                                         const Column& column) const {
  return MakeCard<Cards::MissionRewardNotificationProperties>(
      assets_->MissionReward(), column, [&](const auto& card) {
        // The points go into the translated sentence as a plain number, without grouping.
        Write(card.Message, Key::VIEW_CLUB_HOME_MISSIONS_COMPLETED_NOTIFICATION, notification.PointsAwarded);
      });
}

NotificationFactory::Card MiscNotificationFactory::Build(const InitialLeaguePointsNotification& notification,
                                                         const Column& column) const {
  // This template is fetched by name and not by a method of its own, so the string must match the
  // library's entry letter for letter.
  return MakeCard<Cards::InitialLeaguePointsNotificationProperties>(
      assets_->GetGameObject("initialleaguepointsrecieved"), column, [&](const auto& card) {
        Write(card.Message, Key::COMPONENT_INITIAL_LEAGUE_POINTS_NOTIFICATION);
        // The club and the logo library are dereferenced, so the notification must carry both.
        ShowClubLogo(*notification.Club, *notification.ClubLogoLibrary, nullptr, notification.DivisionIndex,
                     *card.ClubLogoProperties);
      });
}

}  // namespace Veltro
