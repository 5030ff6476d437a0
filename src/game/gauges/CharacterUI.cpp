#include "game/gauges/CharacterUI.h"

#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/draw/Font.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "game/gauges/FieldNpcUI.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/display/FieldMonsterUI.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CharacterUI);

namespace {

constexpr float depthStep = -0.005f; // keeps plates that overlap from flickering
PerRun<std::map<Faction, std::vector<Ref<SceneObject>>>> statusBarLists;

std::vector<Ref<SceneObject>>& StatusBarList(Faction faction) {
    auto& list = (*statusBarLists)[faction];
    std::erase_if(list, [](const auto& holder) { return !holder; });
    return list;
}

float DepthAmong(Faction faction) { return depthStep * static_cast<float>(StatusBarList(faction).size()); }

Ref<SceneObject> MakePlate(const char* name, Ref<SceneObject> holder, float depth = 0) {
    const auto made = Instantiate(
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, name), holder);
    if (!made) return nullptr;
    made->SetLocalPosition({0, 0, depth});
    made->SetActive(true);
    return made;
}

template <class Plate>
Ref<Plate> MakePlate(const char* name, Ref<SceneObject> holder, float depth = 0) {
    const auto made = MakePlate(name, holder, depth);
    return made ? made->Get<Plate>() : nullptr;
}

/// Close-ups in windows leave these out.
void MarkAsOfOthers(Component& plate) { plate.Object().SetLayerOfTree(Layers::ByName("NOT_IN_CLOSE_UPS")); }

} // namespace

Ref<SceneObject> CharacterUI::Holder(Ref<SceneObject>& holder) {
    if (!holder) {
        holder = SceneObject::Create(&holder == &uiholder ? "uiholder" : "pvpUIHolder", &Object());
        holder->layer = Object().layer;
    }
    return holder;
}

void CharacterUI::Enlist(Faction faction) {
    characterFaction = faction;
    if (faction != Faction::Player) StatusBarList(faction).push_back(&Object());
}

Ref<SceneObject> CharacterUI::Init(const Ref<PlayerCharacterInit>& playerInit) {
    if (playerFieldUI) return &playerFieldUI->Object();
    const Faction faction = playerInit->CharacterState().faction;
    if (faction != Faction::Player && faction != Faction::OtherPlayer) {
        Debugs::LogError("Unknown Character type.");
        return nullptr;
    }
    playerFieldUI = MakePlate<FieldPlayerUI>(Constants::playerFieldUIResPath, Holder(uiholder));
    if (!playerFieldUI) return nullptr;
    if (faction == Faction::OtherPlayer) MarkAsOfOthers(*playerFieldUI);
    Enlist(faction);
    playerFieldUI->Init(playerInit);
    return &playerFieldUI->Object();
}

void CharacterUI::Init(const Ref<MonsterAI>& monAI) {
    if (!monsterFieldUI) {
        monsterFieldUI =
            MakePlate<FieldMonsterUI>(Constants::monsterFieldUIResPath, uiholder, DepthAmong(Faction::Monster) - 1);
        if (!monsterFieldUI) return;
        MarkAsOfOthers(*monsterFieldUI);
        Enlist(Faction::Monster);
    }
    monsterFieldUI->Init(monAI->monsterDatas.monsterData(), monAI->monsterHealth);
}

void CharacterUI::Init(const std::string& npcNameString, eNPCEventType npcType, Faction faction,
                       const std::optional<std::string>& spriteNameToForce) {
    if (faction != Faction::NPC) return Debugs::LogError("Unknown Character type.");
    if (!npcFieldUI) {
        npcFieldUI = MakePlate<FieldNpcUI>(Constants::npcFieldUIResPath, Holder(uiholder));
        if (!npcFieldUI) return;
        MarkAsOfOthers(*npcFieldUI);
        Enlist(faction);
    }
    npcFieldUI->Init(npcNameString, npcType, spriteNameToForce);
}

void CharacterUI::SetState(bool state) { Holder(uiholder)->SetActive(state); }

Ref<SceneObject> CharacterUI::TogglePVPUI() {
    if (!pvpPlayerUI)
        pvpPlayerUI = MakePlate(Constants::pvpFieldUIResPath, Holder(pvpUIHolder), DepthAmong(Faction::OtherPlayer));
    if (!pvpPlayerUI) return nullptr;
    SetState(false);
    pvpUIHolder->SetActive(true);
    return pvpPlayerUI;
}

void CharacterUI::TurnOffPVPUI() {
    SetState(true);
    Holder(pvpUIHolder)->SetActive(false);
}

void CharacterUI::HandleOnStartGame() {
    if (playerFieldUI) playerFieldUI->RepaintForPVP();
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
