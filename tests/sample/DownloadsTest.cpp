#include "sample/server/Downloads.h"

#include "engine/net/WebRequest.h"
#include "ground/core/edition/Language.h"
#include "ground/data/db/ResourceToDB.h"
#include "sample/files/Files.h"
#include "tests/support/OnlineTest.h"

namespace {

class DownloadsTest : public FirstStartTest {
protected:
    DownloadsTest() {
        OfferDownloads(files, server);
        Net().orvaneServerInfo.ResDownPORT = files.Port();
        Net().orvaneServerInfo.RefreshInfo();
        SignIn();
    }
    std::shared_ptr<GSObject> Ask(const Protocol* command) {
        std::shared_ptr<GSObject> answer;
        command->Send([&](bool, const auto& reply, auto) { answer = reply; });
        EXPECT_TRUE(Until([&] { return answer != nullptr; }));
        return answer;
    }
    WebRequest Fetched(const std::string& url) {
        WebRequest request(url);
        request.Send();
        EXPECT_TRUE(Until([&] { return request.IsDone(); }));
        return request;
    }
    std::string File(const std::string& name) { return Fetched(Net().orvaneServerInfo.dataDownURL + name).Bytes(); }

    Files files{{0, identity.certificate, identity.key, "sample/web"}};
};

TEST_F(DownloadsTest, OfferedDownloadsExistInTheirStatedSize) {
    const auto reply = Ask(Protocol::RESOURCE_VERSION);
    const std::string key = Net().socketInfoDatas.Find(eSocketType::GAME)->GetDecrypt(reply->GetByteArray("k2"));
    std::set<const OrvaneDataDBType*> named;
    for (const auto& each : *reply->GetGSArray("4")) {
        const GSObject& item = *each.GetGSObject();
        const auto* type = OrvaneDataDBType::GetByKey(item.GetByte("1"));
        named.insert(type);
        if (item.GetByte("3") == 1 || type->ownerType == eDataManagerType::LanguageDataManager) continue;
        const std::string name = type->fileName() + "_" + std::to_string(item.GetShort("2"));
        EXPECT_EQ(std::ssize(File("Z" + name)), item.GetInt("5")) << name;
        const std::string plain = File(name);
        EXPECT_EQ(std::ssize(plain), item.GetInt("4")) << name;
        if (type == OrvaneDataDBType::BASIS)
            SQLHelper::ResourceToDB(key, *type, name, false, {plain.begin(), plain.end()});
    }
    EXPECT_EQ(named.size(), OrvaneDataDBType::GetValues().size());
    EXPECT_TRUE(std::filesystem::exists(OrvaneMainDBType::GameDB->filePath()));

    const auto texts = Ask(Protocol::RESOURCE_COUNTRY);
    EXPECT_EQ(texts->GetGSArray("4")->Size(), 2);
    EXPECT_EQ(texts->GetGSArray("6")->Size(), 16);
    for (const auto& each : *texts->GetGSArray("6")) {
        const GSObject& item = *each.GetGSObject();
        const std::string name = "Z" + OrvaneDataDBType::GetByKey(item.GetByte("1"))->fileName() + "_1." +
                                 std::string(Language::GetByKey(item.GetByte("2"))->Code);
        EXPECT_GT(item.GetInt("4"), 0);
        EXPECT_EQ(std::ssize(File(name)), item.GetInt("4")) << name;
    }

    for (const char* quality : {"High", "Mid", "Low"}) {
        Net().orvaneServerInfo.SetQuality(quality);
        Net().orvaneServerInfo.RefreshInfo();
        EXPECT_EQ(Fetched(Net().orvaneServerInfo.assetPatchListURL).Status(), 200) << quality;
    }
}

} // namespace
