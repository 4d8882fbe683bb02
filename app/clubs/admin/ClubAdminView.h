/*
 * Declares the admin screen in two halves: the handles to the objects of its prefab, and the view
 * that fills them from ClubAdminPresenter. The view keeps no list of its own besides the rows,
 * which also hold the selection.
 */
#pragma once

#include "app/clubs/ClubRows.h"
#include "app/clubs/admin/ClubAdminPresenter.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Views {

// Each handle is named again in the DESCRIBE list in ClubAdminView.cpp, so one that is added or
// renamed here has to change there too.
class ClubAdminProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LobbyButton, BackToClubHomeButton, MakeAdminButton, DemoteUserButton,
      EditClubButton, RemoveFromClubButton, ViewPlayerProfile;
  Lumen::Handle<Lumen::RectTransform> MembersContentTransform;
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  Lumen::Handle<Lumen::PlainLabel> PlayerName;
  // The template that rows_ copies for each member; the copies go under MembersContentTransform.
  Lumen::Handle<Lumen::Object> MemberListItemGameObject;
  Lumen::Handle<Lumen::Label> AdminMembersTab, AdminMembersSelectedTab, AdminViewProfileButtonText,
      AdminMakeAdminButtonText, AdminDemoteUserButtonText, AdminRemoveFromClubButtonText,
      AdminEditClubButtonText, BackButtonText;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// The members, and beside them the chosen one with what can be done.
class ClubAdminView final : public ViewBehaviour<ClubAdminPresenter, Prefabs::Views::ClubAdminProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  using Row = Lumen::Handle<ClubMemberView>;

  std::vector<Lumen::Handle<Lumen::Button>> Buttons() const;
  void OnUIEnabledChanged(bool enabled);
  void WriteTexts();

  void ShowMembers();
  void OnMemberClicked(const Row& row);
  // An empty row means that nobody is chosen.
  void SelectMember(const Row& row);
  void SetupAdminButtons();
  void OpenMemberProfile();
  bool IsOwn(const IClubMemberDecorator& member) const;
  // The member id, which the club's requests take, and not the user id that IsOwn compares.
  std::optional<std::int32_t> SelectedMemberId() const;

  ClubRows<ClubMemberView, IClubMemberDecorator> rows_;
};

}  // namespace Veltro
