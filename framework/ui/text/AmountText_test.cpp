/*
 * Checks the markup on its own and then on a label, where the amount has gone through a
 * translator.
 */
#include "framework/ui/text/AmountText.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

// Adds a word to the amount, so a label that skipped the translation or used another key is found
// out.
class Translator : public Tracked, public ITranslator {
  std::string TranslateKey(const Text& key, std::span<const std::string> arguments) const override {
    return key == "NOT_LOCALISED" ? FormatWith("{0} coins", arguments) : "?";
  }
};

class AmountTextTest : public testing::Test {
 protected:
  Translator translator;
  Lumen::Handle<Lumen::Label> label = Lumen::Object::Make("Label")->Add<Lumen::Label>();
};

TEST_F(AmountTextTest, SeparatorsStandOutsideTheMonospacedDigits) {
  EXPECT_EQ(Monospaced("1,234.5", "12.5"),
            "<mspace=12.5>1</mspace>,<mspace=12.5>234</mspace>.<mspace=12.5>5</mspace>");
  EXPECT_EQ(Monospaced("12", "30"), "<mspace=30>12</mspace>");
}

TEST_F(AmountTextTest, AJackpotIsMonospacedOnRequest) {
  EXPECT_EQ(SetJackpot(*label, translator, 1234).Text(), "1,234 coins");
  SetJackpot(*label, translator, 1234, true, "0.6");
  EXPECT_EQ(label->Text(), "<mspace=0.6>1</mspace>,<mspace=0.6>234</mspace> coins");
}

TEST_F(AmountTextTest, CoinsRunToTheirExactAmount) {
  TweenCoinsAmount(*label, translator, 0, 2000, 1)->Start();
  // Half of the time shows half of the amount, 1000.
  Lumen::World::Step(0.5);
  EXPECT_EQ(label->Text(), "<mspace=30>1</mspace>,<mspace=30>000</mspace> coins");
  // That makes 1.2 seconds, beyond the end of the tween, and the label must have stopped at
  // exactly 2000.
  Lumen::World::Step(0.7);
  EXPECT_EQ(label->Text(), "<mspace=30>2</mspace>,<mspace=30>000</mspace> coins");
}

}  // namespace
}  // namespace Veltro
