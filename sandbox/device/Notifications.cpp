#include "sandbox/device/Notifications.h"

#include <optional>

#include "base/Clock.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Markup.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Program.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/HashMap.h"
#include "sandbox/server/ServerRequest.h"

namespace Veltro {
namespace {

using Lumen::Java;

struct Reminder {
  std::int64_t Id;
  DateTime Since;
  TimeSpan Delay;
  Text Title;
  Text Message;
  std::string Json;  // what the app is told when it is clicked
};

struct {
  std::string Program;
  std::optional<TimeSpan> Delay;
  std::string NextPush;
  std::vector<Reminder> Reminders;
} notifications;

const ProcessState freshNotifications([] { notifications = {}; });

void TellNotificationsBridge(const char* message, std::string json) {
  Lumen::World::Send("NotificationsBridge", message, std::move(json));
}

// The program ends when the reminder is gone, and then tells the action that was chosen. It takes the
// message, but not the title, for markup.
void ShowReminder(const Reminder& reminder) {
  const auto gone = [json = reminder.Json](bool, const std::string& chosen) {
    if (Trim(chosen) != "default") return;
    Lumen::Screen::Raise();
    TellNotificationsBridge("didReceiveLocalNotification", json);
  };
  const Lumen::Program program{
      .Words = {notifications.Program, "--app-name=Veltro", "--action=default=Open", "--",
                reminder.Title.value_or(""), EscapeMarkup(reminder.Message.value_or(""))},
      .KeepsOutput = true,
      .Ended = gone};
  if (const std::error_code problem = program.Start()) {
    Lumen::EngineLog::Warning(
        Format("{0} can't show a reminder: {1}", notifications.Program, problem.message()));
  }
}

const Lumen::FrameWork remind(Lumen::Phase::Input, 0, [] {
  std::vector<Reminder> due;
  std::erase_if(notifications.Reminders, [&, now = Clock::Current().UtcNow()](const Reminder& reminder) {
    if (now - reminder.Since < notifications.Delay.value_or(reminder.Delay)) return false;
    due.push_back(reminder);
    return true;
  });
  if (!Lumen::App::InBackground() || notifications.Program.empty()) return;
  for (const Reminder& reminder : due) ShowReminder(reminder);
});

Java::Value InitializeNotifications(AndroidClass::Arguments) {
  if (const std::string data = std::exchange(notifications.NextPush, {}); !data.empty()) {
    ServerRequest push;
    push.Target = "?" + data;
    JsonWriter json;
    json.BeginObject().Key("user_data").BeginObject();
    for (const FormField& field : push.Query()) {
      json.Key(field.Name).Value(field.Value);
    }
    json.EndObject().EndObject();
    TellNotificationsBridge("didReceiveRemoteNotification", json.Text());
  }
  return true;
}

Java::Value RegisterForNotifications(AndroidClass::Arguments) {
  JsonWriter json;
  json.BeginObject().Key("provider").Value(1);
  json.Key("registration_id").Value("push-" + Lumen::Facts::UniqueId()).EndObject();
  TellNotificationsBridge("didRegisterForRemoteNotifications", json.Text());
  return true;
}

Java::Value ScheduleReminder(AndroidClass::Arguments arguments) {
  const auto text = [&](std::size_t i) { return std::get<Text>(arguments[i]); };
  const std::int64_t seconds = std::get<std::int64_t>(arguments[0]);
  const std::int64_t id = std::get<std::int64_t>(arguments[4]);
  JsonWriter json;
  json.BeginObject().Key("id").Value(id).Key("title").Value(text(2)).Key("text").Value(text(3));
  json.Key("notification_profile").Value(text(5)).Key("user_data").BeginObject();
  for (const auto& [name, value] : HashMap::Of(arguments[6]).Entries) {
    json.Key(name).Value(std::get<Text>(value));
  }
  json.EndObject().EndObject();
  notifications.Reminders.push_back({id, Clock::Current().UtcNow(),
                                     TimeSpan::FromSeconds(static_cast<double>(seconds)), text(2), text(3),
                                     json.Text()});
  return {};
}

Java::Value CancelReminder(AndroidClass::Arguments arguments) {
  std::erase_if(notifications.Reminders, [id = std::get<std::int64_t>(arguments[0])](
                                             const Reminder& reminder) { return reminder.Id == id; });
  return {};
}

Java::Value CancelAllReminders(AndroidClass::Arguments) {
  notifications.Reminders.clear();
  return {};
}

const AndroidClass notificationsApi("com.kelvane.android.NotificationsApi",
                                    {{"initialize", InitializeNotifications},
                                     {"registerForNotifications", RegisterForNotifications},
                                     {"createNotificationChannel"},
                                     {"setRemoteNotificationChannel"},
                                     {"scheduleLocalNotification", ScheduleReminder},
                                     {"cancelLocalNotification", CancelReminder},
                                     {"cancelAllLocalNotifications", CancelAllReminders},
                                     {"hideAllDeliveredNotifications"},
                                     {"hideNotification"}},
                                    "Notifications");

}  // namespace

void NotificationsPlugin::SetProgram(std::string program) { notifications.Program = std::move(program); }
void NotificationsPlugin::SetDelay(TimeSpan delay) { notifications.Delay = delay; }
void NotificationsPlugin::OpenNext(std::string data) { notifications.NextPush = std::move(data); }

}  // namespace Veltro
