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

/// A job in character creation: its data, and its preview (CreateStateViewDataPreview.cpp).
class CreateStateViewData {
public:
    struct Outfit {
        int helmet = 0, upperArmor = 0, lowerArmor = 0; // costume ids
    };
    JobBaseType jobType;
    int descId;
    float atkValue, defValue, skillValue; // 0 to 1
    int skillId;
    float zoomValueX; // x position of the model during the skill preview
    Outfit costume_M = {}, costume_W = {};

    std::vector<JobBaseType> exJobList() const; // empty for an extra job
    const SkillData* skillData() const;         // null if it isn't in the tables

    static std::map<JobBaseType, CreateStateViewData>& datas();
    /// The job and gender of the visible model. Always use SetValueAndNotify, as subscribers expect every assignment.
    inline static PerRun<ReactiveProperty<std::pair<JobBaseType, GenderType>>> selectedType;
    inline static PerRun<Ref<SceneObject>> modelTrans;
    static void OnViewJobChanged();

    // The preview.

    void Init(Subscriptions& dis);
    void ClearSeq();                  // ends the entrance and the skill preview early
    void ClearModel(bool destroyObj); // false: only hides the models
    /// The visible model performs its job's skill in front of the mask.
    static void PlaySkill(Ref<Kit2dSprite> maskImg);

    using Model = std::shared_ptr<UICharacterBuildData>;
    Model ModelData(GenderType gender); // created when first needed, and hidden at first
    void ActivateCharModel(GenderType gender);
    void RotateModelCharacter(UICharacterBuildData& model);

    Model modelData_M = {}, modelData_W = {};
    Tween seq = {};
    std::optional<float> prevMousePosX = {}; // where the drag started
    Quaternion prevRotation = {};
};
