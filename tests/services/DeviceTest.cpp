#include "Tap.h"
#include "TestProgram.h"
#include "core/Promises.h"
#include "core/windows/ScrolledText.h"
#include "runtime/display/Window.h"
#include "server/host/Host.h"
#include "services/device/DeviceAPIPlayStore.h"
#include "services/device/DeviceIdProviderPlayStoreAdjust.h"
#include "services/device/WebView.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace services;

namespace {

// A phone with a screen.
struct Phone : System {
    Screen screen() const override { return { .dpi = 480, .width = 1080, .height = 1920 }; }
    // Counts instead of ending the process, so that a test can go on after the exit.
    void exit() override { ++exits; }

    int exits = 0;
};

// Shows web pages inside a window.
struct Browser : NativePage {
    // Notes what the view asks for. The signals of a real page, such as a new location or a
    // finished load, are dispatched by the test.
    void load(const std::string& address) override { shown = address; }
    void setViewport(const Rectangle& viewport) override { area = viewport; }

    std::string shown;
    Rectangle area;
};
// Hands out the page it was given whenever one is asked for, so the test holds the same object as
// the view and can see what was done to it.
struct Viewer : System {
    Viewer(Window* window, Ref<NativePage> page)
        : System(window)
        , browser(std::move(page))
    {
    }
    Ref<NativePage> createPage() override { return browser; }

    Ref<NativePage> browser;
};

// The order of the members counts: the loop belongs to the program, and the device is built on the
// phone.
struct DeviceTest : testing::Test {
    TestProgram program;
    Loop& loop = program.loop;
    Ref<Phone> phone = make<Phone>();
    Ref<DeviceAPI> device = make<DeviceAPIPlayStore>(phone, "a.game");
};

TEST_F(DeviceTest, LeavesWhenBackIsPressedTwice)
{
    // The time is counted from the moment the loop stands at, which is the press before unless the
    // loop was advanced in between.
    const auto press = [&](Millis after) {
        loop.advance(after);
        phone->signalBack.dispatch();
    };
    press(0s);
    press(100ms); // too soon
    // A reference to the live list, so later checks see windows come and go.
    const auto& windows = phone->stage().children();
    EXPECT_EQ(windows.size(), 1);
    EXPECT_TRUE(find(phone->stage(), "Press again to exit."));
    loop.advance(4s);
    EXPECT_TRUE(windows.empty());
    // The presses fall at 0, 400 and 600 ms. The one at 400 is too soon and does not restart the
    // count, or the one at 600, just 200 ms later, would be too soon as well.
    press(0s);
    press(400ms);
    EXPECT_EQ(phone->exits, 0);
    press(200ms);
    EXPECT_EQ(phone->exits, 1);
    EXPECT_EQ(windows.size(), 1);
}

TEST_F(DeviceTest, AsksOneQuestionAfterTheOther)
{
    const auto first = device->showConfirm("Notifications?");
    // Asked while the first question is open, so it has to wait until that one is answered and
    // closed.
    const auto second = device->showSelect({ { "Later" } }, "Do you like it?");
    loop.advance(1s);
    EXPECT_TRUE(find(phone->stage(), "Notifications?"));
    EXPECT_FALSE(find(phone->stage(), "Do you like it?"));
    tap(phone->stage(), "No");
    loop.advance(1s);
    EXPECT_FALSE(first.value());
    tap(phone->stage(), "Later");
    loop.advance(1s);
    EXPECT_EQ(second.value().text, "Later");
}

TEST_F(DeviceTest, ReportsActivationsInTurn)
{
    std::string heard;
    Scope scope;
    device->signalActivated.listen(scope, [&] { heard += "a"; });
    device->signalDeactivated.listen(scope, [&] { heard += "d"; });
    // The device counts as active from the start, so the first activation says nothing new.
    // Repeated signals are dropped too, and of the five just the second and the fourth are heard:
    // "da".
    for (auto* signal : { &phone->signalActivated, &phone->signalDeactivated, &phone->signalDeactivated,
             &phone->signalActivated, &phone->signalActivated })
        signal->dispatch();
    EXPECT_EQ(heard, "da");
    // A disposed device must no longer pass on what the phone signals.
    device->dispose();
    phone->signalDeactivated.dispatch();
    EXPECT_EQ(heard, "da");
}

TEST_F(DeviceTest, OnlyAndroidDoesNotReportThatItWasTurned)
{
    const auto tablet = make<DeviceAPIMobile>(phone, "tablet", "", "a.game");
    std::string heard;
    Scope scope;
    // Both devices sit on the same phone, so one signal reaches both. The type is copied into the
    // listener because the loop variable is gone when the signal comes.
    for (const auto& each : { Ref<DeviceAPI>(tablet), device })
        each->signalOrientationChanged.listen(scope, [&heard, type = each->type()] { heard += type; });
    phone->signalOrientationChanged.dispatch();
    EXPECT_EQ(heard, "tablet");
}

TEST_F(DeviceTest, ReadsItsLaunchAndHidesTheLoginCode)
{
    // An address is split at "://" and "?", and its parameters are decoded: "a%20b" becomes "a b".
    phone->signalInvoked.dispatch({ "game://open/page?ref=a%20b&matchId=7" });
    EXPECT_EQ(device->deeplinking().scheme, "game");
    EXPECT_EQ(device->deeplinking().path, "open/page");
    EXPECT_EQ(device->deeplinking().params["ref"].text(), "a b");
    // A launch by plain arguments has its first one as the scheme and no path. The code stays
    // readable in the arguments but must not get into the log.
    phone->signalInvoked.dispatch({ "m", "12", "c", "s3cret" });
    EXPECT_EQ(device->deeplinking().scheme, "m");
    EXPECT_TRUE(device->deeplinking().path.empty());
    EXPECT_EQ(device->invokeArguments().at(3), "s3cret");
    EXPECT_EQ(Log::traces().find("s3cret"), std::string::npos);
}

TEST_F(DeviceTest, MeasuresItsScreen)
{
    // The diagonal of 1080 by 1920 is about 2203 pixels, and 2203 / 480 dpi gives 4.59 inches.
    EXPECT_NEAR(device->screenInches(), 4.59, 0.01);
    EXPECT_FALSE(device->isTabletScreen());
    EXPECT_TRUE(device->deviceInfo().starts_with("type: playstore os: Linux version: "));
    EXPECT_TRUE(device->deviceInfo().ends_with(" screen: 1080x1920@480dpi"));
}

TEST_F(DeviceTest, FollowsItsWindow)
{
    Window window("device", 300, 200, Gpu::Target::Memory);
    const auto desktop = make<System>(&window);
    device = make<DeviceAPI>(desktop);
    EXPECT_EQ(device->getWidth(), 300);
    Scope scope;
    std::string heard;
    desktop->signalBack.listen(scope, [&] { heard += "b"; });
    // Stops the key on the stage, as an open window might. The device's back signal must then stay
    // silent.
    auto onScreen = window.stage().signalKeyDown.listen(scope, [](KeyEvent& event) { event.stopPropagation(); }, 1);
    window.pressKey({ Key::BACK });
    EXPECT_EQ(heard, "");
    onScreen.end();
    window.pressKey({ Key::BACK });
    window.pressKey({ Key::ENTER });
    window.pressKey({ Key::ESCAPE });
    // Back and Escape both count as back and Enter does not, hence two letters for three keys.
    EXPECT_EQ(heard, "bb");
}

TEST_F(DeviceTest, ShowsAPageUntilItIsClosed)
{
    Window window("page", 1000, 800, Gpu::Target::Memory);
    window.runIn(loop);
    const auto native = make<Browser>();
    device = make<DeviceAPIPlayStore>(make<Viewer>(&window, native), "a.game");
    const auto closed = device->showWebView("https://a.b/page");
    // The cast holds because the view just opened is the last child of the overlay. The reference
    // must not be used once the view is closed.
    auto& view = static_cast<WebView&>(*window.overlay().children().back());
    // In a window of 1000 by 800 the view leaves 30 free at the left and right and 35 above and
    // below. The native page starts 80 lower, under the header, and is 10 narrower on both sides.
    EXPECT_EQ(view.box(), Rectangle({ 30, 35, 940, 730 }));
    EXPECT_EQ(native->area, Rectangle({ 40, 115, 920, 650 }));
    EXPECT_EQ(native->shown, "https://a.b/page");
    // The title shows the address until the page has loaded, then the page's own title. A failure
    // in between does not close the view.
    native->signalLocationChanged.dispatch("https://a.b/other");
    EXPECT_EQ(view.title(), "https://a.b/other");
    native->signalFailed.dispatch("no page", 404);
    native->signalLoaded.dispatch("News");
    EXPECT_EQ(view.title(), "News");

    Scope scope;
    int missed = 0;
    // Lies under the view and fills the stage, so it counts touches that get through. None may.
    window.stage().add<Quad>(1000, 800).signalTouch.listen(scope, [&] { ++missed; });
    const auto tap = [&](Point place) {
        window.touches().press(1, place);
        window.touches().release(1, place);
        loop.advance(20ms);
    };
    // Outside the view, which starts at 30, 35. Such a touch neither closes it nor reaches the
    // game.
    tap({ 5, 5 });
    EXPECT_FALSE(closed.completed());
    // Hits the close button: 40 from the view's right edge at 970 and halfway down the header,
    // which reaches from 35 to 115.
    tap({ 930, 75 });
    EXPECT_TRUE(closed.resolved());
    EXPECT_TRUE(native->disposed());
    EXPECT_EQ(missed, 0);
    EXPECT_TRUE(window.overlay().children().empty());

    device->showWebView("https://a.b/page", { 300, 200 });
    // The page keeps its 300 by 200 and is centred together with its header of 80: (400 - 280) / 2
    // leaves 60 above, so the page starts at 140.
    window.resize(500, 400);
    auto& fixed = static_cast<WebView&>(*window.overlay().children().back());
    EXPECT_EQ(fixed.page(), Rectangle({ 100, 140, 300, 200 }));
    device->showPage(File("/pages/own.html"));
    EXPECT_EQ(native->shown, "file:///pages/own.html");
    EXPECT_EQ(make<WebView>(*phone)->headerSize(), 96);
}

TEST_F(DeviceTest, ShowsTheTextOfAPlainPage)
{
    server::Host host { { .files = program.files.install() } };
    program.files.install()
        .file("pages/news.html")
        .write("<title>News</title><section lang=\"en\">\n<h1>Cup &amp; more</h1>\n<p>It begins.</p></section>"
               "<section lang=\"fr\"><h1>Coupe</h1><h2>Ici</h2><p>Elle commence.</p></section>");
    program.files.install().file("pages/other.html").write("<title>Other</title><div>Buy!</div>");
    Window window("page", 1000, 800, Gpu::Target::Memory);
    // A plain System instead of the Viewer, so there is no native page and the view shows the text
    // itself.
    device = make<DeviceAPIPlayStore>(make<System>(&window), "a.game");
    // Returns the title and the text with a bar between them. A hidden text counts as empty.
    const auto open = [&](const std::string& page) -> std::string {
        device->showWebView(host.address() + page);
        loop.advance(1s);
        const auto& view = static_cast<WebView&>(*window.overlay().children().back());
        const auto* const text = first<ScrolledText>(window.overlay());
        return view.title() + "|" + (text->visible() ? text->text().text() : "");
    };
    // The section in the device's language is picked. Its first heading becomes the title, with
    // entities left as they are, and the rest is the text.
    EXPECT_EQ(open("/news.php"), "Cup &amp; more|<p>It begins.</p>");
    window.pressKey({ Key::ESCAPE });
    EXPECT_TRUE(window.overlay().children().empty());
    device->language = "fr";
    EXPECT_EQ(open("/news.php"), "Coupe|<p><br><b>Ici</b></p><p>Elle commence.</p>");
    // The old view has to go first, or the search for the first text would find that one.
    window.pressKey({ Key::ESCAPE });
    // A page without sections keeps its own title and shows no text.
    EXPECT_EQ(open("/other.php"), "Other|");
}

// A stand-in for the system's opener notes the addresses that it is given.
TEST_F(DeviceTest, HandsOnlyWebAddressesToTheSystem)
{
    const auto folder = program.files.storage().path();
    std::filesystem::create_directories(folder);
    // Writes the number of arguments before the first one, so "1," proves that the address arrived
    // whole and that no shell took it apart. A path is streamed in quotes, so the folder may
    // contain blanks.
    std::ofstream(folder / "xdg-open") << "#!/bin/sh\nprintf '%s,%s;' \"$#\" \"$1\" >> " << folder / "opened" << "\n";
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    // Copied, because the pointer from getenv may not survive the setenv that follows.
    const std::string path = getenv("PATH");
    // The folder comes first, so its xdg-open is found before the system's own.
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);

    // Other schemes, an option, nothing at all, a blank inside and a scheme that merely begins
    // like http.
    const char* refused[] = { "file:///etc/passwd", "javascript:alert(1)", "--help", "", "https://a b", "httpx://a" };
    for (const auto* address : refused)
        EXPECT_FALSE(phone->openAddress(address)) << address;
    const std::string address = "https://a.b/c?d=1&e=$(id)";
    EXPECT_TRUE(phone->openAddress(address));
    const File opened(folder / "opened");
    const auto said = [&] { return opened.exists() ? opened.readText() : ""; };
    // The opener is a process of its own and works in real time, not in the loop's. This waits up
    // to 5 s (500 times 10 ms) for the semicolon, which is written last.
    for (int i = 0; i < 500 && !said().ends_with(';'); ++i)
        usleep(10'000);
    EXPECT_EQ(said(), "1," + address + ";");
    // No opener can be found now, so openPage() has to show the address to the player instead.
    setenv("PATH", "/nowhere", 1);
    EXPECT_FALSE(phone->openAddress(address));
    device->openPage(address);
    EXPECT_TRUE(find(phone->stage(), "https://a.b/c")) << "without parameters, which may be secret";
    setenv("PATH", path.c_str(), 1);
}

TEST_F(DeviceTest, PutsAShortcutThatOnlyItsUserCanRead)
{
    const auto home = program.files.storage();
    const std::string former = getenv("HOME");
    setenv("HOME", home.path().c_str(), 1);
    // The desktop folder has its own name here, and the $HOME in it must be resolved.
    home.file(".config/user-dirs.dirs").write("XDG_DESKTOP_DIR=\"$HOME/Bureau\"\n");
    auto& air = static_cast<DeviceAPIAir&>(*device);
    // The name loses its path and its line break, and the program's name is added: "The $Bears
    // (test-services)".
    EXPECT_TRUE(air.createLoginShortcut("../The \n$Bears", "12", "a$b\"c%").resolved());
    // Put back before the checks, since a failing ASSERT leaves the test at once.
    setenv("HOME", former.c_str(), 1);
    const auto file = home.file("Bureau/The $Bears (test-services).desktop");
    ASSERT_TRUE(file.exists());
    // The code is escaped for the quotes of the command and again for the text of the entry, so $
    // becomes \\$. A percent sign would start a field code and is doubled.
    EXPECT_TRUE(file.readText().ends_with(R"(/test-services" "m" "12" "c" "a\\$b\\"c%%")"
                                          "\n"));
    // The file holds a login code, so no one but its owner may have any rights to it.
    EXPECT_EQ(std::filesystem::status(file.path()).permissions(), std::filesystem::perms::owner_all);
}

TEST_F(DeviceTest, KeepsItsIdFromOneRunToTheNext)
{
    // Both ids are asked for before the loop runs, and both devices must end up with the same one,
    // 36 characters long.
    const auto id = device->getDeviceId();
    const auto again = make<DeviceAPIPlayStore>(phone, "a.game")->getDeviceId();
    loop.runUntilIdle();
    EXPECT_EQ(id.value().size(), 36u);
    EXPECT_EQ(id.value(), again.value());
    EXPECT_EQ(Log::traces().find(id.value()), std::string::npos) << "it logs the manager in";
}

TEST_F(DeviceTest, FallsBackWhenTheAttributionServiceHasNoId)
{
    const auto own = device->getDeviceId();
    // Builds a provider whose service answers at once with the given text.
    const auto answering = [](std::string text) {
        return make<DeviceIdProviderPlayStoreAdjust>([text](const Fn<void(std::string)>& answer) {
            answer(text);
        })->id();
    };
    // "limited", an empty text and the id of zeros below all count as no id and lead to the
    // device's own.
    const auto good = answering("adid"), limited = answering("limited"), empty = answering("");
    const auto zeros = answering("00000000-0000-0000-0000-000000000000");
    const auto silent = make<DeviceIdProviderPlayStoreAdjust>([](const Fn<void(std::string)>&) { })->id();
    // A service that never answers is waited for until 60 s have passed: still open at 59, given
    // up one second later.
    loop.advance(59s);
    EXPECT_EQ(good.value(), "adid");
    EXPECT_EQ(limited.value(), own.value());
    EXPECT_EQ(empty.value(), own.value());
    EXPECT_EQ(zeros.value(), own.value()) << "all who refuse tracking would share one club";
    EXPECT_FALSE(silent.completed());
    loop.advance(1s);
    EXPECT_EQ(silent.value(), own.value());
}

TEST_F(DeviceTest, WaitsForAnIdWithoutALimit)
{
    // A limit of 0 ms means no limit. The id comes after an hour, long past the 60 s at which the
    // provider above gives up.
    struct Patient : DeviceIDProvider {
        Patient()
            : DeviceIDProvider(nullptr, 0ms)
        {
        }
        Promise<std::string> getId() override { return delay(1h).using_(std::string("late")); }
    };
    const auto id = make<Patient>()->id();
    loop.advance(1h);
    EXPECT_EQ(id.value(), "late");
}

}
