#pragma once

#include "contracts/player/Player.h"

namespace Veltro {

// The least that the backend answers once it has booked a part of a round.
template <class Record>
Ref<Record> BookedAnswer() {
  const auto answer = MakeRef<Record>();
  answer->User = MakeRef<Player>();
  return answer;
}

}  // namespace Veltro
