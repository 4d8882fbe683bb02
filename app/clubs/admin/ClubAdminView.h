#pragma once

#include "app/clubs/ClubRows.h"
#include "app/clubs/admin/ClubAdminPresenter.h"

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
  void SelectMember(const Row& row);
  void SetupAdminButtons();
  void OpenMemberProfile();
  bool IsOwn(const IClubMemberDecorator& member) const;
  std::optional<std::int32_t> SelectedMemberId() const;

  ClubRows<ClubMemberView, IClubMemberDecorator> rows_;
};

}  // namespace Veltro
