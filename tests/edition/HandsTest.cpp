#include "Screens.h"
#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/guild/CGuild.h"
#include "game/shell/VMain.h"
#include "game/team/Team.h"
#include "runtime/display/Keyboard.h"
#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

#include <cstring>
#include <set>

namespace {

// A manager with hasty hands and a slow line.
struct HandsTest : ShownStartTest {
    enum Haste { None, Escape, Enter, SecondPress, EscapeWhileHeld };
    // Something that can be pressed.
    struct Thing {
        std::string name;
        Point place;
        bool isRow; // of a list
        bool inRow;
    };
    // The names of things to press one after the other.
    using Way = std::vector<std::string>;
    // What has come of pressing a thing.
    struct Outcome {
        std::vector<std::string> calls; // those that may have changed something
        int gems; // spent
        std::string page; // "map" without one
        std::string screen; // the dialog in front, or else the page
        std::set<std::string> shown; // there
    };

    HandsTest()
    {
        host.world = [found = played("nation")](server::Office& office) {
            found(office);
            office.earnGems(100000);
        };
    }
    void SetUp() override
    {
        start();
        program.clock.moveTo(program.clock.elapsed() + 3h); // today's matches are over
        pass(5s);
        main().cguild->createGuild("Night Owls");
        pass(1s);
        watchCalls();
        Log::settings().logListener
            = [](const std::string& line) { EXPECT_EQ(line.find(" Uncaught "), std::string::npos) << line; };
    }
    void watchCalls()
    {
        std::vector<server::Call> watched;
        for (const auto& [name, call] : host.calls())
            if (call.verb != "GET" && call.path != "/save")
                watched.push_back({ call.verb, call.path,
                    [this, made = name, answer = call.answer](server::Session& session, const Value& fields) {
                        _calls.push_back(made);
                        return answer(session, fields);
                    },
                    call.caller });
        host.add(watched);
    }
    // Lets time pass as on a device that draws only five frames a second, which takes this test far less time.
    void pass(Millis span)
    {
        constexpr Millis FRAME = 200ms;
        for (; span > 0ms; span -= FRAME) {
            program.clock.moveTo(program.clock.elapsed() + FRAME);
            program.loop.runUntilIdle();
            program.loop.turn();
        }
        program.loop.runUntilIdle();
    }
    void press(Point place, bool escapes = false)
    {
        window.touches().press(0, place);
        program.loop.advance(50ms);
        if (escapes) {
            press(Key::ESCAPE);
            program.loop.advance(100ms);
        }
        window.touches().release(0, place);
        program.loop.advance(10ms);
    }
    void press(int key)
    {
        program.loop.enter([&] { window.pressKey({ .code = key }); });
        program.loop.enter([&] { window.releaseKey({ .code = key }); });
    }

    // Returns null on the map.
    Group* page()
    {
        const auto& pages = main().cui->main->views;
        return pages.visible() ? pages.current.get() : nullptr;
    }
    Group* front()
    {
        const auto& dialogs = main().display->root()->layerDialogs;
        return dialogs.current ? dialogs.current.get() : page();
    }
    static std::string classOf(const Group* screen) { return screen ? typeid(*screen).name() : "map"; }
    static bool isRow(const DisplayObject& object) { return dynamic_cast<const ui::IInfiniteContainerItem*>(&object); }
    // Calls back for all that shows, and tells whether it stands in a row of a list.
    static void see(const Group& in, const std::function<void(DisplayObject&, bool inRow)>& seen, bool inRow = false)
    {
        for (const auto& child : in.children()) {
            if (!child->visible())
                continue;
            seen(*child, inRow);
            if (const auto* const group = dynamic_cast<Group*>(child.get()))
                see(*group, seen, inRow || isRow(*group));
        }
    }
    // Numbers change with time.
    static std::string withoutNumbers(std::string text)
    {
        std::erase_if(text, [](char letter) { return std::strchr("0123456789.,:", letter); });
        return text;
    }
    static std::string nameOf(const DisplayObject& thing)
    {
        const auto* const button = dynamic_cast<const Button*>(&thing);
        const auto* const label
            = button ? first<TextBox>(*button, [](const TextBox& box) { return box.visible(); }) : nullptr;
        return std::string(typeid(thing).name()) + " " + thing.name() + (label ? withoutNumbers(label->text()) : "");
    }
    // Returns whether a press at that place of the stage would reach the object.
    bool isReached(const DisplayObject& object, Point place)
    {
        const DisplayObject* at = window.overlay().hitTest(place);
        if (!at)
            at = window.stage().hitTest(place);
        while (at && at != &object)
            at = at->parent();
        return at;
    }
    // Returns what can be pressed on the screen in front; of several things with the same name, the highest.
    std::vector<Thing> things()
    {
        std::vector<Thing> found;
        if (!front())
            return found;
        see(*front(), [&](DisplayObject& object, bool inRow) {
            const Rectangle area = object.getBounds(window.stage());
            const Point middle { area.x + area.width / 2, area.y + area.height / 2 };
            if ((!object.handCursor() && !isRow(object)) || !isReached(object, middle))
                return;
            const auto name = nameOf(object);
            const auto known = std::ranges::find(found, name, &Thing::name);
            if (known == found.end())
                found.push_back({ name, middle, isRow(object), inRow });
            else if (middle.y < known->place.y)
                known->place = middle;
        });
        return found;
    }
    std::optional<Thing> thing(const std::string& name)
    {
        const auto all = things();
        const auto found = std::ranges::find(all, name, &Thing::name);
        return found == all.end() ? std::nullopt : std::optional(*found);
    }
    // Returns the texts and things in front. Leaves out what lists contain, since that changes with time.
    std::set<std::string> shown()
    {
        std::set<std::string> all;
        for (const auto& thing : things())
            if (!thing.inRow)
                all.insert("[" + thing.name + "]");
        if (front())
            see(*front(), [&](const DisplayObject& object, bool inRow) {
                if (const auto* const box = dynamic_cast<const TextBox*>(&object); box && !inRow)
                    all.insert(withoutNumbers(box->text()));
            });
        return all;
    }

    // Opens a screen and presses things there without haste. Returns false if one is missing.
    bool go(const NamedScreen& screen, const Way& way)
    {
        program.loop.enter([&] { screen.open(*main().cui).silent(); });
        pass(1s);
        for (const auto& name : way) {
            const auto next = thing(name);
            if (!next)
                return false;
            press(next->place);
            pass(1s);
        }
        return true;
    }
    // Goes back to the map, as everybody can from everywhere.
    void goHome()
    {
        const auto discard = main().lang.t("lib.general.discard");
        for (int tries = 0; tries < 12 && (front() || !windows.last().empty()); ++tries) {
            if (find(window.stage(), discard))
                tap(window.stage(), discard);
            else
                press(Key::ESCAPE);
            pass(600ms);
        }
        EXPECT_EQ(classOf(front()), "map");
    }
    // Presses a thing and does something hasty at once. Returns nothing if the thing isn't there.
    std::optional<Outcome> tryOut(const NamedScreen& screen, const Way& way, const std::string& name, Haste haste)
    {
        std::optional<Outcome> outcome;
        if (const auto pressed = go(screen, way) ? thing(name) : std::nullopt) {
            _calls.clear();
            const int gems = main().team->premium();
            host.cause({ .late = 2s });
            press(pressed->place, haste == EscapeWhileHeld);
            if (haste == SecondPress) {
                program.loop.advance(100ms);
                press(pressed->place);
            } else if (haste == Enter || haste == Escape) {
                press(haste == Enter ? Key::ENTER : Key::ESCAPE);
            }
            pass(5s);
            host.endTroubles();
            expectNoDeadButton();
            outcome = { _calls, gems - main().team->premium(), classOf(page()), classOf(front()), shown() };
        }
        goHome();
        return outcome;
    }
    void compare(const Outcome& calm, const Outcome& hasty, Haste haste)
    {
        // A switch for a whole list makes as many calls as rows are to change. What was pressed before Escape may have
        // left nothing to do for the calm press.
        if (calm.calls.size() < 2)
            EXPECT_LE(hasty.calls.size(), haste == Escape ? 1 : calm.calls.size())
                << testing::PrintToString(hasty.calls);
        if (calm.gems <= 0)
            EXPECT_LE(hasty.gems, 0);
        // Whoever goes back at once doesn't find the new screen over another page than the one where he asked for it.
        if (haste == Escape)
            EXPECT_TRUE(hasty.screen != calm.screen || hasty.page == calm.page) << hasty.screen << " on " << hasty.page;
    }
    // A main button that is enabled must hear taps. Those in rows may only be pictures.
    void expectNoDeadButton()
    {
        if (front())
            see(*front(), [&](DisplayObject& object, bool inRow) {
                const auto* const button = dynamic_cast<const Button*>(&object);
                EXPECT_TRUE(inRow || !button || !button->isMain || !button->enabled() || button->touchable())
                    << nameOf(object);
            });
    }
    // Tries out all things of a screen that were not tried yet, and returns those that lead to another screen.
    std::vector<std::string> tryAll(const NamedScreen& screen, const Way& way = {})
    {
        const auto all = go(screen, way) ? things() : std::vector<Thing>();
        const auto here = classOf(front());
        goHome();
        std::vector<std::string> ways;
        for (const auto& [name, place, row, inRow] : all) {
            if (!_tried.insert(here + name).second)
                continue;
            SCOPED_TRACE(std::string(screen.name) + ": " + testing::PrintToString(way) + " " + name);
            // Whoever goes back before he lets go has decided for nothing.
            if (const auto dropped = tryOut(screen, way, name, EscapeWhileHeld)) {
                EXPECT_LE(dropped->gems, 0);
                EXPECT_TRUE(dropped->calls.empty()) << testing::PrintToString(dropped->calls);
            }
            // Escape comes first, since a screen may only be spoilt by what happens the first time.
            const auto left = tryOut(screen, way, name, Escape), calm = tryOut(screen, way, name, None);
            if (!calm)
                continue;
            const bool leadsOn = calm->screen != here && calm->screen != "map";
            if (leadsOn && left)
                compare(*calm, *left, Escape);
            if (leadsOn)
                ways.push_back(name);
            for (const auto haste : { Enter, SecondPress }) {
                SCOPED_TRACE(haste);
                const auto hasty = leadsOn || haste == SecondPress ? tryOut(screen, way, name, haste) : std::nullopt;
                if (hasty)
                    compare(*calm, *hasty, haste);
                // If nothing has changed, the thing does the same each time. A row may show something else by now.
                if (!leadsOn || !calm->calls.empty() || row)
                    continue;
                EXPECT_TRUE(hasty || !way.empty()) << "it is gone"; // what a row led to may be over
                if (hasty)
                    EXPECT_EQ(hasty->shown, calm->shown);
            }
        }
        return ways;
    }

    std::vector<std::string> _calls;
    std::set<std::string> _tried;
};

}

// A second press, Escape or Enter right after a press neither pays nor changes anything more than the press alone, and
// each thing still works afterwards.
TEST_F(HandsTest, HasteDoesNoHarm)
{
    // A match goes on by itself, another language restarts the game, and so may the options.
    const std::set<std::string_view> left { "live", "replay", "languages" };
    for (const auto& screen : SCREENS)
        if (!left.contains(screen.name))
            for (const auto& next : tryAll(screen))
                if (screen.name != "options")
                    tryAll(screen, { next });
    EXPECT_GT(_tried.size(), 100u);
}
