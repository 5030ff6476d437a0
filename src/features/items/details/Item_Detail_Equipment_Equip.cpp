/*
 * Builds the page for one piece of equipment and keeps its option list current. Init stores the
 * item and calls SetDisplay, which updates each part and calls FitList last, since the list's
 * height depends on which lower parts are visible. While the item's own options are shown, OnFrame
 * compares their number with the one OptionText stored and updates the page when it differs.
 * OnWake has to run before Init, because it measures the full list height and prepares the socket
 * display in use.
 */
#include "features/items/details/Item_Detail_Equipment_Equip.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/items/bag/options/ObtainableOptions.h"
#include "features/items/improve/puzzle/Item_Detail_PuzzleInfo.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/StyleView.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

static constexpr int AttackText = 262757;
static constexpr int DefenceText = 262758;
static constexpr int NotEnchantableText = 264025;
static constexpr int RandomOptionsText = 264190;
static constexpr int OptionRangeText = 264191;
static constexpr int TimesPolishedText = 262864;
static constexpr int PolishLeftText = 262865;

COMPONENT(Item_Detail_Equipment_Equip);

using GameObjectUtils::ColorForm, GameObjectUtils::SizeForm;

static constexpr float SecondsBetweenChecks = 10;

void Item_Detail_Equipment_Equip::NameFields(Fields& f) {
    f("ScrollableArea", ScrollableArea);
    f("m_textMain", m_textMain);
    f("m_textDesc", m_textDesc);
    f("m_textPuzzle", m_textPuzzle);
    f("m_spriteArrow", m_spriteArrow);
    f("lowerRoot", lowerRoot);
    f("usagePanelSpaceRoot", usagePanelSpaceRoot);
    f("m_StyleView_Grinding", m_StyleView_Grinding);
    f("m_textGrindingCount", m_textGrindingCount);
    f("m_textGrindingDur", m_textGrindingDur);
    f("m_StyleView_Puzzle", m_StyleView_Puzzle);
    f("m_textPuzzleOption", m_textPuzzleOption);
    f("puzzleInfo", puzzleInfo);
}

void Item_Detail_Equipment_Equip::OnWake() {
    // Measured before FitList first changes the size. Each layout subtracts from this height, so
    // repeated updates don't shrink the list further.
    listHeight = ScrollableArea->Size().y;
    // UsesSocketEnchant decides which of the two socket displays exists for the player; only that
    // one is shown and initialized.
    m_StyleView_Puzzle->Object().SetActive(!UsesSocketEnchant());
    puzzleInfo->Object().SetActive(UsesSocketEnchant());
    if (UsesSocketEnchant()) puzzleInfo->Init();
    else m_StyleView_Puzzle->Init();
}

void Item_Detail_Equipment_Equip::Init(std::shared_ptr<UserItemData> data, bool withUsage) {
    m_Data = std::move(data);
    showUsage = withUsage;
    monitoringTimer = SecondsBetweenChecks;
    SetDisplay();
    ScrollableArea->SetValue(0);
}

void Item_Detail_Equipment_Equip::OnFrame() {
    // The timer is last in the condition, so it runs only while an item's own options are shown.
    if (!showUsage || !m_Data || (monitoringTimer -= Clock::DeltaTime()) > 0) return;
    monitoringTimer = SecondsBetweenChecks;
    // If one of three options expires, the count of 2 differs from the stored 3. SetDisplay then
    // stores 2 through OptionText, so one expiry causes one update.
    if (CountOptions() != curOptionCount) SetDisplay();
}

void Item_Detail_Equipment_Equip::SetDisplay() {
    ShowValue();
    m_textDesc->SetText(m_Data->m_Data->m_strDescription);
    m_textPuzzle->SetText(OptionText());
    ShowGrinding();
    ShowSockets();
    usagePanelSpaceRoot->SetActive(showUsage);
    FitList();
}

// Shortens the list to make room for the parts below it.
void Item_Detail_Equipment_Equip::FitList() {
    // This must come before the loop below, which reads whether lowerRoot is active. With all
    // three parts hidden, the list gets their room back.
    lowerRoot->SetActive(m_StyleView_Grinding->ActiveSelf() || puzzleInfo->Object().ActiveSelf() ||
                         m_StyleView_Puzzle->Object().ActiveSelf());
    float height = listHeight;
    // With a full height of 600, a lower part of 150 and a usage panel of 50, the list becomes 400
    // high.
    for (const auto& below : {lowerRoot, usagePanelSpaceRoot})
        if (below->ActiveSelf()) height -= RoomOf(*below).height;
    ScrollableArea->SetSize({ScrollableArea->Size().x, height});
}

void Item_Detail_Equipment_Equip::ShowValue() {
    const ItemGameData& kind = *m_Data->m_Data;
    std::string text = cText::GetText(kind.IsWeapon() ? AttackText : DefenceText);
    if (kind.DisableEnchant) text += " " + ColorForm(cText::GetText(NotEnchantableText), HexColor::Red);

    const std::string value = kind.IsWeapon()
                                  ? Format("{0:n0} ~ {1:n0}", m_Data->m_nMinDamage(), m_Data->m_nMaxDamage())
                                  : Format("{0:n0}", m_Data->m_nAverageDamageOrDefence());
    text += "\n" + SizeForm(ColorForm(value, HexColor::Detail_Green), 42);

    // Weapons are compared by their average damage.
    const auto worn = OwnData().CharItemInfo.GetUserItem(kind.m_eItemPos);
    // An empty slot counts as 0, so the whole value is a gain. An item of 120 against a worn 150
    // gives -30, shown as 30 in red, as the color and arrow carry the sign.
    const int gain = m_Data->m_nAverageDamageOrDefence() - (worn ? worn->m_nAverageDamageOrDefence() : 0);
    // Equal values show no comparison, which includes looking at the worn item itself. Pet
    // equipment is never compared.
    const bool compares = gain != 0 && kind.m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM;
    if (compares)
        text += " " + ColorForm(Format("({0:n0}[t]\u3000\u3000[/t])", std::abs(gain)),
                                gain < 0 ? HexColor::Red : HexColor::Detail_Green);
    m_textMain->SetText(text);
    m_textMain->ForceRebuild();
    m_spriteArrow->Object().SetActive(compares);
    // Without a comparison the text has no [t] part for the arrow, so the sprite must not be set.
    if (!compares) return;
    GameObjectUtils::SetArrowIcon(m_spriteArrow, gain > 0);
    m_textMain->SetSprite(0, m_spriteArrow);
}

int Item_Detail_Equipment_Equip::CountOptions() const {
    // This has to be the same test as in OptionText, or the count would not match the lines on the
    // page.
    return static_cast<int>(std::ranges::count_if(m_Data->m_BasicOptionDataList, [](const BasicOptionData& line) {
        return line.IsValidOption() && line.IsOptionTimeValid();
    }));
}

std::string Item_Detail_Equipment_Equip::OptionText() {
    std::string text;
    if (showUsage) {
        // Stored here so that every rebuild of the text also renews the number that OnFrame
        // compares with.
        curOptionCount = CountOptions();
        for (const BasicOptionData& line : m_Data->m_BasicOptionDataList)
            if (line.IsValidOption() && line.IsOptionTimeValid())
                text += ColorForm("+" + line.m_strOption(), HexColor::Detail_Blue) + "\n";
        return text;
    }
    const ObtainableOptions options(*m_Data->m_Data);
    // An item kind without random options gets no heading either.
    if (options.optionList.empty()) return "";
    text = CommonUtil::ReplaceString(cText::GetText(RandomOptionsText), std::to_string(options.totalOptionCount));
    for (const OptionDetailSlotData& option : options.optionList)
        text += "\n" +
                CommonUtil::ReplaceString(cText::GetText(OptionRangeText), {option.Name(), option.Min(), option.Max()});
    return text;
}

void Item_Detail_Equipment_Equip::ShowGrinding() {
    m_StyleView_Grinding->SetActive(m_Data->m_bShowGrindingInfo());
    // Both texts are filled in even while the grinding block is hidden; only the line above
    // decides whether they are seen.
    m_textGrindingCount->SetText(FilledText(TimesPolishedText, {{"{count}", m_Data->m_nGrindingCount}}));
    m_textGrindingDur->SetText(FilledText(PolishLeftText, {{"{count}", m_Data->m_nGrindingDurability_Cur()},
                                                           {"{max_count}", m_Data->m_nGrindingDurability_Max()}}));
}

void Item_Detail_Equipment_Equip::ShowSockets() {
    using enum ItemBaseType;
    if (UsesSocketEnchant()) {
        const ItemBaseType kind = m_Data->m_Data->m_eItemBaseType;
        const bool hasSockets = kind != SHIELD && kind != ASSIST_EQUIP && kind != PET_EQUIP_ITEM;
        // Set for each item, because the same page can be given a shield after a weapon and must
        // then hide the sockets, and show them again for the next weapon.
        puzzleInfo->Object().SetActive(hasSockets);
        if (hasSockets) puzzleInfo->ShowPuzzle(m_Data);
        return;
    }
    m_StyleView_Puzzle->ChangeStyle(m_Data->m_PuzzleGroupId() > 0);
    const auto* stone = m_Data->m_Puzzle;
    // Without a stone the text is emptied, so the option of a previously shown item doesn't stay.
    m_textPuzzleOption->SetText(stone ? stone->m_ItemRandOption->GetOptionString(true) : "");
}
