#pragma once

#include "app/clubs/ClubRows.h"
#include "app/clubs/home/ClubHomePresenter.h"
#include "app/clubs/home/ClubHomeProperties.h"

namespace Veltro {

// The members of the club, ranked in their own tournament. The first one has a place above the list.
class MemberList : public Tracked {
 public:
  void Connect(const Lumen::Handle<ClubHomePresenter>& presenter,
               const Lumen::Handle<Prefabs::Views::ClubHomeProperties>& screen);

  void FindCurrentPlayer();  // the button's press
  void ScrollToOwn();

 private:
  using Row = Lumen::Handle<ClubMemberView>;

  void Show();
  void ShowTopMember(const Ref<IClubMemberDecorator>& member);
  void AddJoiningSoon();
  void OnMemberClicked(const Row& row);
  void OpenMemberProfile(const Row& row);
  bool IsOwn(const IClubMemberDecorator& member) const;

  Lumen::Handle<ClubHomePresenter> presenter_;
  Lumen::Handle<Prefabs::Views::ClubHomeProperties> screen_;
  ClubRows<ClubMemberView, IClubMemberDecorator> rows_;
  Lumen::Handle<Lumen::Object> joiningSoon_;
};

// Moves a list so that the row is seen.
void ScrollTo(const Lumen::Handle<Lumen::ScrollView>& view, const Lumen::Object& row);

}  // namespace Veltro
