/*
 * Turns the table Flags.json into flag pictures and the library that names them. Without the
 * table, AddFlags does nothing. Otherwise it looks up each country's code there, has Framed wrap
 * the drawing of that code and adds the result to the content as an .svg, while the library's
 * entry points to a .png of the same name. PackContent calls it before DrawPictures.
 */
#include "base/Format.h"
#include "base/Json.h"
#include "contracts/leagues/Countries.h"
#include "games/assets/TextureLibraries.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr const char* FlagTable = "Flags.json";
constexpr const char* FlagDrawings = "/usr/share/iso-flags-svg/country-4x3";  // of 640x480

// Small, and with the dark edge and round corners of the app's other pictures.
std::string Framed(const std::string& drawing) {
  // The scale of .2 brings 640x480 to 128x96. The frame's line is 5 wide and centred on a
  // rectangle from 3 to 125, so it reaches from 0.5 to 127.5 and isn't cut off at the edge.
  return Format(
      R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="128" height="96">
<clipPath id="flag-corners"><rect x="3" y="3" width="122" height="90" rx="12"/></clipPath>
<g clip-path="url(#flag-corners)"><g transform="scale(.2)">{0}</g></g>
<rect x="3" y="3" width="122" height="90" rx="12" fill="none" stroke="#2A0E03" stroke-width="5"/></svg>)svg",
      drawing.substr(drawing.find("<svg")));  // only a whole file may begin with a declaration
}

}  // namespace

void AddFlags(ContentFiles& files) {
  const auto table = files.find(FlagTable);
  if (table == files.end()) return;
  const KeptJson codes = KeptJson::Parse(table->second);
  const auto textureOf = [](LeaguesClient::Countries country) {
    return Format("Assets/AppAssets/Textures/Flags/{0}",
                  LeaguesClient::CountriesConverter::ToString(country));
  };

  JsonWriter library;
  library.BeginObject().Key("class").Value("CountryFlagLibrary");
  library.Key("_defaultFlag").BeginObject();
  library.Key("texturePathAndGuid").Value(textureOf(LeaguesClient::Countries::ALL) + ".png").EndObject();
  library.Key("_flags").BeginArray();
  for (const LeaguesClient::Countries country : LeaguesClient::AllCountries()) {
    const std::string name = LeaguesClient::CountriesConverter::ToString(country);
    const fs::path drawing = fs::path(FlagDrawings) / (codes->TextOf(name) + ".svg");
    // A country without a drawing is logged but doesn't stop the others; it gets neither a picture
    // nor an entry.
    if (!exists(drawing)) {
      Lumen::EngineLog::Error(Format("{0}: {1}: there is no {2}", FlagTable, name, drawing.string()));
      continue;
    }
    // emplace keeps a picture that the content already has under this path.
    files.emplace(textureOf(country) + ".svg", Framed(Lumen::Files::Read(drawing)));
    library.BeginObject().Key("id").Value(static_cast<std::int32_t>(country));
    library.Key("texturePathAndGuid").Value(textureOf(country) + ".png").EndObject();
  }
  library.EndArray().EndObject();
  files.emplace(CountryFlagLibrary::CountryFlagLibraryPath, library.Text());
}

}  // namespace Veltro
