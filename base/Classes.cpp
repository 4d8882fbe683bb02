/*
 * Makes class descriptions findable by name and by type, and reads and copies objects through
 * them. Static entries link themselves into a list as the program starts; the first look-up turns
 * that list into an index, which then stays as it is. Work on a whole object goes through its
 * parts to their fields, and each field reaches its value by address or through a getter and
 * setter.
 */
#include "base/Classes.h"

#include <algorithm>
#include <unordered_map>

namespace Veltro {
namespace {

// Constant initialisation sets this before any entry's constructor runs, whichever source file
// comes first.
constinit const Classes::Entry* firstEntry = nullptr;

}  // namespace

struct Classes::Index {
  std::vector<const ClassInfo*> sorted;
  std::unordered_map<std::string_view, const ClassInfo*> byName;
  std::unordered_map<std::type_index, const ClassInfo*> byType;
  std::unordered_map<const char*, const ClassInfo*> byAddress;  // of the type's name: spares comparing texts
};

// Goes to the head of the list and is never taken out, so an entry has to live at least until the
// index is built.
Classes::Entry::Entry(const std::type_info& type, const ClassInfo& (*info)())
    : type_(type), info_(info), next_(firstEntry) {
  firstEntry = this;
}

// Built once, even if several threads ask at the same time; entries constructed later don't get
// in. The maps keep the first of two equal keys.
const Classes::Index& Classes::Known() {
  static const Index index = [] {
    Index made;
    for (const Entry* entry = firstEntry; entry; entry = entry->next_) {
      const ClassInfo& info = entry->info_();
      made.sorted.push_back(&info);
      made.byName.emplace(info.Name, &info);
      made.byType.emplace(info.Type, &info);
      made.byAddress.emplace(info.Type.name(), &info);
    }
    std::ranges::sort(made.sorted, {}, &ClassInfo::Name);
    return made;
  }();
  return index;
}

const ClassInfo* Classes::Find(std::string_view name) {
  const auto& byName = Known().byName;
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

const ClassInfo* Classes::Find(std::type_index type) {
  const Index& index = Known();
  // Equal types may have their names at different addresses, for instance in two shared libraries,
  // so a miss here proves nothing yet.
  const auto quick = index.byAddress.find(type.name());
  if (quick != index.byAddress.end()) return quick->second;
  const auto found = index.byType.find(type);
  return found == index.byType.end() ? nullptr : found->second;
}

std::span<const ClassInfo* const> Classes::All() { return Known().sorted; }

bool ClassInfo::IsA(std::type_index type) const {
  if (Type == type) return true;
  return std::ranges::any_of(Bases, [&](const Base& base) {
    const ClassInfo* info = base.Info ? &base.Info() : Classes::Find(base.Type);
    return base.Type == type || (info && info->IsA(type));
  });
}

namespace {

template <class Member>
const Member* FindMember(const ClassInfo& info, std::vector<Member> ClassInfo::*members,
                         std::string_view name, void*& object) {
  const Member* found = nullptr;
  void* owner = nullptr;
  // Bases come before the class itself, so the last match is the most derived one: Stop of a Slot
  // replaces Stop of its Machine part. The caller's object moves only if something was found.
  info.EachPart(object, [&](const ClassInfo& part, void* address) {
    const auto member = std::ranges::find(part.*members, name, &Member::Name);
    if (member == (part.*members).end()) return;
    found = &*member;
    owner = address;
  });
  if (found) object = owner;
  return found;
}

}  // namespace

const FieldInfo* ClassInfo::FindField(std::string_view name, void*& object) const {
  return FindMember(*this, &ClassInfo::Fields, name, object);
}

const FieldInfo* ClassInfo::FindField(std::string_view name) const {
  void* none = nullptr;
  return FindField(name, none);
}

const MethodInfo* ClassInfo::FindMethod(std::string_view name, void*& object) const {
  return FindMember(*this, &ClassInfo::Methods, name, object);
}

void FieldInfo::Read(void* object, JsonValue json, FieldContext& context) const {
  Change(object, [&](void* value) {
    Type->Read(value, json, context);
    return true;
  });
}

void FieldInfo::Copy(void* to, void* from, FieldContext& context) const {
  if (Address) return Type->Copy(Address(to), Address(from), context);
  // Without an address there is nothing to copy between directly, so one temporary takes the
  // value, the other its copy, and the setter runs once.
  const auto value = Type->Make();
  const auto copy = Type->Make();
  Get(from, value.get());
  Type->Copy(copy.get(), value.get(), context);
  Set(to, copy.get());
}

std::string FieldInfo::Text(void* object) const {
  if (Address) return Type->Text(Address(object));
  const auto value = Type->Make();
  Get(object, value.get());
  return Type->Text(value.get());
}

void Described::Add(ClassInfo& info, const ClassInfo::Base& base) { info.Bases.push_back(base); }
void Described::Add(ClassInfo& info, const FieldInfo& field) { info.Fields.push_back(field); }
void Described::Add(ClassInfo& info, const MethodInfo& method) { info.Methods.push_back(method); }
void Described::Add(ClassInfo& info, const TriggerMember& trigger) { info.Triggers.push_back(trigger); }

void Described::PairSetters(ClassInfo& info) {
  for (const MethodInfo& setter : info.Methods) {
    if (!setter.Name.starts_with("Set") || !setter.Parameter) continue;
    // For SetReels(int) this looks for Reels. Its result must have the very same FieldType object
    // as the parameter, else no field is made; a method that takes a parameter has no result and
    // can't pass as the getter.
    const auto getter = std::ranges::find(info.Methods, setter.Name.substr(3), &MethodInfo::Name);
    if (getter == info.Methods.end() || getter->Result != setter.Parameter) continue;
    info.Fields.push_back({getter->Name, getter->Result, nullptr, getter->Get, setter.Call});
  }
}

void ReadRecord(const ClassInfo& info, void* record, JsonValue json, FieldContext& context,
                std::initializer_list<std::string_view> structure) {
  if (json.IsNull()) return;
  for (const auto& [name, value] : json.EachMember()) {
    context.At({".", name}, [&] {
      bool known = std::ranges::find(structure, name) != structure.end();
      // Goes on after a match: where base and class both have a field of this name, both are
      // filled, unlike with FindField.
      info.EachField(record, [&](const FieldInfo& field, void* owner) {
        if (field.Name != name) return;
        known = true;
        field.Read(owner, value, context);
      });
      if (!known) throw JsonException("there is no such field");
    });
  }
}

void CopyRecord(const ClassInfo& info, void* to, const void* from, FieldContext& context) {
  // Both walks follow the same description and meet the fields in the same order, which pairs each
  // target with its source. Both objects must therefore be of exactly the class that info
  // describes.
  std::vector<void*> targets;
  info.EachField(to, [&](const FieldInfo&, void* owner) { targets.push_back(owner); });
  auto target = targets.begin();
  info.EachField(const_cast<void*>(from),
                 [&](const FieldInfo& field, void* owner) { field.Copy(*target++, owner, context); });
}

}  // namespace Veltro
