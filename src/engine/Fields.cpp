/*
 * Reads, saves and copies fields whose types are known only at run time, through the function
 * pointers and sizes in a FieldType. For a record, a Lister calls its NameFields to collect the
 * address and type of each field, and the same functions then recurse into those fields, as they
 * do into the items of a list. ReadField hands over to a ValueReader, which logs values it can't
 * take and goes on. References are either resolved at once or queued in NodeReferences until the
 * tree exists. SaveField writes forms that reading accepts, and CopyField redirects references
 * through Counterparts.
 */
#include "engine/Fields.h"

#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"

#include <cstring>

// These are copies, so each has an address of its own that differs from that of fieldType<float>
// and the others. A field counts as being in pixels only if it is visited with one of these very
// elements.
const FieldType pixelFieldTypes[4] = {fieldType<float>, fieldType<Vector2>, fieldType<Vector3>, fieldType<Rect>};

namespace {

// The cast is unchecked: the caller must have made sure, from the kind and size, that a T is
// stored there.
template <class T>
T& At(void* field) { return *static_cast<T*>(field); }
template <class T>
const T& At(const void* field) { return *static_cast<const T*>(field); }

// Lists the fields that a record has, by calling its NameFields.
struct ListedField {
    const char* name;
    void* field;
    const FieldType* type;
    bool read = false;
};
// Optional fields are listed too, as VisitOptional falls back to Visit, while events and actions
// are skipped. The list holds bare addresses, so the record must stay in place while the list is
// used.
struct Lister : Fields {
    std::vector<ListedField> found;
    Lister(const void* record, const FieldType& type) {
        found.reserve(16);
        // NameFields takes a record that can be changed, hence the cast; listing itself only notes
        // addresses.
        type.nameFields(const_cast<void*>(record), *this);
    }
    void Visit(const char* name, void* field, const FieldType& type) override { found.push_back({name, field, &type}); }
};

// Widens an integer of 1 to 8 bytes to 64 bits. The bytes land at the low end, which relies on
// little-endian memory, and the two shifts then fill the upper bits. The single byte FF is shifted
// by 56 each way and becomes -1 if signed, or 255 if not.
int64_t WholeAt(const void* field, const FieldType& type) {
    int64_t value = 0;
    std::memcpy(&value, field, type.size);
    const int unused = 64 - 8 * type.size;
    const auto shifted = static_cast<uint64_t>(value) << unused;
    return type.isSigned ? static_cast<int64_t>(shifted) >> unused : static_cast<int64_t>(shifted >> unused);
}

// Compares addresses, not contents, as an ordinary float field has the same contents as the pixel
// one.
bool IsInPixels(const FieldType& type) {
    return std::ranges::any_of(pixelFieldTypes, [&](const FieldType& each) { return &each == &type; });
}

/// Converts a length, or each number in a list except a depth, from pixels to world units or back.
Json Converted(const Json& json, const FieldType& type, bool toPixels) {
    // Lists recurse down to this line. Anything that is neither a number nor a list passes through
    // unchanged, and Take then refuses it.
    if (json.IsNumber()) return toPixels ? json.AsFloat() * PixelsPerUnit : json.AsFloat() / PixelsPerUnit;
    if (!json.IsList()) return json;
    Json::List items;
    for (const Json& item : json.Items())
        items.push_back(type.size == sizeof(Vector3) && items.size() == 2 ? item : Converted(item, type, toPixels));
    return items;
}

// Reading.

constexpr int lowestNamed = -1, highestNamed = 1024; // enumerators outside this range are read and saved as numbers

// Accepts a number, or a name if the enumeration has names. Names are found by trying each value
// in the range in turn. The field keeps its old value whenever this returns false.
bool ReadWhole(void* field, const FieldType& type, const Json& json) {
    int64_t value = json.AsLong();
    if (json.IsText() && type.enumName) {
        // Values without a name have an empty one, so an empty text would match the first of them.
        if (json.AsText().empty()) return false;
        for (value = type.isSigned ? lowestNamed : 0; value < highestNamed; value++)
            if (type.enumName(value) == json.AsText()) break;
        if (value == highestNamed) return false;
    } else if (!json.IsNumber()) return false;
    // The fit is tested by writing the low bytes and reading them back: 300 in an unsigned byte
    // comes back as 44, so it is refused.
    const int64_t before = WholeAt(field, type);
    std::memcpy(field, &value, type.size);
    if (WholeAt(field, type) == value) return true;
    std::memcpy(field, &before, type.size); // the value doesn't fit: restore the old one
    return false;
}

// A shorter list sets only the first numbers: [1, 2] leaves the z of a Vector3 as it was. All
// items are checked before the first is written, so a bad item can't leave the field half changed.
bool ReadNumbers(float* numbers, size_t count, const Json& json) {
    if (!json.IsList() || json.Count() > count) return false;
    for (const Json& item : json.Items())
        if (!item.IsNumber()) return false;
    for (size_t i = 0; i < json.Count(); i++) numbers[i] = json[i].AsFloat();
    return true;
}

// Four numbers are the quaternion itself, while fewer are Euler angles with zero for the missing
// ones. A single number turns about z: 90 gives Euler(0, 0, 90).
bool ReadRotation(Quaternion& rotation, const Json& json) {
    float parts[4] = {0, 0, 0, 0};
    if (json.IsNumber()) parts[2] = json.AsFloat();
    else if (!ReadNumbers(parts, 4, json)) return false;
    rotation = json.Count() == 4 ? Quaternion{parts[0], parts[1], parts[2], parts[3]}
                                 : Quaternion::Euler(parts[0], parts[1], parts[2]);
    return true;
}

// Takes #rrggbb or #rrggbbaa. "#ff8000" gives 255, 128, 0 and, as there is no eighth character, an
// alpha of 255.
bool ReadColor(Color32& color, const Json& json) {
    const std::string& text = json.AsText();
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        return false;
    // std::stoi can't throw here, because the check above let only hexadecimal digits through.
    const auto part = [&](size_t i) -> unsigned char {
        return i < text.size() ? static_cast<unsigned char>(std::stoi(text.substr(i, 2), nullptr, 16)) : 255;
    };
    color = {part(1), part(3), part(5), part(7)};
    return true;
}

// T comes from the value unless it is named, so the value passed must have exactly the type of the
// field: AsFloat for a float, AsDouble for a double.
template <class T>
bool Put(void* field, bool isOfItsKind, const T& value) {
    if (isOfItsKind) At<T>(field) = value;
    return isOfItsKind;
}

struct ValueReader {
    // If null, references are resolved while reading; otherwise they are queued here.
    NodeReferences* references;

    static void Refuse(const std::string& where, const Json& json) {
        PlatformLog::Error(where + ": can't take " + json.Dump().substr(0, 80));
    }

    // The one place where a refused value is logged. Pixels are converted before Take, which thus
    // handles world units only.
    void Read(void* field, const FieldType& type, const Json& json, const std::string& where) {
        const bool taken =
            IsInPixels(type) ? Take(field, type, Converted(json, type, false), where) : Take(field, type, json, where);
        if (!taken) Refuse(where, json);
    }

    // Returns false if the value doesn't suit the field, and leaves the logging to Read.
    bool Take(void* field, const FieldType& type, const Json& json, const std::string& where) {
        switch (type.kind) {
        case FieldKind::Bool: return Put(field, json.IsBool(), json.AsBool());
        case FieldKind::Whole: return ReadWhole(field, type, json);
        case FieldKind::Real:
            if (type.size == sizeof(float)) return Put(field, json.IsNumber(), json.AsFloat());
            return Put(field, json.IsNumber(), json.AsDouble());
        case FieldKind::Text: return Put(field, json.IsText(), json.AsText());
        case FieldKind::Numbers: return ReadNumbers(static_cast<float*>(field), type.size / sizeof(float), json);
        case FieldKind::Rotation: return ReadRotation(At<Quaternion>(field), json);
        case FieldKind::Color32: return ReadColor(At<Color32>(field), json);
        case FieldKind::Color: {
            if (!json.IsText()) return ReadNumbers(&At<Color>(field).r, 4, json);
            Color32 color;
            const bool isColor = ReadColor(color, json);
            return Put<Color>(field, isColor, color);
        }
        case FieldKind::Record:
            return json.IsMap() ? ReadRecord(field, type, json, where) : TakeRange(field, type, json);
        case FieldKind::List: return json.IsList() && ReadList(field, type, json, where);
        case FieldKind::Resource: return json.IsText() && ReadResource(field, type, json.AsText());
        case FieldKind::Object:
        case FieldKind::Component:
            // An explicit null clears the reference. In a record it also counts as read, so
            // ReadRecord won't look for a node with the field's name.
            if (json.IsNull()) {
                ClearReference(field, type);
                return true;
            }
            return json.IsText() && ReadReference(field, type, json.AsText(), where);
        }
        return false;
    }

    // If a record's first field is "range", the record can be written as just that: [1, 3], or 2 for both ends.
    static bool TakeRange(void* record, const FieldType& type, const Json& json) {
        // Only the name of the first field is checked, so a field called "range" must consist of
        // two consecutive floats.
        const Lister fields(record, type);
        if (fields.found.empty() || fields.found[0].name != std::string_view("range")) return false;
        float* ends = static_cast<float*>(fields.found[0].field);
        if (json.IsNumber()) {
            ends[0] = ends[1] = json.AsFloat();
            return true;
        }
        // The count is tested first because ReadNumbers would also take a list with one number and
        // set just one end.
        return json.Count() == 2 && ReadNumbers(ends, 2, json);
    }

    // These functions return true even if a part of the value is wrong, as they log that error themselves.

    bool ReadRecord(void* record, const FieldType& type, const Json& json, const std::string& where) {
        // Goes through the JSON rather than the fields, so that unknown names are noticed. The
        // `read` flags catch a name that comes twice, where the first value stays, and show
        // afterwards which fields were left out.
        Lister fields(record, type);
        for (const auto& [key, value] : json.Members()) {
            const auto named = std::find_if(fields.found.begin(), fields.found.end(),
                                            [&](const ListedField& each) { return each.name == key; });
            if (named == fields.found.end()) PlatformLog::Error(where + " has no field " + key);
            else if (std::exchange(named->read, true)) PlatformLog::Error(where + " has " + key + " twice");
            else Read(named->field, *named->type, value, where + "." + key);
        }
        if (!references) return true;
        // References that the JSON doesn't mention are queued under their own field name, to be
        // looked up once the tree is built. Without a queue they keep their value.
        for (const ListedField& each : fields.found)
            if (!each.read && (each.type->kind == FieldKind::Object || each.type->kind == FieldKind::Component))
                references->entries.push_back({each.field, each.type, references->from, each.name, {}, true});
        return true;
    }

    bool ReadList(void* list, const FieldType& type, const Json& json, const std::string& where) {
        // The resize must come before the address of the items is taken, as it can move them.
        // Queued references point into the list too, so it mustn't be resized again before they
        // are resolved. Items that were there already keep whatever their JSON doesn't set.
        type.resize(list, json.Count());
        char* item = static_cast<char*>(type.items(list));
        for (size_t i = 0; i < json.Count(); i++, item += type.itemSize)
            Read(item, *type.item, json[i], where + "[" + std::to_string(i) + "]");
        return true;
    }

    static bool ReadResource(void* field, const FieldType& type, const std::string& path) {
        // An empty path clears the field without loading anything.
        type.hold(field, path.empty() ? nullptr : Resources::Load(path, *type.resource()));
        return true;
    }

    static void ClearReference(void* field, const FieldType& type) {
        // The type of an Object field has no `set` function, so its Ref is assigned directly.
        if (type.kind == FieldKind::Object) At<Ref<SceneObject>>(field) = nullptr;
        else type.set(field, nullptr);
    }

    // "@Prefabs/Slot" is the top of another template. Any other path is a node of the tree that is being read.
    bool ReadReference(void* field, const FieldType& type, const std::string& path, const std::string& where) {
        // With a queue even "@" paths wait. Without one there is no tree to search, so only "@"
        // paths can succeed and a node path is refused.
        if (references) {
            references->entries.push_back({field, &type, references->from, path, where});
            return true;
        }
        const Ref<SceneObject> top = path.starts_with('@') ? Resources::Load<SceneObject>(path.substr(1)) : nullptr;
        return top && PointAt(field, type, *top);
    }
};

} // namespace

bool PointAt(void* ref, const FieldType& type, SceneObject& target) {
    if (type.kind == FieldKind::Object) {
        At<Ref<SceneObject>>(ref) = &target;
        return true;
    }
    // `set` does the type check with a dynamic_cast, so the first component that passes, in the
    // object's order, is taken.
    for (Component* each : target.Components())
        if (type.set(ref, each)) return true;
    return false;
}

void ReadField(void* field, const FieldType& type, const Json& json, const std::string& where,
               NodeReferences* references) {
    ValueReader{references}.Read(field, type, json, where);
}

// Saving.

static std::string PathFromTop(const SceneObject* object) {
    // The name of the top object is left out, since the loop ends at the object without a parent.
    // An Icon in a Panel under the top gives "Panel/Icon", and the top itself gives an empty path.
    std::string path;
    for (; object && object->Parent(); object = object->Parent().Get())
        path = path.empty() ? object->name : object->name + "/" + path;
    return path;
}

// A null target becomes a JSON null, which reading turns back into a cleared reference. An object
// that has a resource path gets the "@" form.
static Json SaveReference(SceneObject* target) {
    if (!target) return {};
    const std::string file = Resources::PathOf(target);
    return file.empty() ? PathFromTop(target) : "@" + file;
}

Json SaveField(const void* field, const FieldType& type) {
    // The inner call gets a copy of the type, whose address isn't in pixelFieldTypes. Passing
    // `type` itself would recurse without end.
    if (IsInPixels(type)) return Converted(SaveField(field, FieldType(type)), type, true);
    const auto numbers = [](const float* first, size_t count) { return Json(Json::List(first, first + count)); };
    switch (type.kind) {
    case FieldKind::Bool: return At<bool>(field);
    case FieldKind::Whole: {
        const int64_t value = WholeAt(field, type);
        // The range is the one that ReadWhole searches, so a name is saved only where it can be
        // found again. Other values are saved as numbers.
        if (type.enumName && value >= lowestNamed && value < highestNamed)
            if (const std::string_view name = type.enumName(value); !name.empty()) return name;
        return value;
    }
    case FieldKind::Real: return type.size == sizeof(float) ? Json(At<float>(field)) : Json(At<double>(field));
    case FieldKind::Text: return At<std::string>(field);
    case FieldKind::Numbers: return numbers(static_cast<const float*>(field), type.size / sizeof(float));
    // All four parts are written, so ReadRotation takes them as a quaternion and not as angles.
    case FieldKind::Rotation: return numbers(&At<Quaternion>(field).x, 4);
    case FieldKind::Color: return numbers(&At<Color>(field).r, 4);
    case FieldKind::Color32: {
        const Color32 color = At<Color32>(field);
        // Room for the #, eight digits and the closing zero.
        char text[10];
        std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", color.r, color.g, color.b, color.a);
        return text;
    }
    case FieldKind::Record: {
        Json::Map members;
        // The temporary Lister lives until the loop ends, because the loop's reference to its
        // member extends its life.
        for (const ListedField& each : Lister(field, type).found)
            members.push_back({each.name, SaveField(each.field, *each.type)});
        return members;
    }
    case FieldKind::List: {
        Json::List items;
        const size_t count = type.count(field);
        const char* item = static_cast<const char*>(type.items(const_cast<void*>(field)));
        for (size_t i = 0; i < count; i++) items.push_back(SaveField(item + i * type.itemSize, *type.item));
        return items;
    }
    case FieldKind::Object: return SaveReference(At<Ref<SceneObject>>(field).Get());
    case FieldKind::Component: {
        // Only the object's path is saved. When it is read, PointAt chooses the component by type.
        const Component* target = type.get(field);
        return target ? SaveReference(&target->Object()) : Json();
    }
    case FieldKind::Resource: return Resources::PathOf(type.held(field));
    }
    return {};
}

// Copying.

namespace {

/// Visits the fields of the copy in the same order as the original's fields in the list.
struct Copier : Fields {
    // Fields are paired by position, not by name, so NameFields must list the same fields in the
    // same order for both records. The list belongs to a Lister that must outlive this Copier.
    const std::vector<ListedField>& originals;
    Counterparts& counterparts;
    size_t next = 0;
    Copier(const std::vector<ListedField>& originals, Counterparts& counterparts)
        : originals(originals), counterparts(counterparts) {}
    void Visit(const char*, void* field, const FieldType& type) override {
        // Fields beyond the end of the original's list are left as they are.
        if (next < originals.size()) CopyField(field, originals[next++].field, type, counterparts);
    }
};

} // namespace

// Overwrites `to`, which must already be a constructed value of the same type. Pixel fields need
// no conversion, as both sides hold world units.
void CopyField(void* to, const void* from, const FieldType& type, Counterparts& counterparts) {
    switch (type.kind) {
    // `size` is set only for Whole, Real and Numbers, so a memcpy would copy nothing for the other
    // kinds.
    case FieldKind::Bool: At<bool>(to) = At<bool>(from); return;
    case FieldKind::Whole:
    case FieldKind::Real:
    case FieldKind::Numbers: std::memcpy(to, from, type.size); return;
    case FieldKind::Text: At<std::string>(to) = At<std::string>(from); return;
    case FieldKind::Rotation: At<Quaternion>(to) = At<Quaternion>(from); return;
    case FieldKind::Color: At<Color>(to) = At<Color>(from); return;
    case FieldKind::Color32: At<Color32>(to) = At<Color32>(from); return;
    // A reference isn't copied as it is: Counterparts decides whether the copy points at the same
    // object or at another one.
    case FieldKind::Object: At<Ref<SceneObject>>(to) = counterparts.Of(At<Ref<SceneObject>>(from).Get()); return;
    case FieldKind::Component: type.set(to, counterparts.Of(type.get(from))); return;
    case FieldKind::Resource: type.copy(to, from); return;
    case FieldKind::Record: {
        const Lister source(from, type);
        Copier copier(source.found, counterparts);
        type.nameFields(to, copier);
        return;
    }
    case FieldKind::List: {
        const size_t count = type.count(from);
        // As in ReadList, the target is resized before its items are addressed.
        type.resize(to, count);
        const char* source = static_cast<const char*>(type.items(const_cast<void*>(from)));
        char* target = static_cast<char*>(type.items(to));
        for (size_t i = 0; i < count; i++)
            CopyField(target + i * type.itemSize, source + i * type.itemSize, *type.item, counterparts);
        return;
    }
    }
}
