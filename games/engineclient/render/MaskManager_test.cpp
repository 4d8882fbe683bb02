/*
 * Loads masks into a stage's manager and checks which part of the viewport they leave visible.
 * Load builds a mask from raw data, Update gives it a place, and Shown asks for the clip under
 * root 7 and bank 3. The order of calls matters, since a group keeps the masks that were loaded
 * when it was first asked for.
 */
#include "games/engineclient/render/MaskManager.h"

#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "games/engineclient/render/RenderCommands.h"
#include "games/engineclient/render/RenderStage.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using Lumen::Rect;

constexpr Rect Everything{0, 0, 1, 1};

struct MaskManagerTest : testing::Test {
  // Hash and bit are the same.
  void Load(std::uint32_t bit, std::uint32_t rootId = 7, std::uint32_t bank = 3) {
    const std::uint32_t data[] = {4100, rootId, bank, bit, bit};
    // Reading begins behind the first value and takes four, which leaves index at 5.
    std::size_t index = 1;
    Masks.LoadMask(MaskMaterial::Create(data, index));
    EXPECT_EQ(index, 5);
  }

  // In hundredths of the viewport, from its lower left corner.
  void Update(std::uint32_t hash, const Rect& area) {
    UpdateMaskCommand command;
    command.MaterialHash = hash;
    command.X = area.X * 16.8f;
    // The page is 1680 wide, and y runs from -1050 at the bottom to 0 at the top. A width of 50
    // becomes 420, which ScaleX doubles to 840, half the page.
    command.Y = area.Y * 10.5f - 1050;
    command.ScaleX = 2;
    command.ScaleY = 1;
    command.Vertices[2].X = area.Width * 8.4f;
    command.Vertices[0].Y = area.Height * 10.5f;
    Masks.UpdateMask(command);
  }

  Rect Shown(std::uint32_t bits) {
    MaskInfo info{.MaskRootId = 7, .MaskBank = 3, .MaskBits = bits};
    const auto [x, y, width, height] = Masks.GetPropertyBlock(info, Lumen::White).MaskDimensions;
    // Three decimals, as the way through the camera may leave float errors.
    const auto rounded = [](float value) { return std::round(value * 1000) / 1000; };
    return {rounded(x), rounded(y), rounded(width), rounded(height)};
  }

  const RenderStage Stage;
  // Declared after Stage, as the manager has to exist when this is bound.
  MaskManager& Masks = *MaskManager::Instance();
};

TEST_F(MaskManagerTest, WhatIsDrawnThroughSeveralShowsWhereTheyOverlap) {
  Load(0b0010);
  Load(0b0100);
  Load(0b1000);
  // The same bit under another root, and next in another bank, must not join. Both also share the
  // hash, but updates reach the one loaded first.
  Load(0b0100, 8);
  Load(0b0100, 7, 4);
  EXPECT_EQ(Shown(0b0110), Everything) << "none has a place yet";
  Update(0b0010, {10, 20, 50, 50});
  EXPECT_EQ(Shown(0b0110), Rect(.1f, .2f, .5f, .5f)) << "the other one has no place yet";
  Update(0b0100, {40, 10, 50, 50});
  // If this one joined, it would leave no more than a small corner.
  Update(0b1000, {0, 0, 1, 1});
  // Across from .4 to .6, upwards from .2 to .6.
  EXPECT_EQ(Shown(0b0110), Rect(.4f, .2f, .2f, .4f));
  EXPECT_EQ(Shown(0b0100), Rect(.4f, .1f, .5f, .5f));
  Update(0b0100, {70, 10, 20, 20});
  // One ends at .6, the other begins at .7.
  EXPECT_EQ(Shown(0b0110).Width, 0) << "they don't meet";
}

TEST_F(MaskManagerTest, TellsWhenWhatItShowsHasChanged) {
  Load(1);
  Update(1, {10, 20, 50, 50});
  const auto group = Masks.GetMaskInstance({.MaskRootId = 7, .MaskBank = 3, .MaskBits = 1});
  const std::int32_t first = group->GetInternalHash();
  Update(1, {10, 20, 50, 50});
  EXPECT_EQ(group->GetInternalHash(), first);
  Update(1, {10, 20, 50, 51});
  EXPECT_NE(group->GetInternalHash(), first);
  // Back to the first area, so that the camera alone makes the difference.
  Update(1, {10, 20, 50, 50});
  TovianCamera::Instance()->ProcessCommand({.CameraRect = {0, 0, 1680, 2100}});
  EXPECT_NE(group->GetInternalHash(), first);
}

TEST_F(MaskManagerTest, WithoutItsMaskSomethingIsShownWhole) {
  // The bits name a loaded mask, but a mode other than 0 leaves them unused.
  const MaskInfo unmasked{.MaskMode = 1, .MaskRootId = 7, .MaskBank = 3, .MaskBits = 1};
  Load(1);
  Update(1, {10, 20, 50, 50});
  const auto block = Masks.GetMaskInstance(unmasked)->GetMaterialPropertyBlock(Lumen::Black);
  EXPECT_EQ(block.MaskDimensions, Everything);
  EXPECT_EQ(block.MainColor, Lumen::Black);

  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  EXPECT_EQ(Shown(2), Everything);
  // Asked a second time, it must not warn again.
  EXPECT_EQ(Shown(2), Everything);
  EXPECT_EQ(log.size(), 1);
  EXPECT_FALSE(Masks.GetMaskInstance({.MaskRootId = 7, .MaskBank = 3, .MaskBits = 2}));
  Load(2);
  Update(2, {0, 0, 50, 100});
  EXPECT_EQ(Shown(2), Rect(0, 0, .5f, 1)) << "it has come later";
  Masks.CleanUp();
  EXPECT_EQ(Shown(1), Everything);

  const std::uint32_t tooFew[] = {1, 2, 3};
  std::size_t index = 0;
  EXPECT_THROW(MaskMaterial::Create(tooFew, index), FormatException);
}

}  // namespace
}  // namespace Veltro
