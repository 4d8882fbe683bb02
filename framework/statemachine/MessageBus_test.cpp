/*
 * Checks who hears a message on the bus, who no longer does, and what a failing handler leaves
 * behind. Badge writes its calls down in seen, and Take hands that list over and empties it, so an
 * expectation covers what came since the last Take. Handlers run inside SendMessage, so nothing
 * has to be waited for.
 */
#include "framework/statemachine/MessageBus.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/mvp/PresenterBehaviour.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

BOOST_DEFINE_ENUM_CLASS(Chat, Closed, Unread)

class MessageBusTest : public testing::Test {
 protected:
  struct Badge : PresenterBehaviour {
    void Hide() { seen.push_back("hide"); }
    void ShowCount(int count) { seen.push_back(ToText(count)); }
    std::vector<std::string> seen;
  };
  std::vector<std::string> Take() { return std::exchange(badge->seen, {}); }

  Lumen::Handle<Badge> badge = Lumen::Object::Make("Badge")->Add<Badge>();
  MessageBus bus;
};

TEST_F(MessageBusTest, AMessageReachesThoseWhoNamedItWithItsPayload) {
  bus.Subscribe(Chat::Closed, badge.Get(), &Badge::Hide);
  // The same handler again is kept as a second subscription, hence "hide" twice below.
  bus.Subscribe(Chat::Closed, badge.Get(), &Badge::Hide);
  bus.Subscribe<Chat, int>(Chat::Unread, badge.Get(), &Badge::ShowCount);
  // None of these four fits: no payload, a long instead of an int, a payload where none is
  // expected, and a string instead of a Chat.
  bus.SendMessage(Chat::Unread);
  bus.SendMessage(Chat::Unread, 3L);
  bus.SendMessage(Chat::Closed, 3);
  bus.SendMessage(std::string("Closed"));
  EXPECT_THAT(Take(), IsEmpty());
  bus.SendMessage(Chat::Unread, 3);
  bus.SendMessage(Chat::Closed);
  EXPECT_THAT(Take(), ElementsAre("3", "hide", "hide"));

  // Takes away one of the two, so a single "hide" is left at the end.
  bus.UnSubscribe(Chat::Closed, badge.Get(), &Badge::Hide);
  bus.UnSubscribe<Chat, int>(Chat::Unread, badge.Get(), &Badge::ShowCount);
  bus.SendMessage(Chat::Unread, 3);
  bus.SendMessage(Chat::Closed);
  EXPECT_THAT(Take(), ElementsAre("hide"));
}

TEST_F(MessageBusTest, AComponentLeavesWithAllItsHandlers) {
  Tracked other;
  int heard = 0;
  bus.Subscribe(Chat::Closed, badge.Get(), &Badge::Hide);
  bus.Subscribe<Chat, int>(Chat::Unread, badge.Get(), &Badge::ShowCount);
  // Has another owner, so it stays when the badge leaves.
  bus.Subscribe(Chat::Closed, &other, [&] { ++heard; });
  bus.UnSubscribeAll(*badge);
  bus.SendMessage(Chat::Closed);
  bus.SendMessage(Chat::Unread, 3);
  EXPECT_THAT(Take(), IsEmpty());
  EXPECT_EQ(heard, 1);
}

TEST_F(MessageBusTest, HandlersMayFailAndSubscribeWhileAMessageIsSent) {
  Lumen::TestLog warnings;
  // Subscribes while Send goes through its own copy of the handlers. The Hide added here has to
  // wait for the next message, so only the one subscribed below is heard.
  bus.Subscribe(Chat::Closed, badge.Get(), [this] {
    bus.Subscribe(Chat::Closed, badge.Get(), &Badge::Hide);
    throw Exception("gone");
  });
  bus.Subscribe(Chat::Closed, badge.Get(), &Badge::Hide);
  bus.SendMessage(Chat::Closed);
  EXPECT_THAT(Take(), ElementsAre("hide"));

  // With a payload the warning names its type too.
  bus.Subscribe<Chat, int>(Chat::Unread, badge.Get(), [](int) { throw Exception("full"); });
  bus.SendMessage(Chat::Unread, 3);
  EXPECT_THAT(warnings, ElementsAre("Failed to invoke subscriber with message Closed. Error: gone",
                                    "Failed to invoke subscriber with message Unread and payload of type "
                                    "System.Int32. Error: full"));
}

}  // namespace
}  // namespace Veltro
