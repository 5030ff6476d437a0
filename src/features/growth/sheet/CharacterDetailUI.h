#pragma once
#include "engine/SceneObject.h"

class CommonSlot;
class CustomTextMesh;
class EmblemSlot;
class Kit2dSprite;
class UserCharacterData;
struct CharDetailData;

/// A summary of any character: guild, job, level, name, figure and equipment. It is a part of a window, which passes in
/// the character's profile.
class CharacterDetailUI : public Component {
public:
    void Init(const CharDetailData& characterDetail);
    void SetGuild(const UserCharacterData& character);
    void SetCharacter(std::shared_ptr<UserCharacterData> character);
    void SetItemSlot(const UserCharacterData& character); // shows nothing unless there are exactly ten slot holders
    void SetPetSlot(const UserCharacterData& character);

    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    template <class Content>
    void Fill(std::vector<Ref<CommonSlot>>& slots, Ref<SceneObject> holder, const Content& content);

    Ref<EmblemSlot> guildEmblemSlot;
    Ref<CustomTextMesh> guildName, characterName;
    Ref<Kit2dSprite> jobIcon;
    Ref<SceneObject> modelHolder;
    std::vector<Ref<SceneObject>> petSlotHolders, itemSlotHolders;
    std::vector<Ref<CommonSlot>> equipItemSlots, petSlots;
};
