#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

class CharacterBattlePower;
class MyUIBlendingModel;
class PaperLine;

/// Shows for two seconds how the own battle power has changed, once no result or upgrade is on the screen.
class BattlePowerMsgbar : public Component, public IBFUI {
public:
    void Init();
    /// While it is locked changes are held back; the last UnLock shows their sum.
    void Lock() { lockCnt++; }
    void UnLock();
    bool IsLocked() const { return lockCnt > 0; }
    void Show(float fTime); // the line as it is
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
    int m_nLastVar = 0, curSavedBP = 0; // the change while it shows, and the value before it
    int lockCnt = 0, heldChange = 0;
};
