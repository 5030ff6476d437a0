#include "ground/core/util/CustomUtilsGSObject.h"

#include "engine/Format.h"

namespace {

struct Dump {
    std::string& text;
    int level;

    void Indent(int more = 0) const { text.append(static_cast<size_t>(level + more), '\t'); }

    template <class T>
    void Value(const T& value) const {
        text += " " + TextOf(value) + "\n";
    }
    template <class T>
    void Value(const std::vector<T>& values) const {
        text += "\n";
        for (const T& each : values) {
            Indent(1);
            text += TextOf(each) + "\n";
        }
    }
    void Value(const std::shared_ptr<ByteArray>& bytes) const {
        Value(bytes->Bytes);
        bytes->Position = 0;
    }
    void Value(const std::shared_ptr<GSArray>& array) const {
        text += "\n";
        CustomUtils::ParseGSArray(array, text, level + 1);
    }
    void Value(const std::shared_ptr<GSObject>& object) const {
        text += "\n";
        CustomUtils::ParseGSObject(object, text, level + 1);
    }
};

} // namespace

std::string CustomUtils::GetGSObjectString(const std::shared_ptr<GSObject>& obj) {
    std::string text = "\n";
    ParseGSObject(obj, text, 0);
    return text;
}

void CustomUtils::ParseGSObject(const std::shared_ptr<GSObject>& obj, std::string& builder, int level) {
    for (const auto& [key, value] : *obj)
        if (!key.empty()) GSDataWrapperString(key, value, builder, level);
}

void CustomUtils::ParseGSArray(const std::shared_ptr<GSArray>& array, std::string& builder, int level) {
    for (size_t i = 0; i < array->Size(); i++) GSDataWrapperString(std::to_string(i), array->Get(i), builder, level);
}

void CustomUtils::GSDataWrapperString(std::string_view key, const GSDataWrapper& wrapper, std::string& builder,
                                      int level) {
    if (wrapper.Type() == GSDataType::NONE) return;
    const Dump dump{builder, level};
    dump.Indent();
    builder.append("(").append(EnumName(wrapper.Type())).append(") ").append(key).append(":");
    switch (wrapper.Type()) {
#define CASE(name, label, T) \
    case GSDataType::name: return dump.Value(wrapper.Get<T>());
        GS_TYPES(CASE)
#undef CASE
    case GSDataType::NONE: return;
    }
}

const std::type_info& CustomUtils::GetType(GSDataType code) {
    switch (code) {
#define CASE(name, label, T) \
    case GSDataType::name: return typeid(T);
        GS_TYPES(CASE)
#undef CASE
    default: return typeid(GSDataWrapper);
    }
}
