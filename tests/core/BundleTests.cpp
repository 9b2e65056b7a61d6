/*
 * Takes bundles from packing through loading, counting and release to updates from a server.
 * Application packs a small catalogue into Content and starts the AssetBundleManager with it, and
 * Server answers Http with files that a test offers. Work that takes time moves on only while the
 * World runs, so the tests step it and then look at answers, counts and files. The manager, the
 * update and the Http handler are shared by the process, which is why Application and Server are
 * made afresh in a test.
 */
#include "TestGame.h"
#include "app/Game.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "core/bundles/AssetBundleUpdate.h"
#include "core/bundles/AssetLoaders.h"
#include "core/bundles/Xxtea.h"
#include "net/Http.h"
#include "platform/Device.h"
#include "render/Sprite.h"
#include "store/DataFolder.h"
#include "ui/Graphic.h"
#include <doctest/doctest.h>

namespace {
constexpr std::string_view Key = "0123456789abcdef";

// Digest and size are taken from the bytes as they are stored, so for a locked bundle they must be
// those of the encrypted form.
BundleInfo Listed(std::string name, std::string_view bytes, std::vector<std::string> dependencies = {}) {
    return {.Dependency = std::move(dependencies),
            .MD5 = BundleInfo::EncryptMD5(bytes),
            .Name = std::move(name),
            .Size = static_cast<uint32_t>(bytes.size())};
}

// Gives every bundle the same layout: a Note that tells which bundle it came from, and a sheet of
// two parts.
std::string Packed(std::string_view text) {
    return AssetBundle::Pack({{"Note.txt", std::string(text)}, {"sheet/One.txt", "1"}, {"sheet/Two.txt", "2"}});
}

// An application with four bundles: ui needs fonts and icons, and a locked one.
struct Application {
    // The catalogue is written and the manager started last, when the files that it names are in
    // Content.
    Application() {
        Content::RegisterFiles<TextAsset>(".txt");
        Content::Open({});
        VersionConfig catalogue{.VersionNum = 3, .BundleRelativePath = "bundles"};
        Add(catalogue, Listed("ui", Packed("ui"), {"fonts", "icons"}), Packed("ui"));
        Add(catalogue, Listed("fonts", Packed("fonts")), Packed("fonts"));
        Add(catalogue, Listed("icons", Packed("icons")), Packed("icons"));
        const std::string locked = XXTEA::Encrypt(Packed("locked"), Key);
        BundleInfo info = Listed("config/locked", locked);
        info.Encrypted = true;
        Add(catalogue, info, locked);
        Content::Put("assetpack/vc.bytes", WriteJson(catalogue));
        Bundles().Init("assetpack/vc", Key);
    }
    // Takes away the handler that a Server may have set, which refers to that Server. Tests
    // declare the Server after the Application, so it is already gone when this runs.
    ~Application() { Http::Answer({}); }

    static void Add(VersionConfig& catalogue, BundleInfo info, std::string bytes) {
        Content::Put(Text("bundles/", info.Name, ".bytes"), std::move(bytes));
        catalogue.Bundles.push_back(std::move(info));
    }
    static AssetBundleManager& Bundles() { return AssetBundleManager::Instance(); }

    // Drives the loads and downloads: what is asked for asynchronously ends while this runs.
    World world;
};

// Each call is a load that counts and isn't given back here, so a test has to unload the bundle
// once for each call.
std::string NoteOf(std::string_view bundle) {
    const auto* note = AssetBundleManager::Instance().LoadAsset<TextAsset>(bundle, "Note");
    return note ? note->text : "none";
}
}

TEST_CASE("the cipher reads what others wrote") {
    const std::string secret("\x44\xb0\x8d\x5d\x74\xd5\xd9\xc9\x6a\x2d\xae\xdd", 12);
    CHECK(XXTEA::Decrypt(secret, Key) == "hello");
    CHECK(XXTEA::Decrypt(secret, "0123456789abcdeX") == std::nullopt);
    // Only the first 16 bytes of a key count, so what follows them changes nothing.
    CHECK(XXTEA::Decrypt(secret, Text(Key, "and more")) == "hello");
    CHECK(XXTEA::Decrypt("", Key) == "");
    // A length that isn't a whole number of 4-byte words can't come from the cipher.
    CHECK(XXTEA::Decrypt("abc", Key) == std::nullopt);
    // A short key is filled up with zero bytes, so "short" and "short" with a zero behind it are
    // the same key. The length is given because the zero would otherwise end the text.
    for (const std::string_view text : {"a", "four", "a longer text, of a few words"})
        CHECK(XXTEA::Decrypt(XXTEA::Encrypt(text, "short"), std::string_view("short\0", 6)) == text);
}

TEST_CASE("a catalogue that leads out of its folder is refused") {
    const Log::Capture log;
    // Sends the catalogue through its JSON form, as if it had been read from a file, and tells
    // whether the parser took it.
    const auto isSound = [](std::string_view folder, std::string_view name, std::string_view digest) {
        VersionConfig config{.BundleRelativePath = std::string(folder),
                             .Bundles = {{.MD5 = std::string(digest), .Name = std::string(name)}}};
        return VersionConfig::ParseJson(WriteJson(config), "vc").has_value();
    };
    const std::string digest(32, 'a');
    CHECK(isSound("bundles/new", "config/tables", digest));
    CHECK(isSound("bundles", "tables", ""));
    // Folder and bundle name obey the same rules: relative, parted by '/', and without empty, "."
    // or ".." parts, even where "a/../b" would stay inside.
    for (const std::string_view path : {"", "/x", "x/", "a//b", ".", "../x", "a/../b", "a/./b", "a\\b"}) {
        CAPTURE(path);
        CHECK_FALSE(isSound(path, "tables", digest));
        CHECK_FALSE(isSound("bundles", path, digest));
    }
    // The digest becomes part of a file name, so it can lead out of the folder just like a path.
    CHECK_FALSE(isSound("bundles", "tables", "../../x"));
    CHECK_FALSE(
        VersionConfig::ParseJson(R"({"BundleRelativePath": "b", "Bundles": [{"Name": "x"}, {"Name": "x"}]})", "vc"));
    CHECK_FALSE(VersionConfig::ParseJson("{\"VersionNum\": ", "vc"));
    // The digest goes in front of the last part of the name, and the folder stays as it is.
    CHECK(Listed("config/tables", "").GetUpdatedBundleName() == "config/d41d8cd98f00b204e9800998ecf8427e_tables");
}

TEST_CASE("the updated catalogue is used unless it is older or broken") {
    Application application;
    const std::string updated = Device::Version() + "/assetpack/vc.bytes";
    VersionConfig config{.VersionNum = 3, .BundleRelativePath = "other"};
    // The updated catalogue lists no bundles and the packaged one lists four, so an empty list of
    // names tells which one is in use.
    const auto versionWith = [&](std::string_view bytes) {
        DataFolder::Write(updated, bytes);
        application.Bundles().Init("assetpack/vc", Key);
        return application.Bundles().GetAllBundleNames().empty() ? "updated" : "packaged";
    };
    // The same version number as the packaged one is enough.
    CHECK(versionWith(WriteJson(config)) == "updated");
    config.VersionNum = 2;
    CHECK(versionWith(WriteJson(config)) == "packaged");
    // An older catalogue is deleted, while one that can't be read is moved aside under another
    // name.
    CHECK_FALSE(DataFolder::Exists(updated));
    const Log::Capture log;
    CHECK(versionWith("{\"Vers") == "packaged");
    CHECK(DataFolder::Exists(updated + ".broken"));

    Content::Remove("assetpack/vc");
    Content::Put("assetpack/vc.bytes", "{}");
    // There is nothing left to fall back on, so a broken packaged catalogue stops the start.
    CHECK_THROWS(application.Bundles().Init("assetpack/vc", Key));
}

TEST_CASE("a bundle stays until each load of it is given back, with those it depends on") {
    Application application;
    AssetBundleManager& bundles = application.Bundles();
    // Loads ui twice and, through it, fonts and icons. The third call adds a load of icons for its
    // own sake.
    CHECK(NoteOf("ui") == "ui");
    CHECK(NoteOf("ui") == "ui");
    CHECK(NoteOf("icons") == "icons");
    // This reference doesn't hold the asset: it turns null once the last unload takes the note
    // away.
    const Ref<TextAsset> note = Content::Get<TextAsset>("ui/Note");
    bundles.UnloadAssetBundle("ui");
    CHECK(note);
    bundles.UnloadAssetBundle("ui");
    // The second unload matches the second load, so ui goes and takes fonts along.
    CHECK(!note);
    CHECK_FALSE(bundles.IsLoaded("fonts"));
    CHECK(bundles.IsLoaded("icons"));  // loaded once for itself
    bundles.UnloadAssetBundle("icons");
    CHECK_FALSE(bundles.IsLoaded("icons"));

    // Loaded with true, ui outlasts an unload and a general one whose second argument is false. It
    // goes when that argument is true as well.
    bundles.LoadAssetBundle("ui", true);
    bundles.UnloadAssetBundle("ui", 5);
    bundles.UnloadAllAssetBundles(true, false);
    CHECK(bundles.IsLoaded("fonts"));
    bundles.UnloadAllAssetBundles(true, true);
    CHECK_FALSE(Content::Has("ui/Note"));

    bundles.LoadAssetBundle("ui");
    // With false as the first argument, the assets stay in Content although their bundle is let
    // go.
    bundles.UnloadAllAssetBundles(false, false);
    CHECK(Content::Has("ui/Note"));
    bundles.LoadAssetBundle("fonts");
    // Removes assets whose bundle is no longer loaded. The note of fonts stays, since that bundle
    // was loaded just before.
    bundles.UnloadUnusedAssets();
    CHECK_FALSE(Content::Has("ui/Note"));
    CHECK(Content::Has("fonts/Note"));
}

TEST_CASE("loads under way are shared, and may be given back before they end") {
    Application application;
    AssetBundleManager& bundles = application.Bundles();
    // Both calls join one load and get the same bundle, but they count as two, so it takes two
    // unloads below to let ui go.
    const auto first = bundles.LoadAssetBundleAsync("ui"), second = bundles.LoadAssetBundleAsync("ui");
    const auto text = bundles.LoadAssetAsync<TextAsset>("config/locked", "Note");
    CHECK(first.IsRunning());
    application.world.Run(0.1f);
    CHECK(*first.Answer());
    CHECK(*first.Answer() == *second.Answer());
    CHECK((*text.Answer())->text == "locked");
    bundles.UnloadAssetBundle("ui");
    CHECK(bundles.IsLoaded("ui"));
    bundles.UnloadAssetBundle("ui");
    CHECK_FALSE(bundles.IsLoaded("ui"));

    const auto unwanted = bundles.LoadAssetBundleAsync("ui");
    // Given back before it has ended, the load still finishes for whoever waits, but with null,
    // and leaves neither assets nor dependencies behind.
    bundles.UnloadAssetBundle("ui");
    application.world.Run(0.1f);
    CHECK_FALSE(unwanted.IsRunning());
    CHECK(!*unwanted.Answer());
    CHECK_FALSE(bundles.IsLoaded("fonts"));
    CHECK_FALSE(Content::Has("ui/Note"));
}

TEST_CASE("a load that fails ends for all who wait and leaves nothing behind") {
    Application application;
    AssetBundleManager& bundles = application.Bundles();
    Log::Capture log;
    // The first 30 bytes alone can't be unpacked, so ui fails although its dependencies are whole.
    Content::Put("bundles/ui.bytes", Packed("ui").substr(0, 30));
    const auto first = bundles.LoadAssetBundleAsync("ui"), second = bundles.LoadAssetBundleAsync("ui");
    application.world.Run(0.1f);
    CHECK_FALSE(first.IsRunning());
    CHECK_FALSE(second.IsRunning());
    CHECK(!*second.Answer());
    CHECK(bundles.LoadAssetBundle("ui") == nullptr);
    // The dependencies that were loaded for ui are given back when it fails, so no bundle stays
    // loaded.
    for (const std::string& name : bundles.GetAllBundleNames()) CHECK_FALSE(bundles.IsLoaded(name));

    CHECK(bundles.LoadAssetBundle("nothing") == nullptr);
    CHECK(log.Has("Asset bundle loading error! Bundle info not found for name:nothing"));
    // A locked bundle from the package has to be loaded asynchronously, as in the test above.
    CHECK(bundles.LoadAssetBundle("config/locked") == nullptr);
    CHECK(log.Has("In package asset bundle cannot be loaded synchronously. Bundle name: config/locked"));
    CHECK(bundles.LoadAsset<TextAsset>("icons", "Nobody") == nullptr);
    CHECK(log.Has("Asset loading failed bundle:icons, asset:Nobody"));
}

TEST_CASE("a scene comes out of its bundle, beside the others or in their place") {
    Application application;
    AssetBundleManager& bundles = application.Bundles();
    VersionConfig config = bundles.LocalVersionConfig();
    // Added to a copy of the catalogue, which takes effect once it is saved.
    Application::Add(config, {.Name = "scenes/isle"},
                     AssetBundle::Pack({{"Beach.json", "{\"name\": \"x\"}"}, {"Cave.json", "{\"name\": \"x\"}"}}));
    bundles.SaveVersionConfig(config);
    const auto beach = bundles.LoadSceneAsync("scenes/isle", "Beach", true),
               cave = bundles.LoadSceneAsync("scenes/isle", "Cave", true);
    application.world.Run(0.1f);
    // A scene is named after its file, not after the "name" in its text.
    CHECK((*beach.Answer())->Name() == "Beach");
    CHECK(Scenes::All().size() == 2);
    // With false as the last argument the new scene takes the place of both others.
    bundles.LoadSceneAsync("scenes/isle", "Beach", false);
    application.world.Run(0.1f);
    CHECK(Scenes::All().size() == 1);
}

TEST_CASE("asked for a name without a language, the localised bundle is found") {
    Application application;
    VersionConfig config{.BundleRelativePath = "bundles",
                         .Bundles = {{.Name = "texts.en"}, {.Name = "texts.fr"}, {.Name = "ui"}}};
    application.Bundles().SaveVersionConfig(config);
    // Without an extension set, the bare name matches neither texts.en nor texts.fr.
    CHECK_FALSE(application.Bundles().AssetBundleExists("texts"));
    AssetBundleManager::LocalizeExtension = "fr";
    CHECK(application.Bundles().AssetBundleExists("texts"));
    // A name that is listed as it stands is found too, whatever the language.
    CHECK(application.Bundles().AssetBundleExists("texts.en"));
    CHECK(application.Bundles().AssetBundleExists("ui"));
    // The extension is static and would otherwise be seen by later tests.
    AssetBundleManager::LocalizeExtension.clear();

    std::string bundle, asset;
    // The last '/' parts the bundle from the asset.
    CHECK(AssetBundleUtils::ResolveAssetPath("config/tables/ActivityConfig", bundle, asset));
    CHECK(Text(bundle, " ", asset) == "config/tables ActivityConfig");
    for (const std::string_view path : {"", "  ", "ActivityConfig", "/ActivityConfig"})
        CHECK_FALSE(AssetBundleUtils::ResolveAssetPath(path, bundle, asset));
    // A path that can't be split clears both results, so nothing is left of the successful call
    // before.
    CHECK(bundle + asset == "");
}

TEST_CASE("an asset reference gives back what it loaded, and only that") {
    Application application;
    AssetBundleManager& bundles = application.Bundles();
    CHECK(AssetRef::Parse("Note") == nullptr);
    AssetRef& note = *AssetRef::Parse("ui/Note");
    AssetRef& sheet = *AssetRef::Parse("ui/sheet*");
    // References with the same path are one shared object, so loads through either are counted
    // together.
    CHECK(&note == AssetRef::Parse("ui/Note"));
    // With a star at the end the whole path is the bundle, and its last part is also the asset's
    // name.
    CHECK(Text(note.AssetBundlePath(), " ", note.AssetName(), ", ", sheet.AssetBundlePath(), " ", sheet.AssetName()) ==
          "ui Note, ui/sheet sheet");

    bundles.LoadAssetBundle("ui");
    // The load just before wasn't made through a reference, so there is nothing to give back and
    // ui stays.
    AssetRef::ReleaseAll();
    CHECK(bundles.IsLoaded("ui"));
    note.Load<TextAsset>();
    const auto late = note.LoadAsync<TextAsset>();
    // The asset is there already, so the answer comes without the world running.
    CHECK((*late.Answer())->text == "ui");
    note.Release();
    CHECK(note.TryGetCache<TextAsset>());
    note.Release();
    CHECK(!note.TryGetCache<TextAsset>());
    // Two loads through the reference and two releases cancel out; what keeps ui now is the direct
    // load from above.
    CHECK(bundles.IsLoaded("ui"));
    bundles.UnloadAssetBundle("ui");
    CHECK_FALSE(bundles.IsLoaded("ui"));

    // The sheet consists of sheet/One and sheet/Two. This load of ui isn't given back by hand: the
    // releaser does it when the panel is destroyed.
    CHECK(bundles.LoadAssetWithSubAssets<TextAsset>("ui", "sheet").size() == 2);
    SceneObject& panel = application.world.Root().AddChild("panel");
    AssetBundleAutoReleaser::AutoReleaseAssetBundle(panel, "ui");
    DestroyNow(panel);
    CHECK_FALSE(bundles.IsLoaded("ui"));
}

TEST_CASE("components make and show what comes in a bundle, and give it back with their object") {
    Application application;
    Content::Register<PrefabInstantiator, SpriteLoader, Image>();
    Content::RegisterFiles<Sprite>(".png");
    const std::string picture = std::string("\x89PNG").append(20, '\1');
    // Replaces the packaged icons with a template and a picture. The bytes no longer match the
    // digest in the catalogue, yet a packaged bundle is loaded all the same.
    Content::Put("bundles/icons.bytes", AssetBundle::Pack({{"Hat.json", R"({"name": "hat"})"}, {"Gold.png", picture}}));
    // "@Holder" refers to a sibling in the same template, so the hat ends up beneath Holder and
    // not beneath its maker.
    Content::Put("Shelf.json", R"({"name": "shelf", "children": [
        {"name": "maker", "PrefabInstantiator": {"bundleName": "icons", "assetName": "Hat", "root": "@Holder"}},
        {"name": "picture", "Image": {}, "SpriteLoader": {"bundleName": "icons", "assetName": "Gold"}},
        {"name": "Holder"}]})");
    SceneObject& shelf = Content::Get<TemplateFile>("Shelf")->Make(application.world.Root());
    application.world.Run(0.1f);
    CHECK(shelf.FindChild("Holder/hat"));
    CHECK(shelf.FindChild("picture")->Get<Image>()->sprite->path == "icons/Gold");
    // Both children loaded icons once, so the bundle goes only if both give it back.
    DestroyNow(shelf);
    CHECK_FALSE(application.Bundles().IsLoaded("icons"));
}

namespace {
// A server that holds a newer catalogue in another folder, with what the events told.
struct Server {
    Server() {
        catalogue = {.VersionNum = 4, .BundleRelativePath = "newer"};
        // The handler keeps a pointer to this object, so a Server must stay where it was made. It
        // notes the last part of each address and answers 404 for files that it doesn't have.
        Http::Answer([this](const HttpRequest& request, HttpReply& reply) {
            asked.push_back(request.address.substr(request.address.rfind('/') + 1));
            const auto found = files.find(request.address);
            reply = {.status = found == files.end() ? 404 : 200, .body = found == files.end() ? "" : found->second};
            return true;
        });
    }
    void Offer(std::string name, std::string bytes) {
        // The entry is made before the bytes are moved into the file list, as digest and size are
        // read from them.
        const BundleInfo info = Listed(std::move(name), bytes);
        files[Text("https://host/", info.GetUpdatedBundleName(), ".bytes")] = std::move(bytes);
        catalogue.Bundles.push_back(info);
    }
    std::string Update(World& world) {
        // Written anew on each call, so changes that a test makes to the catalogue reach the next
        // update.
        files["https://host/vc.bytes"] = WriteJson(catalogue);
        AssetBundleUpdate& update = AssetBundleUpdate::Instance();
        struct Witness : Component {
            // Agrees at once to the download that is announced; without this call it wouldn't
            // begin.
            void OnNeeded(uint32_t bytes) {
                diary += Text("needs ", bytes, "; ");
                AssetBundleUpdate::Instance().StartUpdating();
            }
            void OnOne(const UpdateInfo& info) {
                diary += Text(info.bundleName, " ", info.numBundleUpdated, "/", info.numBundle, "; ");
            }
            void OnAll() { diary += "done"; }
            void OnFailed(const UpdateInfo& info) { diary += Text("failed ", info.bundleName, "; "); }
            std::string diary;
        };
        auto& witness = world.Root().AddChild("witness").Add<Witness>();
        update.OnUpdateNeeded.Add<&Witness::OnNeeded>(&witness);
        update.OnOneUpdated.Add<&Witness::OnOne>(&witness);
        update.OnAllUpdated.Add<&Witness::OnAll>(&witness);
        update.OnUpdateFailed.Add<&Witness::OnFailed>(&witness);
        update.CheckUpdate("https://host/vc");
        world.Run(0.3f);
        // Copied first, because the diary belongs to the component that the next line destroys.
        const std::string diary = witness.diary;
        DestroyNow(witness.Object());
        return diary;
    }

    VersionConfig catalogue;
    std::map<std::string, std::string> files;
    std::vector<std::string> asked;
};
}

TEST_CASE("an update brings what is new or changed, and it is used at once and at the next start") {
    Application application;
    Server server;
    server.Offer("ui", Packed("new ui"));
    server.Offer("fonts", Packed("fonts"));  // as it was
    server.Offer("extra", Packed("extra"));
    // Fonts has the same digest as before and is left out of the size and the count. With the
    // catalogue that makes three requests.
    CHECK(server.Update(application.world) ==
          Text("needs ", Packed("new ui").size() + Packed("extra").size(), "; ui 1/2; extra 2/2; done"));
    CHECK(server.asked.size() == 3);
    // The first pass uses the update straight away, the second after a fresh Init that finds it on
    // disk. The server doesn't list icons, yet the packaged bundle stays usable.
    for (int start = 0; start < 2; ++start) {
        CHECK(application.Bundles().VersionNumber() == 4);
        CHECK(NoteOf("ui") == "new ui");
        CHECK(NoteOf("fonts") == "fonts");
        CHECK(NoteOf("extra") == "extra");
        CHECK(NoteOf("icons") == "icons");
        application.Bundles().UnloadAllAssetBundles(true, true);
        application.Bundles().Init("assetpack/vc", Key);
    }
    // Nothing differs any more, so no need is announced and nothing is fetched.
    CHECK(server.Update(application.world) == "done");

    // The next one looks for its files in yet another folder.
    server.catalogue.VersionNum = 5;
    server.catalogue.BundleRelativePath = "newest";
    // With a new folder, ui and extra are fetched again although their content is unchanged.
    CHECK(server.Update(application.world).ends_with("ui 1/2; extra 2/2; done"));
    CHECK(NoteOf("ui") == "new ui");
}

TEST_CASE("players have their tables from the packed bundles alone, and an update changes their game") {
    // Turns the static switch back even if the test ends early. Declared first, it is destroyed
    // after the game and the server.
    const struct Players {
        Players() { AssetBundleManager::bringsTables = true; }
        ~Players() { AssetBundleManager::bringsTables = false; }
    } players;
    {
        const World world;
        const Log::Capture log;
        OpenContent();
        CHECK(!ConfigManager::LoadConfig<LevelConfigTable>());  // no bundle is open
    }
    TestGame game({.chapter = 1});

    AssetBundle::Files tables;
    for (const std::string& path : Content::List("config/tables"))
        Content::ReadFile(path + ".csv", tables[path.substr(path.rfind('/') + 1) + ".csv"]);
    std::string& levels = tables["LevelConfig.csv"];
    // The line break in front ties the search to the start of a row, so a 101 inside another cell
    // isn't taken. Ten commas further on begins the eleventh cell, which is replaced up to the
    // next comma.
    size_t coins = levels.find("\n101,");  // the chapter's first stage
    for (int column = 0; column < 10; ++column) coins = levels.find(',', coins + 1);
    levels.replace(coins + 1, levels.find(',', coins + 1) - coins - 1, "777");
    Server server;
    server.Offer("config/tables", AssetBundle::Pack(tables));
    CHECK(server.Update(game.GetWorld()).ends_with("done"));
    // The restart is there so that the game reads its tables again, now from the updated bundle.
    game.Restart();
    game.Open("Battle");
    CHECK(game.Shows("777"));
}

TEST_CASE("ten bundles are fetched six at a time") {
    Application application;
    Server server;
    for (int i = 0; i < 10; ++i) server.Offer(Text("b", i), Packed(Text(i)));
    AssetBundleUpdate& update = AssetBundleUpdate::Instance();
    server.files["https://host/vc.bytes"] = WriteJson(server.catalogue);
    update.CheckUpdate("https://host/vc");
    // Stepped by hand instead of with Server::Update, so that the requests can be counted between
    // two frames.
    application.world.Frame(0.01f);
    application.world.Frame(0.01f);
    update.StartUpdating();
    application.world.Frame(0.01f);
    // Six of the ten bundles are under way; the other four are asked for during the run below.
    CHECK(server.asked.size() == 1 + 6);  // the catalogue was one
    application.world.Run(0.2f);
    CHECK(server.asked.size() == 11);
    CHECK(application.Bundles().VersionNumber() == 4);
}

TEST_CASE("what can't be trusted is not used") {
    Application application;
    Server server;
    const Log::Capture log;
    // The test runs anew from its top for each SUBCASE, so each has its own application and
    // server, and the two checks at the end follow every one of them.
    server.Offer("ui", Packed("new ui"));
    SUBCASE("a file with another digest") {
        // The length stays the same, so only the digest can tell. The bundle is still the sole
        // file here, as the catalogue is added by Update.
        server.files.begin()->second.back() = 'X';
        CHECK(server.Update(application.world).ends_with("failed ui; "));
        // The bytes must be checked before they are written, for nothing may remain in the data
        // folder.
        CHECK(DataFolder::List("").empty());
    }
    SUBCASE("a missing file") {
        server.files.clear();
        CHECK(server.Update(application.world).ends_with("failed ui; "));
    }
    SUBCASE("a catalogue without a digest") {
        // The parser accepts an empty digest, but an update doesn't. It is the catalogue that
        // fails, so no bundle is named.
        server.catalogue.Bundles[0].MD5.clear();
        CHECK(server.Update(application.world) == "failed ; ");
    }
    SUBCASE("a catalogue that leads elsewhere") {
        server.catalogue.BundleRelativePath = "../..";
        CHECK(server.Update(application.world) == "failed ; ");
    }
    SUBCASE("an address without encryption") {
        AssetBundleUpdate::Instance().CheckUpdate("http://host/vc");
        application.world.Run(0.1f);
        // Refused before a request is sent, not after the reply.
        CHECK(server.asked.empty());
    }
    CHECK(application.Bundles().VersionNumber() == 3);
    CHECK(NoteOf("ui") == "ui");
}

TEST_CASE("a damaged bundle is found and fetched again") {
    Application application;
    Server server;
    server.Offer("ui", Packed("new ui"));
    server.Update(application.world);
    const std::string file = application.Bundles().GetUpdatedPath(server.catalogue.Bundles[0], server.catalogue);
    DataFolder::Write(file, "damaged");
    AssetBundleUpdate& update = AssetBundleUpdate::Instance();
    // Finding the damage also sets NeedFixBundles in the local catalogue.
    CHECK_FALSE(update.VerifyLocalBundles());
    CHECK(application.Bundles().LocalVersionConfig().NeedFixBundles);
    // The server's catalogue is the same as before, so it is the damage that brings ui here again.
    // The flag is cleared once the bundle is whole.
    CHECK(server.Update(application.world).ends_with("ui 1/1; done"));
    CHECK_FALSE(application.Bundles().LocalVersionConfig().NeedFixBundles);
    CHECK(update.VerifyLocalBundles());
    CHECK(NoteOf("ui") == "new ui");
}
