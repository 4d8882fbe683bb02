/*
 * Lets tests play the page. TestMessage gathers integers and floats and writes them as the text
 * that a page posts; RenderStage opens a screen, sends such texts through the callback interface
 * of the connection and reads pixels back. Look has to be called after Draw and before At, because
 * At reads the last capture. A sprite or text needs its floats in one piece behind its matrix, so
 * anything further, such as a chain, must be appended before the next command.
 */
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "games/engineclient/host/CallbackInterface.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/render/RenderCommands.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"

namespace Veltro {

// A message of the page, command by command.
class TestMessage {
 public:
  static constexpr std::uint32_t Unmasked = 1;

  // The first integer is the number of commands and grows with each call. Values of unknown length
  // can be pushed onto the payload afterwards, as Text does.
  TestMessage& Add(RenderCommand command, std::initializer_list<std::uint32_t> values) {
    ++Payload.front();
    Payload.push_back(static_cast<std::uint32_t>(command));
    Payload.insert(Payload.end(), values);
    return *this;
  }
  // Returns where they begin, which commands name.
  std::uint32_t Floats(std::initializer_list<float> values) {
    // Taken before the insertion, which would move the end.
    const auto at = static_cast<std::uint32_t>(Vertices.size());
    Vertices.insert(Vertices.end(), values);
    return at;
  }
  // With these begins whatever is placed.
  std::uint32_t Matrix(float x, float y, bool hasChain = false) {
    // Size 1 at the given place. The 1 in cell 14 is the last part of a rotation that turns
    // nothing, and the 3 in the last cell announces a chain.
    return Floats({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, 1, hasChain ? 3.f : 0.f});
  }

  // A picture of its full size; its mask is of root 1 and bank 1.
  TestMessage& Sprite(std::uint32_t id, std::string_view texture, const Lumen::Rect& area,
                      std::uint32_t maskBits = 0, float opacity = 1) {
    const std::uint32_t at = Matrix(area.X, area.Y);
    // Width, height and opacity, then the corners of the whole texture, which are read because the
    // sprite is sent as dirty.
    Floats({area.Width, area.Height, opacity, 0, 0, 1, 1});
    const std::uint32_t hash = StringHash::Calculate(texture);
    // Without a mask a single 1 stands for it. Otherwise there are four numbers: mode 0, root,
    // bank and bits. The last 0 says that no frame follows.
    return maskBits == 0 ? Add(RenderCommand::Sprite2D, {hash, at, id, 1, Unmasked, 0})
                         : Add(RenderCommand::Sprite2D, {hash, at, id, 1, 0, 1, 1, maskBits, 0});
  }
  // Shows what lies in the area of the page through a mask.
  TestMessage& Mask(std::string_view mask, const Lumen::Rect& area) {
    const std::uint32_t at = Matrix(0, 0);
    const Lumen::Vector2 from = area.Min();
    const Lumen::Vector2 to = area.Max();
    // For a mask this cell is the depth and not a part of the rotation, so the 1 that Matrix wrote
    // has to go.
    Vertices[at + 14] = 0;
    // Lower left, upper left, lower right: the reader takes width and height from these three, and
    // in another order they could be negative or 0.
    Floats({from.X, to.Y, 0, from.X, from.Y, 0, to.X, to.Y, 0});
    Floats({to.X, to.Y, 0, from.X, from.Y, 0, to.X, from.Y, 0});
    return Add(RenderCommand::UpdateMask, {1, StringHash::Calculate(mask), at});
  }
  // Each glyph is a square of 100 units with all of its texture; an empty name is a blank.
  TestMessage& Text(std::uint32_t id, std::uint32_t color, Lumen::Vector2 place,
                    const std::vector<std::string_view>& glyphs, std::uint32_t maskBits = 0) {
    const std::uint32_t at = Matrix(place.X, place.Y);
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
      const float left = 100 * static_cast<float>(i);
      // Two triangles: upper left, upper right, lower left, then upper right, lower right, lower
      // left.
      Floats({left, 0, left + 100, 0, left, 100, left + 100, 0, left + 100, 100, left, 100});
    }
    // A loop of its own, because the places of all glyphs come before all texture spots. The
    // corners have the same order as above.
    for (std::size_t i = 0; i < glyphs.size(); ++i) Floats({0, 0, 1, 0, 0, 1, 1, 0, 1, 1, 0, 1});
    Add(RenderCommand::Text2D, {at, static_cast<std::uint32_t>(glyphs.size()), id, 1, color});
    for (const std::string_view glyph : glyphs) {
      // A 0 keeps the blank in the count, so that the glyphs behind it stay in step with their
      // places.
      Payload.push_back(glyph.empty() ? 0 : StringHash::Calculate(glyph));
    }
    const std::vector<std::uint32_t> mask =
        maskBits == 0 ? std::vector{Unmasked} : std::vector<std::uint32_t>{0, 1, 1, maskBits};
    Payload.insert(Payload.end(), mask.begin(), mask.end());
    return *this;
  }

  // As the page posts it.
  std::string Text() const {
    std::string text = "render";
    // Both counts come first, so that the receiver knows where the integers end and the floats
    // begin.
    for (const std::size_t count : {Payload.size(), Vertices.size()}) text += "," + std::to_string(count);
    for (const std::uint32_t number : Payload) text += "," + std::to_string(number);
    // Six decimals are kept, so .70710678 arrives as 0.707107.
    for (const float number : Vertices) text += "," + std::to_string(number);
    return text;
  }

  // The number of commands, and one that the processor skips.
  std::vector<std::uint32_t> Payload{0, 0};
  std::vector<float> Vertices;
};

// All that draws what pages want, without a page, on a screen of their own size.
class RenderStage {
 public:
  // Opens a screen of the page's own size and makes the view fill it, so that a unit of the page
  // is one pixel.
  RenderStage() {
    Lumen::Screen::Open(1680, 1050, false);
    connection_->SetCallbackHandler([](const char*, const char*) {});
    connection_->GetCallbackInterface()->CompletedGameDownload("");
    TovianCamera::Instance()->SetGameViewRectangle(0, 0, 1680, 1050);
    Objects->Init();
  }

  void Load(const PackWriter& pack) {
    // The same file is written anew for each pack.
    const std::filesystem::path file = folders_.Root() / "test.tovian";
    Lumen::Files::Write(file, pack.Bytes());
    TovianDeserializer reader(file);
    Catalogue->LoadMaterials(reader, nullptr);
  }
  // One in root 1 and bank 1.
  void LoadMask(std::string_view name, std::uint32_t bit) {
    // Five integers and no floats. The last four are root, bank, bit and hash, in the order in
    // which MaskMaterial keeps them.
    Draw("load,5,0,4100,1,1," + std::to_string(bit) + "," + std::to_string(StringHash::Calculate(name)));
  }

  void Draw(const std::string& message) { connection_->GetCallbackInterface()->Message(message); }
  void Draw(const TestMessage& message) { Draw(message.Text()); }

  // What the player sees, from the top left.
  Lumen::Color At(int x, int y) const { return screen_->PixelAt(x, 1049 - y); }
  // Steps the world once, so that the drawn objects reach the screen, and keeps the picture. Its
  // rows count from the bottom, which is why At turns y = 0 into 1049.
  void Look() {
    Lumen::World::Step(.02);
    screen_ = Lumen::Screen::Capture();
  }

 private:
  const Lumen::TestFolders folders_;
  const Ref<IHaldenConnection> connection_ =
      TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, false);
  Ref<Lumen::Texture> screen_;

 public:
  // Stands behind the connection, since members are initialised in the order of their declaration
  // and the setup has to run before the objects are asked for. The catalogue in turn is found
  // through the objects.
  const Lumen::Handle<TovianObjects> Objects = TovianObjects::Instance();
  const Lumen::Handle<MaterialsFactory> Catalogue = Objects->Owner().Get<MaterialsFactory>();
};

}  // namespace Veltro
