#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Views {

class ClubSearchProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton, ConfirmButton;
  Lumen::Handle<Lumen::Label> ClubSearchTitle, ConfirmButtonText;
  Lumen::Handle<Lumen::InputField> ClubNameInputField;
  Lumen::Handle<Lumen::PlainLabel> ClubNamePlaceholder;
  Lumen::Handle<Lumen::Dropdown> CountryDropdown;
};

}  // namespace Veltro::Prefabs::Views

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
