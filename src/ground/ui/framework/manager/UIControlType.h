#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/ui/framework/manager/UIControlTypeTable.h"

enum class ProjectType : int;
enum class eUICategory : int { WINDOW = 0, POPUP = 1 };

struct UIControlType;
/// The name of a window that opens only with its request: `OpenUIControl` without one doesn't compile.
struct AskedWindow : EnumRow<UIControlType> {};
#define ASKED_WINDOW_NAME(name, ...) static constexpr AskedWindow name{{name##Place}};

/// The types of windows. The value leads to the template. Some keys stand twice: compare the rows themselves.
struct UIControlType : EnumBaseType<UIControlType> {
    using enum eUICategory;
    using enum UISettingType;

    bool needsRequest;
    eUICategory category;
    int maxShowableCount = 0; // with so many shown, one is used again; 0 is as 1, and a negative one no limit
    std::vector<UISettingType> RequiredSettings = {};
    bool SupportPortraitMode = false;

    enum RowPlace : int { UI_CONTROL_TYPES(ENUM_ROW_PLACE, ENUM_ROW_PLACE) };
    using RowName = EnumRow<UIControlType>;
    UI_CONTROL_TYPES(ENUM_ROW_NAME, ASKED_WINDOW_NAME)
    static std::span<const UIControlType> Rows();

    /// The first with that key; NONE, with an error, if there is none.
    static const UIControlType* GetUIControlTypeByKey(int key);
    static std::span<const UIControlType> GetAll() { return Rows(); }
    /// The edition's title window.
    static const UIControlType* GetIntroUIType(ProjectType projectType);
};
