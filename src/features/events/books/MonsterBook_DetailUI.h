#pragma once
#include "engine/SceneObject.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/net/RequestGuard.h"

class CustomTextMesh;
class Turntable;
struct MonsterBookData;

/// Details of a monster: its bonus, and the two ways to register it in the book: with cards and some luck, or for
/// diamonds.
class MonsterBook_DetailUI : public Component {
public:
    struct Setting : UISetting<UISettingType::MonsterBook> {
        bool showPremiums = true; // registering for diamonds
        void NameFields(Fields& f) { f("showPremiums", showPremiums); }
    };

    void Open(const MonsterBookData& entry);
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void CreateMonsterModel();
    void SetDisplay();
    void Refresh(); // also updates the list
    void RegisterWithCards();
    void RegisterWithDia();
    void SendRegistMonsterBookReq(int price, std::vector<int64_t> cards, int count);
    void Reload();
    void ShowGuide();
    void Hide();

    const MonsterBookData* bookData = nullptr;
    RequestGuard guard;
    Ref<Turntable> modelSlider;
    Ref<SceneObject> monsterModelGO, monsterModelHolder, arrowGo, maxGO;
    std::vector<Ref<SceneObject>> cashObjs;
    Ref<CustomTextMesh> MonsterNameTMesh, RegistCountTMesh, NeedItemNameTMesh, m_textMapName, BeforeTMesh, AfterTMesh,
        forceRegistPriceTMesh, textRegistNormalPrice, ownDiaTMesh, ownCardTMesh;
};
