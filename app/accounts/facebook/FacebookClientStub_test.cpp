/*
 * Checks that the editor's client leaves no caller waiting: its promises are settled on return,
 * and of the calls tried only Login and Me fail.
 */
#include "app/accounts/facebook/FacebookClientStub.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(FacebookClientStubTest, OnlyWhatNeedsAnAccountFails) {
  FacebookClientStub client;
  client.Initialize({}, Facebook::LoginTrackingMode::Limited, false, "");
  EXPECT_FALSE(client.IsInitialized());

  struct Case {
    const char* call;
    // The base type lets promises of different results share one table.
    Ref<BasePromise> promise;
    // Empty where the call has to succeed.
    std::string failure;
  };
  for (const auto& [call, promise, expected] : {
           Case{"Initialized", client.Initialized(), ""},
           Case{"Login", client.Login(), "Facebook is not supported in Editor"},
           Case{"Me", client.Me(), "FacebookStub has no Me"},
           Case{"GetAppLink", client.GetAppLink(), ""},
           Case{"ShowFacebookShareDialog", client.ShowFacebookShareDialog("", "", "", ""), ""},
           Case{"ShowAppInvite", client.ShowAppInvite("", ""), ""},
           Case{"PostAppScore", client.PostAppScore(7), ""},
           Case{"PostImage", client.PostImage("", ""), ""},
       }) {
    std::string failure;
    // Runs at once if the promise has already failed; otherwise the text stays empty, as the table
    // expects of the calls that succeed.
    promise->Fail([&](const Failure& why) { failure = why->what(); });
    EXPECT_NE(promise->State(), PromiseState::Pending) << call;
    EXPECT_EQ(failure, expected) << call;
  }

  List<FacebookFriend> friends;
  client.GetFriends()->Then([&](const List<FacebookFriend>& all) { friends = all; });
  EXPECT_TRUE(friends->empty());
}

}  // namespace
}  // namespace Veltro
