/*
 * Checks the club records through Read<T>, which makes a record from text, and ToJson, which turns
 * it back. The tests cover three things: complete texts that must come back unchanged, unknown
 * words that must cost no more than their own field, and missing parts that must make the read
 * throw.
 */
#include <gtest/gtest.h>

#include "contracts/clubs/ClubInput.h"
#include "contracts/clubs/ValidationErrorContent.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

// The comparison is on the exact text, so a fixture needs its keys in the order in which Write
// puts them, without spaces between them.
template <class T>
void ExpectSameText(const char* text) {
  EXPECT_EQ(Read<T>(text)->ToJson(), text);
}

TEST(ClubRecordsTest, AreWrittenAsTheyAreRead) {
  // The second member is {}: it has no field set, yet it keeps its place in the list and is
  // written as {}. The previous tier of 5000000000 checks that this id is not cut to 32 bits.
  ExpectSameText<ClubObject>(
      R"({"club":{"id":1,"name":"The Lamplighters","restricted":true,"description":"d","country":"norway",)"
      R"("affiliation":"phoenix","members_number":4,"members_max":50,)"
      R"("members":[{"user_id":9001,"member_id":1009001,"role":"owner","is_chat_allowed":true},{}],)"
      R"("current_member_id":1000021,"current_member_role":"member","logo_main_id":"3",)"
      R"("logo_background_id":"1","logo_hex":"#1F8A70","leagues_overall_participation_status":)"
      R"({"current_tier_id":22,"previous_tier_id":5000000000,"last_known_update":{"tier_id":22,"points":7,)"
      R"("rank":8,"promotion_status":"neutral"}}},)"
      R"("faye":{"secure_url":"wss://host","channel":"/clubs/1"},)"
      R"("user_flags":{"recently_removed_from_club":true,"has_been_in_club":false}})");
  ExpectSameText<JoinResponse>("{}");
  ExpectSameText<ClubsClient::Clubs>(R"({"clubs":[{"id":2,"name":"Gulls"}]})");
  ExpectSameText<ClubInput>(
      R"({"name":"n","description":"d","country":"all","affiliation":"tiger","logo_main_id":3,)"
      R"("logo_background_id":0,"logo_hex":"#fff","restricted":false})");
  ExpectSameText<MemberInput>(R"({"role":"admin"})");
  ExpectSameText<RemoveMemberBody>(R"({"member_ids":[1009002,1009003]})");
  ExpectSameText<ValidationError>(
      R"({"errors":[{"field":"name","messages":["TAKEN"]},{"field":"x","messages":[]}]})");
}

TEST(ClubRecordsTest, AWordThatIsNewCostsItsOwnFieldAlone) {
  std::vector<std::string> warnings;
  // Declared after warnings, so it is destroyed before the list that the handler fills.
  Tracked owner;
  DataContracts::Logger::Warn.Add(
      &owner, [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto own = Read<ClubObject>(
      R"({"club":{"id":1,"affiliation":"griffin","members":[{"user_id":7,"role":"guest"}],)"
      R"("current_member_role":"guest","leagues_overall_participation_status":{"current_tier_id":22,)"
      R"("last_known_update":{"rank":8,"promotion_status":"frozen"}}}})");
  EXPECT_EQ(own->ToJson(),
            R"({"club":{"id":1,"members":[{"user_id":7}],"leagues_overall_participation_status":)"
            R"({"current_tier_id":22,"last_known_update":{"rank":8}}}})");
  // The order is that of Club::Read: affiliation, members, current_member_role, standing. The two
  // equal role messages thus come from different fields, the first from the member and the second
  // from the club.
  EXPECT_EQ(warnings,
            (std::vector<std::string>{"Unknown animal [griffin]", "Unknown role [guest]",
                                      "Unknown role [guest]", "Unknown promotion status [frozen]"}));
}

TEST(ClubRecordsTest, RefuseAnswersWithoutWhatTheyAreAbout) {
  EXPECT_ANY_THROW(Read<ClubObject>("{}"));
  EXPECT_ANY_THROW(Read<SingleClub>("{}"));
  // The empty club is accepted here. What fails is user_flags, which lacks
  // recently_removed_from_club.
  EXPECT_ANY_THROW(Read<ClubObject>(R"({"club":{},"user_flags":{"has_been_in_club":true}})"));
  EXPECT_ANY_THROW(Read<ValidationError>(R"({"errors":[{"field":"name"}]})"));
}

}  // namespace
}  // namespace Veltro
