/*
 * Shows the club's members as rows and, beside them, the chosen one with the buttons that the
 * viewer may use on her. Initialize starts the first read; each ClubMembersUpdated then leads to
 * ShowMembers, which rebuilds the rows, picks a selection and enables the UI. Presses go to the
 * presenter with the member selected at that moment. What the side panel and the role buttons show
 * follows from rows_.Selected(), so the selection changes through SelectMember, which refreshes
 * them too.
 */
#include "app/clubs/admin/ClubAdminView.h"

#include "app/accounts/screens/HelpButton.h"
#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubAdminProperties, (PrefabBehaviour),
         (LobbyButton, BackToClubHomeButton, MakeAdminButton, DemoteUserButton, EditClubButton,
          RemoveFromClubButton, ViewPlayerProfile, MembersContentTransform, PlayerIcon, PlayerName,
          MemberListItemGameObject, AdminMembersTab, AdminMembersSelectedTab, AdminViewProfileButtonText,
          AdminMakeAdminButtonText, AdminDemoteUserButtonText, AdminRemoveFromClubButtonText,
          AdminEditClubButtonText, BackButtonText))
DESCRIBE(ClubAdminView, (ClubAdminView::Base), ())

void ClubAdminView::Initialize() {
  const auto screen = Prefab();
  // There is nobody to show until the first list arrives; SelectMember brings the icon back.
  screen->PlayerIcon->Owner().SetActive(false);
  OnUIEnabledChanged(false);
  rows_.WithPrefab(screen->MemberListItemGameObject, &screen->MembersContentTransform->Owner());
  // Both listeners come before GetClubMembers, which disables the UI at once and may be answered
  // at once; added later, they could miss either.
  Presenter()->UIEnabled().OnChange.Add(this, &ClubAdminView::OnUIEnabledChanged);
  Presenter()->ClubMembersUpdated.Add(this, &ClubAdminView::ShowMembers);
  Presenter()->GetClubMembers();
}

void ClubAdminView::OnEnterState() {
  const auto screen = Prefab();
  auto* const presenter = Presenter().Get();
  screen->LobbyButton->Clicked.Add(Entered(), presenter, &ClubAdminPresenter::GoBackToLobby);
  screen->BackToClubHomeButton->Clicked.Add(Entered(), presenter, &ClubAdminPresenter::GoBackToClubHome);
  screen->EditClubButton->Clicked.Add(Entered(), presenter, &ClubAdminPresenter::GoBackToEditClub);
  // The id is looked up when the button is pressed and not here, so it follows the selection.
  screen->MakeAdminButton->Clicked.Add(Entered(),
                                       [this] { Presenter()->UpdateRole(Roles::ADMIN, SelectedMemberId()); });
  screen->DemoteUserButton->Clicked.Add(
      Entered(), [this] { Presenter()->UpdateRole(Roles::MEMBER, SelectedMemberId()); });
  screen->RemoveFromClubButton->Clicked.Add(Entered(),
                                            [this] { Presenter()->RemoveMember(SelectedMemberId()); });
  screen->ViewPlayerProfile->Clicked.Add(Entered(), this, &ClubAdminView::OpenMemberProfile);
  WriteTexts();
  HelpButtonPresenter::UpdateOpeningTab.Raise(TranslationKeys::POPUP_TUTORIAL_TAB_INTRODUCTION);
  HelpButtonPresenter::UpdateLocation.Raise(HelpButtonLocation::ClubAdmin);
}

std::vector<Lumen::Handle<Lumen::Button>> ClubAdminView::Buttons() const {
  const auto screen = Prefab();
  return {screen->LobbyButton,      screen->BackToClubHomeButton, screen->MakeAdminButton,
          screen->DemoteUserButton, screen->RemoveFromClubButton, screen->EditClubButton,
          screen->ViewPlayerProfile};
}

// Covers the ways back as well as the actions, so while a read runs the player can't leave by
// these buttons either.
void ClubAdminView::OnUIEnabledChanged(bool enabled) {
  for (const auto& button : Buttons()) button->SetInteractable(enabled);
}

void ClubAdminView::WriteTexts() {
  using enum TranslationKeys;
  const auto screen = Prefab();
  const std::pair<Lumen::Handle<Lumen::Label>, TranslationKeys> texts[] = {
      {screen->BackButtonText, JOIN_CLUB_BACK_BUTTON},
      {screen->AdminMembersTab, ADMIN_CLUB_MEMBERS_TAB},
      {screen->AdminMembersSelectedTab, ADMIN_CLUB_MEMBERS_TAB},
      {screen->AdminViewProfileButtonText, ADMIN_CLUB_VIEW_PROFILE_BUTTON},
      {screen->AdminMakeAdminButtonText, ADMIN_CLUB_MAKE_ADMIN_BUTTON},
      {screen->AdminDemoteUserButtonText, ADMIN_CLUB_DEMOTE_ADMIN_BUTTON},
      {screen->AdminRemoveFromClubButtonText, ADMIN_CLUB_REMOVE_FROM_CLUB_BUTTON},
      {screen->AdminEditClubButtonText, ADMIN_CLUB_EDIT_CLUB_BUTTON}};
  for (const auto& [label, key] : texts) label->SetText(Translate(key));
}

// ---- The members

bool ClubAdminView::IsOwn(const IClubMemberDecorator& member) const {
  // Compares user ids, while the actions on a member take the member id from SelectedMemberId.
  // ProfileInfo has to be there.
  return Presenter()->IsCurrentUser(member.ClubsUserProfile->ProfileInfo->UserId);
}

// Say rows 7, 9 and 12 are shown with 9 chosen. If a new list comes while the UI is enabled, 9 is
// chosen again, wherever it now stands. If 9 is missing from it, or the UI was disabled for the
// read, the choice falls on the first row.
void ClubAdminView::ShowMembers() {
  // A list that arrives while the buttons live keeps the choice, or the next press would hit somebody else.
  const bool keepsChoice = Presenter()->UIEnabled().Value() && rows_.Selected();
  // Taken before Clear, which empties the rows that the selection belongs to. The profile is kept
  // and not the row, as the row for the same user will be a new one.
  const auto chosen = keepsChoice ? rows_.Selected()->Decorator->ClubsUserProfile->ProfileInfo : nullptr;
  rows_.Clear();
  for (const auto& member : Presenter()->MembersItems) {
    const Row row = rows_.Add(member);
    row->ShowMember(Presenter()->ShowRoundStandings());
    row->ToggleHighlight(IsOwn(*member));
    row->Pressed.Add(this, &ClubAdminView::OnMemberClicked);
  }
  // Without a former choice this matches no row, and the first one is taken below.
  Row selected = rows_.Find([&](const IClubMemberDecorator& member) {
    return chosen && member.ClubsUserProfile->ProfileInfo->UserId == chosen->UserId;
  });
  if (!selected && !rows_.IsEmpty()) selected = rows_.All().front();
  // With an empty list this passes an empty row, which clears the panel and hides the role
  // buttons.
  SelectMember(selected);
  // Last, so that no press gets through before rows, selection and role buttons belong to the same
  // list.
  Presenter()->EnableUI();
}

// The first press chooses, the second one opens the profile.
void ClubAdminView::OnMemberClicked(const Row& row) {
  if (row == rows_.Selected()) return OpenMemberProfile();
  SelectMember(row);
}

// Accepts an empty row: the icon is hidden, the name blanked, and no role button is left.
void ClubAdminView::SelectMember(const Row& row) {
  const auto screen = Prefab();
  rows_.Select(row);
  screen->PlayerIcon->Owner().SetActive(static_cast<bool>(row));
  screen->PlayerIcon->SetTexture(row ? row->Decorator->PlayerAvatar.Value() : nullptr);
  screen->PlayerName->SetText(row ? row->Decorator->PlayerName() : "");
  SetupAdminButtons();
}

// An owner or admin can promote or remove a plain member, but can only demote an admin, who must
// become a member before she can be removed. For an owner's row, the viewer's own row and a viewer
// who is a plain member, all three buttons are hidden.
void ClubAdminView::SetupAdminButtons() {
  const auto viewer = Presenter()->CurrentPlayerRole();
  const Row row = rows_.Selected();
  const auto member = row ? row->Decorator->ClubsUserProfile->UserInClub : nullptr;
  // The test for a value comes first because an empty role also differs from MEMBER, and would
  // otherwise let someone outside the club manage it.
  const bool canManage = viewer && viewer != Roles::MEMBER && member && !IsOwn(*row->Decorator);
  const bool isAdmin = canManage && member->Role == Roles::ADMIN;
  const bool isMember = canManage && member->Role == Roles::MEMBER;
  Prefab()->MakeAdminButton->Owner().SetActive(isMember);
  Prefab()->DemoteUserButton->Owner().SetActive(isAdmin);
  Prefab()->RemoveFromClubButton->Owner().SetActive(isMember);
}

// Empty when nothing is selected or the profile has no club entry. UpdateRole ignores such an id;
// a removal with it ends in RemoveUserFromClubPresenter's failure.
std::optional<std::int32_t> ClubAdminView::SelectedMemberId() const {
  const Row row = rows_.Selected();
  const auto member = row ? row->Decorator->ClubsUserProfile->UserInClub : nullptr;
  return member ? member->MemberId : std::nullopt;
}

void ClubAdminView::OpenMemberProfile() {
  const Row row = rows_.Selected();
  if (row) Presenter()->TriggerOpenPlayerProfile({IsOwn(*row->Decorator), row->Decorator->ClubsUserProfile});
}

}  // namespace Veltro
