#include "user/chat/ChatBlackUser.h"

#include "engine/Format.h"
#include "engine/net/GSObject.h"
#include "ground/core/util/SaveFile.h"
#include "ground/data/tables/cResource.h"
#include "ground/net/AuthServerList.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

struct SavedUser : ChatBlackUser {
    static constexpr uint8_t Kind = 'B';
    void Read(ByteArray& in) {
        m_nCid = in.ReadInt();
        m_strName = SaveFile::ReadText(in);
        m_strComment = SaveFile::ReadText(in);
    }
    void Write(ByteArray& out) const {
        out.WriteInt(m_nCid);
        SaveFile::WriteText(out, m_strName);
        SaveFile::WriteText(out, m_strComment);
    }
};

std::string Path() {
    const auto own = FindOwnData();
    return cResource::KeptFile(Format("{0}_{1}_{2}.bin", cResource::ChatBlackListDataSavePath,
                                      AuthServerList::defaultUserSeq(), own ? own->UID : 0));
}

} // namespace

void ChatBlackListFile::Save(const std::vector<ChatBlackUser>& users) {
    std::vector<SavedUser> records;
    for (const ChatBlackUser& user : users) records.push_back({user});
    SaveFile::SaveBinaryData(records, Path());
}

std::vector<ChatBlackUser> ChatBlackListFile::Load() {
    const auto records = SaveFile::LoadBinaryData<SavedUser>(Path());
    if (!records) return {};
    return {records->begin(), records->end()};
}
