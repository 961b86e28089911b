/*
 * Disturbs the start of the game and checks that it ends in a playable game or in a question that
 * allows another try. Most tests start once undisturbed, then change the server's replies or the
 * stored files and reboot the same game, which meets what the first start left behind. The last
 * one has the server down from the beginning. The window draws into memory, so pictures and fonts
 * are really needed.
 */
#include "StartTest.h"
#include "framework/Member.h"
#include "framework/MiniGameBoot.h"
#include "game/CUI.h"

#include <filesystem>
#include <regex>

namespace {

// The real game in a window, where its screens need their pictures.
struct StartFaultsTest : StartTest {
    StartFaultsTest() { screen = &window; }
    ~StartFaultsTest() override
    {
        // Done in this body because the window is a member and is destroyed after it. The second
        // lets work that is still pending finish.
        Roots::current().shutdown();
        program.loop.advance(1s);
    }
    bool isPlayable() { return static_cast<CMain&>(game()).loadCompleted; }
    // The window's record begins with the title, and a bar separates it from the rest.
    bool asks() const { return windows.last().starts_with("Loading error|"); }
    void reboot()
    {
        game().booter->reboot();
        program.loop.advance(1s);
        // Waits up to two simulated minutes but stops as soon as the game can be played or asks.
        for (int second = 0; second < 120 && !isPlayable() && !asks(); ++second)
            program.loop.advance(1s);
    }

    Window window { "test", 960, 640, Gpu::Target::Memory };
};

// Each call of the start fails in another way, or in every way if LONG is set in the environment.
TEST_F(StartFaultsTest, EndInTheGameOrInAQuestion)
{
    const std::pair<const char*, server::Trouble> faults[] {
        { "refused", { .code = "unknownError" } },
        { "broken", { .status = 500 } },
        { "malformed", { .reply = server::Trouble::Malformed } },
        { "dropped", { .reply = server::Trouble::Cut } },
        { "silent", { .reply = server::Trouble::None } },
        { "late", { .late = 8s } },
    };
    const char* const calls[] { "/teams", "/connect", "/buildings", "versions_light.json", "/strategies", "/matches",
        "/league", "/polling", ".json", ".amf", ".mp3", ".png" };
    const bool all = std::getenv("LONG");
    start();
    ASSERT_TRUE(isPlayable()) << Log::traces();
    for (std::size_t call = 0; call < std::size(calls); ++call) {
        for (std::size_t way = 0; way < std::size(faults); ++way) {
            // Without LONG, call number n gets fault n % 6, so ".json", number 8, is malformed.
            // Twelve calls then use each fault twice instead of taking 72 reboots.
            if (!all && way != call % std::size(faults))
                continue;
            auto [name, fault] = faults[way];
            SCOPED_TRACE(std::string(calls[call]) + " " + name);
            fault.path = calls[call];
            host.cause(fault);
            reboot();
            EXPECT_TRUE(isPlayable() || asks()) << windows.last();
            // The trouble must be over before "Try again" is chosen, or the second try would meet
            // it as well.
            host.endTroubles();
            if (!isPlayable() && asks())
                windows.choose("Try again");
            program.loop.advance(3s);
            EXPECT_TRUE(isPlayable()) << windows.last();
            EXPECT_FALSE(logged("Uncaught")) << Log::traces();
            // A later reboot would build on a broken game and tell nothing new.
            if (HasFailure())
                return;
        }
    }
}

// A network that wants a log-in first may have answered in place of the server, with any kind of data.
TEST_F(StartFaultsTest, ReplaceStoredFilesThatCannotBeUsed)
{
    for (const std::string file : { "config/config.json", "config/data.amf" })
        program.files.install().file(file).write(Folder(FILES).file(file).read());
    start();
    ASSERT_TRUE(isPlayable()) << Log::traces();
    program.loop.advance(2s);
    std::map<std::filesystem::path, Bytes> stored;
    for (const auto* folder : { "assets", "config" })
        for (const auto& entry :
            std::filesystem::recursive_directory_iterator(program.files.storage().folder(folder).path())) {
            const File file(entry.path());
            const auto kind = entry.path().extension();
            // The list of versions is left as it is and is not compared afterwards.
            if (!entry.is_regular_file() || entry.path().filename() == "versions_light.json")
                continue;
            stored[entry.path()] = file.read();
            // The tables stay well-formed but hold a mere text, as do the JSON files below.
            // Reading them succeeds, so the game has to notice the wrong content.
            if (kind == ".amf")
                file.write(writeAmf("Log in"));
            else
                file.write(kind == ".json" ? R"("Log in")" : "<html>Log in</html>");
        }
    reboot();
    program.loop.advance(2s);
    EXPECT_TRUE(isPlayable()) << windows.last();
    for (const auto& [path, content] : stored)
        EXPECT_TRUE(File(path).read() == content) << path;
}

// One changed byte in the list of an atlas is enough.
TEST_F(StartFaultsTest, ShowNothingForUnknownPicturesAndReplaceListsWithoutLetters)
{
    start();
    ASSERT_TRUE(isPlayable()) << Log::traces();
    const auto lists = program.files.storage().folder("assets/SD");
    // The lookahead spares the names of fonts and the picture "empty". Another name gets a prefix,
    // so "crane" becomes "uncrane" and is no longer found.
    const std::regex picture("name=\"(?!font_|empty\")");
    for (const auto& entry : std::filesystem::directory_iterator(lists.path()))
        if (const File list(entry.path()); entry.path().extension() == ".xml")
            list.write(std::regex_replace(list.readText(), picture, "name=\"un"));
    reboot();
    ASSERT_TRUE(isPlayable()) << windows.last();
    static_cast<CMain&>(game()).cui->showShop();
    program.loop.advance(2s);
    EXPECT_FALSE(logged("Uncaught")) << Log::traces();

    for (const auto& [atlas, name] : { std::pair("main", "font_map\""), { "main", "empty\"" }, { "field", "font_" } }) {
        const File list = lists.file(std::string(atlas) + ".xml");
        // Now a spared name is changed, with $& standing for the matched text. Such a list must be
        // replaced as a whole, which also undoes the earlier renaming.
        list.write(std::regex_replace(list.readText(), std::regex(name), "un$&"));
        reboot();
        EXPECT_TRUE(isPlayable()) << atlas << " " << name << " " << windows.last();
        EXPECT_TRUE(list.readText() == Folder(FILES).file("assets/SD/" + std::string(atlas) + ".xml").readText());
    }
}

TEST_F(StartFaultsTest, SpeakTheDevicesLanguageWhileThePlayerIsUnknown)
{
    Member::DEFAULT_LANGUAGE = "fr";
    program.files.install().file("assets/lang/fr.json").write(R"({ "lib.error.boot.title": "Erreur de chargement" })");
    host.goDown();
    start();
    // The language is static and would otherwise carry over into later tests.
    Member::DEFAULT_LANGUAGE.clear();
    EXPECT_TRUE(windows.last().starts_with("Erreur de chargement|")) << windows.last();
}

}
