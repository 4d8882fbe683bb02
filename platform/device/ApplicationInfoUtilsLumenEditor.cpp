/*
 * Gives fixed answers, a constant folder name and a count of one process.
 */
#include "platform/device/ApplicationInfoUtilsLumenEditor.h"

namespace Veltro {

std::string ApplicationInfoUtilsLumenEditor::AppDataPath() const { return "lumen-editor"; }
std::int32_t ApplicationInfoUtilsLumenEditor::ProcessCountWithSameUID() const { return 1; }

}  // namespace Veltro
