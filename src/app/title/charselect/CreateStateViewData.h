#pragma once
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/Tween.h"
#include "ground/core/ValueSets.h"

#include <map>
#include <optional>

class Kit2dSprite;
class UICharacterBuildData;
struct SkillData;

/// A job as character creation shows it: its row of the table, and its preview (CreateStateViewDataPreview.cpp).
class CreateStateViewData {
public:
    struct Outfit {
        int helmet = 0, upperArmor = 0, lowerArmor = 0; // costume ids
    };
    JobBaseType jobType;
    int descId;
    float atkValue, defValue, skillValue; // 0 to 1
    int skillId;
    float zoomValueX; // where the model stands during the skill show
    Outfit costume_M = {}, costume_W = {};

    std::vector<JobBaseType> exJobList() const; // none for an extra job
    const SkillData* skillData() const;         // null where the tables lack it

    static std::map<JobBaseType, CreateStateViewData>& datas();
    /// Whose model shows. It notifies on every assignment: set it with SetValueAndNotify.
    inline static PerRun<ReactiveProperty<std::pair<JobBaseType, GenderType>>> selectedType;
    inline static PerRun<Ref<SceneObject>> modelTrans;
    static void OnViewJobChanged();

    // The preview.

    void Init(Subscriptions& dis);
    void ClearSeq();                  // cuts its coming on and the skill show short
    void ClearModel(bool destroyObj); // else they are only hidden
    /// The model that shows performs its job's skill, before the mask.
    static void PlaySkill(Ref<Kit2dSprite> maskImg);

    using Model = std::shared_ptr<UICharacterBuildData>;
    Model ModelData(GenderType gender); // built on first need, hidden
    void ActivateCharModel(GenderType gender);
    void RotateModelCharacter(UICharacterBuildData& model);

    Model modelData_M = {}, modelData_W = {};
    Tween seq = {};
    std::optional<float> prevMousePosX = {}; // where the drag began
    Quaternion prevRotation = {};
};
