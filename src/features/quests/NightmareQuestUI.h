#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/account/INightmareQuestService.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIScrollableArea;
class NightmareQuestView;

/// A row of the nightmare window: an NPC, or one of its quests.
class NightmareQuestUISlot : public Component {
public:
    void Show(const std::string& heading, std::function<void()> onClick);
    void Show(const NPCNMQuestData& quest, std::function<void()> onClick);
    void Select(bool on) { selectionMask->SetActive(on); }
    void NameFields(Fields& f) override;

private:
    void Touch() { onClick(); }
    std::function<void()> onClick;
    Ref<SceneObject> npcSlotView, questSlotView, selectionMask;
    Ref<CustomTextMesh> npcText, questText, progInfoText;
    Ref<Kit2dSprite> progInfoSprite;
};

/// The season's quests, grouped by NPC. Only the selected NPC's quests are shown.
class NightmareQuestUI : public OrvaneUIPopup {
public:
    using Offer = INightmareQuestService::Offer;

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    struct NMQuestNPCData {
        int NpcID = 0;
        std::string Heading;          // the NPC's name and place
        std::vector<Offer> QuestList; // quests in progress first
        int QuestLimLV() const;       // the lowest level limit of the NPC's quests
    };
    void Listen();
    void CloseWith(int textId);
    void TakeList(const GSObject& reply);
    void ShowList();
    void SelectNPC(size_t npc);
    void SelectQuest(const Offer& quest);
    void OnClickOk();

    INightmareQuestService* service = nullptr; // exists as long as the game runs
    std::vector<NMQuestNPCData> npcList;
    size_t curSelectedNPC = 0;
    Offer curSelectedQuest;
    std::vector<std::pair<Ref<NightmareQuestUISlot>, Offer>> rows; // the quest is empty in an NPC's row
    Ref<Kit2dUIScrollableArea> questList;
    Ref<NightmareQuestUISlot> slotTemplate;
    Ref<NightmareQuestView> questView;
    Ref<CustomTextMesh> okButtonLabel;
    Ref<Kit2dSprite> okButton;
};
