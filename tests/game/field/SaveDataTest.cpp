#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/util/SaveFile.h"
#include "ground/data/tables/cResource.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/PetBook.h"
#include "sample/server/events/MonsterBook.h"
#include "tests/support/FieldTest.h"
#include "user/chat/ChatSaveData.h"
#include "user/saved/SaveDataManager.h"

using testing::ElementsAre, testing::IsEmpty, testing::Key, testing::Pair, testing::SizeIs;

class SaveDataTest : public FieldTest {
protected:
    SaveDataTest() {
        Join({.more = [](::User& user, OwnedCharacter& character) {
            user.account->Of<PetBook>().levels = {{9001, 4}};
            character.Of<MonsterBook>() = {{{5001, 2}}, 11};
        }});
        Wait(0.1);
    }
    static SaveDataManager& Saves() { return *SaveDataManager::Instance(); }
    void Reload() {
        Saves().LoadAllSaveData(Own().CID);
        Settle();
    }
    static std::string FileOf(const std::string& start) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(AppFolders::Persistent()))
            if (file.path().filename().string().starts_with(start)) return file.path();
        return "";
    }
    const std::vector<std::shared_ptr<GSObject>>&petLists = Watch(Protocol::REQUEST_PET_BOOK_LIST),
          &monsterLists = Watch(Protocol::REQUEST_MONSTER_BOOK_LIST);
};

TEST_F(SaveDataTest, BookIsRequestedOnlyIfMissingOldOrDamaged) {
    const auto expectAsked = [&](size_t pets, size_t monsters) {
        Reload();
        EXPECT_THAT(*Saves().petBookDic, ElementsAre(Pair(9001, 4)));
        EXPECT_THAT(*Saves().monsterBookDic, ElementsAre(Pair(5001, 2)));
        EXPECT_EQ(std::pair(petLists.size(), monsterLists.size()), std::pair(pets, monsters));
    };
    expectAsked(1, 1);
    Own().monsterBookUpdateKey++;
    expectAsked(1, 2);
    expectAsked(1, 2);
    const std::string pets = ReadFile(FileOf("Pet")), monsters = ReadFile(FileOf("Monster"));
    WriteFile(FileOf("Pet"), pets.substr(0, pets.size() - 1));
    WriteFile(FileOf("Monster"), pets);
    expectAsked(2, 3);
    EXPECT_EQ(ReadFile(FileOf("Monster")), monsters);
}

TEST_F(SaveDataTest, PetRefusedByTheServerIsRemovedFromTheBook) {
    const auto& sent = Watch(Protocol::REQUEST_REGISTER_PET_BOOK);
    Saves().AddPetBookDic(9001, 9);
    Saves().AddPetBookDic(9002, 1);
    Reload();
    EXPECT_THAT(*Saves().petBookDic, ElementsAre(Pair(9001, 4), Pair(9002, 1)));
    EXPECT_THAT(sent, SizeIs(1));
    Saves().AddPetBookDic(777, 1);
    Settle();
    Reload();
    EXPECT_THAT(*Saves().petBookDic, ElementsAre(Key(9001), Key(9002)));
}

TEST_F(SaveDataTest, MissedPetsAreInTheBookAfterTheNextSignIn) {
    OnServer([](::User& user) {
        user.account->Of<PetBook>().levels[9002] = 1;
        Belongings::Of(user).GivePet(user.world, 9003);
    });
    const int cid = Own().CID;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    Settle();
    EXPECT_THAT(*Saves().petBookDic, ElementsAre(Key(9001), Key(9002), Key(9003)));
}

TEST_F(SaveDataTest, BookIsntSavedBeforeItHasArrived) {
    std::filesystem::remove(FileOf("Pet"));
    Unanswered({Protocol::REQUEST_PET_BOOK_LIST});
    Reload();
    Saves().AddPetBookDic(9002, 1);
    Settle();
    EXPECT_EQ(FileOf("Pet"), "");
    const std::vector<uint8_t> repeated{0, 5, 1, 0, 5, 2, 9};
    Push(Protocol::REQUEST_PET_BOOK_LIST, Keys({{"1", std::make_shared<ByteArray>(repeated)}}));
    EXPECT_THAT(*Saves().petBookDic, ElementsAre(Pair(5, 1)));
    EXPECT_NE(FileOf("Pet"), "");
}

TEST_F(SaveDataTest, LateMonsterBookIsntUsedForAnotherCharacter) {
    Unanswered({Protocol::REQUEST_MONSTER_BOOK_LIST});
    Saves().LoadMonsterBookData(Own().CID + 1);
    Reload();
    Push(Protocol::REQUEST_MONSTER_BOOK_LIST, Keys({}));
    EXPECT_THAT(*Saves().monsterBookDic, ElementsAre(Pair(5001, 2)));
}

TEST_F(SaveDataTest, MotionsAndChatAreRestored) {
    EXPECT_THAT(Saves().LoadSocialSlotIdList(), IsEmpty());
    EXPECT_FALSE(SaveDataManager::LoadChatList());
    const std::vector motions{1, 2, 3, 4, 5, 6};
    const std::vector<ChatSaveData> lines{{1, 2, "Isa", "Arin", "Ar", "안녕", E_CHAT_TYPE::WHISPER}, {}};
    Saves().SaveSocialSlotList(motions);
    Saves().SaveSocialLastSlotList(motions);
    SaveDataManager::SaveChatList(lines);
    Reload();
    EXPECT_EQ(Saves().LoadSocialSlotIdList(), motions);
    EXPECT_THAT(Saves().LoadSocialLastSlotIdList(), ElementsAre(3, 4, 5, 6));
    EXPECT_EQ(SaveDataManager::LoadChatList(), lines);

    std::filesystem::remove_all(cResource::TemporaryCachePath()); // the phone may delete this folder at any time
    EXPECT_EQ(SaveDataManager::LoadChatList(), lines);
    // Older versions saved their files in this folder.
    std::filesystem::rename(AppFolders::Persistent() + "/SaveData", cResource::TemporaryCachePath() + "/SaveData");
    EXPECT_EQ(SaveDataManager::LoadChatList(), lines);

    const std::string chat = ReadFile(FileOf("Chat"));
    for (const size_t length : {1, 13}) { // where the file contains the length of the list, and that of a name
        WriteFile(FileOf("Chat"), std::string(chat).replace(length, 4, "\xff\xff\xff\xf0"));
        EXPECT_FALSE(SaveDataManager::LoadChatList());
    }
}

TEST(SaveFileTest, LoginNameCantLeaveTheFolder) {
    EXPECT_EQ(SaveFile::NamePart("../a b/%é@x_y-1"), "..%2Fa%20b%2F%25%C3%A9@x_y-1");
}
