/*
 * Hands the whole text on as a single run, without parsing any of it.
 */
#include "lumen/ui/PlainLabel.h"

#include "base/Classes.h"
#include "lumen/ui/Markup.h"

namespace Lumen {

DESCRIBE(PlainLabel, (Label), ())

std::vector<TextRun> PlainLabel::Read(const std::string& text) const {
  TextRun run;
  run.Text = text;
  return {run};
}

}  // namespace Lumen
