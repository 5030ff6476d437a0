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

/// An event that the detail panel sends to the window that shows it: the panel was closed, one of the window's buttons
/// was tapped, or a page of the panel needs something.
struct CommonDetailEvent {
    using enum CommonDetailEventType;
    using enum CommonDetailSpecificEventType;

    CommonDetailEventType eventType = Close;
    CommonDetailSpecificEventType specificEventType = None;
    std::any userData; // the button's userData, or one of the records below

    static CommonDetailEvent GetMainEvent(std::any userData) { return {UserCustom, None, std::move(userData)}; }
    static CommonDetailEvent GetCloseEvent() { return {}; }
    /// Whether this event is a tap on the button whose userData is `button`.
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
    const PetGradeData* gradeData; // has the price
};
struct CDEventEquipPuzzle {
    std::shared_ptr<UserItemData> itemData, puzzleData;
};
