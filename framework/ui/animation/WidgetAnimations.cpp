/*
 * Describes the widget animations by name, with their bases and the members that can be reached
 * that way, and defines the two PlayAnimation methods that set a flag on an animator. The
 * remaining behaviour is inherited or written inline in the header.
 */
#include "framework/ui/animation/WidgetAnimations.h"

#include "base/Classes.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// The base given is AnimationBehaviour, also for classes that reach it through AnimationOf; the
// template between them isn't described. ChangeLeaderboardRankingsAnimation has an empty list
// because it declares no AnimationComplete of its own. The last two classes derive straight from
// Lumen::Component, so they list their Animator themselves.
DESCRIBE(BalanceAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LeaguePointsAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(SwitcherAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(TimeBonusAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(ChangeLeaderboardRankingsAnimation, (AnimationBehaviour), ())
DESCRIBE(ClubButtonAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(ClubChatAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(ClubParticipationBonusAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(ClubSettingsMessagesAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(CrmTileAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(DailyWheelAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(DailyWheelTierGlowAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LevelProgressAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LevelUpAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LevelUpPopupAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LiveOpsAllocatedItemAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LiveOpsCoinsAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LobbyHighRollerTransitionAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(LobbyHoFTransitionAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(ManualBonusAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(MTJJackpotWinAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(MTJTapToSpinAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(MtjFooterAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(MtjWheelCoinAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(SettingsAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(SingleJackpotWonAnimation, (AnimationBehaviour), (AnimationComplete))
DESCRIBE(HallOfFameTransitionAnimation, (Lumen::Component), (Animator, AnimationComplete))
DESCRIBE(ClubMissionCollectAnimation, (Lumen::Component), (Animator, rootParent, AnimationComplete))

void ChangeLeaderboardRankingsAnimation::PlayAnimation(const std::string& parameter, bool value) {
  // The Animator is inherited here. A flag is set to a given value, so a second call with false
  // takes back what true did.
  Animator->SetFlag(parameter, value);
}

// This class isn't an AnimationBehaviour, so it has no PlayAnimation to inherit and sets the flag
// on its own Animator.
void ClubMissionCollectAnimation::PlayAnimation(const std::string& parameter, bool value) {
  Animator->SetFlag(parameter, value);
}

}  // namespace Veltro
