/*
 * Owns one setting object for each registered kind of window and hands out pointers to them.
 * Window classes register a maker through Holds, the constructor calls the makers, and NameFields
 * passes the objects on to be named. Init then builds the list that GetSetting and GetSettings
 * search, so both find nothing before it has run.
 */
#include "ground/core/config/OrvaneUISettings.h"

#include "engine/Fields.h"

std::map<UISettingType, OrvaneUISettings::Maker>& OrvaneUISettings::Makers() {
    // Created on first use, so Holds can run while static variables of other .cpp files are being
    // initialized, in whatever order that happens.
    static std::map<UISettingType, Maker> makers;
    return makers;
}

OrvaneUISettings::OrvaneUISettings() {
    for (const auto& [type, make] : Makers()) ofWindows[type] = make();
}

void OrvaneUISettings::ForEach(auto visit) {
    using enum UISettingType;
    // Skips kinds that no class has registered.
    const auto show = [&](const char* name, UISettingType type) {
        if (const auto found = ofWindows.find(type); found != ofWindows.end()) visit(name, *found->second);
    };
    show("bfQuestUISetting", BFQuestUI);
    show("upperMenuUISetting", UpperMenuListUI);
    show("battleFieldUISetting", BFUI);
    show("settingPopupSetting", SettingPopup);
    show("talkUISetting", TalkUI);
    show("historySetting", History);
    show("connectRewardUISetting", ConnectReward);
    show("bingoPopupSetting", Bingo);
    visit("prohibitedWordSetting", prohibitedWordSetting);
    show("monsterBookSetting", MonsterBook);
    show("cashShopUISetting", CashShop);
}

void OrvaneUISettings::NameFields(Fields& f) {
    ForEach([&](const char* name, IOrvaneUISetting& setting) { f(name, setting); });
    f("portraitCameraZoomFactor", PortraitCameraZoomFactor);
    f("controlGuideTime", ControlGuideTime);
    f("controlGuideLevel", ControlGuideLevel);
}

void OrvaneUISettings::Init() {
    // Without this, a second Init would list each setting twice.
    uiSettings.clear();
    ForEach([&](const char*, const IOrvaneUISetting& setting) { uiSettings.push_back(&setting); });
}

const IOrvaneUISetting* OrvaneUISettings::GetSetting(UISettingType settingType) const {
    const auto found = std::ranges::find(uiSettings, settingType, &IOrvaneUISetting::SettingType);
    return found == uiSettings.end() ? nullptr : *found;
}

std::vector<const IOrvaneUISetting*> OrvaneUISettings::GetSettings(const std::vector<UISettingType>& kinds) const {
    std::vector<const IOrvaneUISetting*> settings;
    // The result follows the order of ForEach, not of `kinds`: {TalkUI, BFUI} gives BFUI first if
    // both are registered.
    for (const IOrvaneUISetting* each : uiSettings)
        if (std::ranges::count(kinds, each->SettingType())) settings.push_back(each);
    return settings;
}
