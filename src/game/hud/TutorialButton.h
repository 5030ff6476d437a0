#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

class BoxCollider;
class Kit2dSprite;
class Kit2dUIItem;

/// Tags that tutorials use to find a button.
NAMED_ENUM(TutorialTag, int,
    Auto, CloseButton, EnchantButton, EquipButton, Gacha, GachaPetDrawButton, ItemInventory, LvUpPetButton,
    MenuExpansion, MyCharacter, PetInventory, Quest, QuestAuto, Skill1, TabButton, Housing, HousingExit, Friend,
    Achieve, PetBook, Dungeon, BeautyShop, PVP, Guild, Party, Characteristic, DailyQuest, HotTime, QuestContinue,
    SkillTree, SkillBatch, DailyMisson, MenuButton, ShopMenu,
)

/// Marks a button that a tutorial can point at.
class TutorialButton : public Component {
public:
    TutorialTag TutoTag{};
    Ref<Kit2dUIItem> UiItem;
    Ref<BoxCollider> BtnCollider;
    Ref<SceneObject> IconImageGO;
    Ref<Kit2dSprite> IconImage; // may be null

    void Init(TutorialTag tag, Ref<Kit2dUIItem> item, Ref<BoxCollider> box, Ref<SceneObject> iconObject,
              Ref<Kit2dSprite> icon);
    /// Returns the first button with that tag in an object and its children, visible or not.
    static Ref<TutorialButton> Find(const SceneObject& top, TutorialTag tag);
    void NameFields(Fields& f) override;
};
