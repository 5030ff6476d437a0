#include "features/items/use/mail/MailSlot.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/SceneObject.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/GiftNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

static constexpr int PetTicketText = 262701;
static constexpr int ItemTicketText = 262702;

COMPONENT(MailSlot);

using enum E_GIFT_TYPE;
namespace Place = ReplacingValueType;

static constexpr int PetText = 262699, PotionText = 262700, NoTimeText = 260038, TimeTexts = 262702,
                     GuildCoinText = 263458, MorphSeedText = 269421;

void MailSlot::NameFields(Fields& f) {
    f("senderName", senderName);
    f("contents", contents);
    f("remainTime", remainTime);
    f("giftLine", giftLine);
    f("receiveButton", receiveButton);
    f("slotPlace", slotPlace);
}

void MailSlot::OnWake() {
    receiveButton->OnClick.Add(this, [this] {
        if (const auto action = SelectSlotAction) action(GiftData(letter));
    });
}

void MailSlot::OnDestroy() { ReleaseSlot(slot); }

void MailSlot::Init(const GiftData& data, SelectSlotDelegate action) {
    letter = data;
    SelectSlotAction = std::move(action);
    SlotIn(slot, slotPlace).Init(std::optional(letter));
    senderName->SetText(CustomTextMesh::StripSymbols(letter.senderName));
    // Only texts by players have no contents_id.
    contents->SetText(letter.contents_id ? letter.contents : CustomTextMesh::StripSymbols(letter.contents));
    giftLine->SetText(GiftLine(letter));
    remainTime->SetText(TimeLeft(letter.insert_dt));
}

std::string MailSlot::GiftLine(const GiftData& gift) {
    static constexpr std::tuple<E_GIFT_TYPE, int, const char*> currencies[] = {
        {DIA, 262636, Place::DIA},           {REAL_CASH, 262636, Place::DIA},
        {BLUE_DIA, 263242, Place::BLU_DIA},  {GOLD, 262637, Place::ELLY},
        {BUDDY_POINT, 262638, Place::FRIENDSHIP}, {MILEAGE, 262639, Place::MILEAGE},
        {EXP, 262640, Place::EXP},           {SKILL_ENCHANTPOINT, 262645, Place::SKILL_POINT},
    };
    const std::string count = Format("{0:n0}", gift.item_count);
    const auto filled = [&](int text, std::string_view place, const std::string& value) {
        return FilledText(text, {{place, value}, {Place::COUNT, count}});
    };
    for (const auto& [kind, text, place] : currencies)
        if (kind == gift.Kind()) return filled(text, place, count);
    switch (gift.Kind()) {
    case ITEM:
    case COSTUME: {
        const auto* item = ItemDataManager::Instance()->GetItemData(gift.gift);
        return item ? filled(ValueTexts::ItemAndCount, Place::ITEM_NAME, item->m_strName) : "";
    }
    case PET: {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift.gift);
        return pet ? filled(PetText, Place::PET_NAME, pet->m_strName) : "";
    }
    case FURNI_ITEM: {
        const auto* furniture = HousingDataManager::Instance()->GetFurniDataByID(gift.gift);
        return furniture ? furniture->furni_name() : "";
    }
    case MORPH_SEED: return filled(ValueTexts::ItemAndCount, Place::ITEM_NAME, cText::GetText(MorphSeedText));
    case HP_POTION: return filled(PotionText, Place::COUNT, count);
    case PET_TICKET: return cText::GetText(PetTicketText);
    case ITEM_TICKET: return cText::GetText(ItemTicketText);
    case GUILD_COIN: return count + " " + cText::GetText(GuildCoinText);
    case GUILD_POINT: return count + " " + CommonUtil::GetGiftDataToName(gift);
    default: return CommonUtil::GetGiftDataToNameAndCount(gift);
    }
}

std::string MailSlot::TimeLeft(int64_t milliseconds) {
    const int64_t seconds = milliseconds / 1000, minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    // There is a text for each combination of non-zero units. Seconds are only shown if there are no minutes.
    const int units = (days > 0 ? 8 : 0) + (hours % 24 > 0 ? 4 : 0) + (minutes % 60 > 0 ? 2 : seconds % 60 > 0 ? 1 : 0);
    if (milliseconds <= 0 || units == 0) return cText::GetText(NoTimeText);
    return FilledText(
        TimeTexts + units,
        {{Place::DAY, days}, {Place::HOUR, hours % 24}, {Place::MINUTE, minutes % 60}, {Place::SECOND, seconds % 60}});
}
