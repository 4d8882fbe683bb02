/*
 * Fills the screen that offers joining or founding a club, and wires its buttons. Both choice
 * buttons go through SelectJoin, which moves the highlight and tells the presenter, and the
 * continue button then acts on what the presenter remembers.
 */
#include "app/clubs/join/ClubPath.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

// The fields are listed by their exact names, so one that is renamed in the header has to be
// renamed here too.
DESCRIBE(Prefabs::Views::ClubChooseYourPathProperties, (PrefabBehaviour),
         (TitleText1, TitleText2, JoinText, JoinDescriptionText, OrText, CreateText, CreateDescriptionText,
          ContinueText, JoinSelected, CreateSelected, BackLobbyButton, JoinButton, CreateButton,
          ContinueButton, ContinueAnimator))
DESCRIBE(ClubChooseYourPathPresenter, (PresenterBehaviour), (BackToLobby, ShowJoinClub, CreateClub))
DESCRIBE(ClubChooseYourPathView, (ClubChooseYourPathView::Base), ())

namespace {

// SizeTag(50) gives <size="50">. The tags are passed as arguments to the translation, so each text
// decides where its sizes change.
std::string SizeTag(int size) { return Format("<size=\"{0}\">", size); }

}  // namespace

void ClubChooseYourPathView::Initialize() {
  using enum TranslationKeys;
  const auto screen = Prefab();
  screen->TitleText1->SetText(Translate(CLUBS_CHOOSE_PATH_TITLE1));
  screen->TitleText2->SetText(Translate(CLUBS_CHOOSE_PATH_TITLE2));
  screen->JoinText->SetText(Translate(CLUBS_CHOOSE_PATH_JOIN, SizeTag(100), SizeTag(50), SizeTag(80)));
  screen->JoinDescriptionText->SetText(Translate(CLUBS_CHOOSE_PATH_JOIN_DESCRIPTION));
  screen->OrText->SetText(Translate(CLUBS_CHOOSE_PATH_OR));
  screen->CreateText->SetText(Translate(CLUBS_CHOOSE_PATH_CREATE, SizeTag(50), SizeTag(120), SizeTag(50)));
  screen->CreateDescriptionText->SetText(Translate(CLUBS_CHOOSE_PATH_CREATE_DESCRIPTION));
  screen->ContinueText->SetText(Translate(CLUBS_CHOOSE_PATH_CONTINUE));
  // Joining is preselected. This also overwrites the presenter's own starting value, which is
  // false, so that highlight and choice agree before the first tap. The presenter must be
  // reachable by now.
  SelectJoin(true);
}

void ClubChooseYourPathView::OnEnterState() {
  const auto presenter = Presenter();
  Prefab()->ContinueAnimator->SetFlag("Open", true);
  Prefab()->JoinButton->Clicked.Add(Entered(), [this] { SelectJoin(true); });
  Prefab()->CreateButton->Clicked.Add(Entered(), [this] { SelectJoin(false); });
  Prefab()->ContinueButton->Clicked.Add(Entered(), presenter.Get(),
                                        &ClubChooseYourPathPresenter::TriggerContinue);
  Prefab()->BackLobbyButton->Clicked.Add(Entered(), presenter.Get(), &ClubChooseYourPathPresenter::GoToLobby);
}

void ClubChooseYourPathView::SelectJoin(bool isJoin) {
  // Exactly one of the two marks is shown, and the presenter gets the same value. Changing one
  // without the other would let continue lead somewhere that the screen does not show.
  Prefab()->JoinSelected->SetActive(isJoin);
  Prefab()->CreateSelected->SetActive(!isJoin);
  Presenter()->JoinSelected(isJoin);
}

}  // namespace Veltro
