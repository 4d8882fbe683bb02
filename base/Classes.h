#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <boost/preprocessor/cat.hpp>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "base/Fields.h"
#include "base/Ref.h"
#include "base/Tracked.h"
#include "base/TypeName.h"

// Designers' data names classes, their fields, methods and triggers by text. One line beside a class, in its
// .cpp file, makes it known:
//
//   DESCRIBE(ExitApplicationPresenter, (PresenterBehaviour), (Closed, Dismiss))
//
// An overloaded method is listed with its type: (void ()) Play. Every base must be described too, be it with
// empty lists; a class template describes itself inside, with BOOST_DESCRIBE_CLASS.
#define DESCRIBE(Class, Bases, Members)                                                        \
  BOOST_DESCRIBE_STRUCT(Class, Bases, Members)                                                 \
  [[maybe_unused]] static const ::Veltro::Classes::Entry BOOST_PP_CAT(described, __COUNTER__){ \
      typeid(Class), &::Veltro::InfoOf<Class>};

namespace Veltro {

// Something that data may fill: a public field, or a value behind a getter and a setter that are both
// described (Size and SetSize are the field "Size").
struct FieldInfo {
  std::string_view Name;
  const FieldType* Type;
  void* (*Address)(void* object);          // of a plain field, else none
  void (*Get)(void* object, void* value);  // the other kind
  void (*Set)(void* object, void* value);

  void Read(void* object, JsonValue json, FieldContext& context) const;
  void Copy(void* to, void* from, FieldContext& context) const;
  std::string Text(void* object) const;

  // The work gets the value, and tells whether it has changed it.
  template <class Work>
  void Change(void* object, const Work& work) const {
    if (Address) {
      work(Address(object));
      return;
    }
    const auto value = Type->Make();
    Get(object, value.get());
    if (work(value.get())) Set(object, value.get());
  }
};

// A method without parameters or with one.
struct MethodInfo {
  std::string_view Name;
  const FieldType* Parameter;  // none: it takes nothing
  void (*Call)(void* object, void* argument);
  const FieldType* Result;  // of a getter
  void (*Get)(void* object, void* result);
};

// A trigger, as the state machine binds it.
struct TriggerMember {
  std::string_view Name;
  std::string_view Payload;        // type name of what it hands over; "System.Void": nothing
  void* (*Address)(void* object);  // of its untyped base
};

// Specialised beside the trigger class: Is = true, its Payload, and the untyped Base of all triggers.
template <class T>
struct TriggerTrait {
  static constexpr bool Is = false;
};

struct ClassInfo {
  struct Base {
    std::type_index Type;
    void* (*Cast)(void* object);
    const ClassInfo& (*Info)();  // only where its description is in sight; else it is looked up
  };

  std::type_index Type;
  std::string Name;
  std::size_t Size;  // of an object, in bytes, without what it refers to
  std::vector<Base> Bases;
  std::vector<FieldInfo> Fields;  // the class's own members
  std::vector<MethodInfo> Methods;
  std::vector<TriggerMember> Triggers;
  std::type_index Holder;                // of a view: the class of its property holder, else void
  std::type_index Presenter;             // of a view: the class of its presenter, else void
  std::shared_ptr<Tracked> (*Create)();  // none for abstract classes and plain records
  int CreationOrder;                     // where many are made at once, lower ones come first

  bool IsA(std::type_index type) const;

  // Visits the described bases and then the class itself, each with its part of the object.
  template <class Visit>
  void EachPart(void* object, Visit&& visit) const;
  // Each own or inherited field, with the part of the object that it belongs to.
  template <class Visit>
  void EachField(void* object, Visit&& visit) const {
    EachPart(object, [&](const ClassInfo& part, void* owner) {
      for (const FieldInfo& field : part.Fields) visit(field, owner);
    });
  }

  // By name; where the class and its base both have one, the class's own counts. The object becomes the part
  // of it that the member belongs to.
  const FieldInfo* FindField(std::string_view name, void*& object) const;
  const FieldInfo* FindField(std::string_view name) const;
  const MethodInfo* FindMethod(std::string_view name, void*& object) const;
};

template <class Class>
const ClassInfo& InfoOf();

class Classes {
 public:
  // One described class. The information is built at the first look-up, so the order of static
  // initialisation doesn't matter.
  class Entry {
   public:
    Entry(const std::type_info& type, const ClassInfo& (*info)());

   private:
    friend class Classes;

    const std::type_info& type_;
    const ClassInfo& (*info_)();
    const Entry* next_;
  };

  static const ClassInfo* Find(std::string_view name);
  static const ClassInfo* Find(std::type_index type);
  static const ClassInfo* Of(const Tracked& object) { return Find(typeid(object)); }

  // Every class, in order of full name.
  static std::span<const ClassInfo* const> All();

  // A new object, or none when the name is unknown or the class is no T.
  template <class T>
  static Ref<T> Create(std::string_view name) {
    const ClassInfo* info = Find(name);
    return info && info->Create ? Ref<T>(std::dynamic_pointer_cast<T>(info->Create())) : nullptr;
  }

 private:
  struct Index;
  static const Index& Known();
};

// ---------------------------------------------------------------------------------------------------------

template <class Visit>
void ClassInfo::EachPart(void* object, Visit&& visit) const {
  for (const Base& base : Bases) {
    const ClassInfo* info = base.Info ? &base.Info() : Classes::Find(base.Type);
    if (info) info->EachPart(base.Cast(object), visit);
  }
  visit(*this, object);
}

namespace Described {

// No templates, so that what they do is compiled once and not for each class.
void Add(ClassInfo& info, const ClassInfo::Base& base);
void Add(ClassInfo& info, const FieldInfo& field);
void Add(ClassInfo& info, const MethodInfo& method);
void Add(ClassInfo& info, const TriggerMember& trigger);
// Makes a field of each getter whose setter is described too.
void PairSetters(ClassInfo& info);

template <class Class, class Result, class... Arguments, class Owner>
MethodInfo MethodOf(std::string_view name, Result (Owner::*)(Arguments...), auto pointer) {
  static_assert(sizeof...(Arguments) <= 1, "Data calls methods with one argument at most");
  MethodInfo method{name, nullptr, nullptr, nullptr, nullptr};
  if constexpr (sizeof...(Arguments) == 1) {
    using Value = std::remove_cvref_t<boost::mp11::mp_front<boost::mp11::mp_list<Arguments...>>>;
    method.Parameter = &FieldType::Of<Value>();
    method.Call = [](void* object, void* argument) {
      (static_cast<Class*>(object)->*decltype(pointer)::value)(*static_cast<Value*>(argument));
    };
  } else {
    method.Call = [](void* object, void*) { (static_cast<Class*>(object)->*decltype(pointer)::value)(); };
    using Value = std::remove_cvref_t<Result>;
    if constexpr (std::is_copy_assignable_v<Value>) {
      method.Result = &FieldType::Of<Value>();
      method.Get = [](void* object, void* result) {
        *static_cast<Value*>(result) = (static_cast<Class*>(object)->*decltype(pointer)::value)();
      };
    }
  }
  return method;
}

template <class Class, class Result, class... Arguments, class Owner>
MethodInfo MethodOf(std::string_view name, Result (Owner::*)(Arguments...) const, auto pointer) {
  return MethodOf<Class>(name, static_cast<Result (Owner::*)(Arguments...)>(nullptr), pointer);
}

template <class Class, class Description>
void AddMember(ClassInfo& info) {
  using Pointer = std::remove_cvref_t<decltype(Description::pointer)>;
  if constexpr (std::is_member_function_pointer_v<Pointer>) {
    Add(info, MethodOf<Class>(Description::name, Pointer{},
                              std::integral_constant<Pointer, Description::pointer>()));
  } else {
    constexpr auto address = [](void* object) -> void* {
      return &(static_cast<Class*>(object)->*Description::pointer);
    };
    using Member = std::remove_reference_t<decltype(std::declval<Class&>().*Description::pointer)>;
    if constexpr (TriggerTrait<Member>::Is) {
      constexpr auto trigger = [](void* object) -> void* {
        return static_cast<typename TriggerTrait<Member>::Base*>(
            &(static_cast<Class*>(object)->*Description::pointer));
      };
      Add(info,
          TriggerMember{Description::name, TypeName<typename TriggerTrait<Member>::Payload>(), trigger});
    } else {
      Add(info, FieldInfo{Description::name, &FieldType::Of<Member>(), address, nullptr, nullptr});
    }
  }
}

template <class Class>
ClassInfo MakeInfo() {
  namespace describe = boost::describe;
  ClassInfo info{typeid(Class), TypeName<Class>(), sizeof(Class), {}, {}, {}, {},
                 typeid(void),  typeid(void),      nullptr,       0};

  boost::mp11::mp_for_each<describe::describe_bases<Class, describe::mod_any_access>>([&](auto base) {
    using BaseClass = typename decltype(base)::type;
    ClassInfo::Base entry{typeid(BaseClass), nullptr, nullptr};
    entry.Cast = [](void* object) -> void* { return static_cast<BaseClass*>(static_cast<Class*>(object)); };
    if constexpr (describe::has_describe_members<BaseClass>::value) entry.Info = &InfoOf<BaseClass>;
    Add(info, entry);
  });

  boost::mp11::mp_for_each<describe::describe_members<Class, describe::mod_public>>(
      [&](auto member) { AddMember<Class, decltype(member)>(info); });
  boost::mp11::mp_for_each<describe::describe_members<Class, describe::mod_public | describe::mod_function>>(
      [&](auto member) { AddMember<Class, decltype(member)>(info); });

  PairSetters(info);

  if constexpr (requires { typename Class::PrefabType; }) info.Holder = typeid(typename Class::PrefabType);
  if constexpr (requires { typename Class::PresenterType; })
    info.Presenter = typeid(typename Class::PresenterType);
  if constexpr (requires { int{Class::CreationOrder}; }) info.CreationOrder = Class::CreationOrder;
  if constexpr (std::derived_from<Class, Tracked> && std::is_default_constructible_v<Class>) {
    info.Create = []() -> std::shared_ptr<Tracked> { return std::shared_ptr<Tracked>(new Class); };
  }
  return info;
}

}  // namespace Described

template <class Class>
const ClassInfo& InfoOf() {
  static const ClassInfo info = Described::MakeInfo<Class>();
  return info;
}

}  // namespace Veltro
