/*
 * Turns the drawn prizes into stars that leave the comet, and then into slots that the player
 * uncovers. Init must come first: it fills itemList and gives each entry a place and a hidden
 * star. FlyOff moves the stars to these places, or Arrive puts them there at once; ShowItems then
 * adds a tap area and a hidden slot for each entry. Uncovering raises showCount, and the step from
 * ShowItems ends when that equals the size of the list.
 */
#include "features/gacha/comet/CometPrizes.h"

#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "features/gacha/comet/ShowPlan.h"
#include "features/gacha/info/GachaBooks.h"
#include "features/gacha/show/ShowSteps.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/services/ReviewFeedbackUI.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(CometPrizes);

void CometPrizes::NameFields(Fields& f) {
    f("reveals", reveals);
    f("blackMask", blackMask);
    f("touchTemplate", touchTemplate);
    f("showAllButton", showAllButton);
    f("starParticles", starParticles);
    f("burstParticles", burstParticles);
}

void CometPrizes::OnWake() {
    for (const auto& hidden : {blackMask, touchTemplate}) hidden->SetActive(false);
    for (const auto* effects : {&starParticles, &burstParticles})
        for (const auto& effect : *effects) effect->SetActive(false);
    showAllButton->Object().SetActive(false);
    showAllButton->OnClick.Add(this, &CometPrizes::RevealAll);
}

void CometPrizes::Init(const Prizes& prizes) {
    *ReviewFeedbackUI::GetReviewItem = false;
    for (const Record& each : prizes.goods) AddItem(each);
    AddItem(prizes.additional);
    AddItem(prizes.bonus);
    PlaceItems();
}

// Prizes without a record, a gift or an entry in the item or pet table are dropped, so Count() can
// be lower than the number drawn. Gifts of other kinds are kept, with tier N.
void CometPrizes::AddItem(const Record& record) {
    const auto gift = record ? GiftIn(*record) : std::nullopt;
    if (!gift) return;
    const ::Tier* tier = ::Tier::N;
    if (gift->Kind() == E_GIFT_TYPE::ITEM) {
        const auto* item = ItemDataManager::Instance()->GetItemData(gift->gift);
        if (!item) return;
        tier = item->Tier;
        if (item->m_bIsSoul) *ReviewFeedbackUI::GetReviewItem = true;
    } else if (gift->Kind() == E_GIFT_TYPE::PET) {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift->gift);
        if (!pet) return;
        tier = pet->Tier;
    }
    itemList.push_back({*gift, tier});
}

// The list must not be empty, because std::ranges::max needs at least one element; ShowResult
// checks Count() first. The result refers to the tier itself, not to the copy of the item that max
// returns.
const ::Tier& CometPrizes::Best() const {
    return *std::ranges::max(itemList, {}, [](const Item& item) { return item.Tier->Key; }).Tier;
}

/// Arranges the prizes in even rows around the middle of the screen.
void CometPrizes::PlaceItems() {
    constexpr float across = 16.5f, down = 19;
    const int count = static_cast<int>(itemList.size());
    const int most =
        std::max(static_cast<int>(Kit2dCamera::OfUI()->GetScreenRect(RectSize::NativeOnPortrait).width / across), 1);
    // Both divisions round up. With 11 prizes and room for 5 across, there are 3 rows of at most
    // 4, filled as 4, 4 and 3. The minimum of one row avoids a division by zero when the list is
    // empty.
    const int rows = std::max((count + most - 1) / most, 1), columns = (count + rows - 1) / rows;
    for (int i = 0; i < count; i++) {
        // The last row can be shorter and is centred by its own length: 3 prizes stand at -16.5, 0
        // and 16.5.
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        itemList[i].place = {(static_cast<float>(i % columns) - static_cast<float>(inRow - 1) / 2) * across,
                             (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * down, 0};
        itemList[i].star = Instantiate(starParticles.at(static_cast<size_t>(ColorOf(*itemList[i].Tier))), reveals);
        itemList[i].star->SetActive(false);
    }
}

// Stars.

/// The stars start one after another, in curves to alternating sides.
std::shared_ptr<Process> CometPrizes::FlyOff(Ref<SceneObject> comet) {
    constexpr float arrivingTime = 0.55f, interval = 0.09f, shootAngle = 80, shootSpeedFactor = 0.7f;
    const auto bends = std::make_shared<std::vector<Vector3>>();
    // The last star lands one interval before the end: with 11 prizes it starts at 0.9 s and lands
    // at 1.45 s, and the step ends at 1.54 s.
    const float all = arrivingTime + interval * static_cast<float>(itemList.size());
    const auto step = std::make_shared<ShowSteps::Until>([all](float time) { return time >= all; });
    step->begin = [=, this] {
        const Vector3 from = comet->LocalPosition();
        float side = Random::Value() < 0.5f ? 1.f : -1.f;
        for (const Item& item : itemList) {
            const float angle = side * Random::Value() * shootAngle / 2;
            side = -side;
            // The bend lies at 70% of the distance to the prize, turned by up to 40 degrees. It is
            // chosen once for the whole flight, since a new random angle in each frame would make
            // the star jump.
            bends->push_back(from + Quaternion::AngleAxis(angle, {0, 0, 1}) * (item.place - from) * shootSpeedFactor);
        }
    };
    step->update = [=, this](float time) {
        const Vector3 from = comet->LocalPosition();
        for (size_t i = 0; i < itemList.size(); i++) {
            const float part = Clamp01((time - interval * static_cast<float>(i)) / arrivingTime);
            if (part <= 0) continue;
            itemList[i].star->SetActive(true);
            const Vector3 bend = (*bends)[i];
            // Interpolating between two interpolations gives a quadratic Bezier curve: the star
            // leaves the comet towards the bend and is exactly at its place when part is 1.
            itemList[i].star->SetLocalPosition(Lerp(Lerp(from, bend, part), Lerp(bend, itemList[i].place, part), part));
        }
    };
    step->end = Bound(this, [this] { Arrive(); });
    return step;
}

void CometPrizes::Arrive() {
    for (const Item& item : itemList) {
        item.star->SetActive(true);
        item.star->SetLocalPosition(item.place);
    }
}

// Prizes hidden by the stars.

std::shared_ptr<Process> CometPrizes::ShowItems() {
    const auto step = std::make_shared<ShowSteps::Until>([this](float) { return showCount == itemList.size(); });
    step->begin = [this] {
        blackMask->SetActive(true);
        showAllButton->Object().SetActive(true);
        for (size_t i = 0; i < itemList.size(); i++) AddSlot(i);
    };
    return step;
}

void CometPrizes::AddSlot(size_t index) {
    Item& item = itemList[index];
    item.touch = Instantiate(touchTemplate, reveals);
    item.touch->SetLocalPosition(item.place + Vector3(0, 0, -2));
    item.touch->SetActive(true);
    item.touch->Get<Kit2dUIItem>()->OnClick.Add(this, [this, index] { Reveal(index); });
    const auto holder = SceneObject::Create("Prize", reveals);
    holder->SetLocalPosition(item.place);
    holder->SetLocalScale({1.5f, 1.5f, 1});
    item.slot = Instantiate(CommonSlotTemplate(), holder);
    item.slot->Object().SetLocalPosition({});
    holder->SetLayerOfTree(reveals->layer);
    item.slot->Init(std::optional(item.gift), CommonUtil::GetGiftDataToName(item.gift),
                    CommonSlot::OnSlot([gift = item.gift](Ref<CommonSlot>) { GachaBooks::Open(gift); }));
    const auto burst = Instantiate(burstParticles.at(static_cast<size_t>(ColorOf(*item.Tier))), &item.slot->Object());
    burst->SetLocalPosition({});
    burst->SetActive(true);
    // The burst is inside the slot, so it is hidden with it and appears when Uncover activates the
    // slot.
    item.slot->Object().SetActive(false);
}

void CometPrizes::Uncover(const Item& item) {
    item.slot->Object().SetActive(true); // the slot receives taps from now on
    item.touch->SetActive(false);
    item.star->SetActive(false);
}

void CometPrizes::Reveal(size_t index) {
    Uncover(itemList.at(index));
    if (++showCount == itemList.size()) showAllButton->Object().SetActive(false);
    OnReveal(false);
}

// Prizes uncovered earlier just get the same state again, and showCount is set rather than
// increased, so they aren't counted twice.
void CometPrizes::RevealAll() {
    for (const Item& item : itemList) Uncover(item);
    showCount = itemList.size();
    showAllButton->Object().SetActive(false);
    OnReveal(true);
}
