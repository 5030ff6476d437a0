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

/// From level 40, lets the hero advance to one of two jobs. The player can preview each job's skill first.
class JobAdvancePopupUI : public OrvaneUIPopup {
public:
    static constexpr int NoJob = -1;
    enum Figure { Male, Female, Figures };

    Ref<CommonButton> closeButton;
    std::vector<Ref<JobAdvanceSelect>> jobAdvanceSelect;
    Ref<SceneObject> select, jobAdvancePreview; // the popup's two screens
    Ref<CommonButton> maleButton, femaleButton;
    Ref<SceneObject> maleModelHodler, femaleModelHodler;

    bool waitingJobAdvanceRequest = false; // true from the moment the confirmation popup opens
    bool isPreview = false;
    bool isPlaying = false;       // while the figure demonstrates a skill, the buttons do nothing
    int advanceListIndex = NoJob; // the last job previewed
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
    const SkillData* PreviewSkill() const; // the first active skill on page 1; null if none
    void ShowEffects(const SkillData& skill, Figure figure);
    Routine EndSkill(float seconds, Model model);
    void HideEffects();
    void RequestJobAdvance(JobBaseType job);

    std::array<Model, Figures> characterAssemblyData;
    std::map<std::string, Ref<EffectPlayer>> effectPlayerList;
    RequestGuard guard;
};
