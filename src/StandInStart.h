/*
 * Leads the client through a chain of asynchronous steps once the data check scene begins: ask for
 * the versions, install the texts of each language to show a sample, install all files in the
 * player's language, patch the bundles and read the tables. Each step starts the next from its
 * callback, and its subscription is kept in one shared list. Disposing of that list stops the
 * chain, which happens when the scene changes or a popup appears. Errors go to Fail, which asks
 * for a restart. The screen is a column of text lines that the steps rewrite.
 */
#pragma once
// Stands in for the data check, and goes when that comes. Only main.cpp includes it.

#include "core/Debugs.h"
#include "core/edition/Project.h"
#include "core/edition/ProjectSettingInfoFactory.h"
#include "core/scenes/GameSceneManager.h"
#include "data/db/ResourceToDB.h"
#include "data/db/TableLoading.h"
#include "data/texts/Language.h"
#include "data/texts/LanguageDataManager.h"
#include "data/texts/cText.h"
#include "engine/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/PlainText.h"
#include "engine/net/WebRequest.h"
#include "net/AuthServerList.h"
#include "net/NetworkManager.h"
#include "net/SDKManager.h"
#include "net/SocketInfo.h"
#include "patch/bundles/AssetBundleDownLoadInfo.h"
#include "settings/UserGameSettings.h"
#include "ui/framework/manager/OrvaneUIManager.h"

/// Takes the client from the server list to its loaded tables, as a guest, and shows how far it is.
class StandInStart : public SingletonGameObject<StandInStart> {
public:
    /// All is loaded, or a message waits for the player.
    bool HasEnded() const { return loaded || HasPopup(); }

    void OnWake() override {
        // The lines lie at depth 0, so the camera stands back from them.
        const auto camera = SceneObject::Create("Camera", &Object());
        camera->SetLocalPosition({0, 0, -10});
        camera->Add<Camera>()->background = Color32{0x16, 0x21, 0x3a, 255};
        camera->Get<Camera>()->layerMask = 1; // the windows have their own
        Show(Line(0, 4.2f, 1), TextOf(Project::currentType()), "NotoSansCJKkr-Bold");
        Show(Line(0, -4.5f, 0.45f, pale), NetworkManager::OrvaneGameVersion());
        state = Line(0, 3.2f, 0.45f, pale);
        progress = Line(0, 2.7f, 0.45f, pale);
        result = Line(0, -3.5f, 0.45f, {0.4f, 1, 0.4f, 1});
        for (const Language& language : Language::Rows()) {
            // Each language has a row 0.6 below the one before: key 0 is at 2.4 and key 3 at 0.6.
            // The name ends at -5.2 and the sample begins at -4.8, which leaves a gap between
            // them.
            const float y = 2.4f - 0.6f * static_cast<float>(language.Key);
            Show(Line(-5.2f, y, 0.45f, pale, 1), std::string(language.Value), FontOf(language));
            samples[&language] = Line(-4.8f, y, 0.45f, {}, 0);
        }
        GameSceneManager::Instance()->OnEndSceneChange.Add(this, &StandInStart::OnScene);
    }

    void OnFrame() override {
        const auto net = NetworkManager::Instance();
        Show(state, Format("Server: {0}     Connection: {1}", net->orvaneServerInfo.desc, NameOf(net->NetState())));
        if (!HasPopup()) return;
        // Nothing may go on loading behind a message. The chain doesn't resume when the message
        // closes; it starts again with the next data check scene.
        work.Dispose();
        Show(result, "");
    }

private:
    void OnScene(const GameScene* scene) {
        // A restart may come in the middle of a download. Callbacks of the old run would otherwise
        // count towards the new one.
        work.Dispose();
        if (scene == GameScene::DataCheck) AskForVersions();
    }

    // ---- In place of the data check: it downloads everything every time

    struct File {
        const OrvaneDataDBType* type;
        int version;
        bool zipped;
    };

    void AskForVersions() {
        const auto net = NetworkManager::Instance();
        net->ResetResVer();
        net->SetNetState(NetworkStateType::DB_Check);
        const auto request = std::make_shared<GSObject>();
        request->PutShort("e", -1);
        Protocol::RESOURCE_VERSION->Send(request, Bound(this, [this](bool isSuccess, const auto& reply, auto) {
            if (isSuccess) TakeVersions(*reply);
            else Fail(FormatError("The server names no data"));
        }));
    }

    void TakeVersions(const GSObject& reply) {
        const auto net = NetworkManager::Instance();
        const auto socket = net->socketInfoDatas.Find(eSocketType::GAME);
        // Both values have to be set before the first Install, which passes AES_IV on to the data
        // base. They arrive encrypted, and the game socket's data decrypts them.
        net->SetAES_KEY(socket->GetDecrypt(reply.GetByteArray("k1")));
        net->SetAES_IV(socket->GetDecrypt(reply.GetByteArray("k2")));
        files.clear();
        for (const auto& each : *reply.GetGSArray("4")) {
            const GSObject& item = *each.GetGSObject();
            const auto* type = OrvaneDataDBType::GetByKey(item.GetByte("1"));
            // Skips types that this client doesn't know, and entries with 1 in field "3".
            if (type && item.GetByte("3") != 1) files.push_back({type, item.GetShort("2"), item.GetInt("5") != 0});
        }
        // Called for its effect alone, so that the manager exists before ShowSample reads a text
        // through it.
        OrvaneDataManager::Instance();
        ShowSample(0);
    }

    /// A data base holds one language at a time, so each is installed in turn.
    void ShowSample(size_t place) {
        const auto texts = std::ranges::find(files, +OrvaneDataDBType::LANGUAGE, &File::type);
        // Without a file of texts there are no samples, and after the last language they are
        // complete. Either way the real installation begins. It includes the texts once more,
        // since the last sample left its own language in the data base.
        if (texts == files.end() || place == Language::Rows().size()) {
            begun = installed = 0;
            // Starts several chains side by side. Each goes on with the next free file when its
            // own is installed.
            for (int i = 0; i < NetworkManager::Instance()->orvaneServerInfo.maxDBSimultaneousDownload; i++) Download();
            return;
        }
        const Language* language = &Language::Rows()[place];
        Show(progress, Format("Texts in {0}", language->Code));
        Install(*texts, *language, [=, this] {
            // Cleared between installing and reading, so that the sample comes from the new file
            // and not from the language before.
            OrvaneDB::Instance().Clear();
            Show(samples[language], OrvaneDataManager::languageDataManager->GetDBLanguageByID(welcome, ""),
                 FontOf(*language));
            ShowSample(place + 1);
        });
    }

    // A file is claimed by raising begun, and counted in installed when it is done. With five
    // files and two chains, begun is 2 at first and reaches 5 while files are still on their way;
    // chains that find nothing more to claim just end. The one that installs the fifth file goes
    // on to the bundles, so this happens once.
    void Download() {
        if (begun == files.size()) return;
        Install(files[begun++], *Language::GetByKey(UserGameSettings::LanguageSetting()), [this] {
            Show(progress, Format("{0} of {1} files installed", ++installed, files.size()));
            if (installed == files.size()) FetchBundles();
            else Download();
        });
    }

    // Downloads a file, then writes it to the data base on a worker thread, and calls next when
    // that has succeeded. Version 12 of a file of texts is requested as its name, "_12", a dot and
    // the language's code; other files have no code.
    void Install(const File& file, const Language& language, std::function<void()> next) {
        std::string name = Format("{0}_{1}", file.type->fileName(), file.version);
        if (file.type == OrvaneDataDBType::LANGUAGE || file.type == OrvaneDataDBType::SCENARIO_LANGUAGE)
            name += Format(".{0}", language.Code);
        const auto net = NetworkManager::Instance();
        const auto arrived = [=, this, key = net->AES_IV()](const std::string& bytes) {
            // Holds copies of everything that it needs, as this method's arguments are gone by the
            // time the worker runs.
            const auto install = [=] {
                SQLHelper::ResourceToDB(key, *file.type, name, file.zipped, Bytes(bytes.begin(), bytes.end()));
            };
            work.Add(OnWorker(install).Subscribe(this, next, Fail));
        };
        // The "Z" is just part of the address. The data base gets the plain name, and learns from
        // the flag whether to unpack.
        const std::string url = net->orvaneServerInfo.dataDownURL + (file.zipped ? "Z" : "") + name;
        work.Add(WebRequest::GetBytes(url).TimeOut(10).Subscribe(this, arrived, Fail));
    }

    void FetchBundles() {
        Show(progress, "Bundles");
        const auto listed = [this](const std::string& list) {
            const auto bundles = BundlePatchManager::Instance();
            bundles->SetDownloadInfo(AssetBundleDownLoadInfo::FromText(list).Items);
            work.Add(bundles->PatchStart().Subscribe(this, &StandInStart::Load, Fail));
        };
        const std::string& url = NetworkManager::Instance()->orvaneServerInfo.assetPatchListURL;
        work.Add(WebRequest::Get(url).TimeOut(60).Subscribe(this, listed, Fail));
    }

    // The first handler is called with the progress, the last one when all tables are read. Texts
    // of the game can be shown from then on.
    void Load() {
        const auto reading = [this](float read) {
            Show(progress, Format("Reading the tables: {0:F0} of {1}", read, int(eDataManagerType::Count)));
        };
        work.Add(ReadAllTables().Subscribe(this, reading, Fail, [this] {
            Show(progress, Format("{0} files installed, all tables read", installed));
            Show(result, cText::GetText(smallTalk), FontOf(*Language::GetByKey(UserGameSettings::LanguageSetting())));
            loaded = true;
        }));
    }

    static void Fail(const Failure& failure) {
        Debugs::LogError(failure.Message());
        NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                       cText::GetTextMessage(261554, failure.Message()));
    }

    // ---- The screen

    Ref<PlainText> Line(float x, float y, float height, Color color = {}, float pivot = 0.5f) {
        const auto object = SceneObject::Create("Line", &Object());
        object->SetLocalPosition({x, y, 0});
        const auto line = object->Add<PlainText>();
        line->lineHeight = height;
        // A line of height 0.45 gets a font of 26 pixels, and one of height 1 gets 58.
        line->fontSize = RoundToInt(height * 58); // a pixel of the font to one of the window
        line->color = color;
        // 0 puts the text's left end at x, 0.5 its middle and 1 its right end.
        line->pivot.x = pivot;
        return line;
    }

    static void Show(Ref<PlainText> line, std::string text, std::string font = "Default") {
        // OnFrame calls this each frame, so an unchanged text must cost nothing. A new font with
        // the same text is ignored too.
        if (text == line->text) return;
        line->text = std::move(text);
        line->fontName = std::move(font);
        line->Refresh();
    }

    /// That of an edition which has the language, this one first.
    static std::string FontOf(const Language& language) {
        using enum ProjectType;
        // The current edition may come up twice, which does no harm: if it had no font the first
        // time, the search just moves on.
        for (const auto edition : {Project::currentType(), Castor_Global, Pollworth_TW, Halden_Japan, Marlowe_TH})
            if (auto name = ProjectSettingInfoFactory::Create(edition).GetFontName(language.Key); !name.empty())
                return name;
        return "Default";
    }

    static std::string_view NameOf(const NetworkStateType* state) {
// Turns the list of states into a chain of comparisons, so an entry Lobby returns "Lobby". States
// are compared by address, and one that isn't in the list gives an empty name.
#define NAME(name, ...) if (state == NetworkStateType::name) return #name;
        NETWORK_STATES(NAME)
#undef NAME
        return {};
    }

    static bool HasPopup() { return !OrvaneUIManager::Instance()->SystemUIItemList().empty(); }

    static constexpr int welcome = 100901, smallTalk = 150001; // texts of the sample world
    static constexpr Color pale{0.66f, 0.72f, 0.84f, 1};

    Ref<PlainText> state, progress, result;
    // The keys are addresses of the rows in Language::Rows, so the rows have to stay where they
    // are.
    std::map<const Language*, Ref<PlainText>> samples;
    Subscriptions work;
    std::vector<File> files;
    // Begun is never less than installed; the difference is the number of files on their way.
    size_t begun = 0, installed = 0;
    bool loaded = false;
};
