/*
 * Turns test requests into messages on a game's native channel and reads the answers from the
 * field "r" of the returned JSON.
 */
#include "games/kit/native/PavexTesting.h"

#include "base/Format.h"

namespace Veltro {

PavexTesting::PavexTesting(Ref<IPavexNative> pavexNative) : native_(std::move(pavexNative)) {
  if (!native_) throw ArgumentException("pavexNative");
}

std::string PavexTesting::Ask(const PavexTestMethod& method) const {
  const Text answer = native_->Publish(method, "");
  const KeptJson json = KeptJson::Parse(answer.value_or(""));
  const JsonValue result = (*json)["r"];
  // A string comes without its quotes, other values as JSON text, so both "7" and 7 give the text
  // 7.
  return result.IsString() ? result.AsString() : result.Compact();
}

void PavexTesting::SetRandomNumbers(std::string_view program, bool clearPrevious) {
  // The program goes in as it is, so it has to be JSON already: [1,2] with clearPrevious gives
  // [true,[1,2]].
  native_->Publish(PavexTestMethod::SetRandomNumbers,
                   Format("[{0},{1}]", clearPrevious ? "true" : "false", program));
}

void PavexTesting::SetSeed(double seedOne, double seedTwo, double seedThree) {
  JsonWriter seeds;
  seeds.BeginArray().Value(seedOne).Value(seedTwo).Value(seedThree).EndArray();
  native_->Publish(PavexTestMethod::SetSeed, seeds.Text());
}

std::uint32_t PavexTesting::GetBetIndex() {
  // Text that is no number counts as 0.
  return ParseInteger<std::uint32_t>(Ask(PavexTestMethod::GetBetIndex)).value_or(0);
}

}  // namespace Veltro
