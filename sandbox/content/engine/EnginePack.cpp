/*
 * Builds one pack for each platform from a game's folder, and writes it with all that is served
 * beside it. PackEngineGame runs EnginePacker::Pack, in which pack.json decides what textures,
 * sequences, letters, videos and sounds the workshop draws or encodes for the PackWriters. The
 * letters' positions gather in letters_ on the way, so Letters may be asked only after Pack. The
 * manifest and then the archives come last. Platforms, packs_ and the result of Pack are matched
 * by index and must keep the same order.
 */
#include "sandbox/content/engine/EnginePack.h"

#include <SDL_ttf.h>
#include <archive.h>
#include <archive_entry.h>

#include <array>
#include <cmath>
#include <memory>
#include <numbers>

#include "base/Format.h"
#include "base/Json.h"
#include "games/engineclient/packs/PackWriter.h"
#include "lumen/device/Files.h"
#include "sandbox/content/engine/Workshop.h"
#include "sandbox/content/sounds/Sounds.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr const char* FontFile = "/usr/share/fonts/truetype/lato/Lato-Black.ttf";
constexpr const char* PackName = "main.tovian";

// The pack of the last one is made last, since the build looks whether it is there.
struct Platform {
  const char* Name;
  bool CompressesTextures;
};
constexpr Platform Platforms[] = {{"ios", false}, {"android", true}};

PackWriter::Picture ToPicture(const Drawing& drawing) {
  PackWriter::Picture picture;
  picture.Width = drawing.Width;
  picture.Height = drawing.Height;
  picture.Pixels.reserve(drawing.Pixels.size() * 4);
  for (const std::uint32_t pixel : drawing.Pixels) {
    // The pixel is held as ARGB and written as the bytes R, G, B, A: 0x80ff7f00 becomes ff 7f 00
    // 80.
    for (const int shift : {16, 8, 0, 24}) picture.Pixels += static_cast<char>(pixel >> shift & 0xff);
  }
  return picture;
}

// Side by side and below each other, with a gap that keeps neighbours out of a stretched part.
struct Sheet {
  static constexpr int Gap = 2;

  // All drawings must have the size of the first, and there must be one, or at throws.
  explicit Sheet(const std::vector<Drawing>& drawings) {
    const int width = drawings.at(0).Width + Gap;
    const int height = drawings.at(0).Height + Gap;
    const auto count = static_cast<int>(drawings.size());
    // So many columns that the sheet comes out about square: 10 pictures of 98 by 98 take cells of
    // 100 by 100, which makes ceil(sqrt(10)) = 4 columns and 3 rows, on a sheet of 400 by 300.
    const int columns = static_cast<int>(std::ceil(std::sqrt(1. * count * height / width)));
    Whole.Width = columns * width;
    Whole.Height = (count + columns - 1) / columns * height;
    // New pixels are zero, which is transparent, so gaps and unused cells show nothing.
    Whole.Pixels.resize(static_cast<std::size_t>(Whole.Width) * Whole.Height);
    for (int i = 0; i < count; ++i) {
      const Drawing& drawing = drawings[i];
      if (drawing.Width + Gap != width || drawing.Height + Gap != height) {
        throw Exception("The pictures of a sequence differ in size");
      }
      // In that example picture 5 stands in column 1 of row 1, at 100, 100.
      const int left = i % columns * width;
      const int top = i / columns * height;
      for (int y = 0; y < drawing.Height; ++y) {
        for (int x = 0; x < drawing.Width; ++x) Whole.At(left + x, top + y) = drawing.At(x, y);
      }
      const auto across = [&](int length) {
        return static_cast<float>(length) / static_cast<float>(Whole.Width);
      };
      const auto down = [&](int length) {
        return static_cast<float>(length) / static_cast<float>(Whole.Height);
      };
      // In fractions of the sheet and without the gap: picture 5 is .25 from the left and .245
      // wide.
      Parts.push_back({across(left), down(top), across(drawing.Width), down(drawing.Height)});
    }
  }

  Drawing Whole;
  std::vector<Lumen::Rect> Parts;
};

class EnginePacker {
 public:
  EnginePacker(fs::path game, const fs::path& workshop)
      : folder_(std::move(game)), workshop_(workshop), plan_(ReadJson("pack.json")) {}

  // One for each platform.
  std::vector<std::string> Pack() {
    AddTextures();
    AddSequences();
    AddLetters();
    for (const auto& [name, video] : (*plan_)["videos"].EachMember()) {
      const std::vector<std::string> frames = FramesOf(name, video["frames"].AsInt());
      // Drawn only for its size, which the video needs; Film gets all the frames as SVG. There
      // must be at least one frame.
      const Drawing first = workshop_.Draw({frames[0]})[0];
      const int framerate = video["framerate"].AsInt();
      const std::string film = workshop_.Film(frames, framerate);
      for (PackWriter& pack : packs_) pack.AddVideo(name, first.Width, first.Height, framerate, film);
    }
    const KeptJson machine = ReadJson("sounds.json");
    const KeptJson house = KeptJson::Parse(Lumen::Files::Read(House() / "sounds.json"));
    for (const JsonValue sound : (*plan_)["sounds"].EachItem()) {
      const std::string_view name = sound.StringView();
      const std::string clip = workshop_.EncodeSound(Perform(*machine, *house, name));
      for (PackWriter& pack : packs_) pack.AddAudioClip(name, clip);
    }
    std::vector<std::string> bytes;
    for (const PackWriter& pack : packs_) bytes.push_back(pack.Bytes());
    return bytes;
  }

  fs::path House() const { return folder_ / (*plan_)["house"].StringView(); }
  // Where each letter is on its sheet, and how far the next one stands from it.
  const std::string& Letters() const { return letters_.Text(); }

 private:
  KeptJson ReadJson(std::string_view name) const {
    return KeptJson::Parse(Lumen::Files::Read(folder_ / name));
  }
  std::string ReadSvg(std::string_view name) const {
    return Lumen::Files::Read(folder_ / Format("{0}.svg", name));
  }

  std::vector<std::string> FramesOf(std::string_view name, int count) const {
    std::vector<std::string> frames(count, ReadSvg(name));
    for (int i = 0; i < count; ++i) {
      // The time runs from 0 to just under 1, and "$rise" is taken at the middle of a frame: 4
      // frames have the times 0, .25, .5 and .75, and rises of about .38, .92, .92 and .38.
      const double time = static_cast<double>(i) / count;
      frames[i] = Replace(std::move(frames[i]), "$t", Format("{0}", time));
      frames[i] = Replace(std::move(frames[i]), "$rise",
                          Format("{0}", std::sin(std::numbers::pi * (time + .5 / count))));
    }
    return frames;
  }

  void AddTextures() {
    std::vector<std::string> svgs;
    for (const auto& [name, texture] : (*plan_)["textures"].EachMember()) {
      // A texture may be drawn from a picture of another name; else its own name is the file's.
      svgs.push_back(texture.Has("picture") ? ReadSvg(texture["picture"].StringView()) : ReadSvg(name));
    }
    const std::vector<Drawing> drawings = workshop_.Draw(svgs);
    auto drawing = drawings.begin();
    for (const auto& [name, texture] : (*plan_)["textures"].EachMember()) {
      // Draw gets them all at once and the drawings are matched by order, so both loops must go
      // through the same textures and skip none.
      AddTexture(name, *drawing++, texture.TextOf("form"));
    }
  }

  void AddTexture(std::string_view name, const Drawing& drawing, const std::string& form = "") {
    const PackWriter::Picture plain = ToPicture(drawing);
    // Without a form, platforms that compress get the plain picture as well.
    const PackWriter::Picture compressed = form.empty() ? plain : Compress(name, drawing, form);
    for (std::size_t i = 0; i < packs_.size(); ++i) {
      packs_[i].AddTexture(name, Platforms[i].CompressesTextures ? compressed : plain);
    }
  }

  PackWriter::Picture Compress(std::string_view name, const Drawing& drawing, const std::string& form) const {
    constexpr std::uint32_t Etc1Code = 36'196;
    const bool hasAlpha = form == "ETC1 with alpha";
    // A misspelt form fails here instead of being packed as ETC1 without alpha.
    if (!hasAlpha && form != "ETC1") throw Exception(Format("{0}: there is no form \"{1}\"", name, form));
    return {.Width = drawing.Width,
            .Height = drawing.Height,
            .Pixels = workshop_.Compress(drawing, hasAlpha),
            .CompressionFormat = Etc1Code,
            .IsCompressed = true,
            .HasAlpha = hasAlpha};
  }

  // The frames of a moving picture, or the game's symbols, and these once more as they look while they run
  // down.
  void AddSequences() {
    for (const auto& [name, sequence] : (*plan_)["sequences"].EachMember()) {
      std::vector<std::string> svgs;
      if (const auto frames = sequence.Find("frames")) {
        svgs = FramesOf(name, frames->AsInt());
      } else {
        const KeptJson game = ReadJson("game.json");
        for (const auto& symbol : (*game)["symbols"].EachMember()) svgs.push_back(ReadSvg(symbol.Name));
        // Taken before the loop, which adds to svgs itself. With 8 symbols the sharp ones are
        // parts 0 to 7, and the blurred one of symbol i is part 8 + i.
        const std::size_t count = svgs.size();
        for (std::size_t i = 0; i < count; ++i) svgs.push_back(Blur(svgs[i], sequence["blur"].AsInt()));
      }
      const Sheet sheet(workshop_.Draw(svgs));
      const std::string texture = Format("{0} sheet", name);
      AddTexture(texture, sheet.Whole);
      const std::vector textures(svgs.size(), texture);
      for (PackWriter& pack : packs_) pack.AddImageSequence(name, textures, sheet.Parts);
    }
  }

  // A little lower than it is, or it would fade into the next one.
  static std::string Blur(std::string svg, int distance) {
    const std::size_t begin = svg.find('>', svg.find("<svg")) + 1;
    // The end goes in first: it lies behind begin, which thus still fits the text. It closes the
    // two groups that are opened below.
    svg.insert(svg.rfind("</svg>"), "</g></g>");
    // The blur is vertical only. The picture is squeezed to .8 of its height and moved down by the
    // distance, and the filter's area is higher than the picture to leave room for the blur.
    return svg.insert(begin, Format(R"svg(
        <filter id="speed" y="-.3" height="1.6"><feGaussianBlur stdDeviation="0 {0}"/></filter>
        <g filter="url(#speed)"><g transform="translate(0 {0}) scale(1 .8)">)svg",
                                    distance));
  }

  void AddLetters() {
    letters_.BeginObject();
    for (const auto& [name, letters] : (*plan_)["letters"].EachMember()) {
      AddLetters(name, letters);
    }
    letters_.EndObject();
  }

  void AddLetters(std::string_view name, JsonValue letters) {
    const int size = letters["size"].AsInt();
    // Whole numbers: a size of 90 has a rim of 10 and a height of 110.
    const int rim = size / 9;
    const int height = size + 2 * rim;
    if (TTF_Init() != 0) throw Exception(TTF_GetError());
    const std::unique_ptr<TTF_Font, void (*)(TTF_Font*)> font(TTF_OpenFont(FontFile, size), TTF_CloseFont);
    if (!font) throw Exception(TTF_GetError());

    constexpr int Widest = 2048;  // which every device can draw
    std::string drawn;
    int left = 0;
    int top = 0;
    int width = 0;
    letters_.Key(name).BeginObject().Key("height").Value(height).Key("rim").Value(rim);
    letters_.Key("letters").BeginObject();
    for (std::string_view rest = letters["characters"].StringView(); !rest.empty();) {
      const std::string_view from = rest;
      const char32_t letter = TakeCharacter(rest);
      const std::string_view text = from.substr(0, from.size() - rest.size());
      int advance = 0;
      TTF_GlyphMetrics32(font.get(), letter, nullptr, nullptr, nullptr, nullptr, &advance);
      // An advance of 50 at size 90 needs 50 + 20 + 2 = 72, so 28 such letters fill a row up to
      // 2016, and the next one starts a row that lies 112 further down.
      const int needed = advance + 2 * rim + Sheet::Gap;
      if (left + needed > Widest) {
        left = 0;
        top += height + Sheet::Gap;
      }
      drawn += Format(R"svg(<text transform="translate({0} {1})" y="{2}">{3}</text>)svg", left + rim, top,
                      rim + size * .86, text);
      // This is the corner of the letter's cell. The letter itself begins a rim further right,
      // which is why the rim is told above.
      letters_.Key(text).BeginArray().Value(left).Value(top).Value(advance).EndArray();
      left += needed;
      width = std::max(width, left);
    }
    const int depth = top + height;
    letters_.EndObject().Key("sides").BeginArray().Value(width).Value(depth).EndArray().EndObject();

    // Each letter is moved by a transform, so the gradient, measured in the letter's own
    // coordinates, runs the same in each row: at size 90 from 25 to 87. The outline is painted
    // before the fill, which then covers its inner half.
    const std::string svg = Format(
        R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}">
             <linearGradient id="ink" gradientUnits="userSpaceOnUse" x1="0" y1="{2}" x2="0" y2="{3}">
               <stop stop-color="{4}"/><stop offset="1" stop-color="{5}"/>
             </linearGradient>
             <g font-family="Lato Black" font-size="{6}" fill="url(#ink)" stroke="#2b0f10" stroke-width="{7}"
                stroke-linejoin="round" paint-order="stroke">{8}</g>
           </svg>)svg",
        width, depth, rim + size / 6, rim + size * 6 / 7, letters["top"].StringView(),
        letters["foot"].StringView(), size, rim, drawn);
    AddTexture(name, workshop_.Draw({svg})[0]);
  }

  // Declared in this order, since ReadJson already needs folder_ while plan_ is being made.
  const fs::path folder_;
  const Workshop workshop_;
  const KeptJson plan_;
  std::array<PackWriter, std::size(Platforms)> packs_;
  JsonWriter letters_;
};

// Without times, so that it changes only with its contents.
void WriteArchive(const fs::path& file, const std::string& pack) {
  const auto check = [](archive* written, int code) {
    if (code != ARCHIVE_OK) throw Exception(archive_error_string(written));
  };
  const std::unique_ptr<archive, int (*)(archive*)> written(archive_write_new(), archive_write_free);
  archive* const to = written.get();
  check(to, archive_write_add_filter_gzip(to));
  check(to, archive_write_set_format_ustar(to));
  // The option is for the gzip filter, so that must have been added before.
  check(to, archive_write_set_options(to, "gzip:!timestamp"));
  check(to, archive_write_open_filename(to, file.c_str()));
  const std::unique_ptr<archive_entry, void (*)(archive_entry*)> entry(archive_entry_new(),
                                                                       archive_entry_free);
  archive_entry_set_pathname(entry.get(), PackName);
  // The header carries the size, so it must be set before archive_write_header.
  archive_entry_set_size(entry.get(), static_cast<la_int64_t>(pack.size()));
  archive_entry_set_filetype(entry.get(), AE_IFREG);
  archive_entry_set_perm(entry.get(), 0644);
  check(to, archive_write_header(to, entry.get()));
  // It returns a count of bytes, so check, which expects ARCHIVE_OK, doesn't fit.
  if (archive_write_data(to, pack.data(), pack.size()) < 0) throw Exception(archive_error_string(to));
  // Closed here although archive_write_free would do it, since the pointer drops that one's result
  // and a write that fails at the end would go unnoticed.
  check(to, archive_write_close(to));
}

}  // namespace

void PackEngineGame(const fs::path& game, const fs::path& served, const fs::path& workshop) {
  EnginePacker packer(game, workshop);
  const std::vector<std::string> packs = packer.Pack();
  create_directories(served / "resources");
  Lumen::Files::Write(served / "letters.json", packer.Letters());
  Lumen::Files::Copy(game / "game.json", served / "game.json", true);
  Lumen::Files::Copy(packer.House() / "words.json", served / "words.json", true);
  for (const auto& file : fs::directory_iterator(game.parent_path())) {  // the page and its scripts
    const fs::path kind = file.path().extension();
    if (kind != ".html" && kind != ".js") continue;
    Lumen::Files::Copy(file.path(), served / file.path().filename(), true);
  }

  const std::string archive = Format("{0}.tgz", PackName);
  JsonWriter manifest;
  manifest.BeginObject().Key("manifest").BeginObject().Key("name").Value(game.filename().string());
  manifest.Key("version").Value("3.1").Key("platforms").BeginArray();
  for (std::size_t i = 0; i < packs.size(); ++i) {
    manifest.BeginObject().Key("platform").Value(Platforms[i].Name).Key("files").BeginArray().BeginObject();
    // The size is that of the pack itself, not of the archive.
    manifest.Key("file").Value(PackName).Key("size").Value(packs[i].size());
    manifest.Key("compressedFile").Value(archive).EndObject().EndArray().EndObject();
  }
  manifest.EndArray().EndObject().EndObject();
  Lumen::Files::Write(served / "resources/tovian_manifest.json", manifest.Text());
  // The manifest and the other files are in place by now, so whoever finds the last archive finds
  // the rest as well.
  for (std::size_t i = 0; i < packs.size(); ++i) {
    const fs::path folder = served / "resources" / Platforms[i].Name;
    create_directories(folder);
    WriteArchive(folder / archive, packs[i]);
  }
}

}  // namespace Veltro
