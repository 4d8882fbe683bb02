#include <archive.h>
#include <archive_entry.h>
#include <locale.h>

#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>
#include <filesystem>
#include <functional>
#include <memory>

#include "base/Format.h"
#include "base/Json.h"
#include "lumen/device/Files.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t PartSize = 64 * 1024;  // that is read at once

struct ZipEntry {
  fs::path Path;  // below the target
  bool IsFolder;
  std::uint64_t Size;
};

// Throws for what is neither a file nor a folder, and for what would lie outside of the target.
ZipEntry EntryOf(archive_entry* entry) {
  const char* name = archive_entry_pathname(entry);
  if (!name) throw Exception("The archive has a name that can't be read");
  const fs::path path = fs::path(name).lexically_normal();
  if (path.empty() || path.is_absolute() || *path.begin() == "..") {
    throw Exception(Format("{0} leads out of the folder", name));
  }
  const auto type = archive_entry_filetype(entry);
  if (type != AE_IFREG && type != AE_IFDIR)
    throw Exception(Format("{0} is neither a file nor a folder", name));
  return {path, type == AE_IFDIR, static_cast<std::uint64_t>(archive_entry_size(entry))};
}

[[noreturn]] void ThrowErrorOf(archive* zip) {
  throw Exception(Format("The archive can't be read: {0}", archive_error_string(zip)));
}

void EachEntry(const std::string& file, const std::function<void(archive*, const ZipEntry&)>& visit) {
  const std::unique_ptr<archive, int (*)(archive*)> zip(archive_read_new(), archive_read_free);
  const auto check = [&](int answer) {
    if (answer != ARCHIVE_OK) ThrowErrorOf(zip.get());
  };
  // By the list at the archive's end, so one that is cut short isn't taken for whole.
  check(archive_read_support_format_zip_seekable(zip.get()));
  check(archive_read_open_filename(zip.get(), file.c_str(), PartSize));
  archive_entry* entry = nullptr;
  for (int answer; (answer = archive_read_next_header(zip.get(), &entry)) != ARCHIVE_EOF;) {
    check(answer);
    visit(zip.get(), EntryOf(entry));
  }
}

// Looks through the whole archive first, so that a name or a size which it refuses leaves nothing behind.
void Unpack(const std::string& file, const fs::path& folder, const std::function<void(double)>& progress) {
  create_directories(folder);
  const std::uint64_t room = space(folder).available;
  std::uint64_t whole = 0;
  EachEntry(file, [&](archive*, const ZipEntry& entry) {
    if (entry.Size > room - whole) throw Exception("There is no room for its contents");
    whole += entry.Size;
  });

  std::uint64_t written = 0;
  std::uint64_t percent = 0;
  std::string part(PartSize, '\0');
  EachEntry(file, [&](archive* zip, const ZipEntry& entry) {
    const fs::path path = folder / entry.Path;
    create_directories(entry.IsFolder ? path : path.parent_path());
    if (entry.IsFolder) return;
    remove(path);  // it may be a link, or the archive itself
    Lumen::FileStream out(path, Lumen::FileStream::Mode::CreateNew, Lumen::FileStream::Access::Write);
    for (std::uint64_t left = entry.Size;;) {
      const la_ssize_t count = archive_read_data(zip, part.data(), part.size());
      if (count < 0) ThrowErrorOf(zip);
      if (count == 0) break;
      const auto size = static_cast<std::uint64_t>(count);
      if (size > left) throw Exception(Format("{0} is larger than announced", entry.Path.native()));
      left -= size;
      out.Write({part.data(), size});
      written += size;
      if (written * 100 / whole == percent) continue;
      percent = written * 100 / whole;
      progress(static_cast<double>(percent) / 100);
    }
    out.Flush();  // the app notes that it has these files, and a power cut may follow
  });
}

void ReportUnzip(const std::string& id, bool isPending, double progress, const std::string& exception) {
  JsonWriter report;
  report.BeginObject().Key("id").Value(id).Key("pending").Value(isPending ? 1 : 0);
  report.Key("progress").Value(progress).Key("exception").Value(exception).EndObject();
  Lumen::World::Send("VeltroInternal", "UnzipCallback", report.Text());
}

AndroidClass::Value Unzip(AndroidClass::Arguments arguments) {
  static boost::asio::thread_pool thread(1);
  const auto text = [&](std::size_t i) { return std::get<Text>(arguments[i]).value(); };
  boost::asio::post(thread, [id = text(0), file = text(1), folder = text(2)] {
    // Otherwise libarchive reads no names but those in ASCII.
    static const locale_t utf8 = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    uselocale(utf8);
    std::string exception;
    try {
      Unpack(file, folder, [&](double progress) { ReportUnzip(id, true, progress, ""); });
    } catch (...) {
      exception = CurrentFailure()->what();
    }
    ReportUnzip(id, false, 1, exception);
  });
  return {};
}

const AndroidClass decompress("com.kelvane.android.Decompress", {{"Unzip", Unzip}});

}  // namespace
}  // namespace Veltro
