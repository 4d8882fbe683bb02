#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "lumen/device/Stream.h"

namespace Veltro {

// Completes a partial file with an answer to a "Range". Some servers send the whole contents all the same,
// and their status doesn't always tell. So the last bytes of the file are asked for again, and what arrives
// is compared with them and with the file's beginning until only one of the two fits.
class Resumption {
 public:
  enum class Finding {
    Known,    // the file has all these bytes already
    New,      // what is left of them is to be written where the file now stands
    Foreign,  // they fit nowhere; the file has been cut behind what is confirmed
  };

  // Throws when end and beginning of the file can't be told apart.
  explicit Resumption(Ref<Lumen::Stream> file);

  std::uint64_t Offset() const { return length_ - overlap_.size(); }  // of the first byte to ask for
  Finding Compare(std::string_view& bytes);                           // takes off what the file has already
  bool GoesOn() const { return goesOn_; }                             // so far, where the file ends
  std::uint64_t End(bool answerIsPart) const;                         // of the contents, if no more comes

 private:
  std::string ReadAt(std::uint64_t position, std::size_t count);

  const Ref<Lumen::Stream> file_;
  std::uint64_t length_ = 0;
  std::string overlap_;            // what the answer begins with if it goes on where the file ends
  std::string window_;             // what comes next if it is the whole contents
  std::uint64_t windowStart_ = 0;  // in the file
  std::uint64_t compared_ = 0;     // bytes of the answer
  bool goesOn_ = true;
  bool isWhole_ = true;
};

}  // namespace Veltro
