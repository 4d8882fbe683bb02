/*
 * Puts pending notices before the player and passes on her answers. The check presenter chooses
 * between the notice screen and the way out. On the screen, the presenter takes one notice from
 * the model, and the view builds text, links, buttons and box from it. The buttons stay locked
 * until the text is read and the box, if any, is ticked. A press ends in SendResponse(), which
 * completes at once if there is nothing to answer, and otherwise waits for the model to take the
 * answer.
 */
#include "app/accounts/screens/PlayerNoticesScreen.h"

#include <algorithm>
#include <cmath>

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "backend/transport/IHttpRequestFactory.h"
#include "bridges/notices/HyperlinkUtil.h"
#include "core/log/Log.h"
#include "framework/errors/Error.h"
#include "lumen/assets/Template.h"
#include "lumen/device/App.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Scrollbar.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

using Template = PlayerNoticeTemplateType;
namespace CheckBox = Prefabs::Groups::PlayerNotices::CheckBoxGroupExtensions;

DESCRIBE(Prefabs::Popups::PlayerNotices::PlayerNoticesProperties, (PrefabBehaviour),
         (MinimumScrollThreshold, MaximumScrollThreshold, ScrollThreshold, BodyScrollRect, BodyLayoutElement,
          Header, Body, HyperlinkTextConfiguration, CheckBoxSource, ButtonSource, Canvas))
DESCRIBE(PlayerNoticesCheckPresenter, (PresenterBehaviour), (ShowPlayerNotices, Complete))
DESCRIBE(PlayerNoticesPresenter, (PresenterBehaviour), (Complete))
DESCRIBE(PlayerNoticesView, (PlayerNoticesView::Base), ())

namespace {

// These texts win over the label that comes with an action. An action whose key isn't listed, or
// is absent, shows its own label instead.
constexpr std::pair<std::string_view, const char*> ButtonTexts[] = {
    {"NOTICE_BUTTON_AGREE", "I AGREE TO THE TERMS OF SERVICE"},
    {"NOTICE_BUTTON_DISAGREE", "Disagree"},
    {"NOTICE_BUTTON_SUBMIT", "Submit"},
    {"NOTICE_BUTTON_OK", "Ok"}};

std::string LabelOf(const IActionList& action) {
  const auto text = std::ranges::find(ButtonTexts, action.LocaleKey.value_or(""),
                                      &std::pair<std::string_view, const char*>::first);
  return text == std::end(ButtonTexts) ? action.Label.value_or("") : text->second;
}

// What each notice offers. One that has nothing to answer can at least be closed.
std::vector<Ref<IActionList>> ButtonsOf(const IPlayerNotice& notice) {
  if (notice.TemplateType == Template::Plain || !notice.IsAnswerRequired()) {
    const auto close = MakeRef<ActionList>();
    close->Type = "";
    close->LocaleKey = "NOTICE_BUTTON_OK";
    return {close};
  }
  // Relies on IsAnswerRequired() to mean that there is a list with at least one action, since
  // front() on an empty one is undefined.
  const auto& actions = *notice.Details->Action;
  // Only the two-button template shows all its actions, even if there are three; the others show
  // the first.
  if (notice.TemplateType != Template::TwoButtons) return {actions.front()};
  return {actions.begin(), actions.end()};
}

}  // namespace

void PlayerNoticesCheckPresenter::OnStartState() {
  (Get<IPlayerNoticesModel>()->HasPendingNotices() ? ShowPlayerNotices : Complete).Fire();
}

void PlayerNoticesPresenter::Initialize() {
  const auto model = Get<IPlayerNoticesModel>();
  // The notice is fetched and kept before NoticeShown(), after which the model may let go of it.
  // The view reads it through CurrentNotice(), so this has to run before the view's Initialize().
  notice_ = model->NextNotice();
  model->NoticeShown(notice_);
}

void PlayerNoticesPresenter::SendResponse(const Text& actionType) {
  if (!notice_->IsAnswerRequired()) return Complete.Fire();
  const auto& actions = *notice_->Details->Action;
  const auto action = std::ranges::find(actions, actionType, [](const auto& each) { return each->Type; });
  // A type that none of the actions has counts as closing the notice: nothing is sent.
  if (action == actions.end()) return Complete.Fire();
  // The callback holds its own reference to the action, because the iterator is gone when the
  // model's reply arrives.
  Get<IPlayerNoticesModel>()
      ->SendAnswer(notice_, actionType)
      ->Then(this, [this, chosen = *action] { WhenAnswered(chosen); })
      ->Fail(this, [this](const Failure& why) {
        Log::Warn(this, "Failed to Send Player Notice Answer with error: {0}", why->what());
        // Complete isn't fired here; the player goes on through the error and the restart.
        ThrowErrorAndRestart(Error::ApplicationStart);
      });
}

void PlayerNoticesPresenter::WhenAnswered(const Ref<IActionList>& action) {
  // Reached only when the answer has been taken. The request isn't waited for, so Complete fires
  // whatever becomes of it, and an absent or empty address sends none.
  if (const std::string url = action->CallToAction.value_or(""); !url.empty()) {
    GetVeltroContext()->RestRequestFactory()->Create<>(url)->Execute()->Fail(
        [](const Failure&) {});  // it was a favour to the house
  }
  Complete.Fire();
}

void PlayerNoticesView::Initialize() {
  const IPlayerNotice& notice = *Presenter()->CurrentNotice();
  const auto prefab = Prefab();
  const ButtonGroup& source = prefab->ButtonSource;
  const auto actions = ButtonsOf(notice);
  // The design has a single button. It serves the first action, and each further action gets a
  // copy beside it.
  AddButton(source, actions.front());
  for (std::size_t i = 1; i < actions.size(); ++i) {
    const auto copy = Lumen::Instantiate(&source.Button->Owner(), source.Button->Owner().Parent());
    // The copy's group must refer to its own button and label, or the new text and listener would
    // land on the first button.
    AddButton({copy->Get<Lumen::Button>(), copy->GetBelow<Lumen::Label>()}, actions[i]);
  }
  // Comes after the last AddButton(), because it reaches only the buttons collected by then.
  SetInteractable(false);
  CheckBox::SetActive(prefab->CheckBoxSource, notice.TemplateType == Template::Checkbox);
  if (notice.TemplateType == Template::Checkbox) AddCheckBox();

  prefab->Header->SetText(notice.Details->Title);
  prefab->Body->SetText(WithLinks(notice.Details->Body.value_or("")));
  // Needs the body's text, whose height it measures. WatchBody() in turn compares with the minimum
  // height that is set here.
  FitPaper();
  StartRoutine(WatchBody());
}

void PlayerNoticesView::AddButton(const ButtonGroup& group, const Ref<IActionList>& action) {
  buttons_.push_back(group);
  const Listener<> answer(this, [this, type = action->Type] {
    // Locked before the answer goes out, so that a second press can't send another. SendResponse()
    // comes last, as it may fire Complete at once.
    SetInteractable(false);
    isRead_ = false;  // the box no longer gives the buttons back
    Presenter()->SendResponse(type);
  });
  Prefabs::Groups::Shared::ButtonGroupExtensions::Set(group, LabelOf(*action), answer, true);
}

// The box's button isn't put into buttons_, so it can be pressed while the others are locked.
void PlayerNoticesView::AddCheckBox() {
  const auto& box = Prefab()->CheckBoxSource;
  const Listener<> tick(this, &PlayerNoticesView::WhenTicked);
  Prefabs::Groups::Shared::ButtonGroupExtensions::Set(
      box.ButtonGroup, Presenter()->CurrentNotice()->Details->CheckboxLabel.value_or(""), tick, true);
  CheckBox::Refresh(box);
}

std::string PlayerNoticesView::WithLinks(const std::string& body) {
  if (!HyperlinkUtil::HasHyperlink(body)) return body;
  // The indices of the links count UTF-16 units, not bytes: an "é" is one unit but two bytes in
  // UTF-8, and an emoji such as "😀" two units but four bytes.
  const std::u16string text = ToUtf16(body);
  const auto part = [&](std::size_t start, std::size_t end) {
    return ToUtf8(std::u16string_view(text).substr(start, end - start));
  };
  std::string shown;
  std::size_t rest = 0;
  for (const InTextHyperLink& link : HyperlinkUtil::GetHyperlinks(body)) {
    // Copies what lies between the previous link and this one; the -1 leaves out the bracket
    // before the link's text. A text that starts at 1 gives part(0, 0), which is empty. The links
    // have to come in ascending order without overlapping, or the length would wrap around.
    shown += part(rest, static_cast<std::size_t>(link.TextStartIndex) - 1);
    shown += InTextHyperLinkExtensions::GetConfiguredLink(link, Prefab()->HyperlinkTextConfiguration);
    // WhenClicked() finds the address again by this id.
    links_[link.Id] = link.Link;
    rest = static_cast<std::size_t>(link.EndOfHyperlinkIndex()) + 1;
  }
  return shown + part(rest, text.size());
}

// The template's paper is for long texts. A short one gets a lower paper, on which nothing scrolls.
void PlayerNoticesView::FitPaper() {
  const auto view = Prefab()->BodyScrollRect;
  const auto body = Prefab()->BodyLayoutElement;
  // The design's minimum height is also the most the body may claim. It is set to 0 for the
  // measurement, as otherwise no text would come out lower than it. With a room of 300, a text of
  // 120.4 gives 121, and the paper becomes 179 lower; a text of 500 gives 300, and all stays as
  // designed.
  const float room = body->MinimumHeight();
  body->SetMinimumHeight(0);
  const float height = std::min(std::ceil(body->Owner().Rectangle().Rect().Height), room);
  body->SetMinimumHeight(height);
  // Comparing floats for equality works here, since std::min returns `room` itself for a text that
  // fills it.
  if (height == room) return;
  if (const auto paper = view->Owner().GetAbove<Lumen::LayoutElement>()) {
    paper->SetPreferredHeight(paper->PreferredHeight() + height - room);
  }
  if (view->VerticalBar) view->VerticalBar->Owner().SetActive(false);
}

// Only the layout tells whether there is more to read than fits.
Lumen::Routine PlayerNoticesView::WatchBody() {
  co_yield Lumen::EndOfFrame{};
  const auto body = Prefab()->BodyLayoutElement;
  // A text higher than its minimum has to be scrolled to its end; any other counts as read now.
  if (body->Owner().Rectangle().Rect().Height > body->MinimumHeight()) {
    Prefab()->BodyScrollRect->Changed.Add(this, &PlayerNoticesView::WhenScrolled);
  } else {
    WhenRead();
  }
}

void PlayerNoticesView::WhenScrolled(Lumen::Vector2 position) {
  // The position runs from 1 at the top to 0 at the end. With a threshold of 0.1, 0.2 isn't far
  // enough and 0.05 is.
  if (position.Y > Prefab()->ScrollThreshold) return;
  // Removed before the view is moved to the very end, so that this move can't bring the call back
  // here.
  Prefab()->BodyScrollRect->Changed.Remove(this, &PlayerNoticesView::WhenScrolled);
  Prefab()->BodyScrollRect->SetPosition({0, 0});
  WhenRead();
}

void PlayerNoticesView::WhenRead() {
  isRead_ = true;
  const bool hasBox = Presenter()->CurrentNotice()->TemplateType == Template::Checkbox;
  // Scrolling and ticking may come in either order: here the box may be ticked already, and
  // WhenTicked() covers the box ticked afterwards.
  if (!hasBox || Prefab()->CheckBoxSource.IsChecked) SetInteractable(true);
}

void PlayerNoticesView::WhenTicked() {
  auto& box = Prefab()->CheckBoxSource;
  CheckBox::SetStatus(box, !box.IsChecked);
  // Before the text is read, a tick only moves the marker. Afterwards the buttons follow the box
  // both ways, so taking the tick away locks them again.
  if (isRead_) SetInteractable(box.IsChecked);
}

void PlayerNoticesView::SetInteractable(bool interactable) {
  for (const ButtonGroup& each : buttons_) each.Button->SetInteractable(interactable);
}

void PlayerNoticesView::WhenClicked(const Lumen::PointerEvent& event) {
  const auto body = Prefab()->Body;
  if (!Lumen::ClipRect::Shows(body->Owner(), event.Position)) return;  // it has scrolled out
  // Only ids that WithLinks() has entered lead anywhere. A link tag that the notice brought along
  // itself isn't in the map, and neither is the empty id used where there is no link.
  const auto link = links_.find(body->LinkAt(event.Position).value_or(""));
  if (link != links_.end()) Lumen::App::OpenUrl(link->second);
}

}  // namespace Veltro
