#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/npc/talk/TalkUIButton.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/data/tables/npcs/NpcTalkData.h"

#include <any>
#include <array>
#include <optional>

class Texture;

/// Events of a talk. Their data is the button's id for OnButtonClicked, and the line for OnTalkAnimEnd.
enum class TalkUIEvent : int {
    OnClickSkip = 0, OnButtonClicked = 1, OnTalkAnimEnd = 2, OnTouchBG = 3, OnClickExtraBtn = 4,
};

/// Captions of the answer buttons that every talk window has.
namespace TalkTexts {
inline constexpr int Quests = 260106, Talk = 262153;
}

/// Plays the lines of a talk, with answer buttons below them.
class ITalkUI : public Component {
public:
    struct Setting : UISetting<UISettingType::TalkUI> {
        bool showTalkerOnSide = true; // if true, the talkers are on the left and right, instead of in a row
        int talkerCount = 3;
        bool showPlayer = true, allowEntirelySkip = false;
        float landscapeUICharSize = 0.1f, protraitUICharSize = 0.2f;
        void NameFields(Fields& f);
    };

    bool IsTalking = false; // true until the whole line is visible

    virtual void Init() = 0; // does nothing if called again
    void AddEventListener(auto owner, auto method) { events.Add(owner, method); }
    void RemoveEventListener(auto* owner, auto method) { events.Remove(owner, method); }
    virtual void SetConversation(std::vector<NpcTalkData> talkDataList, int baseTapVoice) = 0; // doesn't start playing
    virtual bool MoveNext() = 0; // plays the next line; returns whether there are more
    virtual void Skip() = 0;     // jumps to the end of the last line
    virtual void FinishTalkAnim() = 0;
    virtual void SetActiveSkip(bool value) = 0;
    virtual int AddButton() = 0; // creates a hidden button and returns its id, from 0
    virtual void RemoveAllButtons() = 0;
    virtual void SetButtonStyle(int buttonID, const std::string& label, TalkUIButtonStyle style, int data1,
                                int data2) = 0;
    virtual void SetActiveButton(int buttonID, bool value) = 0;
    virtual void Close() = 0; // stops sounds and effects that would continue

    static const Setting* GetUISetting(); // null if the talk settings are missing
    static std::string GetName(const NpcTalkData& talkData);
    /// The textures of a portrait: its colours and its alpha. Empty if either is missing.
    static std::optional<std::array<std::shared_ptr<Texture>, 2>> GetCutInTextures(int cutInImage);

protected:
    void SendTalkUIEvent(TalkUIEvent eventType, const std::any& data = {}) { events(eventType, data); }

private:
    Signal<TalkUIEvent, const std::any&> events;
};
