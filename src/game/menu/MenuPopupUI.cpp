#include "game/menu/MenuPopupUI.h"

#include "engine/Template.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/MenuEntries.h"
#include "game/menu/MenuPopupUIButton.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/Lessons.h"
#include "user/services/WebViewPopup.h"

COMPONENT(MenuPopupUI);

namespace {

constexpr float FrameWidth = 6.5f; // width of the left and right frame together

struct MenuGroup {
    int title = 0;
    std::vector<MenuItemType> entries;
    std::vector<eGuideTutorial> guides = {}; // guide tutorials for the features that the cards open
};

MenuGroup GroupOf(MenuItemType type) {
    using enum MenuItemType;
    switch (type) {
    case ShopMenu: return {269709, {GachaShop, PackageShop, BeautyShop, CashShop}};
    case ChallengeMenu: return {269663, {DailyMission, Quest, Achievement, AchievingGuide, Bingo}};
    case DungeonMenu:
        return {260932, {DayDungeon, MultiDuneon, MonsterTower, ResourceDungeon}, {eGuideTutorial::Dungeon}};
    case BookMenu:
        return {261015,
                {PetBook, MonsterBook, ItemBook, CostumeBook},
                {eGuideTutorial::PetBook, eGuideTutorial::MonsterBook, eGuideTutorial::ItemBook}};
    default: return {};
    }
}

bool IsSwitchedOff(MenuItemType type) {
    const auto contents = CustomConfig::ContentsActivationSetting();
    return !MenuEntry::IsInThisEdition(type) ||
           (type == MenuItemType::MonsterTower && !contents->ActivateInfiniteTower()) ||
           (type == MenuItemType::CostumeBook && !contents->OpenCostumeBook());
}

} // namespace

void MenuPopupUI::OnWake() { OrvaneUIManager::Instance()->OnAfterChangeUI.Add(this, &MenuPopupUI::StartGuides); }

void MenuPopupUI::StartGuides() {
    if (OrvaneUIManager::FindTopUIControlByUIView(UIControlType::MENU_POPUP_UI) != this) return;
    for (const eGuideTutorial each : guides) {
        TutorialManager::Instance()->OnGuideTutorial(each, false);
        // only one guide each time the window is opened
        if (TutorialManager::Instance()->isPlayingGuideTutorial()) return guides.clear();
    }
}

void MenuPopupUI::SetScreen(const OpenRequest& data) {
    const auto type = RequestAs<CreateData>(data).GetValue<MenuItemType>("MENU_ITEM_TYPE");
    auto [title, entries, groupGuides] = GroupOf(type);
    guides = std::move(groupGuides);
    std::erase_if(entries, IsSwitchedOff);
    lawPanelRoot->SetActive(type == MenuItemType::ShopMenu && Project::ContainProjectType(ProjectType::Halden_Japan));
    if (title) titleText->SetText(cText::GetText(title));
    ShowList(entries);
}

void MenuPopupUI::ShowList(const std::vector<MenuItemType>& list) {
    for (const auto& card : std::exchange(cards, {})) DestroyNow(card);
    const float screen = Kit2dCamera::OfUI()->ScreenExtents().width;
    const bool scrolls = !IsUpright() && screen < buttonTemplate->Size().x * static_cast<float>(list.size());
    row->SetActive(!scrolls);
    scroll->Object().SetActive(scrolls);
    scroll->SetSize({screen - FrameWidth, buttonTemplate->Size().y});
    for (const MenuItemType type : list) {
        const auto card = Instantiate(buttonTemplate, scrolls ? scroll->contentContainer : row);
        card->SetData(type);
        card->uiItem->OnClick.Add(this, [this, type] { OnClickItem(type); });
        card->Object().SetActive(true);
        cards.push_back(&card->Object());
    }
}

void MenuPopupUI::OnClickItem(MenuItemType type) {
    BFMenuUI::OpenUI(type);
    if (Lessons::isPlayingMainTutorial()) CloseIfNotDestoried(); // the tutorial may have opened this window
}

void MenuPopupUI::OpenTradeLaw() { WebViewPopup::Open(cText::GetText(PurchaseTexts::TermsOfSale), tradeLawURL); }
void MenuPopupUI::OpenFundLaw() { WebViewPopup::Open(cText::GetText(PurchaseTexts::TermsOfPayment), fundLawURL); }

Ref<TutorialButton> MenuPopupUI::GetTutoButton(TutorialTag tag) const { return TutorialButton::Find(Object(), tag); }

void MenuPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Title", titleText);
    f("buttonTemplate", buttonTemplate);
    f("row", row);
    f("scroll", scroll);
    f("lawPanelRoot", lawPanelRoot);
    f("tradeLawURL", tradeLawURL);
    f("fundLawURL", fundLawURL);
    f.Action("OpenTradeLaw", &MenuPopupUI::OpenTradeLaw);
    f.Action("OpenFundLaw", &MenuPopupUI::OpenFundLaw);
}
