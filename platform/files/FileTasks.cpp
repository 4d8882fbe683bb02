/*
 * Does slow file work away from the caller and settles a promise with what comes of it. Reading
 * and writing run as a job on a clock thread, and the scheduler then gets the step that settles
 * the promise. Unpacking on Android goes to a Java class instead, whose reports come back as text
 * and find their promise by id in a shared map.
 */
#include "platform/files/FileTasks.h"

#include <map>

#include "base/Classes.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "core/threads/Scheduler.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

// Works on a thread of the clock's. What the work returns or throws settles the promise.
template <class... T, class Work>
void SettleLater(const Ref<Promise<T...>>& outcome, Work work) {
  Clock::Current().StartTimer({}, [outcome, work = std::move(work), scheduler = Scheduler::Instance()] {
    // Only the work runs inside the try. Settling is left to the scheduler, so an exception from a
    // promise's handler never counts as a failure of the work.
    std::function<void()> settle;
    try {
      if constexpr (sizeof...(T) == 0) {
        work();
        settle = [outcome] { outcome->Dispatch(); };
      } else {
        // Without mutable the captured result would be const, and the move would turn into a copy.
        settle = [outcome, result = work()]() mutable { outcome->Dispatch(std::move(result)); };
      }
    } catch (...) {
      settle = [outcome, failure = CurrentFailure()] { outcome->ReportFail(failure); };
    }
    scheduler->SubmitAction(std::move(settle));
  });
}

std::map<std::string, Ref<Promise<>>> unzips;  // those that the plug-in hasn't finished, by task id

const ProcessState freshFileTasks([] { unzips.clear(); });

}  // namespace

ReadFileTask::ReadFileTask(std::filesystem::path path) {
  SettleLater(outcome_, [path = std::move(path)] { return Lumen::Files::Read(path); });
}

WriteFileTask::WriteFileTask(std::filesystem::path path, std::string bytes) {
  SettleLater(outcome_, [path = std::move(path), bytes = std::move(bytes)] {
    create_directories(path.parent_path());
    Lumen::Files::Write(path, bytes);
  });
}

// The folder is made before the task fails, so it is there afterwards.
IosUnzipTask::IosUnzipTask(std::string archive, std::filesystem::path folder) {
  SettleLater(outcome_, [archive = std::move(archive), folder = std::move(folder)] {
    create_directories(folder);
    Log::Warn("IosUnzipTask", "Can't unzip {0}", archive);
    throw InvalidOperationException("Unzipping is not implemented");
  });
}

// What the plug-in reports to.
class AndroidUnzipCallback : public Lumen::Component {
 public:
  // A report with pending other than 0 only passes on progress. The last one has pending 0, and an
  // empty exception means success. Unknown ids are ignored.
  void UnzipCallback(const std::string& text) {
    const auto report = KeptJson::Parse(text);
    const std::string id = (*report)["id"].AsString();
    const auto unzip = unzips.find(id);
    if (unzip == unzips.end()) return;
    const Ref<Promise<>> outcome = unzip->second;
    if ((*report)["pending"].AsInt() != 0) return outcome->ReportProgress((*report)["progress"].AsFloat());

    const std::string exception = report->TextOf("exception");
    // Erased before any handler runs, so a handler that asks for the same archive again starts a
    // new unpacking. The copied Ref keeps the promise alive.
    unzips.erase(unzip);
    if (exception.empty()) return outcome->Dispatch();
    outcome->ReportFail(
        MakeFailure<UnzipException>(Format("Unable to unzip {0}. Device could be out of storage space.", id),
                                    MakeFailure<Exception>(exception)));
  }
};

DESCRIBE(AndroidUnzipCallback, (Lumen::Component), (UnzipCallback))

AndroidUnzipTask::AndroidUnzipTask(const std::string& archive, std::string folder) {
  VeltroSingleton::GetMonoBehaviourSingletonObject<AndroidUnzipCallback>(false);
  // With this, "games" and "games/" give the same id and share one unpacking.
  if (!folder.ends_with('/')) folder += '/';
  const std::string id = Format("{0}*{1}", archive, folder);
  // A new entry holds a null Ref. The test of isNew comes first below, so that null is replaced
  // and not dereferenced.
  const auto [unzip, isNew] = unzips.try_emplace(id);
  // One that was aborted is no answer for those who come later, although the plug-in still unpacks.
  if (isNew || unzip->second->State() != PromiseState::Pending) unzip->second = MakeRef<Promise<>>();
  outcome_ = unzip->second;
  if (!isNew) return;
  try {
    Lumen::Java::CallStatic("com.kelvane.android.Decompress", "Unzip", id, archive, folder);
  } catch (...) {
    // A refused call brings no report, so the entry must go or later requests would wait for one.
    unzips.erase(id);
    outcome_->ReportFail(CurrentFailure());
  }
}

}  // namespace Veltro
