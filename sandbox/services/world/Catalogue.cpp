/*
 * Completes the games catalogue and answers the calls that need it. Tiles in the sample may name
 * just their game; the writer copies the whole sample, adds what such a tile lacks from the first
 * tile of that game, and puts real signatures in place of those in the sample. The answers to init
 * and game_updates share one completed copy, made when first needed. Selecting a game reads the
 * plain sample instead, since it needs no signatures.
 */
#include "sandbox/services/world/Catalogue.h"

#include <fstream>

#include "base/Digest.h"
#include "base/Guid.h"
#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/GameServer.h"

namespace Veltro {
namespace {

constexpr int GameUnknown = 11;

// What follows the first "/files/" is the path below the directory: ".../files/games/a.zip"
// becomes games/a.zip in it.
std::filesystem::path PackageAt(const std::string& url, const std::filesystem::path& files) {
  constexpr std::string_view Root = "/files/";
  return files / url.substr(url.find(Root) + Root.size());
}

class CatalogueWriter {
 public:
  CatalogueWriter(const KeptJson& games, std::filesystem::path files)
      : games_(*games), files_(std::move(files)) {
    Write(games_);
  }

  const std::string& Text() { return json_.Text(); }

 private:
  void Write(const JsonValue& value) {
    if (value.IsArray()) {
      json_.BeginArray();
      for (const JsonValue item : value.EachItem()) Write(item);
      json_.EndArray();
    } else if (value.IsObject()) {
      json_.BeginObject();
      for (const auto& [name, member] : value.EachMember()) WriteMember(value, name, member);
      // A tile's own members come first and win; only missing ones are taken from the game's first
      // tile. That tile itself lacks none of them and gains nothing.
      if (value.Has("game_id")) {
        const JsonValue first = DescriptionOf(games_, value.TextOf("game_id"));
        for (const auto& [name, member] : first.EachMember()) {
          // The owner is the first tile here, so a signature taken from it is that of its own url.
          if (!value.Has(name)) WriteMember(first, name, member);
        }
      }
      json_.EndObject();
    } else {
      json_.Value(value);
    }
  }

  void WriteMember(const JsonValue& owner, std::string_view name, const JsonValue& member) {
    json_.Key(name);
    // The sample's value is ignored. The url must stand beside the signature, in the same object.
    if (name == "file_signature") {
      json_.Value(FileSignature(PackageAt(owner["url"].AsString(), files_)));
    } else {
      Write(member);
    }
  }

  const JsonValue games_;
  const std::filesystem::path files_;
  JsonWriter json_;
};

JsonValue FindTile(const JsonValue& games, const std::string& id) {
  for (const JsonValue tile : GameTiles(games)) {
    if (tile.TextOf("id") == id) return tile;
  }
  BackendCall::Refuse(GameUnknown, "There is no such game");
}

// Signing reads all packages, so it happens once.
class SignedCatalogue {
 public:
  void Add(BackendCall& call, const char* member) {
    // Packages that change later keep the signature read here for as long as this copy lives.
    if (!games_) {
      games_ = WholeCatalogue(call.World.Sample(CatalogueFile), call.World.Files);
    }
    call.Member(member).Value((**games_)[member]);
  }

 private:
  std::optional<KeptJson> games_;
};

const Row<BackendWorld> catalogue(20, [](BackendWorld& world) {
  const auto games = MakeRef<SignedCatalogue>();
  world.Answer("/api/init", [games](BackendCall& call) {
    games->Add(call, "game_categories");
    games->Add(call, "common_assets");
  });
  world.Answer("/api/game_updates", [games](BackendCall& call) {
    if (call.Request.Field("game_categories") == "true") games->Add(call, "game_categories");
  });
  world.Answer("/api/select_game", [](BackendCall& call) {
    const KeptJson games = call.World.Sample(CatalogueFile);
    // The request names a tile, and several tiles can stand for one game.
    const std::string id = FindTile(*games, call.Request.Field("id").value_or("")).TextOf("game_id");
    // The chosen tile may hold little more than its ids, so the provider is read from the first
    // one.
    const JsonValue game = DescriptionOf(*games, id);
    const std::string session = NewGuid();
    JsonWriter& json = call.Member("game_configuration").BeginObject();
    json.Key("game_id").Value(id).Key("provider").Value(game["provider"]);
    json.Key("game_session").Value(session).Key("token").Value(0);
    json.Key("recovery_retries").Value(3).Key("apply_recover").Value(true);
    // The game server gets the same session id that the client is told above.
    if (IsWebHosted(game)) OpenGameServer(call, game, session, json.Key("halden_data"));
    json.EndObject();
  });
});

}  // namespace

std::string FileSignature(const std::filesystem::path& package) {
  // Checked first because file_size fails for a file that doesn't exist.
  if (!is_regular_file(package)) return "";
  std::string bytes(file_size(package), '\0');
  std::ifstream(package, std::ios::binary).read(bytes.data(), std::ssize(bytes));
  return HexText(Sha256(bytes));
}

KeptJson WholeCatalogue(const KeptJson& games, const std::filesystem::path& files) {
  return KeptJson::Parse(CatalogueWriter(games, files).Text());
}

std::vector<JsonValue> GameTiles(const JsonValue& catalogue) {
  std::vector<JsonValue> tiles;
  for (const JsonValue category : catalogue["game_categories"].EachItem()) {
    for (const JsonValue tile : category["game_configurations"].EachItem()) {
      // Tiles without a game stand for something else and can't be described or selected.
      if (tile.Has("game_id")) tiles.push_back(tile);
    }
  }
  return tiles;
}

// The order in the sample matters: the full description must be in the first tile of a game, or
// later tiles stay incomplete. An unknown game gives an empty value.
JsonValue DescriptionOf(const JsonValue& catalogue, const std::string& gameId) {
  for (const JsonValue tile : GameTiles(catalogue)) {
    if (tile.TextOf("game_id") == gameId) return tile;
  }
  return {};
}

}  // namespace Veltro
