/*
 * Shows the entries of three static services as rows of tool panels, and turns presses on the
 * rows' buttons into calls to those services. A panel hands its prefab, layout and container to
 * ShowRows together with the service's current entries, and each row's UpdateWithValues then keeps
 * the name or id of its entry beside the texts. The buttons are wired in WhenCreated and look up
 * that name or id at the press. The values themselves stay in the services; a panel keeps just its
 * rows and a number for naming the entries it adds.
 */
#include "debug/profiling/views/StaticServiceViews.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "base/RoundedText.h"
#include "debug/profiling/CounterService.h"
#include "debug/profiling/StopwatchService.h"
#include "debug/profiling/TimestampService.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

// Each description names the base and the public handles of its class. Private state, such as an
// assigned name or the list of rows, stays out of it.
DESCRIBE(CounterView, (ToolRow),
         (_counterName, _counterValue, _counterDecrement, _counterIncrement, _counterReset))
DESCRIBE(CounterServiceView, (ServicePanel),
         (_addCounterButton, _scrollContainer, _counterViewsLayoutGroup, _counterViewPrefab))
DESCRIBE(StopwatchView, (ToolRow), (_nameText, _valueText, _pauseButton, _pauseButtonText, _resetButton))
DESCRIBE(StopwatchServiceView, (ServicePanel),
         (_addStopwatchButton, _scrollContainer, _stopwatchViewsLayoutGroup, _stopwatchViewPrefab))
DESCRIBE(TimestampView, (ToolRow),
         (_nameText, _timeText, _timeSinceLastLogText, _timeSinceLastIdenticalLogText, _resetButton))
DESCRIBE(TimestampServiceView, (ServicePanel),
         (_addTimestampButton, _scrollContainer, _viewsLayoutGroup, _timestampViewPrefab))

// ---- Counters

void CounterView::WhenCreated() {
  // The lambdas hold the row, not the name, so a press acts on the counter that UpdateWithValues
  // assigned last. A name captured here would stay what it was at this moment.
  _counterReset->Clicked.Add(this, [this] { CounterService::Reset(assignedCounterName_); });
  _counterDecrement->Clicked.Add(this, [this] { CounterService::Decrement(assignedCounterName_); });
  _counterIncrement->Clicked.Add(this, [this] { CounterService::Increment(assignedCounterName_); });
}

void CounterView::UpdateWithValues(const std::string& counterName, std::int32_t counterValue) {
  // The three buttons use this as their key. Changing the texts alone would leave them acting on
  // the row's former counter.
  assignedCounterName_ = counterName;
  _counterName->SetText(counterName);
  _counterValue->SetText(ToText(counterValue));
}

CounterServiceView::CounterServiceView()
    : ServicePanel({[] { CounterService::PrintCountersToFile(FileSaveAction::PrintFilePath); },
                    [] { CounterService::PrintCountersToServer(ServerSuccessAction::PrintUrl); },
                    &CounterService::ResetCounters}) {}

void CounterServiceView::WhenCreated() {
  _addCounterButton->Clicked.Add(this, &CounterServiceView::AddCounter);
  ServicePanel::WhenCreated();
}

void CounterServiceView::EachFrame() {
  ServicePanel::EachFrame();
  ShowRows({_counterViewPrefab, _counterViewsLayoutGroup, _scrollContainer}, counterViews_,
           CounterService::Counters(), [](CounterView& row, const auto& counter) {
             row.UpdateWithValues(counter.first, counter.second);
           });
}

// Needs no refresh of its own, since EachFrame passes the new counter to ShowRows. The number is
// raised before it is used, so the first press adds "CustomCounter-1", with the value 0.
void CounterServiceView::AddCounter() {
  CounterService::Add(Format("{0}-{1}", CustomCounterBaseName, ++customCountersAdded_), 0);
}

// ---- Stopwatches

void StopwatchView::WhenCreated() {
  _pauseButton->Clicked.Add(this, &StopwatchView::PauseOrResume);
  _resetButton->Clicked.Add(this, [this] { StopwatchService::Reset(assignedStopwatchName_); });
}

void StopwatchView::UpdateWithValues(const std::string& stopwatchName, double seconds) {
  assignedStopwatchName_ = stopwatchName;
  _nameText->SetText(stopwatchName);
  _valueText->SetText(RoundedText(seconds, 1, 1) + "s");
  // Comes last because it asks the service about the name assigned above; earlier, the button
  // would speak of the row's former stopwatch.
  UpdateUi();
}

// The text says what a press would do, not how things stand: a running stopwatch offers "Pause",
// any other "Resume".
void StopwatchView::UpdateUi() {
  _pauseButtonText->SetText(StopwatchService::IsRunning(assignedStopwatchName_) ? "Pause" : "Resume");
}

// Asks the service anew instead of trusting the button's text, as the stopwatch may have been
// started or paused elsewhere since the last update.
void StopwatchView::PauseOrResume() {
  if (StopwatchService::IsRunning(assignedStopwatchName_)) {
    StopwatchService::Pause(assignedStopwatchName_);
  } else {
    // The call that AddStopwatch makes for a new name also sets a paused stopwatch going again.
    StopwatchService::Start(assignedStopwatchName_);
  }
  UpdateUi();
}

StopwatchServiceView::StopwatchServiceView()
    : ServicePanel({[] { StopwatchService::PrintStopwatchesToFile(FileSaveAction::PrintFilePath); },
                    [] { StopwatchService::PrintStopwatchesToServer(ServerSuccessAction::PrintUrl); },
                    &StopwatchService::ResetStopwatches}) {}

void StopwatchServiceView::WhenCreated() {
  _addStopwatchButton->Clicked.Add(this, &StopwatchServiceView::AddStopwatch);
  ServicePanel::WhenCreated();
}

void StopwatchServiceView::UpdateUi() {
  ServicePanel::UpdateUi();
  ShowRows({_stopwatchViewPrefab, _stopwatchViewsLayoutGroup, _scrollContainer}, stopwatchViews_,
           StopwatchService::Stopwatches(), [](StopwatchView& row, const auto& stopwatch) {
             // Elapsed is read while the row is filled, so the seconds shown are those of the
             // latest UpdateUi.
             row.UpdateWithValues(stopwatch.first, stopwatch.second.Elapsed().TotalSeconds());
           });
}

void StopwatchServiceView::AddStopwatch() {
  StopwatchService::Start(Format("{0}-{1}", CustomStopwatchBaseName, ++customStopwatchesAdded_));
  UpdateUi();
}

// ---- Timestamps

void TimestampView::WhenCreated() {
  // Removes the one timestamp that the row shows. The id is the key here, because two logs may
  // have the same text.
  _resetButton->Clicked.Add(this, [this] { TimestampService::Remove(assignedTimestampId_); });
}

void TimestampView::UpdateWithValues(const TimestampWithIntervals& timestamp) {
  // Both figures count from an earlier log, hence the plus in front of the seconds.
  const auto interval = [](double seconds) { return "+" + RoundedText(seconds, 3, 3) + "s"; };
  assignedTimestampId_ = timestamp.Id;
  _nameText->SetText(timestamp.Log.Log);
  _timeText->SetText(timestamp.Log.DateTime.TimeText());
  _timeSinceLastLogText->SetText(interval(timestamp.SinceLast));
  _timeSinceLastIdenticalLogText->SetText(interval(timestamp.SinceLastIdentical));
}

TimestampServiceView::TimestampServiceView()
    : ServicePanel({[] { TimestampService::PrintTimestampsToFile(FileSaveAction::PrintFilePath); },
                    [] { TimestampService::PrintTimestampsToServer(ServerSuccessAction::PrintUrl); },
                    &TimestampService::Reset}) {}

void TimestampServiceView::WhenCreated() {
  _addTimestampButton->Clicked.Add(this, &TimestampServiceView::AddTimestamp);
  ServicePanel::WhenCreated();
}

void TimestampServiceView::UpdateUi() {
  ServicePanel::UpdateUi();
  ShowRows(
      {_timestampViewPrefab, _viewsLayoutGroup, _scrollContainer}, timestampViews_,
      TimestampService::WithIntervals(),
      [](TimestampView& row, const TimestampWithIntervals& timestamp) { row.UpdateWithValues(timestamp); });
}

// The number rises with each press, so one panel logs "CustomTimestamp-1", then
// "CustomTimestamp-2", and no press repeats the text of another.
void TimestampServiceView::AddTimestamp() {
  TimestampService::LogNow(Format("{0}-{1}", CustomTimestampBaseName, ++customTimestampsAdded_));
  UpdateUi();
}

}  // namespace Veltro
