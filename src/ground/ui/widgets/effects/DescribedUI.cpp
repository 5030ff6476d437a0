/*
 * Builds, fills and places two tooltips, one for a reward and one with a single text, which can
 * also show a copy of itself as a popup. CreateUIResource must have loaded a view before something
 * is shown. Showing sets the texts first, then measures them and fits the background, and moves
 * the view last, because its size decides how far it must shift to stay visible. The handlers
 * attached on waking close an open tooltip again.
 */
#include "ground/ui/widgets/effects/DescribedUI.h"

#include "engine/Layers.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/GiftNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

static constexpr int FoundInText = 262657;

Rect Tooltips::VisibleArea() {
    const auto camera = Kit2dCamera::OfUI();
    const Rect area = camera->UISafeAreaExtents();
    // The extents are relative to the camera, so its position is added to get world space.
    const Vector2 middle = camera->Object().Position().XY();
    return {middle.x + area.x, middle.y + area.y, area.width, area.height};
}

/// If the template is missing, logs an error and returns null.
static Ref<SceneObject> MakeView(const std::string& name, bool isBundle, SceneObject& parent) {
    const auto bundles = BundlePatchManager::Instance();
    const Ref<SceneObject> loaded = isBundle
                                        ? bundles->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, name)
                                        : bundles->LocalResourcesLoad<SceneObject>("Prefabs/OrvaneUI/MainUI/" + name);
    if (!loaded) Debugs::LogErrorFormat("no template {0} (isBundle: {1})", name, isBundle);
    parent.layer = Layers::ByName("UI"); // the copy gets the same layer
    return Instantiate(loaded, &parent);
}

/// How far a box with its upper left corner at `pos` must move to be completely visible.
static Vector3 ShiftIntoView(Vector3 pos, Vector2 size) {
    const Rect area = Tooltips::VisibleArea();
    // A box that fits gets 0. If the right edge of the area is at 10, a box at x 8 with width 5
    // moves by -3. If the lower edge is at -6, a box at y -4 with height 5 moves up by 3.
    return {std::min(0.f, area.x + area.width - pos.x - size.x), std::max(0.f, area.y - pos.y + size.y), 0};
}

/// Sets the size of the view's background, and returns the size at which it appears.
static Vector2 FitBack(SceneObject& view, Vector2 size) {
    // The sprite is measured in pixels, but the callers calculate in world units.
    view.GetInChildren<Kit2dSlicedSprite>()->SetDimensions(size * PixelsPerUnit);
    const auto growth = view.Get<GrowsUpright>();
    growth->Grow();
    // Includes the scale, as the shift into view must count the size that is really seen.
    return size * growth->Scale();
}

static std::string GetDropMapNames(std::span<const int> dropList) {
    std::string names;
    for (const int place : dropList) {
        if (place <= 0) continue;
        // A special text takes precedence over the map's name. A place with neither is left out.
        std::string name = CommonUtil::GetSpecialDropMapText(place);
        if (name.empty()) name = CommonUtil::MapNameOf(place);
        if (!name.empty()) names += (names.empty() ? "" : "\n") + name;
    }
    // An empty list ends here too, so the player still gets an answer.
    return names.empty() ? cText::GetText(ThingTexts::NoKnownPlace) : names;
}

static std::string PlacesOf(const GiftData& gift) {
    std::span<const int> dropList;
    // An item or pet without data keeps the empty list and gets the text for no known place. Other
    // kinds of gift get no text at all.
    if (gift.Kind() == E_GIFT_TYPE::ITEM) {
        if (const auto* item = ItemDataManager::Instance()->GetItemData(gift.gift)) dropList = item->m_DropMapIndex;
    } else if (gift.Kind() == E_GIFT_TYPE::PET) {
        if (const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift.gift)) dropList = pet->m_nDropMapList;
    } else return "";
    return FilledText(FoundInText, {{"{map_name}", GetDropMapNames(dropList)}});
}

/// Closes a tooltip at the next touch, and also when a window opens or closes without a touch.
template <class Tooltip>
static void CloseByItself(Tooltip* tooltip) {
    // Accepts whatever arguments a signal passes, so one handler serves both.
    const auto hide = [tooltip](auto...) {
        if (tooltip->IsOn()) tooltip->Hide();
    };
    Kit2dUIManager::Instance()->OnTouchBegan.Add(tooltip, hide);
    OrvaneUIManager::Instance()->OnAfterChangeUI.Add(tooltip, hide);
}

void DescribedUI::OnWake() { CloseByItself(this); }

void DescribedUI::CreateUIResource(bool isBundle) {
    const auto view = MakeView("BattleFieldDescribedUIView", isBundle, Object());
    if (!view) return;
    // The old view goes only once the new one exists, so a failed load leaves the tooltip usable.
    DestroyUIResouce();
    descGO = view;
    descName = view->Find("name")->Get<CustomTextMesh>();
    descText = view->Find("text")->Get<CustomTextMesh>();
    descGet = view->Find("get")->Get<CustomTextMesh>();
    Hide();
}

void DescribedUI::ShowDescribed(const GiftType* giftType, int id, int count, Vector3 pos, bool showObtainablePlace) {
    ShowDescribed(GiftData(giftType->Kind(), id, count), pos, showObtainablePlace);
}

void DescribedUI::ShowDescribed(const GiftData& giftData, Vector3 pos, bool showObtainablePlace) {
    const bool isItem = giftData.Kind() == E_GIFT_TYPE::ITEM;
    const auto* item = isItem ? ItemDataManager::Instance()->GetItemData(giftData.gift) : nullptr;
    isON = true;
    descGO->SetActive(true);
    descName->SetText(CommonUtil::GetGiftDataToNameAndCount(giftData));
    descText->SetText(item ? item->m_strDescription : "");
    descGet->SetText(showObtainablePlace ? PlacesOf(giftData) : "");

    const bool described = !descText->Text().empty();
    Vector3 row = descGet->Object().LocalPosition();
    // The places start 1 below the description, or take its position if it is empty. With a
    // description at y -3 that is 4 high, they start at -8.
    row.y = descText->Object().LocalPosition().y - (described ? descText->GetTextMeshHeight() + 1 : 0);
    descGet->Object().SetLocalPosition(row);

    const auto lowest = showObtainablePlace ? descGet : described ? descText : descName;
    // Local y is negative below the top of the view, so subtracting it adds the distance. A lowest
    // text at -8 with height 2 gives a height of 12, including the margin of 2.
    const Vector2 size{std::max({descName->GetTextWidth(), descText->GetTextWidth(), descGet->GetTextWidth()}) + 4,
                       lowest->GetTextMeshHeight() - lowest->Object().LocalPosition().y + 2};
    descGO->SetPosition(pos + Vector3{-2, 0, -5} + ShiftIntoView(pos, FitBack(*descGO, size)));
}

void DescribedUI::Hide() {
    isON = false;
    if (descGO) descGO->SetActive(false);
}

void SimpleDescribedUI::OnWake() { CloseByItself(this); }

void SimpleDescribedUI::CreateUIResource(bool isBundle) {
    const auto view = MakeView("BattleFieldSimpleDescribedUIView", isBundle, Object());
    if (!view) return;
    DestroyUIResouce();
    descGO = view;
    // Hide isn't called here, as it would also run a waiting OnHide.
    isON = false;
    descGO->SetActive(false);
}

void SimpleDescribedUI::DestroyUIResouce() {
    DestroyNow(descGO);
    DestroyNow(m_objEventDiscribe); // otherwise it would stay open forever
}

/// Shows the view around this text and returns its size.
static Vector2 Fill(SceneObject& view, const std::string& contents) {
    view.SetActive(true);
    const auto text = view.GetInChildren<CustomTextMesh>();
    text->SetText(contents);
    return FitBack(view, {text->GetTextMeshWidth() + 3, text->GetTextMeshHeight() + 3});
}

void SimpleDescribedUI::Show(const std::string& contents, Vector3 pos, ShowingAnchor, bool enableOutline,
                             std::function<void()> AfterHide) {
    descGO->GetInChildren<CustomTextMesh>(true)->SetEnableOutline(enableOutline);
    // If the tooltip is already open, this replaces the waiting handler without calling it.
    OnHide = std::move(AfterHide);
    isON = true;
    descGO->SetPosition(pos + Vector3{0, 0, -10} + ShiftIntoView(pos, Fill(*descGO, contents)));
}

void SimpleDescribedUI::Hide() {
    isON = false;
    if (descGO) descGO->SetActive(false);
    // OnHide is emptied before the call, so a handler set by a new Show is kept and none runs
    // twice.
    if (const auto after = std::exchange(OnHide, nullptr)) after(); // the handler may open the next tooltip
}

Ref<SceneObject> SimpleDescribedUI::Show_EventPopup(const std::string& contents, Vector3 pos,
                                                    ShowingAnchor showingAnchor) {
    // The popup is copied from the view on first use and then reused until the view is destroyed.
    if (!m_objEventDiscribe) m_objEventDiscribe = Instantiate(descGO);
    const Vector2 size = Fill(*m_objEventDiscribe, contents);
    isON = true;
    // The anchors are numbered row by row, so the remainder by 3 is the column and the quotient is
    // the row. Values outside the enum count as UpperLeft.
    const int anchor = showingAnchor <= ShowingAnchor::LowerRight ? std::max(0, static_cast<int>(showingAnchor)) : 0;
    // LowerCenter is 7, so column 1 and row 2: the popup moves left by half its width and up by
    // its full height, which puts the middle of its lower edge at `pos`.
    m_objEventDiscribe->SetPosition(pos + Vector3{-size.x * (anchor % 3) / 2, size.y * (anchor / 3) / 2, -3});
    return m_objEventDiscribe;
}

void SimpleDescribedUI::Hide_EventPopup() {
    if (m_objEventDiscribe) m_objEventDiscribe->SetActive(false);
}
