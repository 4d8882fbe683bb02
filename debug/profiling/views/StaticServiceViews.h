/*
 * Declares the rows and panels for counters, stopwatches and timestamps, one pair for each
 * service. A panel owns the list of its rows and fills them from its service, while a row
 * remembers which entry it shows so that its buttons can act on it. The counters are renewed in
 * EachFrame, the other two in UpdateUi, which their Add methods therefore call themselves.
 */
#pragma once

#include <cstdint>
#include <string>

#include "debug/profiling/ToolPanel.h"

namespace Lumen {
class PlainLabel;
}

namespace Veltro {

// ---- Counters

class CounterView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::PlainLabel> _counterName;
  Lumen::Handle<Lumen::Label> _counterValue;
  Lumen::Handle<Lumen::Button> _counterDecrement;
  Lumen::Handle<Lumen::Button> _counterIncrement;
  Lumen::Handle<Lumen::Button> _counterReset;

  void UpdateWithValues(const std::string& counterName, std::int32_t counterValue);

 private:
  void WhenCreated() override;

  // The key for the buttons, empty until the first UpdateWithValues.
  std::string assignedCounterName_;
};

// Follows its service in each frame, so that a press is seen at once.
class CounterServiceView final : public ServicePanel {
 public:
  static constexpr const char* CustomCounterBaseName = "CustomCounter";

  CounterServiceView();

  Lumen::Handle<Lumen::Button> _addCounterButton;
  Lumen::Handle<Lumen::RectTransform> _scrollContainer;
  Lumen::Handle<Lumen::Layout> _counterViewsLayoutGroup;
  Lumen::Handle<Lumen::Object> _counterViewPrefab;

  void AddCounter();

 private:
  void WhenCreated() override;
  void EachFrame() override;

  // Kept between frames and handed to ShowRows each time, together with the counters of that
  // moment.
  std::vector<Lumen::Handle<CounterView>> counterViews_;
  // Counts the presses on this view, not the counters in the service: resetting those does not
  // lower it.
  std::int32_t customCountersAdded_ = 0;
};

// ---- Stopwatches

class StopwatchView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::PlainLabel> _nameText;
  Lumen::Handle<Lumen::Label> _valueText;
  Lumen::Handle<Lumen::Button> _pauseButton;
  Lumen::Handle<Lumen::Label> _pauseButtonText;
  Lumen::Handle<Lumen::Button> _resetButton;

  void UpdateWithValues(const std::string& stopwatchName, double seconds);
  // Renews the pause button's text alone. It asks the service by the assigned name, so
  // UpdateWithValues has to come first.
  void UpdateUi();

 private:
  void WhenCreated() override;
  void PauseOrResume();

  std::string assignedStopwatchName_;
};

// Renews its rows in UpdateUi, where each stopwatch's elapsed time is turned into seconds.
class StopwatchServiceView final : public ServicePanel {
 public:
  static constexpr const char* CustomStopwatchBaseName = "CustomStopwatch";

  StopwatchServiceView();

  Lumen::Handle<Lumen::Button> _addStopwatchButton;
  Lumen::Handle<Lumen::RectTransform> _scrollContainer;
  Lumen::Handle<Lumen::Layout> _stopwatchViewsLayoutGroup;
  Lumen::Handle<Lumen::Object> _stopwatchViewPrefab;

  void AddStopwatch();
  void UpdateUi() override;

 private:
  void WhenCreated() override;

  std::vector<Lumen::Handle<StopwatchView>> stopwatchViews_;
  std::int32_t customStopwatchesAdded_ = 0;
};

// ---- Timestamps

struct TimestampWithIntervals;

class TimestampView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::PlainLabel> _nameText;
  Lumen::Handle<Lumen::Label> _timeText;
  Lumen::Handle<Lumen::Label> _timeSinceLastLogText;
  Lumen::Handle<Lumen::Label> _timeSinceLastIdenticalLogText;
  Lumen::Handle<Lumen::Button> _resetButton;

  // Takes the id as well as the texts, so the reset button follows the row to its new timestamp.
  void UpdateWithValues(const TimestampWithIntervals& timestamp);

 private:
  void WhenCreated() override;

  // Stays 0 until the first UpdateWithValues.
  std::int32_t assignedTimestampId_ = 0;
};

// The intervals it shows are not kept here: each UpdateUi asks the service for them again.
class TimestampServiceView final : public ServicePanel {
 public:
  static constexpr const char* CustomTimestampBaseName = "CustomTimestamp";

  TimestampServiceView();

  Lumen::Handle<Lumen::Button> _addTimestampButton;
  Lumen::Handle<Lumen::RectTransform> _scrollContainer;
  Lumen::Handle<Lumen::Layout> _viewsLayoutGroup;
  Lumen::Handle<Lumen::Object> _timestampViewPrefab;

  void AddTimestamp();
  void UpdateUi() override;

 private:
  void WhenCreated() override;

  std::vector<Lumen::Handle<TimestampView>> timestampViews_;
  std::int32_t customTimestampsAdded_ = 0;
};

}  // namespace Veltro
