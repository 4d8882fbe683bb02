#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "base/Ref.h"

namespace Lumen {
class Asset;
}

// The steps of the packer, in their order. Whatever is wrong with the content goes to the engine's log as a
// warning or an error, one line with file, object and field; any such line stops the build.
namespace Veltro {

using ContentFiles = std::map<std::string, std::string>;         // contents by path
using ContentBundles = std::map<std::string, std::string>;       // contents by path in the packaged folder
using ContentAssets = std::map<std::string, Ref<Lumen::Asset>>;  // by path, in lower case

// Everything that designers have written.
ContentFiles ReadContent(const std::filesystem::path& folder);

// The library of flags and its pictures: "Flags.json" says by which code the distribution's drawings name a
// country's.
void AddFlags(ContentFiles& files);
// A line that is exactly level or upright has no area over which a gradient could be stretched, and isn't
// drawn.
void CheckLines(const ContentFiles& files);

// Each "Name.svg" becomes the texture "Name.png". The folder keeps what has been drawn.
void DrawPictures(ContentFiles& files, const std::filesystem::path& drawn);

// "Main.Clubs.asset" adds to "Main.asset", so that each feature has its own part: lists are appended.
void MergeParts(ContentFiles& files);

// State graphs may say once what holds for several states, and leave out what a trigger hands over.
void CompleteGraphs(ContentFiles& files);

// Templates may use the parts and values of "Theme.json".
void CompleteTemplates(ContentFiles& files);

// Makes a template for each holder that has none, so that every screen can be shown before it is designed.
// "Theme.json" says how they look, and "Drafts.json" what their fields stand for.
void AddDrafts(ContentFiles& files);
// A graph for each animation that has none: it reports the end of each state.
void AddAnimationDrafts(ContentFiles& files);

// A single one, as the start of a design, with the name that it has for the state graphs. Throws when there is
// no such holder.
std::string DraftOf(std::string_view holder, const ContentFiles& files);

ContentBundles MakeBundles(const ContentFiles& files);

// Opens the bundles as the app does, and reads all that they hold. The files are those of the content, with
// its notes.
void CheckContent(const ContentBundles& bundles, const ContentFiles& files = {});

// Every transition needs a trigger. Every trigger should have a transition, or its button is dead: that is
// only told, unless "Triggers.json" gives a reason. The templates have got their presenters and views before.
void CheckGraphs(const ContentAssets& assets, const ContentFiles& files);

// A text that only some languages have is shown as its key in the others.
void CheckTexts(const ContentAssets& assets);

// All of it. Writes nothing and returns false when something is wrong.
bool PackContent(const std::filesystem::path& folder, const std::filesystem::path& packaged);

}  // namespace Veltro
