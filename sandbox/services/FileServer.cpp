/*
 * Answers GET and HEAD below "/files/" with the files of one folder, whole or as a byte range. The
 * constructor gives the server a handler that shares State with the object, so the switches set on
 * the object reach every later answer. A request's path is unescaped, loses its version, is
 * resolved on disk and checked to be inside the folder; then the range, the headers and the body
 * are worked out. The switches make answers ignore ranges, come in chunks or stop early.
 */
#include "sandbox/services/FileServer.h"

#include <algorithm>
#include <atomic>
#include <charconv>
#include <fstream>
#include <map>

#include "base/Text.h"

namespace Veltro {
namespace {

constexpr std::string_view Root = "/files/";

// Of links too, only those that stay in the folder lead to a file.
std::optional<std::filesystem::path> FindFile(const std::filesystem::path& folder, const std::string& name) {
  // System calls take a path only up to its first null character, so "a b.txt" with one behind it
  // would otherwise lead to "a b.txt".
  if (name.find('\0') != name.npos) return {};
  std::error_code error;
  const auto root = canonical(folder, error);
  // This resolves links and "..", and an absolute name replaces the folder altogether, so only the
  // result can tell where the file is.
  const auto file = canonical(folder / name, error);
  if (error || !is_regular_file(file, error)) return {};
  // Paths are compared by their parts, not letters: "/t/public2/x" isn't inside "/t/public",
  // though its text begins the same. The file is inside if all of the root's parts match.
  const bool isInside = std::ranges::mismatch(root, file).in1 == root.end();
  return isInside ? std::optional(file) : std::nullopt;
}

// Browsers use styles and scripts only by their type.
std::string TypeOf(const std::filesystem::path& file) {
  static const std::map<std::string, std::string, std::less<>> types{
      {".css", "text/css; charset=utf-8"},
      {".html", "text/html; charset=utf-8"},
      {".js", "text/javascript; charset=utf-8"},
      {".json", "application/json"},
      {".png", "image/png"},
      {".svg", "image/svg+xml"},
      {".txt", "text/plain; charset=utf-8"},
      {".zip", "application/zip"}};
  const auto type = types.find(file.extension().native());
  return type == types.end() ? "application/octet-stream" : type->second;
}

// A folder's name may end in "@" and eight digits, which say what version of it the client wants to have.
std::string WithoutVersion(std::string name) {
  constexpr std::size_t Digits = 8;
  for (std::size_t at = name.find('@'); at != name.npos; at = name.find('@', at + 1)) {
    // Only lowercase hexadecimal digits count. In "deep@3f2a9c41/page.txt" the "@" is at 4 and the
    // digits end at 13, which is 4 + 1 + 8, so "deep/page.txt" remains. In "a@b/page.txt" they end
    // at 3, and the name stays.
    const std::size_t end = name.find_first_not_of("0123456789abcdef", at + 1);
    if (end == at + 1 + Digits && name[end] == '/') return name.erase(at, end - at);
  }
  return name;
}

// Half open, so its length is End - First.
struct Range {
  std::uint64_t First = 0;
  std::uint64_t End = 0;  // behind the last byte
};

// "bytes=n-" or "bytes=n-m"; others count as none.
std::optional<Range> ReadRange(std::string_view header, std::uint64_t size) {
  if (!header.starts_with("bytes=")) return {};
  const auto parts = Split(header.substr(6), '-');
  if (parts.size() != 2) return {};
  const auto first = ParseInteger(parts[0]);
  // An open end becomes a huge number, which the size then cuts. "bytes=2-4" gives 2 and 5; the 1
  // is added as unsigned, so even INT64_MAX doesn't overflow. First isn't checked against the size
  // here.
  const auto last = parts[1].empty() ? INT64_MAX - 1 : ParseInteger(parts[1]);
  if (!first || !last || *first < 0 || *last < *first) return {};
  return Range{static_cast<std::uint64_t>(*first), std::min(static_cast<std::uint64_t>(*last) + 1, size)};
}

std::string Read(const std::filesystem::path& path, std::uint64_t first, std::uint64_t count) {
  std::ifstream file(path, std::ios::binary);
  std::string bytes(count, '\0');
  file.seekg(static_cast<std::streamoff>(first));
  file.read(bytes.data(), static_cast<std::streamsize>(count));
  // Reading fewer bytes than asked for also sets the stream's failure, so a file that has shrunk
  // meanwhile throws.
  if (!file) throw Exception("Can't read " + path.native());
  return bytes;
}

std::string Chunk(const std::string& bytes) {
  char size[16];
  const auto end = std::to_chars(size, std::end(size), bytes.size(), 16).ptr;
  // Ten bytes become "a", a line break, the bytes and a line break. No bytes give no chunk,
  // because one of size 0 would end the body.
  return bytes.empty() ? "" : std::string(size, end) + "\r\n" + bytes + "\r\n";
}

}  // namespace

struct FileServer::State {
  ServerAnswer Answer(const ServerRequest& request) const;

  const std::filesystem::path folder;
  std::atomic<bool> ignoresRanges = false;
  std::atomic<bool> hidesLengths = false;
  // The largest number means no limit.
  std::atomic<std::uint64_t> limit = UINT64_MAX;
};

FileServer::FileServer(Server& server, std::filesystem::path folder)
    : state_(std::make_shared<State>(std::move(folder))) {
  // The handler owns a share of the state, so it stays valid when the FileServer is gone.
  server.Serve(std::string(Root) + "*",
               [state = state_](const ServerRequest& request) { return state->Answer(request); });
}

ServerAnswer FileServer::State::Answer(const ServerRequest& request) const {
  if (request.Method != "GET" && request.Method != "HEAD") return {405};
  // The version goes before the file is looked up, so what is left of the name still has to pass
  // the check for the folder.
  const auto file = FindFile(folder, WithoutVersion(UnescapeUrl(request.Path().substr(Root.size()))));
  if (!file) return {404};

  const std::uint64_t size = file_size(*file);
  const std::string whole = "/" + std::to_string(size);
  const auto range = ignoresRanges ? std::nullopt : ReadRange(request.Header("Range").value_or(""), size);
  // Without this, end - first below would wrap around. An empty file has no range that passes.
  if (range && range->First >= size) return {416, "", {{"Content-Range", "bytes *" + whole}}};
  ServerAnswer answer{.Headers = {{"Content-Type", TypeOf(*file)}}};
  // By this name there is the back office, too, and a game's page could open itself here in a frame.
  if (request.Header("Host").value_or("").starts_with("localhost")) {
    answer.Headers.emplace_back("Content-Security-Policy", "frame-ancestors 'self'");
  }
  if (range) {
    // The header names the last byte itself: "bytes=7-" of 10 bytes gives "7-9/10".
    const std::string bytes = std::to_string(range->First) + "-" + std::to_string(range->End - 1);
    answer.Status = 206;
    answer.Headers.emplace_back("Content-Range", "bytes " + bytes + whole);
  }

  const auto [first, end] = range.value_or(Range{0, size});
  const std::uint64_t count = std::min<std::uint64_t>(end - first, limit);
  answer.Body = Read(*file, first, count);
  if (hidesLengths) {
    // A body that is cut short gets no closing chunk, so the client keeps waiting for more.
    answer.Body = Chunk(answer.Body) + (count < end - first ? "" : "0\r\n\r\n");
    answer.Headers.emplace_back("Transfer-Encoding", "chunked");
  } else {
    // This is the full length even if the limit cut the body: with a limit of 4, a file of 10
    // bytes promises 10 and sends 4.
    answer.Headers.emplace_back("Content-Length", std::to_string(end - first));
  }
  return answer;
}

void FileServer::IgnoreRanges(bool on) { state_->ignoresRanges = on; }
void FileServer::HideLengths(bool on) { state_->hidesLengths = on; }
void FileServer::StallAfter(std::optional<std::uint64_t> bytes) {
  state_->limit = bytes.value_or(UINT64_MAX);
}

}  // namespace Veltro
