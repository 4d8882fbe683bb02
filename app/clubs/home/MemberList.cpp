/*
 * Shows the club's members, with a fixed place for the leader while there are standings, and
 * handles presses on them. ClubInfoLoaded makes Show rebuild the list, so no row outlives an
 * update. The selection in rows_ decides whether a press chooses a member or opens the profile.
 * ScrollTo, at the end, also serves the league's list.
 */
#include "app/clubs/home/MemberList.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {
namespace {

// Below this number of members, the leader included, the list ends with the joining-soon item.
constexpr std::size_t MinUsers = 5;

}  // namespace

void MemberList::Connect(const Lumen::Handle<ClubHomePresenter>& presenter,
                         const Lumen::Handle<Prefabs::Views::ClubHomeProperties>& screen) {
  presenter_ = presenter;
  screen_ = screen;
  rows_.WithPrefab(screen->ContributionMemberListItem, &screen->ClubMemberContentTransform->Owner());
  presenter->ClubInfoLoaded.Add(this, &MemberList::Show);
}

bool MemberList::IsOwn(const IClubMemberDecorator& member) const {
  return presenter_->IsCurrentUser(member.ClubsUserProfile->ProfileInfo->UserId);
}

void MemberList::Show() {
  const bool hasStandings = presenter_->ShowRoundStandings();
  const bool hasPoints = presenter_->CurrentMemberHasPoints();
  // With standings, a member sees either the payouts button or the text about needed spins;
  // without them, neither.
  screen_->LeaderboardPayoutsButton->Owner().SetActive(hasStandings && hasPoints);
  screen_->SpinsNeededText->Owner().SetActive(hasStandings && !hasPoints);
  screen_->ClubAdminButton->Owner().SetActive(presenter_->ClubsModel()->IsPlayerAdmin());

  rows_.Clear();
  // This item isn't one of rows_, so clearing the rows leaves it behind.
  if (joiningSoon_) joiningSoon_->Destroy();
  const auto& members = presenter_->MembersItems;
  // Without standings nobody leads: the welcome takes the top place and all members go into the
  // list.
  const bool hasTop = hasStandings && !members.empty();
  screen_->TopMemberScroll->Owner().SetActive(hasTop);
  screen_->MembersWelcomeScroll->SetActive(!hasTop);
  if (hasTop) ShowTopMember(members.front());
  // With four members and standings, the first goes to the top and indices 1 to 3 become rows.
  // Without standings the rows start at 0.
  for (std::size_t i = hasTop ? 1 : 0; i < members.size(); ++i) {
    const Row row = rows_.Add(members[i]);
    row->ShowMember(hasStandings);
    row->ToggleHighlight(IsOwn(*members[i]));
    row->Pressed.Add(this, &MemberList::OnMemberClicked);
  }
  if (members.size() < MinUsers) AddJoiningSoon();
}

void MemberList::ShowTopMember(const Ref<IClubMemberDecorator>& member) {
  const Row row = screen_->TopMemberScroll->Owner().Get<ClubMemberView>();
  row->Initialize(member);
  // The top row is the same object at every Show. If the old listener stayed, a press after the
  // third update would open the profile three times.
  row->Pressed.Remove(this, &MemberList::OpenMemberProfile);
  row->Pressed.Add(this, &MemberList::OpenMemberProfile);
  row->ShowMember(true);
}

void MemberList::AddJoiningSoon() {
  joiningSoon_ = Lumen::Instantiate(screen_->ContributionJoiningSoonMemberListItem,
                                    &screen_->ClubMemberContentTransform->Owner());
  joiningSoon_->Get<Prefabs::Views::ClubJoiningSoonMemberProperties>()->MessageText->SetText(
      presenter_->Translator().Translate(TranslationKeys::VIEW_CLUB_HOME_MEMBERS_SOON));
}

// The first press on somebody else chooses, the second one opens the profile.
void MemberList::OnMemberClicked(const Row& row) {
  // The own row skips the choosing step and opens at once.
  if (IsOwn(*row->Decorator) || row == rows_.Selected()) return OpenMemberProfile(row);
  rows_.Select(row);
}

void MemberList::OpenMemberProfile(const Row& row) {
  presenter_->TriggerOpenPlayerProfile({IsOwn(*row->Decorator), row->Decorator->ClubsUserProfile});
}

void MemberList::FindCurrentPlayer() {
  presenter_->SendLeaderboardFindMeAnalyticsEvent();
  ScrollToOwn();
}

// The leader has no row while there are standings, so nothing moves when that is the current
// player.
void MemberList::ScrollToOwn() {
  const Row own = rows_.Find([this](const IClubMemberDecorator& member) { return IsOwn(member); });
  if (own) ScrollTo(screen_->LeaderboardScrollRect, own->Owner());
}

void ScrollTo(const Lumen::Handle<Lumen::ScrollView>& view, const Lumen::Object& row) {
  // Siblings are counted from 0, so this is the index of the last child. All children count,
  // dividers included.
  const auto last = static_cast<float>(row.Parent()->ChildCount() - 1);
  // A lone child gives last = 0 and place 0, which avoids a division by zero.
  const float place = last > 0 ? static_cast<float>(row.Transform().SiblingIndex()) / last : 0;
  // The view's scale is turned round: the first child gives 1 and the last gives 0. Index 3 of 11
  // children gives 3 / 10 = 0.3 and a position of 0.7.
  view->SetVerticalPosition(1 - std::clamp(place, 0.f, 1.f));
}

}  // namespace Veltro
