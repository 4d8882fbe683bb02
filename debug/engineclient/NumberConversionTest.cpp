#include "debug/engineclient/NumberConversionTest.h"

#include "base/Classes.h"
#include "base/Text.h"
#include "core/log/Log.h"
#include "debug/engineclient/RenderNumbers.h"
#include "lumen/debug/DebugGui.h"

namespace Veltro {

DESCRIBE(NumberConversionTest, (Lumen::Component), ())

namespace {

constexpr std::string_view Integers = "0,0,0,-1,1000000,234556,-1023354521";

bool TakeSign(std::string_view& text) {
  const bool isNegative = text.starts_with('-');
  if (isNegative) text.remove_prefix(1);
  return isNegative;
}

// With its place in the list.
template <class Work>
void ForEachNumber(std::string_view list, const Work& work) {
  for (const std::string_view number : Split(list, ',')) work(number, number.data() - list.data());
}

}  // namespace

float NumberConversionTest::ParseFloat(std::string_view text) {
  const bool isNegative = TakeSign(text);
  float value = 0;
  float place = 1;
  bool isFraction = false;
  for (const char character : text) {
    if (character == '.') {
      isFraction = true;
    } else if (character < '0' || character > '9') {
      return 0;
    } else if (const auto digit = static_cast<float>(character - '0'); isFraction) {
      place /= 10;
      value += place * digit;
    } else {
      value = value * 10 + digit;
    }
  }
  return isNegative ? -value : value;
}

std::int32_t NumberConversionTest::ParseInteger(std::string_view text) {
  const bool isNegative = TakeSign(text);
  std::int32_t value = 0;
  for (const char character : text) value = value * 10 + (character - '0');
  return isNegative ? -value : value;
}

void NumberConversionTest::WhenDebugGui() {
  if (Lumen::DebugGui::Button({0, 0, 50, 50}, "doFloatTest")) DoFloatTest();
  if (Lumen::DebugGui::Button({0, 50, 50, 50}, "doIntTest")) DoIntTest();
}

void NumberConversionTest::DoFloatTest() const {
  ForEachNumber(RenderNumbers, [this](std::string_view text, std::ptrdiff_t start) {
    Log::Warn(this, "start = {0} end = {1} value = {2} debugString: {3}", start, RenderNumbers.size(),
              ParseFloat(text), text);
  });
}

void NumberConversionTest::DoIntTest() const {
  ForEachNumber(Integers, [this](std::string_view text, std::ptrdiff_t start) {
    Log::Warn(this, "start = {0} end = {1} value = {2}", start, Integers.size(), ParseInteger(text));
  });
}

}  // namespace Veltro
