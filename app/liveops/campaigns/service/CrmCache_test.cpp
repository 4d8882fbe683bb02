/*
 * Checks that campaigns outlive the cache object that stored them, and that a damaged or
 * unreadable file does no further harm. Open makes a new cache on the same folder, as a restart
 * would, and Offers does so at each call, so it shows what is on the disk.
 */
#include "app/liveops/campaigns/service/CrmCache.h"

#include <gmock/gmock.h>

#include "contracts/registry/Registry.h"
#include "core/log/LogTargets.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "platform/files/File.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CrmCacheTest : public testing::Test {
 protected:
  CrmCacheTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  static Ref<ICrm> Crm(const std::string& json) { return Factory<ICrm>::Parse(*KeptJson::Parse(json)); }
  CrmCache Open() const { return {FileFactory(), folders.Root()}; }
  std::vector<std::string> Offers() const {
    std::vector<std::string> offers;
    for (const auto& entry : Open().Crms()) offers.push_back(*entry->Item1()->OfferId);
    return offers;
  }

  const Lumen::TestFolders folders;
  // Has to be the name that CrmCache gives its file.
  const std::filesystem::path file = folders.Root() / "crm_store";
  const DateTime noon = DateTime::Of(2026, 1, 5, 12);
};

TEST_F(CrmCacheTest, KeepsCampaignsAsTheyWereSent) {
  auto cache = Open();
  const std::string sale = R"({"offer_id":"a|b","name":"5|6","expiry_in_per_user":60})";
  cache.Store(Crm(sale), noon);
  cache.Store(Crm(R"({"offer_id":"old"})"), noon);
  cache.Store(Crm(R"({"name":"nobody's"})"), noon);
  // Another object with the same offer id is enough, since removing goes by the id.
  cache.Remove(Crm(R"({"offer_id":"old"})"));

  const auto reopened = Open();
  EXPECT_FALSE(reopened.Exists("old") || reopened.Exists({}));
  ASSERT_TRUE(reopened.Exists("a|b"));
  const auto entry = reopened.Get("a|b");
  EXPECT_EQ(entry->Item1()->ExpiryInPerUser, 60);
  EXPECT_EQ(KeptJson::Parse(*entry->Item1()->Json)->TextOf("name"), "5|6");
  EXPECT_EQ(entry->Item2(), noon);
}

TEST_F(CrmCacheTest, TheOldestComesFirst) {
  auto cache = Open();
  int hour = 0;
  // Stored for 13, 14 and 15 o'clock. As text the ids would come as "1", "10", "9", so only
  // sorting by time gives the expected order.
  for (const char* offer : {"9", "10", "1"}) {
    cache.Store(Crm(Format(R"({"offer_id":"{0}"})", offer)), noon + TimeSpan::FromHours(++hour));
  }
  EXPECT_THAT(Offers(), ElementsAre("9", "10", "1"));
  cache.Clear();
  EXPECT_THAT(Offers(), IsEmpty());
}

TEST_F(CrmCacheTest, APieceThatCanNotBeReadCostsOnlyItself) {
  const std::string good = R"({"crm":{"offer_id":"1"},"shownTime":639000000000000000})";
  const std::string other = R"({"crm":{"offer_id":"2"},"shownTime":639000000000000000})";
  // In turn: an empty piece, JSON that breaks off, no time, no campaign, and a member of the wrong
  // type.
  for (const char* broken : {"", "{", R"({"crm":{"offer_id":"3"}})", R"({"crm":null,"shownTime":1})",
                             R"({"crm":{"offer_id":"3","priority":"high"},"shownTime":1})"}) {
    Lumen::Files::Write(file, good + "|" + broken + "|" + other);
    const Lumen::TestLog log;
    EXPECT_THAT(Offers(), ElementsAre("1", "2")) << broken;
    EXPECT_THAT(log, ElementsAre(HasSubstr("Failed to parse crms stored in cache at " + file.string())));
    // Compared as text, so a change to the layout that WriteEntry gives has to be made in the
    // samples above too.
    EXPECT_EQ(Lumen::Files::Read(file), good + "|" + other);
  }
}

TEST_F(CrmCacheTest, ADiskThatFailsDoesNotStopTheStart) {
  // A folder in the file's place can't be read as a file.
  std::filesystem::create_directory(file);
  EXPECT_THAT(Offers(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
