#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <any>
#include <map>
#include <string>

/// A request with a few single values, for any window type. Read each value with exactly the type that was stored.
class CreateData : public ScreenRequest {
public:
    explicit CreateData(const UIControlType* uiControl) : ScreenRequest(&own), own{{-1, "dynamic screen"}, uiControl} {}
    CreateData(const CreateData&) = delete;

    std::map<std::string, std::any> data;

    void Put(const std::string& key, std::any value) { data[key] = std::move(value); }
    void Put(const std::string& key, const char* text) { data[key] = std::string(text); }

    /// Returns a default value if the key is missing or has another type.
    template <class T>
    T Get(const std::string& key) const {
        const T* value = Find<T>(key);
        return value ? *value : T{};
    }
    /// Throws TypeError if the key is missing or has another type.
    template <class T>
    T GetValue(const std::string& key) const {
        if (const T* value = Find<T>(key)) return *value;
        throw TypeError("the request has no " + TypeName(typeid(T)) + " under " + key);
    }
    bool GetBool(const std::string& key, bool defaultValue) const {
        return data.contains(key) ? GetValue<bool>(key) : defaultValue;
    }

private:
    template <class T>
    const T* Find(const std::string& key) const {
        const auto found = data.find(key);
        return found == data.end() ? nullptr : std::any_cast<T>(&found->second);
    }
    UIScreen own;
};
