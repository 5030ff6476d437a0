#include "features/events/titles/CallNameSlotTemplate.h"

#include "features/events/titles/Item_Info_CallNameUI.h"
#include "features/events/titles/TitleChecks.h"
#include "game/Window.h"
#include "ground/data/tables/quests/TitleData.h"
#include "ground/ui/widgets/text/CommonMarqueeText.h"

COMPONENT(CallNameSlotTemplate);

void CallNameSlotTemplate::NameFields(Fields& f) {
    f("slot", slot);
    f("titleName", titleName);
    f("callNameDesc", callNameDesc);
    f("titleBackgroundSprite", titleBackgroundSprite);
    f("describedBackgroundSprite", describedBackgroundSprite);
    f("selectSprite", selectSprite);
    f("useSprite", useSprite);
    f("gainSprite", gainSprite);
    f("noGainSprite", noGainSprite);
    f("CallNameDescSpeed", CallNameDescSpeed);
    f("CallNameDescDelay", CallNameDescDelay);
}

void CallNameSlotTemplate::OnWake() {
    slot->OnClick.Add(this, [this] {
        if (const auto tell = OnClickCallNameSlot) tell(this);
    });
}

void CallNameSlotTemplate::SetSelect(bool on) { selectSprite->SetActive(on); }

void CallNameSlotTemplate::Init(const TitleData& title, std::function<void(Ref<CallNameSlotTemplate>)> onClick) {
    callNameData = &title;
    OnClickCallNameSlot = std::move(onClick);
    for (const auto& mark : {selectSprite, useSprite, gainSprite, noGainSprite}) mark->SetActive(false);
    SetDisplay();
}

void CallNameSlotTemplate::SetDisplay() {
    titleName->SetText(Item_Info_CallNameUI::GetCallNameTitle(*callNameData));
    callNameDesc->Init(Item_Info_CallNameUI::GetCallNameOption(*callNameData, false),
                       CommonMarqueeSpace(E_COMMONM_MARQUEE_SPACE_TYPE::HALF_BLOCK));
    callNameDesc->PlayAuto(CallNameDescSpeed, CallNameDescDelay);
    titleBackgroundSprite->SetSprite(callNameData->TitleGrade()->TemplateSpriteName());
    CheckAvailable(*callNameData, Bound(this, [this](bool has) {
        (!has ? noGainSprite : CheckCurrUseCallName(*callNameData) ? useSprite : gainSprite)->SetActive(true);
        describedBackgroundSprite->SetSprite(has ? "c_window_198" : "c_window_197");
        callNameDesc->SetTextColor(has ? Color{0, 0, 0, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    }));
}
