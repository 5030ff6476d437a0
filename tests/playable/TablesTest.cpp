// Every row in the tables of windows and commands must work, or be listed here as unused.
#include "engine/Resources.h"
#include "engine/device/Files.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "sample/server/User.h"
#include "tests/support/ground/SampleWorld.h"

namespace {

using Names = std::set<std::string>;

#define NAMED_ROW(name, ...) #name,
const std::vector<std::string> windowNames{UI_CONTROL_TYPES(NAMED_ROW, NAMED_ROW)}, commandNames{PROTOCOLS(NAMED_ROW)};
#undef NAMED_ROW

/// The commands that the client's code uses, apart from the table.
Names Used(const Names& commands) {
    Names used;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (!file.is_regular_file() || file.path().filename() == "ProtocolTable.h") continue;
        const std::string source = ReadFile(file.path());
        for (const std::string& each : commands)
            for (const char* end : {",", "-", ")", "}", ";"})
                if (source.find("Protocol::" + each + end) != source.npos) used.insert(each);
    }
    return used;
}

class TablesTest : public SampleWorld {};

TEST_F(TablesTest, EachWindowHasItsTemplateAndItsClass) {
    const Names unused{
        "NONE", "WINDOW_INFINITE_TOWER_RESULT", "WINDOW_DAY_DUNGEON_RESULT", "WINDOW_EXP_DUNGEON_RESULT",
        "WINDOW_ELLY_DUNGEON_RESULT", "WINDOW_CHARACTERISTIC", "GAME_POPUP_DUNDEON_ENTER_NPC", "GAME_POPUP_MINIMAP",
        "GAME_POPUP_CHARACTER_STATUS",
        "GAME_POPUP_CALLNAME", "TALK_UI", // their templates are part of other windows
    };
    Names without;
    const auto bundles = BundlePatchManager::Instance();
    for (size_t i = 0; i < windowNames.size(); i++) {
        const std::string path(UIControlType::GetAll()[i].Value);
        const auto made = path.starts_with("Prefabs/")
                              ? Resources::Load<SceneObject>(path)
                              : bundles->TryLoadResources<SceneObject>(AssetBundleGroupName::PublicUI, path);
        if (!made || !made->Get<OrvaneUIControl>()) without.insert(windowNames[i]);
    }
    EXPECT_EQ(without, unused);
}

TEST(CommandsTest, ServerAnswersEveryCommandThatTheClientSends) {
    const Names unused{
        "REQUEST_EVENT_DUNGEON_START", "REQUEST_EVENT_DUNGEON_END", "REQUEST_INFINITE_TOWER_INFO",
        "REQUEST_INFINITE_TOWER_START", "REQUEST_INFINITE_TOWER_END", "REQUEST_INFINITE_DUNGEON_RESTART",
        "REQUEST_MAKE_LIMIT_INFO", "REQUEST_BUY_HOUSE", "REQUEST_LOAD_FARM_INFO", "REQUEST_HOUSE_PORTAL",
        "REQUEST_PASSIVESKILL_ACTIVATION", "REQUEST_PASSIVESKILL_CHOICE", "REQUEST_PARTY_CHANGE_OWNER",
        "REQUEST_CURRENT_STATE",
    };
    const Names pushes{ // sent only by the server, although their type says otherwise
        "NIGHTMARE_QUEST_NEW_SEASON", "RESULT_COSTUME_APPEAR_CHANGE", "RESULT_USER_LIMITED_PACKAGE_START",
    };
    Names unanswered;
    for (size_t i = 0; i < commandNames.size(); i++) {
        const Protocol& command = Protocol::Rows()[i];
        const bool isRequest = command.type != Protocol::ResOnly && command.type != Protocol::Client;
        if (isRequest && !CommandAnswer::All().contains(&command) && !pushes.contains(commandNames[i]))
            unanswered.insert(commandNames[i]);
    }
    EXPECT_EQ(unanswered, unused);
    EXPECT_EQ(Used(unused), Names());
}

} // namespace
