#pragma once

#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Asks what clubs to look for. The screen behind it reads that when it is entered again.
class ClubSearchPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Close;

  void ClosePopup() { Close.Fire(); }
  void ConfirmSearch(std::string_view clubName, const std::string& region);
};

class ClubSearchView final : public ViewBehaviour<ClubSearchPresenter, Prefabs::Views::ClubSearchProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnNameChanged(const std::string& name);
  void AllowConfirm();
  void Confirm();
};

// The text key of a country, which is known by its wire string: "REGION_NAME_NORWAY".
std::string RegionKey(std::string_view country);

}  // namespace Veltro
