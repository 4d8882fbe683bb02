/*
 * Answers questions about described classes and their fields. The finders go through the one table
 * in FindBySimpleName and then narrow the result by kind, giving null where the name is unknown or
 * belongs to another kind. The functions for fields tell what a field can refer to, with TargetOf
 * as the base of the widest question.
 */
#include "sandbox/content/Holders.h"

#include <algorithm>
#include <map>

#include "debug/profiling/ToolPanel.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

std::string_view WithoutNamespace(const ClassInfo& info) {
  const std::string_view name = info.Name;
  return name.substr(name.rfind('.') + 1);
}

}  // namespace

std::string SimpleName(const ClassInfo& info) { return std::string(WithoutNamespace(info)); }

const ClassInfo* FindBySimpleName(std::string_view name) {
  // Built at the first call and kept, so classes described later aren't found. Where two differ
  // only in their namespace, the first one in Classes::All wins.
  static const auto byName = [] {
    std::map<std::string_view, const ClassInfo*> classes;
    for (const ClassInfo* info : Classes::All()) classes.emplace(WithoutNamespace(*info), info);
    return classes;
  }();
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

bool IsHolder(const ClassInfo& info) {
  // Without Create a class is no holder, and neither is PrefabBehaviour itself, only what derives
  // from it.
  return info.Create && info.Type != typeid(PrefabBehaviour) &&
         (info.IsA(typeid(PrefabBehaviour)) || info.IsA(typeid(ToolPanel)) || info.IsA(typeid(ToolRow)) ||
          (info.Name.starts_with("Prefabs.") && info.IsA(typeid(Lumen::Component))));
}

const ClassInfo* FindHolder(std::string_view name) {
  const ClassInfo* info = FindBySimpleName(name);
  return info && IsHolder(*info) ? info : nullptr;
}

const ClassInfo* FindAnimation(std::string_view name) {
  const ClassInfo* info = FindBySimpleName(name);
  return info && info->IsA(typeid(AnimationBehaviour)) ? info : nullptr;
}

std::vector<FieldInfo> FieldsOf(const ClassInfo& info) {
  std::vector<FieldInfo> fields;
  info.EachField(nullptr, [&](const FieldInfo& field, void*) { fields.push_back(field); });
  return fields;
}

const ClassInfo* TargetOf(const FieldType& type) {
  const ClassInfo* info = type.Target() ? Classes::Find(*type.Target()) : nullptr;
  // Only a component that can't be created is exchanged for another class; null and all else go
  // back as they are.
  if (!info || info->Create || !info->IsA(typeid(Lumen::Component))) return info;
  const auto all = Classes::All();
  const auto found =
      std::ranges::find_if(all, [&](const ClassInfo* one) { return one->Create && one->IsA(info->Type); });
  return found == all.end() ? nullptr : *found;
}

bool RefersToObject(const FieldType& type) {
  return type.Target() && *type.Target() == typeid(Lumen::Object);
}

bool RefersToAnything(const FieldType& type) {
  const ClassInfo* info = TargetOf(type);
  return RefersToObject(type) || (info && info->IsA(typeid(Lumen::Transform)));
}

}  // namespace Veltro
