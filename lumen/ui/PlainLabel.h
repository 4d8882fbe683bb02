#pragma once

#include "lumen/ui/Label.h"

namespace Lumen {

// Shows markup as it stands: for names and other texts that players write.
class PlainLabel : public Label {
 protected:
  std::vector<TextRun> Read(const std::string& text) const override;
  bool FollowsFirstLetter() const override { return true; }
};

}  // namespace Lumen
