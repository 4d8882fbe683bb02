/*
 * These tests drive the presenters on their own, without a view or a state machine. Each item is
 * handed over through Present, then the test clicks, closes or disposes and looks at what the item
 * has become. The test item keeps a Diary to which its events are added in order, so one string
 * shows what happened and what did not. The check of form texts is a free function and is tested
 * without a presenter.
 */
#include "app/liveops/screens/DisplayPresenters.h"

#include <gmock/gmock.h>

#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/models/Crm.h"
#include "app/liveops/models/TestCrmItem.h"
#include "app/liveops/screens/TestDisplays.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

// A presenter whose state has begun with that item.
template <class Presenter>
Lumen::Handle<Presenter> Present(const Ref<ILiveOpsItem>& item) {
  // The payload is set before Initialize, so the item is already there when the presenter begins.
  // The tests then act on the returned handle directly.
  const auto presenter = Lumen::Object::Make("Screen")->Add<Presenter>();
  presenter->SetPayload(item);
  presenter->Initialize();
  return presenter;
}

TEST(DisplayPresentersTest, AnItemWhoseScreenGoesTooEarlyStaysOpen) {
  const auto item = MakeRef<TestDisplayItem>(MakeRef<LiveOpsImageDisplayAction>(TestPicture(), true, true));
  const auto left = Present<PallowLiveOpsImageDisplayActionPresenter>(item);
  left->Completed.Add([](const auto&) { ADD_FAILURE() << "nobody has done anything"; });
  // Leaving is no answer: Dispose alone must neither fire Completed nor add "clicked" or "closed"
  // to the diary.
  left->Dispose();
  EXPECT_EQ(item->Diary, "shown ");
}

TEST(DisplayPresentersTest, ATextThatCannotBeRightIsRefused) {
  struct Case {
    FormType type;
    std::string good, bad;  // divided by blanks
  };
  for (const auto& [type, good, bad] : std::vector<Case>{
           {FormType::Email, "ann@harbour @", "ann ann@harbour@bay ann..lee@harbour ann@har__bour"},
           {FormType::Phone, "123456789 1234567890123456 abcdefghi", "12345678 12345678901234567"},
           {FormType::Name, "Al Éa", "A É"},
           {FormType::PostalAddress, "12", "1"},
           {FormType::Unknown, "1", "-"},
       }) {
    // No complaint is an empty Text. The rows mark the limits: 9 and 16 characters pass as a phone
    // number, 8 and 17 do not, and letters pass because the length decides. "Éa" passes while "É"
    // fails, although "É" takes two bytes in UTF-8, so a name is measured in characters.
    for (const auto text : Split(good, ' ')) EXPECT_EQ(ComplaintAbout(text, type), Text()) << text;
    EXPECT_EQ(ComplaintAbout("", type).has_value(), type != FormType::Unknown);
    // The "-" in the row for Unknown only fills the column and is never tried.
    if (type == FormType::Unknown) continue;
    for (const auto text : Split(bad, ' ')) EXPECT_TRUE(ComplaintAbout(text, type)) << text;
  }
}

TEST(DisplayPresentersTest, ACatalogueWithoutAWayToTheShopStillCompletes) {
  const auto item = MakeRef<TestDisplayItem>(MakeRef<LiveOpsCatalogDisplayAction>(
      TestPicture(), true, true, MakeList<Ref<IProduct>>({nullptr, TestOffer("bag")})));
  const auto presenter = Present<LiveOpsCatalogDisplayActionPresenter>(item);
  // The null product has been dropped, so one of the two remains. ASSERT stops the test here if
  // the list is empty, because the next line takes its first element.
  ASSERT_EQ(presenter->Products().size(), 1);
  presenter->ClickedWithData(presenter->Products()[0]);
  EXPECT_EQ(item->Diary, "shown clicked ");
}

// ---- Several targets

TEST(DisplayPresentersTest, TheChosenTargetIsToldByItsId) {
  const auto action = MakeRef<LiveOpsMultipleChoiceDisplayAction>(TestPicture(), true, true);
  const auto campaign = MakeRef<TestCrmItem>(
      R"({"type":"image_popup","url":"u","target":{"type":"multiple","target_to_award":"user_choice",
          "targets":[{"type":"coins","coins_amount":5,"target_id":31},
                     {"type":"loyalty_points","points":2,"target_id":32}]}})");
  const auto coins = MakeRef<LiveOpsCoinsTargetAction>(5);
  const auto points = MakeRef<LiveOpsLoyaltyPointsTargetAction>(2);
  // The target actions stand in the same order as the targets in the JSON, so index 1 means both
  // the points and target_id 32.
  const auto crm = MakeRef<Crm>(campaign, action, std::vector<Ref<ILiveOpsTargetAction>>{coins, points},
                                std::vector<Ref<ILiveOpsEndLocation>>{});
  const auto presenter = Present<LiveOpsMultipleChoiceDisplayActionPresenter>(crm);
  EXPECT_EQ(presenter->TotalChoices(), 2);
  // A wrong index throws before anything is changed: the item is still Shown and the valid choice
  // below goes through.
  EXPECT_THROW(presenter->ClickedWithData(-1), std::out_of_range);
  EXPECT_EQ(crm->State(), LiveOpsItemState::Shown);
  presenter->ClickedWithData(1);
  EXPECT_EQ(campaign->Details->Get("target_id"), "32");
  EXPECT_EQ(crm->TargetAction(), points);

  // An item that is not a Crm offers a single choice, and its click reports -1 as the target_id.
  const auto other = MakeRef<TestDisplayItem>(action);
  const auto single = Present<LiveOpsMultipleChoiceDisplayActionPresenter>(other);
  EXPECT_EQ(single->TotalChoices(), 1);
  single->ClickedWithData(0);
  EXPECT_EQ(other->Diary, "shown clicked target_id=-1 ");
}

}  // namespace
}  // namespace Veltro
