/*
 * Turns typed calls into a method and a payload text, and passes both to the native engine.
 * Commands go through Publish, which drops the engine's reply and lets exceptions reach the
 * caller. Creating, restarting and triggering go through Ask, which reads the reply as a bool and
 * turns an exception into a logged false. Payloads with a structure are written by the
 * translators, plain numbers and bools by ToJSon.
 */
#pragma once

#include <functional>

#include "games/kit/native/IPavexLogger.h"
#include "games/kit/native/IPavexNative.h"
#include "games/kit/payloads/PayloadJson.h"
#include "games/kit/payloads/PayloadTranslators.h"

namespace Veltro {

// All that a game can be asked, as its version of the engine spells it.
class PavexMethods final {
 public:
  // The translators are held by reference, so they must outlive this object.
  PavexMethods(Ref<IPavexNative> pavexNative, IPayloadTranslators& translators, Ref<IPavexLogger> logger)
      : native_(std::move(pavexNative)), translators_(translators), logger_(std::move(logger)) {}

  // Drawing has its own native call, with neither a method nor a payload.
  void Render() const { native_->Render(); }

  void SetBalance(std::int64_t balance) const { Publish(PavexMethod::SetBalance, balance); }
  void SetMuted(bool muted) const { Publish(PavexMethod::SetMuted, muted); }
  void SetVolume(float volume) const { Publish(PavexMethod::SetVolume, volume); }
  void SetEnabled(bool enabled) const { Publish(PavexMethod::SetEnabled, enabled); }
  void SetBetIndex(std::int64_t index) const { Publish(PavexMethod::SetBet, index); }
  void SetOptionalAssetsAvailable(bool available) const {
    Publish(PavexMethod::SetOptionalAssetsAvailable, available);
  }
  void SetPaused(bool paused) const { Publish(PavexMethod::SetPaused, paused); }

  void TouchStart(IPavexTouch& touch) const { Publish(PavexMethod::StartTouch, touch); }
  void TouchMove(IPavexTouch& touch) const { Publish(PavexMethod::MoveTouch, touch); }
  void TouchEnd(IPavexTouch& touch) const { Publish(PavexMethod::EndTouch, touch); }
  // Uses the same translator as TouchStart; only the published method tells the engine that these
  // are game coordinates.
  void GameCoordinateTouchStart(IPavexTouch& touch) const {
    Publish(PavexMethod::StartGameCoordinateTouch, touch);
  }
  void GameCoordinateTouchMove(IPavexTouch& touch) const {
    Publish(PavexMethod::MoveGameCoordinateTouch, touch);
  }
  void GameCoordinateTouchEnd(IPavexTouch& touch) const {
    Publish(PavexMethod::EndGameCoordinateTouch, touch);
  }

  void IncrementBet() const { Publish(PavexMethod::IncrementBet); }
  void DecrementBet() const { Publish(PavexMethod::DecrementBet); }
  void MaxBet() const { Publish(PavexMethod::MaxBet); }
  void UpdateMinBetLevel(std::int32_t level) const { Publish(PavexMethod::UpdateMinBetLevel, level); }
  void UpdateMaxBetLevel(std::int32_t level) const { Publish(PavexMethod::UpdateMaxBetLevel, level); }
  void Spin() const { Publish(PavexMethod::Spin); }
  void NotifyAutoPlay(bool on) const { Publish(PavexMethod::NotifyAutoPlay, on); }
  void SetTimerModifier(float speed) const { Publish(PavexMethod::SetTimerModifier, speed); }
  // Calls native_ itself because Publish would pick the template for this type and write it with
  // ToJSon instead of its translator.
  void JackpotWinAvailable(IJackpotWinPayload& win) const {
    native_->Publish(PavexMethod::JackpotWinAvailable, translators_.JackpotWinPayloadTranslator(win));
  }
  void UpdateJackpots(IJackpotUpdatePayload& jackpots) const {
    native_->Publish(PavexMethod::UpdateJackpotLevels, translators_.JackpotUpdateTranslator(jackpots));
  }
  void ClearRecoveryData() const { Publish(PavexMethod::ClearRecoveryData); }
  void RecoverySaved() const { Publish(PavexMethod::RecoverySaved); }
  void ReconnectSocket() const { Publish(PavexMethod::ReconnectSocket); }

  // Whether the engine does it.
  bool CreateGame(const Ref<Configuration::IPavexConfiguration>& configuration) const {
    // The lambda may capture by reference because Ask runs it before returning. It dereferences
    // the configuration, which must not be null.
    return Ask(PavexMethod::CreateGame,
               [&] { return translators_.PavexConfigurationTranslator(*configuration); });
  }
  bool RestartGame(const Ref<Configuration::IPavexConfiguration>& configuration) const {
    return Ask(PavexMethod::RestartGame,
               [&] { return translators_.PavexConfigurationTranslator(*configuration); });
  }
  bool TriggerFeature(std::int32_t featureId) const {
    return Ask(PavexMethod::Trigger, [featureId] { return ToJSon(featureId); });
  }
  void DestroyGame() const;

 private:
  void Publish(const PavexMethod& method) const { native_->Publish(method, {}); }
  // Serves the numbers and bools above; their C++ type decides which ToJSon is called, so keep the
  // parameter types of the setters as the engine expects them.
  template <class T>
  void Publish(const PavexMethod& method, T value) const {
    native_->Publish(method, ToJSon(value));
  }
  // For a touch this overload and the template match equally well, and C++ then prefers the
  // non-template. Without it, touches would go to ToJSon.
  void Publish(const PavexMethod& method, IPavexTouch& touch) const {
    native_->Publish(method, translators_.PavexTouchTranslator(touch));
  }
  // Takes a function rather than a finished text, so that building the payload falls under the
  // same catch as sending it.
  bool Ask(const PavexMethod& method, const std::function<Text()>& parameters) const;

  const Ref<IPavexNative> native_;
  IPayloadTranslators& translators_;
  // Used by Ask alone; a failure in Publish is not logged here.
  const Ref<IPavexLogger> logger_;
};

}  // namespace Veltro
