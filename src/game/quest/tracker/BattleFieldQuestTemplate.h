#pragma once
#include "engine/Component.h"
#include "game/quest/tracker/QuestTrackerSetting.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <functional>
#include <memory>

class BoxCollider;
class CommonButton;
class CommonTextLayout;
class CustomTextMesh;
class DCharQuest;
class Kit2dSlicedSprite;
class Kit2dSprite;

enum class E_QUEST_TEMPLATE_STYLE : int { NORMAL = 0, LEVEL_LIMITATION = 1 };

/// A quest in the tracker. Its position is its upper edge, and its height depends on the number of lines.
class BattleFieldQuestTemplate : public Component, public ISlot {
public:
    /// `onClick` receives the quest's id.
    void Init(std::shared_ptr<DCharQuest> quest, const QuestTrackerSetting& setting, std::function<void(int)> onClick);

    std::shared_ptr<DCharQuest> m_Data;
    int QuestID() const;
    E_QUEST_TEMPLATE_STYLE m_eStyle = E_QUEST_TEMPLATE_STYLE::NORMAL;
    float curHeight = 0;
    Ref<CommonButton> m_btnMain;
    Ref<CommonTextLayout> m_textBlind; // tells which level the hero needs for the quest
    Ref<SceneObject> continueButtonStartPos;

    void SetCondition(); // updates the conditions, and whether the hero's level is high enough
    bool Refresh();      // returns true if the slot's height has changed

    bool IsThisAutoPlayingQuest() const { return isThisAutoPlayingQuest; }
    void SetAutoView(bool active);
    /// Shows or hides an arrow and a blinking highlight next to the slot.
    void SetActivationOfArrowEffect(bool on, QuestHLType type = QuestHLType::Normal);

    /// Returns true if a condition was met since the last call, while auto play was working on it. If so, also sets the
    /// flag continuingRequired.
    bool CheckIfContinuingAutoRequired();
    bool isContinuingRequired() const { return continuingRequired; }
    void SetContinuingRequiredFlag(bool value);

    void NameFields(Fields& f) override;

private:
    struct HighlightingParticle {
        Ref<SceneObject> root, square, particleLight;
        Vector3 squareParticleScale, particleLightScale; // the scales for a slot of the standard height
        void Init();
        void Show(bool on) const;
        void SetSize(float height) const;
        void NameFields(Fields& f);
    };

    void UpdateCondition();
    void SetConditionCount(int number);
    void UpdateDimension();
    float WantedHeight() const;
    void SetBGDimensions();
    void SelectArrowIcon(QuestHLType type);
    Routine ParticleHLProc();

    Ref<CustomTextMesh> title;
    std::vector<Ref<CustomTextMesh>> condition, conditionCount; // a quest has up to two conditions
    // the first background is for auto play, the second for all other times
    std::vector<Ref<Kit2dSlicedSprite>> bg;
    std::vector<Ref<SceneObject>> m_trStyle;
    Ref<SceneObject> completeIcon, arrow, continueRequiredMark, autoQuestEffect;
    Ref<BoxCollider> coll;
    Ref<Kit2dSprite> arrowImage;
    HighlightingParticle highlightingParticle;

    QuestTrackerSetting setting;
    bool curCondition1Value = false, curCondition2Value = false;
    bool continuingRequired = false, isThisAutoPlayingQuest = false;
    Routine particleHLProc;
};
