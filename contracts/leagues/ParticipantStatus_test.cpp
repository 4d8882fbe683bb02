/*
 * Checks that a standing keeps its values through JSON and that its status converter refuses
 * unknown words and numbers.
 */
#include "contracts/leagues/ParticipantStatus.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

std::string Rewritten(const char* text) {
  return ToObject<ParticipantStatusResponse>(*KeptJson::Parse(text))->ToJson();
}

TEST(ParticipantStatusTest, IsWrittenAsItIsRead) {
  const char* text =
      R"({"participant_status":{"tier_id":3,"points":5000000000,"rank":2,"promotion_status":"demotion"}})";
  EXPECT_EQ(Rewritten(text), text);
  EXPECT_EQ(Rewritten(R"({"participant_status": null})"), "{}");
}

TEST(ParticipantStatusTest, RefusesWhatItDoesNotKnow) {
  using namespace ParticipantStatusTypes;
  // Gives the exception's text, or none if nothing was thrown, so that a missing refusal fails the
  // comparison instead of passing quietly.
  const auto refusal = [](auto&& call) {
    try {
      call();
    } catch (const Exception& exception) {
      return std::string(exception.what());
    }
    return std::string("none");
  };
  EXPECT_EQ(refusal([] { PromotionStatusEnumConverter.FromString("Neutral"); }),
            "Unsupported string Neutral");
  EXPECT_EQ(refusal([] { PromotionStatusEnumConverter.FromString({}); }), "Unsupported string ");
  // The enum ends at DEMOTION, which is 2, so 3 is the first number past it.
  EXPECT_EQ(refusal([] { PromotionStatusEnumConverter.ToString(PromotionStatusEnum{3}); }),
            "Unsupported enum value 3");
}

}  // namespace
}  // namespace Veltro
