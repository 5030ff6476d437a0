#pragma once
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class EffectPlayer;
class Kit2dSprite;
class UICharacterBuildData;
struct SkillData;

/// One of the jobs to choose from.
class JobAdvanceSelect : public Component {
public:
    Ref<CustomTextMesh> nameTMesh, descTMesh, weaponTMesh;
    Ref<Kit2dSprite> image;
    Ref<CommonButton> advanceButton, previewButton;

    void Show(JobBaseType job);
    void NameFields(Fields& f) override;
};

/// From level 40 on a character takes one of the two jobs that its own leads to. Each can be seen at work before.
class JobAdvancePopupUI : public OrvaneUIPopup {
public:
    static constexpr int NoJob = -1;
    enum Figure { Male, Female, Figures };

    Ref<CommonButton> closeButton;
    std::vector<Ref<JobAdvanceSelect>> jobAdvanceSelect;
    Ref<SceneObject> select, jobAdvancePreview; // the two screens
    Ref<CommonButton> maleButton, femaleButton;
    Ref<SceneObject> maleModelHodler, femaleModelHodler;

    bool waitingJobAdvanceRequest = false; // from the first question on
    bool isPreview = false;
    bool isPlaying = false;       // a figure shows a skill; until it is done the popup stays as it is
    int advanceListIndex = NoJob; // the job that was previewed last
    std::vector<JobBaseType> advanceList;

    void SetDisplay();
    void OnAdvanceButton(int choice);
    void OnPreviewButton(int choice);
    void OnCloseButton();
    void PlaySkill(Figure figure);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnDestroy() override;

private:
    using Model = std::shared_ptr<UICharacterBuildData>;
    void InitModel(Figure figure, JobBaseType job);
    void ModelRemove();
    const SkillData* PreviewSkill() const; // null if the job has none that can be shown
    void ShowEffects(const SkillData& skill, Figure figure);
    Routine EndSkill(float seconds, Model model);
    void HideEffects();
    void RequestJobAdvance(JobBaseType job);

    std::array<Model, Figures> characterAssemblyData;
    std::map<std::string, Ref<EffectPlayer>> effectPlayerList;
    RequestGuard guard;
};
