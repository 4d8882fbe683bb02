#include "sandbox/device/EventPageLook.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <numbers>

#include "lumen/drawing/Mesh2D.h"
#include "lumen/motion/Tween.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Shadow.h"

namespace Veltro {
namespace {

using Lumen::Alignment;
using Lumen::Color;
using Lumen::Handle;
using Lumen::Object;
using Lumen::Vector2;

constexpr Color Night{.08f, .05f, .22f};
constexpr Color Violet{.3f, .14f, .47f};
constexpr Color Dusk{1, .56f, .36f};
constexpr Color Water{.55f, .25f, .45f};
constexpr Color Wall{.19f, .09f, .3f};
constexpr Color Roof{.13f, .06f, .24f};
constexpr Color Light{1, .86f, .55f};
constexpr Color Cream{1, .97f, .89f};
constexpr Color Sand{.98f, .89f, .74f};
constexpr Color Brown{.27f, .13f, .1f};
constexpr Color Copper{.68f, .36f, .08f};
constexpr Color Gold{1, .8f, .27f};
constexpr Color Amber{.95f, .52f, .12f};
constexpr Color Red{.86f, .18f, .22f};
constexpr Color DarkRed{.6f, .08f, .16f};
constexpr Color Teal{.1f, .6f, .56f};
constexpr Color DarkTeal{.04f, .4f, .4f};

constexpr float Horizon = .34f;  // of the screen's height

// Where something lies: its middle, from a point of its parent that is given in fractions.
struct Spot {
  Vector2 Anchor;
  Vector2 Middle;
  Vector2 Size;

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

  void Add(const Spot& spot, float radius, Lumen::Color upper, Lumen::Color lower) {
    shapes_.push_back({[spot](const Lumen::Rect& area) { return spot.Within(area); }, radius, upper, lower});
  }
  void Add(const Spot& spot, float radius, Lumen::Color color) { Add(spot, radius, color, color); }
  // Over the whole width, from one height to another.
  void AddBand(float from, float to, float radius, Lumen::Color upper, Lumen::Color lower) {
    const auto place = [from, to](const Lumen::Rect& area) {
      return Lumen::Rect{area.X, area.Y + from * area.Height, area.Width, (to - from) * area.Height};
    };
    shapes_.push_back({place, radius, upper, lower});
  }

 private:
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
    const float scale = place.Scale > 0 ? place.Scale : 1;
    const Vector2 origin = place.Area.Min() - Vector2{Margin, Margin};
    const Vector2 size = place.Area.Size() + Vector2{2 * Margin, 2 * Margin};
    Sheet sheet{
        static_cast<int>(std::lround(size.X * scale)), static_cast<int>(std::lround(size.Y * scale)), {}};
    if (sheet.Width <= 0 || sheet.Height <= 0) return;
    sheet.Pixels.resize(static_cast<std::size_t>(sheet.Width) * static_cast<std::size_t>(sheet.Height),
                        Lumen::Clear);
    for (const Shape& shape : shapes_) {
      const Lumen::Rect area = shape.Place(place.Area);
      const Vector2 corner = (area.Min() - origin) * scale;
      Draw(sheet, shape, {corner.X, corner.Y, area.Width * scale, area.Height * scale}, shape.Radius * scale);
    }
    std::vector<std::uint8_t> bytes;
    bytes.reserve(4 * sheet.Pixels.size());
    for (const Lumen::Color& pixel : sheet.Pixels) {
      for (const float part : {pixel.R, pixel.G, pixel.B, pixel.A}) {
        bytes.push_back(static_cast<std::uint8_t>(part * 255 + .5f));
      }
    }
    mesh.Picture = MakeRef<Lumen::Texture>(sheet.Width, sheet.Height);
    mesh.Picture->SetPixels(bytes);
    mesh.Add({origin.X, origin.Y, size.X, size.Y}, {0, 0, 1, 1}, Color());
  }

  // Edges cover their pixels in part, so that they look smooth.
  static void Draw(Sheet& sheet, const Shape& shape, const Lumen::Rect& area, float radius) {
    radius = std::min({radius, area.Width / 2, area.Height / 2});
    const Vector2 middle = area.Center();
    const Vector2 reach = area.Size() / 2 - Vector2{radius, radius};
    const auto first = [](float edge) { return std::max(static_cast<int>(edge) - 1, 0); };
    const int right = std::min(static_cast<int>(area.Max().X) + 2, sheet.Width);
    const int top = std::min(static_cast<int>(area.Max().Y) + 2, sheet.Height);
    for (int y = first(area.Y); y < top; ++y) {
      const float height = static_cast<float>(y) + .5f;
      const Lumen::Color color = Lumen::Blend(shape.Lower, shape.Upper, (height - area.Y) / area.Height);
      const float above = std::abs(height - middle.Y) - reach.Y;
      for (int x = first(area.X); x < right; ++x) {
        const float beside = std::abs(static_cast<float>(x) + .5f - middle.X) - reach.X;
        const float distance = above > 0 && beside > 0 ? std::hypot(above, beside) : std::max(above, beside);
        const float alpha = color.A * std::clamp(radius - distance + .5f, 0.f, 1.f);
        if (alpha == 0) continue;
        auto& below = sheet.Pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(sheet.Width) +
                                   static_cast<std::size_t>(x)];
        const float all = alpha + below.A * (1 - alpha);
        below = Lumen::Blend(below, color, alpha / all).WithAlpha(all);
      }
    }
  }

  std::vector<Shape> shapes_;
};

// Hangs in the wind.
class Swing final : public Lumen::Component {
 public:
  float Phase = 0;

 private:
  void EachFrame() override {
    Owner().Transform().SetLocalAngle(7 *
                                      static_cast<float>(std::sin(1.3 * Lumen::FrameTime::Now() + Phase)));
  }
};

Handle<Object> AddObject(const Handle<Object>& parent, const std::string& name, const Spot& spot) {
  const auto object = Object::Make(name, parent);
  Lumen::RectTransform& place = object->Rectangle();
  place.SetAnchorMin(spot.Anchor);
  place.SetAnchorMax(spot.Anchor);
  place.SetSizeDelta(spot.Size);
  place.SetAnchoredPosition(spot.Middle);
  return object;
}

Handle<Picture> AddPicture(const Handle<Object>& object, float margin, bool takesHits = false) {
  const auto picture = object->Add<Picture>();
  picture->Margin = margin;
  picture->TakesHits = takesHits;
  return picture;
}

// Evenly strewn numbers from 0 to 1.
float Strewn(int number, float step) { return std::fmod(step * static_cast<float>(number), 1.f); }
Vector2 Strewn(int number) { return {Strewn(number, .618034f), Strewn(number, .754878f)}; }

void DrawHouses(Picture& scene) {
  constexpr float Houses[][2]{{84, 96},  {66, 150}, {96, 118}, {58, 184}, {88, 104}, {72, 140}, {100, 88},
                              {62, 166}, {90, 112}, {70, 92},  {54, 70},  {80, 54},  {60, 84},  {90, 60}};
  float x = -700;  // from the middle of the screen
  for (const auto& [width, height] : Houses) {
    const Vector2 size{width, height};
    const auto add = [&](Vector2 middle, Vector2 part, Color upper, Color lower) {
      scene.Add({{.5f, Horizon}, Vector2{x, 0} + middle, part}, 0, upper, lower);
    };
    add(size / 2, size, Wall, Roof);
    for (float step = 0; step < size.X / 2; ++step) {
      add({size.X / 2, size.Y + step}, {size.X + 8 - 2 * step, 2}, Roof, Roof);
    }
    for (float y = 18; y < size.Y - 8; y += 26) {
      for (float left = 17; left < size.X - 9; left += 22) {
        const bool isLit = static_cast<int>(x + 7 * left + 3 * y) % 3 != 0;
        add({left, y}, {10, 14}, isLit ? Light : Violet, isLit ? Amber : Violet);
      }
    }
    x += size.X + 2;
  }
}

void DrawHarbour(Picture& scene) {
  scene.AddBand(0, 1, 0, Violet, Violet);
  scene.AddBand(.62f, 1, 0, Night, Violet);
  scene.AddBand(Horizon, .62f, 0, Violet, Dusk);
  for (int i = 0; i < 50; ++i) {
    const Vector2 place = Strewn(i);
    const float size = 2 + static_cast<float>(i % 3);
    scene.Add({{place.X, .6f + .4f * place.Y}, {}, {size, size}}, 0, Cream.WithAlpha(.2f + .6f * place.Y));
  }
  for (const auto& [size, alpha] : {std::pair{460.f, .1f}, {380.f, .12f}, {300.f, .15f}, {200.f, 1.f}}) {
    scene.Add({{.82f, Horizon}, {0, 40}, {size, size}}, size, Light.WithAlpha(alpha), Dusk.WithAlpha(alpha));
  }
  DrawHouses(scene);

  scene.AddBand(0, Horizon, 0, Water, Night);
  for (int i = 0; i < 9; ++i) {  // the sun's way to the shore
    const float row = static_cast<float>(i);
    const float shift = i % 2 == 0 ? -8 : 12;
    scene.Add({{.82f, Horizon}, {shift, -14 - 22 * row}, {200 - 14 * row + shift, 7}}, 4,
              Light.WithAlpha(.75f - .075f * row));
  }
  for (int i = 0; i < 30; ++i) {
    const Vector2 place = Strewn(i);
    scene.Add({{place.X, Horizon * place.Y}, {}, {40 + 3 * static_cast<float>(i % 7), 4}}, 2,
              Cream.WithAlpha(.1f));
  }
}

// On a rope from one side of the screen to the other.
void DrawLanterns(const Handle<Object>& canvas, Picture& scene) {
  constexpr std::array<std::pair<Color, Color>, 3> Papers{{{Red, DarkRed}, {Gold, Amber}, {Teal, DarkTeal}}};
  constexpr int Count = 11;
  const auto rope = [](float x) {
    return Spot{{x, 1}, {0, -10 - 45 * (1 - (2 * x - 1) * (2 * x - 1))}, {10, 3}};
  };
  for (int i = 0; i <= 180; ++i) scene.Add(rope(static_cast<float>(i) / 180), 0, Brown);
  for (int i = 0; i < Count; ++i) {
    Spot hook = rope((static_cast<float>(i) + .5f) / Count);
    hook.Size = {};
    const auto lantern = AddObject(canvas, "Lantern", hook);
    lantern->Add<Swing>()->Phase = static_cast<float>(i);
    const auto picture = AddPicture(lantern, 96);
    const auto& [upper, lower] = Papers[static_cast<std::size_t>(i) % Papers.size()];
    for (const float size : {120.f, 92.f})
      picture->Add({{}, {0, -34}, {size, size}}, size, upper.WithAlpha(.12f));
    picture->Add({{}, {0, -34}, {48, 52}}, 22, upper, lower);
    picture->Add({{}, {0, -34}, {18, 52}}, 9, Light.WithAlpha(.55f), Light.WithAlpha(.2f));
    for (const float y : {-9.f, -59.f}) picture->Add({{}, {0, y}, {24, 6}}, 3, Brown);
  }
}

// What lies on the card.
class Writing {
 public:
  explicit Writing(Handle<Object> card) : card_(std::move(card)), picture_(AddPicture(card_, 50)) {
    font_->File = "/usr/share/fonts/truetype/lato/Lato-Black.ttf";
    font_->Fallbacks = {Lumen::Font::Default()};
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
    label->SetAutoSize(true);
    label->SetMinSize(size / 2);
    label->SetMaxSize(size);
    label->SetColor(color);
    label->SetAlignment(alignment);
    label->TakesHits = false;
    if (color == Cream) label->Owner().Add<Lumen::Shadow>()->Color = Brown.WithAlpha(.6f);
    return label;
  }

  Handle<Lumen::Button> AddButton(const std::string& text, const Spot& spot, Color upper, Color lower) const {
    picture_->Add({spot.Anchor, spot.Middle - Vector2{0, 5}, spot.Size}, spot.Size.Y / 2,
                  Brown.WithAlpha(.4f));
    const auto object = AddObject(card_, text, spot);
    AddPicture(object, 0, true)->AddBand(0, 1, spot.Size.Y / 2, upper, lower);
    AddText(object, "Text", {{.5f, .5f}, {0, 1}, spot.Size - Vector2{30, 14}}, 30, Cream)->SetText(text);
    const auto button = object->Add<Lumen::Button>();
    button->Colors.Disabled = Lumen::White.WithAlpha(.35f);
    return button;
  }

  // A coin with two lines beside it, and room for a button.
  std::pair<Handle<Lumen::Label>, Handle<Lumen::Label>> AddRow(const std::string& upper,
                                                               const std::string& lower, float y) const {
    picture_->Add({{.5f, 1}, {0, y}, {576, 96}}, 22, Sand);
    picture_->Add({{0, 1}, {78, y - 3}, {66, 66}}, 33, Copper);
    picture_->Add({{0, 1}, {78, y + 1}, {66, 66}}, 33, Gold, Amber);
    picture_->Add({{0, 1}, {78, y + 1}, {48, 48}}, 24, Amber, Gold);
    AddText("Star", {{0, 1}, {78, y + 2}, {44, 44}}, 32, Cream)->SetText("★");
    return {AddText(upper, {{0, 1}, {258, y + 15}, {260, 44}}, 34, Brown, Alignment::MiddleLeft),
            AddText(lower, {{0, 1}, {258, y - 22}, {260, 28}}, 22, Copper, Alignment::MiddleLeft)};
  }

 private:
  const Handle<Object> card_;
  const Handle<Picture> picture_;
  const Ref<Lumen::Font> font_ = MakeRef<Lumen::Font>();
};

Ref<Lumen::Sprite> MakeCoin() {
  constexpr int Side = 32;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < Side; ++y) {
    for (int x = 0; x < Side; ++x) {
      const float distance = std::hypot(x + .5f - Side / 2.f, y + .5f - Side / 2.f);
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
  const auto scene = AddPicture(Object::Make("Harbour", canvas), 0, true);
  DrawHarbour(*scene);
  DrawLanterns(canvas, *scene);

  const auto card = AddObject(canvas, "Card", {{.5f, .5f}, {0, -48}, {624, 440}});
  const Writing writing(card);
  Picture& paper = writing.Paper();
  paper.Add({{.5f, .5f}, {0, -10}, {644, 460}}, 46, Lumen::Black.WithAlpha(.3f));
  paper.Add({{.5f, .5f}, {}, {640, 456}}, 44, Gold, Amber);
  paper.Add({{.5f, .5f}, {}, {624, 440}}, 36, Cream);
  for (const float side : {-262.f, 262.f}) paper.Add({{.5f, 1}, {side, -14}, {96, 62}}, 8, DarkRed);
  paper.Add({{.5f, 1}, {}, {500, 84}}, 16, Red, DarkRed);
  paper.Add({{.5f, 1}, {0, -90}, {576, 48}}, 24, Brown);

  EventPageLook look;
  look.Title = writing.AddText("Title", {{.5f, 1}, {0, 2}, {460, 62}}, 46, Cream);
  const auto groove = AddObject(card, "Groove", {{.5f, 1}, {0, -90}, {564, 36}});
  const auto bar = Object::Make("Bar", groove);
  AddPicture(bar, 0)->AddBand(0, 1, 18, Gold, Amber);
  look.Bar = &bar->Rectangle();
  look.Bar->SetAnchorMax({0, 1});
  look.Progress = writing.AddText("Progress", {{.5f, 1}, {0, -89}, {560, 36}}, 28, Cream);

  std::tie(look.Reward, look.RewardNote) = writing.AddRow("Reward", "RewardNote", -172);
  look.Collect = writing.AddButton("Collect", {{1, 1}, {-126, -169}, {180, 62}}, Teal, DarkTeal);
  std::tie(look.Offer, look.Price) = writing.AddRow("Offer", "Price", -276);
  look.Buy = writing.AddButton("Buy", {{1, 1}, {-126, -273}, {180, 62}}, Gold, Amber);
  look.Note = writing.AddText("Note", {{.5f, 1}, {0, -364}, {560, 60}}, 24, Copper);
  look.Close = writing.AddButton("Close", {{.5f, 0}, {}, {230, 66}}, Red, DarkRed);
  look.Sound = writing.AddText(canvas, "Sound", {{1, 0}, {-90, 28}, {160, 30}}, 20, Cream);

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

void EventPageLook::SetProgress(float part) const {
  Lumen::Tween::Make(Bar.Get(), Bar->AnchorMax(), {std::clamp(part, 0.f, 1.f), 1}, .8,
                     &Lumen::RectTransform::SetAnchorMax, Lumen::Easing::CubicOut)
      ->Start();
}

}  // namespace Veltro
