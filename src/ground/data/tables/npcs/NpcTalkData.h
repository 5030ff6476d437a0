#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/texts/cText.h"

/// One line of a talk.
struct NpcTalkData {
    int No = 0;
    int CutInImage = 0, CutInPos = 0;
    int NpcName_id = 0, Message_id = 0; // text ids
    int EventTypeID1 = 0;               // the next line; 0: end of the talk
    int TalkerID = 0;                   // 0: the player's own character
    std::string Tags;
    NAMED_COLUMNS("No, CutInImage, CutInPos, NpcName_id, Message_id, EventTypeID1, TalkerId, Tags", No, CutInImage,
                  CutInPos, NpcName_id, Message_id, EventTypeID1, TalkerID, Tags)

    NpcTalkData() = default;
    /// Creates a line that isn't in the table.
    NpcTalkData(int npcNameId, int messageId) : NpcName_id(npcNameId), Message_id(messageId) {}

    std::string NpcName() const { return cText::GetText(NpcName_id); }
};
