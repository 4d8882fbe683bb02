/*
 * Keeps the tree of objects that a page draws into, with a map of sprites and one of texts by
 * element number. Init builds the roots; then each message runs BeginFrame, its commands and
 * EndFrame, so that everything is marked idle, what is named is made or updated, and the rest is
 * hidden. A page that begins anew goes through SetFastReloadPending and Init, which keep the tree,
 * and the next BeginFrame empties the maps. The owner must also carry a MaterialsFactory and a
 * TovianSoundManager.
 */
#include "games/engineclient/render/TovianObjects.h"

#include <iterator>

#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/render/MaskManager.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianSoundManager.h"

namespace Veltro {

namespace {

Lumen::Handle<TovianObjects> drawnObjects;

}  // namespace

Lumen::Handle<TovianObjects> TovianObjects::Instance() { return drawnObjects; }

void TovianObjects::WhenCreated() { drawnObjects = this; }

void TovianObjects::Init() {
  // CleanUp destroys the tree, which leaves root_ empty, so the next line builds it again. After
  // SetFastReloadPending an existing tree stays, and only the mask root, destroyed there, is made
  // anew. The sounds start over either way.
  if (!fastReloadPending_) CleanUp();
  if (!root_) SetUpRoots();
  Lumen::Making making;
  maskRoot_ = &making.Add("MaskRoot", root_);
  maskRoot_->SetActive(false);
  Owner().Get<TovianSoundManager>()->Init(soundRoot_);
}

void TovianObjects::SetUpRoots() {
  root_ = Lumen::Object::Make("DestructionRoot");
  root_->SetLayer(TOVIAN_RENDERING_LAYER);  // and with it all that is made below
  TovianCamera::Instance()->RegisterRenderRoot(root_);
  textRoot_ = Lumen::Object::Make("TextRoot", root_);
  spriteRoot_ = Lumen::Object::Make("SpriteRoot", root_);
  soundRoot_ = Lumen::Object::Make("SoundRoot", root_);
}

void TovianObjects::BeginFrame() {
  if (fastReloadPending_) ForgetObjects();
  fastReloadPending_ = false;
  // This only marks them. Hiding waits for EndFrame, so that what each message draws again is not
  // switched off and on.
  for (auto& [id, sprite] : Sprite2dObjects) sprite.SetInactive();
  for (auto text = Text2dObjects.begin(); text != Text2dObjects.end();) {
    // SetInactive tells when a text has been idle long enough to go. Erasing makes its iterator
    // invalid, so the loop goes on from the one erase returns.
    text = text->second.SetInactive() ? Text2dObjects.erase(text) : std::next(text);
  }
}

void TovianObjects::EndFrame() {
  for (auto& [id, sprite] : Sprite2dObjects) sprite.HideUnlessDrawn();
  for (auto& [id, text] : Text2dObjects) text.HideUnlessDrawn();
  Catalogue().Unlock();
}

void TovianObjects::ProcessSpriteCommand(const Sprite2dCommand& command) {
  // A known number keeps its sprite, and only a new one has it made from the command. Update runs
  // for both.
  const auto [sprite, isNew] = Sprite2dObjects.try_emplace(command.ElementId, command, spriteRoot_);
  sprite->second.Update(command, Catalogue());
}

void TovianObjects::ProcessText2dCommand(Text2dCommand& command) {
  const auto [text, isNew] = Text2dObjects.try_emplace(command.ElementId, command.ElementId, textRoot_);
  text->second.Update(command, Catalogue());
}

void TovianObjects::ProcessUpdateMaskCommand(const UpdateMaskCommand& command) {
  MaskManager::Instance()->UpdateMask(command);
}

void TovianObjects::ProcessSoundCommand(const SoundCommand& command) {
  Owner().Get<TovianSoundManager>()->Process(command);
}

void TovianObjects::UnloadObjectsReferencingMaterialId(std::uint32_t hash) {
  // Only sprites leave their map here; texts keep their entries.
  std::erase_if(Sprite2dObjects, [hash](const auto& sprite) { return sprite.second.TextureHash == hash; });
  Owner().Get<TovianSoundManager>()->HandleAudioClipUnload(hash);
}

void TovianObjects::SetFastReloadPending() {
  MaskManager::Instance()->CleanUp();
  if (maskRoot_) maskRoot_->Destroy();
  fastReloadPending_ = true;
}

void TovianObjects::CleanUp() {
  if (root_) root_->Destroy();
  ForgetObjects();
  fastReloadPending_ = false;
  MaskManager::Instance()->CleanUp();
}

void TovianObjects::ForgetObjects() {
  Sprite2dObjects.clear();
  Text2dObjects.clear();
}

// Not before it is needed: the host makes its components one by one.
MaterialsFactory& TovianObjects::Catalogue() {
  if (!catalogue_) catalogue_ = Owner().Get<MaterialsFactory>();
  return *catalogue_;
}

}  // namespace Veltro
