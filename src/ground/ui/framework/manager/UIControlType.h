#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/ui/framework/manager/UIControlTypeTable.h"

enum class ProjectType : int;
enum class eUICategory : int { WINDOW = 0, POPUP = 1 };

struct UIControlType;
/// The name of a window type that can only be opened with its request: `OpenUIControl` without one doesn't compile.
struct AskedWindow : EnumRow<UIControlType> {};
#define ASKED_WINDOW_NAME(name, ...) static constexpr AskedWindow name{{name##Place}};

/// The types of windows. The value is the path or name of the template. Some keys are used twice, so compare the rows
/// instead.
struct UIControlType : EnumBaseType<UIControlType> {
    using enum eUICategory;
    using enum UISettingType;

    bool needsRequest;
    eUICategory category;
    int maxShowableCount = 0; // if this many are open, one is reused; 0 means 1, negative means no limit
    std::vector<UISettingType> RequiredSettings = {};
    bool SupportPortraitMode = false;

    enum RowPlace : int { UI_CONTROL_TYPES(ENUM_ROW_PLACE, ENUM_ROW_PLACE) };
    using RowName = EnumRow<UIControlType>;
    UI_CONTROL_TYPES(ENUM_ROW_NAME, ASKED_WINDOW_NAME)
    static std::span<const UIControlType> Rows();

    /// The first type with this key. If there is none, logs an error and returns NONE.
    static const UIControlType* GetUIControlTypeByKey(int key);
    static std::span<const UIControlType> GetAll() { return Rows(); }
    /// The title screen of an edition.
    static const UIControlType* GetIntroUIType(ProjectType projectType);
};
