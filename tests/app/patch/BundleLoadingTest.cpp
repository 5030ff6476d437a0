#include "engine/Fields.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleFile.h"
#include "engine/draw/Texture.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/net/AssetbundleQuality.h"
#include "tests/support/OnlineTest.h"
#include "tools/pack/Pack.h"

#include <random>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Group = AssetBundleGroupName;
using Contents = std::map<std::string, std::string>;

struct Badge : Component {
    std::shared_ptr<Texture> picture;
    void NameFields(Fields& f) override { f("picture", picture); }
};
COMPONENT(Badge);

struct Tuning : DataAsset {
    int speed = 0;
    void NameFields(Fields& f) override { f("speed", speed); }
};

/// Records which thread created it.
struct Decoded {
    bool onMainThread = Engine::IsMainThread();
    inline static const ResourceKind Kind{
        .name = "decoded", .endings = {".png"}, .load = [](const auto&) { return std::make_shared<Decoded>(); },
        .loadsOnWorker = true};
};

std::string Png(int side) { return Picture(side, side, {9, 9, 9, 255}).ToPng(); }

class BundleLoadingTest : public FirstStartTest {
protected:
    static BundlePatchManager& Manager() { return *BundlePatchManager::Instance(); }
    static void Add(const std::string& name, const Contents& files) {
        Manager().AssetBundle_Unload(name);
        Manager().AssetBundle_Add(AssetBundle::Mount(name, BundleFile::FromBytes(Pack::Zip(name, files))), name);
    }
    static void AddPets() {
        Add("Public/PET/000", {{"a/Pip.txt", "first"}, {"Only.txt", "only"}});
        Add("Public/PET/002", {{"b/Pip.txt", "last"}});
    }
    std::string RestartMessage() { return Until([&] { return !Popups().empty(); }) ? Popups()[0] : ""; }
    static constexpr auto pets = Group::PublicPet, icons = Group::PublicIcon;
};

TEST_F(BundleLoadingTest, LastBundleWinsExceptInRequests) {
    AddPets();
    EXPECT_EQ(Manager().ResourcesLoad<TextResource>(pets, "pIP")->text, "last");
    EXPECT_EQ(Manager().ResourcesLoadByKey<TextResource>(32, "Pip")->text, "last");
    EXPECT_EQ(Manager().ResourcesLoad<TextResource>(pets, "Public/PET/000", "Pip")->text, "first");
    EXPECT_EQ(Manager().ResourcesLoad<TextResource>(pets, "Public/PET/002", "Only")->text, "only");
    EXPECT_EQ(Resources::Load<TextResource>("public/pet/000/Pip")->text, "first");
    for (const char* name : {"", "a/Pip", "Pip.txt", "Nobody"})
        EXPECT_FALSE(Manager().ResourcesLoad<TextResource>(pets, name)) << name;
    EXPECT_FALSE(Manager().ResourcesLoad<TextResource>(icons, "Pip"));
    EXPECT_FALSE(Manager().ResourcesLoad<TextResource>(nullptr, "Pip"));

    const LoadRequest request = Manager().ResourcesLoadAsyncReq<TextResource>(pets, "Pip");
    EXPECT_FALSE(request.IsDone());
    Frame();
    EXPECT_EQ(request.Asset<TextResource>()->text, "first");
    EXPECT_FALSE(request.Asset<Texture>());
    EXPECT_FALSE(Manager().ResourcesLoadAsyncReq<TextResource>(pets, "Nobody"));

    ExpectError("Cannot find asset bundle('Public/NPC') at asset bundle group('Public/PET').");
    EXPECT_EQ(Manager().ResourcesLoad<TextResource>(pets, "Public/NPC", "Pip")->text, "last");
}

TEST_F(BundleLoadingTest, AssetOfWrongTypeRestartsTheAppExceptInTryLoad) {
    Add("Public/ICON", {{"Plain.json", "{}"}});
    EXPECT_FALSE(Manager().TryLoadResources<Texture>(icons, "Plain"));
    EXPECT_FALSE(Manager().TryLoadResources<Badge>(icons, "Plain"));
    EXPECT_THAT(Popups(), ElementsAre());
    ExpectError("Cannot find asset data. \nPlain.json\n");
    EXPECT_FALSE(Manager().ResourcesLoad<Badge>(icons, "Plain"));
    EXPECT_THAT(
        RestartMessage(),
        HasSubstr("Asset Plain as Type(Object)\n in Public/ICON retrieved.\nAssetbundle is ok.\nCheck please."));
}

TEST_F(BundleLoadingTest, TextureLoadsWithItsAlphaTexture) {
    Add("Public/ICON", {{"Tile.png", Png(2)}, {"tile_a.png", Png(3)}, {"Word.txt", ""}});
    const auto pair = Manager().ResourcesLoadETC1Texture(icons, "Tile", true);
    EXPECT_EQ(pair[0]->Width() * 10 + pair[1]->Width(), 23);
    EXPECT_FALSE(Manager().ResourcesLoadETC1Texture(icons, "Tile", false)[1]);
    EXPECT_FALSE(Manager().ResourcesLoadETC1Texture(icons, "None", true)[0]);
    ExpectError("Asset list in bundle : \nTile.png\n");
    EXPECT_FALSE(Manager().ResourcesLoadETC1Texture(icons, "Word", false)[0]);
    EXPECT_THAT(RestartMessage(), HasSubstr("Asset Word as"));
}

TEST_F(BundleLoadingTest, AllAssetsOfATypeLoadSyncOrAsync) {
    AddPets();
    EXPECT_EQ(Manager().ResourcesLoadAll<TextResource>(pets)->size(), 3u);
    EXPECT_EQ(Manager().ResourcesLoadAll<TextResource>("Public/PET/001").size(), 3u);
    EXPECT_FALSE(Manager().ResourcesLoadAll<Texture>(pets));
    EXPECT_TRUE(Manager().ResourcesLoadAll<TextResource>("Nowhere").empty());
    EXPECT_GE(Manager().ResourcesLoadAll<TextResource>("DefaultConfig").size(), 7u);
    EXPECT_EQ(Manager().ResourceLoadAllAsyncReq<TextResource>(pets, {"001", "002"}).size(), 1u);

    std::string seen;
    Manager().ResourcesLoadAllAsync<TextResource>(pets, [&](const auto& all) {
        for (const auto& each : all) seen += each->text + " ";
    });
    Frame();
    EXPECT_EQ(seen, "only first last ");
}

TEST_F(BundleLoadingTest, CallbacksReceiveTheAssetAndErrorsAreLogged) {
    AddPets();
    std::string seen;
    const std::function<void(int)> initialise = [&](int number) { seen += std::to_string(number); };
    Manager().ResourcesLoadAsync<Texture>(pets, "Pip", [&](auto asset) { seen += asset ? "texture " : "none "; });
    Manager().ResourcesLoadAsync<TextResource>(pets, "Only",
                                               [&](auto name, auto asset) { seen += name + asset->text; });
    Manager().ResourcesLoadAsync<TextResource, int>(pets, "Pip", [](auto, auto then) { then(7); }, initialise);
    Manager().ResourcesLoadAsync<TextResource>(pets, "Pip", [](auto) { throw KeyError("oh"); });
    Manager().StartRoutine(Manager().LoadAsync<TextResource>(Manager().ResourcesLoadAsyncReq<TextResource>(pets, "Pip"),
                                                             [&](auto asset) { seen += asset->text; }));
    ExpectError("ResourcesLoadAsync<TextResource>:oh");
    Frame();
    EXPECT_EQ(seen, "none Onlyonly7first");
    EXPECT_THAT([] { Manager().ResourcesLoadAsync<Texture>(icons, "Pip", [](auto) {}); },
                testing::ThrowsMessage<KeyError>(
                    testing::StrEq("Error!! ResourcesLoadAsync<T> AssetBundleNames Not Empty!!(14:Public/ICON):Pip")));
}

TEST_F(BundleLoadingTest, AsyncLoadDecodesOnAWorkerAndOutlivesTheBundle) {
    Contents many;
    for (int i = 0; i < 9; i++) many[std::to_string(i) + ".png"] = Png(4);
    Add("Public/ICON", many);
    std::vector<LoadRequest> requests;
    for (int i = 0; i < 9; i++) requests.push_back(Manager().ResourcesLoadAsyncReq<Decoded>(icons, std::to_string(i)));
    ASSERT_TRUE(UntilInNoTime([&] { return std::ranges::all_of(requests, &LoadRequest::IsDone); }));
    EXPECT_FALSE(requests[8].Asset<Decoded>()->onMainThread);
    EXPECT_EQ(requests[8].Asset<Decoded>(), Manager().ResourcesLoad<Decoded>(icons, "8"));

    const LoadRequest late = Manager().ResourcesLoadAsyncReq<Texture>(icons, "1");
    Manager().AssetBundle_AllUnload();
    ASSERT_TRUE(UntilInNoTime([&] { return late.IsDone(); }));
    EXPECT_FALSE(late.Asset<Texture>());
}

TEST_F(BundleLoadingTest, AssetsSurviveIfOnlyTheBundleIsUnloaded) {
    const Contents files = {{"Star.png", Png(4)}, {"Medal.json", R"({"Badge": {"picture": "Public/ICON/Star"}})"},
                            {"Tuning.json", R"({"speed": 3})"}};
    for (const bool all : {false, true}) {
        Add("Public/ICON", files);
        const auto medal = Manager().ResourcesLoad<Badge>(icons, "Medal");
        const auto shown = Manager().ResourcesLoadAndInstantiate<Badge>(icons, "Medal");
        const auto tuning = Manager().ResourcesLoad<Tuning>(icons, "Tuning");
        const LoadRequest request = Manager().ResourcesLoadAsyncReq<Badge>(icons, "Medal");
        Frame();
        all ? Manager().AssetBundle_AllUnload() : Manager().AssetBundle_Unload(icons);
        Frame();
        EXPECT_FALSE(Resources::Has("Public/ICON/Star", Texture::Kind));
        EXPECT_EQ(!medal, all);
        EXPECT_EQ(!tuning, all);
        EXPECT_EQ(!request.Asset<Badge>(), all);
        EXPECT_EQ(shown->picture->Pixels().At(0, 0).a, all ? 0 : 255);
    }
}

TEST_F(BundleLoadingTest, ErrorNamesTheBadFile) {
    std::string huge = Png(1); // the picture's header will claim 16,000 by 16,000 pixels
    huge.replace(16, 8, "\0\0\x3e\x80\0\0\x3e\x80", 8);
    uint32_t sum = ~0u;
    for (const char byte : huge.substr(12, 17)) {
        sum ^= static_cast<uint8_t>(byte);
        for (int bit = 0; bit < 8; bit++) sum = sum >> 1 ^ (sum & 1 ? 0xedb88320 : 0);
    }
    for (size_t i = 0; i < 4; i++) huge[29 + i] = static_cast<char>(~sum >> (24 - 8 * i));
    Add("Public/ICON", {{"x/Huge.png", huge}, {"Twice.json", R"({"Badge": {"picture": "", "picture": ""}})"},
                        {"Deep.json", std::string(100000, '[')}});
    LoggedErrors errors;
    EXPECT_FALSE(Manager().TryLoadResources<Texture>(icons, "Huge"));
    EXPECT_FALSE(Manager().TryLoadResources<SceneObject>(icons, "Twice"));
    EXPECT_FALSE(Manager().TryLoadResources<SceneObject>(icons, "Deep"));
    EXPECT_THAT(errors.Take(), ElementsAre(testing::ContainsRegex("Public/ICON/x/Huge.png.*too large"),
                                           testing::ContainsRegex("Twice.json.*\"picture\" twice"),
                                           testing::ContainsRegex("Deep.json.*too deeply")));
}

TEST_F(BundleLoadingTest, MutatedBundlesCauseErrorsButNoCrash) {
    const Contents files = {
        {"Star.png", Png(4)},
        {"Tuning.json", R"({"speed": 3})"},
        {"Medal.json", R"({"Badge": {"picture": "Public/ICON/Star"}, "children": {"A": {"layer": 3}}})"}};
    std::mt19937 random(9);
    const auto mutate = [&](std::string& bytes) {
        for (auto left = 1 + random() % 3; left > 0; left--)
            bytes[random() % bytes.size()] = static_cast<char>(random());
        if (random() % 8 == 0) bytes.resize(random() % bytes.size());
    };
    LoggedErrors errors;
    int refused = 0, mounted = 0;
    for (int round = 0; round < 1500; round++) try {
            Contents changed = files;
            if (round % 3 == 0) mutate(std::next(changed.begin(), round / 3 % 3)->second);
            std::string bytes = Pack::Zip("Public/ICON", changed);
            if (round % 3 != 0) mutate(bytes);
            const auto bundle = AssetBundle::Mount("Public/ICON", BundleFile::FromBytes(bytes));
            mounted++;
            bundle->Load("Medal", Resources::KindOf<SceneObject>());
            bundle->Load("Tuning", Resources::KindOf<Tuning>());
            bundle->LoadAll(Texture::Kind);
            bundle->Unload(true);
        } catch (const BundleError&) {
            refused++;
        }
    EXPECT_GT(refused, 200);
    EXPECT_GT(mounted, 600);
    EXPECT_FALSE(errors.Take().empty());
}

TEST(BundleFileTest, SizesAreCheckedBeforeUnpacking) {
    const std::string good = Pack::Zip("A", {{"Zeros.bytes", std::string(1 << 20, 0)}});
    const auto claiming = [&](uint32_t size) {
        std::string bytes = good;
        std::memcpy(&bytes[bytes.rfind("PK\1\2") + 24], &size, 4);
        return BundleFile::FromBytes(bytes);
    };
    EXPECT_EQ(claiming(1 << 20)->Read(0)->size(), 1u << 20);
    EXPECT_THROW(claiming(2'000'000'000), BundleError);
    EXPECT_THROW(claiming(100)->Read(0), BundleError);
}

TEST(AssetBundleGroupNameTest, TablesAndLookups) {
    const Engine engine;
    const auto names = Group::GetAllAssetbundleNames();
    EXPECT_EQ(std::set(names.begin(), names.end()).size(), 107u);
    EXPECT_EQ(names.front() + " " + names.back(), "Public/ANI/Std Public/Voice/019");
    EXPECT_EQ(Group::GetByAssetbundleName("Public/Voice/007")->Key, 200);
    EXPECT_EQ(Group::GetByValue("Public/EVENT_RS")->Key, 142);
    for (const char* none : {"Public/Voice", "public/icon"}) EXPECT_FALSE(Group::GetByAssetbundleName(none));
    EXPECT_EQ(
        Group::GetAssetBundleName("", "b") + Group::GetAssetBundleName("a", "") + Group::GetAssetBundleName("a", "b"),
        "baa/b");
    EXPECT_EQ(Group::AssetBundleGroupAfterDown::GetByKey(Group::PublicCVScenario)->AfterDownState(), -1);
    EXPECT_FALSE(Group::AssetBundleGroupAfterDown::GetByKey(Group::PublicSound));
    using enum AssetbundleQuality;
    for (const auto& [memory, quality] : {std::pair{1000, Low}, {1001, Mid}, {3000, Mid}, {3001, High}})
        EXPECT_EQ(AssetbundleQualityConfig::DecideByMemory(memory), quality) << memory;
}

} // namespace
