#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

struct ChatLine {
  std::string User;  // by name
  std::string Text;
};
BOOST_DESCRIBE_STRUCT(ChatLine, (), (User, Text))

// What was said in a club's room, which has the club's id for a name. Two of its people have begun.
std::vector<ChatLine> ReadChat(BackendWorld& world, const std::string& room);
void KeepChat(BackendWorld& world, const std::string& room, const std::vector<ChatLine>& messages);

// What somebody of the club says next, if there is anybody.
std::optional<ChatLine> AnswerInChat(BackendWorld& world, const std::string& room);

}  // namespace Veltro
