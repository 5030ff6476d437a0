#include "features/guild/crop/GuildSeedListUI.h"

#include "features/guild/crop/CropCommands.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/UserItemData.h"

COMPONENT(GuildSeedListUIView);
COMPONENT(GuildSeedListUI);

void GuildSeedListUIView::NameFields(Fields& f) {
    DetailItemListUIView::NameFields(f);
    f("maxGrowTime", maxGrowTime);
    f("minGrowTime", minGrowTime);
    f("promotion", promotion);
}

void GuildSeedListUIView::ShowList(const std::vector<Item>& seeds) {
    DetailItemListUIView::ShowList(seeds);
    promotion->SetActive(seeds.empty());
}

void GuildSeedListUIView::ShowDesc(const Item& seed) {
    DetailItemListUIView::ShowDesc(seed);
    descPanelSlot->Init(seed);
    nameText->SetText(seed->m_Data->m_strName);
    const GuildCropsData* crop = Guilds()->GetCropData(seed->m_Data->m_nMinValue);
    const auto hours = [](int64_t minutes) { return TimeWords::Lasting(TimeSpan(minutes * TimeSpan::PerMinute)); };
    maxGrowTime->SetText(crop ? hours(crop->CompleteTime) : "");
    minGrowTime->SetText(crop ? hours(crop->MinCompleteTime) : "");
}

void GuildSeedListUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("view", view);
    f.Action("OnClickPromotionButton", &GuildSeedListUI::OnClickPromotionButton);
}

void GuildSeedListUI::OnWake() {
    view->Init();
    view->confirmButton->OnClick.Add(this, [this] { UseSeed(); });
    view->closeDescButton->OnClick.Add(this, [this] { view->HideDesc(); });
}

void GuildSeedListUI::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    view->ShowList(OwnData().CharItemInfo.GetUserItemListByType(ItemType::SEED_ITEM));
}

void GuildSeedListUI::UseSeed() {
    static constexpr int sureText = 263365, yesText = 263366;
    if (!view->currentSelectedSlot) return;
    const auto plant = [this, seed = view->currentSelectedSlot->m_Data_Item] {
        CropCommands::Plant(seed);
        Close();
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), Bound(this, plant), {}, cText::GetText(yesText),
                                cText::GetText(ButtonTexts::Close));
}

void GuildSeedListUI::OnClickPromotionButton() {
    if (Guilds()->g_ClientHasGuild()) OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILDSHOP);
    else OrvaneUIManager::YesPopup(RefusalTexts::NoGuild);
    Close();
}
