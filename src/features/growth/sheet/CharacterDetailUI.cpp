/*
 * Shows the profile of one character, the player's own or another's, in a part of a larger window.
 * Init fills the guild line first and then the character, which in turn fills the job icon, name,
 * figure, equipment and pets. Equipment and pet slots are borrowed from a shared pool and
 * remembered in two lists. Each refill hands the old slots back first, and OnDestroy returns the
 * last ones.
 */
#include "features/growth/sheet/CharacterDetailUI.h"

#include "game/Window.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/player/CharDetailData.h"
#include "game/guild/EmblemSlot.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"

COMPONENT(CharacterDetailUI);

static constexpr size_t EquipSlots = 10, PetSlots = 3; // the first equipment slot is for the weapon
static constexpr float Outline = 0.2f, TooltipDepth = -20, Gap = 0.5f;

void CharacterDetailUI::NameFields(Fields& f) {
    f("guildEmblemSlot", guildEmblemSlot);
    f("guildName", guildName);
    f("jobIcon", jobIcon);
    f("characterName", characterName);
    f("modelHolder", modelHolder);
    f("petSlotHolders", petSlotHolders);
    f("itemSlotHolders", itemSlotHolders);
}

void CharacterDetailUI::Init(const CharDetailData& characterDetail) {
    SetGuild(*characterDetail.ucd);
    SetCharacter(characterDetail.ucd);
}

void CharacterDetailUI::SetGuild(const UserCharacterData& character) {
    // An empty guild name means no guild: both objects are hidden and keep their old content.
    const bool hasGuild = !character.GuildName.empty();
    guildEmblemSlot->Object().SetActive(hasGuild);
    guildName->Object().SetActive(hasGuild);
    if (!hasGuild) return;
    guildEmblemSlot->Init(character.Emblem);
    // The text must be set before its width is measured below.
    guildName->SetText(Format("<{0}>", CustomTextMesh::StripSymbols(character.GuildName)));
    const auto moveTo = [](SceneObject& object, float x) {
        const Vector3 place = object.LocalPosition();
        object.SetLocalPosition({x, place.y, place.z});
    };
    // Each part moves aside by half the other's width plus the gap, which centres the pair on x =
    // 0 if both are drawn around their own middle. With a text 8 wide and an emblem 4 wide, the
    // emblem goes to -4.5 and the name to 2.5, so together they reach from -6.5 to 6.5.
    moveTo(guildEmblemSlot->Object(), -(guildName->GetTextMeshWidth() / 2 + Gap));
    moveTo(guildName->Object(), guildEmblemSlot->BG->GetBounds().Size().x / 2 + Gap);
}

void CharacterDetailUI::SetCharacter(std::shared_ptr<UserCharacterData> character) {
    CommonUtil::SetJobIcon(*jobIcon, character->Job());
    characterName->SetText(
        Format("LV.{0} [FFFFFFFF]{1}[/c]", character->Level(), CustomTextMesh::StripSymbols(character->FullName())));
    // The alignment comes after SetText because it depends on the finished text.
    CommonUtil::SetAlignCenterFromSpriteTMesh(jobIcon, characterName, 1);
    CharacterGenerator::CreateUICharacter(character, modelHolder, {}, Constants::uiCharBuildScale_FriendDetailPopup,
                                          Outline);
    SetItemSlot(*character);
    SetPetSlot(*character);
}

template <class Content>
void CharacterDetailUI::Fill(std::vector<Ref<CommonSlot>>& slots, Ref<SceneObject> holder, const Content& content) {
    // Whatever is taken from the pool here must end up in the list passed in, as that list is the
    // only record used to give it back.
    const auto slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
    slot->SetParent(holder);
    slot->Object().SetLocalPosition({});
    slot->Init(content, CommonSlot::OnSlot([](Ref<CommonSlot> touched) { touched->ShowToolTip(TooltipDepth); }));
    slot->m_UIView->m_equip->Object().SetActive(false);
    slots.push_back(slot);
}

void CharacterDetailUI::SetItemSlot(const UserCharacterData& character) {
    // The old slots go back before the holders are counted, so a wrong number of holders leaves
    // the sheet empty and not with the previous character's items.
    SlotPoolManager::Instance()->RemoveInstanceList(equipItemSlots);
    if (itemSlotHolders.size() != EquipSlots) return;
    // Worn positions start at 2: holder 0 shows position 2 and holder 9 shows position 11. A
    // position without an item leaves its holder empty.
    for (size_t i = 0; i < EquipSlots; i++)
        if (const auto item = character.CharItemInfo.GetUserItem(static_cast<ITEM_POS>(i + 2)))
            Fill(equipItemSlots, itemSlotHolders[i], item);
}

void CharacterDetailUI::SetPetSlot(const UserCharacterData& character) {
    SlotPoolManager::Instance()->RemoveInstanceList(petSlots);
    // The hero's own pets are read from the account data, those of others from the profile.
    const auto& pets = IsOwnCharacter(character.CID)
                           ? AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList()
                           : character.UserPetList;
    // The shortest of the three limits wins: five pets and two holders fill two slots. A null pet
    // leaves a gap, and later pets don't move up.
    for (size_t i = 0; i < std::min({PetSlots, pets.size(), petSlotHolders.size()}); i++)
        if (pets[i]) Fill(petSlots, petSlotHolders[i], pets[i]);
}

void CharacterDetailUI::OnDestroy() {
    const auto pool = SlotPoolManager::Instance();
    // The pool may already be gone when this component is destroyed. Then there is nothing to give
    // the slots back to.
    if (!pool) return;
    pool->RemoveInstanceList(equipItemSlots);
    pool->RemoveInstanceList(petSlots);
}
