#pragma once

#include <string_view>
#include <typeinfo>

#include "base/Fields.h"
#include "base/Ref.h"
#include "lumen/scene/Handle.h"

namespace Lumen {

class Asset;
class Object;

// How the fields of a tree that is being made find what they refer to.
class ReferenceContext : public Veltro::FieldContext {
 public:
  // "#Panel/Title" leads from the root of the tree, "#" is the root itself.
  virtual Handle<Object> FindObject(std::string_view path) = 0;
  virtual Veltro::Ref<Asset> FindAsset(std::string_view path, const std::type_info& type) = 0;
  // In a copied tree, what stands for the original. Whatever lies outside the tree stands for itself.
  virtual Veltro::Tracked* CopyOf(Veltro::Tracked* original) { return original; }
};

}  // namespace Lumen
