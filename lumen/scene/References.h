#pragma once

#include <string_view>
#include <typeinfo>

#include "base/Fields.h"
#include "base/Ref.h"
#include "lumen/scene/Handle.h"

namespace Lumen {

class Asset;
class Object;

// How the fields that a file describes find what they refer to. None where there is no such thing.
class ReferenceContext : public Veltro::FieldContext {
 public:
  // "#Panel/Title" leads from the root of the file's own tree, "#" is the root itself. The path of a template
  // leads to the tree that its copies are taken from.
  virtual Handle<Object> FindObject(std::string_view path) = 0;
  // By path, or an asset that is described in place.
  virtual Veltro::Ref<Asset> FindAsset(Veltro::JsonValue value, const std::type_info& type) = 0;
};

// How the fields of a copied tree find what stands for the original. What lies outside the tree stands for
// itself.
class CopyContext : public Veltro::FieldContext {
 public:
  virtual Veltro::Tracked* CopyOf(Veltro::Tracked* original) = 0;
};

}  // namespace Lumen
