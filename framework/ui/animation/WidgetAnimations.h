/*
 * Gives each widget an enum of animation states and a component that accepts them. A clip's call
 * enters through the typed AnimationComplete of AnimationOf, which passes the state on to
 * AnimationBehaviour, where listeners are registered by state. ChangeLeaderboardRankingsAnimation
 * skips the typed layer and adds a way to set flags. The two classes at the end have no states:
 * they raise an event when their animation is over.
 */
#pragma once

#include <boost/describe/enum.hpp>

#include "framework/ui/animation/AnimationBehaviour.h"

// The animations of all widgets. Each state has the name of a trigger of its animator; clips report by
// calling AnimationComplete with one.
namespace Veltro {

// Narrows AnimationBehaviour to the states of one widget. The enums are scoped, so passing a state
// of another widget, or a bare number, to AnimationComplete doesn't compile.
template <class State>
class AnimationOf : public AnimationBehaviour {
 public:
  // The base must be named in the call: this method hides the inherited one, so a plain
  // AnimationComplete(state) would call itself without end.
  void AnimationComplete(State state) { AnimationBehaviour::AnimationComplete(state); }
};

// The macro defines the enum and also describes it, so the names of its values can be read at run
// time. That makes the spelling of a state matter: it has to change together with the trigger it
// stands for. Values count from 0 in the order written, here and below, so a name put in the
// middle shifts all that follow.
BOOST_DEFINE_FIXED_ENUM_CLASS(BalanceAnimationState, std::int32_t, BalanceUpdated)
class BalanceAnimation : public AnimationOf<BalanceAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LeaguePointsAnimationState, std::int32_t, LeaguePointsUpdated)
class LeaguePointsAnimation : public AnimationOf<LeaguePointsAnimationState> {};

// StartTitleAnimation comes after EndSwitcher, so it is 2; the order of the values needn't be the
// order in which they are reported.
BOOST_DEFINE_FIXED_ENUM_CLASS(SwitcherAnimationState, std::int32_t, StartSwitcher, EndSwitcher,
                              StartTitleAnimation)
class SwitcherAnimation : public AnimationOf<SwitcherAnimationState> {};

// Besides the stages of the bonus, the values include cues such as PlayCollectAudio, which travel
// the same way as any other state.
BOOST_DEFINE_FIXED_ENUM_CLASS(TimeBonusAnimationState, std::int32_t, CollectBonusReady, CollectBonus,
                              AttractCoins, PlayCollectAudio)
class TimeBonusAnimation : public AnimationOf<TimeBonusAnimationState> {};

// Derives from AnimationBehaviour directly, so nothing ties its AnimationComplete to this enum as
// AnimationOf would.
BOOST_DEFINE_FIXED_ENUM_CLASS(ChangeLeaderboardRankingsAnimationState, std::int32_t, MidUp, MidDown)
class ChangeLeaderboardRankingsAnimation : public AnimationBehaviour {
 public:
  using AnimationBehaviour::PlayAnimation;
  // An overload beside the inherited PlayAnimation. Without the using declaration above, it would
  // hide the inherited one from callers of this class.
  void PlayAnimation(const std::string& parameter, bool value);
};

BOOST_DEFINE_FIXED_ENUM_CLASS(ClubButtonAnimationState, std::int32_t, LobbyToClubsTransitionOut)
class ClubButtonAnimation : public AnimationOf<ClubButtonAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(ClubChatAnimationState, std::int32_t, OpenChat, CloseChat)
class ClubChatAnimation : public AnimationOf<ClubChatAnimationState> {};

// The end of the way out has a value of its own: ClubParticipationBonusOut is 1 and
// ClubParticipationBonusOutComplete is 2, so a listener of one isn't called for the other.
BOOST_DEFINE_FIXED_ENUM_CLASS(ClubParticipationBonusAnimationState, std::int32_t, ClubParticipationBonusIn,
                              ClubParticipationBonusOut, ClubParticipationBonusOutComplete)
class ClubParticipationBonusAnimation : public AnimationOf<ClubParticipationBonusAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(ClubSettngsMessagesAnimationState, std::int32_t, Opened, Closed)
class ClubSettingsMessagesAnimation : public AnimationOf<ClubSettngsMessagesAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(CrmTileAnimationState, std::int32_t, ShouldAnimate, AnimationStarted,
                              AnimationEnded)
class CrmTileAnimation : public AnimationOf<CrmTileAnimationState> {};

// The four audio cues stand last, from PlayWheelInAudio at 6 to PlayWheelOutAudio at 9, so a stage
// added before them would change their numbers.
BOOST_DEFINE_FIXED_ENUM_CLASS(DailyWheelAnimationState, std::int32_t, TouchToSpinReady, TouchToSpinPressed,
                              TouchToSpinComplete, SpinComplete, DailyWheelComplete, StartCoinCountTween,
                              PlayWheelInAudio, PlayCelebrationAudio, PlayCoinBurstAudio, PlayWheelOutAudio)
class DailyWheelAnimation : public AnimationOf<DailyWheelAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(DailyWheelTierGlowAnimationState, std::int32_t, GlowOnce, GlowLoop)
class DailyWheelTierGlowAnimation : public AnimationOf<DailyWheelTierGlowAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LevelProgressAnimationState, std::int32_t, Progress)
class LevelProgressAnimation : public AnimationOf<LevelProgressAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LevelUpAnimationState, std::int32_t, LevelUp)
class LevelUpAnimation : public AnimationOf<LevelUpAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LevelUpPopupAnimationState, std::int32_t, LevelUpIn, LevelUpOut)
class LevelUpPopupAnimation : public AnimationOf<LevelUpPopupAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LiveOpsAllocatedItemAnimationState, std::int32_t, TriggerIntro, TriggerOutro)
class LiveOpsAllocatedItemAnimation : public AnimationOf<LiveOpsAllocatedItemAnimationState> {};

// The same names and numbers as for LiveOpsAllocatedItemAnimation, but a separate type, so the
// states of the two can't be mixed up.
BOOST_DEFINE_FIXED_ENUM_CLASS(LiveOpsCoinsAnimationState, std::int32_t, TriggerIntro, TriggerOutro)
class LiveOpsCoinsAnimation : public AnimationOf<LiveOpsCoinsAnimationState> {};

// Four transitions come first and their completions follow in the same order, so each completion
// lies four places after its start: LobbyToHighRollerIn is 0 and LobbyToHighRollerInComplete is 4,
// HighRollerToLobbyOut is 3 and HighRollerToLobbyOutComplete is 7. PlayTransitionAudio is 8.
BOOST_DEFINE_FIXED_ENUM_CLASS(LobbyHighRollerTransitionAnimationState, std::int32_t, LobbyToHighRollerIn,
                              LobbyToHighRollerOut, HighRollerToLobbyIn, HighRollerToLobbyOut,
                              LobbyToHighRollerInComplete, LobbyToHighRollerOutComplete,
                              HighRollerToLobbyInComplete, HighRollerToLobbyOutComplete, PlayTransitionAudio)
class LobbyHighRollerTransitionAnimation : public AnimationOf<LobbyHighRollerTransitionAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(LobbyHoFTransitionAnimationState, std::int32_t, LobbyToHoFIn,
                              LobbyToHoFInComplete)
class LobbyHoFTransitionAnimation : public AnimationOf<LobbyHoFTransitionAnimationState> {};

// ManualBonusOut is 0, as is the first state of every other widget here; what tells them apart is
// the type.
BOOST_DEFINE_FIXED_ENUM_CLASS(ManualBonusAnimationState, std::int32_t, ManualBonusOut, ManualBonusOutComplete)
class ManualBonusAnimation : public AnimationOf<ManualBonusAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(MTJJackpotWinAnimationState, std::int32_t, TransitionOut)
class MTJJackpotWinAnimation : public AnimationOf<MTJJackpotWinAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(MTJTapToSpinAnimationState, std::int32_t, SpinOut)
class MTJTapToSpinAnimation : public AnimationOf<MTJTapToSpinAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(MtjFooterAnimationState, std::int32_t, FixWin, JackpotWin)
class MtjFooterAnimation : public AnimationOf<MtjFooterAnimationState> {};

// Shares FixWin and JackpotWin with MtjFooterAnimationState at the same numbers, 0 and 1, and adds
// TotalWinnings as 2.
BOOST_DEFINE_FIXED_ENUM_CLASS(MtjWheelCoinAnimationState, std::int32_t, FixWin, JackpotWin, TotalWinnings)
class MtjWheelCoinAnimation : public AnimationOf<MtjWheelCoinAnimationState> {};

// Opening and closing the language dropdown each have a completion right after them, at 5 and 7.
// TransitionIn and TransitionOut are followed by one TransitionComplete, whose name doesn't tell
// which of them ended.
BOOST_DEFINE_FIXED_ENUM_CLASS(SettingsAnimationState, std::int32_t, TransitionIn, TransitionOut,
                              TransitionComplete, CloseInmediate, LanguageDropdownOpen,
                              LangugageDropdownOpenComplete, LanguageDropdownClose,
                              LanguageDropdownCloseComplete)
class SettingsAnimation : public AnimationOf<SettingsAnimationState> {};

BOOST_DEFINE_FIXED_ENUM_CLASS(SingleJackpotWonAnimationState, std::int32_t, Completed, SingleJackpotOut)
class SingleJackpotWonAnimation : public AnimationOf<SingleJackpotWonAnimationState> {};

// ---- Two that only tell that they are over

class HallOfFameTransitionAnimation : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Animator> Animator;

  // Carries no argument: a listener learns that the animation ended, and has to know by itself
  // which one it subscribed to.
  Event<> AnimationCompletedEvent;

  void AnimationComplete() { AnimationCompletedEvent.Raise(); }
};

// Unlike the class above, it also starts its animation, and its event says which item has
// finished, so one handler can serve several items.
class ClubMissionCollectAnimation : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Animator> Animator;
  Lumen::Handle<Lumen::Object> rootParent;  // the whole mission item

  // Raised with rootParent, so the listener gets the whole item and not just the object that holds
  // this component.
  Event<Lumen::Handle<Lumen::Object>> AnimationCompletedEvent;

  void PlayAnimation(const std::string& parameter, bool value);
  void AnimationComplete() { AnimationCompletedEvent.Raise(rootParent); }
};

}  // namespace Veltro
