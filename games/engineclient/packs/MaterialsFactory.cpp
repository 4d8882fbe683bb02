/*
 * Keeps the materials of the loaded packs in four maps, one for each kind, with their hash as the
 * key. LoadMaterials for a pack turns its nodes into entries and notes their hashes in the pack's
 * record; UnloadMaterial takes a hash out again and disposes its material. Data from the page goes
 * past the maps to the MaskManager.
 */
#include "games/engineclient/packs/MaterialsFactory.h"

#include <utility>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "games/engineclient/packs/MaterialData.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/render/MaskManager.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

DESCRIBE(MaterialsFactory, (Lumen::Component), ())

namespace {

const ProcessState androidAgain([] {
  MaterialsFactory::SimulatedPlatform = Lumen::RuntimePlatform::Android;
});

template <class Materials>
typename Materials::mapped_type Find(const Materials& materials, std::uint32_t hash) {
  const auto found = materials.find(hash);
  return found == materials.end() ? nullptr : found->second;
}

template <class Materials>
void AddKeys(const Materials& materials, std::vector<std::uint32_t>& keys) {
  for (const auto& [hash, material] : materials) keys.push_back(hash);
}

// False: there is none of that hash.
template <class Materials>
bool Unload(Materials& materials, std::uint32_t hash) {
  // It leaves the map before it is disposed, so a lookup during Dispose doesn't find it.
  const auto found = materials.extract(hash);
  if (found) found.mapped()->Dispose();
  return static_cast<bool>(found);
}

template <class Materials>
void UnloadAll(Materials& materials) {
  // The map is empty before the first Dispose, and the loop owns the old contents until it ends.
  for (const auto& [hash, material] : std::exchange(materials, {})) material->Dispose();
}

}  // namespace

Ref<TextureMaterial> MaterialsFactory::GetTextureMaterial(std::uint32_t hash) const {
  return Find(textures_, hash);
}

Ref<ImageSequence> MaterialsFactory::GetImageSequence(std::uint32_t hash) const {
  return Find(imageSequences_, hash);
}

Ref<VideoTextureMaterial> MaterialsFactory::GetVideoTexture(std::uint32_t hash) const {
  return Find(videoTextures_, hash);
}

Ref<AudioClipMaterial> MaterialsFactory::GetAudioClip(std::uint32_t hash) const {
  return Find(audioClips_, hash);
}

std::vector<std::uint32_t> MaterialsFactory::GetVideoTextureKeys() const {
  std::vector<std::uint32_t> keys;
  AddKeys(videoTextures_, keys);
  return keys;
}

std::vector<std::uint32_t> MaterialsFactory::GetMaterialKeys() const {
  // Keys are sorted within a kind but not across kinds, and a hash that two kinds share appears
  // twice.
  std::vector<std::uint32_t> keys;
  AddKeys(textures_, keys);
  AddKeys(imageSequences_, keys);
  AddKeys(videoTextures_, keys);
  AddKeys(audioClips_, keys);
  return keys;
}

void MaterialsFactory::LoadMaterials(TovianDeserializer& pack, TovianFileContents* record) {
  LoadingErrors.clear();
  const auto load = [&](const auto& nodes, auto& materials, const auto& make) {
    for (const DeserializerNode* node : nodes) {
      // The try lies inside the loop, so a node that can't be read doesn't stop the ones after it.
      try {
        const std::uint32_t hash = node->Need(StringHash::Hash).AsUint32();
        // A known hash isn't read again: its material stays and the record still gets the hash, so
        // two packs with the same texture share one.
        if (!materials.contains(hash)) {
          const auto material = make(*node);
          // Without a material the hash stays out of the record, as it does after an exception.
          if (!material) continue;
          materials.emplace(hash, material);
        }
        if (record) record->Hashes.push_back(hash);
      } catch (...) {
        Log::Warn(this, "Something in {0} can't be read: {1}", pack.AssetName(), CurrentFailure());
      }
    }
  };
  load(pack.TextureNodes, textures_, [&](const DeserializerNode& node) {
    const auto texture = TextureMaterial::Create(node, pack.TovianFileStream());
    // A texture can have errors and still be kept; one that was known before adds none.
    if (texture) {
      LoadingErrors.insert(LoadingErrors.end(), texture->LoadingErrors.begin(), texture->LoadingErrors.end());
    }
    return texture;
  });
  load(pack.VideoTextureNodes, videoTextures_, [&](const DeserializerNode& node) {
    return MakeRef<VideoTextureMaterial>(node, pack.TovianFileStream());
  });
  load(pack.ImageSequenceNodes, imageSequences_, ImageSequence::Create);
  load(pack.AudioClipNodes, audioClips_,
       [](const DeserializerNode& node) { return MakeRef<AudioClipMaterial>(node); });
}

// All but masks come in packs.
void MaterialsFactory::LoadMaterials(std::span<const std::uint32_t> data, std::span<const float>) {
  if (!MaterialData::IsType(data, 0, MaterialData::EAssetType::MaskMaterial)) return;
  Lumen::Frames::Attempt(this, [data] {
    // data[0] holds the type, checked above, so the mask's own numbers start at index 1.
    std::size_t behindType = 1;
    MaskManager::Instance()->LoadMask(MaskMaterial::Create(data, behindType));
  });
}

bool MaterialsFactory::UnloadMaterial(std::uint32_t hash) {
  // The first kind that has the hash ends the search, so the same hash in a later map stays until
  // another call.
  return Unload(textures_, hash) || Unload(imageSequences_, hash) || Unload(videoTextures_, hash) ||
         Unload(audioClips_, hash);
}

void MaterialsFactory::Unlock() {
  for (const auto& [hash, video] : videoTextures_) video->Unlock();
}

void MaterialsFactory::CleanUp() {
  UnloadAll(textures_);
  UnloadAll(videoTextures_);
  UnloadAll(imageSequences_);
  UnloadAll(audioClips_);
}

}  // namespace Veltro
