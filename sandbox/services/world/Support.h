#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Veltro {

// What players have written to the support. A ticket's number is its place here, from 1 on.
struct SupportCorner {
  struct Ticket {
    std::string Name;
    std::string Email;
    std::string Topic;
    std::string Text;
    std::vector<std::string> Tags;
    std::map<std::string, std::string> Fields;  // by their numbers: who has written, and with which app
  };
  std::vector<Ticket> Tickets;
};
BOOST_DESCRIBE_STRUCT(SupportCorner::Ticket, (), (Name, Email, Topic, Text, Tags, Fields))
BOOST_DESCRIBE_STRUCT(SupportCorner, (), (Tickets))

}  // namespace Veltro
