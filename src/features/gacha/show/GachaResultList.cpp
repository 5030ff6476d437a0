#include "features/gacha/show/GachaResultList.h"

#include "engine/Pixels.h"
#include "engine/Template.h"
#include "features/gacha/show/GachaResultCards.h"
#include "features/gacha/show/ShowSteps.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

COMPONENT(GachaResultList);

using enum GachaResultUITarget::CapsuleType;
using TargetType = GachaResultUITarget::TargetType;
static constexpr int NewLookText = 263956;

void GachaResultList::NameFields(Fields& f) {
    IGachaScreen::NameFields(f);
    f("petTemplate", petTemplate);
    f("itemTemplate", itemTemplate);
    f("tokenTemplate", tokenTemplate);
    f("aligner", aligner);
    InPixels(f, "uprightPitch", uprightPitch);
    f("touchButton", touchButton);
    f("bonusTextEffect", bonusTextEffect);
    f("glow", glow);
    f("preciousGlow", preciousGlow);
}

Processes GachaResultList::GetItemListShowUpProcess(const std::vector<GachaResultUITarget>& targets,
                                                    const std::vector<bool>& isTradables) {
    constexpr float seen = 0.5f; // seconds before a tap can close the list, to avoid closing it by mistake
    return {std::make_shared<ShowSteps::Call>([=, this] { ShowUpList(targets, isTradables); }),
            std::make_shared<DelayProcess>(seen), std::make_shared<ShowSteps::Touch>(touchButton)};
}

Ref<SceneObject> GachaResultList::MakeCard(const GachaResultUITarget& target, bool isTradable) {
    const auto make = [this](const auto& original, const auto&... data) {
        const auto card = Instantiate(original, &aligner->Object());
        card->SetData(data...);
        return Ref<SceneObject>(&card->Object());
    };
    if (target.targetType == TargetType::Pet) return make(petTemplate, target.id, isTradable);
    if (target.targetType == TargetType::Item) return make(itemTemplate, target, isTradable);
    return make(tokenTemplate, target);
}

static void TellOf(const std::vector<const ItemGameData*>& newLooks) {
    const auto notices = NotificationUI::OfField();
    if (!notices) return;
    for (const ItemGameData* each : newLooks) notices->PutItem(each);
    WindowAnswers::ShowItems(cText::GetText(NewLookText), 5);
}

void GachaResultList::ShowUpList(const std::vector<GachaResultUITarget>& targets,
                                 const std::vector<bool>& isTradables) {
    std::vector<const ItemGameData*> newLooks;
    std::vector<Ref<SceneObject>> cards;
    for (size_t i = 0; i < targets.size(); i++) {
        const GachaResultUITarget& target = targets[i];
        const auto card = cards.emplace_back(MakeCard(target, i < isTradables.size() && isTradables[i]));
        const auto add = [&](const Ref<SceneObject>& effect) {
            const auto copy = Instantiate(effect, card);
            copy->SetLocalPosition({});
            copy->SetActive(true);
        };
        if (target.capsuleType != Item1) add(target.IsPrecious() ? preciousGlow : glow);
        if (target.capsuleType == Bonus) add(bonusTextEffect);
        if (target.showNotificationMark) newLooks.push_back(ItemDataManager::Instance()->GetItemData(target.id));
    }
    if (!newLooks.empty()) // shown later, in front of the shop: here the notice would cover the cards
        Object().GetInParents<OrvaneUIControl>()->OnClose.Add(nullptr, [newLooks] { TellOf(newLooks); });
    if (ScreenWrapper::UseLandscapeView()) aligner->Align(cards);
    else PlaceOnUprightLines(cards, uprightPitch);
}
