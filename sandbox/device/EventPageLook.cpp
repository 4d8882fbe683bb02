/*
 * Builds the event page's widgets in code and hands them back in an EventPageLook, which the page
 * then fills and changes. Flat decoration isn't made of objects: Picture collects round-cornered
 * areas and paints them into one texture. Writing puts that picture on the card and adds labels,
 * buttons and rows upon it. Order counts throughout, since what is added later covers what came
 * before. Heights grow upwards, so places measured from an upper edge are negative.
 */
#include "sandbox/device/EventPageLook.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "lumen/drawing/Mesh2D.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::Alignment;
using Lumen::Color;
using Lumen::Handle;
using Lumen::Object;
using Lumen::Vector2;

constexpr Color Night{.05f, .03f, .16f};
constexpr Color Dusk{.36f, .14f, .42f};
constexpr Color Plum{.26f, .16f, .48f};
constexpr Color DarkPlum{.09f, .05f, .19f};
constexpr Color Violet{.5f, .36f, .82f};
constexpr Color DarkViolet{.27f, .16f, .56f};
constexpr Color Lilac{.79f, .72f, .91f};
constexpr Color Cream{1, .96f, .86f};
constexpr Color Shine{1, .98f, .86f};
constexpr Color Gold{1, .85f, .3f};
constexpr Color Amber{.91f, .54f, .05f};
// Also the colour of the outlines, which is why AddText gives none to texts in it.
constexpr Color Umber{.23f, .08f, .02f};
constexpr Color Red{.9f, .2f, .22f};
constexpr Color DarkRed{.5f, .04f, .12f};

// Where something lies: its middle, from a point of its parent that is given in fractions.
struct Spot {
  Vector2 Anchor;
  Vector2 Middle;
  Vector2 Size;

  // Moves each edge outwards by this much, or inwards if it is negative. The middle stays, so the
  // size changes by twice as much.
  Spot Grown(float by) const { return {Anchor, Middle, Size + Vector2{2 * by, 2 * by}}; }
  // Gives the rectangle from its lower left corner. For the groove on the card of 624 by 440, that
  // is 312 - 282 = 30 and 440 - 92 - 18 = 330.
  Lumen::Rect Within(const Lumen::Rect& area) const {
    const Vector2 corner = area.Min() + area.Size() * Anchor + Middle - Size / 2;
    return {corner.X, corner.Y, Size.X, Size.Y};
  }
};

// Areas with round corners, one upon the other. The colour of each runs into another one below. They become a
// texture, which is drawn much faster than so many areas.
class Picture final : public Lumen::Graphic {
 public:
  float Margin = 0;  // around the object, within which there may be something too

  // The place is kept as a function because the object's area is known only when it is built, and
  // may change later.
  void Add(const Spot& spot, float radius, Lumen::Color upper, Lumen::Color lower) {
    shapes_.push_back({[spot](const Lumen::Rect& area) { return spot.Within(area); }, radius, upper, lower});
  }
  void Add(const Spot& spot, float radius, Lumen::Color color) { Add(spot, radius, color, color); }
  // Over the whole width, from one height to another.
  void AddBand(float from, float to, float radius, Lumen::Color upper, Lumen::Color lower) {
    // Heights are fractions from 0 at the bottom to 1 at the top. The width follows the object, as
    // the progress bar needs.
    const auto place = [from, to](const Lumen::Rect& area) {
      return Lumen::Rect{area.X, area.Y + from * area.Height, area.Width, (to - from) * area.Height};
    };
    shapes_.push_back({place, radius, upper, lower});
  }

 private:
  // In the object's own units, which Build turns into pixels.
  struct Shape {
    std::function<Lumen::Rect(const Lumen::Rect& area)> Place;
    float Radius;
    Lumen::Color Upper;
    Lumen::Color Lower;
  };

  // What is drawn on, in pixels.
  struct Sheet {
    int Width;
    int Height;
    std::vector<Lumen::Color> Pixels;
  };

  void Build(Lumen::Mesh2D& mesh, const Place& place) override {
    // The sheet has the resolution of the screen: a card of 624 by 440 with a margin of 60 at
    // scale 2 takes 1488 by 1120 pixels. A scale that isn't positive counts as 1.
    const float scale = place.Scale > 0 ? place.Scale : 1;
    const Vector2 origin = place.Area.Min() - Vector2{Margin, Margin};
    const Vector2 size = place.Area.Size() + Vector2{2 * Margin, 2 * Margin};
    Sheet sheet{
        static_cast<int>(std::lround(size.X * scale)), static_cast<int>(std::lround(size.Y * scale)), {}};
    // An object without width or height gets no texture.
    if (sheet.Width <= 0 || sheet.Height <= 0) return;
    sheet.Pixels.resize(static_cast<std::size_t>(sheet.Width) * static_cast<std::size_t>(sheet.Height),
                        Lumen::Clear);
    for (const Shape& shape : shapes_) {
      const Lumen::Rect area = shape.Place(place.Area);
      // Measured from the corner of the margin, not of the object, so areas that reach beyond the
      // object have places on the sheet too.
      const Vector2 corner = (area.Min() - origin) * scale;
      Draw(sheet, shape, {corner.X, corner.Y, area.Width * scale, area.Height * scale}, shape.Radius * scale);
    }
    std::vector<std::uint8_t> bytes;
    bytes.reserve(4 * sheet.Pixels.size());
    for (const Lumen::Color& pixel : sheet.Pixels) {
      for (const float part : {pixel.R, pixel.G, pixel.B, pixel.A}) {
        // The half rounds to the nearest step, as the conversion alone would cut off: .5 becomes
        // 128.
        bytes.push_back(static_cast<std::uint8_t>(part * 255 + .5f));
      }
    }
    mesh.Picture = MakeRef<Lumen::Texture>(sheet.Width, sheet.Height);
    mesh.Picture->SetPixels(bytes);
    // The texture has its colours already, so one rectangle that includes the margin is enough.
    // The graphic's own colour goes over the whole.
    mesh.Add({origin.X, origin.Y, size.X, size.Y}, {0, 0, 1, 1}, Color());
  }

  // Edges cover their pixels in part, so that they look smooth.
  static void Draw(Sheet& sheet, const Shape& shape, const Lumen::Rect& area, float radius) {
    // At most half of the shorter side. A caller can thus pass a large radius to get a circle or a
    // pill, as AddRow does for its coin.
    radius = std::min({radius, area.Width / 2, area.Height / 2});
    const Vector2 middle = area.Center();
    // The inner rectangle whose corners are the centres of the round ones. What lies within the
    // radius of it belongs to the shape.
    const Vector2 reach = area.Size() / 2 - Vector2{radius, radius};
    // Goes a pixel beyond the area for edges that are covered in part, but not beyond the sheet,
    // where the index would be wrong.
    const auto first = [](float edge) { return std::max(static_cast<int>(edge) - 1, 0); };
    const int right = std::min(static_cast<int>(area.Max().X) + 2, sheet.Width);
    const int top = std::min(static_cast<int>(area.Max().Y) + 2, sheet.Height);
    for (int y = first(area.Y); y < top; ++y) {
      const float height = static_cast<float>(y) + .5f;
      const Lumen::Color color = Lumen::Blend(shape.Lower, shape.Upper, (height - area.Y) / area.Height);
      const float above = std::abs(height - middle.Y) - reach.Y;
      for (int x = first(area.X); x < right; ++x) {
        const float beside = std::abs(static_cast<float>(x) + .5f - middle.X) - reach.X;
        // Beyond the inner rectangle both ways, the distance is to its corner, which makes the
        // edge round. Elsewhere the larger of the two counts, which keeps the sides straight.
        const float distance = above > 0 && beside > 0 ? std::hypot(above, beside) : std::max(above, beside);
        // The edge fades over one pixel: with a radius of 10, a distance of 9.5 is covered in
        // full, 10 by half and 10.5 not at all.
        const float alpha = color.A * std::clamp(radius - distance + .5f, 0.f, 1.f);
        // Also keeps the division below from having zero under it.
        if (alpha == 0) continue;
        auto& below = sheet.Pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(sheet.Width) +
                                   static_cast<std::size_t>(x)];
        // Colours aren't multiplied by their alpha, so the new one is weighed by its share of the
        // sum. Half upon half gives .75, of which the new colour has two thirds.
        const float all = alpha + below.A * (1 - alpha);
        below = Lumen::Blend(below, color, alpha / all).WithAlpha(all);
      }
    }
  }

  std::vector<Shape> shapes_;
};

// A square picture, of which the middle covers the screen.
class Backdrop final : public Lumen::RawImage {
  void Build(Lumen::Mesh2D& mesh, const Place& place) override {
    // The longer side takes the whole picture and the shorter one a strip from its middle. On 1600
    // by 900 the height shown is .5625, from .21875 upwards.
    const Vector2 part = place.Area.Size() / std::max(place.Area.Width, place.Area.Height);
    mesh.Picture = Texture();
    mesh.Add(place.Area, {(1 - part.X) / 2, (1 - part.Y) / 2, part.X, part.Y}, Color());
  }
};

// Both anchors are the same point, so the object keeps its size whatever the parent's is, and only
// its place follows the parent.
Handle<Object> AddObject(const Handle<Object>& parent, const std::string& name, const Spot& spot) {
  const auto object = Object::Make(name, parent);
  Lumen::RectTransform& place = object->Rectangle();
  place.SetAnchorMin(spot.Anchor);
  place.SetAnchorMax(spot.Anchor);
  place.SetSizeDelta(spot.Size);
  place.SetAnchoredPosition(spot.Middle);
  return object;
}

// Decoration lets clicks through unless the caller asks otherwise.
Handle<Picture> AddPicture(const Handle<Object>& object, float margin, bool takesHits = false) {
  const auto picture = object->Add<Picture>();
  picture->Margin = margin;
  picture->TakesHits = takesHits;
  return picture;
}

// In a golden frame.
void AddFramed(Picture& picture, const Spot& spot, float radius, float width, Color upper, Color lower) {
  // From the outside inwards, each area leaves a rim of the one before: dark, gold, a bright line
  // of 2, then the filling. The radius grows along with the size, so the corners stay parallel.
  // The whole reaches width + 2 beyond the spot.
  picture.Add(spot.Grown(width + 2), radius + width + 2, Umber);
  picture.Add(spot.Grown(width), radius + width, Gold, Amber);
  picture.Add(spot.Grown(2), radius + 2, Shine, Gold);
  picture.Add(spot, radius, upper, lower);
}

// What lies on the card.
class Writing {
 public:
  // The margin has to hold what sticks out of the card. The title's ribbon reaches 46 above it,
  // half of its height of 76 and a frame of 8. The picture is added before the texts, so it lies
  // beneath them.
  explicit Writing(Handle<Object> card) : card_(std::move(card)), picture_(AddPicture(card_, 60)) {
    font_->File = "/usr/share/fonts/truetype/lato/Lato-Black.ttf";
    // For signs that the font may lack, such as the star and the note.
    font_->Fallbacks = {Lumen::Font::Default()};
    outlined_->Effect = Lumen::Effect::Font;
    outlined_->SetVector("_OutlineColor", {Umber.R, Umber.G, Umber.B, 1});
    outlined_->SetReal("_OutlineWidth", 2);
  }

  Picture& Paper() const { return *picture_; }

  Handle<Lumen::Label> AddText(const std::string& name, const Spot& spot, float size, Color color,
                               Alignment alignment = Alignment::MiddleCenter) const {
    return AddText(card_, name, spot, size, color, alignment);
  }
  Handle<Lumen::Label> AddText(const Handle<Object>& parent, const std::string& name, const Spot& spot,
                               float size, Color color, Alignment alignment = Alignment::MiddleCenter) const {
    const auto label = AddObject(parent, name, spot)->Add<Lumen::PlainLabel>();
    label->SetFont(font_);
    // A text that is too long for its spot shrinks, down to half the size asked for.
    label->SetAutoSize(true);
    label->SetMinSize(size / 2);
    label->SetMaxSize(size);
    label->SetColor(color);
    label->SetAlignment(alignment);
    label->TakesHits = false;
    if (color != Umber) label->SetMaterial(outlined_);
    return label;
  }

  Handle<Lumen::Button> AddButton(const std::string& text, const Spot& spot, bool isGolden) const {
    const float radius = spot.Size.Y / 2;
    // The shadow belongs to the card's picture, since it lies 5 below the button and the button's
    // own picture has no margin.
    picture_->Add({spot.Anchor, spot.Middle - Vector2{0, 5}, spot.Size}, radius, Lumen::Black.WithAlpha(.5f));
    const auto object = AddObject(card_, text, spot);
    const auto face = AddPicture(object, 0, true);
    // The same size again, but placed from the button's own middle, as the face is drawn within
    // the button.
    const Spot whole{{.5f, .5f}, {}, spot.Size};
    face->Add(whole, radius, Umber);
    face->Add(whole.Grown(-2), radius, isGolden ? Shine : Lilac, isGolden ? Amber : DarkViolet);
    face->Add(whole.Grown(-5), radius, isGolden ? Gold : Violet, isGolden ? Amber : DarkViolet);
    // A gloss on the upper half: on a button 62 high it goes from about 6 to 28.5 below the top,
    // and fades downwards.
    face->Add({{.5f, 1}, {0, -.28f * spot.Size.Y}, {spot.Size.X - 26, .36f * spot.Size.Y}}, radius,
              Lumen::White.WithAlpha(.5f), Lumen::White.WithAlpha(.08f));
    AddText(object, "Text", {{.5f, .5f}, {0, 1}, spot.Size - Vector2{30, 14}}, 30, isGolden ? Umber : Cream)
        ->SetText(text);
    const auto button = object->Add<Lumen::Button>();
    // The page switches buttons off while it waits, and they turn pale then.
    button->Colors.Disabled = Lumen::White.WithAlpha(.35f);
    return button;
  }

  // A coin with two lines beside it, and room for a button.
  std::pair<Handle<Lumen::Label>, Handle<Lumen::Label>> AddRow(const std::string& upper,
                                                               const std::string& lower, float y) const {
    // Two areas upon each other, the larger one 2 beyond the other, make a thin rim. The height y
    // is that of the row's middle, below the card's top.
    picture_->Add({{.5f, 1}, {0, y}, {578, 98}}, 23, Lilac.WithAlpha(.45f), Lilac.WithAlpha(.12f));
    picture_->Add({{.5f, 1}, {0, y}, {574, 94}}, 21, DarkPlum, Plum);
    const auto addRound = [&](float size, Color high, Color low) {
      picture_->Add({{0, 1}, {78, y + 1}, {size, size}}, size, high, low);
    };
    // Three faint circles add up towards the middle, which makes a glow around the coin.
    for (const float size : {110.f, 96.f, 84.f}) addRound(size, Gold.WithAlpha(.07f), Amber.WithAlpha(.07f));
    addRound(72, Umber, Umber);
    addRound(68, Shine, Amber);
    addRound(60, Gold, Amber);
    addRound(48, Amber, Gold);
    AddText("Star", {{0, 1}, {78, y + 2}, {44, 44}}, 32, Shine)->SetText("★");
    // The texts run from 128 to 388 on the card. A button of 180 whose middle is 126 from the
    // right edge begins at 408, so they don't touch.
    return {AddText(upper, {{0, 1}, {258, y + 15}, {260, 44}}, 34, Cream, Alignment::MiddleLeft),
            AddText(lower, {{0, 1}, {258, y - 22}, {260, 28}}, 22, Lilac, Alignment::MiddleLeft)};
  }

 private:
  // Declared before the picture, because members are initialized in this order and the picture is
  // added to the card.
  const Handle<Object> card_;
  const Handle<Picture> picture_;
  const Ref<Lumen::Font> font_ = MakeRef<Lumen::Font>();
  const Ref<Lumen::Material> outlined_ = MakeRef<Lumen::Material>();
};

// Drawn in white and grey, so that the particles' colour can tint it. The middle third of the
// width on either side is brighter than the rim.
Ref<Lumen::Sprite> MakeCoin() {
  constexpr int Side = 32;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < Side; ++y) {
    for (int x = 0; x < Side; ++x) {
      const float distance = std::hypot(x + .5f - Side / 2.f, y + .5f - Side / 2.f);
      // Opaque up to a distance of 15 from the middle, then fading to nothing at 16. The half
      // added to each place above measures from the pixel's centre.
      const auto alpha = static_cast<std::uint8_t>(255 * std::clamp(Side / 2.f - distance, 0.f, 1.f));
      const std::uint8_t light = distance < Side / 3.f ? 255 : 210;
      pixels.insert(pixels.end(), {light, light, light, alpha});
    }
  }
  const auto texture = MakeRef<Lumen::Texture>(Side, Side);
  texture->SetPixels(pixels);
  return Lumen::Sprite::FromTexture(texture);
}

}  // namespace

EventPageLook EventPageLook::Build(const Handle<Object>& canvas) {
  const auto scene = Object::Make("Scene", canvas);
  // Takes hits over the whole canvas, so clicks beside the card don't go through to what is behind
  // it.
  AddPicture(scene, 0, true)->AddBand(0, 1, 0, Night, Dusk);
  EventPageLook look;
  look.Harbour = Object::Make("Harbour", scene)->Add<Backdrop>();
  // Invisible until ShowHarbour has a picture. Until then, or if none comes, the evening sky of
  // the scene shows.
  look.Harbour->FadeTo(Lumen::Clear, 0);

  const auto card = AddObject(canvas, "Card", {{.5f, .5f}, {0, -48}, {624, 440}});
  const Writing writing(card);
  Picture& paper = writing.Paper();
  // Three larger and larger areas overlap into a soft shadow. Where they lie upon each other, .16
  // adds up to about .41.
  for (const float size : {12.f, 24.f, 36.f}) {
    paper.Add({{.5f, .5f}, {0, -10}, Vector2{636 + size, 452 + size}}, 50, Lumen::Black.WithAlpha(.16f));
  }
  AddFramed(paper, {{.5f, .5f}, {}, {624, 440}}, 36, 9, Plum, DarkPlum);
  // The ribbon's ends come before the ribbon, which covers the inner part of each: they begin at
  // 216 from the middle and the ribbon goes to 250.
  for (const float side : {-262.f, 262.f}) {
    AddFramed(paper, {{.5f, 1}, {side, -14}, {92, 54}}, 8, 4, DarkRed, DarkRed);
  }
  AddFramed(paper, {{.5f, 1}, {}, {500, 76}}, 16, 6, Red, DarkRed);
  const Spot groove{{.5f, 1}, {0, -92}, {564, 36}};
  AddFramed(paper, groove, 18, 4, DarkPlum, DarkPlum);

  look.Title = writing.AddText("Title", {{.5f, 1}, {0, 1}, {460, 62}}, 46, Gold);
  // The bar is a child of the groove, so its right anchor is the progress as a fraction of the
  // groove's width. SetProgress moves only that, and it starts at 0.
  const auto bar = Object::Make("Bar", AddObject(card, "Groove", groove));
  const auto filling = AddPicture(bar, 0);
  filling->AddBand(0, 1, 18, Gold, Amber);
  filling->AddBand(.55f, .88f, 8, Shine.WithAlpha(.7f), Shine.WithAlpha(.1f));
  look.Bar = &bar->Rectangle();
  look.Bar->SetAnchorMax({0, 1});
  look.Progress = writing.AddText("Progress", {{.5f, 1}, {0, -91}, {560, 36}}, 28, Cream);

  std::tie(look.Reward, look.RewardNote) = writing.AddRow("Reward", "RewardNote", -174);
  look.Collect = writing.AddButton("Collect", {{1, 1}, {-126, -172}, {180, 62}}, true);
  std::tie(look.Offer, look.Price) = writing.AddRow("Offer", "Price", -280);
  look.Buy = writing.AddButton("Buy", {{1, 1}, {-126, -278}, {180, 62}}, true);
  look.Note = writing.AddText("Note", {{.5f, 1}, {0, -368}, {560, 56}}, 24, Lilac);
  look.Close = writing.AddButton("Close", {{.5f, 0}, {}, {230, 66}}, false);
  // On the canvas instead of the card, so it stays in the lower right corner of the screen.
  look.Sound = writing.AddText(canvas, "Sound", {{1, 0}, {-90, 28}, {160, 30}}, 20, Cream);

  // Starts from the coin in the reward's row, 78 from the left. The page plays it for a collected
  // reward and for a purchase alike.
  look.Coins = AddObject(card, "Coins", {{0, 1}, {78, -172}, {}})->Add<Lumen::Particles>();
  look.Coins->Sprite = MakeCoin();
  look.Coins->SetColor(Gold);
  look.Coins->TakesHits = false;
  look.Coins->Burst = 60;
  look.Coins->StartSpeed = 900;
  look.Coins->StartAngle = 70;
  look.Coins->Spread = 80;
  look.Coins->Gravity = 1200;
  look.Coins->Size = 30;
  return look;
}

// The picture is set first, so that the half second of fading shows it and not an empty backdrop.
void EventPageLook::ShowHarbour(const Ref<Lumen::Texture>& picture) const {
  Harbour->SetTexture(picture);
  Harbour->FadeTo(Lumen::White, .5f);
}

void EventPageLook::SetProgress(float part) const {
  // Starts from where the bar stands, so a new answer moves it on without a jump back. Parts
  // outside of 0 to 1 are cut off, so the filling stays within the groove.
  Lumen::Tween::Make(Bar.Get(), Bar->AnchorMax(), {std::clamp(part, 0.f, 1.f), 1}, .8,
                     &Lumen::RectTransform::SetAnchorMax, Lumen::Easing::CubicOut)
      ->Start();
}

}  // namespace Veltro
