#pragma once
#include "engine/DataAsset.h"

/// A row: member, getter, initial value, and what the switch enables.
#define CONTENTS_SWITCHES(ROW)                                                                                    \
    ROW(openWedding, OpenWedding, false)                           /* marriage */                                 \
    ROW(openCostumeCompose, OpenCostumeCompose, false)             /* composing costumes in the bag */            \
    ROW(openHealthSystem, OpenHealthSystem, false)                 /* the health page of the character window */  \
    ROW(openPetFurnitureExchange, OpenPetFurnitureExchange, false) /* pets and furniture on the player market */  \
    ROW(isIgnoreGuide, IsIgnoreGuide, false)                       /* not used */                                 \
    ROW(openAdMob, OpenAdMob, false)                               /* rewarded advertising */                     \
    ROW(hideNameInTutorial, HideNameInTutorial, false)             /* no character names during the tutorial */   \
    ROW(openBlutooth, OpenBlutooth, false)                         /* nearby players */                           \
    ROW(openCostumeBook, OpenCostumeBook, false)                   /* the costume book */                         \
    ROW(openSetOption, OpenSetOption, false)                       /* the set-option tab of item details */       \
    ROW(openPrologueTutorial, OpenPrologueTutorial, true)          /* the offline prologue of a new character */  \
    ROW(openPetCombo, OpenPetCombo, true)                          /* the combination tab of pet details */       \
    ROW(openPetSet, OpenPetSet, true)                              /* the set tab of pet details */               \
    ROW(blockZeroDurGrinding, BlockZeroDurGrinding, false)         /* items without durability can't be ground */ \
    ROW(activatePortraitMode, ActivatePortraitMode, false)         /* the portrait layout of the field */         \
    ROW(activateMegaphone, ActivateMegaphone, false)               /* the megaphone tab of the chat */            \
    ROW(ignoreNameSelect, IgnoreNameSelect, false)                 /* character creation skips the name */        \
    ROW(useTutorialProgressBar, UseTutorialProgressBar, false)     /* the tutorial shows its progress */          \
    ROW(useChannelChange, UseChannelChange, false)                 /* changing channels in the settings */        \
    ROW(activateControlGuide, ActivateControlGuide, false)         /* the guide to the controls */                \
    ROW(activateInfiniteTower, ActivateInfiniteTower, true)        /* the infinite tower */                       \
    ROW(multiDungeonDetailInfo, MultiDungeonDetailInfo, true)      /* details in the list of party dungeons */

/// Switches that enable or hide whole features.
class ContentsActivationSetting : public DataAsset {
public:
    void NameFields(Fields& f) override;

#define SWITCH(field, Property, value) \
    bool Property() const { return field; }
    CONTENTS_SWITCHES(SWITCH)
#undef SWITCH

private:
#define SWITCH(field, Property, value) bool field = value;
    CONTENTS_SWITCHES(SWITCH)
#undef SWITCH
};
