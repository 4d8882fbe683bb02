/*
 * Checks errors, their queue and the map from failures to errors, without any user interface.
 * Callbacks append to a string or set a flag, so that both their order and their absence can be
 * seen.
 */
#include "framework/errors/ErrorModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/errors/ErrorMap.h"
#include "framework/errors/GameError.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Built during static initialization. The inline constants come from headers included above, so
// they are initialized before this table.
const std::vector<Ref<const Error>> ofOtherFiles{Error::GenericError, GameError::LoadFailed};

TEST(ErrorTest, KnownOnesCanStandInStaticTablesAndNeverChange) {
  EXPECT_EQ(ofOtherFiles[0]->Title, "ERROR_GENERIC_TITLE");
  EXPECT_EQ(ofOtherFiles[1]->Description, "ERROR_GAME_LOAD_FAILED");

  std::string seen;
  const auto first = GameError::LoadFailed->WithCallBack([&] { seen += "1"; }, true);
  const auto both = first->WithCallBack([&] { seen += "2"; }, true);
  const auto second = first->WithCallBack([&] { seen += "3"; }, false);
  // The shared error has no callbacks and adds only a dot, the clone of first adds \"1.\", both
  // adds \"12.\", and second, which dropped the old callback, adds \"3.\".
  for (const auto& error : {GameError::LoadFailed, first->CloneWithCallbacks(), both, second}) {
    EXPECT_TRUE(dynamic_pointer_cast<const GameError>(error));
    EXPECT_TRUE(error->IsEqual(GameError::LoadFailed.Get()));
    for (const Listener<>& callBack : error->CallBack()) callBack();
    seen += ".";
  }
  EXPECT_EQ(seen, ".1.12.3.");
  EXPECT_FALSE(first->IsEqual(nullptr));
  EXPECT_FALSE(first->IsEqual(Error::GenericError.Get()));
}

TEST(ErrorModelTest, TheMostImportantErrorComesFirstAndNoneTwice) {
  const auto error = [](const char* name, std::int32_t priority, Text group = {}) {
    return MakeRef<const Error>(name, "", true, std::move(group), priority);
  };
  struct Case {
    const char* why;
    std::vector<Ref<const Error>> posted;
    std::string queue;
  };
  // The order \"acb\" arises because b goes right behind a, and then c does the same and pushes b
  // back. In \"xa\", b and c stay out, as a is of their group and at least as important. In
  // \"ba\", the more important b goes in front, but a isn't removed.
  for (const auto& [why, posted, queue] : std::vector<Case>{
           {"by priority", {error("a", 500), error("h", 1000), error("l", 0)}, "hal"},
           {"behind the first of its priority", {error("a", 500), error("b", 500), error("c", 500)}, "acb"},
           {"an equal one is in front", {error("a", 500), error("a", 500)}, "a"},
           {"an equal one is further back",
            {error("a", 500), error("b", 500), error("c", 500), error("b", 500)},
            "acb"},
           {"the same group has one at least as important",
            {error("x", 1000), error("a", 500, "g"), error("b", 500, "g"), error("c", 0, "g")},
            "xa"},
           {"a more important one of a group leaves the others",
            {error("a", 500, "g"), error("b", 1000, "g")},
            "ba"},
           {"another group", {error("a", 500, "g"), error("b", 500, "h")}, "ab"},
       }) {
    // Nothing is marked as displayed here, so a new error may take even the first place.
    ErrorModel model;
    for (const auto& one : posted) model.Post(one);
    std::string found;
    while (model.Any()) found += model.Pop()->Description;
    EXPECT_EQ(found, queue) << why;
  }
}

TEST(ErrorModelTest, WhoShowsErrorsHearsOfThoseThatWait) {
  ErrorModel model;
  std::vector<std::string> seen;
  model.Cleared.Add([&] { seen.push_back("cleared"); });
  model.Post(Error::GenericError);
  model.Subscribe([&] { seen.push_back(model.Peek()->Description); });
  // Equal to the one already waiting, so it isn't queued and the subscriber hears nothing more.
  model.Post(Error::GenericError);
  EXPECT_THAT(std::exchange(seen, {}), ElementsAre("ERROR_GENERIC"));

  model.Disable();
  bool dismissed = false;
  model.Post(Error::ApplicationStart, [&] { dismissed = true; });
  EXPECT_THAT(seen, ElementsAre());
  model.Enable();
  // The second call must not tell the subscriber again: one entry is expected for both.
  model.Enable();
  EXPECT_THAT(std::exchange(seen, {}), ElementsAre("ERROR_GENERIC"));
  // Both errors have the default priority, so the generic one, posted first, is popped first, and
  // the one with the callback follows.
  model.Pop();
  model.Pop()->CallBack().at(0)();
  EXPECT_TRUE(dismissed);

  model.Post(Error::GenericError);
  model.Disable();
  // Reset empties the queue, raises Cleared and enables the model again, though it was disabled
  // just before.
  model.Reset();
  EXPECT_FALSE(model.Any());
  EXPECT_TRUE(model.IsEnable());
  EXPECT_THAT(seen, ElementsAre("ERROR_GENERIC", "cleared"));
}

TEST(ErrorMapTest, TellsWhatToPostForAFailure) {
  enum class Code { NoGame, NoMoney, NoShop };
  ErrorMap<Code, GameError> errors;
  bool dismissed = false;
  errors.AddHandledError(Code::NoGame, MakeRef<GameError>("GAME"), [&] { dismissed = true; });
  // A key with a null error counts as handled, yet gives nothing to post. An unknown key gives
  // nothing either.
  errors.AddHandledError(Code::NoMoney, nullptr);
  EXPECT_TRUE(errors.IsHandledException(Code::NoMoney));
  EXPECT_FALSE(errors.ProcessException(Code::NoMoney));
  EXPECT_FALSE(errors.ProcessException(Code::NoShop));
  const auto error = errors.ProcessException(Code::NoGame);
  EXPECT_EQ(error->Description, "GAME");
  error->CallBack().at(0)();
  EXPECT_TRUE(dismissed);
}

}  // namespace
}  // namespace Veltro
