/*
 * Plays a random game as a sequence of text lines. play() has choose() invent a line, and
 * perform() records it, finds its first word in COMMANDS and leaves lines with other words to the
 * walk. The methods that choose put everything needed into the line, so those that carry it out
 * work just as well on a line written by hand. Flags tie lines together: some commands mark the
 * game as troubled or behind the server, which softens later judgements until check() has ended
 * the troubles, found a way home and compared the club with the server.
 */
#include "Player.h"

#include "Decisions.h"
#include "ServerCommand.h"
#include "core/Lang.h"
#include "framework/Member.h"
#include "framework/view/VMiniGameDialogMessage.h"
#include "framework/view/VMiniGameTutorial.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/building/VBuildingMap.h"
#include "game/shell/VHeader.h"
#include "runtime/display/TextBox.h"

#include <csignal>
#include <iostream>
#include <regex>
#include <unistd.h>

using namespace runtime;
using Words = Walk::Words;

// After so many lines the player checks whether all is well.
constexpr int STRETCH = 40;
// Typed in as a name. The game must not fill in its placeholders.
const std::string TYPED = "{0} %s {name}";
// If a line takes so many seconds, the program hangs.
constexpr unsigned HANGS = 300;

// Found by the first word of a line. A word that stands here hides a walk command of the same
// name, so such a method must pass the line on itself if the walk's command is needed, too.
const std::map<std::string, Player::Command, std::less<>> Player::COMMANDS { { "boot", &Player::boot },
    { "touch", &Player::touch }, { "do", &Player::decide }, { "open", &Player::open }, { "trouble", &Player::trouble },
    { "neighbour", &Player::meet }, { "wait", &Player::wait }, { "sleep", &Player::sleep }, { "away", &Player::leave },
    { "quit", &Player::quit }, { "kill", &Player::kill }, { "change", &Player::change }, { "size", &Player::resize },
    { "again", &Player::openAgain }, { "context", &Player::context }, { "language", &Player::language },
    { "server", &Player::server }, { "check", &Player::check } };

// With handle_abort=1 in ASAN_OPTIONS the program also tells where it hangs.
static void tellHang(int)
{
    std::fputs("FAIL hang: the last step doesn't end\n", stderr);
    std::abort();
}

Player::Player(std::uint64_t seed, const Habits& habits, const Device::Meeting& meeting, Report& report)
    : _dice(seed)
    , _habits(habits)
    , _report(report)
    , _device(report, meeting)
{
    // Must be in place before perform() sets the first alarm. Without a handler, SIGALRM would end
    // the program before it could write the FAIL line.
    std::signal(SIGALRM, tellHang);
}

void Player::play(int steps)
{
    while (_report.steps() < steps)
        perform(_report.steps() % STRETCH == 0 ? "check" : choose());
    perform("check");
}

void Player::perform(const std::string& line)
{
    auto words = Walk::split(line);
    if (words.empty())
        return;
    _report.step(line);
    // A new alarm replaces the pending one, so the seconds of earlier lines don't add up.
    alarm(HANGS);
    try {
        if (const auto command = COMMANDS.find(words[0]); command != COMMANDS.end()) {
            // The command gets only its arguments: "do swap 3 5" arrives as swap, 3, 5. If one is
            // missing, at() throws, and the line is reported as an exception below.
            words.erase(words.begin());
            (this->*command->second)(words);
            _device.walk().runDue();
        } else {
            _device.walk().perform(line);
        }
        // A line may have ended the game, for example by the back key. It is started again here so
        // that the next line finds a running program. Texts are looked through only after every
        // third line, and not after one that ended the game.
        if (_device.hasQuit())
            _device.restart(5s);
        else if (_report.steps() % 3 == 0 && _device.isStarted())
            checkTexts();
    } catch (const std::exception& error) {
        // A failing line doesn't end the play. The next one goes on from whatever state this one
        // left.
        _report.fail("exception", line + ": " + error.what());
    }
}

// --- what he does next

std::string Player::choose()
{
    // Reads the flag and clears it at once, so a touched input leads to one typed text and then to
    // free choice again.
    if (std::exchange(_isWriting, false))
        return chooseText();
    // A choice that is written several times is drawn more often: "back" fills 3 of the 9 entries
    // for keys.
    const auto any = [this](const auto&... choices) {
        const std::string all[] { choices... };
        return _dice.oneOf(all);
    };
    // The upper end is excluded: span(100, 5000) gives 100ms to 4999ms.
    const auto span
        = [this](std::size_t from, std::size_t to) { return std::to_string(from + _dice.below(to - from)) + "ms"; };
    const double troubles = _habits.meetsTrouble ? 3.5 : 0;
    // The weights are relative and needn't add up to 100. With the default habits and no guest
    // they sum to 110.45, so touches make up about 54% of the lines. The lines are built by
    // functions because only the drawn one may run: chooseTouch() and chooseDecision() change
    // counters and flags that later choices depend on.
    const std::pair<double, std::function<std::string()>> habits[] {
        { 60, [&] { return chooseTouch(); } },
        { _habits.decides, [&] { return chooseDecision(); } },
        { _habits.decides / 4, [&] { return decisions::chooseScreen(_dice); } },
        { troubles, [&] { return _troubles.choose(_dice); } },
        { _device.isGuest() ? 0.0 : 3.0, [&] { return Neighbour::choose(_dice); } },
        { 4, [&] { return any("drag ", "fling ") + choosePlace() + " " + choosePlace() + any("", " 200", " 4000"); } },
        { 2, [&] { return "wheel " + choosePlace() + any(" -9", " -1", " 2", " 0 -5", " 0 3", " 1 1"); } },
        { 1, [&] { return "pinch " + choosePlace() + any(" 0.5", " 2"); } },
        { 4,
            [&] {
                return "key " + any("back", "back", "back", "escape", "enter", "tab", "backspace", "left", "ctrl+Z")
                    + any("", "", "", " 900ms");
            } },
        { 2, [&] { return chooseText(); } },
        { 7, [&] { return "wait " + span(100, 5000); } },
        { 1, [&] { return "wait " + span(10000, 60000); } },
        { 1.5, [&] { return "sleep " + any("300s", "3600s", "7200s", "30000s", "86400s", "400000s"); } },
        { 1,
            [&] {
                return "size "
                    + any(
                        "960 640", "1136 640", "1024 768", "2048 1536", "640 960", "400 300", "1920 1080", "1280 800");
            } },
        { 0.5, [&] { return "context"; } },
        { 0.5, [&] { return "away " + any("5s", "700s"); } },
        { 0.7, [&] { return any("quit", "quit", "kill", "change") + any(" 0s", " 60s", " 7200s", " 90000s"); } },
    };
    std::vector<double> weights;
    for (const auto& [weight, line] : habits)
        weights.push_back(weight);
    return habits[_dice.weigh(weights)].second();
}

// Prefers things that were seldom touched.
std::string Player::chooseTouch()
{
    // Indexed by Target::Kind, so the order must follow that enum: Plain, Wide, Wanted, Shown.
    static constexpr double ATTRACTIONS[] { 0.2, 0.2, 1, 8 }; // by kind
    const auto targets = Target::find(_device.walk(), _dice);
    if (targets.empty())
        return "wait 1s";
    std::vector<double> weights;
    // Each earlier touch lowers the weight but never to zero. A button starts at 1 and has 1 / (1
    // + 0.6 * 5) = 0.25 after five touches, while something the tutorial shows still has 2 by
    // then. Signs that differ only in digits share a count, so a long list of rows wears off as
    // one thing.
    for (const auto& target : targets)
        weights.push_back(ATTRACTIONS[target.kind] / (1 + 0.6 * _touched[target.signWithoutDigits()]));
    const auto& chosen = targets[_dice.weigh(weights)];
    ++_touched[chosen.signWithoutDigits()];
    // The sign contains the class name, which is how an input is recognised. The next call of
    // choose() then types a text.
    _isWriting = chosen.sign.find("Input") != std::string::npos || chosen.sign.find("TextEditor") != std::string::npos;
    // The sign is quoted so that it stays one word when the line is split. One touch in twelve
    // gets a third word, which touch() takes as a double tap.
    return "touch " + _device.walk().nameOf(chosen.place) + " \"" + chosen.sign + "\""
        + (_dice.below(12) ? "" : " double");
}

std::string Player::chooseText()
{
    // The plain name fills 3 of the 15 entries, so an ordinary input is tried often enough among
    // blank, overlong, numeric and markup texts. TYPED must keep its {0} or %s, by which isTyped()
    // knows it.
    const std::string texts[] { "Bears", "Bears", "Bears", "a", "-1", "99999999999999999999", "1e9", "<b>bold</b>",
        TYPED, "' OR 1=1 --", "&lt;&amp;", "   ", "\xD8\xB3\xD9\x84\xD8\xA7\xD9\x85",
        "\xF0\x9F\x8F\x88\xF0\x9F\x91\xA9\xE2\x80\x8D\xF0\x9F\x91\xA7", std::string(400, 'W') };
    return "type \"" + _dice.oneOf(texts) + "\"";
}

std::string Player::choosePlace()
{
    // Scales with the stage, so the places stay inside it after a "size" line.
    const Point size = _device.walk().window().stage().size();
    return _device.walk().nameOf({ _dice.part() * size.x, _dice.part() * size.y });
}

std::string Player::chooseDecision()
{
    // Never chooses a trouble twice in a row: after one, the flag is cleared without a throw of
    // the dice and a decision follows. Otherwise it is an even chance, so about one call in three
    // gives a trouble. Other habits may still put lines between the trouble and the decision.
    _isCaught = _habits.meetsTrouble && !_isCaught && _dice.below(2);
    return _isCaught ? Troubles::chooseNext(_dice) : decisions::choose(_dice);
}

// --- how he does it

void Player::boot(const Words&)
{
    _device.start();
    // After a trouble the game may rightly fail to get ready, so then it isn't even waited for.
    if (!_isTroubled && !_device.waitReady())
        _report.fail("never-ready", "though nothing was wrong");
}

void Player::touch(const Words& words)
{
    auto& walk = _device.walk();
    // The written place is kept if the thing with this sign is offered there, or if no such thing
    // is found at all. Otherwise the tap goes to where the thing is offered now. As find() draws
    // one of several places of a thing, that can also happen when nothing has moved, and the tap
    // still hits the same thing.
    auto place = words.at(0);
    // If the lines before were shortened, the thing may stand elsewhere.
    const auto targets = Target::find(walk, _dice);
    const auto isMeant = [&](const Target& target) { return target.sign == words.at(1); };
    const auto isThere = [&](const Target& target) { return isMeant(target) && walk.nameOf(target.place) == place; };
    if (std::ranges::none_of(targets, isThere))
        if (const auto other = std::ranges::find_if(targets, isMeant); other != targets.end())
            place = walk.nameOf(other->place);
    // Used as a number below: false gives one tap and true gives two, with no time passed between
    // them.
    const bool isDouble = words.size() > 2;
    for (int taps = 0; taps <= isDouble; ++taps)
        walk.perform("tap " + place);
    _device.pass(400ms);
}

void Player::decide(const Words& words)
{
    const auto number = [&](std::size_t at) { return std::size_t(parseFloat(words.at(at))); };
    // Before the game is loaded there is nothing to decide on, and only the time passes.
    if (auto* const game = _device.game())
        _device.walk().program().loop.enter([&] { decisions::make(*game, words.at(0), number(1), number(2)); });
    // The first number also sets the pace: "do swap 3 5" leaves 50ms before the next line, "do
    // swap 4 5" leaves 600ms. Thus some lines come while the effects of the last one may still be
    // under way.
    _device.pass(number(1) % 2 ? 50ms : 600ms);
}

void Player::open(const Words& words)
{
    if (auto* const game = _device.game())
        _device.walk().program().loop.enter([&] { decisions::open(*game, words.at(0)); });
    _device.pass(600ms);
}

void Player::trouble(const Words& words)
{
    _report.count(words.at(0));
    // The flags are set before the trouble is caused, so they hold even if cause() throws halfway.
    _isTroubled = true;
    // These two make game and server differ without any mistake of the game, so the next check()
    // must skip the first comparison.
    _isBehind |= words[0] == "elsewhere" || words[0] == "clock";
    _troubles.cause(words);
}

void Player::meet(const Words& words) { _neighbour.act(words.at(0), std::size_t(parseFloat(words.at(1)))); }

void Player::wait(const Words& words) { _device.pass(Walk::span(words.at(0))); }

void Player::sleep(const Words& words)
{
    _isBehind = true;
    _device.sleep(Walk::span(words.at(0)));
}

void Player::leave(const Words& words)
{
    _isBehind = true;
    auto& program = _device.walk().program();
    auto& window = _device.walk().window();
    // The game gets a second to react to losing the window before the device sleeps, and half a
    // second after it is active again. The signals are dispatched inside the program's loop, as
    // are the calls of decide() and open().
    program.loop.enter([&] { window.signalDeactivated.dispatch(); });
    _device.pass(1s);
    _device.sleep(Walk::span(words.at(0)));
    program.loop.enter([&] { window.signalActivated.dispatch(); });
    _device.pass(500ms);
}

void Player::quit(const Words& words) { _device.restart(Walk::span(words.at(0))); }
void Player::kill(const Words& words) { _device.restartKilled(Walk::span(words.at(0))); }
void Player::change(const Words& words) { _device.changeDevice(Walk::span(words.at(0))); }

// Puts the line together again, since perform() has removed its first word.
void Player::resize(const Words& words) { _device.resize("size " + words.at(0) + " " + words.at(1)); }

template <class T> static bool isIn(const DisplayObject& object)
{
    // Begins with the object itself, so an object of class T counts as being in one.
    for (const auto* at = &object; at; at = at->parent())
        if (dynamic_cast<const T*>(at))
            return true;
    return false;
}

// Returns the texts of a screen. Times are left out, as are the header with its next match, lessons and messages.
std::set<std::string> Player::textsOf(const std::string& screen)
{
    // Running times would differ between two visits of the same screen. "Ends in 2h 15m" becomes
    // "Ends in # #", and "1:02:30" becomes "#".
    static const std::regex TIMES(R"(\d+ ?(s|m|min|h|d|j)\b|\d+(:\d\d)+)");
    // Closes other screens first, as their texts would be collected, too. The caller must have
    // made sure that a game is loaded.
    goHome();
    decisions::open(*_device.game(), screen);
    _device.pass(5s);
    // A set, so neither the order of the texts nor their number of occurrences counts as a change.
    std::set<std::string> texts;
    for (const auto* const object : _device.walk().shown())
        if (const auto* const box = dynamic_cast<const TextBox*>(object); box && !isIn<game::VHeader>(*box)
            && !isIn<framework::VMiniGameTutorial>(*box) && !isIn<framework::VMiniGameDialogMessage>(*box))
            texts.insert(std::regex_replace(box->text(), TIMES, "#"));
    return texts;
}

void Player::openAgain(const Words& words)
{
    // After a trouble, the game may hold something that the server never got, and a difference
    // would prove nothing.
    if (!_device.game() || _isTroubled)
        return;
    _device.pass(1s); // until all messages have been sent
    const auto before = textsOf(words.at(0));
    _device.restart(0s);
    if (!_device.waitReady())
        return;
    const auto after = textsOf(words.at(0));
    // Lists lost texts with a minus and new ones with a plus: A and B before, B and C after give
    // "- A + C ".
    std::string changes;
    for (const auto& text : before)
        changes += after.contains(text) ? "" : "- " + text + " ";
    for (const auto& text : after)
        changes += before.contains(text) ? "" : "+ " + text + " ";
    if (!changes.empty()) {
        _report.fail("other-after-start", words[0] + ": " + changes);
        saveScreen("after");
    }
}

void Player::context(const Words&)
{
    _device.walk().window().restoreContext();
    _device.pass(100ms);
}

void Player::language(const Words& words) { framework::Member::DEFAULT_LANGUAGE = words.at(0); }

void Player::server(const Words& words) { serverCommand(_device.host(), words); }

// --- whether all is well

void Player::check(const Words&)
{
    // Troubles end first, so whatever fails from here on can't be put down to them.
    _troubles.end();
    // Longer than the longest delay that Troubles::choose() draws, which is below 25.5s, so an
    // answer already held back has had time to come.
    _device.pass(35s);
    if (!becomeReady()) {
        _report.fail("never-ready", "though nothing is wrong any more");
        saveScreen("never-ready");
        _device.restart(1s);
        if (!_device.waitReady())
            _report.fail("never-ready", "not even after another start");
    } else if (!goHome()) {
        _report.fail("dead-end", "no way leads back to the stadium");
        saveScreen("dead-end");
        _device.restart(1s);
        _device.waitReady();
    }
    _device.pass(5s);
    // Clears the flag even when it skips the comparison, so time away excuses the game for one
    // check only. The comparison after reloading takes place in any case.
    if (!std::exchange(_isBehind, false))
        _comparison.compare();
    _comparison.compareReloaded();
    // Cleared last. From the next line on, boot() and openAgain() judge strictly again.
    _isTroubled = false;
    std::cout << "step " << _report.steps() << ", " << _report.failures() << " failures" << std::endl;
}

// Returns whether the text may be a name that the player has typed in.
static bool isTyped(const std::string& text)
{
    // Either part is enough, as a name may be shown cut short. TYPED itself would be reported for
    // its {name}.
    return text.find("{0}") != std::string::npos || text.find("%s") != std::string::npos;
}

// Reports placeholders, keys and other texts that a program only writes by mistake.
void Player::checkTexts()
{
    // Finds unfilled placeholders such as {name} or {name:x}, words that come from printing a
    // missing or broken value, and texts that consist of nothing but a dotted key, such as
    // "lib.general.skip".
    static const std::regex MISTAKES(
        R"(!\{|\{[a-z]\w*(:\w+)?\}|\b(NaN|undefined|null|inf|Infinity)\b|^[a-z]+(\.[a-zA-Z]+)+$)");
    auto& walk = _device.walk();
    // The insertion comes last in the condition, so only mistakes get into _misread, and each text
    // is reported once in the whole game however often it shows.
    for (const auto* const object : walk.shown())
        if (const auto* const box = dynamic_cast<const TextBox*>(object))
            if (std::regex_search(box->text(), MISTAKES) && !isTyped(box->text())
                && _misread.insert(box->text()).second) {
                _report.fail("misread", box->text());
                saveScreen("misread");
            }
    // If drawing throws, perform() reports it for the current line.
    walk.window().draw();
}

// Does what the screen asks for until the game can be played.
bool Player::becomeReady()
{
    // Waits before each tap, so a game that is ready isn't touched. If nothing can be touched, the
    // attempt is just another wait.
    for (int attempt = 0; attempt < 40 && !_device.waitReady(); ++attempt)
        if (const auto targets = Target::find(_device.walk(), _dice); !targets.empty())
            _device.walk().perform("tap " + _device.walk().nameOf(_dice.oneOf(targets).place));
    return _device.game();
}

// Returns whether a touch there gives up what the player has begun: changes that aren't saved, or a lesson.
static bool givesUp(const Target& target)
{
    // signOf() puts the text of a thing behind the last bar, so this compares the whole label in
    // the current language. The label must fit into the 24 bytes that signOf() keeps.
    const auto says = [&](const char* text) { return target.sign.ends_with("|" + game::G::lang().t(text)); };
    return says("lib.general.discard") || says("lib.general.skip");
}

// Leaves each screen by the back key or by any button, since some questions want an answer. A lesson that shows where
// to touch is a question, too.
bool Player::goHome()
{
    // The limit turns a screen without a way out into a "dead-end" instead of an endless loop.
    for (int attempt = 0; attempt < 120 && !isHome(); ++attempt) {
        if (_device.hasQuit()) {
            _device.restart(1s);
            _device.waitReady();
            _device.pass(10s); // a new club begins with a welcome
        }
        const auto targets = Target::find(_device.walk(), _dice);
        // Counts as success although the map may be covered, so true doesn't promise that isHome()
        // holds.
        if (std::ranges::find(targets, Target::Shown, &Target::kind) != targets.end())
            return true;
        // A button that gives something up goes before everything else. Without one, attempts 0, 1
        // and 2 press back, attempt 3 taps any target, and so on.
        const auto way = _device.game() ? std::ranges::find_if(targets, givesUp) : targets.end();
        // Goes back more often than on, and an odd number of times: a question whether to leave is then open.
        if (way != targets.end())
            _device.walk().perform("tap " + _device.walk().nameOf(way->place));
        else if (targets.empty() || attempt % 4 < 3)
            _device.walk().perform("key back");
        else
            _device.walk().perform("tap " + _device.walk().nameOf(_dice.oneOf(targets).place));
        _device.walk().perform("type Bears"); // a new club needs a name
        _device.pass(1s);
    }
    return isHome();
}

// The map is the home screen. It takes touches nearly everywhere.
bool Player::isHome()
{
    // Tries 49 places, at each eighth of the width and height without the edges, and wants the map
    // at 8 of them. So the map may be partly covered by the header or buttons. As touched() asks
    // the overlay first, a window above the map takes its places away.
    Window& window = _device.walk().window();
    const Point size = window.stage().size();
    int places = 0;
    for (int x = 1; x < 8; ++x)
        for (int y = 1; y < 8; ++y)
            if (const auto* const hit = touched(window, { size.x * x / 8, size.y * y / 8 }))
                places += isIn<game::VBuildingMap>(*hit);
    return places >= 8;
}

void Player::saveScreen(const std::string& name)
{
    // The step number tells the pictures of different lines apart, as in "misread-57.png". The
    // walk performs these lines directly, so they are neither recorded nor counted as steps.
    const auto file = name + "-" + std::to_string(_report.steps());
    _device.walk().perform("shot " + file + ".png");
    _device.walk().perform("tree " + file + ".txt");
}
