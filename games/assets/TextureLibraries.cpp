/*
 * Turns the ids of flags, avatars and club logos into pictures. Load takes a library from the
 * assets model and calls Init, which stores the model and indexes the lists by id. The getters
 * rely on both: they look up a definition, cut the path out of it and ask the model for the
 * picture. Flags may have any id, whereas avatars and logos must also stay below the number of
 * indexed entries.
 */
#include "games/assets/TextureLibraries.h"

#include "base/Classes.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/packages/PackageErrors.h"
#include "lumen/device/EngineLog.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {

// The names listed here are also the keys in a library's JSON, so renaming a field means changing
// the data too.
DESCRIBE(TextureDefinition, (), (id, texturePathAndGuid))
DESCRIBE(CountryFlagLibrary, (Lumen::Asset), (_flags, _defaultFlag))
DESCRIBE(PlayerAvatarLibrary, (Lumen::Asset), (_avatars, _defaultAvatar))
DESCRIBE(ClubLogoLibrary, (Lumen::Asset),
         (_backgrounds, _foregrounds, _defaultBackground, _defaultForeground, _defaultDivisionFrame,
          _divisionFrames))

namespace {

// Init runs on each Load, even if the model hands out a library that it has given before, so the
// indexes are rebuilt from the current lists.
template <class Library>
Ref<Library> LoadLibrary(const Lumen::Handle<Norvik::IAssetsModel>& assets, const char* path) {
  const auto library = assets->LoadFromCache<Library>(path);
  if (!library) throw AssetException(GameAssetError::Unknown);
  library->Init(assets);
  return library;
}

// Of equal ids the last one counts.
TextureLookup ById(const std::vector<TextureDefinition>& definitions) {
  TextureLookup lookup;
  for (const TextureDefinition& definition : definitions) {
    // A plain insert would keep the first entry. With 44 for "2.png" and then 44 for "3.png", the
    // lookup ends with "3.png".
    lookup.insert_or_assign(definition.id, definition);
  }
  return lookup;
}

// Valid ids run from 0 to one below the number of pictures.
const TextureDefinition& Chosen(const TextureLookup& lookup, std::int32_t id,
                                const TextureDefinition& otherwise) {
  // The result refers into the lookup or to the default passed in, so both have to outlive its
  // use.
  const auto found = lookup.find(id);
  // With the ids 0, 1 and 7 the size is 3: 2 is not found, and 7 is found but not below 3, so both
  // give the default. Repeated ids count once, since the size is that of the lookup and not of the
  // list.
  return found == lookup.end() || id >= std::ssize(lookup) ? otherwise : found->second;
}

}  // namespace

std::string TextureDefinition::TexturePath() const {
  // "2.png:e1:e2" gives "2.png", as the first colon counts. Without a colon find returns npos, and
  // substr then keeps the whole text.
  return texturePathAndGuid.substr(0, texturePathAndGuid.find(':'));
}

Ref<CountryFlagLibrary> CountryFlagLibrary::Load(const Lumen::Handle<Norvik::IAssetsModel>& assets) {
  return LoadLibrary<CountryFlagLibrary>(assets, CountryFlagLibraryPath);
}

// Has to run before a getter, which uses assets_ unchecked. Later changes to _flags show only
// after another Init, but _defaultFlag is read at each call.
void CountryFlagLibrary::Init(Lumen::Handle<Norvik::IAssetsModel> assets) {
  assets_ = std::move(assets);
  flagsById_ = ById(_flags);
}

Ref<Lumen::Sprite> CountryFlagLibrary::GetFlag(LeaguesClient::Countries country) const {
  const auto id = static_cast<std::int32_t>(country);
  const auto known = flagsById_.find(id);
  if (known == flagsById_.end()) {
    Lumen::EngineLog::Warning(Format("Couldn't find flag with id {0}. Returning default flag", id));
    return GetDefaultFlag();
  }
  // A known flag whose picture can't be loaded also gives the default one, but without a warning.
  const auto flag = assets_->LoadFromCache<Lumen::Sprite>(known->second.TexturePath());
  return flag ? flag : GetDefaultFlag();
}

Ref<Lumen::Sprite> CountryFlagLibrary::GetDefaultFlag() const {
  // There is nothing further to fall back on, so this is null when the default picture is missing
  // too.
  return assets_->LoadFromCache<Lumen::Sprite>(_defaultFlag.TexturePath());
}

Ref<PlayerAvatarLibrary> PlayerAvatarLibrary::Load(const Lumen::Handle<Norvik::IAssetsModel>& assets) {
  return LoadLibrary<PlayerAvatarLibrary>(assets, PlayerAvatarLibraryPath);
}

void PlayerAvatarLibrary::Init(Lumen::Handle<Norvik::IAssetsModel> assets) {
  assets_ = std::move(assets);
  avatarsById_ = ById(_avatars);
}

Ref<Lumen::Texture> PlayerAvatarLibrary::GetAvatar(std::int32_t id) const {
  // The default stands in for an id that is refused, not for a picture that fails to load.
  return assets_->LoadFromCache<Lumen::Texture>(Chosen(avatarsById_, id, _defaultAvatar).TexturePath());
}

Ref<Lumen::Texture> PlayerAvatarLibrary::GetDefaultAvatar() const {
  return assets_->LoadFromCache<Lumen::Texture>(_defaultAvatar.TexturePath());
}

Ref<Lumen::Texture> PictureOfPlayer(std::optional<std::int32_t> avatar,
                                    const Ref<PlayerAvatarLibrary>& library, const Ref<Lumen::Texture>& own) {
  const std::int32_t id = avatar.value_or(PlayerAvatarLibrary::NoAvatar);
  // Comes before the check of the library, so a connected account's picture is shown even without
  // one.
  if (id < 0 && own) return own;
  if (!library) return nullptr;
  // An id of 0 means no choice here, although GetAvatar would take 0 as the first entry. A
  // negative id without an own picture ends at the default as well.
  return id > PlayerAvatarLibrary::NoAvatar ? library->GetAvatar(id) : library->GetDefaultAvatar();
}

Ref<ClubLogoLibrary> ClubLogoLibrary::Load(const Lumen::Handle<Norvik::IAssetsModel>& assets) {
  return LoadLibrary<ClubLogoLibrary>(assets, ClubLogoLibraryPath);
}

// Each list has its own index, because the same id may stand for a different picture in each. The
// upper limit for ids therefore also differs from list to list.
void ClubLogoLibrary::Init(Lumen::Handle<Norvik::IAssetsModel> assets) {
  assets_ = std::move(assets);
  backgroundsById_ = ById(_backgrounds);
  foregroundsById_ = ById(_foregrounds);
  divisionFramesById_ = ById(_divisionFrames);
}

Ref<Lumen::Sprite> ClubLogoLibrary::GetBackgroundLogo(std::int32_t id) const {
  return assets_->LoadFromCache<Lumen::Sprite>(
      Chosen(backgroundsById_, id, _defaultBackground).TexturePath());
}
Ref<Lumen::Sprite> ClubLogoLibrary::GetForegroundLogo(std::int32_t id) const {
  return assets_->LoadFromCache<Lumen::Sprite>(
      Chosen(foregroundsById_, id, _defaultForeground).TexturePath());
}
Ref<Lumen::Sprite> ClubLogoLibrary::GetDivisionFrame(std::int32_t id) const {
  return assets_->LoadFromCache<Lumen::Sprite>(
      Chosen(divisionFramesById_, id, _defaultDivisionFrame).TexturePath());
}

}  // namespace Veltro
