/*
 * Reads scripts of commands and plays them against a program in a window that draws to memory.
 * perform looks up a line's first word in _commands, calls its handler with the other words, and
 * then lets runDue raise what the loop, the log or compare left in _failure. Handlers look for
 * their targets among the objects that shown lists, act through the window's touches and keys, and
 * let time pass frame by frame so that the program can react in between. boot has to come before
 * commands that need the window. Errors travel up as exceptions to run, which adds file and line,
 * and main turns them into exit code 1.
 */
#include "Walk.h"

#include "LooksLike.h"
#include "core/Log.h"
#include "runtime/Numbers.h"
#include "runtime/display/Keyboard.h"
#include "runtime/display/TextBox.h"

#include <cxxabi.h>
#include <fstream>
#include <iomanip>
#include <iostream>

using namespace runtime;

using Failed = std::runtime_error;

// The numbers of the touches of mouse and finger.
constexpr std::int64_t MOUSE = -1, FINGER = 0, THUMB = 2;
// How often mouse, finger and screen report or draw, in a second. A mouse reports whole pixels only.
constexpr double MOUSE_REPORTS = 1000, FINGER_REPORTS = 120, FRAMES = 60;
// Pixels a second.
constexpr double SPEED = 1200, SLOW = 150, FAST = 2000;
// Pixels between where a tap begins and where it ends.
constexpr Point TREMBLE { 2, -1 };
// A hand that wants to throw nothing rests that long.
constexpr Millis RESTS = 100ms;
// A key that is held repeats, as on desktops.
constexpr Millis REPEATS_AFTER = 500ms, REPEATS = 40ms;

Walk::Words Walk::split(const std::string& line)
{
    Words words;
    std::istringstream rest(line);
    // A # starts a comment just where a word would begin, so a#b stays one word, and a # within
    // quotes is kept. Looking for EOF after the spaces keeps blanks at the end from adding an
    // empty word.
    while (rest >> std::ws && rest.peek() != '#' && rest.peek() != EOF) {
        std::string& word = words.emplace_back();
        rest.peek() == '"' ? rest >> std::quoted(word) : rest >> word;
    }
    return words;
}

static double number(const std::string& text)
{
    const double number = toNumber(text);
    // Empty text is refused on its own, whatever toNumber makes of it.
    if (text.empty() || std::isnan(number))
        throw Failed("not a number: " + text);
    return number;
}

Millis Walk::span(const std::string& text)
{
    // This must be tested before "s", since "200ms" ends with that as well and would leave "200m"
    // to be read as a number.
    if (text.ends_with("ms"))
        return Millis(number(text.substr(0, text.size() - 2)));
    if (text.ends_with("s"))
        return Millis(1000 * number(text.substr(0, text.size() - 1)));
    throw Failed("not a time: " + text);
}

// _scratch is declared before _program, so its folder exists when the program gets it, and it is
// destroyed after the program. The fixed date lets each such walk begin at the same time.
Walk::Walk(Start start)
    : _scratch(std::in_place)
    , _program(1'750'000'000'000, _scratch->folder("storage"), Folder::ofProgram())
    , _start(std::move(start))
{
    addCommands();
    watchErrors();
}

Walk::Walk(Start start, Folder storage, double date)
    : _program(date, std::move(storage), Folder::ofProgram())
    , _start(std::move(start))
{
    addCommands();
    watchErrors();
}

void Walk::addCommands()
{
    // Handlers read the words they need with at(), whose out_of_range perform reports as a missing
    // argument. Words that may be left out need a check of the size first.
    const auto command = [this](void (Walk::*run)(const Words&)) { return std::bind_front(run, this); };
    _commands = { { "boot", command(&Walk::boot) }, { "wait", command(&Walk::wait) }, { "tap", command(&Walk::tap) },
        { "drag", command(&Walk::drag) }, { "fling", command(&Walk::fling) }, { "follow", command(&Walk::follow) },
        { "pinch", command(&Walk::pinch) }, { "key", command(&Walk::key) }, { "expect", command(&Walk::expect) },
        { "tree", command(&Walk::tree) },
        { "size",
            [this](const Words& words) {
                _width = int(number(words.at(0)));
                _height = int(number(words.at(1)));
                // Before the first boot there is no window; start then uses the size that is kept
                // here.
                if (_window)
                    _window->resize(_width, _height);
            } },
        { "until", [this](const Words& words) { until(words.at(0)); } },
        { "compare", [this](const Words&) { _comparedOf = 1; } }, { "mouse", [this](const Words&) { _hand = MOUSE; } },
        { "fingers", [this](const Words&) { _hand = FINGER; } },
        { "wheel",
            [this](const Words& words) {
                window().touches().turnWheel(
                    find(words.at(0)), number(words.at(1)), words.size() > 2 ? number(words[2]) : 0);
            } },
        { "hold", [this](const Words& words) { window().touches().press(THUMB, _thumb = find(words.at(0))); } },
        { "lift", [this](const Words&) { window().touches().release(THUMB, _thumb); } },
        { "type", [this](const Words& words) { window().type(words.at(0)); } },
        { "shot", [this](const Words& words) { window().picture()->savePng(words.at(0)); } } };
}

void Walk::watchErrors()
{
    // The error is kept as text rather than thrown on into the loop. runDue or until raises it
    // later; if several come before that, the last one stays.
    _program.loop.uncaught = [this](std::exception_ptr failure) {
        try {
            std::rethrow_exception(failure);
        } catch (const std::exception& error) {
            _failure = error.what();
        } catch (...) {
            _failure = "an unknown failure";
        }
    };
    // A game replaces this listener, and logs uncaught errors itself.
    core::Log::settings().logListener = [this](const std::string& line) {
        if (line.find(" Uncaught ") != std::string::npos || line.find(Object::NOT_THERE) != std::string::npos)
            _failure = line;
    };
}

Walk::~Walk() { close(); }

// Letting go of _started also puts back its default ready and root, so nothing here calls into the
// old program any more. The loop then runs what the end of the program left to do.
void Walk::close()
{
    _started = {};
    _program.loop.runUntilIdle();
}

void Walk::run(const std::string& file)
{
    std::ifstream lines(file);
    if (!lines)
        throw Failed("There is no walk " + file);
    std::string line;
    // Empty lines and comments count too, so the number matches what an editor shows. Drawing is
    // inside the try, so that an error while drawing also names the line.
    for (int at = 1; std::getline(lines, line); ++at) {
        try {
            perform(line);
            if (_window)
                _window->draw();
        } catch (const std::exception& error) {
            throw Failed(file + ":" + std::to_string(at) + ": " + line + ": " + error.what());
        }
    }
}

void Walk::perform(const std::string& line)
{
    Words words = split(line);
    if (words.empty())
        return;
    const auto command = _commands.find(words[0]);
    if (command == _commands.end())
        throw Failed("no such command");
    // Without its name, the command finds its first argument at index 0.
    words.erase(words.begin());
    try {
        // An out_of_range from deeper within a handler gets the same message as a missing word.
        command->second(words);
    } catch (const std::out_of_range&) {
        throw Failed("something is missing");
    }
    // Errors that were noted while the handler ran come up here, and so does what it left due in
    // the loop.
    runDue();
}

void Walk::runDue()
{
    _program.loop.runUntilIdle();
    // Taking the failure out clears it, so that it isn't raised again by the next command.
    if (const auto failure = std::exchange(_failure, {}))
        throw Failed("uncaught: " + *failure);
}

int Walk::main(int argc, char** argv, const std::function<std::unique_ptr<Walk>()>& make)
{
    for (int i = 1; i < argc; ++i) {
        // Each walk is destroyed at the end of its turn, which quits its program before the next
        // walk is made.
        const auto walk = make();
        try {
            walk->run(argv[i]);
            std::cout << argv[i] << ": done\n";
        } catch (const std::exception& error) {
            std::cerr << error.what() << "\n";
            return 1;
        }
    }
    return 0;
}

const std::function<bool()>& Walk::start()
{
    // The old program was given a reference to the old window, so it has to quit before that
    // window is replaced.
    close();
    _window = std::make_unique<Window>("walk", _width, _height, Gpu::Target::Memory);
    _window->runIn(_program.loop);
    // Without a comparison the window is only drawn after each command, which is enough to see a fault and far faster.
    _program.loop.draw = _comparedOf ? Fn<bool()>([this] { return compare(); }) : nullptr;
    _started = _start(*_window);
    // This refers to the member, not to a copy: after another start it asks the new program.
    return _started.ready;
}

void Walk::boot(const Words& words)
{
    if (words.size() == 2 && words[0] == "after") {
        close();
        // The clock jumps while no program runs, as if the device had been left alone. With "after
        // 86400s" the new program starts 86,400,000 ms later.
        _program.clock.moveTo(_program.clock.elapsed() + span(words[1]));
    }
    start();
    if (words.size() == 2 && words[0] == "until")
        until(words[1]);
    else
        until(_started.ready, "the program is ready");
}

Window& Walk::window()
{
    if (!_window)
        throw Failed("boot comes first");
    return *_window;
}

// With a manual clock the loop is moved on by the span at once. Otherwise the loop really runs
// until a timer of that length makes it quit, and end stays in scope until then.
void Walk::pass(Millis span)
{
    auto& program = core::Program::current();
    if (program.clock.manual())
        return program.loop.advance(span);
    const Handle end = program.loop.after(span, [&program] { program.loop.quit(); });
    program.loop.run();
}

bool Walk::compare()
{
    // With 10, frames 10, 20, 30 and so on go on to be compared, and the others return here
    // undrawn. So does a frame in which neither stage nor overlay changed. _comparedOf can't be 0,
    // because start sets this as the loop's draw just when it isn't.
    if (++_frames % _comparedOf || (!window().stage().changed() && !window().overlay().changed()))
        return false;
    // The kept picture has to be taken first, since drawing everything anew would wipe out the
    // stale parts that this looks for.
    const auto kept = window().picture(), whole = window().picture(true);
    if (!looksLike(*kept, *whole)) {
        kept->savePng("kept.png");
        whole->savePng("whole.png");
        // Noted instead of thrown, because the loop calls this while it draws.
        _failure = "a frame looks different when all of it is drawn: kept.png and whole.png";
    }
    return true;
}

void Walk::passFrame() { pass(Millis(1000.0 / 60)); }

void Walk::wait(const Words& words) { pass(span(words.at(0))); }

void Walk::until(const std::function<bool()>& done, const std::string& what)
{
    // What is due runs first, so a condition that then holds costs no time.
    _program.loop.runUntilIdle();
    for (int frames = 0; !done(); ++frames) {
        // 60 * 60 frames of a sixtieth of a second are one minute. An error that was noted
        // meanwhile ends the wait at once instead of letting the minute run out.
        if (frames == 60 * 60 || _failure)
            throw Failed(_failure ? "uncaught: " + *_failure : "a minute passed before " + what);
        passFrame();
    }
}

void Walk::until(const std::string& text)
{
    until([&] { return textShown(text, false) != nullptr; }, "it showed");
}

Point Walk::reported(Point place) const
{
    return _hand == MOUSE ? Point { double(nearest(place.x)), double(nearest(place.y)) } : place;
}

// The mouse moves to the place before it presses, and stays there afterwards.
void Walk::press(Point place)
{
    place = reported(place);
    TouchInput& touches = window().touches();
    if (_hand == MOUSE) {
        touches.move(_hand, place);
        passFrame();
    }
    touches.press(_hand, place);
    // The program gets a frame to react to the press before the hand moves or lets go.
    passFrame();
}

void Walk::release(Point place)
{
    place = reported(place);
    window().touches().release(_hand, place);
    if (_hand == MOUSE)
        window().touches().move(_hand, place);
    passFrame();
}

void Walk::tap(const Words& words)
{
    const Point at = find(words.at(0));
    press(at);
    // The hand slips by about 2.2 pixels before it lets go, so the program has to take such a
    // small move for a tap still.
    window().touches().move(_hand, at + TREMBLE);
    release(at + TREMBLE);
}

void Walk::moveHand(Point from, Point to, double speed, const OnFrame& onFrame)
{
    const Point way = to - from;
    const double each = _hand == MOUSE ? MOUSE_REPORTS : FINGER_REPORTS;
    // A finger that goes 300 pixels at 1200 a second makes 300 / 1200 * 120 = 30 reports, 10
    // pixels apart; a mouse makes 250. At least one report is made, so the hand gets there even if
    // the way is tiny.
    const int reports = std::max(1, int(std::hypot(way.x, way.y) / speed * each));
    Point hand = from;
    for (int report = 1; report <= reports; ++report) {
        // Each place is reckoned from the start of the way, so that rounding to pixels doesn't add
        // up.
        const Point at = reported({ from.x + way.x * report / reports, from.y + way.y * report / reports });
        // A mouse at 150 pixels a second moves 0.15 pixels a report, so many reports fall on the
        // pixel that was sent last. Those are left out.
        if (at != hand)
            window().touches().move(_hand, hand = at);
        // A frame passes when the reports so far fill one more frame: for a finger after reports
        // 2, 4 and 6, for a mouse after 17, 34 and 50. A single finger report passes no frame, and
        // onFrame isn't called then.
        if (std::floor(report * FRAMES / each) == std::floor((report - 1) * FRAMES / each))
            continue;
        passFrame();
        if (onFrame)
            onFrame(hand);
    }
}

static double speedIn(const Walk::Words& words) { return words.size() > 2 ? number(words[2]) : SPEED; }

void Walk::drag(const Words& words)
{
    // Both places are looked up before the press, since holding an object may move it or change
    // what shows.
    const Point from = find(words.at(0)), to = find(words.at(1));
    press(from);
    moveHand(from, to, speedIn(words));
    pass(RESTS);
    release(to);
}

void Walk::fling(const Words& words)
{
    const Point from = find(words.at(0)), to = find(words.at(1));
    press(from);
    moveHand(from, to, speedIn(words));
    release(to);
}

void Walk::follow(const Words& words)
{
    const auto& held = objectShown(words.at(0));
    // Taking away the place of 0,0 leaves a distance: the root's offset drops out, but its scale
    // stays. With a root at 20,10 that doubles sizes, "0,-200" gives 0,-390 less 0,10 in height,
    // so 0,-400.
    const Point way = point(words.at(1)) - point("0,0");
    follow(held, way, SLOW);
    // The way back begins at the middle of where the object lies by then, as the other follow
    // measures it anew.
    follow(held, { -way.x / 2, -way.y / 2 }, FAST);
}

static Point middleOf(const DisplayObject& object)
{
    // The object must be on a stage, which holds for those that shown returns.
    const Rectangle bounds = object.getBounds(*object.stage());
    return { bounds.x + bounds.width / 2, bounds.y + bounds.height / 2 };
}

// Drags the object and fails if it leaves the hand. It counts from when the object begins to move, since a tap may
// tremble before.
void Walk::follow(const DisplayObject& held, Point way, double speed)
{
    const Point from = middleOf(held), start = held.toStage({});
    std::optional<Point> grip;
    press(from);
    moveHand(from, from + way, speed, [&](Point hand) {
        const Point at = held.toStage({}), apart = at - hand;
        // The grip is the gap between the object's origin and the hand in the first frame that
        // finds the object moved. An origin at 100,100 under a hand at 140,120 gives -40,-20.
        if (!grip && at != start)
            grip = apart;
        // A pixel of slack allows for rounding. With that grip, a hand at 200,120 and an origin at
        // 158,100 are -42,-20 apart, which fails as -2,0 off the hand.
        if (grip && std::hypot(apart.x - grip->x, apart.y - grip->y) > 1)
            throw Failed("it is " + toText(apart.x - grip->x) + "," + toText(apart.y - grip->y) + " off the hand");
    });
    pass(RESTS);
    release(from + way);
    if (!grip)
        throw Failed("it doesn't move");
}

// Moves two fingers, which are side by side around the point.
void Walk::pinch(const Words& words)
{
    constexpr double NEAR = 50;
    constexpr int STEPS = 20;
    const Point middle = point(words.at(0));
    // Each finger is at least 50 pixels from the middle. A factor of 2 goes from 50 to 100, and
    // 0.5 starts at 50 / 0.5 = 100 and ends at 50.
    const double factor = number(words.at(1)), start = factor < 1 ? NEAR / factor : NEAR;
    TouchInput& touches = window().touches();
    for (int step = 0; step <= STEPS; ++step) {
        // Each step multiplies the distance by the same amount, so the zoom is even: with a factor
        // of 2, step 10 of 20 is at about 70.7.
        const double apart = start * std::pow(factor, double(step) / STEPS);
        // The ids 0 and 1 are used whatever _hand is, and they leave a held thumb, which is 2,
        // alone.
        for (const int finger : { 0, 1 }) {
            const Point at { middle.x + (finger ? apart : -apart), middle.y };
            step ? touches.move(finger, at) : touches.press(finger, at);
            if (step == STEPS)
                touches.release(finger, at);
        }
        passFrame();
    }
}

void Walk::key(const Words& words)
{
    static const std::map<std::string, int> codes { { "back", Key::BACK }, { "enter", Key::ENTER },
        { "escape", Key::ESCAPE }, { "tab", Key::TAB }, { "backspace", Key::BACKSPACE }, { "delete", Key::DELETE },
        { "left", Key::LEFT }, { "right", Key::RIGHT }, { "up", Key::UP }, { "down", Key::DOWN }, { "home", Key::HOME },
        { "end", Key::END }, { "page-up", Key::PAGE_UP }, { "page-down", Key::PAGE_DOWN } };
    KeyState key;
    std::istringstream parts(words.at(0));
    for (std::string part; std::getline(parts, part, '+');) {
        key.shift |= part == "shift";
        key.control |= part == "ctrl";
        key.alt |= part == "alt";
        const auto found = codes.find(part);
        // Each part sets the code anew, so the key must come last: "ctrl+alt+F" ends with F, while
        // "F+ctrl" ends with 0 and fails. A single letter counts as its capital.
        key.code = found != codes.end() ? found->second : part.size() == 1 ? std::toupper(part[0]) : 0;
    }
    if (!key.code)
        throw Failed("no such key");
    // The key is captured by reference, so that later presses carry the repeat flag which is set
    // below.
    const auto press = [&] { _program.loop.enter([&] { window().pressKey(key); }); };
    press();
    passFrame();
    if (words.size() > 1) {
        const Millis held = span(words[1]);
        key.repeat = true;
        pass(std::min(held, REPEATS_AFTER));
        // For 900ms, 500 pass first, and the other 400 give ten repeats, 40 ms apart. A key that
        // is held for 500ms or less doesn't repeat.
        for (Millis more = held - REPEATS_AFTER; more > 0ms; more -= REPEATS) {
            press();
            pass(REPEATS);
        }
        key.repeat = false;
    }
    _program.loop.enter([&] { window().releaseKey(key); });
}

void Walk::expect(const Words& words)
{
    // "none" alone is taken as a text to look for; with another word after it, that word is the
    // text, at index 1.
    const bool none = words.at(0) == "none" && words.size() > 1;
    if (bool(textShown(words[none], false)) == none)
        throw Failed(none ? "it is shown" : "it is not shown");
}

// Walks the tree depth first, parents before children, which gives the order of drawing. The
// pointers own nothing, so use them before the program runs on.
std::vector<DisplayObject*> Walk::shown()
{
    std::vector<DisplayObject*> shown;
    const Point size = window().stage().size();
    const std::function<void(DisplayObject&, const Rectangle&)> walk = [&](DisplayObject& object, Rectangle room) {
        if (!object.visible() || !(object.alpha() > 0))
            return;
        Stage& stage = *object.stage();
        auto* group = dynamic_cast<Group*>(&object);
        // The mask is brought into stage coordinates, where room is kept. Room is a copy, so the
        // cut holds for this group and what is in it, not for its siblings.
        if (group && group->mask())
            room = room.cutTo(group->mask()->boundsThrough(group->matrixTo(stage) * group->mask()->matrix()));
        const Rectangle seen = room.cutTo(object.getBounds(stage));
        // A group that is out of sight is left out with all its children. Written this way round,
        // the test also drops sizes that are not a number.
        if (!(seen.width > 0 && seen.height > 0))
            return;
        shown.push_back(&object);
        for (const auto& child : group ? std::vector(group->children()) : std::vector<Ref<DisplayObject>>())
            walk(*child, room);
    };
    // The overlay comes second, so its objects count as higher than those of the stage.
    for (Stage* stage : { &window().stage(), &window().overlay() })
        walk(*stage, { 0, 0, size.x, size.y });
    return shown;
}

DisplayObject* Walk::textShown(const std::string& text, bool whole)
{
    const auto all = shown();
    // The highest object comes first.
    const auto found = std::find_if(all.rbegin(), all.rend(), [&](DisplayObject* object) {
        const auto* box = dynamic_cast<TextBox*>(object);
        return box && (whole ? box->text() == text : box->text().find(text) != std::string::npos);
    });
    return found == all.rend() ? nullptr : *found;
}

Point Walk::point(const std::string& text)
{
    const auto comma = text.find(',');
    if (comma == std::string::npos)
        throw Failed("not a point: " + text);
    const Point point { number(text.substr(0, comma)), number(text.substr(comma + 1)) };
    // Called for its error alone, if boot hasn't come yet.
    window();
    const DisplayObject* root = _started.root();
    return root ? root->toStage(point) : point;
}

std::string Walk::nameOf(Point place) const
{
    // The reverse of point: from the stage back to the root's coordinates, then rounded to whole
    // numbers.
    const DisplayObject* root = _started.root();
    const Point point = root ? root->fromStage(place) : place;
    return toText(nearest(point.x)) + "," + toText(nearest(point.y));
}

// A shown text wins over a point: if "3,5" stands on the screen, it means the middle of that text,
// and otherwise the place 3,5.
Point Walk::find(const std::string& target)
{
    // A text may have a comma, too.
    const bool isPoint = !target.starts_with('@') && !textShown(target, false) && target.find(',') != std::string::npos;
    return isPoint ? point(target) : middleOf(objectShown(target));
}

DisplayObject& Walk::objectShown(const std::string& target)
{
    DisplayObject* found = nullptr;
    if (target.starts_with('@')) {
        // If a dialog covers another, the object on top counts.
        for (const auto& object : shown())
            if (object->name() == target.substr(1))
                found = object;
    } else {
        // A text that matches as a whole goes first, so "Play" finds that button even if "Play
        // again" lies above it.
        found = textShown(target, true);
        if (!found)
            found = textShown(target, false);
    }
    if (!found)
        throw Failed("it is not shown");
    return *found;
}

std::string Walk::className(const DisplayObject& object)
{
    // The demangled name is allocated with malloc, so it has to be given back with free.
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, nullptr), std::free);
    const std::string whole = name.get();
    // Without a namespace rfind returns npos, and adding 1 wraps to 0, which keeps the whole name.
    return whole.substr(whole.rfind(':') + 1);
}

void Walk::tree(const Words& words)
{
    std::ofstream file(words.at(0));
    for (DisplayObject* object : shown()) {
        const Rectangle bounds = object->getBounds(*object->stage());
        // Two spaces for each level: a path of three entries is indented by four.
        file << std::string(2 * (object->path().size() - 1), ' ') << className(*object);
        if (!object->name().empty())
            file << " @" << object->name();
        for (const double length : { bounds.x, bounds.y, bounds.width, bounds.height })
            file << ' ' << toText(nearest(length));
        if (const auto* box = dynamic_cast<TextBox*>(object))
            file << " \"" << box->text() << '"';
        file << '\n';
    }
    // A file that couldn't be opened shows up here as well as a failed write.
    if (!file.flush())
        throw Failed("cannot write it");
}
