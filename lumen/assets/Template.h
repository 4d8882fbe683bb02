#pragma once

#include <string>

#include "base/Json.h"
#include "lumen/assets/Asset.h"
#include "lumen/scene/Object.h"

namespace Lumen {

// An object tree as data: class and field names are those that the code describes.
//
//   {"name": "Popup", "components": [{"class": "Lumen.Image", "Color": "#000000A0"}],
//    "children": [{"name": "Title", "components": [{"class": "Lumen.Label", "Size": 40}]}]}
//
// References to objects that the data leave out are found by the names of their fields. Whatever is wrong is
// logged with the template's path, and the rest is built.
class Template : public Asset {
 public:
  Template(std::string path, Veltro::KeptJson tree) : path_(std::move(path)), tree_(std::move(tree)) {}
  ~Template() override;

  const std::string& Path() const { return path_; }
  Veltro::JsonValue Tree() const { return *tree_; }

  // The tree that all copies are taken from, so that its data are read once. It never wakes.
  Handle<Object> Original();

  Veltro::Ref<Asset> Part(std::string_view name, const std::type_info& type) override;

 private:
  std::string path_;
  Veltro::KeptJson tree_;
  Handle<Object> original_;
};

// A deep copy: references inside the tree lead into the copy, assets stay shared. The root's name gets
// "(clone)" at its end.
Handle<Object> Instantiate(const Veltro::Ref<Template>& original, const Handle<Object>& parent = {},
                           Object::Keep keep = Object::Keep::LocalPlacement);
Handle<Object> Instantiate(const Handle<Object>& original, const Handle<Object>& parent = {},
                           Object::Keep keep = Object::Keep::LocalPlacement);

// The template's children become root objects; all of their components are made before any of them starts.
void MakeScene(Template& scene);

}  // namespace Lumen
