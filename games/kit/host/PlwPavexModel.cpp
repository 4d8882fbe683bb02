/*
 * Launches a game as a chain of promises: selection on the backend if the session has no
 * configuration yet, then the game's own package, then the common one. The current session, set
 * before anything else, decides whether a late answer still counts.
 */
#include "games/kit/host/PlwPavexModel.h"

#include "backend/api/IEbrixService.h"
#include "core/promises/PromiseChain.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseWrapper.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexFrameworkBridge.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

Ref<Promise<>> PlwPavexModel::StartGame(const Ref<IGameSession>& session) {
  SetCurrentGameSession(session);
  return PromiseSequence::Make()
      ->Chain(
          this, [this, session] { return SelectGame(session); }, !session->HasConfiguration())
      ->Chain(this,
              [this, session] {
                // Asked again because the session may have been dropped or replaced during the
                // selection; the failed promise keeps the packages from being loaded.
                if (CurrentGameSession() == session) return Bridge()->LoadAsset(session->Game(), true);
                return PromiseUtil::CreateFailedPromise(
                    MakeFailure<OperationAbortedException>("Nobody waits for the game any more"));
              })
      ->Chain(this, [this] { return Bridge()->LoadAsset(Bridge()->DefaultCommonAsset(), true); })
      ->Do();
}

Ref<Promise<>> PlwPavexModel::SelectGame(const Ref<IGameSession>& session) {
  const auto answer = VeltroContext()->Ebrix()->SelectGame(session->TileId());
  answer
      ->Then(this,
             [this, session](const Ref<ISelectedGameConfiguration>& selected) {
               if (CurrentGameSession() != session) return;  // nobody waits for it any more
               session->SetConfiguration(MakeRef<SelectedGameConfigurationDecorator>(*selected));
               Bridge()->StartGame(session->Game(), session->Bet());
             })
      ->Fail(this, [this, session](const Failure&) {
        // A later launch may have set its own session by now, which this refusal must not clear.
        if (CurrentGameSession() == session) SetCurrentGameSession(nullptr);
      });
  return PromiseWrapper<Ref<ISelectedGameConfiguration>>::Make(answer);
}

}  // namespace Veltro
