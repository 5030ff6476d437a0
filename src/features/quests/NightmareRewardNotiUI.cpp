/*
 * Fills one row for each gained item, shows the time left until the next period, and closes itself
 * after closeTime seconds. The service and the gains both arrive in the opening request, so the
 * caller must supply the two.
 */
#include "features/quests/NightmareRewardNotiUI.h"

#include "game/Window.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/text/RemainTimeText.h"
#include "user/account/INightmareQuestService.h"
#include "user/goods/IOrvaneGoods.h"

COMPONENT(NightmareRewardNotiUI);

void NightmareRewardNotiUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("closeTime", closeTime);
    f("roots", roots);
    f("remainTimeText", remainTimeText);
}

void NightmareRewardNotiUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    remainTimeText->Until(request.GetValue<INightmareQuestService*>("NIGHTMARE_SERVICE")->GetNextPeriodTime());
    const auto gains = request.GetValue<std::vector<Goods>>("ITEM_LIST");
    for (size_t i = 0; i < roots.size(); i++) {
        // With three rows and two gains the third row is hidden; with five gains the last two are
        // not shown.
        roots[i]->SetActive(i < gains.size());
        if (i >= gains.size()) continue;
        roots[i]->GetInChildren<GiftSlots>(true)->Show(std::vector{gains[i]});
        roots[i]->Find("Name")->Get<CustomTextMesh>()->SetText(gains[i]->GetName());
    }
    CoroutineManager::Instance()->AddCoroutine(this, CloseLater());
}

Routine NightmareRewardNotiUI::CloseLater() {
    // The field's default is 5, but closeTime is also registered in NameFields.
    co_yield CoroutineManager::Wait(closeTime);
    Close();
}
