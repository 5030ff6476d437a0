#include "ground/ui/framework/manager/OrvaneUISettings.h"

#include "app/settings/ui/SettingPopup.h"
#include "engine/Fields.h"
#include "features/events/bingo/BingoPopup.h"
#include "features/events/books/MonsterBook_DetailUI.h"
#include "features/events/dice/ConnectRewardSetting.h"
#include "features/shop/cash/CashShopUI.h"
#include "features/shop/cash/HistorySetting.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/menu/UpperMenuListUI.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/quest/tracker/QuestTrackerSetting.h"
#include "ground/ui/framework/manager/UIControlType.h"

struct OrvaneUISettings::OfFeatures {
    using enum UISettingType;
    QuestTrackerSetting bfQuestUISetting;
    ::UpperMenuListUI::Setting upperMenuUISetting;
    BattleFieldUI::Setting battleFieldUISetting;
    ITalkUI::Setting talkUISetting;
    ::SettingPopup::Setting settingPopupSetting;
    HistorySetting historySetting;
    ConnectRewardSetting connectRewardUISetting;
    BingoPopup::Setting bingoPopupSetting;
    MonsterBook_DetailUI::Setting monsterBookSetting;
    CashShopUI::Setting cashShopUISetting;

    void ForEach(ProhibitedWordSetting& prohibitedWordSetting, auto&& visit) {
        visit("bfQuestUISetting", bfQuestUISetting);
        visit("upperMenuUISetting", upperMenuUISetting);
        visit("battleFieldUISetting", battleFieldUISetting);
        visit("settingPopupSetting", settingPopupSetting);
        visit("talkUISetting", talkUISetting);
        visit("historySetting", historySetting);
        visit("connectRewardUISetting", connectRewardUISetting);
        visit("bingoPopupSetting", bingoPopupSetting);
        visit("prohibitedWordSetting", prohibitedWordSetting);
        visit("monsterBookSetting", monsterBookSetting);
        visit("cashShopUISetting", cashShopUISetting);
    }
};

OrvaneUISettings::OrvaneUISettings() : features(std::make_unique<OfFeatures>()) {}
OrvaneUISettings::~OrvaneUISettings() = default;

void OrvaneUISettings::NameFields(Fields& f) {
    features->ForEach(prohibitedWordSetting, f);
    f("portraitCameraZoomFactor", PortraitCameraZoomFactor);
    f("controlGuideTime", ControlGuideTime);
    f("controlGuideLevel", ControlGuideLevel);
}

void OrvaneUISettings::Init() {
    uiSettings.clear();
    features->ForEach(prohibitedWordSetting, [&](const char*, auto& setting) { uiSettings.push_back(&setting); });
}

const IOrvaneUISetting* OrvaneUISettings::GetSetting(UISettingType settingType) const {
    const auto found = std::ranges::find(uiSettings, settingType, &IOrvaneUISetting::SettingType);
    return found == uiSettings.end() ? nullptr : *found;
}

std::vector<const IOrvaneUISetting*> OrvaneUISettings::GetSettings(const UIControlType* uiControlType) const {
    std::vector<const IOrvaneUISetting*> settings;
    for (const IOrvaneUISetting* each : uiSettings)
        if (std::ranges::count(uiControlType->RequiredSettings, each->SettingType())) settings.push_back(each);
    return settings;
}
