#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/quests/MailContentsData.h"

class MailContentsDataManager
    : public OrvaneDataMono<MailContentsDataManager, eDataManagerType::MailContentsDataManager> {
public:
    const MailContentsData* GetMailContentsData(int contents_id) const { return contents.Find(contents_id); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&MailContentsData::id> contents;
};
