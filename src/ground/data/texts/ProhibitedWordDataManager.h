#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/texts/ProhibitedWord.h"

class ProhibitedWordDataManager
    : public OrvaneDataMono<ProhibitedWordDataManager, eDataManagerType::ProhibitedWordDataManager> {
public:
    const Records<ProhibitedWord>& GetProhibitedWords() const { return prohibitedWords.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&ProhibitedWord::ID, Duplicates::FirstWins> prohibitedWords;
};
