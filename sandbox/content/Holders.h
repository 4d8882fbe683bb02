#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Classes.h"

// What drafts need to know of the app's classes. Designers' notes name them without their namespaces.
namespace Veltro {

std::string SimpleName(const ClassInfo& info);
const ClassInfo* FindBySimpleName(std::string_view name);

// What a template shows to code: a PrefabBehaviour, a developers' panel with its rows, or for some rows a
// plain component.
bool IsHolder(const ClassInfo& info);
const ClassInfo* FindHolder(std::string_view name);
const ClassInfo* FindAnimation(std::string_view name);

std::vector<FieldInfo> FieldsOf(const ClassInfo& info);

// The described class that a field refers to. For an abstract component, the first one that derives from it.
const ClassInfo* TargetOf(const FieldType& type);
bool RefersToObject(const FieldType& type);
// To an object, or only to its place on the screen.
bool RefersToAnything(const FieldType& type);

}  // namespace Veltro
