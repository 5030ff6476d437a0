#include "game/menu/shortcuts/ShortCutMenuListUI.h"

#include "engine/Pixels.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(ShortCutMenuListUI);

static bool EditionHasShortcut(ShortCutMenuListUI::ButtonType type) {
    using enum ShortCutMenuListUI::ButtonType;
    if (type != Event && type != Achievement) return true;
    const auto edition = Project::curProjectInfo();
    return edition &&
           edition->IsCheckOption(type == Event ? ProjectOptionType::NaverCafe : ProjectOptionType::Achievement);
}

void ShortCutMenuListUI::OnStart() {
    using enum ShortCutMenuListUI::ButtonType;
    menuShortCutButton->OnClick.Add(this, [this] { if (!DoubleTap::IsSecondHalf()) Show(!isOpen); });
    for (const ButtonType type : {Attendance, DailyBonus, ConnectReward, RestReward, Bingo, Event, Achievement}) {
        const auto button = menuShortCutMenu->Find(EnumName(type));
        button->SetActive(EditionHasShortcut(type));
        if (!button->ActiveSelf()) continue;
        activeCount++;
        button->Get<Kit2dUIItem>()->OnClick.Add(this, [this, type] { BtnEventProcess(type); });
    }
    Show(isOpen);
}

void ShortCutMenuListUI::BeforeDestroy() { menuShortCutButton->OnClick.RemoveOwner(this); }

void ShortCutMenuListUI::Show(bool open) {
    isOpen = open;
    MoveLocally(*menuShortCutMenu, {open ? space * static_cast<float>(activeCount) : 0, 0});
    menuShortCutButtonArrow->SetLocalScale({open ? -1.f : 1.f, 1, 1});

    const auto mapName = BattleFieldUI::Instance()->ObjectOf(HudWidget::MapName);
    if (open && mapName && mapName->ActiveSelf()) {
        hiddenMapName = mapName;
        mapName->SetActive(false);
    }
    if (!open && hiddenMapName) std::exchange(hiddenMapName, nullptr)->SetActive(true);
}

void ShortCutMenuListUI::BtnEventProcess(ButtonType type) {
    using enum ShortCutMenuListUI::ButtonType;
    switch (type) {
    case Attendance: BFMenuUI::OpenUI(MenuItemType::Attendance); break;
    case ConnectReward: BFMenuUI::OpenUI(MenuItemType::ConnectReward); break;
    case RestReward: BFMenuUI::OpenUI(MenuItemType::RestReward); break;
    case Bingo: BFMenuUI::OpenUI(MenuItemType::Bingo); break;
    case Event: BFMenuUI::OpenUI(MenuItemType::NaverCafe); break;
    case EventBorad: BFMenuUI::OpenUI(MenuItemType::Event); break;
    case Achievement: BFMenuUI::OpenUI(MenuItemType::AccountLinkAchievement); break;
    case DailyBonus: OrvaneUIManager::OpenUIControl(UIControlType::DAILY_BONUS_POPUP); break;
    }
    CloseMidShortCut();
}

void ShortCutMenuListUI::NameFields(Fields& f) {
    f("menuShortCutButton", menuShortCutButton);
    f("menuShortCutButtonArrow", menuShortCutButtonArrow);
    f("menuShortCutMenu", menuShortCutMenu);
    InPixels(f, "space", space);
}
