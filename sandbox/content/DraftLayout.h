#pragma once

#include <optional>
#include <vector>

#include "sandbox/content/DraftNotes.h"
#include "sandbox/content/Theme.h"

namespace Veltro {

// Puts the widgets of a class's fields into those that they are parts of: a text into its button, a list into
// its scroll view. There is one for each field, or none.
void JoinParts(const ClassInfo& owner, const std::vector<FieldInfo>& fields, const DraftNotes& notes,
               std::vector<std::optional<Theme::Widget>>& widgets);

// The rows of a popup or a screen have room for one text each, or for some buttons or pictures. In crowded
// rows everything stands side by side.
enum class Density { Airy, Crowded };
std::vector<Piece> InRows(std::vector<Theme::Widget> widgets, Density density, const Theme& theme);

}  // namespace Veltro
