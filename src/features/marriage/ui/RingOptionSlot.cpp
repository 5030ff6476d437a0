/*
 * Turns a ring and a level into a list of bonus texts. Show asks BuffDataManager for the options,
 * pairs each with the optional colour and passes them to the list helper, which hands the entries
 * to RingOptionSlot children for display.
 */
#include "features/marriage/ui/RingOptionSlot.h"

#include "engine/Fields.h"
#include "features/marriage/ui/CustomUtilsInvites.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(RingOptionSlot);
COMPONENT(RingOptionList);

std::string RingOptionSlotInfo::OptionText() const {
    return ValueColor ? Option->GetOptionString(0, false, *ValueColor) : Option->GetOptionString(0, false);
}

void RingOptionSlot::NameFields(Fields& f) { f("optionText", optionText); }
void RingOptionSlot::SetData(const RingOptionSlotInfo& option) { optionText->SetText(option.OptionText()); }

void RingOptionList::NameFields(Fields& f) {
    f("optionWrapContent", optionWrapContent);
    f("emptyOptionNotifyText", emptyOptionNotifyText);
}

void RingOptionList::Show(const ItemGameData& ring, int level, const HexColor* valueColor) {
    // Made on first use, since it needs optionWrapContent to be bound, and kept for later calls.
    if (!helper) helper = optionWrapContent->ToHelper<RingOptionSlot, RingOptionSlotInfo>();
    std::vector<RingOptionSlotInfo> options;
    for (const OptionGameData* each : BuffDataManager::Instance()->GetRingOptionSlotInfos(ring, level))
        options.push_back(valueColor ? CustomUtils::ToRingOptionSlotInfoWithColor(*each, *valueColor)
                                     : CustomUtils::ToRingOptionSlotInfo(*each));
    // Must come before the move below, after which the vector can no longer tell whether there
    // were bonuses.
    emptyOptionNotifyText->Object().SetActive(options.empty());
    helper->SetData(std::move(options), true);
}
