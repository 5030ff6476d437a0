#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

class CharacterBattlePower;
class MyUIBlendingModel;
class PaperLine;

/// Shows for two seconds how the hero's battle power has changed, after any result or upgrade window has closed.
class BattlePowerMsgbar : public Component, public IBFUI {
public:
    void Init();
    /// Changes are held back while the bar is locked; the last UnLock shows their sum.
    void Lock() { lockCnt++; }
    void UnLock();
    bool IsLocked() const { return lockCnt > 0; }
    void Show(float fTime); // shows the current text for some seconds
    void Hide();

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;

private:
    void BindCharacterDependency();
    void UpdateBattlePower(const CharacterBattlePower& battlePower, bool bShow);
    void ChangeBattlePower();
    Routine ShowBattlePower();
    void RollTo(int power);
    void SetBattlePower(float fBattlePower);

    Ref<PaperLine> m_Line;
    Ref<MyUIBlendingModel> m_Fader;
    int m_nLastVar = 0, curSavedBP = 0; // the change being shown, and the value before it
    int lockCnt = 0, heldChange = 0;
};
