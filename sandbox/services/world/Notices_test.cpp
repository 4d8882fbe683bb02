#include "sandbox/services/world/Notices.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class NoticesTest : public BackendTest {
 protected:
  NoticesTest() { Ask("/api/install", Install); }

  std::vector<std::string> Titles(const std::string& language = "en") {
    std::vector<std::string> titles;
    const KeptJson list =
        KeptJson::Parse(Ask(Format("/api/notices/list?{0}&language={1}", Token(), language), ""));
    for (const JsonValue notice : (*list)["notice"].EachItem()) titles.push_back(notice.TextOf("title"));
    return titles;
  }
  std::string Answer(int notice, const char* answer) {
    return Ask(Format("/api/notices/answer?{0}&notice_id={1}&player_answer={2}", Token(), notice, answer),
               "");
  }
  void SeeNotice(int notice) {
    const std::string event = Format(R"({"action_type":"notice_shown","item_id":"{0}"})", notice);
    Ask("/api/log_events", Token() + "&events=" + EscapeUrl(event));
  }
};

TEST_F(NoticesTest, TheTermsWaitUntilTheyAreAgreedTo) {
  EXPECT_THAT(Titles(), ElementsAre("Before you play"));
  EXPECT_THAT(Titles("fr"), ElementsAre("Avant de jouer"));
  SeeNotice(1);
  EXPECT_THAT(Answer(1, "perhaps"), HasSubstr("Failed"));
  EXPECT_THAT(Answer(7, "agree"), HasSubstr("Failed"));
  EXPECT_THAT(Titles(), ElementsAre("Before you play"));
  for (int time = 0; time < 2; ++time) EXPECT_THAT(Answer(1, "agree"), HasSubstr("Success"));
  EXPECT_THAT(Titles(), IsEmpty());
  EXPECT_THAT(Titles("fr"), IsEmpty());
}

TEST_F(NoticesTest, OneOfEachKindCanBeShown) {
  backend->Change([](BackendWorld& world) { world.Keep<NoticeRules>().ShowAll = true; });
  EXPECT_EQ(Titles().size(), 4);
  EXPECT_EQ(Titles("fr").size(), 4);
  for (int notice = 1; notice <= 4; ++notice) SeeNotice(notice);
  EXPECT_EQ(Titles().size(), 3) << "The one that asks for nothing is over";
  Answer(3, "read");
  Answer(4, "no");
  EXPECT_THAT(Titles(), ElementsAre("Before you play"));
}

}  // namespace
}  // namespace Veltro
