#pragma once
#include "engine/Component.h"
#include "engine/Json.h"
#include "engine/Resources.h"

#include <memory>
#include <type_traits>
#include <vector>

struct Color;
struct Color32;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;

enum class FieldKind : unsigned char {
    Bool, Whole, Real, Text,
    Numbers, // consecutive floats: vectors and rectangles
    Rotation, Color, Color32,
    Record, List,
    Object, Component, // Refs to an object or component of the same tree or of another template
    Resource,
};

/// Describes a field's type at run time.
struct FieldType {
    FieldKind kind;
    unsigned char size = 0; // in bytes, for Whole, Real and Numbers
    bool isSigned = false;
    std::string_view (*enumName)(int64_t) = nullptr;            // for Whole, if the enumeration has names
    void (*nameFields)(void* record, Fields& fields) = nullptr; // for Record: lists its fields
    const FieldType* item = nullptr;                            // for List: the type of its items
    size_t itemSize = 0;
    size_t (*count)(const void* list) = nullptr;
    void* (*items)(void* list) = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    const ComponentType* (*component)() = nullptr; // for Component: the type that it must have; null for an interface
    ::Component* (*get)(const void* ref) = nullptr;
    bool (*set)(void* ref, ::Component* value) = nullptr; // sets the Ref; false if `value` has another type
    const ResourceKind* (*resource)() = nullptr;          // for Resource: its kind
    const void* (*held)(const void* field) = nullptr;
    void (*hold)(void* field, const std::shared_ptr<void>& loaded) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr;
};

template <class T>
constexpr FieldType MakeFieldType();
template <class T>
inline constexpr FieldType fieldType = MakeFieldType<T>();

/// Visits the fields that a component, a settings object or a plain struct lists in its NameFields. This one list, in
/// the .cpp, serves templates, copying, saving and tools:
///     void FollowObject::NameFields(Fields& f) { f("followTarget", followTarget); f("offset", offset); }
/// A field is a number, bool, text, enumeration, vector, rotation, colour or rectangle; a Ref to an object or a
/// component; a resource; a struct with its own NameFields; or a std::vector of any of these.
class Fields {
public:
    template <class T>
    void operator()(const char* name, T& field) {
        Visit(name, &field, fieldType<T>);
    }
    /// A Ref that templates may leave null. All other Refs must be set.
    template <class T>
    void Optional(const char* name, T& field) {
        VisitOptional(name, &field, fieldType<T>);
    }

    /// Registers a Signal of a component as an event, or a member function as an action. Templates can connect the two.
    template <class S>
    void Event(const char* name, S& signal) {
        VisitEvent(name, &signal, [](void* event, Component* owner, void (*heard)(Component*, size_t), size_t wire) {
            static_cast<S*>(event)->Add(owner, [=](auto&&...) { heard(owner, wire); });
        });
    }
    template <class C>
    void Action(const char* name, void (C::*method)()) {
        VisitAction(name, static_cast<Method>(method));
    }

    using Method = void (Component::*)();
    using Subscribe = void (*)(void* event, Component* owner, void (*heard)(Component*, size_t), size_t wire);
    virtual void Visit(const char* name, void* field, const FieldType& type) = 0;
    virtual void VisitOptional(const char* name, void* field, const FieldType& type) { Visit(name, field, type); }
    virtual void VisitEvent(const char*, void*, Subscribe) {}
    virtual void VisitAction(const char*, Method) {}

protected:
    ~Fields() = default;
};

/// References to nodes and to other templates, which are resolved once the whole tree has been built.
struct NodeReferences {
    struct Entry {
        void* ref;
        const FieldType* type;
        SceneObject* from;
        std::string path, where;
        bool byOwnName = false; // the template doesn't set the field: `path` is the field's name
    };
    std::vector<Entry> entries;
    SceneObject* from = nullptr; // the object whose component is being read
};
/// Sets a Ref to the object, or to its first component of the right type; false if it has none.
bool PointAt(void* ref, const FieldType& type, SceneObject& target);

/// Sets the fields that are in the JSON and leaves the others unchanged. Unknown fields and values of the wrong type
/// are logged as errors, with `where`, and ignored.
void ReadField(void* field, const FieldType& type, const Json& json, const std::string& where,
               NodeReferences* references = nullptr);
Json SaveField(const void* field, const FieldType& type);

/// Finds what a copy's Refs should point at, given what the original's Refs point at.
struct Counterparts {
    virtual SceneObject* Of(SceneObject* object) = 0;
    virtual Component* Of(Component* component) = 0;
};
void CopyField(void* to, const void* from, const FieldType& type, Counterparts& counterparts);

/// For records, settings objects and any other type with NameFields.
template <class T>
Json ToJson(const T& record) {
    return SaveField(&record, fieldType<T>);
}
template <class T>
void FromJson(T& record, const Json& json, const std::string& where) {
    ReadField(&record, fieldType<T>, json, where);
}

// How each C++ type is described.

template <class T> constexpr bool isVector = false;
template <class T> constexpr bool isVector<std::vector<T>> = true;
template <class T> constexpr bool isRef = false;
template <class T> constexpr bool isRef<Ref<T>> = true;
template <class T> constexpr bool isShared = false;
template <class T> constexpr bool isShared<std::shared_ptr<T>> = true;

template <class T>
constexpr FieldType MakeFieldType() {
    using enum FieldKind;
    if constexpr (std::is_same_v<T, bool>) return {.kind = Bool};
    else if constexpr (std::is_integral_v<T>)
        return {.kind = Whole, .size = sizeof(T), .isSigned = std::is_signed_v<T>};
    else if constexpr (std::is_enum_v<T>) {
        FieldType type{.kind = Whole, .size = sizeof(T), .isSigned = std::is_signed_v<std::underlying_type_t<T>>};
        if constexpr (requires(T value) { EnumName(value); })
            type.enumName = [](int64_t value) -> std::string_view { return EnumName(static_cast<T>(value)); };
        return type;
    } else if constexpr (std::is_floating_point_v<T>) return {.kind = Real, .size = sizeof(T)};
    else if constexpr (std::is_same_v<T, std::string>) return {.kind = Text};
    else if constexpr (std::is_same_v<T, Vector2>) return {.kind = Numbers, .size = 8};
    else if constexpr (std::is_same_v<T, Vector3>) return {.kind = Numbers, .size = 12};
    else if constexpr (std::is_same_v<T, ::Rect>) return {.kind = Numbers, .size = 16};
    else if constexpr (std::is_same_v<T, Quaternion>) return {.kind = Rotation};
    else if constexpr (std::is_same_v<T, ::Color>) return {.kind = Color};
    else if constexpr (std::is_same_v<T, ::Color32>) return {.kind = Color32};
    else if constexpr (isVector<T>) {
        using Item = typename T::value_type;
        static_assert(!std::is_same_v<Item, bool>, "a vector<bool> has no items to point at: use unsigned char");
        return {.kind = List, .item = &fieldType<Item>, .itemSize = sizeof(Item),
                .count = [](const void* list) { return static_cast<const T*>(list)->size(); },
                .items = [](void* list) -> void* { return static_cast<T*>(list)->data(); },
                .resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); }};
    } else if constexpr (std::is_same_v<T, Ref<SceneObject>>) return {.kind = Object};
    else if constexpr (isRef<T>) {
        using Target = std::remove_reference_t<decltype(*std::declval<T>())>;
        static_assert(sizeof(Target) > 0, "include the header of what the Ref points at");
        if constexpr (std::is_base_of_v<DataAsset, Target>)
            return {.kind = Resource, .resource = [] { return &Resources::KindOf<Target>(); },
                    .held = [](const void* field) -> const void* {
                        const DataAsset* asset = static_cast<const T*>(field)->Get();
                        return asset;
                    },
                    .hold = [](void* field, const std::shared_ptr<void>& loaded) {
                        *static_cast<T*>(field) = static_cast<Target*>(static_cast<DataAsset*>(loaded.get()));
                    },
                    .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
        else
            return {.kind = FieldKind::Component,
                    .component = []() -> const ComponentType* {
                        if constexpr (std::is_base_of_v<::Component, Target>) return &TypeOf<Target>();
                        else return nullptr;
                    },
                    .get = [](const void* ref) -> ::Component* {
                        return dynamic_cast<::Component*>(static_cast<const T*>(ref)->Get());
                    },
                    .set = [](void* ref, ::Component* value) {
                        auto* target = dynamic_cast<Target*>(value);
                        *static_cast<T*>(ref) = target;
                        return target || !value;
                    }};
    } else if constexpr (isShared<T>) {
        using Target = typename T::element_type;
        return {.kind = Resource, .resource = [] { return &Resources::KindOf<Target>(); },
                .held = [](const void* field) -> const void* { return static_cast<const T*>(field)->get(); },
                .hold = [](void* field, const std::shared_ptr<void>& loaded) {
                    *static_cast<T*>(field) = std::static_pointer_cast<Target>(loaded);
                },
                .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
    } else
        return {.kind = Record,
                .nameFields = [](void* record, Fields& fields) { static_cast<T*>(record)->NameFields(fields); }};
}
