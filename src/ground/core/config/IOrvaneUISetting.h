#pragma once

class Fields;

enum class UISettingType : int {
    None = 0, BFQuestUI = 1, UpperMenuListUI = 2, TalkUI = 3, BFUI = 4, SettingPopup = 5, History = 7,
    ConnectReward = 8, Bingo = 9, MonsterBook = 10, CashShop = 11, ProhibitedWord = 128,
};

/// One of the setting objects in OrvaneUISettings.
struct IOrvaneUISetting {
    virtual ~IOrvaneUISetting() = default;
    virtual UISettingType SettingType() const = 0;
    virtual void NameFields(Fields& f) = 0;
};

/// The base of a setting class: `struct Setting : UISetting<UISettingType::Bingo> {...}`. OrvaneUISettings::Holds
/// registers it.
template <UISettingType kind>
struct UISetting : IOrvaneUISetting {
    static constexpr UISettingType Kind = kind;
    UISettingType SettingType() const final { return kind; }
};
