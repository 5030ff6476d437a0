#include "game/character/player/CharacterUI.h"

#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/draw/Font.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CharacterUI);

namespace {

constexpr float depthStep = -0.005f; // small differences in depth keep overlapping plates from flickering
PerRun<std::map<Faction, std::vector<Ref<SceneObject>>>> statusBarLists;

std::vector<Ref<SceneObject>>& StatusBarList(Faction faction) {
    auto& list = (*statusBarLists)[faction];
    std::erase_if(list, [](const auto& holder) { return !holder; });
    return list;
}

float DepthAmong(Faction faction) { return depthStep * static_cast<float>(StatusBarList(faction).size()); }

Ref<SceneObject> FromTemplate(const char* name, Ref<SceneObject> holder, float depth) {
    const auto made = Instantiate(
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, name), holder);
    if (!made) return nullptr;
    made->SetLocalPosition({0, 0, depth});
    made->SetActive(true);
    return made;
}

} // namespace

Ref<SceneObject> CharacterUI::Holder(Ref<SceneObject>& holder) {
    if (!holder) {
        holder = SceneObject::Create(&holder == &uiholder ? "uiholder" : "pvpUIHolder", &Object());
        holder->layer = Object().layer;
    }
    return holder;
}

Ref<SceneObject> CharacterUI::MakePlate(const char* name, Faction faction) {
    const float depth = faction == Faction::Monster ? DepthAmong(faction) + depthStep - 1 : 0;
    const auto plate = FromTemplate(name, Holder(uiholder), depth);
    if (!plate) return nullptr;
    characterFaction = faction;
    if (faction == Faction::Player) return plate;
    plate->SetLayerOfTree(Layers::ByName("NOT_IN_CLOSE_UPS"));
    StatusBarList(faction).push_back(&Object());
    return plate;
}

void CharacterUI::SetState(bool state) { Holder(uiholder)->SetActive(state); }

Ref<SceneObject> CharacterUI::TogglePVPUI() {
    if (!pvpPlayerUI)
        pvpPlayerUI = FromTemplate(Constants::pvpFieldUIResPath, Holder(pvpUIHolder), DepthAmong(Faction::OtherPlayer));
    if (!pvpPlayerUI) return nullptr;
    SetState(false);
    pvpUIHolder->SetActive(true);
    return pvpPlayerUI;
}

void CharacterUI::TurnOffPVPUI() {
    SetState(true);
    Holder(pvpUIHolder)->SetActive(false);
}

void CharacterUI::Toggle(Faction faction, bool visible) {
    for (const auto& holder : std::vector(StatusBarList(faction))) holder->SetActive(visible);
}

Ref<CustomTextMesh> CharacterUI::CreateTextMesh(std::string_view fontResPath) {
    const auto text = SceneObject::Create("Text", Holder(uiholder))->Add<CustomTextMesh>();
    text->SetFontType(Resources::Load<Font>(fontResPath));
    text->SetTextanchor(TextAnchor::MiddleCenter);
    text->SetTextalignment(TextAlignment::Center);
    text->SetSize(0.05f);
    text->SetFontSize(32);
    return text;
}

Color CharacterUI::GetMonsterNameColor(AttributeType atr) {
    switch (atr) {
    case AttributeType::WATER: return {0, 0, 1, 1};
    case AttributeType::FIRE: return {1, 0, 0, 1};
    case AttributeType::WIND: return {0, 1, 0, 1};
    case AttributeType::EARTH: return {0.5f, 0.25f, 0, 1};
    case AttributeType::DARK: return {0, 0, 0, 1};
    default: return {1, 1, 1, 1};
    }
}
