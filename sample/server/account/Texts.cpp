#include "sample/server/account/Texts.h"

#include "ground/core/edition/Language.h"
#include "ground/data/db/Table.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "sample/files/SampleData.h"

using Texts = Table<&LanguagePartData::id, Duplicates::FirstWins>;

static const Texts& TextsIn(const Language& language) {
    static std::map<const Language*, Texts> read;
    const auto [texts, isNew] = read.try_emplace(&language);
    if (isNew) texts->second.Read(SampleData::TextsIn(language.Code), "LanguageData");
    return texts->second;
}

bool IsPlayer(const User& user) { return user.account && user.account->Kept<ReadLanguage>(); }

std::string TextFor(User& user, int textId) {
    const ReadLanguage* read = user.account->Kept<ReadLanguage>();
    const Language* language = Language::GetByKey((read ? *read : ReadLanguage()).key);
    const LanguagePartData* text = TextsIn(language ? *language : *Language::ENGLISH).Find(textId);
    return text ? text->value : "";
}
