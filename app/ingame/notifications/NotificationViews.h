#pragma once

#include "app/ingame/notifications/NotificationFactories.h"
#include "framework/mvp/ViewBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::Notifications {

// Columns of notification cards.
class NotificationsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> PriorityQueue, RegularQueue;
};

}  // namespace Veltro::Prefabs::Components::Notifications

namespace Veltro::Prefabs::Components::Notifications::Views {

class LobbyNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<Types::Jackpot> WinLibrary;
};

class GameCentreNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
  Ref<Types::Jackpot> QualifyingLibrary, NonQualifyingLibrary, WinLibrary;
};

class GameLeftNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
};

class GameRightNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
};

}  // namespace Veltro::Prefabs::Components::Notifications::Views

namespace Veltro {

// An area of the screen that shows notifications as cards, in two columns, while its state is entered and
// notifications are switched on. What closes a card is up to its template.
template <class TPresenterBehaviour, class TPrefabBehaviour>
class NotificationsView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = NotificationsView;

  void OnEnterState() override {
    for (const auto& subscribe : subscriptions_) subscribe();
    this->Presenter()->Disabled.Add(this->Entered(), this, &NotificationsView::Clear);
  }
  void OnExitState() override { Clear(); }

 protected:
  using Column = Lumen::Handle<Lumen::RectTransform>;
  enum class Others { Go, Stay };

  // Asks for notifications of that class, whose cards the factory makes. A new card has the column for
  // itself, unless the others stay.
  template <class T, class Factory>
  void Show(const Factory& factory, const Column& column, Others others = Others::Go) {
    const auto show = [factory, column, others](const T& notification) {
      if (others == Others::Go) Empty(column);
      factory.Build(notification, &column->Owner());
    };
    subscriptions_.push_back(
        [this, show] { this->Presenter()->Subscribe(Listener<const T&>(this->Entered(), show)); });
  }

 private:
  static void Empty(const Column& column) {
    for (const auto& card : column->Owner().Children()) card->Destroy();
  }
  void Clear() {
    Empty(this->Prefab()->PriorityQueue);
    Empty(this->Prefab()->RegularQueue);
  }

  std::vector<std::function<void()>> subscriptions_;  // made anew at each entry

  BOOST_DESCRIBE_CLASS(NotificationsView, (Bound), (), (), ())
};

// Other players' wins.
class LobbyNotificationsView final
    : public NotificationsView<Notifications::NotificationsPresenter,
                               Prefabs::Components::Notifications::Views::LobbyNotificationsProperties>,
      public IStateComponentWithStartState {
 public:
  void Initialize() override;
  void OnStartState() override { Presenter()->DispatchPending(); }
};

// The game's jackpot, and missions. Other players' wins aren't shown during a game.
class GameCentreNotificationsView final
    : public NotificationsView<Notifications::NotificationsPresenter,
                               Prefabs::Components::Notifications::Views::GameCentreNotificationsProperties>,
      public IStateComponentWithStartState {
 public:
  void Initialize() override;
  void OnStartState() override { Presenter()->DispatchPending(); }
};

// Coins and points that the player was given.
class GameLeftNotificationsView final
    : public NotificationsView<Framework::Notifications::NotificationsPresenter,
                               Prefabs::Components::Notifications::Views::GameLeftNotificationsProperties> {
 public:
  void Initialize() override;
};

// New levels.
class GameRightNotificationsView final
    : public NotificationsView<Framework::Notifications::NotificationsPresenter,
                               Prefabs::Components::Notifications::Views::GameRightNotificationsProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
