#pragma once
#include "user/account/CostumeBookService.h"

#include <any>
#include <cstdint>
#include <functional>
#include <memory>

class UserItemData;
struct PetGradeData;

enum class CommonDetailEventType : int { Close, UserCustom, TypeSpecific };
enum class CommonDetailSpecificEventType : int { None, ItemPuzzleExtract, ItemPuzzleEquip, SkinEquip, SkinUnequip };

/// What the detail panel tells the window that shows it: that it was closed, which of the window's buttons was touched,
/// or what one of its views asks for.
struct CommonDetailEvent {
    using enum CommonDetailEventType;
    using enum CommonDetailSpecificEventType;

    CommonDetailEventType eventType = Close;
    CommonDetailSpecificEventType specificEventType = None;
    std::any userData; // the button's own, or one of the records below

    static CommonDetailEvent GetMainEvent(std::any userData) { return {UserCustom, None, std::move(userData)}; }
    static CommonDetailEvent GetCloseEvent() { return {}; }
    /// Whether it is the touch of the button that was given this.
    template <class T>
    bool IsButton(const T& button) const {
        const T* touched = eventType == UserCustom ? std::any_cast<T>(&userData) : nullptr;
        return touched && *touched == button;
    }
};
using CommonDetailHandler = std::function<void(const CommonDetailEvent&)>;

struct CDEventChangeSkin {
    E_COSTUME_CHANGE_ORDER actionType;
    uint8_t itemType;
    int16_t appearId;
};
struct CDEventExtractPuzzle {
    std::shared_ptr<UserItemData> itemData;
    const PetGradeData* gradeData; // says the price
};
struct CDEventEquipPuzzle {
    std::shared_ptr<UserItemData> itemData, puzzleData;
};
