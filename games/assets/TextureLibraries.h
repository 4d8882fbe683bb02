#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "lumen/assets/Asset.h"
#include "lumen/scene/Handle.h"

namespace Lumen {
class Sprite;
class Texture;
}  // namespace Lumen

// Libraries of pictures that players choose from. Each picture is loaded when it is asked for, and an unknown
// id gives the default one. Load throws an AssetException when there is no such library.
namespace Veltro {

namespace LeaguesClient {
enum class Countries : std::int32_t;
}
namespace Norvik {
class IAssetsModel;
}

struct TextureDefinition {
  std::int32_t id = 0;
  std::string texturePathAndGuid;  // with ":" between them

  std::string TexturePath() const;
};

using TextureLookup = std::map<std::int32_t, TextureDefinition>;

class CountryFlagLibrary : public Lumen::Asset {
 public:
  static constexpr const char* CountryFlagLibraryPath =
      "Assets/AppAssets/Lobby/Stage/Types/CountryFlagLibrary.asset";

  std::vector<TextureDefinition> _flags;
  TextureDefinition _defaultFlag;

  static Ref<CountryFlagLibrary> Load(const Lumen::Handle<Norvik::IAssetsModel>& assets);
  void Init(Lumen::Handle<Norvik::IAssetsModel> assets);

  const std::vector<TextureDefinition>& Flags() const { return _flags; }
  Ref<Lumen::Sprite> GetFlag(LeaguesClient::Countries country) const;
  Ref<Lumen::Sprite> GetDefaultFlag() const;

 private:
  Lumen::Handle<Norvik::IAssetsModel> assets_;
  TextureLookup flagsById_;
};

class PlayerAvatarLibrary : public Lumen::Asset {
 public:
  static constexpr const char* PlayerAvatarLibraryPath =
      "Assets/AppAssets/Lobby/Stage/Types/PlayerAvatarLibrary.asset";
  static constexpr std::int32_t NoAvatar = 0;  // the backend's word for who has chosen none

  std::vector<TextureDefinition> _avatars;
  TextureDefinition _defaultAvatar;

  static Ref<PlayerAvatarLibrary> Load(const Lumen::Handle<Norvik::IAssetsModel>& assets);
  void Init(Lumen::Handle<Norvik::IAssetsModel> assets);

  const std::vector<TextureDefinition>& Avatars() const { return _avatars; }
  Ref<Lumen::Texture> GetAvatar(std::int32_t id) const;
  Ref<Lumen::Texture> GetDefaultAvatar() const;

 private:
  Lumen::Handle<Norvik::IAssetsModel> assets_;
  TextureLookup avatarsById_;
};

// How a player shows herself, by the avatar of her profile. Below 0 it is the picture of an account that she
// has connected, which only her own device has; others see the default one. None without a library.
Ref<Lumen::Texture> PictureOfPlayer(std::optional<std::int32_t> avatar,
                                    const Ref<PlayerAvatarLibrary>& library,
                                    const Ref<Lumen::Texture>& own = nullptr);

class ClubLogoLibrary : public Lumen::Asset {
 public:
  static constexpr const char* ClubLogoLibraryPath =
      "Assets/AppAssets/Lobby/Stage/Types/ClubLogoLibrary.asset";

  std::vector<TextureDefinition> _backgrounds, _foregrounds;
  TextureDefinition _defaultBackground, _defaultForeground, _defaultDivisionFrame;
  std::vector<TextureDefinition> _divisionFrames;

  static Ref<ClubLogoLibrary> Load(const Lumen::Handle<Norvik::IAssetsModel>& assets);
  void Init(Lumen::Handle<Norvik::IAssetsModel> assets);

  const std::vector<TextureDefinition>& Backgrounds() const { return _backgrounds; }
  const std::vector<TextureDefinition>& Foregrounds() const { return _foregrounds; }
  const std::vector<TextureDefinition>& DivisionFrames() const { return _divisionFrames; }
  const TextureDefinition& DefaultBackground() const { return _defaultBackground; }
  const TextureDefinition& DefaultForeground() const { return _defaultForeground; }
  const TextureDefinition& DefaultDivisionFrame() const { return _defaultDivisionFrame; }

  Ref<Lumen::Sprite> GetBackgroundLogo(std::int32_t id) const;
  Ref<Lumen::Sprite> GetForegroundLogo(std::int32_t id) const;
  Ref<Lumen::Sprite> GetDivisionFrame(std::int32_t id) const;

 private:
  Lumen::Handle<Norvik::IAssetsModel> assets_;
  TextureLookup backgroundsById_, foregroundsById_, divisionFramesById_;
};

}  // namespace Veltro
