#pragma once

#include "app/clubs/ClubRows.h"
#include "app/clubs/home/ClubHomePresenter.h"
#include "app/clubs/home/ClubHomeProperties.h"

namespace Veltro {

// The clubs of the league, with a divider below each zone. The first one has a place above the list.
class LeagueTable : public Tracked {
 public:
  void Connect(const Lumen::Handle<ClubHomePresenter>& presenter,
               const Lumen::Handle<Prefabs::Views::ClubHomeProperties>& screen);

  void FindCurrentClub();  // the button's press
  void ScrollToOwn();

 private:
  void ShowPoints();
  void Show();
  void ShowOnlyOwnClub();
  void Fill(const ILeagueClubDecorator& club, const Prefabs::Views::LeagueClubProperties& row);
  bool IsOwn(const ILeagueClubDecorator& club) const;
  void AddDivider(ParticipantStatusTypes::PromotionStatusEnum zone);
  template <class Key>
  std::string Translate(Key key) const {
    return presenter_->Translator().Translate(key);
  }

  Lumen::Handle<ClubHomePresenter> presenter_;
  Lumen::Handle<Prefabs::Views::ClubHomeProperties> screen_;
  ClubRows<LeagueClubView, ILeagueClubDecorator> rows_;
  std::vector<Lumen::Handle<Lumen::Object>> dividers_;
};

}  // namespace Veltro
