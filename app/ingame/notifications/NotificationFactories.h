/*
 * Declares the factories that turn notifications into cards, one for other players' wins, one for
 * whether a bet qualifies, and one for everything else. A caller picks the factory, and the type
 * of the notification picks the Build() overload. The factories keep only their templates and
 * helpers, so each call depends on its arguments alone and adds at most one card to the column.
 * The caller must expect an empty handle.
 */
#pragma once

#include "app/ingame/notifications/GameNotifications.h"
#include "app/ingame/notifications/NotificationProperties.h"
#include "app/ingame/notifications/NotificationsPresenter.h"
#include "app/popups/Notifications.h"
#include "games/assets/Libraries.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

// Makes the cards of notifications, each below the given object. A notification without a template has none.
class NotificationFactory {
 public:
  using Card = Lumen::Handle<Prefabs::Components::Notifications::NotificationProperties>;
  using Column = Lumen::Handle<Lumen::Object>;

 protected:
  using Key = TranslationKeys;

  // Protected, so only the derived factories can be made. The base has no virtual Build(), so a
  // caller needs the concrete factory.
  explicit NotificationFactory(const ITranslator& translator) : translator_(&translator) {}

  template <class... Arguments>
  void Write(const Lumen::Handle<Lumen::Label>& label, Key key, const Arguments&... arguments) const;

  // Not owned, only pointed to. The translator must outlive the factory.
  const ITranslator* translator_;
};

// Other players' jackpots.
class WinNotificationFactory final : public NotificationFactory {
 public:
  WinNotificationFactory(Ref<Types::Jackpot> assets, const ITranslator& translator,
                         Lumen::Handle<Notifications::NotificationsPresenter> presenter)
      : NotificationFactory(translator), assets_(std::move(assets)), presenter_(std::move(presenter)) {}

  // Throws for a jackpot type that it doesn't know, unless the game is linked, in which case the
  // type isn't looked at.
  Card Build(const JackpotWinNotification& notification, const Column& column) const;

 private:
  // Only declared here, since the texts of a card are of no concern to callers.
  struct Texts;

  // Does the writing for the public Build(), which has chosen the card type, the template and the
  // texts. The card type must be named at the call, as no argument tells it.
  template <class Properties>
  Card Build(const JackpotWinNotification& notification, const Ref<Lumen::Template>& original,
             const Texts& texts, const Column& column) const;

  Ref<Types::Jackpot> assets_;
  // Needed while a card is written, to translate the label and images that belong to the artwork.
  Lumen::Handle<Notifications::NotificationsPresenter> presenter_;
};

// Whether the bet reaches the game's jackpot.
class QualifyingNotificationFactory final : public NotificationFactory {
 public:
  QualifyingNotificationFactory(Ref<Types::Jackpot> qualifyingAssets, Ref<Types::Jackpot> nonQualifyingAssets,
                                const ITranslator& translator)
      : NotificationFactory(translator),
        qualifyingAssets_(std::move(qualifyingAssets)),
        nonQualifyingAssets_(std::move(nonQualifyingAssets)) {}

  // None for jackpots that the game shows itself.
  Card Build(const JackpotQualifyingNotification& notification, const Column& column) const;

 private:
  using Scalable = Prefabs::Components::Notifications::ScalableQualifyingNotificationProperties;

  // Shared by the single and multi-tier cards, so that the multiplier looks and behaves the same
  // on both.
  void ShowMultiplier(const JackpotQualifyingNotification& notification, const Scalable& scalable) const;

  // The second library serves only single jackpots that the bet doesn't reach. Multi-tier cards
  // always come from the first.
  Ref<Types::Jackpot> qualifyingAssets_, nonQualifyingAssets_;
};

// Gathers the cards that need nothing but a template and some texts. To add one, write another
// overload and take its template from the library.
class MiscNotificationFactory final : public NotificationFactory {
 public:
  MiscNotificationFactory(Ref<NotificationsLibrary> assets, const ITranslator& translator)
      : NotificationFactory(translator), assets_(std::move(assets)) {}

  Card Build(const JackpotDisabledNotification& notification, const Column& column) const;
  Card Build(const JackpotScalableNotification& notification, const Column& column) const;
  Card Build(const CoinsAwardedNotification& notification, const Column& column) const;
  Card Build(const LoyaltyPointsAwardedNotification& notification, const Column& column) const;
  Card Build(const LevelUpNotification& notification, const Column& column) const;
  Card Build(const ClubMemberOvertakeNotification& notification, const Column& column) const;
  Card Build(const ClubOvertakeNotification& notification, const Column& column) const;
  Card Build(const MissionRewardNotification& notification, const Column& column) const;
  // The one card here that also draws a club's logo, for which the notification brings its own
  // library.
  Card Build(const InitialLeaguePointsNotification& notification, const Column& column) const;

 private:
  Ref<NotificationsLibrary> assets_;
};

}  // namespace Veltro
